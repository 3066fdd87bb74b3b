/*
 * Tests the item model by what its calls return and by the badge events they cause. The fixture
 * sets up a small item table and registers listeners that write each event into one string, such
 * as "item+100 " for an added item. A test makes its calls and compares the text from Told, so the
 * order and number of events are checked as well.
 */
#include "client/model/items/Items.h"

#include <gtest/gtest.h>

#include "client/model/items/Gear.h"
#include "client/model/items/ItemEvents.h"
#include "gamedata/table/TestTables.h"
#include "platform/scene/Object.h"
#include "platform/scene/TestWorld.h"

using enum eRedDotContentsUpdateType;

namespace {

// Does nothing itself; it is the component the listeners are registered with.
struct Listener : platform::Component {};

class ItemsTest : public testing::Test {
protected:
    platform::TestWorld world;
    gamedata::TestTables tables;
    Listener* listener = platform::Object::Create("badges")->Add<Listener>();
    std::string told;

    ItemsTest() {
        // Items 100 and 101 share a kind but not a group, and only 100 can be locked. Item 300 is
        // a piece, so it tells the piece event, and item 5 serves as the CP currency.
        tables.Set("Item_Info", R"([{"TID": 5, "ItemKind": 1003, "ItemGroup": 1, "InventoryType": 0},
            {"TID": 100, "ItemKind": 7, "ItemGroup": 1, "InventoryType": 1, "UseLockType": true},
            {"TID": 101, "ItemKind": 7, "ItemGroup": 2, "InventoryType": 1},
            {"TID": 300, "ItemKind": 9, "ItemGroup": 2, "InventoryType": 3}])");
        Hear(events::ItemUpdateByRedDot, "item");
        Hear(events::PieceItemUpdateByRedDot, "piece");
        Hear(events::EquipmentUpdateByRedDot, "worn");
        Hear(events::RuneUpdateByRedDot, "rune");
        EventListner::RegisterListner(events::PositionChangeByReddot,
                                      {listener, [this](auto change, auto, auto id) { Note("moved", change, id); }});
    }
    // Runs while the world and tables still exist, since members are destroyed after this body.
    ~ItemsTest() { NetData::DestroyGameObject(); }

    void Note(const char* what, eRedDotContentsUpdateType change, uint64_t id) {
        // The change picks its sign by number, so Add, Update and Delete have to stay 0, 1 and 2.
        told += std::string(what) + "+=-"[int(change)] + std::to_string(id) + " ";
    }
    void Hear(const events::BadgeChange& event, const char* what) {
        EventListner::RegisterListner(event, {listener, [=, this](auto change, auto id) { Note(what, change, id); }});
    }
    // These events carry one more argument, which the log leaves out.
    void Hear(const events::BadgeChangeOf& event, const char* what) {
        EventListner::RegisterListner(event,
                                      {listener, [=, this](auto change, auto id, auto) { Note(what, change, id); }});
    }
    // Empties the log, so each check sees only what happened since the last one.
    std::string Told() { return std::exchange(told, {}); }
};

}  // namespace

TEST_F(ItemsTest, TheLedgerAnswersWhatReallyCameOrWent) {
    EXPECT_EQ(NetData::AddItemData(100, 5, false), 5);
    EXPECT_EQ(NetData::AddItemData(100, 3, true), 3);
    EXPECT_EQ(NetData::GetStackableItemCount(100), 8u);
    EXPECT_EQ(NetData::AddItemData(100, 2, false), -6);
    EXPECT_EQ(NetData::SubtractItemData(100, 7), -2);
    // Nothing is left to take, so this call adds no event to the log checked below.
    EXPECT_EQ(NetData::SubtractItemData(100, 7), 0);
    EXPECT_EQ(NetData::GetItemData(100)->Cnt, 0u);
    EXPECT_EQ(NetData::AddItemData(999, 1, true), 0);  // not in the tables
    EXPECT_EQ(NetData::GetItemData(999), nullptr);
    EXPECT_EQ(Told(), "item+100 item=100 item=100 item-100 ");

    NetData::AddItemData(300, 1, false);
    NetData::AddItemData(300, 0, false);
    EXPECT_EQ(Told(), "piece+300 piece-300 ");
}

