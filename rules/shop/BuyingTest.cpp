/*
 * Checks limits, prices and level bounds of products on tables made for each test. Character and
 * purchase records are global, so both tests set what they need and destroy the game objects at
 * the end.
 */
#include "rules/shop/Buying.h"

#include <gtest/gtest.h>

#include "client/model/character/CharInfo.h"
#include "client/model/items/Items.h"
#include "client/model/shop/BuyLimits.h"
#include "client/time/ServerTime.h"
#include "gamedata/lookups/Shop.h"
#include "gamedata/rows/Shop_InfoTable.h"
#include "gamedata/table/TestTables.h"

static const Shop_InfoTable& Product(uint32_t tid) { return *GameCoreGroupLowData::GetShopInfoTableByID(tid); }

TEST(Buying, CountsWhatIsLeftInTheRowThatSells) {
    gamedata::TestTables tables;
    // Product 2 points at row 1 through ProductListID and is free, so it shares the limit but not
    // the price. Product 3 has neither limit nor price.
    tables.Set("Shop_Info", R"([
        {"TID": 1, "BuyLimitType": 3, "BuyLimitCount": 5, "PurchasesAtOneTimeLimitCount": 3,
         "BuyCostItem": "2", "BuyCostItemCnt": "100", "BuyType": 1},
        {"TID": 2, "ProductListID": 1, "BuyType": 100, "BuyCostItem": "2", "BuyCostItemCnt": "100"},
        {"TID": 3, "PurchasesAtOneTimeLimitCount": 99}])");
    tables.Set("Shop_ProductList", R"([{"TID": 1, "Group": 1}])");
    // Must equal unit_gsn below, which ties the record to this character.
    NetData::GetCharInfo().Cuid = 100;
    EXPECT_EQ(ShopHelper::UnitsLeft(Product(3)), ShopHelper::kUnlimited);
    EXPECT_EQ(ShopHelper::UnitsLeft(Product(1)), 5u);
    // Five are left and three may be bought at once, but there is nothing to pay with.
    EXPECT_EQ(ShopHelper::MostAtOnce(Product(1)), 1u) << "one of what he can't pay";
    EXPECT_EQ(ShopHelper::MostAtOnce(Product(3)), 99u);

    auto record = protocol::New<razevazurov_urediv::ShopBuylimitInfo>();
    record->product_id = 1;
    record->unit_gsn = 100;
    // Bought just now, so the record is not out of date.
    record->last_buy_dt = ServerTime::NowMilliseconds();
    record->buy_cnt = 4;
    NetData::ShopBuylimitInfoDataAdd(record, false);
    EXPECT_EQ(ShopHelper::UnitsLeft(Product(1)), 1u);
    // Four of five were bought as product 1, and product 2 has one left as well.
    EXPECT_EQ(ShopHelper::UnitsLeft(Product(2)), 1u) << "sells the same";

    EXPECT_EQ(ShopHelper::PriceOf(Product(1), 3).count, 300u);
    EXPECT_EQ(ShopHelper::PriceOf(Product(2), 3).count, 0u) << "free";
    NetData::DestroyGameObject();
}

TEST(Buying, SaysWhichLevelIsMissing) {
    gamedata::TestTables tables;
    // The three kinds of bounds: only a lower one, only an upper one, and both.
    tables.Set("Shop_Info", R"([{"TID": 1, "BuyLimitPlayerLevel": "10;0"}, {"TID": 2, "BuyLimitPlayerLevel": "0;10"},
                                {"TID": 3, "BuyLimitPlayerLevel": "10;20"}])");
    // Experience sets the level: 0 is level 5, below 10, and 100 is level 15, between 10 and 20.
    tables.Set("Level", R"([{"TID": 1, "Level": 5}, {"TID": 2, "Level": 15, "TotalExp": 100}])");
    NetData::GetCharInfo().Exp = 0;
    EXPECT_STREQ(ShopHelper::BarredFrom(Product(1)).textKey, "CommonUI_1442");
    EXPECT_FALSE(ShopHelper::BarredFrom(Product(2)).IsRefused());
    EXPECT_STREQ(ShopHelper::BarredFrom(Product(3)).textKey, "CommonUI_1443");
    // At level 15 the results turn round: the upper bound of 10 now refuses, and the other two
    // products are free to buy.
    NetData::GetCharInfo().Exp = 100;
    EXPECT_FALSE(ShopHelper::BarredFrom(Product(1)).IsRefused());
    EXPECT_STREQ(ShopHelper::BarredFrom(Product(2)).textKey, "CommonUI_1441");
    EXPECT_FALSE(ShopHelper::BarredFrom(Product(3)).IsRefused());
    NetData::DestroyGameObject();
}
