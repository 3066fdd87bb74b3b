/*
 * Serves the shop's products, tab names, purchase limits and tracking keys from the game tables.
 * Tab lists are built in two steps: the rows of a shop type or category are fetched first, then
 * Distinct reduces one of their columns to its different values. Recommended products come from an
 * index of their own, and the tracking key also depends on the store set in GameCoreSetting.
 */
#include "gamedata/lookups/Shop.h"

#include "core/GameCoreSetting.h"
#include "gamedata/rows/Shop_InfoTable.h"
#include "gamedata/rows/Shop_LimitProductTable.h"
#include "gamedata/rows/Shop_ProductListTable.h"
#include "gamedata/rows/Shop_TrackingInfoTable.h"
#include "gamedata/rows/Shop_WeeklyTable.h"
#include "gamedata/table/Table.h"

using namespace gamedata;

// The first function picks the rows that belong in the index, the second puts them in order. Rows
// flagged with numbers 2 and 1 therefore come out as 1, 2, whatever their places in the table.
static const Index<Shop_InfoTable> recommended{
    [](auto& row) { return row.RecommendedProduct; },
    [](auto& a, auto& b) { return a.RecommendedProductNo < b.RecommendedProductNo; }};

namespace GameCoreGroupLowData {

const Shop_InfoTable* GetShopInfoTableByID(uint32_t tid) { return Find<Shop_InfoTable>(tid); }
Rows<Shop_InfoTable> GetShopInfoByShopType(Number shopType) { return Group<&Shop_InfoTable::ShopType>(shopType); }
Rows<Shop_InfoTable> GetShopInfoList(Number shopType, uint32_t categoryNo) {
    return Group<&Shop_InfoTable::ShopType, &Shop_InfoTable::CategoryNo>(shopType, categoryNo);
}
Rows<Shop_InfoTable> GetShopInfoByShopGroup(uint32_t shopGroup) {
    // Products whose ProductOnFlag is off are left out, so a group that has rows can still come
    // back empty.
    return Group<&Shop_InfoTable::ShopGroup, &Shop_InfoTable::ProductOnFlag>(shopGroup, true);
}
Rows<Shop_InfoTable> GetShopRecommnendedProductList() { return recommended(); }
std::vector<std::string_view> GetMainCategoryNameList(Number shopType) {
    auto names = Distinct<&Shop_InfoTable::CategoryName>(GetShopInfoByShopType(shopType));
    // A category named "0" gets no tab: "B", "0", "A" becomes "B", "A". GetSubCategoryNameList
    // does no such filtering, so a "0" there reaches the caller.
    std::erase(names, "0");
    return names;
}
std::vector<std::string_view> GetSubCategoryNameList(Number shopType, uint32_t category) {
    return Distinct<&Shop_InfoTable::SubCategoryName>(GetShopInfoList(shopType, category));
}
std::vector<uint32_t> GetMainCategoryShopGroupList(Number shopType, uint32_t category) {
    return Distinct<&Shop_InfoTable::ShopGroup>(GetShopInfoList(shopType, category));
}
uint8_t GetBuyCashType(uint32_t tid) {
    auto row = GetShopInfoTableByID(tid);
    // 0 also stands for an unknown tid, so it doesn't prove that the product exists.
    return row ? row->BuyCashType : 0;
}
std::string_view GetBuyCashText(uint32_t tid) {
    auto row = GetShopInfoTableByID(tid);
    return row ? row->BuyCashText : std::string_view();
}
std::string_view GetShopTrackingKey(uint32_t tid) {
    auto row = Find<Shop_TrackingInfoTable>(tid);
    if (!row) return {};
    switch (GameCoreSetting::instance()->AndroidMaketType) {
        case eMaketType::playstore:
            return row->KeyStr;
        case eMaketType::onestore:
            return row->OneStoreKeyStr;
        case eMaketType::appstore:
            return row->AppStoreKeyStr;
        case eMaketType::windows:
            // Windows reads no key column and leaves the switch for the empty result below, the
            // same answer an unknown tid gets. A new store needs a case here, or it ends up there
            // too.
            break;
    }
    return {};
}

const Shop_ProductListTable* GetShopProductTableByID(uint32_t tid) { return Find<Shop_ProductListTable>(tid); }
Rows<Shop_ProductListTable> GetShopProductListTablesByGroup(uint32_t group) {
    return Group<&Shop_ProductListTable::Group>(group);
}
const Shop_ProductListTable* GetShopProductListTableByItemID(uint32_t itemID) {
    return First<&Shop_ProductListTable::ItemID>(itemID);
}
const Shop_LimitProductTable* GetShopLimitProductListTableByID(uint32_t tid) {
    return Find<Shop_LimitProductTable>(tid);
}
const Shop_LimitProductTable* GetShopLimitProductListTableByGroup(uint32_t tid) {
    return Find<Shop_LimitProductTable>(tid);
}
const Shop_LimitProductTable* GetShopLimitProductByLimitProduct(uint32_t product) {
    return First<&Shop_LimitProductTable::LimitProduct>(product);
}
const Shop_WeeklyTable* GetShopWeeklyInfoByTid(uint32_t tid) { return Find<Shop_WeeklyTable>(tid); }
Rows<Shop_WeeklyTable> GetShopWeeklyInfoByWeeklyGroup(uint32_t weeklyGroup) {
    return Group<&Shop_WeeklyTable::WeeklyGroup>(weeklyGroup);
}

}  // namespace GameCoreGroupLowData
