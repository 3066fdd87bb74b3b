/*
 * Measures how long CharacterMgr takes to pick a target and to list who is near when 300 monsters
 * stand around the main player. Both benchmarks build the same Herd before the timed loop, so
 * setting up the world doesn't count, and both report an error when the search comes back too poor
 * to be worth timing.
 */
#include "world/play/TargetScan.h"

#include <benchmark/benchmark.h>

#include "gamedata/table/TestTables.h"
#include "platform/scene/TestWorld.h"
#include "world/play/AutoPlay.h"
#include "world/units/TestActors.h"
#include "world/units/UnitBase.h"
#include "world/units/Units.h"

using namespace platform;

// The main player among 300 monsters on hilly ground.
struct Herd {
    Herd() {
        tables.Set("Monster", R"([{"TID": 1, "MonsterGrade": 1, "MonsterStat": "65", "MonsterStatValue": "80"}])");
        NetData::SetActorBaseInfo(test::Actor(1, test::kPlayerType, 1, {}));
        CharacterMgr::Init({});
        // The monsters stand in 15 rows of 20, 3 m and 4 m apart: i = 0 is at (-28, -28) and i =
        // 299 at (29, 28), around the middle. Units appear over several frames, so the loop after
        // this runs until all 301 are there, the player included.
        for (uint64_t i = 0; i < 300; ++i)
            CharacterMgr::AddCreateUnitReadyData(
                test::Actor(i + 2, test::kMonsterType, 1, {float(i % 20) * 3 - 28, 0, float(i / 20) * 4 - 28}), {});
        while (CharacterMgr::GetUnitList().size() < 301) world.Frame(0.05);
    }
    ~Herd() { CharacterMgr::Drop(); }
    TestWorld world;
    gamedata::TestTables tables;
    test::Hills hills;
};

static void SearchATargetAmong300(benchmark::State& state) {
    Herd herd;
    CharacterMgr::SetAutoMode(true);
    for (auto _ : state) {
        UnitBase* found = CharacterMgr::GetMainSearchTarget();
        if (!found) state.SkipWithError("nobody is found");
        benchmark::DoNotOptimize(found);
    }
    CharacterMgr::SetAutoMode(false);
}
BENCHMARK(SearchATargetAmong300)->Unit(benchmark::kMicrosecond);

// Eight is ScanMaxCount, so each pass has to fill the whole list.
static void ScanAmong300(benchmark::State& state) {
    Herd herd;
    for (auto _ : state)
        if (CharacterMgr::GetScanTargets().size() < 8) state.SkipWithError("too few are found");
}
BENCHMARK(ScanAmong300)->Unit(benchmark::kMicrosecond);
