/*
 * Lists what the player can offer on the market: the bag without worn things, filtered by
 * ReturnTradePossible, is narrowed down to the kinds that the market knows.
 */
#include "rules/market/Wares.h"

#include <algorithm>

#include "gamedata/lookups/Market.h"
#include "gamedata/rows/Item_InfoTable.h"
#include "protocol/enum.h"
#include "rules/items/BagItems.h"
#include "rules/items/ItemLimits.h"

std::vector<InvenSlotData> MarketWares::InBag(uint8_t sortType) {
    const auto kinds = GameCoreGroupLowData::GetExchangeMarketAllItemKindList();
    auto things = ItemHelper::GetBagItems(
        {.sortType = sortType, .possible = ItemHelper::ReturnTradePossible, .withWorn = false, .withPieces = true});
    std::erase_if(things, [&](const InvenSlotData& thing) {
        const Item_InfoTable* item = thing.GetItemTableData();
        const bool isUnique = item && item->ItemCategory == projectvosk_enum::eItemCategory::ItemCategory_NormalUnique;
        // The missing row is tested first, as the kind is read from it. Things of the category
        // NormalUnique stay even if their kind isn't listed.
        return !item || (!isUnique && std::ranges::find(kinds, item->ItemKind) == kinds.end());
    });
    return things;
}
