#pragma once
#include <vector>

#include "client/model/items/InvenSlotData.h"

namespace MarketWares {

// What of the bag can be offered: all, or only 1 gear, 2 goods, 3 others.
std::vector<InvenSlotData> InBag(uint8_t sortType = 0);

}  // namespace MarketWares
