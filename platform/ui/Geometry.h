#pragma once
#include "platform/math/Color.h"
#include "platform/math/Vector.h"

namespace ui {

using platform::Color;
using platform::Vector2;

// Two kinds of places, and each has one direction:
// - points and offsets (Vector2: anchored positions, pivots, the pointer) have y up, like the world;
// - a Rect has its upper left corner and y down, like the text that is drawn into it.
struct Rect {
    float x = 0, y = 0, width = 0, height = 0;

    constexpr bool operator==(const Rect&) const = default;
    constexpr float Right() const { return x + width; }
    constexpr float Bottom() const { return y + height; }
    constexpr Rect Inset(float by) const { return Inset(by, by); }
    constexpr Rect Inset(float acrossBy, float downBy) const {
        return {x + acrossBy, y + downBy, width - 2 * acrossBy, height - 2 * downBy};
    }
    constexpr Rect Moved(float right, float down) const { return {x + right, y + down, width, height}; }
    constexpr bool IsEmpty() const { return width <= 0 || height <= 0; }
    constexpr bool Contains(const Rect& other) const {
        return other.x >= x && other.y >= y && other.Right() <= Right() && other.Bottom() <= Bottom();
    }
};

constexpr Rect Meet(const Rect& a, const Rect& b) {
    float x = a.x > b.x ? a.x : b.x, y = a.y > b.y ? a.y : b.y;
    float right = a.Right() < b.Right() ? a.Right() : b.Right();
    float bottom = a.Bottom() < b.Bottom() ? a.Bottom() : b.Bottom();
    return {x, y, right > x ? right - x : 0, bottom > y ? bottom - y : 0};
}

// Where a node's own Rect coordinates lie on the canvas, y down in both.
struct Transform {
    float xx = 1, xy = 0, yx = 0, yy = 1, x = 0, y = 0;

    constexpr bool operator==(const Transform&) const = default;
    constexpr Vector2 Apply(float px, float py) const { return {xx * px + xy * py + x, yx * px + yy * py + y}; }
    constexpr bool IsPlain() const { return xx == 1 && yy == 1 && xy == 0 && yx == 0; }  // only moves
    constexpr bool IsUpright() const { return xy == 0 && yx == 0; }
    constexpr Transform operator*(const Transform& inner) const {
        return {xx * inner.xx + xy * inner.yx, xx * inner.xy + xy * inner.yy,   yx * inner.xx + yy * inner.yx,
                yx * inner.xy + yy * inner.yy, xx * inner.x + xy * inner.y + x, yx * inner.x + yy * inner.y + y};
    }
    constexpr Vector2 Undo(float px, float py) const {
        float d = xx * yy - xy * yx;
        if (d == 0) return {-1e9f, -1e9f};
        px -= x, py -= y;
        return {(yy * px - xy * py) / d, (xx * py - yx * px) / d};
    }
};

}  // namespace ui
