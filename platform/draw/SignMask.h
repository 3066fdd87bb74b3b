#pragma once
#include <cstdint>
#include <string_view>
#include <vector>

namespace platform {

// Only for this folder.
// The coverage of a sign, centred in a square of that many pixels, `margin` free around it.
struct SignMask {
    std::vector<uint8_t> coverage;
    // For signs that are line drawings: the lines. The coverage is then the filled shape.
    std::vector<uint8_t> lines;
};
SignMask DrawSign(std::string_view name, int size, int margin, bool fillLineDrawings);

}  // namespace platform
