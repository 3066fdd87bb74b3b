/*
 * Tests the shop lookups along with those for the exchange market, passes, restorations, option
 * draws and chat filters. Each test fills TestTables with a few rows chosen to differ in the one
 * property that matters, then compares the tids or names that come back. The order of the results
 * is part of most expectations; only the random draws are sorted or counted first.
 */
#include "gamedata/lookups/Shop.h"

#include <gmock/gmock.h>

#include "core/GameCoreSetting.h"
#include "gamedata/lookups/Event.h"
#include "gamedata/lookups/Market.h"
#include "gamedata/lookups/Restore.h"
#include "gamedata/lookups/TestPoint.h"
#include "gamedata/lookups/Words.h"
#include "gamedata/rows/ChatFilterTable.h"
#include "gamedata/rows/RestoreEXPTable.h"
#include "gamedata/rows/Shop_InfoTable.h"
#include "gamedata/rows/TestPointOptionGachaTable.h"
#include "gamedata/table/TestTables.h"

using namespace GameCoreGroupLowData;
using gamedata::Tids;
using projectvosk_enum::eItemKind;
using testing::ElementsAre;

TEST(ShopTest, TabsFollowTheTable) {
    gamedata::TestTables tables;
    tables
        .Set("Shop_Info", R"([
        {"TID": 1, "ShopType": 1, "CategoryNo": 1, "CategoryName": "B", "SubCategoryName": "x", "ShopGroup": 5, "ProductOnFlag": true, "RecommendedProduct": true, "RecommendedProductNo": 2},
        {"TID": 2, "ShopType": 1, "CategoryNo": 2, "CategoryName": "0", "SubCategoryName": "0", "ShopGroup": 6},
        {"TID": 3, "ShopType": 1, "CategoryNo": 1, "CategoryName": "A", "SubCategoryName": "x", "ShopGroup": 7, "RecommendedProduct": true, "RecommendedProductNo": 1}])")
        .Set("Shop_TrackingInfo", R"([{"TID": 1, "KeyStr": "play", "OneStoreKeyStr": "one"}])")
        .Set(
            "ExchangeMarket_Info",
            R"([{"TID": 1, "MainCategory": 1, "MainCategoryName": "M", "SubCategory": 2, "SubCategoryName": "s", "ItemKind": "5;6", "EnchantCheck": 2},
                                        {"TID": 2, "MainCategory": 1, "MainCategoryName": "N", "SubCategory": 2, "SubCategoryName": "t", "ItemKind": "6;7"}])");
    // "B" before "A" shows that the names keep the table's order and aren't sorted. The "0" of row
    // 2 is gone.
    EXPECT_THAT(GetMainCategoryNameList(1), ElementsAre("B", "A"));
    EXPECT_THAT(GetSubCategoryNameList(1, 1), ElementsAre("x"));
    EXPECT_THAT(GetMainCategoryShopGroupList(1, 1), ElementsAre(5, 7));
    // Row 3 has number 1 and row 1 has number 2, so the later row comes first. Row 2 isn't
    // flagged.
    EXPECT_THAT(Tids(GetShopRecommnendedProductList()), ElementsAre(3, 1));
    // Row 2 is in group 6 but doesn't set ProductOnFlag.
    EXPECT_TRUE(GetShopInfoByShopGroup(6).empty());
    EXPECT_EQ(GetShopTrackingKey(1), "play");
    GameCoreSetting::instance()->AndroidMaketType = eMaketType::windows;
    EXPECT_EQ(GetShopTrackingKey(1), "");
    // The settings are shared through instance(), so the windows choice is dropped here and not
    // left to later tests.
    GameCoreSetting::Drop();

    EXPECT_THAT(GetExchangeMarketMainCategoryNameList(), ElementsAre("M", "N"));
    EXPECT_THAT(GetExchangeMarketSubCategoryNameListByMainCategory(1), ElementsAre("s"));
    // The lists 5;6 and 6;7 are merged, with the shared 6 appearing once.
    EXPECT_THAT(GetExchangeMarketAllItemKindList(), ElementsAre(eItemKind(5), eItemKind(6), eItemKind(7)));
    EXPECT_TRUE(GetExchangeMarketItemKindListByMainCategory(1).empty());
    EXPECT_FALSE(IsEnchantCheckByMainNSubCategory(1, 2));
}

