#pragma once
#include <cstdint>

#include "platform/ui/Geometry.h"

namespace ui {

enum class Flow : uint8_t { None, Row, Column, Grid, Stack };
enum class Align : uint8_t { Fill, Start, Centre, End };

struct Padding {
    float left = 0, top = 0, right = 0, bottom = 0;
    constexpr Padding() = default;
    constexpr Padding(float all) : Padding(all, all) {}
    constexpr Padding(float across, float down) : Padding(across, down, across, down) {}
    constexpr Padding(float left, float top, float right, float bottom)
        : left(left), top(top), right(right), bottom(bottom) {}
};

// How a node places its children. Hidden ones take no room.
//     box.SetLayout({.flow = ui::Flow::Column, .spacing = 8, .padding = 20});
struct Layout {
    Flow flow = Flow::None;
    float spacing = 0;
    float lineSpacing = -1;  // between a grid's lines; as spacing when below 0
    Padding padding;
    Align along = Align::Start;  // where the children stand when room is left
    Align across = Align::Fill;
    int columns = 0;  // of a grid: a number, or as many cells as fit
    Vector2 cell;     // of a grid: a fixed size; 0 shares the width, and takes the height from the content
    bool fitWidth = false, fitHeight = false;  // the node itself takes the size of its content
};

// What a node asks of its parent's layout.
struct LayoutWish {
    float width = 0, height = 0;  // fixed when above 0; otherwise what the content prefers
    float minWidth = 0, minHeight = 0;
    float maxWidth = 0;    // of a text that shall wrap
    float grow = 0;        // its share of the room that is left
    bool ignored = false;  // keeps its own place
    int8_t align = -1;     // an Align of its own, across the flow

    constexpr LayoutWish& Aligned(Align to) { return align = int8_t(to), *this; }
};

}  // namespace ui
