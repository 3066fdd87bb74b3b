#pragma once
#include <cstdint>
#include <optional>
#include <vector>

// What something costs: items that stack. What is wanting is told in this order.
struct Cost {
    uint32_t tid = 0;
    uint64_t count = 0;
};
using Price = std::vector<Cost>;

namespace ItemHelper {

std::optional<Cost> FirstMissing(const Price& price);  // of which the player owns too little

}  // namespace ItemHelper
