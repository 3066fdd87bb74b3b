#pragma once
#include <span>
#include <string_view>

#include "platform/draw/DrawList.h"
#include "platform/draw/Font.h"

namespace platform {

enum class Corner : uint8_t { Round, Concave, Cut };

struct Shape {
    Corner corner = Corner::Round;
    float radius = 0;
};

// How a text is written.
struct Pen {
    Face face = Face::Sans;
    float size = 15;
    Color color{};
    Color shadow = Color::Clear();  // one pixel right and down, all around when `outlined`
    bool outlined = false;
    bool slanted = false;
    float spacing = 0;  // between letters
};

// Draws into a list, in units: a unit is `pixelsPerUnit` pixels. Shapes, signs and glyphs are made once for the size in
// pixels at which they are seen, and text stands on whole pixels, so all is sharp at every window size. To keep what
// was drawn, keep the list and append it with whole pixels of movement.
class Canvas {
public:
    explicit Canvas(DrawList& into, float pixelsPerUnit = 1) : list(into), scale(pixelsPerUnit) {}

    DrawList& List() { return list; }
    float PixelsPerUnit() const { return scale; }

    // ---- areas. Two colours run from the first to the second.
    void Fill(const Rect& rect, Color color) { Fill(rect, color, color); }
    void Fill(const Rect& rect, Color top, Color bottom);
    void FillAcross(const Rect& rect, Color left, Color right);
    void Fill(const Rect& rect, Shape shape, Color color) { Fill(rect, shape, color, color); }
    void Fill(const Rect& rect, Shape shape, Color top, Color bottom);
    // A line of that width along the edge, `inset` inside it.
    void Outline(const Rect& rect, Shape shape, float width, Color top, Color bottom, float inset = 0);
    void Outline(const Rect& rect, Shape shape, float width, Color color) { Outline(rect, shape, width, color, color); }
    // A soft shadow or light that ends `blur` outside the rectangle.
    void Glow(const Rect& rect, float radius, float blur, Color color);
    void Disc(Vector2 centre, float radius, Color top, Color bottom);
    void Disc(Vector2 centre, float radius, Color color) { Disc(centre, radius, color, color); }
    void Ring(Vector2 centre, float radius, float width, Color color);
    void Line(Vector2 from, Vector2 to, float width, Color color);
    // The first point is joined with all others, in their order; seven at most.
    void Fan(std::span<const Vector2> points, Color color);
    // The clockwise rest of a rectangle, as a clock covers what still waits: 1 all, 0 nothing.
    void Clock(const Rect& rect, float rest, Color color);

    // ---- pictures of the renderer; `part` in 0 to 1 of the texture
    void Picture(const Rect& rect, uint32_t texture, Color tint = {}, const Rect& part = {0, 0, 1, 1});

    // ---- texts, one line, from a point on the baseline. Answers where the pen ends.
    float Text(Vector2 baseline, std::string_view text, const Pen& pen);

    // ---- signs by name: one of the icon font ("sword"), of Unicode ("u:1F5E1"), an outline of our own ("p:helm"), or
    // the first letter of anything else
    // Flat, as large as fits.
    void Sign(const Rect& rect, std::string_view name, Color top, Color bottom, Color shadow = Color::Clear());
    void Sign(const Rect& rect, std::string_view name, Color color) { Sign(rect, name, color, color); }
    // With light and shade, for things.
    void Thing(const Rect& rect, std::string_view name, Color tint);
    // A painted landscape that stands for a missing picture; the name decides what it shows.
    void Landscape(const Rect& rect, std::string_view name, Color tint);

private:
    DrawList& list;
    float scale;
};

// The sign that fits a name: its first word that has one ("runeEnchantBtn": a rune). Empty when none has.
std::string_view SignFor(std::string_view name);

}  // namespace platform
