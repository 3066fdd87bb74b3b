/*
 * Measures the time of a frame with a thousand units, first with all of them walking and then with
 * a hundred fighting. Crowd sets up the stage, sending the units through the same queue as in
 * play, and Run steps the world one frame per iteration after calling the benchmark's own work.
 * The turning of the crowd is kept out of the measured time.
 */
#include <benchmark/benchmark.h>

#include "client/receive/RecvHandler.h"
#include "gamedata/table/TestTables.h"
#include "platform/assets/ObjectTemplate.h"
#include "platform/models/Figure.h"
#include "platform/models/ModelView.h"
#include "platform/scene/TestWorld.h"
#include "startup/content/GameCoreGroupAssetBundle.h"
#include "startup/core/GameCoreManager.h"
#include "world/units/TestActors.h"
#include "world/units/UnitBase.h"
#include "world/units/Units.h"

using namespace platform;
using projectvosk_messages::ActorBaseInfo;

namespace {

// A thousand who run to and fro over hills, each with a body that moves.
struct Crowd {
    Crowd() {
        NetData::SetActorBaseInfo(test::Actor(1, test::kPlayerType, 0, {}));
        CharacterMgr::Init({});
        const AssetRef<ModelAsset> figure = MakeFigure({});
        // With the main player as 1 this makes a thousand. They stand in rows of thirty; the
        // division is one of integers, so actor 31 is at x -70 and z -66.
        for (uint64_t i = 2; i <= 1000; ++i)
            CharacterMgr::AddCreateUnitReadyData(
                test::Actor(i, test::kPlayerType, 0, {float(i % 30) * 5 - 75, 0, float(i / 30) * 4 - 70}), {});
        while (CharacterMgr::GetUnitList().size() < 1000) world.Frame(0.05);
        // The loop above has played frames until the last one was made. Otherwise those still in
        // the queue would get neither body nor movement.
        CharacterMgr::ForEachUnit([&](UnitBase& unit) {
            unit.Owner()->Add<ModelView>(figure)->Play("Run");
            unit.ChangeState(eUnitState::Move);
        });
    }
    // Runs before the members are destroyed, so the units go while the world still stands.
    ~Crowd() { CharacterMgr::Drop(); }
    // Every three seconds, all who don't fight.
    void Turn() {
        back = !back;
        CharacterMgr::ForEachUnit([&](UnitBase& unit) {
            if (unit.GetUnitState() != eUnitState::Move) return;
            // Twelve metres at speed 5 take 2.4 seconds, so each walk ends before the next turn.
            TargetMovePositionData piece(unit.Position() + Vector3{back ? -12.f : 12.f, 0, 0});
            piece.current_server_pos = unit.Position();
            piece.move_speed = 5;
            unit.SetMovePosition(piece);
        });
    }
    template <class Now>
    void Run(benchmark::State& state, Now now) {
        int frame = 0;
        for (auto _ : state) {
            // True in the first frame already, so the crowd walks from the start. 150 frames are
            // three seconds.
            if (frame++ % 150 == 0) {
                state.PauseTiming();
                Turn();
                state.ResumeTiming();
            }
            now(frame);
            world.Frame();
        }
    }
    TestWorld world;
    test::Hills hills;
    bool back = false;
};

}  // namespace

static void AThousandWalkingUnits(benchmark::State& state) {
    // The temporary lives until the end of the statement, thus through the whole run.
    Crowd().Run(state, [](int) {});
}
BENCHMARK(AThousandWalkingUnits)->Unit(benchmark::kMillisecond);

// A hundred of them strike each other every second, and each blow flashes.
static void AThousandUnitsAHundredFighting(benchmark::State& state) {
    gamedata::TestTables tables;
    tables.Set("Skill_Ability", R"([{"TID": 1, "AbilityType": 1, "HitEffect": "1"}])")
        .Set("Skill_EffectFX", R"([{"TID": 1, "EffectResource": "Fx_Slash", "BaseSocketType": 8}])");
    Crowd crowd;
    GameCoreManager::instance()->Owner()->GetOrAdd<GameCoreGroupAssetBundle>()->EmptySceneRestartData();
    // The ids 2 to 101 form pairs that differ in the last bit: 2 and 3, 4 and 5. The main player,
    // 1, stays out of it.
    for (uint64_t suid = 2; suid < 102; ++suid) {
        UnitBase& unit = *CharacterMgr::GetUnit(suid);
        unit.SetAttackTarget(suid ^ 1, false);
        unit.ChangeState(eUnitState::Attack);
    }
    auto blow = protocol::New<projectvosk_messages::NotiAddSkillAbility>();
    blow->SkillAbilityTid = 1;
    blow->Damage = 1;
    blow->TargetCurHp = 100u;
    crowd.Run(state, [&](int frame) {
        for (int blows = 0; blows < 2; ++blows) {  // fifty frames are a second
            // Two blows a frame are a hundred a second, one for each fighter. Frame 1 strikes 4
            // and 5, frame 50 strikes 2 and 3.
            blow->TargetOID = uint64_t(2 + (frame * 2 + blows) % 100);
            blow->ProviderOID = blow->TargetOID ^ 1;
            RecvHandler::OnMessage(Vud::MessageType(projectvosk_messages::NotiAddSkillAbility::messageType), blow);
        }
    });
}
BENCHMARK(AThousandUnitsAHundredFighting)->Unit(benchmark::kMillisecond);
