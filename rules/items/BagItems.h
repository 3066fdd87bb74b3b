#pragma once
#include <optional>
#include <vector>

#include "client/model/items/InventorySort.h"
#include "protocol/enum.h"

// What lies in the bag, as records for lists: one for each serial, or for each kind of what stacks.
struct BagFilter {
    // Whether an item may be chosen for something, by its limits.
    using Possible = bool (*)(uint32_t tid, projectvosk_enum::eItemCategory category, uint32_t enchantGrade,
                              bool isLock);

    eInvenMenuType menu = eInvenMenuType::Normal;
    uint8_t sortType = 0;  // of normal items: 1 gear, 2 goods, 3 others, 4 crests
    uint8_t runeSlot = 0;  // of runes: the place that they fit
    uint32_t runeSetFilter = 0;
    Possible possible = nullptr;
    bool withWorn = true;     // what a preset wears lies in the bag too
    bool withPieces = false;  // as stacks among normal items
};

namespace ItemHelper {

// In the order that the player gave them.
std::vector<InvenSlotData> GetBagItems(const BagFilter& filter);
// One of them as it is now; none when it is gone or belongs elsewhere. Without a serial it is a stack.
std::optional<InvenSlotData> GetBagItem(const BagFilter& filter, uint32_t tid, uint64_t gsn);

// How many of the pieces make one whole; 0 for what isn't a piece.
uint32_t GetPieceNeed(uint32_t tid);

}  // namespace ItemHelper
