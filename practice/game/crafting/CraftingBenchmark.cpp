/*
 * Measures how long the crafting window takes to open and draw one frame when the character
 * carries much gear. The setup gives items on the practice server and hands the result to the
 * client by hand, and a step that fails ends the run with an error instead of a misleading time.
 */
#include <benchmark/benchmark.h>

#include "client/model/character/CharInfo.h"
#include "platform/base/Log.h"
#include "practice/TestPractice.h"
#include "practice/game/Giving.h"
#include "rules/items/Gains.h"
#include "ui/doors/Crafting.h"
#include "ui/panel/UIMgr.h"

// With 2,000 pieces of gear. Goal: 50 ms.
static void OpenCrafting(benchmark::State& state) {
    platform::Log::SetLevel(platform::LogLevel::Off);
    TestPractice practice;
    if (!practice.GoToTown()) return state.SkipWithError("the village isn't reached");
    Character& mine = *practice.server->accounts.Find(1001)->characters.at(0);
    practice::GiveExp(*practice.server->game.Players().at(0), 2'500);
    protocol::Shared<practice::ResultGetItem> got(new practice::ResultGetItem);
    practice::GiveItem({*practice.server, mine}, 101001, 2000, *got, 3);
    // GiveItem changes only the server's side here; this tells the client of the same items.
    RecvHandler::AddResultItems(got);
    if (!practice.Until([] { return NetData::GetCharInfoCurrentLevel() >= 3; }))
        return state.SkipWithError("the level doesn't rise");
    for (auto _ : state) {
        UIMgr::OpenPanel<UIMakingPanel>();
        practice.world.Frame(1. / 60);
        // Checking, closing and the frame after it stay out of the measured time.
        state.PauseTiming();
        if (!UIMgr::isOpenPanel<UIMakingPanel>()) return state.SkipWithError("it doesn't open");
        UIMgr::Close<UIMakingPanel>();
        practice.world.Frame(1. / 60);
        state.ResumeTiming();
    }
}
BENCHMARK(OpenCrafting)->Unit(benchmark::kMillisecond);
