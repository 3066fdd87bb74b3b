/*
 * Breaks a text into runs, each on one line and in one style, and makes them fit a room. LayOut
 * tries ComposeSimple first; otherwise Compose lets ReadSpans turn the tags into spans and a
 * Writer sets these into lines. What then fails Fits is composed again in smaller sizes, if the
 * style allows it, and at last cut by CutToRoom. Runs refer to the text by byte positions, so they
 * are of use only together with the same text. A room of 0 in a direction means no limit there.
 */
#include "platform/ui/TextLayout.h"

#include <algorithm>
#include <charconv>
#include <cmath>

#include "platform/draw/Font.h"

namespace ui {

using platform::Face;
using platform::Font;
using platform::TakeCharacter;

namespace {

// Slack for rounding, so that a text laid out in the width just measured for it doesn't break.
constexpr float kTolerance = 0.05f;
constexpr char32_t kEllipsis = 0x2026;

struct Pen {
    float size;
    Color color;
    Face face;
    bool slanted;
    float rise;  // above the baseline
};

// A stretch of bytes from "from" up to but not including "to"; the tags themselves lie between the
// spans.
struct Span {
    uint32_t from, to;
    Pen pen;
};

// ---- tags

bool ReadColor(std::string_view value, Color& into) {
    static constexpr struct {
        std::string_view name;
        uint32_t rgb;  // red can be read on dark windows
    } kNames[] = {{"white", 0xFFFFFF},  {"black", 0x000000},  {"red", 0xE8604F},    {"green", 0x008000},
                  {"blue", 0x0000FF},   {"yellow", 0xFFFF00}, {"orange", 0xFFA500}, {"grey", 0x808080},
                  {"purple", 0x800080}, {"cyan", 0x00FFFF},   {"lime", 0x00FF00},   {"brown", 0xA52A2A}};
    for (const auto& known : kNames)
        if (value == known.name) return into = Color::Hex(known.rgb), true;
    if (!value.empty() && value[0] == '#') value.remove_prefix(1);
    uint32_t number = 0;
    auto [end, error] = std::from_chars(value.data(), value.data() + value.size(), number, 16);
    // The whole value must be a hexadecimal number; "12x" is refused, and the tag then shows as
    // text.
    if (error != std::errc() || end != value.data() + value.size()) return false;
    if (value.size() == 6) return into = Color::Hex(number), true;
    // The last two digits are the opacity: FF000080 is red with 128 / 255, about a half.
    if (value.size() == 8) return into = Color::Hex(number >> 8, float(number & 255) / 255), true;
    return false;
}

enum Tag : uint8_t { kColor, kSize, kBold, kItalic, kSub, kSup, kTagCount };
constexpr std::string_view kTagNames[kTagCount] = {"color", "size", "b", "i", "sub", "sup"};

struct Open {
    Tag tag;
    // Since each entry adds its bit to those below it, the top one alone tells whether a tag is
    // open.
    uint8_t tags;  // a bit for each that is open, this one included
    Pen before;
};

// Takes "<b>" or "</b>" at the front of the text. Answers its length, or 0 when it is no tag of ours.
size_t ReadTag(std::string_view text, Pen& pen, float scale, std::vector<Open>& open) {
    // Looks at 40 characters at most, so the name and value always fit into lower. An end below 2
    // is "<>", which leaves nothing to read.
    size_t end = text.substr(0, 40).find('>');
    if (end == std::string_view::npos || end < 2) return 0;
    char lower[40];
    std::transform(text.begin() + 1, text.begin() + end, lower,
                   [](char c) { return c >= 'A' && c <= 'Z' ? c | 32 : c; });
    std::string_view inner(lower, end - 1);
    bool closes = inner[0] == '/';
    if (closes) inner.remove_prefix(1);
    size_t equals = inner.find('=');
    std::string_view name = inner.substr(0, equals);
    std::string_view value = equals == std::string_view::npos ? "" : inner.substr(equals + 1);
    if (value.size() > 1 && value[0] == '"') value = value.substr(1, value.size() - 2);
    int tag = 0;
    while (tag < kTagCount && kTagNames[tag] != name) ++tag;
    if (tag == kTagCount) return 0;

    const uint8_t tags = open.empty() ? 0 : open.back().tags;
    if (closes) {
        // An end tag without its beginning is swallowed and changes nothing.
        if (!(tags >> tag & 1)) return end + 1;
        while (open.back().tag != tag) open.pop_back();
        // Tags opened inside this one end with it: after "<b>x<i>y</b>" both bold and italic are
        // off, and a later "</i>" is swallowed.
        pen = open.back().before;
        open.pop_back();
        return end + 1;
    }
    Pen before = pen;
    float number = 0;
    switch (tag) {
        case kColor:
            if (!ReadColor(value, pen.color)) return 0;
            break;
        case kSize:
            if (std::from_chars(value.data(), value.data() + value.size(), number).ec != std::errc() || number <= 0)
                return 0;
            // The tag gives an absolute size, so it needs the scale here. Sub and sup work from a
            // pen that is scaled already.
            pen.size = std::min(number, 500.f) * scale;
            break;
        case kBold:
            if (pen.face == Face::Sans) pen.face = Face::SansBold;
            break;
        case kItalic:
            pen.slanted = true;
            break;
        case kSub:
            // The rise is taken from the size before it shrinks: 20 is lowered by 3 and becomes
            // 13. Nested tags add up.
            pen.rise -= pen.size * 0.15f;
            pen.size *= 0.65f;
            break;
        case kSup:
            pen.rise += pen.size * 0.35f;
            pen.size *= 0.65f;
            break;
    }
    open.push_back({Tag(tag), uint8_t(tags | 1 << tag), before});
    return end + 1;
}

void ReadSpans(std::string_view text, bool plain, const Pen& first, float scale, std::vector<Span>& spans) {
    spans.clear();
    Pen pen = first;
    std::vector<Open> open;
    uint32_t from = 0;
    for (uint32_t at = 0; !plain && at < text.size();) {
        size_t next = text.find('<', at);
        if (next == std::string_view::npos) break;
        // ReadTag changes the pen, but the characters before the tag still belong to the old one.
        // "a<b>c" gives the span 0 to 1 as it was and 4 to 5 in bold.
        Pen before = pen;
        size_t length = ReadTag(text.substr(next), pen, scale, open);
        if (length) {
            if (next > from) spans.push_back({from, uint32_t(next), before});
            from = uint32_t(next + length);
        }
        // When it was no tag only the '<' is passed over; it stays in the current span and shows.
        at = uint32_t(next + std::max<size_t>(length, 1));
    }
    // There is at least one span even for an empty text, because Write reads the first and the
    // last without asking.
    if (from < text.size() || spans.empty()) spans.push_back({from, uint32_t(text.size()), pen});
}

// ---- lines

// Chinese and Japanese may break between any two characters; Korean and Latin break between words.
bool StandsAlone(char32_t c) {
    return (c >= 0x2E80 && c < 0xA000) || (c >= 0xF900 && c < 0xFB00) || (c >= 0xFF00 && c < 0xFFF0) || c >= 0x20000;
}
// Closing marks and full stops, which must not begin a line; Write allows no break before them.
bool ClosesPhrase(char32_t c) {
    return c == 0x3001 || c == 0x3002 || c == 0xFF0C || c == 0xFF01 || c == 0xFF1F || c == 0xFF1A || c == 0xFF1B ||
           c == 0x300D || c == 0x300F || c == 0xFF09 || c == 0x3011;
}

class Writer {
public:
    Writer(std::string_view text, const TextStyle& style, Vector2 room, TextLayout& into)
        : text(text), style(style), room(room), into(into) {}

