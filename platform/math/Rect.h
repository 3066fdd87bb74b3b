/*
 * Rectangles and flat transforms for a plane with y down, all plain values that are never changed
 * in place by their methods. Sizes may turn negative on the way; IsEmpty counts those as empty,
 * and Meet doesn't produce them.
 */
#pragma once
#include "platform/math/Vector.h"

namespace platform {

// From its upper left corner, y down.
struct Rect {
    float x = 0, y = 0, width = 0, height = 0;

    constexpr bool operator==(const Rect&) const = default;
    constexpr float Right() const { return x + width; }
    constexpr float Bottom() const { return y + height; }
    constexpr Vector2 Centre() const { return {x + width / 2, y + height / 2}; }
    constexpr Rect Inset(float by) const { return Inset(by, by); }
    // Takes from both sides, hence twice: a width of 10 inset by 6 becomes -2.
    constexpr Rect Inset(float acrossBy, float downBy) const {
        return {x + acrossBy, y + downBy, width - 2 * acrossBy, height - 2 * downBy};
    }
    constexpr Rect Moved(float right, float down) const { return {x + right, y + down, width, height}; }
    constexpr bool IsEmpty() const { return width <= 0 || height <= 0; }
    // Edges may touch, so a rectangle contains itself.
    constexpr bool Contains(const Rect& other) const {
        return other.x >= x && other.y >= y && other.Right() <= Right() && other.Bottom() <= Bottom();
    }
};

// The overlap of both. Without one the size is 0: spans 0 to 10 and 20 to 30 meet at 20 with width
// 0.
constexpr Rect Meet(const Rect& a, const Rect& b) {
    float x = a.x > b.x ? a.x : b.x, y = a.y > b.y ? a.y : b.y;
    float right = a.Right() < b.Right() ? a.Right() : b.Right();
    float bottom = a.Bottom() < b.Bottom() ? a.Bottom() : b.Bottom();
    return {x, y, right > x ? right - x : 0, bottom > y ? bottom - y : 0};
}

// Moves, turns and stretches what lies in a plane with y down.
struct Transform2D {
    // The first letter names the result's axis, the second the input's: xy is how much of y goes
    // into the new x.
    float xx = 1, xy = 0, yx = 0, yy = 1, x = 0, y = 0;

    constexpr bool operator==(const Transform2D&) const = default;
    constexpr Vector2 Apply(float px, float py) const { return {xx * px + xy * py + x, yx * px + yy * py + y}; }
    // Back to where it came from; far away when all was scaled to nothing.
    constexpr Vector2 Undo(float px, float py) const {
        // The determinant, by which areas grow.
        const float area = xx * yy - xy * yx;
        if (area == 0) return {-1e9f, -1e9f};
        // Apply adds the shift last, so it must come off first.
        px -= x, py -= y;
        return {(yy * px - xy * py) / area, (xx * py - yx * px) / area};
    }
    constexpr bool IsPlain() const { return xx == 1 && yy == 1 && xy == 0 && yx == 0; }  // only moves
    // Applies inner first, then this one. Inner's shift is turned and stretched too: a stretch by
    // 2 times a move by 3 moves by 6.
    constexpr Transform2D operator*(const Transform2D& inner) const {
        return {xx * inner.xx + xy * inner.yx, xx * inner.xy + xy * inner.yy,   yx * inner.xx + yy * inner.yx,
                yx * inner.xy + yy * inner.yy, xx * inner.x + xy * inner.y + x, yx * inner.x + yy * inner.y + y};
    }
};

}  // namespace platform
