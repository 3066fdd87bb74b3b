/*
 * Checks the inventory from outside: carrying limits, spare equipment, the kept sort order, list
 * entries and the requests that a slot sends. The fixture provides character 77, two slots and a
 * small item table; a test then fills the containers through NetData and compares what the queries
 * return. The player's state and the sort orders are global, so the destructor has to clear them
 * for the next test. world.Frame() runs what waits for a frame, such as saving an order or sending
 * a request.
 */
#include "client/model/items/Inventory.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "client/model/character/CharInfo.h"
#include "client/model/character/Stats.h"
#include "client/model/items/Gear.h"
#include "client/model/items/InventoryItem.h"
#include "client/model/items/InventorySort.h"
#include "client/model/items/ItemViews.h"
#include "client/model/items/Items.h"
#include "client/model/presets/Presets.h"
#include "client/requests/TestServer.h"
#include "gamedata/table/TestTables.h"
#include "platform/scene/TestWorld.h"
#include "platform/storage/Folders.h"
#include "platform/storage/StoredSettings.h"
#include "protocol/message_item.h"

using testing::ElementsAre;

namespace {

class InventoryTest : public testing::Test {
protected:
    // Declared first and so destroyed last: what the logout in the destructor saves still finds
    // these folders.
    platform::TemporaryFolders folders;
    platform::TestWorld world;
    gamedata::TestTables tables;

    InventoryTest() {
        // Has to follow the creation of the temporary folders, so that settings held from before
        // don't reach this test.
        platform::StoredSettings::Reload();
        // Items 1 and 2 stack and weigh 10 each; 3 is equipment and weighs 5. Item 4 has a weight
        // in its row, yet the tests expect it to add none and to take no slot.
        tables.Set("Item_Info", R"([
            {"TID": 1, "ItemCategory": 2, "InventoryType": 1, "InventorySortType": 2, "ItemWeight": 10},
            {"TID": 2, "ItemCategory": 2, "InventoryType": 1, "InventorySortType": 2, "ItemWeight": 10},
            {"TID": 3, "ItemCategory": 4, "InventoryType": 1, "InventorySortType": 1, "ItemWeight": 5},
            {"TID": 4, "ItemCategory": 2, "ItemKind": 1003, "ItemWeight": 9}])");
        NetData::GetCharInfo().Cuid = 77;
        SetSlots(2);
    }
    ~InventoryTest() {
        // The logout goes first, because saving an order needs the character's id.
        NetData::InventorySortDataSet::CharLogout();
        NetData::DestroyGameObject();
    }
    void SetSlots(uint32_t count) { NetData::SetCharSlotInvenNormalSlotCount(count); }
    void SetCapacity(int32_t weight) {
        auto total = protocol::New<projectvosk_messages::TotalStat>();
        total->StatType = NetData::eActorTotalStat::TotalWeight;
        total->Stat = weight;
        NetData::SaveChararacterStatInfos({total});
    }
    // The item id is always 3, so pieces differ only in serial and grade.
    void AddEquipment(uint64_t gsn, uint32_t grade = 0) {
        auto item = protocol::New<NetData::EquipmentData>();
        item->Gsn = gsn;
        item->Tid = 3;
        item->EnchantGrade = grade;
        NetData::AddEquipmentData(item);
    }
    static auto Wanted(std::initializer_list<std::pair<uint32_t, uint64_t>> items) {
        std::vector<protocol::Shared<razevazurov_urediv::StackableItemCountInfo>> list;
        for (auto [tid, count] : items) {
            auto& item = protocol::Add(list);
            item.Tid = tid;
            item.Cnt = count;
        }
        return list;
    }
    // Gives the serial, or the item id for a stack. The serials used with it start at 100, so the
    // two can't be confused.
    static std::vector<uint64_t> Order() {
        std::vector<uint64_t> order;
        for (auto& entry : NetData::InventorySortDataSet::GetSortData(eInvenMenuType::Normal))
            order.push_back(entry.gsn ? entry.gsn : entry.tid);
        return order;
    }
};

}  // namespace

