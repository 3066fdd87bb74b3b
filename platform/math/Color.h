#pragma once
#include <cstdint>

namespace platform {

// Red, green, blue and coverage, in the order in which the graphics card reads them.
struct Color {
    uint8_t r = 255, g = 255, b = 255, a = 255;

    constexpr Color() = default;
    constexpr Color(uint8_t r, uint8_t g, uint8_t b, uint8_t a = 255) : r(r), g(g), b(b), a(a) {}
    // Color::Hex(0xE6C57E), Color::Hex(0x0B0E15, 0.6f)
    static constexpr Color Hex(uint32_t rgb, float alpha = 1) {
        return {uint8_t(rgb >> 16), uint8_t(rgb >> 8), uint8_t(rgb), uint8_t(alpha * 255 + 0.5f)};
    }
    static constexpr Color Clear() { return {255, 255, 255, 0}; }

    constexpr bool operator==(const Color&) const = default;
    constexpr Color Faded(float by) const { return {r, g, b, uint8_t(float(a) * by + 0.5f)}; }
};

constexpr Color Lerp(Color from, Color to, float t) {
    t = t < 0 ? 0 : t > 1 ? 1 : t;
    auto mix = [t](uint8_t a, uint8_t b) { return uint8_t(float(a) + (float(b) - float(a)) * t + 0.5f); };
    return {mix(from.r, to.r), mix(from.g, to.g), mix(from.b, to.b), mix(from.a, to.a)};
}

}  // namespace platform
