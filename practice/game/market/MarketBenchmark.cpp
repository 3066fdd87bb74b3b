/*
 * Builds a market of made-up goods inside a running practice game and times a change of tab
 * together with the frame that follows it. The item table is replaced before the panel opens, so
 * the panel finds the new rows. The list must have filled once before the timed loop starts; if a
 * step of the preparation fails, the run is skipped with a message instead of giving a time.
 */
#include <benchmark/benchmark.h>

#include "features/market/UIExchangePanel.h"
#include "gamedata/table/JsonTable.h"
#include "gamedata/table/TableSlot.h"
#include "platform/base/Log.h"
#include "practice/TestPractice.h"
#include "practice/game/Giving.h"
#include "ui/doors/Market.h"
#include "ui/panel/UIMgr.h"

// From a press on "All" until 1,000 things stand in the list, with the trade server's answer at hand. Goal: 16 ms.
static void ListTheMarket(benchmark::State& state) {
    platform::Log::SetLevel(platform::LogLevel::Off);
    TestPractice practice;
    if (!practice.GoToTown()) return state.SkipWithError("the village isn't reached");
    practice::GiveExp(*practice.server->game.Players().front(), 12'000);  // to level 8, where it opens
    practice.Until([n = 0]() mutable { return ++n > 200; });
    // The first row brings the opening bracket, so the thousand others can each start with a
    // comma; the closing one is added for ReadJson.
    std::string rows = R"([{"TID": 1})";
    for (uint32_t at = 0; at < 1000; ++at)
        rows += R"(, {"TID": )" + std::to_string(700'000 + at) +
                R"(, "ItemCategory": 2, "ItemKind": 2201, "Icon": "Potion_Hp_Large", "InventoryType": 1,
                   "ItemName": "Item_Name_220101"})";
    gamedata::TableSlot& items = *gamedata::FindTable("Item_Info");
    items.Install(items.Prepare(gamedata::ReadJson(items.schema, rows + "]")));
    UIExchangePanel* panel = UIMgr::OpenPanel<UIExchangePanel>(0u);
    if (!panel) return state.SkipWithError("it doesn't open");
    auto& list = panel->purchaseTap.itemList;
    const auto choose = [&](int tab) { panel->purchaseTap.purchaseItemTypeTab.SetTabSelectByIdx(tab); };
    choose(1);
    if (!practice.Until([&] { return list.Rows().size() > 0; })) return state.SkipWithError("nothing is offered");
    for (auto _ : state) {
        // Going back to tab 0 and drawing it stays off the clock.
        state.PauseTiming();
        choose(0);
        practice.world.Frame(1. / 60);
        state.ResumeTiming();
        choose(1);
        practice.world.Frame(1. / 60);
    }
}
BENCHMARK(ListTheMarket)->Unit(benchmark::kMillisecond);
