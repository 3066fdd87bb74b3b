#include <benchmark/benchmark.h>

#include "client/model/character/ActorInfo.h"
#include "client/receive/VectorChange.h"
#include "platform/assets/ObjectTemplate.h"
#include "platform/models/Figure.h"
#include "platform/models/MeshBuilder.h"
#include "platform/models/ModelView.h"
#include "platform/nav/NavMeshBuilder.h"
#include "platform/scene/TestWorld.h"
#include "startup/core/GameCoreManager.h"
#include "world/units/UnitBase.h"
#include "world/units/Units.h"

using namespace platform;
using projectvosk_messages::ActorBaseInfo;

static protocol::Shared<ActorBaseInfo> Info(uint64_t suid, Vector3 at) {
    auto info = protocol::New<ActorBaseInfo>();
    info->ActorOID = suid;
    info->ActorType = 2;
    info->cuid = suid;
    info->Position = RecvHandler::VectorChange(at);
    info->Direction = RecvHandler::VectorChange(Vector3{});
    info->HpInfo = protocol::New<razevazurov_urediv::HpInfo>();
    info->HpInfo->CurHp = info->HpInfo->MaxHp = 100;
    return info;
}

// All of them run to and fro over hills, and each has a body that moves.
static void AThousandWalkingUnits(benchmark::State& state) {
    TestWorld world;
    MeshBuilder ground;
    ground.Ground(200, 100, 1, [](float x, float z) { return std::sin(x * 0.05f) + std::cos(z * 0.04f); },
                  [](float, float) { return Color{}; });
    NavMeshBuilder builder;
    builder.AddGround(ground.Take());
    NavMesh::SetMain(NavMesh::Load(builder.Build()));

    NetData::SetActorBaseInfo(Info(1, {}));
    CharacterMgr::Init({});
    const AssetRef<ModelAsset> figure = MakeFigure({});
    for (uint64_t i = 2; i <= 1000; ++i)
        CharacterMgr::AddCreateUnitReadyData(Info(i, {float(i % 30) * 5 - 75, 0, float(i / 30) * 4 - 70}), {});
    while (CharacterMgr::GetUnitList().size() < 1000) world.Frame(0.05);
    CharacterMgr::ForEachUnit([&](UnitBase& unit) {
        unit.Owner()->Add<ModelView>(figure)->Play("Run");
        unit.ChangeState(eUnitState::Move);
    });
    bool back = false;
    double since = 100;
    for (auto _ : state) {
        if ((since += 0.02) > 3) {
            state.PauseTiming();
            since = 0;
            back = !back;
            CharacterMgr::ForEachUnit([&](UnitBase& unit) {
                TargetMovePositionData piece(unit.Position() + Vector3{back ? -12.f : 12.f, 0, 0});
                piece.current_server_pos = unit.Position();
                piece.move_speed = 5;
                unit.SetMovePosition(piece);
            });
            state.ResumeTiming();
        }
        world.Frame();
    }
    CharacterMgr::Drop();
    NavMesh::SetMain(nullptr);
}
BENCHMARK(AThousandWalkingUnits)->Unit(benchmark::kMillisecond);
