/*
 * Runs nine collection rows through InitItemCollectionData with the clock, the server and the
 * bookmarks bound to known values. Most rows have their own reason to be shown or dropped, and the
 * checks follow them into the tabs, the item map and the bookmarks. The whole build is done twice
 * to show that it starts afresh.
 */
#include "gamedata/lookups/ItemCollection.h"

#include <gmock/gmock.h>

#include "core/ServerNow.h"
#include "gamedata/lookups/PlayerPorts.h"
#include "gamedata/table/TestTables.h"
#include "platform/base/TestBind.h"

using namespace GameCoreGroupLowData;
using testing::ElementsAre;

// At file level so that the bound lambdas can reach it without a capture.
static std::vector<uint32_t> bookmarks;

TEST(ItemCollectionTest, ShowsWhatThisPlayerCanCollectNow) {
    // Just past the end of row 4. Row 2 ends in 1970 and is still expected, so that date counts as
    // no end.
    platform::TestBind now{ports::ServerNow, [] { return platform::DateTime(2024, 3, 1); }};
    // Group 2 lists server 7 and group 1 only server 6, so row 7 stays and row 6 goes.
    platform::TestBind server{ports::LastLoginServerID, [] { return 7; }};
    platform::TestBind read{ports::ItemCollectionBookmarks, [] { return bookmarks; }};
    platform::TestBind remove{ports::RemoveItemCollectionBookmark, [](uint32_t tid) { std::erase(bookmarks, tid); }};
    bookmarks = {2, 4};
    gamedata::TestTables tables;
    tables
        .Set("ItemCollection_Info", R"([
        {"TID": 1, "CategoryNum": 5, "CollectionSort": 2, "ExpireTime": "0", "ExPireTimeText": "0", "ConditioMaterialGroup": "1;9;2"},
        {"TID": 2, "CategoryNum": 5, "CollectionSort": 1, "ExpireTime": "1970-01-01", "ExPireTimeText": "0", "ConditioMaterialGroup": "1"},
        {"TID": 3, "CategoryNum": 5, "ExpireTime": "0", "ConditioMaterialGroup": "9"},
        {"TID": 4, "CategoryNum": 3, "ExpireTime": "2024-02-29 23:59:59", "ConditioMaterialGroup": "1"},
        {"TID": 5, "CategoryNum": 3, "ExpireTime": "soon", "ConditioMaterialGroup": "1"},
        {"TID": 6, "CategoryNum": 6, "ExpireTime": "0", "ConditioMaterialGroup": "1", "ServerApplyGroup": 1},
        {"TID": 7, "CategoryNum": 6, "ExpireTime": "0", "ExPireTimeText": "0", "ConditioMaterialGroup": "1", "ServerApplyGroup": 2},
        {"TID": 8, "ExpireTime": "0", "ConditioMaterialGroup": "1"},
        {"TID": 9, "CategoryNum": 1, "ExpireTime": "0", "ConditioMaterialGroup": "1", "ItemCollectionHide": 1}])")
        .Set("ItemCollection_Material", R"([{"TID": 1, "ConditionItemID": 100, "SubstitutionMaterial": 4},
                                            {"TID": 2, "ConditionItemID": 101}, {"TID": 3, "MaterialGroup": 4, "ConditionItemID": 102}])")
        .Set("Item_Info", R"([{"TID": 100, "ItemType": 400}, {"TID": 101}])")
        .Set("ServerApplyGroup",
             R"([{"TID": 1, "ServerApplyGroup": 1, "ServerId": 6}, {"TID": 2, "ServerApplyGroup": 2, "ServerId": 7}])");

    // The second round also shows that a rebuild brings back what CompleteCollectionTid took out.
    for (int again = 0; again < 2; ++again) {
        auto& tabs = InitItemCollectionData();
        ASSERT_EQ(tabs.size(), 2u);
        ASSERT_EQ(tabs[0].size(), 2u) << "the one without materials is left out alone";
        const ItemCollectionSlotData& first = *tabs[0][0];
        EXPECT_EQ(first.tid, 2u);
        // Category 3 sorts before 5, but its rows 4 and 5 both drop out.
        EXPECT_EQ(first.tapIdx, 0) << "a category that is empty has no tab";
        const ItemCollectionSlotData& second = *tabs[0][1];
        EXPECT_EQ(second.totalAmount, 2);
        // The first place's item, its substitute, then the item of the other place.
        EXPECT_THAT(second.listItemTID, ElementsAre(100, 102, 101));
        ASSERT_EQ(second.itemIconData.size(), 2u);
        EXPECT_EQ(second.itemIconData[1]->slotId, 3u);
        EXPECT_EQ(tabs[1][0]->tid, 7u);
        EXPECT_THAT(bookmarks, ElementsAre(2));
        // In the order of building: category 5 by CollectionSort, then category 6.
        EXPECT_THAT(GetItemCollectionTidsByItemTid(100), ElementsAre(2, 1, 7));
        CompleteCollectionTid(1);
        // Item 101 fits collection 1 alone.
        EXPECT_THAT(GetItemCollectionTidsByItemTid(101), ElementsAre());
        EXPECT_EQ(GetItemCollectionSlotDataByTid(7), tabs[1][0]);
        EXPECT_EQ(GetItemCollectionSlotDataByTid(4), nullptr);
    }
}
