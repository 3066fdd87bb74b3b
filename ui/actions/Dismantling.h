#pragma once
#include <vector>

#include "client/model/items/InvenSlotData.h"

namespace UILogic {

// Takes apart what the player's settings give over to dismantling, one after the other, and tells what it became.
void TakeApartUnwanted(std::vector<InvenSlotData> found);

}  // namespace UILogic
