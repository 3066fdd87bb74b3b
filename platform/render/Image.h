#pragma once
#include <cstdint>
#include <span>
#include <string_view>
#include <vector>

namespace platform {

// Pixels on the main memory's side: red, green, blue and coverage, row by row from the top.
struct Image {
    int width = 0, height = 0;
    std::vector<uint8_t> pixels;

    Image() = default;
    Image(int width, int height) : width(width), height(height), pixels(size_t(width) * height * 4) {}
    bool IsEmpty() const { return pixels.empty(); }
    uint8_t* At(int x, int y) { return &pixels[(size_t(y) * width + x) * 4]; }
    const uint8_t* At(int x, int y) const { return &pixels[(size_t(y) * width + x) * 4]; }

    // PNG, JPEG, BMP, TGA. Empty when it can't be read.
    static Image Decode(std::span<const uint8_t> file);
    std::vector<uint8_t> EncodePng() const;
    bool SavePng(std::string_view path) const;
};

}  // namespace platform