    // Fills a line until a character doesn't fit, then goes back to the last place where it may
    // end. Each turn of the outer loop starts a run at "at", which after a break can lie in the
    // middle of a span or in an earlier one.
    void Write(const std::vector<Span>& spans) {
        bool wraps = style.wrap && room.x > 0;
        size_t index = 0;
        uint32_t at = spans[0].from;
        while (index < spans.size()) {
            const Span& span = spans[index];
            const Pen& pen = span.pen;
            Font& font = Font::Of(pen.face);
            Start(pen, at);
            std::string_view rest = text.substr(at, span.to - at);
            bool again = false;
            while (!rest.empty()) {
                uint32_t here = uint32_t(rest.data() - text.data());
                char32_t c = TakeCharacter(rest);
                uint32_t next = uint32_t(rest.data() - text.data());
                if (c == '\r') continue;
                if (c == '\n') {
                    EndLine(pen);
                    Start(pen, next);
                    continue;
                }
                float advance = font.Advance(c, pen.size);
                if (wraps && StandsAlone(c) && !ClosesPhrase(c) && x > 0) MayBreak(index, here);
                // Spaces may hang over the edge. A line takes at least one character, whatever its
                // width; without the check of x a very narrow room would keep the loop from moving
                // on.
                if (wraps && x + advance > room.x + kTolerance && c != ' ' && x > 0) {
                    into.natural = false;
                    if (breakRuns) {
                        // Going back drops the runs begun since the break and shortens the one it
                        // lies in, so a word made of several spans moves down whole. Without a
                        // break place the word is split at this character.
                        into.runs.resize(breakRuns);
                        into.runs.back().length = breakLength;
                        into.runs.back().width = breakWidth;
                        index = breakSpan;
                        at = breakAt;
                    } else {
                        at = here;
                    }
                    // Spaces at the front of the next line are then skipped, and if that leaves
                    // the span, writing goes on in the one that holds the next character.
                    EndLine(pen);
                    while (at < text.size() && text[at] == ' ') ++at;
                    while (index + 1 < spans.size() && at >= spans[index].to) at = std::max(at, spans[++index].from);
                    again = true;
                    break;
                }
                if (c == ' ' && wraps && x > 0) {  // the next line starts after it; this one ends before
                    // In "ab  cd" the first space saves the line's end after "ab"; the second
                    // finds breakAt at itself and only moves it on. The line ends at 2 and the
                    // next starts at 4.
                    if (!breakRuns || breakAt != here) MayBreak(index, here);  // the first of several
                    breakAt = next;
                }
                TextRun& run = into.runs.back();
                run.length = next - run.from;
                run.width += advance;
                x += advance;
                // The break comes after the mark, so it stays at the end of the line.
                if (wraps && (c == '-' || c == '/')) MayBreak(index, next);
            }
            if (again) continue;
            if (++index < spans.size()) at = spans[index].from;
        }
        EndLine(spans.back().pen);
        into.size.y = y;
    }

private:
    void Start(const Pen& pen, uint32_t at) {
        into.runs.push_back({at, 0, x, 0, pen.rise, pen.size, pen.color, uint16_t(into.lines), pen.face, pen.slanted});
    }

