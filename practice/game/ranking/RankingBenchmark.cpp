/*
 * Measures how long the ranking panel takes to open and draw its first frame with a long list. A
 * practice server supplies a real ranking first, whose lines are then multiplied on the client.
 */
#include <benchmark/benchmark.h>

#include "client/model/character/CharInfo.h"
#include "client/model/pvp/Rankings.h"
#include "platform/base/Log.h"
#include "practice/TestPractice.h"
#include "practice/game/Giving.h"
#include "practice/game/ranking/Ranked.h"
#include "ui/doors/Ranking.h"
#include "ui/panel/UIMgr.h"

// With 1,000 lines. Goal: 16 ms.
static void OpenRanking(benchmark::State& state) {
    platform::Log::SetLevel(platform::LogLevel::Off);
    TestPractice practice;
    if (!practice.GoToTown()) return state.SkipWithError("the village isn't reached");
    practice::GiveExp(*practice.server->game.Players().at(0), 25'000);
    if (!practice.Until([] { return NetData::GetCharInfoCurrentLevel() >= 4; }))
        return state.SkipWithError("the level doesn't rise");
    const auto type = projectvosk_enum::eRankingType::RankingType_Character_Overall;
    UIMgr::OpenPanel<UIRankingPanel>();
    if (!practice.Until([=] { return NetData::GetRankingData(type) != nullptr; }))
        return state.SkipWithError("no ranking comes");
    auto& lines = NetData::GetRankingData(type)->ranking_info_list;
    // Each added line is a record of its own, copied from the first so that it can carry its own
    // rank. The ranking that came must have at least one line.
    while (lines.size() < 1000) {
        auto line = protocol::New<NetData::RankingData>();
        *line = *lines[0];
        line->Ranking = uint32_t(lines.size()) + 1;
        lines.push_back(line);
    }
    // Closing and the frame after it stay outside the measured time, so every round starts with
    // the panel shut.
    for (auto _ : state) {
        state.PauseTiming();
        UIMgr::Close<UIRankingPanel>();
        practice.world.Frame(1. / 60);
        state.ResumeTiming();
        UIMgr::OpenPanel<UIRankingPanel>();
        practice.world.Frame(1. / 60);
    }
}
BENCHMARK(OpenRanking)->Unit(benchmark::kMillisecond);
