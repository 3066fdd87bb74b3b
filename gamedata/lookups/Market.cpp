/*
 * Answers what the players' market trades in, how its categories are named and what they can be
 * searched by, and looks up storage and automatic sale settings. Most category questions go
 * through Category, which settles on one row for a pair of main and sub category. The lists of all
 * item kinds and of main category names read the whole table instead.
 */
#include "gamedata/lookups/Market.h"

#include <algorithm>

#include "gamedata/rows/AutoSaleSettingTable.h"
#include "gamedata/rows/ExchangeMarket_ClassTable.h"
#include "gamedata/rows/ExchangeMarket_InfoTable.h"
#include "gamedata/rows/StorageTable.h"
#include "gamedata/table/Table.h"

using namespace gamedata;
using projectvosk_enum::eItemKind;

// If several rows have the same pair, the first one speaks for it. Null when there is none, which
// each caller has to check.
static const ExchangeMarket_InfoTable* Category(uint32_t mainCategory, uint32_t subCategory) {
    return First<&ExchangeMarket_InfoTable::MainCategory, &ExchangeMarket_InfoTable::SubCategory>(mainCategory,
                                                                                                  subCategory);
}

namespace GameCoreGroupLowData {

List<eItemKind> GetExchangeMarketItemKindListByMainCategory(uint32_t mainCategory) {
    // Sub category 1 stands for the main category; the kinds of the other sub categories are not
    // added.
    return GetExchangemarketItemKindListByMainCategoryAndSubCategory(mainCategory, 1);
}
List<eItemKind> GetExchangemarketItemKindListByMainCategoryAndSubCategory(uint32_t mainCategory, uint32_t subCategory) {
    auto row = Category(mainCategory, subCategory);
    return row ? row->ItemKind : List<eItemKind>();
}
std::vector<eItemKind> GetExchangeMarketAllItemKindList() {
    std::vector<eItemKind> kinds;
    // Each kind is listed once, where it first appears: rows with kinds 1, 2 and 2, 3 give 1, 2,
    // 3.
    for (auto row : All<ExchangeMarket_InfoTable>())
        for (eItemKind kind : row->ItemKind)
            if (std::ranges::find(kinds, kind) == kinds.end()) kinds.push_back(kind);
    return kinds;
}
std::vector<std::string_view> GetExchangeMarketMainCategoryNameList() {
    return Values<&ExchangeMarket_InfoTable::MainCategoryName>();
}
std::vector<std::string_view> GetExchangeMarketSubCategoryNameListByMainCategory(uint32_t mainCategory) {
    std::vector<std::string_view> names;
    // Comparing pointers works because look-ups answer the table's own rows. Only the row that
    // Category picks may give its name, so names match the row the other functions use. Sub
    // categories 1 "A", 1 "B" and 2 "A" give just "A": the second row isn't the first of its pair,
    // and the third repeats a name.
    for (auto row : Group<&ExchangeMarket_InfoTable::MainCategory>(mainCategory))
        if (row == Category(mainCategory, row->SubCategory) &&
            std::ranges::find(names, row->SubCategoryName) == names.end())
            names.push_back(row->SubCategoryName);
    return names;
}
bool IsEnchantCheckByMainNSubCategory(uint32_t mainCategory, uint32_t subCategory) {
    auto row = Category(mainCategory, subCategory);
    // Only exactly 1 means yes; an unknown category means no. The two checks below follow the same
    // rule.
    return row && row->EnchantCheck == 1;
}
bool IsLevelCheckByMainNSubCategory(uint32_t mainCategory, uint32_t subCategory) {
    auto row = Category(mainCategory, subCategory);
    return row && row->LevelCheck == 1;
}
bool IsPowerCheckByMainNSubCategory(uint32_t mainCategory, uint32_t subCategory) {
    auto row = Category(mainCategory, subCategory);
    return row && row->PowerCheck == 1;
}
Rows<ExchangeMarket_ClassTable> GetExchangeMarketClassInfoByClassType(Number classType) {
    return Group<&ExchangeMarket_ClassTable::ClassType>(classType);
}

const StorageTable* GetStorageInfoByAutoKeepTid(uint32_t tid) { return Find<StorageTable>(tid); }
Rows<StorageTable> GetStorageList() { return All<StorageTable>(); }
Rows<AutoSaleSettingTable> GetSettingList() { return All<AutoSaleSettingTable>(); }

}  // namespace GameCoreGroupLowData
