/*
 * Turns the offers reported by the trade server into the full list a player sees, with lines added
 * for things that could be sold but are not. Both functions take the list by value, append what is
 * missing, sort it and hand it back. An added line has only its item or grade set. Lines without a
 * count sort behind those with one, so the sort keys rest on that field.
 */
#include "features/market/Lines.h"

#include <algorithm>
#include <map>
#include <set>

#include "gamedata/lookups/Item.h"
#include "gamedata/lookups/Market.h"
#include "gamedata/rows/Item_EquipEnchantTable.h"
#include "gamedata/rows/Item_EquipTable.h"
#include "gamedata/rows/Item_InfoTable.h"
#include "rules/items/ItemLimits.h"

using namespace GameCoreGroupLowData;
using projectvosk_enum::eItemKind;

// The first one in which an item kind stands; the first of all holds everything.
static uint32_t CategoryOf(eItemKind kind) {
    // Starts at 2 because the first category would match every kind. The lowest match wins: a kind
    // listed under both 3 and 5 gets 3. One found in none gets UINT32_MAX and so sorts behind
    // others of its grade.
    for (uint32_t category = 2; category <= 7; ++category) {
        const auto kinds = GetExchangeMarketItemKindListByMainCategory(category);
        if (std::ranges::find(kinds, kind) != kinds.end()) return category;
    }
    return UINT32_MAX;
}

std::vector<MarketLines::ExchangeItemInfo> MarketLines::OfCategory(std::vector<ExchangeItemInfo> offered,
                                                                   uint32_t category, uint32_t subCategory) {
    // Remembers what is already offered, so that no second, empty line is added for it.
    std::set<uint32_t> known;
    for (const ExchangeItemInfo& line : offered) known.insert(line.item_id);
    const auto kinds = GetExchangemarketItemKindListByMainCategoryAndSubCategory(category, subCategory);
    for (const eItemKind kind : kinds)
        for (const Item_InfoTable* item : GetItemInfoByItemKind(kind))
            if (!known.contains(item->TID) && ItemHelper::ReturnTradePossible(item->TID, item->ItemCategory, 0, false))
                offered.push_back({.item_id = item->TID});

    struct Placed {
        bool isSoldOut;
        int grade;
        uint32_t category;
        ExchangeItemInfo line;
    };
    std::vector<Placed> placed;
    // This map is also the filter: an offer whose item has no row, or whose kind is not among the
    // kinds asked for, finds no entry and is dropped.
    std::map<eItemKind, uint32_t> categories;
    for (const eItemKind kind : kinds) categories[kind] = CategoryOf(kind);
    for (const ExchangeItemInfo& line : offered) {
        const Item_InfoTable* item = GetItemInfoByTid(line.item_id);
        const auto category = item ? categories.find(item->ItemKind) : categories.end();
        if (category != categories.end()) placed.push_back({!line.count, int(item->ItemGrade), category->second, line});
    }
    // Tuples compare from left to right and false sorts before true. The grade is negated to put
    // high ones first: 5 becomes -5 and stands before 3. The item id comes last to settle ties.
    std::ranges::sort(placed, {}, [](const Placed& one) {
        return std::tuple(one.isSoldOut, -one.grade, one.category, one.line.item_id);
    });
    offered.clear();
    for (const Placed& one : placed) offered.push_back(one.line);
    return offered;
}

std::vector<MarketLines::ExchangeItemInfo> MarketLines::OfGrades(std::vector<ExchangeItemInfo> offered,
                                                                 uint32_t itemTid) {
    const Item_EquipTable* item = GetItemEquipByTid(itemTid);
    if (item)
        for (const Item_EquipEnchantTable* row : GetItemEquipEnchantByEquipEnchantGroup(item->EquipEnchantGroup))
            if (std::ranges::find(offered, row->EnchantGrade, &ExchangeItemInfo::enchant_grade) == offered.end())
                offered.push_back({.item_id = itemTid, .enchant_grade = row->EnchantGrade});
    // Offered grades first, each half ascending: with offers for 3 and 5 but none for 0 the order
    // is 3, 5, 0.
    std::ranges::sort(offered, {}, [](const auto& line) { return std::pair(!line.count, line.enchant_grade); });
    return offered;
}