TEST_F(InventoryTest, WhatIsToComeMustFitTogether) {
    EXPECT_TRUE(NetData::IsOverWeight(0)) << "nobody knows yet what may be carried";
    SetCapacity(25);
    // The limit itself may be reached: 25 of 25 is not too much, 25.5 is.
    EXPECT_FALSE(NetData::IsOverWeight(25));
    EXPECT_TRUE(NetData::IsOverWeight(25.5));
    EXPECT_TRUE(NetData::CanGetItems(Wanted({{1, 1}, {2, 1}})));
    // 2 x 10 + 10 = 30 is over 25, although 20 and 10 would each fit.
    EXPECT_FALSE(NetData::CanGetItems(Wanted({{1, 2}, {2, 1}}))) << "each alone is light enough";
    // Id 99 has no row in the item table.
    EXPECT_FALSE(NetData::CanGetItems(Wanted({{99, 1}})));
    SetSlots(1);
    // The weight of 20 still fits, but two new stacks need two slots and there is one.
    EXPECT_FALSE(NetData::CanGetItems(Wanted({{1, 1}, {2, 1}})));
    NetData::AddItemData(2, 1, false);
    // Item 2 holds the only slot, so item 1 finds none. More of item 2 joins its stack, and 10 +
    // 10 stays below 25.
    EXPECT_FALSE(NetData::CanGetItems(Wanted({{1, 1}})));
    EXPECT_TRUE(NetData::CanGetItems(Wanted({{2, 1}}))) << "it has its slot already";
}

TEST_F(InventoryTest, StorageCarriesWhatLiesThere) {
    NetData::AddItemData(1, 3, false);
    NetData::AddItemData(4, 1000, false);
    AddEquipment(100);
    // 3 x 10 + 5 = 35, with nothing for the 1000 of item 4. Item 1 and the equipment take both
    // slots.
    EXPECT_EQ(NetData::InventoryWeight(), 35);
    EXPECT_EQ(NetData::GetRemainNormalInvenCount(), 0);
    NetData::EquipmentChangeeItemPosition(100, NetData::eItemPosition::ItemPosition_Storage);
    EXPECT_EQ(NetData::InventoryWeight(), 30);
    // A count of 0 frees the slot of item 1; the equipment in storage takes none.
    NetData::AddItemData(1, 0, false);
    EXPECT_EQ(NetData::GetNormalInvenSlotDataCount(), 0);
}

TEST_F(InventoryTest, LockedAndStoredThingsAreNotSpare) {
    // Serial and grade are the same number here. Below grade 4 are 1, 2 and 3; 1 gets locked and 2
    // goes to storage, which leaves 3.
    for (uint64_t gsn : {1, 2, 3, 4}) AddEquipment(gsn, uint32_t(gsn));
    NetData::SetEquipmentLock(1, true);
    NetData::EquipmentChangeeItemPosition(2, NetData::eItemPosition::ItemPosition_Storage);
    const auto spare = NetData::GetItemByTidNGradeLess(3, 4);
    ASSERT_EQ(spare.size(), 1u);
    EXPECT_EQ(spare[0].gsn, 3u);
    EXPECT_EQ(NetData::GetEquipmentInfoByTidNSameGrade(3, 4).size(), 1u);
}

TEST_F(InventoryTest, NewThingsComeLastUntilThePlayerSorts) {
    AddEquipment(100, 1);
    NetData::AddItemData(1, 3, false);
    // Nothing is stored yet, so this sorts what was added before; only later additions go to the
    // end.
    NetData::InventorySortDataSet::InitInvenSortDataSet();
    EXPECT_THAT(Order(), ElementsAre(100, 1));
    NetData::AddItemData(4, 5, false);
    AddEquipment(200, 7);
    NetData::AddItemData(1, 0, false);
    EXPECT_THAT(Order(), ElementsAre(100, 4, 200));
    // Lets the late phase of the frame write the order.
    world.Frame();

    NetData::InventorySortDataSet::CharLogout();
    // Must load and not sort: a sort would put 4 and 200 ahead of 100, as NewSort does below.
    NetData::InventorySortDataSet::InitInvenSortDataSet();
    EXPECT_THAT(Order(), ElementsAre(100, 4, 200)) << "kept on this machine";
    NetData::InventorySortDataSet::NewSort(eInvenMenuType::Normal);
    EXPECT_THAT(Order(), ElementsAre(4, 200, 100, 1));

    std::vector<InvenSlotData> shown{InvenSlotData(1, 1), InvenSlotData(3, 1, 100), InvenSlotData(3, 1, 300),
                                     InvenSlotData(3, 1, 200)};
    // The order 4, 200, 100, 1 gives places 0 to 3. Serial 200 has place 1, serial 100 place 2 and
    // item 1 place 3; serial 300 has none and goes last.
    SortBy(NetData::InventorySortDataSet::GetSortData(eInvenMenuType::Normal), shown);
    // Adding uint64_t(0) widens the item id, since the vector's element type is deduced and must
    // be the same for all four.
    EXPECT_THAT((std::vector{shown[0].gsn, shown[1].gsn, shown[2].tid + uint64_t(0), shown[3].gsn}),
                ElementsAre(200, 100, 1, 300));
}

