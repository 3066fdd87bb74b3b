/*
 * Checks how LayOut breaks, cuts, shrinks and styles a text. Two helpers turn a layout into a
 * short string, one showing what stands on each line and the other the style of each run, so that
 * an expected result can be written as a literal. The last test guards the time that very long
 * input takes.
 */
#include "platform/ui/TextLayout.h"

#include <gtest/gtest.h>

#include <ctime>
#include <string>

#include "platform/draw/Font.h"

namespace ui {
namespace {

using platform::Face;
using platform::Font;

// "one two|three": what stands on each line.
std::string Lines(std::string_view text, const TextLayout& layout) {
    std::string lines;
    int line = 0;
    for (const TextRun& run : layout.runs) {
        for (; line < run.line; ++line) lines += '|';
        lines += run.length ? std::string(text.substr(run.from, run.length)) : "...";
    }
    return lines;
}

TEST(TextLayout, BreaksCutsAndShrinksToTheRoom) {
    // Rooms are multiples of these widths instead of fixed numbers. They are taken at size 20 and
    // must go with the style size set below.
    float em = Font::Of(Face::Sans).Advance('m', 20), han = Font::Of(Face::Sans).Advance(U'漢', 20);
    struct Case {
        std::string_view text;
        bool wrap;
        Vector2 room;
        std::string_view lines;
    } cases[] = {
        {"mm mm", false, {0, 0}, "mm mm"},
        {"mm mm\nm\n\nm", false, {0, 0}, "mm mm|m||m"},
        {"mm mm mm", true, {em * 5, 0}, "mm mm|mm"},
        {"mm mm  mm", true, {em * 2, 0}, "mm|mm|mm"},
        {"mmmmm", true, {em * 2, 0}, "mm|mm|m"},                // longer than a line
        {"m", true, {1, 0}, "m"},                               // narrower than a letter
        {"漢字漢字。漢", true, {han * 4, 0}, "漢字漢|字。漢"},  // no line starts with a full stop
        {"한글 한글", true, {han * 3, 0}, "한글|한글"},
        {"<b>mm</b> <color=red>mm</color>", true, {em * 3, 0}, "mm|mm"},
        {"mmmmm", false, {em * 4.5f, 0}, "mmm..."},
        {"mm mm mm mm", true, {em * 4, 30}, "mm..."},
        {"mm mm mm mm", true, {em * 4, 60}, "mm|mm..."},
    };
    for (const Case& t : cases) {
        TextLayout layout;
        TextStyle style;
        style.size = 20;
        style.wrap = t.wrap;
        LayOut(t.text, false, style, t.room, layout);
        EXPECT_EQ(Lines(t.text, layout), t.lines) << t.text;
        EXPECT_EQ(layout.cut, t.lines.ends_with("...")) << t.text;
    }

    TextStyle caption;
    caption.size = 20;
    caption.shrinkTo = 12;
    TextLayout layout;
    // Five letters in room for four need 20 * 4 / 5 = 16, which is above shrinkTo, so nothing is
    // cut. Ten would need 8, so the size stops at 12 and the ellipsis comes in.
    LayOut("mmmmm", false, caption, {em * 4, 0}, layout);
    EXPECT_FALSE(layout.cut);
    EXPECT_EQ(layout.runs[0].size, 16);
    LayOut("mmmmmmmmmm", false, caption, {em * 4, 0}, layout);
    EXPECT_TRUE(layout.cut);
    EXPECT_EQ(layout.runs[0].size, 12);
}

TEST(TextLayout, ReadsNestedTagsAndLeavesOtherSignsAlone) {
    TextStyle style;
    style.size = 20;
    auto runs = [&](std::string_view text, bool plain = false) {
        TextLayout layout;
        LayOut(text, plain, style, {}, layout);
        std::string found;
        for (const TextRun& run : layout.runs) {
            found += std::string(text.substr(run.from, run.length)) + "[";
            if (run.face == Face::SansBold) found += 'b';
            if (run.slanted) found += 'i';
            if (!(run.color == Color())) found += run.color == Color::Hex(0xFFDA5B) ? 'y' : '?';
            // Whole part only: a size of 13.5 would read as 13.
            if (run.size != 20) found += std::to_string(int(run.size));
            found += "]";
        }
        return found;
    };
    EXPECT_EQ(runs("a<b>b<color=#FFDA5B>c</color><I>d</i></b>e"), "a[]b[b]c[by]d[bi]e[]");
    EXPECT_EQ(runs("x<sup>2</sup><size=30>y<size=\"10\">z</size></size>"), "x[]2[13]y[30]z[10]");
    EXPECT_EQ(runs("1 < 2 <c> </c> <size=big>"), "1 < 2 <c> </c> <size=big>[]");
    EXPECT_EQ(runs("<b>never closed"), "never closed[b]");
    EXPECT_EQ(runs("<b>mine</b>", true), "<b>mine</b>[]");
    EXPECT_EQ(runs(""), "");
    EXPECT_EQ(runs("<b></b>"), "");
    // Closing the outer tag ends the inner one too, so d is plain. The late closing tag matches
    // nothing and vanishes, but still parts d from e.
    EXPECT_EQ(runs("<b>b<i>c</b>d</i>e"), "b[b]c[bi]d[]e[]");
}

// Somebody may send whatever a message holds. Work that grew with the square of it would stop the game for a minute.
TEST(TextLayout, HugeTextsTakeAMoment) {
    // None of the closing tags has a partner, so a search through all open ones each time would
    // take 50,000 * 50,000 steps. The word then gives each of its 150,000 letters a line.
    constexpr int kMany = 50'000;
    std::string tags, word(kMany * 3, 'm');
    for (int i = 0; i < kMany; ++i) tags += "<b>";
    for (int i = 0; i < kMany; ++i) tags += "</i>";
    TextStyle style;
    style.wrap = true;
    TextLayout layout;
    const std::clock_t start = std::clock();
    LayOut(tags, false, style, {100, 0}, layout);
    LayOut(word, false, style, {20, 0}, layout);
    EXPECT_EQ(layout.lines, kMany * 3);
    EXPECT_LT((std::clock() - start) / CLOCKS_PER_SEC, 5);
}

}  // namespace
}  // namespace ui
