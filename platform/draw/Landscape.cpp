/*
 * Paints a moonlit landscape for a name, pixel by pixel in memory, and puts it on the canvas as
 * one textured quad. The name is hashed to a seed, which shapes the ridges, the clouds, the moon's
 * place and the grain, so the same name, size and tint give the same picture. Paint needs the
 * ridge heights first, then the mask of the landmark standing on them, and last lays the colours
 * over each other from the sky to the nearest ridge. Canvas::Landscape limits the size and asks a
 * store shared by all canvases for the picture.
 */
#include <algorithm>
#include <array>
#include <cmath>

#include "platform/draw/Baked.h"
#include "platform/draw/Canvas.h"
#include "platform/draw/SignMask.h"

namespace platform {

namespace {

// Smooth random values from 0 to 1, one per unit.
float Noise(float x, float y, uint32_t seed) {
    // Mixes the corner's place and the seed in unsigned arithmetic, where overflow simply wraps,
    // and keeps 16 bits of it: 0xFFFF gives exactly 1.
    auto value = [&](int column, int row) {
        uint32_t mixed = uint32_t(column) * 374761393u + uint32_t(row) * 668265263u + seed * 2246822519u;
        mixed = (mixed ^ mixed >> 13) * 1274126177u;
        return float(mixed >> 8 & 0xFFFF) / 65535;
    };
    int column = int(std::floor(x)), row = int(std::floor(y));
    float u = x - float(column), v = y - float(row);
    // Eases the weights so that the slope is zero at the corners; plain linear ones would show the
    // grid as creases. 0.25 becomes 0.0625 * 2.5, about 0.16.
    u = u * u * (3 - 2 * u), v = v * v * (3 - 2 * v);
    return (value(column, row) * (1 - u) + value(column + 1, row) * u) * (1 - v) +
           (value(column, row + 1) * (1 - u) + value(column + 1, row + 1) * u) * v;
}

std::string_view Landmark(std::string_view name, uint32_t seed) {
    constexpr std::string_view kLandmarks[] = {"p:castle",  "p:tower", "p:cave",  "p:temple",
                                               "pine-tree", "church",  "u:1F3F0", "tent"};
    std::string_view fitting = SignFor(name);
    // The word table answers with the icon font's castle, while the list below holds the outline.
    if (fitting == "castle") fitting = kLandmarks[0];
    for (std::string_view landmark : kLandmarks)
        if (landmark == fitting) return landmark;
    // Other names, also those without a sign, get one of the first four. A seed of 30 gives 30 / 7
    // = 4, then 4 % 4 = 0: the castle.
    return kLandmarks[seed / 7 % 4];
}

// Clouds are soft, so every fourth pixel is enough.
class Clouds {
public:
    // The two extra columns and rows let At read the right and lower neighbours of the last pixel.
    // A width of 10 makes 4 columns; pixel 9 lies in column 2 and also reads column 3.
    Clouds(int width, int height, uint32_t seed) : columns(width / kStep + 2) {
        for (int row = 0; row < height / kStep + 2; ++row)
            for (int column = 0; column < columns; ++column) {
                float y = float(row * kStep), x = float(column * kStep);
                x += 40 * Noise(x / 70, y / 40, seed + 8);
                // The weights add up to 1, so the sum keeps the range of Noise. The layers are
                // wider than tall, the first 90 by 34, which draws the clouds out sideways.
                values.push_back(Noise(x / 90 + 3, y / 34, seed) * 0.5f + Noise(x / 44, y / 17, seed + 1) * 0.27f +
                                 Noise(x / 21, y / 9, seed + 2) * 0.15f + Noise(x / 10, y / 5, seed + 3) * 0.08f);
            }
    }
    float At(int x, int y) const {
        const float* at = &values[size_t(y / kStep) * columns + x / kStep];
        float u = float(x % kStep) / kStep, v = float(y % kStep) / kStep;
        return (at[0] * (1 - u) + at[1] * u) * (1 - v) + (at[columns] * (1 - u) + at[columns + 1] * u) * v;
    }

private:
    static constexpr int kStep = 4;
    int columns;
    std::vector<float> values;
};

// Sky, moon, three ridges and a landmark, all from the name.
std::vector<uint8_t> Paint(std::string_view name, int width, int height, Color tint) {
    const uint64_t hash = KeyOf("", KeyOf(name));
    const uint32_t seed = uint32_t(hash ^ hash >> 32) & 0xFFFFFF;
    const float w = float(width), h = float(height), horizon = h * 0.78f;
    const Color top = Lerp(Color::Hex(0x0C1020), tint, 0.12f), low = Lerp(tint, Color::Hex(0xF2D9B0), 0.35f);
    const Color near = Lerp(Color::Hex(0x07080E), tint, 0.08f), cloud = Lerp(low, Color(), 0.3f);
    // At 0.2 to 0.35 of the height the disc stays clear of the ridges, which reach up to 0.42 at
    // most.
    const Vector2 moon{w * (0.25f + float(seed & 255) / 510), h * (0.2f + float(seed >> 8 & 255) / 1700)};

    constexpr int kRidges = 3;
    std::vector<std::array<float, kRidges>> ridges(size_t(width), std::array<float, kRidges>{});
    for (int x = 0; x < width; ++x)
        for (int i = 0; i < kRidges; ++i) {
            float far = float(i), at = float(x);
            float rise = Noise(at / (w * 0.21f) + far * 7, far, seed + uint32_t(i)) * 0.75f +
                         Noise(at / (w * 0.06f), far + 9, seed + uint32_t(i)) * 0.25f;
            // Ridge 0 is the farthest and tallest. In a picture 100 high its line lies between 42
            // and 72, that of ridge 2 between 70 and 78.
            ridges[size_t(x)][size_t(i)] = horizon - h * (0.3f - far * 0.11f) * rise - (2 - far) * h * 0.03f;
        }

    std::vector<uint8_t> marks(size_t(width) * height);
    // Stands on the lowest place of the nearest ridge below it.
    auto stand = [&](std::string_view sign, float middle, float share) {
        const int size = std::max(4, int(std::min(w, h) * share)), left = int(w * middle) - size / 2;
        float ground = 0;
        // y grows downwards, so the largest value is the lowest place. Standing there leaves no
        // gap under the sign.
        for (int x = std::max(0, left); x < std::min(width, left + size); ++x)
            ground = std::max(ground, ridges[size_t(x)][kRidges - 1]);
        const int top = int(ground) + 1 - size;
        const std::vector<uint8_t> mark = DrawSign(sign, size, 1, false).coverage;
        for (int y = std::max(0, -top); y < size && top + y < height; ++y)
            for (int x = std::max(0, -left); x < size && left + x < width; ++x) {
                uint8_t& at = marks[size_t(top + y) * width + left + x];
                at = std::max(at, mark[size_t(y) * size + x]);
            }
    };
    const std::string_view landmark = Landmark(name, seed);
    const bool isLarge = std::min(w, h) > 300;  // then it lies far away, and a tree makes a wood
    if (isLarge && landmark == "pine-tree")
        for (int tree = 0; tree < 15; ++tree) {
            // Each tree gets its own fifteenth of the width and a random place within it, so the
            // wood spreads over the whole picture.
            const float at = float(tree), random = Noise(at, 0.5f, seed);
            stand(landmark, (at + random) / 15, 0.12f + 0.16f * Noise(at, 7.5f, seed));
        }
    else
        stand(landmark, isLarge ? 0.4f + 0.2f * float(seed >> 5 & 15) / 15 : 0.5f, isLarge ? 0.36f : 0.55f);
    const Clouds clouds(width, height, seed);

    std::vector<uint8_t> pixels(size_t(width) * height * 4);
    uint8_t* pixel = pixels.data();
    uint32_t grain = seed | 1;
    for (int y = 0; y < height; ++y)
        for (int x = 0; x < width; ++x, pixel += 4) {
            float down = float(y) / horizon;
            Color color = Lerp(top, low, down * down * 0.8f);
            color = Lerp(color, cloud, std::min(0.36f, (clouds.At(x, y) - 0.42f) * 1.3f));
            float toMoon = std::hypot(float(x) - moon.x, float(y) - moon.y);
            color = Lerp(color, Color::Hex(0xFFF3D6), Clamp01(h * 0.036f - toMoon + 0.5f) * 0.9f);
            color = Lerp(color, Color::Hex(0xFFE9C0), 0.34f * std::exp(-toMoon / (h * 0.16f)));
            for (int i = 0; i < kRidges; ++i) {
                // The fraction softens the edge: with the line at 50.3, row 51 is 0.7 below it and
                // takes 0.7 of the ridge's colour.
                float below = float(y) - ridges[size_t(x)][size_t(i)];
                if (below > 0) {
                    Color ridge = Lerp(low, near, 0.42f + float(i) * 0.22f);
                    color = Lerp(color, Lerp(ridge, low, std::min(0.25f, below / (h * 0.5f))), below);
                }
                // Painted after ridge 1 and before ridge 2, so that the nearest ridge covers the
                // landmark's foot.
                if (const uint8_t mark = marks[size_t(y) * width + x]; i == 1 && mark)
                    color = Lerp(color, Lerp(near, low, 0.04f + 0.17f * down), float(mark) / 255);
            }
            float fromMiddle = std::hypot((float(x) - w / 2) / w, (float(y) - h / 2) / h) * 1.5f;
            // In the corners fromMiddle is about 1.06, which leaves 0.58 of the light.
            float light = 1 - 0.35f * fromMiddle * fromMiddle * fromMiddle;
            grain = grain * 1664525 + 1013904223;  // hides the steps of the gradients
            // From -2 to just under 2 steps of a channel, the same for all three, so the grain
            // adds no colour of its own.
            float rough = float(grain >> 24) / 64 - 2;
            for (int i = 0; i < 3; ++i) {
                float value = float(i == 0 ? color.r : i == 1 ? color.g : color.b) * light + rough;
                pixel[i] = uint8_t(std::clamp(value, 0.f, 255.f));
            }
            pixel[3] = 255;
        }
    return pixels;
}

}  // namespace

void Canvas::Landscape(const Rect& rect, std::string_view name, Color tint) {
    static Baked baked;
    int width = int(std::round(rect.width * scale)), height = int(std::round(rect.height * scale));
    if (width < 2 || height < 2) return;
    Rect at{std::round(rect.x * scale), std::round(rect.y * scale), float(width), float(height)};
    // A page holds no larger one; it is a soft picture and may stretch.
    const float fit = std::min(1.f, 1024.f / float(std::max(width, height)));
    // 2048 by 512 gives a fit of 0.5 and a picture of 1024 by 256. The quad in `at` keeps the full
    // size.
    width = int(float(width) * fit), height = int(float(height) * fit);
    // Whatever changes the painted pixels must be in the key. The tint's alpha is not: Paint
    // writes opaque pixels and the quad's colour applies it, so fading needs no new picture.
    uint64_t key = KeyOf(name, width, height, tint.r, tint.g, tint.b);
    AtlasPlace place = baked.Get(key, width, height, [&] { return Paint(name, width, height, tint); });
    list.AddQuad(at, place.part, place.page, Color(255, 255, 255, tint.a));
}

}  // namespace platform
