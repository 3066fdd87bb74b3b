/*
 * Fills a bag with gear, stacks and a unique item and checks which of them each sort type shows,
 * and in what order.
 */
#include "rules/items/BagItems.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "client/model/items/Gear.h"
#include "client/model/items/Items.h"
#include "gamedata/table/TestTables.h"
#include "platform/scene/TestWorld.h"

using testing::ElementsAre;

TEST(BagItems, StandWhereTheyAreLookedFor) {
    const platform::TestWorld world;
    gamedata::TestTables tables;
    // Item 5 has InventoryType 0 and lies in no menu. Item 4 claims sort type 2, but its category
    // marks it as unique.
    tables.Set("Item_Info", R"([
        {"TID": 1, "ItemCategory": 4, "InventoryType": 1, "InventorySortType": 1},
        {"TID": 2, "ItemCategory": 2, "InventoryType": 1, "InventorySortType": 2},
        {"TID": 3, "ItemCategory": 2, "InventoryType": 1, "InventorySortType": 3},
        {"TID": 4, "ItemCategory": 3, "InventoryType": 1, "InventorySortType": 2},
        {"TID": 5, "ItemCategory": 1, "InventoryType": 0, "InventorySortType": 2}])");
    auto sword = protocol::New<NetData::EquipmentData>();
    sword->Tid = 1;
    sword->Gsn = 10;
    NetData::AddEquipmentData(sword);
    // Item 5 is owned like the other stacks, so only its row can keep it out of the lists.
    for (const uint32_t tid : {2u, 3u, 5u}) NetData::AddItemData(tid, 7, false);
    auto heirloom = protocol::New<NetData::UniqueItemData>();
    heirloom->Tid = 4;
    heirloom->Gsn = 40;
    NetData::AddUniqueItemInfo(heirloom);

    const auto shown = [](uint8_t sortType) {
        std::vector<uint32_t> tids;
        for (const InvenSlotData& item : ItemHelper::GetBagItems({.sortType = sortType})) tids.push_back(item.tid);
        return tids;
    };
    // Sort type 0 shows all that lie in the normal menu.
    EXPECT_THAT(shown(0), ElementsAre(1, 2, 3, 4));
    EXPECT_THAT(shown(1), ElementsAre(1));
    EXPECT_THAT(shown(2), ElementsAre(2));
    // Item 4 stands with the others here in spite of its row, and is missing from type 2 above.
    EXPECT_THAT(shown(3), ElementsAre(3, 4));
    NetData::DestroyGameObject();
}
