/*
 * Checks the model's change events over simulated frames, then the two keyed record stores. The
 * event test queues kinds and runs frames, collecting in one string what the listeners were told.
 * The record tests keep records under repeated keys and look at which object and which values
 * remain.
 */
#include "client/model/Model.h"

#include <gtest/gtest.h>

#include <string>

#include "client/model/Records.h"
#include "platform/scene/Object.h"
#include "platform/scene/TestWorld.h"
#include "protocol/record_contents.h"
#include "protocol/record_item.h"

using razevazurov_urediv::ItemCollectionInfo;
using razevazurov_urediv::StackableItemInfo;

namespace {

struct Listener : platform::Component {};

protocol::Shared<StackableItemInfo> Item(uint32_t tid, uint64_t count) {
    auto item = protocol::New<StackableItemInfo>();
    item->Tid = tid;
    item->Cnt = count;
    return item;
}

}  // namespace

TEST(Model, TellsEachKindOfChangeOnceAFrameInTheOrderOfTheFirst) {
    platform::TestWorld world;
    auto* listener = platform::Object::Create("view")->Add<Listener>();
    std::string told;
    EventListner::RegisterListner(NetData::GoodsChangeEvent, {listener, [&] {
                                                                  told += "goods ";
                                                                  NetData::TriggerGlobalEvent(GlobalEventType::Guild);
                                                                  throw std::runtime_error("on purpose");
                                                              }});
    EventListner::RegisterListner(NetData::InventoryChangeEvent, {listener, [&] { told += "inventory "; }});
    EventListner::RegisterListner(NetData::GuildChangeEvent, {listener, [&] { told += "guild "; }});
    // Goods is queued once, at its first place. Union has no event in the table, so it takes a
    // place in the queue but tells nobody.
    for (auto kind :
         {GlobalEventType::Goods, GlobalEventType::Union, GlobalEventType::Inventory, GlobalEventType::Goods})
        NetData::TriggerGlobalEvent(kind);
    EXPECT_EQ(told, "");
    // Tell catches what the goods listener throws, so inventory still follows. The Guild kind
    // raised meanwhile lands in the emptied queue and waits for the next frame.
    world.Frame();
    EXPECT_EQ(told, "goods inventory ");
    world.Frame();
    EXPECT_EQ(told, "goods inventory guild ");

    NetData::TriggerGlobalEvent(GlobalEventType::Guild);
    NetData::DestroyGameObject();  // what was queued goes with the model, the listeners stay
    world.Frame();
    EXPECT_EQ(told, "goods inventory guild ");
    NetData::ClearAllHandlers();
    NetData::TriggerGlobalEvent(GlobalEventType::Guild);
    // The kind is queued and flushed as before, but no handler is left to add to the text.
    world.Frame();
    EXPECT_EQ(told, "goods inventory guild ");
}

TEST(Records, AreUpdatedInPlaceAndKeepTheirOrder) {
    Records<&StackableItemInfo::Tid> items;
    EXPECT_TRUE(items.Keep(Item(7, 1)).isNew);
    EXPECT_TRUE(items.Keep(Item(3, 2)).isNew);
    // Points at the record first kept under 7. The second Keep copies its fields into that same
    // object, so the count read through this pointer goes from 1 to 5.
    StackableItemInfo* held = items.Find(7);
    EXPECT_FALSE(items.Keep(Item(7, 5)).isNew);
    EXPECT_EQ(held->Cnt, 5u);
    EXPECT_EQ(items.All()[0].Get(), held);
    // The counts are now 5 and 2, so one record passes.
    EXPECT_EQ(items.CountIf([](auto& item) { return item.Cnt > 2; }), 1);
    EXPECT_TRUE(items.Remove(7));
    EXPECT_EQ(items.Find(7), nullptr);
    EXPECT_EQ(items.Count(), 1);
}

TEST(RecordGroups, TellRecordsApartWithinTheirGroup) {
    RecordGroups<&ItemCollectionInfo::collection_id, &ItemCollectionInfo::slot_id> slots;
    auto slot = [](uint32_t collection, uint32_t id, uint32_t item) {
        auto made = protocol::New<ItemCollectionInfo>();
        made->collection_id = collection;
        made->slot_id = id;
        made->item_id = item;
        return made;
    };
    slots.Keep(slot(1, 1, 100));
    slots.Keep(slot(1, 2, 200));
    slots.Keep(slot(2, 1, 300));
    // Collection 1 already has a slot 2, so its item goes from 200 to 250 and the group stays at
    // two records.
    EXPECT_FALSE(slots.Keep(slot(1, 2, 250)).isNew);
    EXPECT_EQ(slots.Group(1).size(), 2u);
    EXPECT_EQ(slots.Find(1, 2)->item_id, 250u);
    // Slot 2 exists in collection 1 alone; the search does not leave the group asked for.
    EXPECT_EQ(slots.Find(2, 2), nullptr);
    EXPECT_TRUE(slots.Group(9).empty());
}
