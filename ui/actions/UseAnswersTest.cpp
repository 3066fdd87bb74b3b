/*
 * Tests what follows from the use of an item, with small tables written as JSON. The first two
 * tests send answers through the TestServer and look at the model, the events and the cool times.
 * The third calls the item collections directly. The model and the cool times are global, so the
 * fixture clears them after each test.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "client/model/Model.h"
#include "client/model/character/CharInfo.h"
#include "client/model/collections/Collections.h"
#include "client/model/creatures/Creatures.h"
#include "client/model/items/Items.h"
#include "client/reddot/BadgeEvents.h"
#include "client/requests/Items.h"
#include "client/requests/TestServer.h"
#include "gamedata/lookups/ItemCollection.h"
#include "gamedata/table/TestTables.h"
#include "platform/scene/TestWorld.h"
#include "startup/core/GameCoreManager.h"
#include "ui/actions/ItemCollections.h"
#include "ui/actions/Summons.h"

namespace {

using projectvosk_messages::ResUseStackableItem;

// Is an Entity as well, so that a test can register listeners with itself as their owner.
struct UseAnswersTest : testing::Test, platform::Entity {
    ~UseAnswersTest() override {
        // The body of a destructor runs before the members are destroyed, so world, tables and
        // server still exist while the model is cleared.
        NetData::DestroyGameObject();
        GameCoreManager::instance()->ClearCoolTime();
    }
    platform::TestWorld world;
    gamedata::TestTables tables;
    TestServer server;
};

TEST_F(UseAnswersTest, ASummonIsShownUnlessPiecesWereComposed) {
    tables.Set("Item_Info", R"([{"TID": 1, "ItemCategory": 2}])").Set("Item_Normal", R"([{"TID": 1}])");
    int shown = 0;
    EventListner::RegisterListner(events::GachaEventStart, {this, [&](uint32_t item, const auto& creatures) {
                                                                EXPECT_EQ(item, 1u);
                                                                shown += int(creatures.size());
                                                            }});
    ResUseStackableItem answer;
    answer.Tid = 1;
    protocol::Add(answer.gacha_petinfo).Gsn = 5;
    protocol::Add(answer.gacha_polymorphInfo).Gsn = 6;
    // Set once for two answers: the first one uses it up, and the second is shown.
    MClient::SetPieceComposeState(true);
    server.Send(answer);
    // The pet is stored although nothing was shown.
    EXPECT_TRUE(NetData::GetPetData(5));
    EXPECT_EQ(shown, 0);
    server.Send(answer);
    // One pet and one polymorph, both from the second answer.
    EXPECT_EQ(shown, 2);
}

TEST_F(UseAnswersTest, ItemsOfOneGlobalTimeCoolDownTogether) {
    // Items 1, 2 and 4 share global time 7, which lasts 5000 ms. Item 3 names 8, which has no row.
    tables.Set("Item_Info", R"([{"TID": 1}, {"TID": 2}, {"TID": 3}, {"TID": 4}])")
        .Set("GlobalCoolTime", R"([{"TID": 7, "CoolTime": 5000}])")
        .Set("Item_Normal", R"([{"TID": 1, "CoolTimeGroup": 1, "CoolTime": 2000, "GlobalCoolTimeID": 7},
            {"TID": 2, "CoolTimeGroup": 2, "GlobalCoolTimeID": 7}, {"TID": 3, "CoolTimeGroup": 3, "GlobalCoolTimeID": 8},
            {"TID": 4, "CoolTimeGroup": 4, "GlobalCoolTimeID": 7}])");
    for (const uint32_t tid : {1, 2, 3, 4}) NetData::AddItemData(tid, 1, false);
    GameCoreManager& coolTimes = *GameCoreManager::instance();
    // Group 4 is already cooling down for 60 seconds, longer than the global time would set.
    coolTimes.AddCoolTimeByAddMilliSeconds(4, 60'000);
    ResUseStackableItem answer;
    answer.Tid = 1;
    server.Send(answer);
    const auto seconds = [&](uint32_t group) {
        const auto time = coolTimes.GetCoolTimeData(group);
        return (time.EndDT - time.StartDT).TotalSeconds();
    };
    // Item 1 has 2000 ms of its own, but the longer global time wins. Group 2 gets the same 5
    // seconds without being used.
    EXPECT_EQ(seconds(1), 5);
    EXPECT_EQ(seconds(2), 5);
    EXPECT_EQ(seconds(3), 0);
    EXPECT_EQ(seconds(4), 60) << "never shorter";
}

TEST_F(UseAnswersTest, ACollectionIsCompleteWithItsLastItem) {
    // Collection 8 asks for materials 1 and 2. The second wants item 2 at grade 5, or a substitute
    // from group 9, which is item 3.
    tables.Set("Item_Info", R"([{"TID": 1}, {"TID": 2}, {"TID": 3}])")
        .Set("ItemCollection_Material", R"([{"TID": 1, "ConditionItemID": 1},
            {"TID": 2, "ConditionItemID": 2, "EnchantCondition": 5, "SubstitutionMaterial": 9},
            {"TID": 3, "MaterialGroup": 9, "ConditionItemID": 3}])")
        .Set("ItemCollection_Info", R"([{"TID": 8, "CategoryNum": 1, "ConditioMaterialGroup": "1;2", "ExpireTime": "0",
            "ExPireTimeText": "0"}])");
    auto registered = protocol::New<NetData::ItemCollectionData>();
    registered->collection_id = 8;
    registered->slot_id = 1;
    NetData::AddItemCollectionInfo(registered);
    // Comes after the first slot is registered, because it counts what the model holds: 1 of 2.
    UILogic::InitItemCollectionData();
    EXPECT_EQ(GameCoreGroupLowData::GetItemCollectionSlotDataByTid(8)->registerAmount, 1);

    int told = 0;
    EventListner::RegisterListner(events::ItemCollectionUpdate, {this, [&](uint64_t, uint64_t) { ++told; }});
    NetData::ItemCollectionData last;
    last.collection_id = 8;
    last.slot_id = 2;
    last.item_id = 3;  // does as well
    last.enchant_grade = 4;
    UILogic::UpdateItemCollectionComplete(last);
    EXPECT_EQ(told, 0) << "not the grade that is asked for";
    last.enchant_grade = 5;
    UILogic::UpdateItemCollectionComplete(last);
    // The same item once more: the slot is filled already, so listeners aren't told a second time.
    UILogic::UpdateItemCollectionComplete(last);
    EXPECT_EQ(told, 1);
    EXPECT_TRUE(GameCoreGroupLowData::GetItemCollectionSlotDataByTid(8)->IsComplete());
}

}  // namespace
