#pragma once
#include <vector>

#include "client/model/items/InvenSlotData.h"

namespace ItemHelper {

// What lies in the character's storage, in the order that the player gave it.
std::vector<InvenSlotData> GetStorageItems();

}  // namespace ItemHelper
