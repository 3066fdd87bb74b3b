/*
 * Checks which pieces count as spare and in what order they are handed out. Both tests fill the
 * tables and the player's data first and build SpareItems last, because its constructor copies the
 * pieces as they are at that moment. The first covers locks, presets, positions, grades and
 * stacks, the second the order by strength. Serial numbers identify the pieces in the expected
 * lists.
 */
#include "rules/items/SpareItems.h"

#include <gmock/gmock.h>

#include "client/model/items/Gear.h"
#include "client/model/items/Items.h"
#include "client/model/presets/Presets.h"
#include "client/model/storage/Storage.h"
#include "gamedata/table/TestTables.h"
#include "platform/scene/TestWorld.h"

TEST(SpareItems, AreNeitherLockedNorInAPresetAndTheBagGoesFirst) {
    const platform::TestWorld world;
    gamedata::TestTables tables;
    tables.Set("Item_Info", R"([{"TID": 1, "ItemCategory": 4}, {"TID": 2, "ItemCategory": 2}])");
    // The order gives the position values 0, 1 and 2; the last lies past the storage, so such a
    // piece must be left out.
    enum { Bag, Storage, Elsewhere };
    const auto add = [](uint64_t gsn, uint32_t grade, int position, bool isLocked = false) {
        auto item = protocol::New<NetData::EquipmentData>();
        item->Tid = 1;
        item->Gsn = gsn;
        item->EnchantGrade = grade;
        item->ItemPosition = decltype(item->ItemPosition)(position);
        item->IsLock = isLocked;
        NetData::AddEquipmentData(item);
    };
    // The stored piece is added before the one in the bag, so the expected order can't come from
    // the order of adding.
    add(10, 3, Storage);
    add(11, 3, Bag);
    // Left out for its lock; the next one is kept but has another grade.
    add(12, 3, Bag, true);
    add(13, 4, Bag);
    add(14, 3, Elsewhere);
    add(15, 3, Bag);
    auto worn = protocol::New<NetData::PresetData>();
    // Puts the last piece into a preset, so it must be missing though it is unlocked and in the
    // bag.
    worn->Gsn = 15;
    worn->PresetIndex = 2;
    NetData::AddEquipPreset(worn, false);
    // 10 owned here and 15 in the storage make the 25 expected of Count.
    NetData::AddItemData(2, 10, false);
    auto stored = protocol::New<NetData::StorageData>();
    stored->ItemTid = 2;
    stored->ItemCount = 15;
    NetData::AddlistStorageInfos(stored);

    const SpareItems spare;
    std::vector<uint64_t> serials;
    for (const SpareItems::Piece& piece : spare.Pieces(1, 3)) serials.push_back(piece.gsn);
    // Of six pieces only 11 and 10 pass every filter at grade 3, the one in the bag first.
    EXPECT_THAT(serials, testing::ElementsAre(11, 10));
    EXPECT_EQ(spare.Count(1, 3), 2u);
    EXPECT_EQ(spare.Count(2, 0), 25u);
    NetData::DestroyGameObject();
}

// Each power gives 1 of what the magic option gives 2 of.
TEST(SpareItems, TheWeakestGoFirst) {
    const platform::TestWorld world;
    gamedata::TestTables tables;
    // Option 1 is both the base and the step, so power 9 gives 1 + 8 × 1 = 9 of stat 34.
    tables.Set("Item_Info", R"([{"TID": 1, "ItemCategory": 4}])")
        .Set("Item_Equip", R"([{"TID": 1, "PowerGroup": 5}])")
        .Set("Item_EquipPower",
             R"([{"TID": 1, "PowerGroup": 5, "PowerRange": "1;10", "MinPowerOpt": 1, "AddPowerOpt": 1}])")
        .Set("Common_StatOption", R"([{"TID": 1, "StatType1": 34, "StatType1Value": 1}])")
        .Set("Item_MagicEnchantGroup", R"([{"TID": 9, "StatType": 34, "StatValue": 2}])")
        .Set("CombatPowerPoint", R"([{"TID": 1, "StatType": 34, "StatReferenceValue": 10, "CombatPowerPoint": 5}])");
    const auto add = [](uint64_t gsn, uint32_t power, uint32_t magic = 0) {
        auto item = protocol::New<NetData::EquipmentData>();
        item->Tid = 1;
        item->Gsn = gsn;
        item->PowerId = power;
        item->MagicOpitonId1 = magic;
        NetData::AddEquipmentData(item);
    };
    add(10, 9);
    add(11, 3);
    add(12, 2);
    // The same power as the piece before, but the magic option lifts it from 2 to 4, past the two
    // with 3.
    add(13, 2, 9);
    add(14, 3);
    const SpareItems spare;
    std::vector<uint64_t> serials;
    for (const SpareItems::Piece& piece : spare.Pieces(1, 0)) serials.push_back(piece.gsn);
    // The stat values behind this are 2, 3, 3, 4 and 9. Pieces 11 and 14 tie in everything, so the
    // stable sort leaves them as they were added. Sorting by power id alone would put 13 ahead of
    // 11.
    EXPECT_THAT(serials, testing::ElementsAre(12, 11, 14, 13, 10));
    NetData::DestroyGameObject();
}
