/*
 * Times Crafting::PossibleRecipes on made-up tables and gear. The tables and the pieces are set up
 * before the loop, so only the search itself is measured.
 */
#include <benchmark/benchmark.h>

#include "client/model/items/Gear.h"
#include "client/model/items/Items.h"
#include "features/crafting/CraftingRules.h"
#include "gamedata/lookups/PlayerPorts.h"
#include "gamedata/table/TestTables.h"
#include "platform/base/TestBind.h"
#include "platform/scene/TestWorld.h"
#include "platform/text/Format.h"

namespace {

// Builds a JSON array of rows numbered from 1. The columns may use {0} for the number, {1} for a
// value from 1 to 50 and {2} for one that changes with every third row: row 50 gives 50, 1 and 17.
std::string Rows(uint32_t count, std::string_view columns) {
    std::string rows;
    for (uint32_t i = 1; i <= count; ++i)
        rows += (i > 1 ? ",{" : "{") + platform::Format(columns, i, i % 50 + 1, i / 3 + 1) + "}";
    return "[" + rows + "]";
}

// What each thing that is picked up asks for anew: the dots of 500 recipes, with 2,000 pieces of gear. Goal: 1 ms.
void DotsOf500Recipes(benchmark::State& state) {
    platform::TestWorld world;
    gamedata::TestTables tables;
    tables.Set("Item_Info", Rows(50, R"("TID": {0}, "ItemCategory": 4)"))
        .Set("Item_Equip", Rows(50, R"("TID": {0}, "PowerGroup": 5)"))
        .Set("Item_EquipPower",
             R"([{"TID": 1, "PowerGroup": 5, "PowerRange": "1;10", "MinPowerOpt": 1, "AddPowerOpt": 1}])")
        .Set("Common_StatOption", R"([{"TID": 1, "StatType1": 34, "StatType1Value": 1}])")
        .Set("CombatPowerPoint", R"([{"TID": 1, "StatType": 34, "StatReferenceValue": 10, "CombatPowerPoint": 5}])")
        .Set("ServerApplyGroup", R"([{"TID": 1, "ServerApplyGroup": 1, "ServerId": 1}])")
        .Set("MakeItem_Material",
             Rows(1500, R"("TID": {0}, "MaterialItemID": {1}, "NeedCount": 1, "ConditionEnchant": 3,
                                                "SubstitutionMaterial": {2}, "MaterialType": 2)"))
        .Set("MakeItem_Info", Rows(500, R"("TID": {0}, "ConditioMaterialGroup": "{0};{1};7", "ServerApplyGroup": 1,
                                           "EndDate": "1970-01-01 00:00:00")"));
    // Each of the 50 items gets 40 pieces, eight of each grade from 0 to 4, so 16 of them are at
    // the materials' grade of 3 or above.
    for (uint64_t gsn = 1; gsn <= 2000; ++gsn) {
        auto item = protocol::New<NetData::EquipmentData>();
        item->Gsn = gsn;
        item->Tid = uint32_t(gsn % 50) + 1;
        item->EnchantGrade = uint32_t(gsn / 50 % 5);
        item->PowerId = uint32_t(gsn % 10) + 1;
        NetData::AddEquipmentData(item);
    }
    // The same number as the ServerId of group 1, which the recipes name.
    const platform::TestBind server{ports::LastLoginServerID, [] { return 1; }};
    size_t found = 0;
    for (auto _ : state) found = Crafting::PossibleRecipes().size();
    // Shows a run that was quick only because nothing was possible.
    state.counters["found"] = double(found);
    // The pieces were added to NetData, not to a local, so they have to be cleared here.
    NetData::DestroyGameObject();
}
BENCHMARK(DotsOf500Recipes)->Unit(benchmark::kMillisecond);

}  // namespace
