/*
 * Turns shapes, pictures and texts given in units into triangles of a DrawList in pixels. Shapes
 * with corners, outlines and glows are baked into the atlas once for each size by BakeSlices and
 * then stretched by DrawSlices, while plain areas and fans use the white spot of the atlas. All of
 * these leave the list's texture alone, so neighbours can share one command; Picture switches it
 * and puts it back to 0. The canvas itself holds no pixels: the baked ones are found again through
 * static Baked objects, which start anew when the atlas has been emptied.
 */
#include "platform/draw/Canvas.h"

#include <algorithm>
#include <cmath>

#include "platform/draw/Baked.h"

namespace platform {

namespace {

constexpr float kPixel = 1.f / Atlas::kPageSize;

// To whole pixels, so that edges are sharp.
Rect Snap(const Rect& rect, float scale) {
    // The right and bottom edges are rounded themselves, not the width and height, so rectangles
    // that touch still touch afterwards. At scale 1, x = 10.4 and width 5.2 give 10 to 16, and a
    // neighbour that starts at 15.6 starts at 16 too.
    float left = std::round(rect.x * scale), top = std::round(rect.y * scale);
    return {left, top, std::round(rect.Right() * scale) - left, std::round(rect.Bottom() * scale) - top};
}

// How deep a point lies inside a square whose corners have that shape; negative outside.
float Depth(Shape shape, float x, float y, float size) {
    // Measuring from the nearer side folds the four corners into one, so the cases below handle a
    // single corner.
    float across = std::min(x, size - x), down = std::min(y, size - y), edge = std::min(across, down);
    switch (shape.corner) {
        case Corner::Concave:
            // A circle around the corner point itself is taken away.
            return std::min(edge, std::hypot(across, down) - shape.radius);
        case Corner::Cut:
            // The cut runs where across + down equals the radius; the factor, one over the root of
            // two, turns that sum into a distance. With radius 8 the point (2, 2) lies at (4 - 8)
            // * 0.70711 = -2.83, so outside.
            return std::min(edge, (across + down - shape.radius) * 0.70711f);
        case Corner::Round:
            break;
    }
    // Past the corner's own square the straight edges alone count; within it the distance to the
    // circle's centre does.
    if (across >= shape.radius || down >= shape.radius) return edge;
    return std::min(edge, shape.radius - std::hypot(shape.radius - across, shape.radius - down));
}

// A square picture whose middle stretches to any size.
struct Slices {
    AtlasPlace place;
    float border;
};

// The key must hold everything that coverageAt depends on, since the pixels are made only when the
// key is new. A reach of 6 gives a picture of 18 pixels with borders of 8, which leaves 2 equal
// pixels in the middle to stretch.
template <class CoverageAt>
Slices BakeSlices(uint64_t key, int reach, CoverageAt coverageAt) {
    // Each caller passes a lambda of its own type, so each gets its own instance of this function
    // and its own Baked.
    static Baked baked;
    int size = 2 * reach + 6;
    AtlasPlace place = baked.Get(key, size, size, [&] {
        std::vector<uint8_t> pixels(size_t(size) * size * 4, 255);
        for (int y = 0; y < size; ++y)
            for (int x = 0; x < size; ++x)
                pixels[size_t(y * size + x) * 4 + 3] =
                    uint8_t(255 * Clamp01(coverageAt(float(x) + 0.5f, float(y) + 0.5f, float(size))) + 0.5f);
        return pixels;
    });
    return {place, float(reach + 2)};
}

void DrawSlices(DrawList& list, const Slices& slices, const Rect& rect, Color top, Color bottom) {
    if (rect.IsEmpty() || !(top.a | bottom.a)) return;
    // In a small rectangle the borders shrink to half its side so that they don't overlap, and the
    // same number of texels is taken from the picture. With a border of 8 and a width of 10, 5
    // pixels from each end are used, still one texel to a pixel.
    float border = std::min({slices.border, rect.width / 2, rect.height / 2}), part = border * kPixel;
    const Rect& from = slices.place.part;
    const float x[4] = {rect.x, rect.x + border, rect.Right() - border, rect.Right()};
    const float y[4] = {rect.y, rect.y + border, rect.Bottom() - border, rect.Bottom()};
    const float u[4] = {from.x, from.x + part, from.Right() - part, from.Right()};
    const float v[4] = {from.y, from.y + part, from.Bottom() - part, from.Bottom()};

    Vertex2D points[16];
    for (int row = 0; row < 4; ++row) {
        // The two inner rows need colours of their own for the gradient to run evenly: with a
        // height of 40 and a border of 8 the steps are 0, 0.2, 0.8 and 1.
        Color color = Lerp(top, bottom, (y[row] - rect.y) / rect.height);
        for (int column = 0; column < 4; ++column)
            points[row * 4 + column] = {x[column], y[row], u[column], v[row], color, slices.place.page, list.GetTone()};
    }
    // Indices of the 3 x 3 quads over 4 x 4 points, worked out at compile time. A row has 4
    // points, so + 4 is the point below and + 5 the one below and to the right.
    static constexpr auto kNineQuads = [] {
        struct {
            uint32_t corners[54];
        } made{};
        int count = 0;
        for (uint32_t row = 0; row < 3; ++row)
            for (uint32_t column = 0; column < 3; ++column)
                for (uint32_t corner : {0u, 1u, 5u, 0u, 5u, 4u}) made.corners[count++] = row * 4 + column + corner;
        return made;
    }();
    list.AddTriangles(points, 16, kNineQuads.corners, 54);
}

// std::floor is a call where the processor's newer commands aren't taken for granted.
float WholeBelow(float x) {
    const float whole = float(int(x));
    return whole > x ? whole - 1 : whole;
}

// Rounded up so that a part of a pixel still gets room in the border.
int Reach(float pixels) { return int(std::ceil(pixels)); }
// Radii and widths in quarters of a pixel: finer steps can't be seen and would fill the atlas while sizes move.
float Quarter(float pixels) { return std::round(pixels * 4) / 4; }

}  // namespace

// ---- areas

void Canvas::Fill(const Rect& rect, Color top, Color bottom) {
    // The white part has no width or height, so all four corners read the same point of the atlas
    // and only the colours vary.
    AtlasPlace white = Atlas::Main().White();
    list.AddQuad(Snap(rect, scale), white.part, white.page, {top, top, bottom, bottom});
}

void Canvas::FillAcross(const Rect& rect, Color left, Color right) {
    AtlasPlace white = Atlas::Main().White();
    // AddQuad takes the corners clockwise from the top left, hence left, right, right, left.
    list.AddQuad(Snap(rect, scale), white.part, white.page, {left, right, right, left});
}

void Canvas::Fill(const Rect& rect, Shape shape, Color top, Color bottom) {
    Rect at = Snap(rect, scale);
    // The radius is limited to half the shorter side and then brought to quarters, so radius * 4
    // is a whole number for the key. A radius of 6.1 at scale 1.5 is 9.15, becomes 9.25 and enters
    // the key as 37.
    shape.radius = Quarter(std::min({shape.radius * scale, at.width / 2, at.height / 2}));
    uint64_t key = KeyOf("fill", int(shape.corner), int(shape.radius * 4));
    // Adding a half puts the middle of the fading at the edge: a pixel whose centre lies exactly
    // on it is half covered.
    DrawSlices(list,
               BakeSlices(key, Reach(shape.radius),
                          [&](float x, float y, float size) { return Depth(shape, x, y, size) + 0.5f; }),
               at, top, bottom);
}

void Canvas::Outline(const Rect& rect, Shape shape, float width, Color top, Color bottom, float inset) {
    Rect at = Snap(rect, scale);
    shape.radius = Quarter(std::min({shape.radius * scale, at.width / 2, at.height / 2}));
    // Never thinner than a pixel, so a line doesn't fade away at a small scale.
    width = std::max(1.f, Quarter(width * scale));
    inset = std::round(inset * scale);
    uint64_t key = KeyOf("outline", int(shape.corner), int(shape.radius * 4), int(width * 4), int(inset));
    DrawSlices(list,
               BakeSlices(key, Reach(shape.radius + inset + width),
                          [&](float x, float y, float size) {
                              // Depth is now counted from the line's outer edge, and the nearer of
                              // its two edges decides. For a width of 1, a centre at depth 0.5
                              // gets full coverage and one at 1.5 gets none.
                              float depth = Depth(shape, x, y, size) - inset;
                              return std::min(depth, width - depth) + 0.5f;
                          }),
               at, top, bottom);
}

void Canvas::Glow(const Rect& rect, float radius, float blur, Color color) {
    radius = Quarter(radius * scale);
    blur = std::max(1.f, std::round(blur * scale));
    uint64_t key = KeyOf("glow", int(radius * 4), int(blur));
    DrawSlices(list,
               BakeSlices(key, Reach(radius + 2 * blur),
                          [&](float x, float y, float size) {
                              // The picture is larger than the rectangle by the blur on each side,
                              // so the centres of the corner circles lie blur + radius from its
                              // edges. Light is one half at the rectangle's own edge and nothing
                              // at the picture's. With a blur of 8, a point 4 pixels outside has
                              // 0.25, which the smoothing curve lowers to about 0.16.
                              float far = size - blur - radius, near = blur + radius;
                              float dx = std::max({near - x, x - far, 0.f}), dy = std::max({near - y, y - far, 0.f});
                              float light = Clamp01((radius - std::hypot(dx, dy) + blur) / (2 * blur));
                              return light * light * (3 - 2 * light);
                          }),
               Snap(rect, scale).Inset(-blur), color, color);
}

void Canvas::Disc(Vector2 centre, float radius, Color top, Color bottom) {
    Fill({centre.x - radius, centre.y - radius, 2 * radius, 2 * radius}, {Corner::Round, radius}, top, bottom);
}

// The width goes inwards from the radius, as Outline draws it, so the ring doesn't grow beyond the
// radius when it gets thicker.
void Canvas::Ring(Vector2 centre, float radius, float width, Color color) {
    Outline({centre.x - radius, centre.y - radius, 2 * radius, 2 * radius}, {Corner::Round, radius}, width, color);
}

void Canvas::Line(Vector2 from, Vector2 to, float width, Color color) {
    from = from * scale, to = to * scale;
    float half = std::max(0.5f, width * scale / 2), length = (to - from).Length();
    // So short a line has no usable direction, and the division by its length below would fail at
    // zero.
    if (length < 0.01f) return;
    // The edges fade within a pixel, along a strip of the atlas.
    static Baked baked;
    // Four rows of coverage: clear, full, full, clear. Three columns let the line read the middle
    // one, away from neighbours in the atlas.
    AtlasPlace strip = baked.Get(KeyOf("line"), 3, 4, [] {
        std::vector<uint8_t> pixels(3 * 4 * 4, 255);
        for (int x = 0; x < 3; ++x) pixels[size_t(x) * 4 + 3] = pixels[size_t(9 + x) * 4 + 3] = 0;
        return pixels;
    });
    Vector2 side = Vector2{-(to - from).y, (to - from).x} / length;
    float u = strip.part.x + 1.5f * kPixel, v = strip.part.y;
    // Lines of points along the stroke: outermost clear, inner ones full. A width of 3 pixels
    // gives -2, -1, 1 and 2; at a width of 1 the inner two meet at 0 and only the fading bands
    // remain.
    const float offsets[4] = {-half - 0.5f, -half + 0.5f, half - 0.5f, half + 0.5f};
    // Centres of the four rows, so each value is read unmixed.
    const float parts[4] = {v + 0.5f * kPixel, v + 1.5f * kPixel, v + 2.5f * kPixel, v + 3.5f * kPixel};
    Vertex2D points[8];
    uint32_t corners[18];
    for (int i = 0; i < 4; ++i) {
        Vector2 a = from + side * offsets[i], b = to + side * offsets[i];
        points[2 * i] = {a.x, a.y, u, parts[i], color, strip.page, list.GetTone()};
        points[2 * i + 1] = {b.x, b.y, u, parts[i], color, strip.page, list.GetTone()};
    }
    int count = 0;
    for (uint32_t band = 0; band < 3; ++band)
        for (uint32_t corner : {0u, 1u, 3u, 0u, 3u, 2u}) corners[count++] = band * 2 + corner;
    list.AddTriangles(points, 8, corners, 18);
}

// Points after the seventh are left out, and fewer than three make no triangle. Seven points make
// five triangles, which is what the index array has room for.
void Canvas::Fan(std::span<const Vector2> points, Color color) {
    constexpr size_t kMost = 7;
    const AtlasPlace white = Atlas::Main().White();
    Vertex2D vertices[kMost];
    uint32_t count = 0, corners[3 * (kMost - 2)], cornerCount = 0;
    for (const Vector2 point : points.first(std::min(points.size(), kMost)))
        vertices[count++] = {point.x, point.y, white.part.x, white.part.y, color, white.page, list.GetTone()};
    for (uint32_t i = 1; i + 1 < count; ++i)
        for (uint32_t index : {0u, i, i + 1}) corners[cornerCount++] = index;
    list.AddTriangles(vertices, count, corners, cornerCount);
}

void Canvas::Clock(const Rect& rect, float rest, Color color) {
    rest = Clamp01(rest);
    if (rest == 0) return;
    const Rect at = Snap(rect, scale);
    constexpr float kTurn = 6.2831853f;
    Vector2 points[7] = {at.Centre()};
    size_t count = 1;
    // Angles run clockwise from the top. The direction is stretched until it meets the rectangle's
    // edge: at a quarter turn in a width of 100, reach is 0.02 and the point lies 50 to the right
    // of the centre.
    auto addAtEdge = [&](float angle) {
        float x = std::sin(angle), y = -std::cos(angle);
        float reach = std::max(std::fabs(x) / at.width, std::fabs(y) / at.height) * 2;
        points[count++] = {at.Centre().x + x / reach, at.Centre().y + y / reach};
    };
    // A rest of 0.25 starts at three quarters of a turn, on the left edge, and covers what lies
    // between there and the top.
    float from = (1 - rest) * kTurn, corner = std::atan2(at.width, at.height);
    addAtEdge(from);
    // The corners come in rising order, and those already passed are skipped. With a rest of 1 all
    // four are added, which with the centre and both ends makes exactly the seven points that Fan
    // takes.
    for (float angle : {corner, kTurn / 2 - corner, kTurn / 2 + corner, kTurn - corner})
        if (angle > from) addAtEdge(angle);
    addAtEdge(kTurn);
    Fan({points, count}, color);
}

// ---- pictures

void Canvas::Picture(const Rect& rect, uint32_t texture, Color tint, const Rect& part) {
    list.SetTexture(texture);
    list.AddQuad(Snap(rect, scale), part, 0, tint);
    // The other shapes expect the atlas to be set, so the texture must not stay switched.
    list.SetTexture(0);
}

// ---- texts

float Canvas::Text(Vector2 baseline, std::string_view text, const Pen& pen) {
    // Glyphs come from a sheet for a whole number of pixels, while the pen advances by the exact
    // size, so the length of a text follows the scale smoothly.
    Font::Sheet& sheet = Font::Of(pen.face).InPixels(int(std::round(pen.size * scale)));
    const float y = std::round(baseline.y * scale), size = pen.size * scale, spacing = pen.spacing * scale;
    const float slant = pen.slanted ? 0.2f : 0;
    const Tone tone = list.GetTone();
    auto write = [&](float right, float down, Color color) {
        // A character takes at least one byte, so the byte count is always room enough;
        // FinishQuads gives back the rest. The pointers lead into the list's vertices, so nothing
        // else may be added to it until then.
        Vertex2D *first = list.StartQuads(uint32_t(text.size())), *corner = first;
        Vertex2D like{0, 0, 0, 0, color, 0, tone};
        float x = baseline.x * scale;
        for (std::string_view left = text; !left.empty();) {
            const Glyph& glyph = sheet[TakeCharacter(left)];
            if (glyph.width > 0) {
                const Rect& part = glyph.place.part;
                like.page = glyph.place.page;
                // The pen keeps its fraction and only the glyph is put on a whole pixel, so
                // rounding doesn't add up along the text. From 10.7 a glyph goes to 10, from 10.8
                // to 11.
                const float x0 = WholeBelow(x + 0.25f) + glyph.left + right, x1 = x0 + glyph.width;
                const float y0 = y + glyph.top + down, y1 = y0 + glyph.height;
                // Points move right in proportion to their height above the baseline: a glyph with
                // top -10 and height 10 is moved by 2 at its top and by 0 at its foot.
                const float upper = -glyph.top * slant, lower = upper - glyph.height * slant;
                auto add = [&](float atX, float atY, float u, float v) {
                    like.x = atX, like.y = atY, like.u = u, like.v = v;
                    *corner++ = like;
                };
                add(x0 + upper, y0, part.x, part.y);
                add(x1 + upper, y0, part.Right(), part.y);
                add(x1 + lower, y1, part.Right(), part.Bottom());
                add(x0 + lower, y1, part.x, part.Bottom());
            }
            // Also for glyphs without a picture, such as a space. Spacing follows the last letter
            // too and is part of the answer.
            x += glyph.advance * size + spacing;
        }
        list.FinishQuads(uint32_t(corner - first) / 4);
        return x;
    };
    // Shadows are written first because later triangles lie over earlier ones. An outlined text
    // takes five passes before its own, any other shadow two.
    if (pen.shadow.a) {
        const float step = std::max(1.f, std::round(scale));
        if (pen.outlined)
            for (Vector2 to : {Vector2{-1, 0}, {1, 0}, {0, -1}, {0, 1}}) write(to.x * step, to.y * step, pen.shadow);
        else
            write(0, step, pen.shadow);
        write(step, step, pen.shadow);
    }
    return write(0, 0, pen.color) / scale;
}

}  // namespace platform
