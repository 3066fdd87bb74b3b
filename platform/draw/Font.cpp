/*
 * Finds for each character the first font of a face that has it, and keeps two caches: widths per
 * face, which hold for every size, and drawn glyphs per pixel size, which live in the atlas. Both
 * are filled on first use, in rows of 256 characters. Measuring needs only the first; drawing goes
 * through the second and takes source and advance from the first. Emptying the atlas makes the
 * glyph sheets stale, which InPixels notices by the atlas's round.
 */
#include "platform/draw/Font.h"

#include <algorithm>
#include <cmath>
#include <span>
#include <utility>

#include "platform/draw/FontFile.h"

namespace platform {

namespace {

// Where a face looks for a character, and how large that font must be set beside the face itself.
struct Choice {
    FontSource source;
    float scale = 1;
};

// Order is preference: LookUp takes the first font that has the character. The index into these
// arrays is what Known::source stores, so it means something only together with the same face.
std::span<const Choice> ChoicesOf(Face face) {
    static constexpr Choice kSans[] = {{FontSource::Sans}, {FontSource::Symbols}};
    static constexpr Choice kSansBold[] = {{FontSource::SansBold}, {FontSource::Symbols}};
    static constexpr Choice kSerif[] = {{FontSource::Garamond}, {FontSource::SerifCjk, 0.86f}, {FontSource::Symbols}};
    static constexpr Choice kSigns[] = {{FontSource::Icons}, {FontSource::Symbols}};
    switch (face) {
        case Face::Sans:
            return kSans;
        case Face::SansBold:
            return kSansBold;
        case Face::Serif:
            return kSerif;
        case Face::Signs:
            return kSigns;
    }
    return kSans;
}

// Garamond's digits hang below the line, which looks untidy in amounts.
bool Refuses(FontSource source, char32_t character) {
    return source == FontSource::Garamond && character >= '0' && character <= '9';
}

constexpr int kLargestGlyph = 512;

}  // namespace

// Expects a text that isn't empty. The lead byte gives the length and its payload bits: EA B0 80
// has length 3, starts with 0xA and becomes 0xAC00. A wrong or absent following byte sets the
// length to 0, which ends the loop and takes just one byte, so reading resumes at the very next
// one. Overlong forms, surrogates and values above 0x10FFFF are taken whole but read as broken.
char32_t TakeLongCharacter(std::string_view& text) {
    constexpr char32_t kBroken = 0xFFFD;
    uint8_t first = uint8_t(text[0]);
    int length = first < 0xC2 ? 0 : first < 0xE0 ? 2 : first < 0xF0 ? 3 : first < 0xF5 ? 4 : 0;
    char32_t character = first & (0x7F >> length);
    for (int i = 1; i < length; ++i) {
        if (size_t(i) >= text.size() || (text[size_t(i)] & 0xC0) != 0x80)
            length = 0;
        else
            character = character << 6 | (uint8_t(text[size_t(i)]) & 0x3F);
    }
    text.remove_prefix(length ? size_t(length) : 1);
    bool valid = length && character <= 0x10FFFF && (character < 0xD800 || character > 0xDFFF) &&
                 (length < 3 || character >= (length == 3 ? 0x800u : 0x10000u));
    return valid ? character : kBroken;
}

Font& Font::Of(Face face) {
    static Font fonts[] = {Font(Face::Sans), Font(Face::SansBold), Font(Face::Serif), Font(Face::Signs)};
    return fonts[int(face)];
}

// The font files must switch before anything is looked up again. Signs keeps its widths, as
// neither of its fonts depends on the region. Emptying the atlas is what retires the glyphs
// already drawn.
void Font::SetWriting(Writing to) {
    static Writing now = Writing::Korean;
    if (std::exchange(now, to) == to) return;
    ChooseCollectionFace(to == Writing::Taiwanese ? kTaiwaneseFace : kKoreanFace);
    for (Face face : {Face::Sans, Face::SansBold, Face::Serif}) {
        Of(face).known.clear();
        Of(face).known.resize(kRows);
    }
    Atlas::Main().Empty();
}

Font::Font(Face face) : face(face), known(kRows) { FaceHeight(ChoicesOf(face)[0].source, ascent, descent); }
Font::~Font() = default;

const Font::Known& Font::LookUp(char32_t character) {
    if (character > 0x10FFFF) character = 0xFFFD;
    auto& row = known[character >> 8];
    if (!row) row = std::make_unique<Known[]>(256);
    Known& entry = row[character & 0xFF];
    auto choices = ChoicesOf(face);
    // Also marks the entry as looked up, since it is no longer negative; an absent character is
    // thus searched for only once.
    entry.advance = 0.5f;  // a character that no font has leaves a gap
    for (size_t i = 0; i < choices.size(); ++i) {
        if (Refuses(choices[i].source, character) || !HasGlyph(choices[i].source, character)) continue;
        entry.advance = GlyphAdvance(choices[i].source, character) * choices[i].scale;
        entry.source = uint8_t(i);
        break;
    }
    return entry;
}

float Font::Measure(std::string_view text, float size) {
    float width = 0;
    while (!text.empty()) width += Find(TakeCharacter(text)).advance;
    return width * size;
}

Font::Sheet& Font::InPixels(int size) {
    // Must come before any sheet is used: after an emptying, the old places in the atlas belong to
    // nobody or to other glyphs.
    if (round != Atlas::Main().Round()) {
        round = Atlas::Main().Round();
        sheets.clear();
    }
    size = std::clamp(size, 1, kLargestGlyph);
    if (sheets.size() <= size_t(size)) sheets.resize(size_t(size) + 1);
    auto& sheet = sheets[size_t(size)];
    if (!sheet) sheet.reset(new Sheet(*this, size));
    return *sheet;
}

const Glyph& Font::Sheet::Draw(char32_t character) {
    if (character > 0x10FFFF) character = 0xFFFD;
    if (rows.size() <= character >> 8) rows.resize((character >> 8) + 1);
    auto& row = rows[character >> 8];
    if (!row) row = std::make_unique<Glyph[]>(256);
    Glyph& glyph = row[character & 0xFF];
    const Known& entry = font.Find(character);
    // Set before the early returns, so that a space or an absent character counts as drawn and
    // isn't tried again.
    glyph.advance = entry.advance;
    if (entry.source == kNoSource) return glyph;
    const Choice& choice = ChoicesOf(font.face)[entry.source];
    // Rounded down but at least 1: at 16 pixels a scale of 0.86 gives 13, and at 1 it would give
    // 0.
    Coverage drawn = RenderGlyph(choice.source, character, std::max(1, int(float(pixelSize) * choice.scale)));
    if (drawn.pixels.empty()) return glyph;

    // Light text on dark ground looks thinner than it is: lift the middle tones.
    static const auto lifted = [] {
        std::vector<uint8_t> table(256);
        // Keeps 0 and 255 and raises what lies between: 128 becomes 142.
        for (int i = 0; i < 256; ++i) table[size_t(i)] = uint8_t(255 * std::pow(float(i) / 255, 0.85f) + 0.5f);
        return table;
    }();
    std::vector<uint8_t> pixels(drawn.pixels.size() * 4, 255);
    for (size_t i = 0; i < drawn.pixels.size(); ++i) pixels[i * 4 + 3] = lifted[drawn.pixels[i]];
    // The renderer counts top upwards from the baseline, Glyph counts downwards, hence the sign.
    glyph = {Atlas::Main().Add(drawn.width, drawn.height, pixels.data()),
             float(drawn.left),
             -float(drawn.top),
             float(drawn.width),
             float(drawn.height),
             entry.advance};
    return glyph;
}

}  // namespace platform
