#pragma once
#include <cstdint>

#include "client/model/items/InvenSlotData.h"

// Whether the player's settings give an item over to dismantling. They are read each time.
namespace UIAutoDisassembleHelper {

// Automatic: as a drop that comes in, which the player has to have allowed and has to be able to pay. What is better
// than the worn one can be kept out of it.
bool isContains(bool isAuto, const InvenSlotData& item);
bool isCostPossible(const InvenSlotData& item);

}  // namespace UIAutoDisassembleHelper