    // Remembers the state of the last run as well as the number of runs, since that run may go on
    // growing before the break is used.
    void MayBreak(size_t span, uint32_t at) {
        breakRuns = into.runs.size();
        breakLength = into.runs.back().length;
        breakWidth = into.runs.back().width;
        breakSpan = span;
        breakAt = at;
    }

    void EndLine(const Pen& pen) {
        float ascent = 0, descent = 0, largest = 0, width = 0;
        for (size_t i = lineRuns; i < into.runs.size(); ++i) {
            const TextRun& run = into.runs[i];
            // The last run counts even when it is empty, which gives a blank line its height.
            if (!run.length && i + 1 < into.runs.size()) continue;
            Font& font = Font::Of(run.face);
            ascent = std::max(ascent, font.Ascent(run.size) + run.baseline);
            descent = std::max(descent, font.Descent(run.size) - run.baseline);
            largest = std::max(largest, run.size);
            width = std::max(width, run.x + run.width);
        }
        float height = ascent + descent;
        if (style.lineHeight > 0) {
            // The line height is meant for the style's own size and grows with the largest run: 30
            // at size 20 becomes 60 for a run of 40. The difference from the natural height is
            // shared between top and bottom.
            float wanted = style.lineHeight * std::max(largest, 1.f) / std::max(style.size, 1.f);
            ascent += (wanted - height) / 2;
            height = wanted;
        }
        // Positions count downwards from the top of the text, so a positive rise is subtracted.
        for (size_t i = lineRuns; i < into.runs.size(); ++i)
            into.runs[i].baseline = y + ascent - into.runs[i].baseline;  // until now it held the rise
        const auto line = into.runs.begin() + ptrdiff_t(lineRuns);
        // Empty runs go only after they have given their height. None may stay, because a length
        // of 0 stands for the ellipsis when painting.
        into.runs.erase(std::remove_if(line, into.runs.end(), [](const TextRun& run) { return !run.length; }),
                        into.runs.end());
        y += height;
        into.size.x = std::max(into.size.x, width);
        ++into.lines;
        lineRuns = into.runs.size();
        x = 0;
        // Break places belong to the line that just ended; going back to one would tear up
        // finished runs.
        breakRuns = 0;
    }

