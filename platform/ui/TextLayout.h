#pragma once
#include <cstdint>
#include <string_view>
#include <vector>

#include "platform/ui/Geometry.h"

namespace platform {
enum class Face : uint8_t;
}

namespace ui {

enum class Along : uint8_t { Left, Centre, Right };
enum class Down : uint8_t { Top, Middle, Bottom };

// How a text looks. A theme gives one to each look; a text may change parts of it for itself.
struct TextStyle {
    platform::Face face{};
    float size = 16;
    Color color;
    Color shadow = Color::Clear();
    bool outlined = false;
    Along along = Along::Left;
    Down down = Down::Middle;
    bool wrap = false;
    float shrinkTo = 0;    // may shrink to this size before it is cut with an ellipsis
    float lineHeight = 0;  // as the font says when 0

    bool operator==(const TextStyle&) const = default;
};

// A stretch of one line in one style.
struct TextRun {
    uint32_t from, length;  // bytes of the text; no length: an ellipsis
    float x, width;         // from the start of its line
    float baseline;         // from the top of the whole
    float size;
    Color color;
    uint16_t line;
    platform::Face face;
    bool slanted;
};

struct TextLayout {
    std::vector<TextRun> runs;
    Vector2 size;
    int lines = 0;
    bool cut = false;      // something had to be left out
    bool natural = false;  // no line was broken or shrunk for the room: it stands as well in any that is as large
};

// Breaks and cuts a text to the room; 0 is without limit. Plain text has no tags.
void LayOut(std::string_view text, bool plain, const TextStyle& style, Vector2 room, TextLayout& into);

// How far a line of that width moves to stand as the style says.
inline float AlongOffset(Along along, float room, float width) {
    return along == Along::Left ? 0 : (room - width) * (along == Along::Centre ? 0.5f : 1.f);
}

}  // namespace ui
