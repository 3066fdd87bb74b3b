/*
 * Opens the font files through FreeType when they are first needed and answers for single
 * characters: present or not, how wide, and what its pixels are. Each file keeps one open face and
 * the pixel size last set on it. Widths and heights come in units of the font size, free of any
 * pixel size, while rendering sets one. A file that can't be opened yields no glyphs and default
 * heights instead of stopping the program.
 */
#include "platform/draw/FontFile.h"

#include <ft2build.h>
#include FT_ADVANCES_H
#include FT_FREETYPE_H
#include FT_OUTLINE_H

#include "platform/base/Log.h"

namespace platform {

namespace {

struct File {
    const char* path;
    const char* package;
    int face;
    FT_Face open = nullptr;
    // Set on the first attempt whether it works or not, so an absent file is logged once and not
    // for each character.
    bool tried = false;
    int pixelSize = 0;
};

constexpr int kOfCollection = -1;
int collectionFace = kKoreanFace;

// Indexed by FontSource, so the order must follow that enum; the assertion below checks only the
// count.
File files[] = {
    {"/usr/share/fonts/opentype/noto/NotoSansCJK-Regular.ttc", "fonts-noto-cjk", kOfCollection},
    {"/usr/share/fonts/opentype/noto/NotoSansCJK-Bold.ttc", "fonts-noto-cjk", kOfCollection},
    {"/usr/share/fonts/opentype/ebgaramond/EBGaramond12-Bold.otf", "fonts-ebgaramond", 0},
    {"/usr/share/fonts/opentype/noto/NotoSerifCJK-Bold.ttc", "fonts-noto-cjk", kOfCollection},
    {"/usr/share/fonts/truetype/materialdesignicons-webfont/materialdesignicons-webfont.ttf",
     "fonts-materialdesignicons-webfont", 0},
    {"/usr/share/fonts/truetype/ancient-scripts/Symbola_hint.ttf", "fonts-symbola", 0},
};
static_assert(std::size(files) == size_t(FontSource::Count));

FT_Library Library() {
    static FT_Library library = [] {
        FT_Library made = nullptr;
        if (FT_Init_FreeType(&made)) Log::Error("Font", "the font library doesn't start: no text will be seen");
        return made;
    }();
    return library;
}

FT_Face Open(FontSource source) {
    File& file = files[int(source)];
    if (!file.tried) {
        file.tried = true;
        const int face = file.face == kOfCollection ? collectionFace : file.face;
        // FreeType returns 0 for success. Without a library the face stays null and no file is
        // blamed.
        if (Library() && FT_New_Face(Library(), file.path, face, &file.open)) {
            file.open = nullptr;
            Log::Error("Font", "{} is missing: install {}", file.path, file.package);
        }
    }
    return file.open;
}

}  // namespace

// Only the collection files are closed; the next Open loads them with the new face. Any FT_Face
// taken from them before is invalid afterwards.
void ChooseCollectionFace(int face) {
    collectionFace = face;
    for (File& file : files) {
        if (file.face != kOfCollection) continue;
        if (file.open) FT_Done_Face(file.open);
        file.open = nullptr;
        file.tried = false;
        // The new face starts without a size, so RenderGlyph must not believe the old one is still
        // set.
        file.pixelSize = 0;
    }
}

bool HasGlyph(FontSource source, char32_t character) {
    FT_Face face = Open(source);
    return face && FT_Get_Char_Index(face, character);
}

float GlyphAdvance(FontSource source, char32_t character) {
    FT_Face face = Open(source);
    FT_Fixed units = 0;
    // Unscaled advances are in the font's own units: 500 in a font of 1000 to the em gives 0.5.
    // This needs no pixel size and leaves the current one alone.
    if (!face || FT_Get_Advance(face, FT_Get_Char_Index(face, character), FT_LOAD_NO_SCALE, &units)) return 0;
    return float(units) / float(face->units_per_EM);
}

void FaceHeight(FontSource source, float& ascent, float& descent) {
    ascent = 0.88f, descent = 0.12f;
    if (FT_Face face = Open(source)) {
        ascent = float(face->ascender) / float(face->units_per_EM);
        // FreeType counts the descender as negative below the baseline; callers get it positive.
        descent = -float(face->descender) / float(face->units_per_EM);
    }
}

Coverage RenderGlyph(FontSource source, char32_t character, int pixelSize) {
    Coverage made;
    FT_Face face = Open(source);
    if (!face) return made;
    int& current = files[int(source)].pixelSize;
    if (current != pixelSize && FT_Set_Pixel_Sizes(face, 0, FT_UInt(pixelSize))) return made;
    // Noted only after success, so a refused size is tried again next time.
    current = pixelSize;
    if (FT_Load_Char(face, character, FT_LOAD_RENDER | FT_LOAD_NO_HINTING)) return made;

    const FT_Bitmap& bitmap = face->glyph->bitmap;
    made.left = face->glyph->bitmap_left;
    made.top = face->glyph->bitmap_top;
    made.width = int(bitmap.width);
    made.height = int(bitmap.rows);
    made.pixels.reserve(size_t(made.width) * made.height);
    for (int row = 0; row < made.height; ++row) {
        // Rows may be padded, so the step is the pitch while only the width is copied. The bitmap
        // belongs to the face and is overwritten by its next glyph, hence the copy.
        const uint8_t* from = bitmap.buffer + row * bitmap.pitch;
        made.pixels.insert(made.pixels.end(), from, from + made.width);
    }
    return made;
}

std::vector<uint8_t> RenderOutline(std::span<const OutlinePoint> points, std::span<const short> contourEnds, int size) {
    std::vector<FT_Vector> places;
    std::vector<char> kinds;
    for (const OutlinePoint& point : points) {
        // FreeType wants 64ths of a pixel with y up, while the points have y down: at size 24, the
        // point 1.5, 0 becomes 96, 1536.
        places.push_back({FT_Pos(point.x * 64), FT_Pos((float(size) - point.y) * 64)});
        kinds.push_back(point.kind);
    }
    std::vector<short> ends(contourEnds.begin(), contourEnds.end());
    FT_Outline outline{};
    outline.n_contours = short(ends.size());
    outline.n_points = short(places.size());
    outline.points = places.data();
    outline.tags = kinds.data();
    outline.contours = ends.data();
    // A contour inside another cuts a hole whichever way it runs.
    outline.flags = FT_OUTLINE_EVEN_ODD_FILL;

    std::vector<uint8_t> pixels(size_t(size) * size);
    FT_Bitmap bitmap{};
    bitmap.rows = bitmap.width = unsigned(size);
    bitmap.pitch = size;
    bitmap.buffer = pixels.data();
    bitmap.num_grays = 256;
    bitmap.pixel_mode = FT_PIXEL_MODE_GRAY;
    // The outline and the bitmap only point into the vectors above, which must live until here. If
    // drawing fails, the caller still gets size times size pixels.
    if (Library()) FT_Outline_Get_Bitmap(Library(), &outline, &bitmap);
    return pixels;
}

}  // namespace platform
