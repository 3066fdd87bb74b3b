#pragma once
#include <vector>

#include "gamedata/lookups/Lookup.h"

struct Shop_InfoTable;
struct Shop_LimitProductTable;
struct Shop_ProductListTable;
struct Shop_WeeklyTable;

namespace GameCoreGroupLowData {

const Shop_InfoTable* GetShopInfoTableByID(uint32_t tid);
Rows<Shop_InfoTable> GetShopInfoByShopType(gamedata::Number shopType);
Rows<Shop_InfoTable> GetShopInfoList(gamedata::Number shopType, uint32_t categoryNo);
// What the group has on sale.
Rows<Shop_InfoTable> GetShopInfoByShopGroup(uint32_t shopGroup);
Rows<Shop_InfoTable> GetShopRecommnendedProductList();
// The tabs: the n-th name of a category and the n-th group belong together.
std::vector<std::string_view> GetMainCategoryNameList(gamedata::Number shopType);
std::vector<std::string_view> GetSubCategoryNameList(gamedata::Number shopType, uint32_t category);
std::vector<uint32_t> GetMainCategoryShopGroupList(gamedata::Number shopType, uint32_t category);
uint8_t GetBuyCashType(uint32_t tid);
std::string_view GetBuyCashText(uint32_t tid);
// Under which name this build's store counts a purchase; empty when it doesn't.
std::string_view GetShopTrackingKey(uint32_t tid);

// What a product delivers.
const Shop_ProductListTable* GetShopProductTableByID(uint32_t tid);
Rows<Shop_ProductListTable> GetShopProductListTablesByGroup(uint32_t group);
const Shop_ProductListTable* GetShopProductListTableByItemID(uint32_t itemID);
const Shop_LimitProductTable* GetShopLimitProductListTableByID(uint32_t tid);
const Shop_LimitProductTable* GetShopLimitProductListTableByGroup(uint32_t tid);
const Shop_LimitProductTable* GetShopLimitProductByLimitProduct(uint32_t product);
const Shop_WeeklyTable* GetShopWeeklyInfoByTid(uint32_t tid);
Rows<Shop_WeeklyTable> GetShopWeeklyInfoByWeeklyGroup(uint32_t weeklyGroup);

}  // namespace GameCoreGroupLowData
