/*
 * Walks one list through its limits in turn: weight, money, one place per piece of gear and the
 * count allowed at one time. The steps share the list, so the later expectations rest on the sums
 * left by the earlier ones.
 */
#include "features/shop/npc/ShoppingList.h"

#include <gtest/gtest.h>

#include "client/model/character/CharInfo.h"
#include "client/model/character/Stats.h"
#include "client/model/items/Items.h"
#include "gamedata/lookups/Shop.h"
#include "gamedata/rows/Shop_InfoTable.h"
#include "gamedata/table/TestTables.h"

static const Shop_InfoTable& Product(uint32_t tid) { return *GameCoreGroupLowData::GetShopInfoTableByID(tid); }

TEST(ShoppingList, TakesOnlyWhatCanBeCarriedAndPaid) {
    gamedata::TestTables tables;
    tables.Set("Item_Info", R"([{"TID": 2, "ItemCategory": 1}, {"TID": 100, "ItemCategory": 2, "ItemWeight": 10},
                                {"TID": 200, "ItemCategory": 4}])");
    tables.Set("Shop_Info", R"([
        {"TID": 1, "ProductListID": 1, "BuyCostItem": "2", "BuyCostItemCnt": "5", "BuyType": 1},
        {"TID": 2, "ProductListID": 2, "BuyCostItem": "2", "BuyCostItemCnt": "50", "BuyType": 1},
        {"TID": 3, "ProductListID": 1, "BuyCostItem": "2", "PurchasesAtOneTimeLimitCount": 3}])");
    tables.Set("Shop_ProductList", R"([{"TID": 1, "ItemID": 100, "ItemCount": 1},
                                       {"TID": 2, "ItemID": 200, "ItemCount": 1}])");
    NetData::AddItemData(2, 200, false);
    auto capacity = protocol::New<projectvosk_messages::TotalStat>();
    capacity->StatType = NetData::eActorTotalStat::TotalWeight;
    capacity->Stat = 200;
    NetData::SaveChararacterStatInfos({capacity});

    ShoppingList list;
    // Money would allow 200 / 5 = 40, but 11 pieces weigh 110, which is 0.55 of 200 and not below
    // it, so 10 remain.
    EXPECT_EQ(list.MostThatFit(Product(1), 99, 0.55), 10u);
    EXPECT_FALSE(list.Add(Product(1), 2).IsRefused());
    EXPECT_FALSE(list.Add(Product(1), 1).IsRefused());
    ASSERT_EQ(list.Entries().size(), 1u);
    EXPECT_EQ(list.Price(), 15u);
    // 18 more would make 21 pieces and a weight of 210 against 200, while the price of 105 could
    // be paid, so weight alone refuses.
    EXPECT_STREQ(list.Add(Product(1), 18).textKey, "CommonSMG_0002") << "too heavy";
    EXPECT_FALSE(list.Add(Product(2), 2).IsRefused());
    EXPECT_EQ(list.Entries().size(), 3u) << "each piece of gear has its place";
    // 115 is listed already, and 100 more exceeds the 200 owned.
    EXPECT_STREQ(list.Add(Product(2), 2).textKey, "ShopBuyItemCost_0001");
    EXPECT_EQ(list.Price(), 115u);
    EXPECT_FALSE(list.Add(Product(3), 4).IsRefused());
    // ASSERT ends the test here if the size differs, since the next line indexes entries 3 and 4.
    ASSERT_EQ(list.Entries().size(), 5u) << "what can't be bought at once takes two purchases";
    EXPECT_EQ(list.Entries()[3].count + list.Entries()[4].count, 4u);
    NetData::DestroyGameObject();
}
