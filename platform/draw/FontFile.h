#pragma once
#include <cstdint>
#include <span>
#include <vector>

namespace platform {

// The installed font files, opened when first needed. Only for this folder.
enum class FontSource : uint8_t { Sans, SansBold, Garamond, SerifCjk, Icons, Symbols, Count };

struct Coverage {
    int left = 0, top = 0;  // from the pen to the upper left corner, y up
    int width = 0, height = 0;
    std::vector<uint8_t> pixels;
};

// The faces of the font collections differ in how they write Chinese characters.
inline constexpr int kKoreanFace = 1, kTaiwaneseFace = 3;
void ChooseCollectionFace(int face);

bool HasGlyph(FontSource source, char32_t character);
float GlyphAdvance(FontSource source, char32_t character);  // of size 1
void FaceHeight(FontSource source, float& ascent, float& descent);
Coverage RenderGlyph(FontSource source, char32_t character, int pixelSize);

// One point of an outline, y down. `kind`: 1 on the line, 0 and 2 the control points of a quadratic and a cubic curve.
struct OutlinePoint {
    float x, y;
    char kind;
};
// Filled by the even-odd rule, as a square of that many pixels.
std::vector<uint8_t> RenderOutline(std::span<const OutlinePoint> points, std::span<const short> contourEnds, int size);

}  // namespace platform
