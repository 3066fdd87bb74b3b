#include "features/market/Lines.h"

#include <algorithm>
#include <set>

#include "gamedata/lookups/Item.h"
#include "gamedata/lookups/Market.h"
#include "gamedata/rows/Item_EquipEnchantTable.h"
#include "gamedata/rows/Item_EquipTable.h"
#include "gamedata/rows/Item_InfoTable.h"
#include "rules/items/ItemLimits.h"

using namespace GameCoreGroupLowData;

std::vector<MarketLines::ExchangeItemInfo> MarketLines::OfCategory(std::vector<ExchangeItemInfo> offered,
                                                                   uint32_t category, uint32_t subCategory) {
    std::set<uint32_t> known;
    for (const ExchangeItemInfo& line : offered) known.insert(line.item_id);
    const auto kinds = GetExchangemarketItemKindListByMainCategoryAndSubCategory(category, subCategory);
    for (const uint32_t kind : kinds)
        for (const Item_InfoTable* item : GetItemInfoByItemKind(kind))
            if (!known.contains(item->TID) &&
                ItemHelper::ReturnTradePossible(item->TID, ItemHelper::eItemCategory(item->ItemCategory), 0, false))
                offered.push_back({.item_id = item->TID});

    const auto placeOf = [&](const ExchangeItemInfo& line) {
        const Item_InfoTable* item = GetItemInfoByTid(line.item_id);
        const auto kind = item ? std::ranges::find(kinds, item->ItemKind) : kinds.end();
        return std::pair(size_t(kind - kinds.begin()), item ? int(item->ItemGrade) : 0);
    };
    std::erase_if(offered, [&](const auto& line) { return placeOf(line).first == kinds.size(); });
    std::ranges::sort(offered, {}, [&](const ExchangeItemInfo& line) {
        const auto [kind, grade] = placeOf(line);
        return std::tuple(!line.count, -grade, kind, line.item_id);
    });
    return offered;
}

std::vector<MarketLines::ExchangeItemInfo> MarketLines::OfGrades(std::vector<ExchangeItemInfo> offered,
                                                                 uint32_t itemTid) {
    const Item_EquipTable* item = GetItemEquipByTid(itemTid);
    if (item)
        for (const Item_EquipEnchantTable* row : GetItemEquipEnchantByEquipEnchantGroup(item->EquipEnchantGroup))
            if (std::ranges::find(offered, row->EnchantGrade, &ExchangeItemInfo::enchant_grade) == offered.end())
                offered.push_back({.item_id = itemTid, .enchant_grade = row->EnchantGrade});
    std::ranges::sort(offered, {}, [](const auto& line) { return std::pair(!line.count, line.enchant_grade); });
    return offered;
}
