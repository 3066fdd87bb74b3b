/*
 * Finds the table row for a rune's next enchant and turns its cost columns into a price, which is
 * in the order that FirstMissing walks.
 */
#include "rules/items/RuneEnchant.h"

#include <algorithm>

#include "gamedata/lookups/Item.h"
#include "gamedata/lookups/Rune.h"
#include "gamedata/rows/Item_InfoTable.h"
#include "gamedata/rows/Rune_EnchantTable.h"

using namespace GameCoreGroupLowData;

const Rune_EnchantTable* ItemHelper::GetRuneEnchantStep(uint32_t runeTid, uint32_t enchantGrade) {
    const Item_InfoTable* item = GetItemInfoByTid(runeTid);
    // The grade passed in is the current one, so with a highest grade of 5, grade 4 still has a
    // step and 5 has none.
    if (!item || enchantGrade >= GetRuneMaxEnchantGrade(runeTid)) return nullptr;
    return GetRuneEnchantInfoByGradeNStep(item->ItemGrade, enchantGrade);
}

Price ItemHelper::GetRuneEnchantPrice(uint32_t runeTid, uint32_t enchantGrade) {
    constexpr size_t kMost = 2;
    Price price;
    const Rune_EnchantTable* step = GetRuneEnchantStep(runeTid, enchantGrade);
    if (!step || step->EnchantCostItem.size() > kMost) return price;
    for (size_t at = 0; at < step->EnchantCostItem.size(); ++at)
        if (at < step->EnchantCostItemCount.size())
            price.push_back({step->EnchantCostItem[at], step->EnchantCostItemCount[at]});
    // The row lists the main cost first; turned round, a lacking material is reported before a
    // lacking main cost.
    std::ranges::reverse(price);
    return price;
}
