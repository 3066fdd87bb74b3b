/*
 * Checks the drawing code without a display, by reading the triangles, commands and atlas pixels
 * it leaves behind. Lists are filled directly or through a Canvas, then measured by area, counted
 * in commands or played through a stencil simulated for one point. The font and atlas tests work
 * on fonts and an atlas shared by the whole process, so a test that changes the writing has to
 * change it back.
 */
#include <gtest/gtest.h>

#include <cmath>

#include "platform/draw/Canvas.h"
#include "platform/draw/NamedPictures.h"
#include "platform/draw/SignMask.h"
#include "platform/draw/SignTable.h"

namespace platform {
namespace {

// Half the cross product of two sides, taken without its sign, so either winding counts. Overlaps
// count twice, and a triangle flattened by a cut adds nothing. An uncut square of 100 is two
// triangles of 5000.
double Area(const DrawList& list) {
    double sum = 0;
    for (size_t i = 0; i + 2 < list.indices.size(); i += 3) {
        const Vertex2D &a = list.vertices[list.indices[i]], &b = list.vertices[list.indices[i + 1]],
                       &c = list.vertices[list.indices[i + 2]];
        sum += std::fabs((b.x - a.x) * (c.y - a.y) - (c.x - a.x) * (b.y - a.y)) / 2;
    }
    return sum;
}

TEST(DrawList, CutsWhatIsDrawnAtTheInnermostClip) {
    DrawList part;
    // Red climbs from 0 on the left to 200 on the right, so at x it is 2x, and u is x / 100: a cut
    // at x = 50 must make corners with red 100 and u 0.5.
    part.AddQuad({0, 0, 100, 100}, {0, 0, 1, 1}, 0,
                 {Color(0, 0, 0), Color(200, 0, 0), Color(200, 0, 0), Color(0, 0, 0)});
    constexpr float kTurned = 0.70710678f;
    struct {
        const char* what;
        Rect clip;
        Transform2D transform;
        double area;
    } cases[] = {
        {"inside", {0, 0, 500, 500}, {.x = 20, .y = 20}, 10000},
        {"outside", {0, 0, 50, 500}, {.x = 60}, 0},
        {"touching", {0, 0, 50, 500}, {.x = 50}, 0},
        {"a quarter", {0, 0, 50, 50}, {}, 2500},
        {"a strip through the middle", {-10, 40, 500, 10}, {}, 1000},
        {"enlarged", {0, 0, 100, 100}, {.xx = 3, .yy = 3}, 10000},
        {"turned by an eighth: its right half", {0, -500, 500, 1000}, {kTurned, -kTurned, kTurned, kTurned}, 5000},
    };
    for (const auto& c : cases) {
        DrawList list;
        list.PushClip({-1000, -1000, 5000, 5000});
        list.PushClip(c.clip);
        list.Append(part, c.transform);
        EXPECT_NEAR(Area(list), c.area, 0.5) << c.what;
        // Goes by the indices, since a vertex that no triangle names isn't drawn and may lie
        // outside.
        for (uint32_t index : list.indices) {
            const Vertex2D& point = list.vertices[index];
            EXPECT_GE(point.x, c.clip.x - 0.01f) << c.what;
            EXPECT_LE(point.x, c.clip.Right() + 0.01f) << c.what;
            if (c.transform.IsPlain()) {  // colours and texture run on as if nothing were cut
                EXPECT_NEAR(point.color.r, (point.x - c.transform.x) * 2, 1) << c.what;
                EXPECT_NEAR(point.u, (point.x - c.transform.x) / 100, 0.001) << c.what;
            }
        }
    }
}

TEST(DrawList, WidgetsOfAllKindsShareOneCommand) {
    DrawList row, list;
    Canvas canvas(row);
    canvas.Fill({0, 0, 300, 50}, {Corner::Round, 4}, Color::Hex(0x1A2130));
    canvas.Outline({0, 0, 300, 50}, {Corner::Concave, 8}, 1.5f, Color::Hex(0x8F7647));
    canvas.Thing({4, 4, 40, 40}, "sword", Color::Hex(0x3095E2));
    canvas.Text({60, 30}, "Longsword 장검 長劍", {.face = Face::Serif, .size = 16});
    // Fading and greying must end up in the vertices, or the alternating rows would split the
    // command. With no clip set, no triangle is cut, so the index count is exactly 200 times the
    // row's.
    for (int i = 0; i < 200; ++i) list.Append(row, {.y = float(i) * 50}, i % 2 ? 0.5f : 1, i % 3 == 0);
    EXPECT_EQ(list.commands.size(), 1u);
    EXPECT_EQ(list.commands[0].indexCount, row.indices.size() * 200);
}

// What the graphics card does with the stencil, for one point.
struct Stencil {
    uint8_t value = 0;
    Color seen = Color::Clear();

