#pragma once
#include <array>
#include <cstdint>

// One of the four magic options of equipment; without an id it is an empty place.
struct MagicOption {
    uint32_t id = 0, value = 0;
    bool operator==(const MagicOption&) const = default;
};
using MagicOptions = std::array<MagicOption, 4>;
