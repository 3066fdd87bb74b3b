/*
 * Checks what becomes of owned things when the server answers, by reading counts, presets and
 * events back from the client's model. The fixture sets up a small item table, two pieces of
 * equipment and a crest. Two tests send messages through the test server, and the third calls the
 * reckoning of gains directly. NetData is shared by all tests, so the fixture's destructor empties
 * it.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "client/model/Heard.h"
#include "client/model/character/CharInfo.h"
#include "client/model/items/Gear.h"
#include "client/model/items/ItemEvents.h"
#include "client/model/items/Items.h"
#include "client/model/presets/Presets.h"
#include "client/model/social/Chat.h"
#include "client/requests/TestServer.h"
#include "gamedata/table/TestTables.h"
#include "platform/scene/TestWorld.h"
#include "protocol/message_item.h"
#include "rules/items/Gains.h"

namespace {

using namespace projectvosk_messages;
using projectvosk_enum::eEquipSlotType;
using testing::ElementsAre;

struct ItemAnswersTest : testing::Test {
    ItemAnswersTest() {
        tables.Set("Item_Info", R"([{"TID": 1, "ItemCategory": 4, "ItemType": 200}, {"TID": 2, "ItemCategory": 2},
            {"TID": 3, "ItemCategory": 2}, {"TID": 4, "ItemCategory": 6}])");
        Own<&NetData::AddCrestInfoData, NetData::CrestInfoData>(31, 4);
        // Two pieces of the same item 1, so that one can take the other's place.
        for (const uint64_t gsn : {11u, 12u}) {
            auto item = protocol::New<NetData::EquipmentData>();
            item->Gsn = gsn;
            item->Tid = 1;
            NetData::AddEquipmentData(item);
        }
    }
    ~ItemAnswersTest() override { NetData::DestroyGameObject(); }

    template <auto add, class Record>
    static void Own(uint64_t gsn, uint32_t tid) {
        auto item = protocol::New<Record>();
        item->Gsn = gsn;
        item->Tid = tid;
        add(item);
    }
    template <class Items>
    static void Count(Items& items, uint32_t tid, uint64_t count) {
        auto& item = protocol::Add(items);
        item.Tid = tid;
        item.Cnt = count;
    }

    platform::TestWorld world;
    gamedata::TestTables tables;
    TestServer server;
};

TEST_F(ItemAnswersTest, WhatIsPutOnTakesTheOthersPlace) {
    Heard heard;
    heard.Event(events::EquipmentUpdate).Event(events::RefreshCharacterInfoPanel);
    ResEquip answer;
    auto& worn = answer.AddPresetInfo.Ensure();
    worn.Gsn = 12;
    worn.SlotType = eEquipSlotType::EquipSlotType_Helmet;
    // Nothing has put 11 on before. The handler takes the earlier piece from the answer and finds
    // its tid among the owned equipment, hence "EquipmentUpdate 11 1" below.
    answer.PrevEquipedGsn = 11;
    server.Send(answer);
    EXPECT_EQ(NetData::GetCurrentPresetBySlotType(eEquipSlotType::EquipSlotType_Helmet)->Gsn, 12u);
    // Other events may be heard too, and the order is left open.
    EXPECT_THAT(heard.Take(), testing::IsSupersetOf({"EquipmentUpdate 11 1", "RefreshCharacterInfoPanel"}));

    ResUnEquip off;
    off.RemovePreset = answer.AddPresetInfo;
    server.Send(off);
    EXPECT_FALSE(NetData::GetCurrentPresetBySlotType(eEquipSlotType::EquipSlotType_Helmet));
}

TEST_F(ItemAnswersTest, WhatIsTakenApartGoesAndItsRestsCome) {
    NetData::AddItemData(2, 10, false);
    ResDecompositionEquip crest;
    crest.TargetGsn = 31;
    crest.SlotType = eEquipSlotType::EquipSlotType_CrestUtil;
    crest.CostItem.Ensure().Tid = 2;
    crest.CostItem->Cnt = 12;  // more than there is
    Count(crest.RewardItems, 3, 5);
    server.Send(crest);
    server.Send(crest);  // counts once
    EXPECT_FALSE(NetData::GetCrestInfoData(31));
    // 10 held less 12 asked stops at 0 instead of wrapping round to a huge unsigned number.
    EXPECT_EQ(NetData::GetStackableItemCount(2), 0u);
    // Would be 10 if the second answer had counted as well.
    EXPECT_EQ(NetData::GetStackableItemCount(3), 5u);

    crest.TargetGsn = ~uint64_t(0);  // nothing was taken apart
    server.Send(crest);
    EXPECT_EQ(NetData::GetStackableItemCount(3), 5u);

    ResDecompositionStackableItem stack;
    stack.TargetItem.Ensure().Tid = 3;
    stack.TargetItem->Cnt = 3;
    // A cost that is present but not filled in must not disturb the counts below.
    stack.CostItem.Ensure();
    Count(stack.RewardItems, 2, 2);
    server.Send(stack);
    // 5 held less the 3 taken apart; item 2 goes from 0 to the 2 that came as a reward.
    EXPECT_EQ(NetData::GetStackableItemCount(3), 2u);
    EXPECT_EQ(NetData::GetStackableItemCount(2), 2u);
}

TEST_F(ItemAnswersTest, GainsAreWhatReallyCame) {
    NetData::AddItemData(2, 4, false);
    NetData::AddItemData(3, 4, false);
    auto result = protocol::New<razevazurov_urediv::ResultGetItem>();
    // These counts are new totals, not gains. Item 2 goes from 4 to 9 and gains 5; item 3 goes
    // from 4 to 1 and gets no slot. With the sword that makes two slots, equipment first.
    Count(result->recv_stackitem_array, 2, 9);
    Count(result->recv_stackitem_array, 3, 1);  // the total fell meanwhile
    auto& sword = protocol::Add(result->recv_equip_array);
    sword.Gsn = 13;
    sword.Tid = 1;
    sword.EnchantGrade = 3;
    const auto slots = RecvHandler::AddResultItems(result);
    ASSERT_EQ(slots.size(), 2u);
    EXPECT_EQ(slots[0].gsn, 13u);
    EXPECT_EQ(slots[0].enchant, 3u);
    EXPECT_EQ(slots[1].cnt, 5u);
    // A missing result is no gain, not an error.
    EXPECT_TRUE(RecvHandler::AddResultItems(nullptr).empty());
}

}  // namespace
