#include "rules/shop/ShopSteps.h"

#include <gtest/gtest.h>

#include "client/model/character/CharInfo.h"
#include "client/model/shop/BuyLimits.h"
#include "client/time/ServerTime.h"
#include "gamedata/lookups/Shop.h"
#include "gamedata/table/TestTables.h"

// Walks a chain of steps through rising purchase counts of its first product and checks after each
// purchase which steps are blocked. Product 2 waits for three purchases of product 1, and product
// 3 for a product that isn't in the table.
TEST(ShopSteps, OpenOneAfterAnother) {
    gamedata::TestTables tables;
    tables.Set("Shop_Info", R"([
        {"TID": 1, "StepGroup": 5, "BuyLimitType": 3, "BuyLimitCount": 5, "BuyCompleteListOff": true},
        {"TID": 2, "StepGroup": 5, "BuyLimitType": 3, "BuyLimitCount": 1, "ConditoinPrePurchasedProduct": 1, "ConditionPrePurchasedProductCount": 3},
        {"TID": 3, "StepGroup": 5, "BuyLimitType": 3, "ConditoinPrePurchasedProduct": 99}])");
    tables.Set("Shop_ProductList", R"([{"TID": 1, "Group": 1}])");
    NetData::GetCharInfo().Cuid = 100;
    const auto isBlocked = [](uint32_t tid) {
        return ShopHelper::ConditoinPrePurchasedProductData(*GameCoreGroupLowData::GetShopInfoTableByID(tid));
    };
    const auto buy = [](uint32_t count) {
        auto record = protocol::New<razevazurov_urediv::ShopBuylimitInfo>();
        record->product_id = 1;
        record->unit_gsn = 100;
        record->last_buy_dt = ServerTime::NowMilliseconds();
        record->buy_cnt = count;
        NetData::ShopBuylimitInfoDataAdd(record, false);
    };
    // Nothing stands before product 1 and no purchase is recorded yet.
    EXPECT_FALSE(isBlocked(1));
    EXPECT_TRUE(isBlocked(2));
    EXPECT_TRUE(isBlocked(3)) << "after a product that doesn't exist";
    buy(2);
    // Two is below both the 3 required and the limit of 5.
    EXPECT_TRUE(isBlocked(2));
    buy(3);
    EXPECT_FALSE(isBlocked(2));
    buy(5);
    // Five reaches product 1's own limit, and its BuyCompleteListOff is set.
    EXPECT_TRUE(isBlocked(1)) << "bought out, and off the list";
    // Product 1 leaving the list doesn't close the step after it, as its count is still at least
    // 3.
    EXPECT_FALSE(isBlocked(2));
    NetData::DestroyGameObject();
}