TEST(ShopTest, PassesAndRestorationsFollowTheirCounts) {
    gamedata::TestTables tables;
    tables
        .Set(
            "Pass_Reward",
            R"([{"TID": 1, "Group": 1, "Order": 1, "PassStepTotalPoint": 10, "NormalReward": 5}, {"TID": 2, "Group": 1, "Order": 2, "PassStepTotalPoint": 20},
                                  {"TID": 3, "Group": 1, "Order": 1, "PassStepTotalPoint": 10, "NormalReward": 5, "PassRewardType": 1}])")
        .Set(
            "RestoreEXP",
            R"([{"TID": 1, "Level": 30, "RestoreCount": "5"}, {"TID": 2, "Level": 30, "RestoreCount": "0;5"}, {"TID": 3, "Level": 30, "RestoreCount": "3;9"}])");
    // Reaching a step's total exactly is enough: 9 points are below the first step at 10, while 10
    // and 20 land on steps 1 and 2.
    for (auto [points, step] : {std::pair(9, 0), {10, 1}, {20, 2}})
        EXPECT_EQ(GetPassRewardTidsDataLv(1, points), uint32_t(step));
    // At 20 points row 2 is reached as well, but it names no NormalReward, and row 3 carries
    // PassRewardType 1. That leaves row 1.
    EXPECT_THAT(GetPassRewardTidsPoint(0, 1, 20), ElementsAre(1));
    // Row 1 has a single number and is skipped. Both 0;5 and 3;9 contain 4, and the earlier row
    // wins.
    EXPECT_EQ(GetRestoreEXPByLevelNCashCnt(30, 4)->TID, 2u);
    EXPECT_EQ(GetRestoreEXPByLevelNCashCnt(30, 9)->TID, 3u);
    EXPECT_EQ(GetRestoreEXPByLevelNCashCnt(30, 10), nullptr);
}

TEST(ShopTest, OptionsAreDrawnOnceEach) {
    gamedata::TestTables tables;
    tables.Set("TestPointOptionGacha",
               R"([{"TID": 1, "Rate": 5}, {"TID": 2}, {"TID": 3, "Rate": 5}, {"TID": 4, "Rate": 90}])");
    // Indexed by tid, so the five places cover tids 1 to 4 and place 0 stays unused.
    std::vector<int> drawn(5);
    for (int i = 0; i < 200; ++i) {
        auto tids = Tids(TestPointOptionGachaTables({3}));
        // The draw order varies, and ElementsAre compares in order. Row 2 has to turn up although
        // it has no rate, and row 3 must not, as its tid was passed in.
        std::ranges::sort(tids);
        EXPECT_THAT(tids, ElementsAre(1, 2, 4));
        ++drawn[TestPointOptionGachaTables({2})[0]->TID];
    }
    // Tid 4 has to come first in more than 100 of the 200 draws. Its rate is 90 of the 100 left
    // without tid 2, so about 180 are expected if draws follow the rates.
    EXPECT_GT(drawn[4], drawn[1] + drawn[3]);
    EXPECT_TRUE(TestPointOptionGachaTables({1, 2, 3, 4}).empty());
}

TEST(ShopTest, FilterWordsAreFoundByTheirFirstLetter) {
    gamedata::TestTables tables;
    EXPECT_FALSE(IsChatFilter());
    tables.Set(
        "ChatFilter",
        R"([{"TID": 1, "TextFilter": "욕설"}, {"TID": 2, "TextFilter": ""}, {"TID": 3, "TextFilter": "Abc"}, {"TID": 4, "TextFilter": "욕"}])");
    EXPECT_TRUE(IsChatFilter());
    // Words of one and two letters are both found by their first letter. Row 2 has an empty text
    // and so no letter to be found by.
    EXPECT_THAT(Tids(GetChatFilterTidDic(u'욕')), ElementsAre(1, 4));
    EXPECT_THAT(Tids(GetChatFilterTidDic(u'A')), ElementsAre(3));
    // Case matters: "Abc" is found under A but not under a.
    EXPECT_TRUE(GetChatFilterTidDic(u'a').empty());
}