    // Order matters: a triangle that fails the stencil test changes nothing, and one that passes
    // writes its bits before the next is tested. Texture coverage is ignored, and the first
    // corner's colour stands for the whole triangle.
    void Draw(const DrawList& list, float x, float y) {
        for (const DrawCommand& command : list.commands)
            for (uint32_t i = 0; i < command.indexCount; i += 3) {
                const uint32_t* corner = &list.indices[command.firstIndex + i];
                const Vertex2D &a = list.vertices[corner[0]], &b = list.vertices[corner[1]],
                               &c = list.vertices[corner[2]];
                // Not negative for all three sides means inside, if the corners run clockwise with
                // y down. A point on an edge shared by two triangles would count for both, so the
                // points tested must lie off the diagonals: 10.3, 50 does, 50, 50 would not.
                auto side = [&](const Vertex2D& p, const Vertex2D& q) {
                    return (q.x - p.x) * (y - p.y) - (q.y - p.y) * (x - p.x);
                };
                if (side(a, b) < 0 || side(b, c) < 0 || side(c, a) < 0) continue;
                const DrawState& state = command.state;
                if ((value & state.readMask) != (state.reference & state.readMask)) continue;
                // Bits outside writeMask survive: value 1 with reference 3 and writeMask 2 becomes
                // 3, so an outer mask's bit outlives an inner one.
                value = uint8_t((value & ~state.writeMask) | (state.reference & state.writeMask));
                if (state.color) seen = a.color;
            }
    }
};

TEST(DrawList, MasksNestInvertAndLeaveNothingBehind) {
    const Color red(255, 0, 0), green(0, 255, 0), blue(0, 0, 255);
    DrawList ring, list;  // a ring, as a widget keeps it: red in the left half but not in its middle
    Canvas inRing(ring), canvas(list);
    ring.BeginMask();
    inRing.Fill({20, 20, 60, 60}, green);
    ring.UseMask(true);
    inRing.Fill({0, 0, 100, 100}, red);
    ring.EndMask();

    canvas.Fill({0, 0, 100, 100}, blue);
    list.BeginMask();
    canvas.Fill({0, 0, 50, 100}, green);
    list.UseMask();
    // The ring made its mask with none around it; here it has to work one level deeper. At 90.3,
    // 50 the ring alone would show red, but the outer mask ends at x = 50, so blue stays.
    list.Append(ring, {});
    list.EndMask();
    canvas.Fill({90, 90, 10, 10}, green);

    struct {
        float x, y;
        Color seen;
    } cases[] = {{10.3f, 50, red}, {30.3f, 50, blue}, {60.3f, 50, blue}, {90.3f, 50, blue}, {95.3f, 95, green}};
    for (const auto& c : cases) {
        Stencil stencil;
        stencil.Draw(list, c.x, c.y);
        EXPECT_EQ(stencil.seen, c.seen) << c.x << ", " << c.y;
        // A bit left behind would let later masks pass or fail in the wrong places.
        EXPECT_EQ(stencil.value, 0) << c.x << ", " << c.y;
    }
}

TEST(Font, EveryFaceWritesEveryLanguage) {
    for (Face face : {Face::Sans, Face::SansBold, Face::Serif}) {
        Font& font = Font::Of(face);
        std::string_view text = "Grüße, 용사님! 第3章 ✓…";
        while (!text.empty()) {
            char32_t character = TakeCharacter(text);
            EXPECT_TRUE(font.Has(character)) << uint32_t(character);
            EXPECT_GT(font.Advance(character, 16), 0) << uint32_t(character);
            // A space has an advance but no pixels, so its glyph keeps width 0.
            EXPECT_EQ(font.InPixels(16)[character].width > 0, character != ' ') << uint32_t(character);
        }
        EXPECT_FLOAT_EQ(font.Measure("세 words", 32), 2 * font.Measure("세 words", 16));
    }
}

TEST(Font, ChineseCharactersFollowTheRegion) {
    auto coverage = [] {  // of the bone, which leans the other way there
        const AtlasPlace place = Font::Of(Face::Sans).InPixels(40)[U'骨'].place;
        std::vector<uint8_t> covered;
        // One step is one atlas pixel, and byte 3 of its four is the alpha, where glyphs keep
        // their coverage.
        for (float y = place.part.y; y < place.part.Bottom(); y += 1.f / Atlas::kPageSize)
            for (float x = place.part.x; x < place.part.Right(); x += 1.f / Atlas::kPageSize)
                covered.push_back(Atlas::Main().Pixels(
                    place.page)[(size_t(y * Atlas::kPageSize) * Atlas::kPageSize + size_t(x * Atlas::kPageSize)) * 4 +
                                3]);
        return covered;
    };
    const auto korean = coverage();
    Font::SetWriting(Writing::Taiwanese);
    EXPECT_NE(coverage(), korean);
    Font::SetWriting(Writing::Korean);
    EXPECT_EQ(coverage(), korean);
}

// A sequence cut short costs a mark for each byte: EA B0 gives two. One complete in form but out
// of range goes as a whole: F4 90 80 80 would be 0x110000 and gives a single mark.
TEST(Font, BrokenTextCostsOneMarkPerByteAtMost) {
    struct {
        std::string_view text;
        std::u32string_view read;
    } cases[] = {{"a\xEA\xB0\x80z", U"a가z"}, {"\xF0\x9F\x98\x80", U"\U0001F600"},
                 {"\xEA\xB0", U"��"},         {"\x80x", U"�x"},
                 {"\xC0\xAF", U"��"},         {"\xED\xA0\x80!", U"�!"},
                 {"\xF4\x90\x80\x80", U"�"}};
    for (auto c : cases) {
        std::u32string read;
        while (!c.text.empty()) read += TakeCharacter(c.text);
        EXPECT_EQ(read, c.read);
    }
}

TEST(Atlas, AnEmptiedAtlasDrawsItsGlyphsAnew) {
    // A copy, because the next InPixels after the emptying destroys the sheet that holds the
    // original.
    Glyph before = Font::Of(Face::Sans).InPixels(20)[U'한'];
    Atlas::Main().Empty();
    ASSERT_EQ(Atlas::Main().Regions().size(), 1u);  // the white one
    Glyph after = Font::Of(Face::Sans).InPixels(20)[U'한'];
    EXPECT_EQ(before.width, after.width);
    ASSERT_EQ(Atlas::Main().Regions().size(), 2u);
    const Atlas::Region& region = Atlas::Main().Regions().back();
    EXPECT_FLOAT_EQ(after.place.part.x * Atlas::kPageSize, region.x);
    int covered = 0;
    for (int i = 0; i < region.width * region.height; ++i)
        covered +=
            Atlas::Main().Pixels(
                region
                    .page)[(size_t(region.y + i / region.width) * Atlas::kPageSize + region.x + i % region.width) * 4 +
                           3] > 128;
    // Guards against a place reserved in the atlas whose pixels were never written.
    EXPECT_GT(covered, region.width * region.height / 10);
}

TEST(Signs, NamesFindTheirSign) {
    struct {
        const char *name, *sign;
    } cases[] = {
        {"runeEnchantBtn", "p:rune"}, {"skillBookImg", "book-open"}, {"guildMenuBtn", "shield"}, {"menuBtn", "menu"},
        {"PVPRecord", "u:2694"},      {"Sunken Treasury", ""},       {"BTN_SWORD", "sword"},     {"", ""}};
    for (auto c : cases) EXPECT_EQ(SignFor(c.name), c.sign) << c.name;
    for (std::string_view sign : AllSigns()) EXPECT_TRUE(HasSign(sign)) << sign;
    EXPECT_FALSE(HasSign("treasure-chest"));
}

// One that is filled at some sizes only is a white lump there.
TEST(Signs, LookAlikeAtAllSizes) {
    // Ink as a share of the square, comparable between sizes: 144 full pixels at size 24 give
    // 0.25.
    const auto share = [](std::string_view sign, int size) {
        double ink = 0;
        for (uint8_t pixel : DrawSign(sign, size, 0, true).coverage) ink += pixel;
        return ink / 255 / size / size;
    };
    for (std::string_view sign : AllSigns()) {
        const double large = share(sign, 96);
        for (int size : {24, 36, 44, 60}) EXPECT_NEAR(share(sign, size), large, 0.12) << sign << " at " << size;
    }
}

}  // namespace
}  // namespace platform
