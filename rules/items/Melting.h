#pragma once
#include <cstdint>
#include <vector>

#include "client/model/items/InvenSlotData.h"

// What taking an item apart costs and gives.
struct Melting {
    struct Part {
        uint32_t tid = 0;
        uint64_t count = 0;
    };
    uint32_t costItem = 0;
    uint64_t costCount = 0;
    std::vector<Part> parts;  // none when it can't be taken apart
};

namespace ItemHelper {
Melting GetMelting(const InvenSlotData& item);
}
