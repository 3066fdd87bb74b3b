/*
 * Measures the client's work for one frame in a meadow full of units. Field sets the scene in its
 * constructor: it brings a player there, adds persons and beasts in pairs, lets some of them
 * fight, and waits until the client has nearly all. The timed loop then runs the server with the
 * clock stopped and counts only Draw.
 */
#include <benchmark/benchmark.h>

#include "client/requests/Ports.h"
#include "gamedata/lookups/Npc.h"
#include "platform/base/Log.h"
#include "platform/draw/DrawList.h"
#include "platform/math/Random.h"
#include "platform/render/Views.h"
#include "platform/ui/Screen.h"
#include "practice/TestPractice.h"
#include "practice/game/world/Combat.h"
#include "practice/game/world/Spawns.h"
#include "practice/game/world/Travel.h"
#include "world/HudPorts.h"
#include "world/camera/InGameCameraMgr.h"
#include "world/units/Units.h"

using namespace practice;
using platform::Random;
using platform::Vector3;

namespace {

constexpr Vector3 kMeadow{80, 0, 20};
constexpr float kAround = 45;  // metres: all are in sight

// A player in the meadows, and with it so many others who walk about or fight in pairs.
struct Field {
    // Each turn adds two actors, so 1000 others take 500 turns. With 100 fighting, the turns for i
    // from 0 to 98 start 50 pairs. An early return leaves isReady false.
    Field(int others, int fighting) {
        platform::Log::SetLevel(platform::LogLevel::Off);
        if (!practice.GoToTown()) return;
        Player& player = *practice.server->game.Players().at(0);
        Travel(player, 101, kMeadow);
        const auto hasArrived = [&] {
            return ports::IsInGameActive() && Distance(ports::GetMainPlayer().position, kMeadow) < 5;
        };
        if (!practice.Until(hasArrived)) return;
        Stage& stage = *StageOf(player);
        for (int i = 0; i < others; i += 2) {
            const Vector3 place = stage.PlaceWithin(kMeadow, kAround);
            Actor &person = Add(stage, Person(place)), &beast = Add(stage, Beast(i, place));
            if (i >= fighting) continue;
            fighters.push_back(person.Id());
            Attack(stage, person, beast.Id());
            Attack(stage, beast, person.Id());
        }
        // 95 in a hundred are enough: 950 units for 1000 others. With none the condition holds at
        // once.
        isReady = practice.Until([&] { return int(CharacterMgr::GetUnitList().size()) >= others * 95 / 100; });
        // These frames run before the measuring, so that the first bustle isn't timed.
        for (int i = 0; i < 200; ++i) Frame();
    }
    static std::unique_ptr<Actor> Person(Vector3 at) {
        auto person = std::make_unique<Actor>();
        auto& info = person->info;
        info.ActorOID = info.cuid = Stage::NewId();
        info.ActorType = uint64_t(eActorType::Player);
        info.NickName = "Somebody";
        info.TableID = 101;
        info.CharacterLevel = 5;
        info.WeaponItemTid = 101001;
        person->position = at;
        return person;
    }
    static std::unique_ptr<Actor> Beast(int i, Vector3 at) {
        constexpr uint32_t kKinds[] = {1001, 1003, 1006, 1008};
        // i grows by two, so i / 2 % 4 goes through the kinds in turn: 0, 2, 4 and 6 give 1001,
        // 1003, 1006 and 1008, and 8 begins again.
        return MakeMonster(*GameCoreGroupLowData::GetMonsterByTid(kKinds[i / 2 % 4]), at, 0);
    }
    static Actor& Add(Stage& stage, std::unique_ptr<Actor> actor) {
        auto& health = actor->info.HpInfo.Ensure();
        // So much health keeps the fights going and the number of units steady.
        health.CurHp = health.MaxHp = 100'000'000;
        actor->mind = [](Stage& stage, Actor& walker) {
            // The next walk is due after a random 2 to 10 seconds, so the walkers don't all set
            // out in the same frame.
            walker.thinksAt = platform::Clock::RealSeconds() + double(Random::Range(2.f, 10.f));
            stage.WalkTo(walker, stage.PlaceWithin(walker.position, 8), 3);
        };
        return stage.Add(std::move(actor));
    }

    // The server goes first and its messages are awaited, so that Draw has them to work on.
    void Frame() {
        practice.server->Update();
        QvNet::AwaitIo();
        Draw();
    }
    // All but what a graphics card does. The camera never rests, and each blow shows its number.
    void Draw() {
        // The preset changes at every 50th frame: frame 50 asks for preset 1, frame 100 for 2,
        // wrapping at GetMaxCnt().
        if (++frames % 50 == 0) InGameCameraMgr::SetCameraDistancePreset(frames / 50 % InGameCameraMgr::GetMaxCnt());
        if (!fighters.empty()) ports::ShowUnitDamage(fighters[size_t(frames) % fighters.size()], 17, false, 1);
        practice.world.Frame(0.02);
        frame.Clear();
        platform::AddCameraPasses(frame);
        // Using the result keeps the compiler from dropping the drawing of the screen.
        benchmark::DoNotOptimize(ui::Screen::Main()->Draw().indices.size());
    }
    // Declared first, so it is built before the other members and destroyed after them.
    TestPractice practice;
    platform::Frame frame;
    std::vector<uint64_t> fighters;
    int frames = 0;
    bool isReady = false;
};

// The client's main thread, without the server's part: at most 5 ms.
void BM_AFieldFullOfFights(benchmark::State& state) {
    Field field(int(state.range(0)), int(state.range(1)));
    if (!field.isReady) return state.SkipWithError("they don't appear");
    for (auto _ : state) {
        state.PauseTiming();
        field.practice.server->Update();
        QvNet::AwaitIo();
        state.ResumeTiming();
        field.Draw();
    }
    state.counters["units"] = double(CharacterMgr::GetUnitList().size());
}
BENCHMARK(BM_AFieldFullOfFights)
    ->ArgNames({"units", "fighting"})
    ->Args({0, 0})
    ->Args({1000, 0})
    ->Args({1000, 100})
    ->Unit(benchmark::kMillisecond);

}  // namespace
