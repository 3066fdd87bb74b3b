#pragma once
#include <optional>

#include "ui/doors/Inventory.h"

// What can be done with an item from its window.
struct ItemActions {
    bool enhance = false, magic = false, dismantle = false, remove = false, exchange = false, collect = false,
         compare = false;
};
ItemActions ActionsFor(const ItemView& view);

// What is worn where the item would go, in the current preset; of crests the weakest. None when there is nothing else.
std::optional<InvenSlotData> WornInstead(const InvenSlotData& item);