TEST_F(ItemsTest, CountsOfAKindAndAGroupFollowTheItems) {
    NetData::AddItemData(100, 5, false);
    NetData::AddItemData(101, 2, false);
    // Sets the total to 4 instead of adding to the 2, so kind 7 has 5 + 4 = 9 and group 2 has 4.
    NetData::StorageToInvenAddItemData(101, 4);
    EXPECT_EQ(NetData::GetItemTotalCountByItemKind(7), 9u);
    EXPECT_EQ(NetData::GetItemTotalCountByItemGroup(2), 4u);
    EXPECT_EQ(NetData::GetItemTotalCountByItemGroup(8), 0u);
    NetData::AddItemData(5, 70, false);
    EXPECT_TRUE(GoodsInfo::HasCountCp(70));
    EXPECT_FALSE(GoodsInfo::HasCountCp(71));
}

TEST_F(ItemsTest, AMoveOutOfStorageCountsAsNewOnlyWhereNothingWas) {
    // Leaves a record without a count; the event it tells is thrown away by the next line.
    NetData::AddItemData(100, 0, false);
    Told();
    NetData::StorageToInvenAddItemData(100, 3);
    NetData::StorageToInvenAddItemData(100, 4);
    NetData::StorageToInvenAddItemData(101, 1);
    // From 0 to 3 item 100 both moves and is added, from 3 to 4 it only moves, and item 101, which
    // had no record, is only added.
    EXPECT_EQ(Told(), "moved+100 item+100 moved+100 item+101 ");
}

TEST_F(ItemsTest, ALockCountsOnlyWhereTheItemCanBeLocked) {
    for (uint32_t tid : {100, 101}) NetData::AddItemData(tid, 1, false, true);
    EXPECT_TRUE(NetData::IsLockCheck(*NetData::GetItemData(100)));
    EXPECT_FALSE(NetData::IsLockCheck(*NetData::GetItemData(101)));
}

TEST_F(ItemsTest, WornThingsTellWhereTheyWent) {
    auto sword = protocol::New<NetData::EquipmentData>();
    sword->Gsn = 7;
    // Kept silently, so the same serial added again below tells an update and not an addition.
    NetData::AddEquipmentData(sword, false);
    EXPECT_EQ(Told(), "");
    NetData::AddEquipmentData(sword);
    NetData::EquipmentChangeeItemPosition(7, NetData::eItemPosition::ItemPosition_Storage);
    NetData::EquipmentChangeeItemPosition(7, NetData::eItemPosition::ItemPosition_Inventory);
    NetData::DeleteEquipmentInfo(7);
    // The serial is already gone, so the second delete tells nothing.
    NetData::DeleteEquipmentInfo(7);
    EXPECT_EQ(Told(), "worn=7 moved-7 moved+7 worn-7 ");

    auto rune = protocol::New<NetData::RuneInfoData>();
    // Too large for a signed 32-bit number, so a serial narrowed that way would show in the log.
    rune->Gsn = 4000000000;
    NetData::AddRuneInfoData(rune);
    EXPECT_EQ(Told(), "rune+4000000000 ");
    // Has the same lower 32 bits as the rune's serial, and would find it if lookups dropped the
    // upper half.
    EXPECT_EQ(NetData::GetRuneInfo(4000000000 + (uint64_t(1) << 32)), nullptr);
}

TEST_F(ItemsTest, AListenersErrorLosesNothing) {
    EventListner::RegisterListner(events::ItemUpdate,
                                  {listener, [](uint32_t) { throw std::runtime_error("on purpose"); }});
    EXPECT_EQ(NetData::AddItemData(100, 5, false), 5);
    // The first call's listener has thrown by now; later changes must still be counted.
    EXPECT_EQ(NetData::AddItemData(101, 5, false), 5);
}
