/*
 * Measures what a bag of 5000 swords costs: opening its panel, and a single frame while it stays
 * open. Collector brings the player to town, gives him the swords on the server's side and hands
 * the result to the client's receiver. Both benchmarks then drive the practice world frame by
 * frame, and give up with an error if the town wasn't reached.
 */
#include <benchmark/benchmark.h>

#include "client/model/items/Gear.h"
#include "client/model/items/Items.h"
#include "features/inventory/bag/InventoryPanelNew.h"
#include "platform/base/Log.h"
#include "practice/TestPractice.h"
#include "practice/game/Giving.h"
#include "rules/items/Gains.h"
#include "ui/panel/UIMgr.h"

namespace {

constexpr uint32_t kSword = 101001, kPotion = 220101;

// In the village, with very much to carry.
struct Collector {
    Collector() {
        platform::Log::SetLevel(platform::LogLevel::Off);
        isReady = practice.GoToTown();
        if (!isReady) return;
        Character& mine = *practice.server->accounts.Find(1001)->characters.at(0);
        protocol::Shared<practice::ResultGetItem> got(new practice::ResultGetItem);
        practice::GiveItem({*practice.server, mine}, kSword, 5000, *got);
        RecvHandler::AddResultItems(got);
        Frame();
    }
    void Frame() { practice.world.Frame(1. / 60); }
    TestPractice practice;
    bool isReady;
};

void OpenABagOf5000(benchmark::State& state) {
    Collector collector;
    if (!collector.isReady) return state.SkipWithError("the village isn't reached");
    for (auto _ : state) {
        UIMgr::OpenPanel<InventoryPanelNew>();
        collector.Frame();
        // Checking and closing don't count. The panel has to be closed again, and a frame run, so
        // that the next round really opens it.
        state.PauseTiming();
        if (UIMgr::GetPanel<InventoryPanelNew>()->GetCurrentInven().size() < 5000)
            state.SkipWithError("things are missing");
        UIMgr::Close<InventoryPanelNew>();
        collector.Frame();
        state.ResumeTiming();
    }
}
BENCHMARK(OpenABagOf5000)->Unit(benchmark::kMillisecond);

// A frame with the bag open, alone and with something that comes: the difference is what that costs.
void FrameOfABagOf5000(benchmark::State& state) {
    Collector collector;
    if (!collector.isReady) return state.SkipWithError("the village isn't reached");
    UIMgr::OpenPanel<InventoryPanelNew>();
    // Played before the loop, so that the work of opening doesn't get into the measured frames.
    collector.practice.world.Play(1);
    for (auto _ : state) {
        if (state.range(0)) NetData::AddItemData(kPotion, 1, true);
        collector.Frame();
    }
}
BENCHMARK(FrameOfABagOf5000)->ArgName("pickup")->Arg(0)->Arg(1)->Unit(benchmark::kMillisecond);

}  // namespace
