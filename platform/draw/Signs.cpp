/*
 * Draws named signs as textured quads, either flat or as small lit reliefs. Both canvas methods
 * first look for a ready picture under the name. Without one they fit a square of whole pixels
 * into the rectangle and ask their own static Baked for an image of that size, passing a function
 * that paints it. The flat kind is baked white with coverage as alpha and gets its colours with
 * the quad; the relief has its tint baked in, shaded from a blurred height field.
 */
#include <algorithm>
#include <cmath>

#include "platform/draw/Baked.h"
#include "platform/draw/Canvas.h"
#include "platform/draw/NamedPictures.h"
#include "platform/draw/SignMask.h"

namespace platform {

namespace {

constexpr Color kLight = Color::Hex(0xFFF8E8), kShade = Color::Hex(0x14121C), kEdge = {8, 8, 14};

// The largest square in the middle, on whole pixels.
Rect Square(const Rect& rect, float scale, int& size) {
    // Rounded to the nearest pixel. A rect of 20 x 30 at 0, 0 with scale 1.5 gives size 30; its
    // centre at 15, 22.5 puts the corner at 0, 8.
    size = std::clamp(int(std::min(rect.width, rect.height) * scale + 0.5f), 4, 512);
    return {std::floor(rect.Centre().x * scale - float(size) / 2 + 0.5f),
            std::floor(rect.Centre().y * scale - float(size) / 2 + 0.5f), float(size), float(size)};
}

// Values of a square, zero outside it.
class Field {
public:
    explicit Field(int size) : size(size), values(size_t(size) * size) {}
    float& operator[](int i) { return values[size_t(i)]; }
    float At(int x, int y) const { return x < 0 || y < 0 || x >= size || y >= size ? 0 : values[size_t(y) * size + x]; }
    // Each value becomes the mean of those around it: a sum that moves along takes in one and lets go of another.
    void Blur(int radius) {
        // The divisor stays the same at the borders, so the zeros outside count and edges fade.
        // Radius 1 turns 0 0 3 0 0 into 0 1 1 1 0.
        const float share = 1.f / float(2 * radius + 1);
        std::vector<float> line(static_cast<size_t>(size));
        for (bool across : {true, false})
            for (int row = 0; row < size; ++row) {
                float* first = &values[size_t(across ? row * size : row)];
                const int step = across ? 1 : size;
                float sum = 0;
                // A copy, because the sum still has to let go of values whose places are already
                // overwritten.
                for (int i = 0; i < size; ++i) line[size_t(i)] = first[i * step];
                for (int i = 0; i < std::min(radius, size); ++i) sum += line[size_t(i)];
                for (int i = 0; i < size; ++i) {
                    if (i + radius < size) sum += line[size_t(i + radius)];
                    if (i > radius) sum -= line[size_t(i - radius - 1)];
                    first[i * step] = sum * share;
                }
            }
    }

private:
    int size;
    std::vector<float> values;
};

// The sign as a lit relief: its blurred coverage serves as height.
std::vector<uint8_t> PaintThing(std::string_view name, int size, Color tint) {
    constexpr int kTiny = 16;  // where every pixel counts
    SignMask mask = DrawSign(name, size, size < kTiny ? 1 : std::max(2, size / 16), true);
    Field coverage(size), height(size);
    for (int i = 0; i < size * size; ++i) {
        coverage[i] = height[i] = float(mask.coverage[size_t(i)]) / 255;
        // Inner lines become grooves: a full line leaves 0.45 of the height.
        if (!mask.lines.empty()) height[i] *= 1 - 0.55f * float(mask.lines[size_t(i)]) / 255;
    }
    // Three plain means in a row come close to a Gaussian, so the slopes have no visible steps.
    for (int pass = 0; pass < 3; ++pass) height.Blur(std::max(1, size / 24));

    std::vector<uint8_t> pixels(size_t(size) * size * 4);
    const Color bright = Lerp(tint, kLight, 0.78f), dark = Lerp(tint, kShade, 0.45f);
    const Color upper = Lerp(tint, Color::Hex(0xFFF6E0), 0.42f), lower = Lerp(tint, Color::Hex(0x2A2430), 0.18f);
    for (int y = 0; y < size; ++y)
        for (int x = 0; x < size; ++x) {
            float rim = 0;  // a dark line around it, and its shadow below
            for (int j = -1; j <= 1; ++j)
                for (int i = -1; i <= 1; ++i) rim = std::max(rim, coverage.At(x + i, y + j));
            // Looks up and to the left, so the soft shadow falls down and to the right: by 1 and 2
            // pixels at size 48.
            float shadow = std::max(rim * 0.95f, height.At(x - 1, y - std::max(1, size / 20)) * 0.7f);
            float own = coverage.At(x, y), alpha = own + shadow * (1 - own);
            uint8_t* pixel = &pixels[(size_t(y) * size + x) * 4];
            pixel[0] = kEdge.r, pixel[1] = kEdge.g, pixel[2] = kEdge.b, pixel[3] = uint8_t(alpha * 255 + 0.5f);
            if (own <= 0) continue;

            float across = height.At(x + 1, y) - height.At(x - 1, y), down = height.At(x, y + 1) - height.At(x, y - 1);
            // Level ground gives 0.5, which is the plain body colour; slopes that face up or left
            // get more. The blur widens with the size and flattens the slope per pixel, which the
            // factor size / 48 makes up for.
            float light = Clamp01(0.5f + (across + down * 1.3f) * 2.2f * float(size) / 48);
            Color body = Lerp(upper, lower, float(y) / float(size));
            Color color = light > 0.5f ? Lerp(body, bright, light * 2 - 1) : Lerp(dark, body, light * 2);
            if (!mask.lines.empty()) color = Lerp(color, dark, 0.6f * float(mask.lines[size_t(y) * size + x]) / 255);
            // The sign lies over its shadow, so its share of the visible colour is own / alpha:
            // 0.5 over a shadow of 0.95 gives 0.5 / 0.975. Alpha is at least own, hence above zero
            // here.
            color = Lerp(kEdge, color, own / alpha);
            pixel[0] = color.r, pixel[1] = color.g, pixel[2] = color.b;
        }
    return pixels;
}

}  // namespace

void Canvas::Sign(const Rect& rect, std::string_view name, Color top, Color bottom, Color shadow) {
    if (const NamedPicture picture = FindPicture(name))
        return Picture(rect, picture.texture, Color(255, 255, 255, top.a), picture.part);
    static Baked baked;
    int size;
    Rect at = Square(rect, scale, size);
    AtlasPlace place = baked.Get(KeyOf(name, size), size, size, [&] {
        std::vector<uint8_t> coverage = DrawSign(name, size, 0, false).coverage, pixels(coverage.size() * 4, 255);
        for (size_t i = 0; i < coverage.size(); ++i) pixels[i * 4 + 3] = coverage[i];
        return pixels;
    });
    // Added before the sign so that it lies beneath, and at least one pixel lower.
    if (shadow.a) list.AddQuad(at.Moved(0, std::max(1.f, std::round(scale))), place.part, place.page, shadow);
    list.AddQuad(at, place.part, place.page, {top, top, bottom, bottom});
}

void Canvas::Thing(const Rect& rect, std::string_view name, Color tint) {
    if (const NamedPicture picture = FindPicture(name))
        return Picture(rect, picture.texture, Color(255, 255, 255, tint.a), picture.part);
    static Baked baked;
    int size;
    Rect at = Square(rect, scale, size);
    // The tint is part of the pixels and so of the key; its alpha only comes in with the quad.
    uint64_t key = KeyOf(name, size, tint.r, tint.g, tint.b);
    AtlasPlace place = baked.Get(key, size, size, [&] { return PaintThing(name, size, tint); });
    list.AddQuad(at, place.part, place.page, Color(255, 255, 255, tint.a));
}

}  // namespace platform
