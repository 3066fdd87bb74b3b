/*
 * Measures one frame after a hundred pieces of equipment were added to a bag of five thousand.
 * Filling the bag, adding and removing are kept out of the timing, and each round leaves the bag
 * as it found it.
 */
#include <benchmark/benchmark.h>

#include "client/model/Model.h"
#include "client/model/character/CharInfo.h"
#include "client/model/items/Gear.h"
#include "client/reddot/ReddotMgr.h"
#include "gamedata/table/TestTables.h"
#include "hud/alarms/GearProposals.h"
#include "hud/tips/TipRegister.h"
#include "platform/scene/TestWorld.h"

// The frame in which a hundred things come at once into a bag of thousands.
static void AHundredHelmetsAtOnce(benchmark::State& state) {
    platform::TestWorld world;
    gamedata::TestTables tables;
    tables.Set("Character", R"([{"TID": 1, "ClassType": 1}])")
        .Set("Item_Info", R"([{"TID": 5, "ItemCategory": 4, "UseClass": 1}])")
        .Set("Item_Equip", R"([{"TID": 5, "EquipSlotType": 2, "PowerGroup": 5}])")
        .Set("Item_EquipPower", R"([{"TID": 5, "PowerRange": "1;9", "PowerGroup": 5, "MinPowerOpt": 5}])")
        .Set("Common_StatOption", R"([{"TID": 5, "StatType1": 34, "StatType1Value": 5}])")
        .Set("CombatPowerPoint", R"([{"TID": 1, "StatType": 34, "StatReferenceValue": 1, "CombatPowerPoint": 1}])");
    NetData::GetCharInfo().CharacterTid = 1;
    uint64_t serial = 0;
    const auto add = [&] {
        auto item = protocol::New<NetData::EquipmentData>();
        item->Tid = 5;
        item->Gsn = ++serial;
        item->PowerId = 1;
        NetData::AddEquipmentData(item);
    };
    while (serial < 5000) add();
    // Until this has run GearProposals ignores gains, and its work would be missing from the
    // measured frame.
    GearProposals::instance()->Learn();
    TipRegister::instance();
    ReddotMgr::StartCachingData();
    world.Frame();
    for (auto _ : state) {
        state.PauseTiming();
        for (int i = 0; i < 100; ++i) add();
        state.ResumeTiming();
        world.Frame();
        state.PauseTiming();
        // Removes just the hundred added above, so the bag is back at 5000. The serials go on,
        // 5001 to 5100 and then 5101 to 5200, so no round meets a thing that was seen before.
        for (int i = 0; i < 100; ++i) NetData::DeleteEquipmentInfo(serial - uint64_t(i));
        world.Frame();
        // The next round begins by pausing, so the timer has to be running again here.
        state.ResumeTiming();
    }
    ReddotMgr::Drop();
    GearProposals::Drop();
    TipRegister::Drop();
    NetData::DestroyGameObject();
}
BENCHMARK(AHundredHelmetsAtOnce)->Unit(benchmark::kMicrosecond);
