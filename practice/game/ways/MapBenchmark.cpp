/*
 * Measures two costs of the maps: telling of many moved markers, and opening the world map again.
 * Both benchmarks build a Village, a practice game that has reached the town, and stop with an
 * error if it or their panel isn't there. Preparation stays outside the measured time.
 */
#include <benchmark/benchmark.h>

#include "client/requests/Ports.h"
#include "platform/base/Log.h"
#include "platform/draw/DrawList.h"
#include "platform/ui/Screen.h"
#include "practice/TestPractice.h"
#include "ui/panel/UIMgr.h"
#include "ui/panel/Walker.h"
#include "views/map/UIMinimapPanel.h"
#include "views/map/UIWorldMapPanel.h"
#include "world/map/MapMarks.h"

namespace {

// A constructor can't report failure to the benchmark, so it leaves the outcome in isThere, which
// has to be checked before anything is measured.
struct Village {
    Village() {
        platform::Log::SetLevel(platform::LogLevel::Off);
        isThere = practice.GoToTown() && practice.Until([] { return ports::GetMainPlayer().isUsable; });
    }
    TestPractice practice;
    Walker walker;
    bool isThere = false;
};

// Everyone around has moved: at most 0.1 ms, twenty times a second.
void BM_MinimapWithMarkers(benchmark::State& state) {
    Village village;
    const auto minimap = UIMgr::GetPanel<UIMinimapPanel>();
    if (!village.isThere || !minimap) return state.SkipWithError("there is no minimap");
    const platform::Vector3 centre = ports::GetMainPlayer().position;
    std::vector<Record_MiniMapInfo> marks;
    // The marks stand in rows of 25, one unit apart: number 27 is 2 along x and 1 along z.
    for (int i = 0; i < state.range(0); ++i)
        marks.push_back({.UniqueKey = 1'000'000u + i,
                         .type = eMinimapObjectType::NormalParty,
                         .Position = centre + platform::Vector3{float(i % 25), 0, float(i / 25)},
                         .isView = true});
    for (const Record_MiniMapInfo& mark : marks) CharacterMgr::AddMapDic(mark);
    // One iteration moves all the marks, so the time reported is that of 500 events, not of one.
    for (auto _ : state)
        for (Record_MiniMapInfo& mark : marks) {
            mark.Position.x += 0.1f;
            Tell(events::ActorMove, mark);
        }
    for (const Record_MiniMapInfo& mark : marks) CharacterMgr::RemoveMapDic(mark.UniqueKey);
}
BENCHMARK(BM_MinimapWithMarkers)->Arg(500)->Unit(benchmark::kMicrosecond);

// With its first frame and picture: at most 16 ms.
void BM_SecondOpeningOfTheWorldMap(benchmark::State& state) {
    Village village;
    if (!village.isThere) return state.SkipWithError("the village isn't reached");
    const auto open = [&] {
        UIMgr::OpenPanel<UIWorldMapPanel>(0u);
        village.practice.world.Frame(1. / 60);
        // The number of indices drawn shows beside the time how much the frame really had to draw.
        state.counters["indices"] = double(ui::Screen::Main()->Draw().indices.size());
    };
    const auto close = [&] {
        UIMgr::Close<UIWorldMapPanel>();
        village.practice.world.Play(0.1, 0.05);
    };
    // The first opening, with whatever it loads, is over before the loop starts.
    open();
    village.practice.world.Play(1, 0.05);
    if (!UIMgr::isOpenPanel<UIWorldMapPanel>()) return state.SkipWithError("the map doesn't open");
    close();
    for (auto _ : state) {
        open();
        // Closing and the moment played after it must not count as opening.
        state.PauseTiming();
        close();
        state.ResumeTiming();
    }
}
BENCHMARK(BM_SecondOpeningOfTheWorldMap)->Unit(benchmark::kMillisecond);

}  // namespace
