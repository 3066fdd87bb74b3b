#pragma once
#include <string_view>

#include "platform/draw/Atlas.h"

namespace platform {

enum class Face : uint8_t {
    Sans,
    SansBold,
    Serif,  // titles; digits, Hangul and Chinese come from a serif face that has them
    Signs,  // the icon font, by code point
};

// Where one learned to write: Chinese characters have other forms there.
enum class Writing : uint8_t { Korean, Taiwanese };

struct Glyph {
    AtlasPlace place;
    float left = 0, top = 0;  // pixels from the pen on the baseline to the upper left corner, y down
    float width = 0, height = 0;
    float advance = -1;  // of size 1; negative: not drawn yet
};

// Takes one character off the front of a UTF-8 text; a broken one reads as U+FFFD.
char32_t TakeLongCharacter(std::string_view& text);
inline char32_t TakeCharacter(std::string_view& text) {
    const uint8_t first = uint8_t(text[0]);
    if (first >= 0x80) return TakeLongCharacter(text);
    text.remove_prefix(1);
    return first;
}

// A face with its fallbacks: a character that it lacks comes from the next face that has it, fitted in size.
// Widths are proportional to the size, so a layout made in canvas units holds at every window size.
class Font {
public:
    static Font& Of(Face face);
    static void SetWriting(Writing to);
    ~Font();

    float Advance(char32_t character, float size) { return Find(character).advance * size; }
    float Measure(std::string_view text, float size);
    // From the baseline, both positive.
    float Ascent(float size) const { return ascent * size; }
    float Descent(float size) const { return descent * size; }
    float LineHeight(float size) const { return (ascent + descent) * size; }
    bool Has(char32_t character) { return Find(character).source != kNoSource; }

    // The glyphs of one size. Each is drawn into the atlas when it is first asked for.
    class Sheet {
    public:
        const Glyph& operator[](char32_t character) {
            if (character >> 8 < rows.size())
                if (const Glyph* row = rows[character >> 8].get())
                    if (row[character & 0xFF].advance >= 0) return row[character & 0xFF];
            return Draw(character);
        }

    private:
        friend class Font;
        Sheet(Font& font, int pixelSize) : font(font), pixelSize(pixelSize) {}
        const Glyph& Draw(char32_t character);

        Font& font;
        int pixelSize;
        std::vector<std::unique_ptr<Glyph[]>> rows;  // by the character's upper bits
    };
    // Holds until the atlas is emptied.
    Sheet& InPixels(int size);

private:
    static constexpr uint8_t kNoSource = 0xFF;
    static constexpr uint32_t kRows = 0x1100;
    struct Known {
        float advance = -1;  // of size 1; negative: not looked up yet
        uint8_t source = kNoSource;
    };

    explicit Font(Face face);
    const Known& Find(char32_t character) {
        if (character >> 8 < kRows)
            if (const Known* row = known[character >> 8].get())
                if (row[character & 0xFF].advance >= 0) return row[character & 0xFF];
        return LookUp(character);
    }
    const Known& LookUp(char32_t character);

    Face face;
    float ascent = 0, descent = 0;
    std::vector<std::unique_ptr<Known[]>> known;  // by the character's upper bits
    std::vector<std::unique_ptr<Sheet>> sheets;
    uint32_t round = 0;  // of the atlas in which the sheets stand
};

}  // namespace platform
