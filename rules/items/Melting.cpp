/*
 * Looks up what an item costs to melt and what comes out of it. The item's category picks the
 * table, and the row found there goes through one helper that pairs item ids with counts.
 * Equipment and crests are looked up by id and enchant grade, the others by id alone. The result
 * is a plain value that holds no pointers into the tables.
 */
#include "rules/items/Melting.h"

#include <algorithm>

#include "gamedata/lookups/Accessory.h"
#include "gamedata/lookups/Item.h"
#include "gamedata/lookups/Rune.h"
#include "gamedata/rows/Item_AccessoryTable.h"
#include "gamedata/rows/Item_CrestEnchantTable.h"
#include "gamedata/rows/Item_EquipEnchantTable.h"
#include "gamedata/rows/Item_NormalTable.h"
#include "gamedata/rows/Rune_InfoTable.h"
#include "protocol/enum.h"

using namespace GameCoreGroupLowData;

namespace {

// Pairs the two lists by position and scales the cost and the yield by the same factor. Items {5,
// 0, 7} with counts {1, 2, 3} and times 2 give 5 twice and 7 six times; the 0 is an empty slot and
// is left out.
template <class Items, class Counts>
Melting Make(uint32_t costItem, uint64_t costCount, const Items& items, const Counts& counts, uint64_t times = 1) {
    Melting melting{costItem, costCount * times, {}};
    // Stopping at the shorter list keeps both indexes in range when a row has more items than
    // counts or the other way round.
    for (size_t at = 0; at < std::min(items.size(), counts.size()); ++at)
        if (items[at]) melting.parts.push_back({items[at], counts[at] * times});
    return melting;
}

}  // namespace

Melting ItemHelper::GetMelting(const InvenSlotData& item) {
    using enum projectvosk_enum::eItemCategory;
    switch (projectvosk_enum::eItemCategory(item.GetItemCategory())) {
        case ItemCategory_Equip:
            if (const auto* row = GetItemEquipEnchantByEquipTidNEnchantGrade(item.tid, item.enchant))
                return Make(row->MeltingCostItem, row->MeltingCostItemCount, row->MeltingGetItem,
                            row->MeltingGetItemCount);
            break;
        case ItemCategory_Rune:
            // A rune's row names a single item and count, so they are wrapped in vectors to fit
            // the helper.
            if (const Rune_InfoTable* row = GetRuneInfoByTid(item.tid))
                return Make(row->MeltingNeedItem, row->MeltingNeedCount, std::vector{row->MeltingGetItem},
                            std::vector{row->MeltingGetCount});
            break;
        case ItemCategory_Crest:
            if (const auto* row = GetCrestEnchantInfoByCrestTidNEnchantGrade(item.tid, item.enchant))
                return Make(row->MeltingCostItem, row->MeltingCostItemCount, row->MeltingGetItem,
                            row->MeltingGetItemCount);
            break;
        case ItemCategory_Accessory:
            if (const Item_AccessoryTable* row = GetAccessoryInfoByTid(item.tid))
                return Make(row->MeltingNeedItem, row->MeltingNeedCount, row->MeltingGetItem, row->MeltingGetCount);
            break;
        default:
            // Only this branch passes the slot's count, so a whole stack is melted at once: a cost
            // of 10 for one becomes 50 for a stack of 5.
            if (const Item_NormalTable* row = GetItemNormalByTid(item.tid))
                return Make(row->MeltingCostItem, row->MeltingCostItemCount, row->MeltingGetItem,
                            row->MeltingGetItemCount, item.cnt);
    }
    // Without a row the cost is zero too, so it is the empty parts that tell that nothing can be
    // melted.
    return {};
}
