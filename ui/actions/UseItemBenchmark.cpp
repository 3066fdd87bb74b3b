/*
 * Measures how long OnTryUseStackItem takes when it accepts the item, with twenty calls in each
 * pass. Tables, character and ports are filled with just enough data for item 5 to get through the
 * checks.
 */
#include <benchmark/benchmark.h>

#include "client/model/Model.h"
#include "client/model/character/CharInfo.h"
#include "client/model/items/Items.h"
#include "client/requests/Ports.h"
#include "gamedata/table/TestTables.h"
#include "platform/base/TestBind.h"
#include "platform/scene/TestWorld.h"
#include "ui/actions/UseItem.h"

// What the HUD asks in each frame in which it uses things by itself.
static void ChecksOfTwentyQuickSlots(benchmark::State& state) {
    platform::TestWorld world;
    gamedata::TestTables tables;
    tables.Set("Character", R"([{"TID": 1, "ClassType": 1}])")
        .Set("Level", R"([{"TID": 1, "Level": 1}])")
        .Set("Item_Info", R"([{"TID": 5, "ItemCategory": 2, "UseClass": 1}])")
        .Set("Item_Normal",
             R"([{"TID": 5, "ItemFunctionType": 3100, "ItemUseActionType": 1, "TendencyLimited": "-1;1"}])");
    NetData::GetCharInfo().CharacterTid = 1;
    NetData::AddItemData(5, 1, false);
    platform::TestBinds binds;
    // These two answers satisfy InWorld; without them each call would end at the first check.
    binds.Answer(ports::IsInGameActive, [] { return true; });
    binds.Answer(ports::GetMainPlayer, [] { return ports::MainPlayer{.isUsable = true, .actorId = 1}; });
    uint64_t target = 0;
    // A refusal returns early and would give a time that is too good, so the path is tried once
    // before the clock runs.
    if (UILogic::OnTryUseStackItem(5, target, true).IsRefused()) state.SkipWithError("it can't be used");
    // The reported time is for twenty checks: 40 microseconds mean 2 for each.
    for (auto _ : state)
        for (int slot = 0; slot < 20; ++slot) benchmark::DoNotOptimize(UILogic::OnTryUseStackItem(5, target, true));
    NetData::DestroyGameObject();
}
BENCHMARK(ChecksOfTwentyQuickSlots)->Unit(benchmark::kMicrosecond);
