/*
 * Times how long it takes to value a thousand owned pieces of equipment, one lookup by Gsn after
 * another. The game tables and the owned items are set up once, before the timed loop, so only the
 * valuing is measured. The items live in state shared through NetData, which is why they are torn
 * down at the end.
 */
#include <benchmark/benchmark.h>

#include "client/model/Model.h"
#include "client/model/items/Gear.h"
#include "gamedata/table/TestTables.h"
#include "platform/scene/TestWorld.h"
#include "rules/items/CombatPower.h"

// As many as a full bag and storage hold.
static void PowerOfAThousandItems(benchmark::State& state) {
    platform::TestWorld world;
    gamedata::TestTables tables;
    // The rows hang together by their numbers: the item's Tid 1 finds the info and equip rows,
    // PowerGroup 5 leads on to the power row, and SetEquipInfo 7 names the set group.
    tables.Set("Item_Info", R"([{"TID": 1, "ItemCategory": 4}])")
        .Set("Item_Equip", R"([{"TID": 1, "PowerGroup": 5, "SetEquipInfo": 7}])")
        .Set("Item_EquipPower", R"([{"TID": 1, "PowerGroup": 5, "PowerRange": "1;10", "MinPowerOpt": 1, "AddPowerOpt": 2,
            "AddEnchantOptApplyMinStep": "1;11", "AddEnchantOptOption": "1;2"}])")
        .Set("Common_StatOption", R"([
            {"TID": 1, "WeaponAttackKind": 1, "WeaponAttackMin": 10, "WeaponAttackMax": 14, "StatType1": 28,
             "StatType1Value": 5, "StatType2": 34, "StatType2Value": 2, "StatType3": 36, "StatType3Value": 2},
            {"TID": 2, "WeaponAttackKind": 1, "WeaponAttackMin": 1, "StatType1": 28, "StatType1Value": 3}])")
        .Set("CombatPowerPoint", R"([{"TID": 1, "StatType": 6, "StatReferenceValue": 1, "CombatPowerPoint": 2},
            {"TID": 2, "StatType": 7, "StatReferenceValue": 1, "CombatPowerPoint": 1},
            {"TID": 3, "StatType": 28, "StatReferenceValue": 3, "CombatPowerPoint": 1},
            {"TID": 4, "StatType": 34, "StatReferenceValue": 7, "CombatPowerPoint": 3},
            {"TID": 5, "StatType": 36, "StatReferenceValue": 11, "CombatPowerPoint": 3}])")
        .Set("Item_EquipSet", R"([{"TID": 1, "SetGroup": 7, "SetConditonCount": 3, "CombatPowerPoint": 10}])")
        .Set("Item_MagicEnchantGroup", R"([{"TID": 9, "StatType": 34, "StatValue": 4}])");
    for (uint64_t gsn = 1; gsn <= 1000; ++gsn) {
        auto item = protocol::New<NetData::EquipmentData>();
        item->Gsn = gsn;
        item->Tid = 1;
        item->PowerId = 5;
        // Grade 15 lies above both numbers in AddEnchantOptApplyMinStep, 1 and 11.
        item->EnchantGrade = 15;
        item->MagicOpitonId1 = item->MagicOpitonId2 = 9;
        NetData::AddEquipmentData(item);
    }
    // One iteration values all thousand items, so a reported 1 ms means about 1 µs for each.
    for (auto _ : state)
        for (uint64_t gsn = 1; gsn <= 1000; ++gsn)
            benchmark::DoNotOptimize(
                ItemHelper::GetItemCombatPower(projectvosk_enum::eItemCategory::ItemCategory_Equip, gsn));
    NetData::DestroyGameObject();
}
BENCHMARK(PowerOfAThousandItems)->Unit(benchmark::kMillisecond);