TEST_F(InventoryTest, AListEntryCountsOnlyWhatStacks) {
    // Equipment is one thing per entry, so the 5 becomes 1.
    EXPECT_EQ(InvenSlotData(eInvenItemType::Equip, 3, 5).cnt, 1u);
    EXPECT_EQ(InvenSlotData(eInvenItemType::GuildExp, 0, 5).cnt, 5u);
    EXPECT_EQ(InvenSlotData(1, 4).GetTotalWeight(), 40);
    EXPECT_EQ(InvenSlotData(99, 4).item_type, eInvenItemType::None);
    EXPECT_EQ(InvenSlotData(99, 4).tid, 0u);
    // The amount is given in thousandths: 1500 becomes 1.5.
    EXPECT_DOUBLE_EQ(InvenSlotData::Reward(eInvenItemType::ExpPer, 1500, 0).ExpPer, 1.5);
}

TEST_F(InventoryTest, ListsClassAfterClassWithSerialsAsTexts) {
    tables.Set("Item_Info", R"([
        {"TID": 1, "ItemCategory": 2, "InventorySortOrder": 5},
        {"TID": 2, "ItemCategory": 2, "InventorySortOrder": 3},
        {"TID": 3, "ItemCategory": 4, "InventorySortOrder": 1},
        {"TID": 4, "ItemCategory": 2, "InventorySortOrder": 9, "ItemKind": 1001}])");
    for (const uint64_t gsn : {20, 100}) AddEquipment(gsn);
    for (const uint32_t tid : {1, 2, 4}) NetData::AddItemData(tid, 1, false);
    std::vector<uint64_t> order;
    for (const auto& item : NetData::inventory.GetItemsByType())
        order.push_back(item->GetGsn() ? item->GetGsn() : item->GetTid());
    // Item 4 leads through its kind, despite sort order 9; then 2 with order 3 and 1 with order 5.
    // Equipment follows although its order is 1, because each class is sorted by itself.
    EXPECT_THAT(order, ElementsAre(4, 2, 1, 100, 20));
}

TEST_F(InventoryTest, ASlotPutsItsItemOnAndTakesItOff) {
    TestServer server;
    tables.Set("Item_Equip", R"([{"TID": 3, "EquipSlotType": 2}])");
    AddEquipment(100);
    NetData::AddItemData(1, 3, false);
    NetData::AddItemData(2, 0, false);
    // The equipment and item 1; the stack of item 2 is empty and isn't listed.
    EXPECT_EQ(NetData::inventory.GetItemsByType().size(), 2u);
    const auto helmet = NetData::inventory.GetItemByGSN<AttachmentItem>(100);
    // The serial exists, but belongs to an AttachmentItem, which the cast to AccessoryItem filters
    // out.
    EXPECT_EQ(NetData::inventory.GetItemByGSN<AccessoryItem>(100), nullptr);
    helmet->SlotRequest(0, 0);
    world.Frame();
    ASSERT_EQ(server.sent.size(), 1u);
    EXPECT_EQ(server.Last<projectvosk_messages::ReqEquip>().SlotType, helmet->slotType());

    // The test enters the worn item into the preset itself; the same SlotRequest must now send the
    // opposite request.
    auto worn = protocol::New<NetData::PresetData>();
    worn->Gsn = 100;
    worn->SlotType = helmet->slotType();
    NetData::SetEquipPresets({worn});
    world.Play(4);
    helmet->SlotRequest(0, 0);
    world.Frame();
    ASSERT_EQ(server.sent.size(), 2u);
    EXPECT_EQ(server.Last<projectvosk_messages::ReqUnEquip>().Gsn, 100u);
}