    std::string_view text;
    const TextStyle& style;
    Vector2 room;
    TextLayout& into;
    float x = 0, y = 0;
    size_t lineRuns = 0;
    size_t breakRuns = 0, breakSpan = 0;  // where the line may end; no runs: nowhere
    uint32_t breakAt = 0, breakLength = 0;
    float breakWidth = 0;
};

// ---- what doesn't fit

void CutLine(std::string_view text, TextLayout& layout, size_t first, size_t& end, float room) {
    // A copy, because the run whose style the dots take may be erased below.
    TextRun dots = layout.runs[end - 1];
    float wide = Font::Of(dots.face).Advance(kEllipsis, dots.size);
    while (end > first) {
        TextRun& run = layout.runs[end - 1];
        std::string_view rest = text.substr(run.from, run.length);
        float width = 0;
        while (!rest.empty()) {
            std::string_view before = rest;
            float advance = Font::Of(run.face).Advance(TakeCharacter(rest), run.size);
            // Room for the dots is kept free: in 100 units with dots of 10 the characters may
            // reach 90. A run of which nothing is left is erased, and the one before it is tried.
            if (run.x + width + advance + wide > room + kTolerance) {
                rest = before;
                break;
            }
            width += advance;
        }
        run.length = uint32_t(rest.data() - text.data()) - run.from;
        run.width = width;
        if (run.length) break;
        layout.runs.erase(layout.runs.begin() + ptrdiff_t(--end));
    }
    dots.x = end > first ? layout.runs[end - 1].x + layout.runs[end - 1].width : 0;
    dots.width = wide;
    dots.length = 0;
    // The caller's end moves along with the runs erased and inserted, so that it goes on with the
    // next line.
    layout.runs.insert(layout.runs.begin() + ptrdiff_t(end++), dots);
    layout.cut = true;
}

void CutToRoom(std::string_view text, Vector2 room, bool wraps, TextLayout& layout) {
    // Lines below the room go first, so that the last one that stays says that there is more.
    int lines = layout.lines;
    if (room.y > 0 && lines > 1) {
        float line = layout.size.y / float(lines);
        // A line stays when about 70 percent of it fits: with lines of 20, a room of 50 keeps 2
        // and one of 55 keeps 3. The first line stays in any case.
        lines = std::clamp(int((room.y + line * 0.3f) / line), 1, lines);
    }
    bool below = lines < layout.lines;
    if (below) {
        std::erase_if(layout.runs, [&](const TextRun& run) { return run.line >= lines; });
        layout.size.y *= float(lines) / float(layout.lines);
        layout.lines = lines;
        layout.cut = true;
    }
    for (size_t first = 0; first < layout.runs.size();) {
        size_t end = first;
        while (end < layout.runs.size() && layout.runs[end].line == layout.runs[first].line) ++end;
        const TextRun& last = layout.runs[end - 1];
        bool wide = !wraps && room.x > 0 && last.x + last.width > room.x + kTolerance;
        // A line that is wide enough to be cut, or the last one left above dropped lines, gets the
        // dots, even if the latter would fit as it is.
        if (wide || (below && end == layout.runs.size())) {
            float limit = room.x > 0 ? room.x : 1e9f;
            CutLine(text, layout, first, end, limit);
        }
        first = end;
    }
    if (room.x > 0) layout.size.x = std::min(layout.size.x, room.x);
}

void Compose(std::string_view text, bool plain, const TextStyle& style, float scale, Vector2 room, TextLayout& into) {
    into.runs.clear();
    into.size = {};
    into.lines = 0;
    into.cut = false;
    // A shrunk layout depends on its room, so it must not be reused for another; the Writer clears
    // the flag as well when it breaks a line.
    into.natural = scale == 1;
    Pen pen{style.size * scale, style.color, style.face, false, 0};
    static std::vector<Span> spans;  // main thread only, as all of the toolkit
    ReadSpans(text, plain, pen, scale, spans);
    Writer(text, style, room, into).Write(spans);
}

bool Fits(const TextLayout& layout, Vector2 room, bool wraps) {
    if (room.x > 0 && layout.size.x > room.x + kTolerance) return false;
    // Height counts only for wrapped text of several lines, with 2 percent to spare.
    return room.y <= 0 || !wraps || layout.lines <= 1 || layout.size.y <= room.y * 1.02f;
}

// One line in one style, as most texts are: no spans, no breaks.
bool ComposeSimple(std::string_view text, bool plain, const TextStyle& style, Vector2 room, TextLayout& into) {
    for (char c : text)
        if (c == '\n' || c == '\r' || (c == '<' && !plain)) return false;
    Font& font = Font::Of(style.face);
    float width = font.Measure(text, style.size);
    // Too wide a text goes the long way; until here nothing has been written to the result.
    if (room.x > 0 && width > room.x + kTolerance) return false;
    float ascent = font.Ascent(style.size), height = ascent + font.Descent(style.size);
    if (style.lineHeight > 0) {
        ascent += (style.lineHeight - height) / 2;
        height = style.lineHeight;
    }
    // An empty text has no run but still one line with its height.
    into.runs.assign(text.empty() ? 0 : 1,
                     {0, uint32_t(text.size()), 0, width, ascent, style.size, style.color, 0, style.face, false});
    into.size = {width, height};
    into.lines = 1;
    into.cut = false;
    into.natural = true;
    return true;
}

}  // namespace

void LayOut(std::string_view text, bool plain, const TextStyle& style, Vector2 room, TextLayout& into) {
    if (ComposeSimple(text, plain, style, room, into)) return;
    Compose(text, plain, style, 1, room, into);
    if (Fits(into, room, style.wrap)) return;
    if (style.shrinkTo > 0 && style.shrinkTo < style.size) {
        // One line shrinks by as much as it lacks, several by trying.
        float size = style.size;
        do {
            // Without wrapping, a width of 130 in a room of 100 takes size 20 to 15.38, rounded
            // down to 15. Each pass takes off at least half a unit, so the loop reaches shrinkTo.
            size = style.wrap ? size - 1 : std::floor(std::min(size - 0.5f, size * room.x / into.size.x) * 2) / 2;
            size = std::max(size, style.shrinkTo);
            Compose(text, plain, style, size / style.size, room, into);
        } while (size > style.shrinkTo && !Fits(into, room, style.wrap));
        if (Fits(into, room, style.wrap)) return;
    }
    // Reached at full size, or at shrinkTo if shrinking didn't help. Clearing the flag makes Text
    // lay it out again when its room changes.
    into.natural = false;
    CutToRoom(text, room, style.wrap, into);
}

}  // namespace ui
