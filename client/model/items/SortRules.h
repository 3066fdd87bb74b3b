#pragma once
#include "client/model/items/InventorySort.h"

// How items are sorted when the player asks for it.
namespace SortRules {

InventorySortList NormalItems();
InventorySortList Runes();
InventorySortList Pieces();
InventorySortList StoredItems();

}  // namespace SortRules
