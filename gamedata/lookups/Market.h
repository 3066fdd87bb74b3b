/*
 * Declares the look-ups for market categories, storage and automatic sale settings. Single rows
 * come as pointers and groups of rows as ranges of the table, while lists of names and of all
 * kinds are built anew for each call.
 */
#pragma once
#include <vector>

#include "gamedata/lookups/Lookup.h"
#include "gamedata/table/Row.h"
#include "protocol/enum.h"

// Declarations are enough for pointers and ranges; code that reads a row's members has to include
// its header.
struct AutoSaleSettingTable;
struct ExchangeMarket_ClassTable;
struct StorageTable;

namespace GameCoreGroupLowData {

// The item kinds that a category of the players' market trades in.
gamedata::List<projectvosk_enum::eItemKind> GetExchangeMarketItemKindListByMainCategory(uint32_t mainCategory);
gamedata::List<projectvosk_enum::eItemKind> GetExchangemarketItemKindListByMainCategoryAndSubCategory(
    uint32_t mainCategory, uint32_t subCategory);
// Without duplicates, in the order of the table.
std::vector<projectvosk_enum::eItemKind> GetExchangeMarketAllItemKindList();
std::vector<std::string_view> GetExchangeMarketMainCategoryNameList();
// The vector is the caller's, but its names are views into the rows.
std::vector<std::string_view> GetExchangeMarketSubCategoryNameListByMainCategory(uint32_t mainCategory);
// What a category can be searched by.
bool IsEnchantCheckByMainNSubCategory(uint32_t mainCategory, uint32_t subCategory);
bool IsLevelCheckByMainNSubCategory(uint32_t mainCategory, uint32_t subCategory);
bool IsPowerCheckByMainNSubCategory(uint32_t mainCategory, uint32_t subCategory);
Rows<ExchangeMarket_ClassTable> GetExchangeMarketClassInfoByClassType(gamedata::Number classType);

// Null when no storage has that TID.
const StorageTable* GetStorageInfoByAutoKeepTid(uint32_t tid);
Rows<StorageTable> GetStorageList();
Rows<AutoSaleSettingTable> GetSettingList();

}  // namespace GameCoreGroupLowData
