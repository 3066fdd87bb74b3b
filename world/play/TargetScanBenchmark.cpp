#include "world/play/TargetScan.h"

#include <benchmark/benchmark.h>

#include "client/model/character/ActorInfo.h"
#include "client/receive/VectorChange.h"
#include "gamedata/table/TestTables.h"
#include "platform/models/MeshBuilder.h"
#include "platform/nav/NavMeshBuilder.h"
#include "platform/scene/TestWorld.h"
#include "world/play/AutoPlay.h"
#include "world/units/UnitBase.h"
#include "world/units/Units.h"

using namespace platform;

// The main player among 300 monsters on hilly ground.
struct Herd {
    Herd() {
        tables.Set("Monster", R"([{"TID": 1, "MonsterGrade": 1, "MonsterStat": "65", "MonsterStatValue": "80"}])");
        MeshBuilder ground;
        ground.Ground(
            200, 100, 1, [](float x, float z) { return std::sin(x * 0.05f) + std::cos(z * 0.04f); },
            [](float, float) { return Color{}; });
        NavMeshBuilder builder;
        builder.AddGround(ground.Take());
        NavMesh::SetMain(NavMesh::Load(builder.Build()));
        NetData::SetActorBaseInfo(Info(1, 2, {}));
        CharacterMgr::Init({});
        for (uint64_t i = 0; i < 300; ++i)
            CharacterMgr::AddCreateUnitReadyData(Info(i + 2, 8, {float(i % 20) * 3 - 28, 0, float(i / 20) * 4 - 28}), {});
        while (CharacterMgr::GetUnitList().size() < 301) world.Frame(0.05);
    }
    ~Herd() {
        CharacterMgr::Drop();
        NavMesh::SetMain(nullptr);
    }
    static protocol::Shared<projectvosk_messages::ActorBaseInfo> Info(uint64_t suid, uint64_t type, Vector3 at) {
        auto info = protocol::New<projectvosk_messages::ActorBaseInfo>();
        info->ActorOID = suid;
        info->ActorType = type;
        info->TableID = 1;
        if (type == 2) info->cuid = suid;
        info->Position = RecvHandler::VectorChange(at);
        info->Direction = RecvHandler::VectorChange(Vector3{});
        info->HpInfo = protocol::New<razevazurov_urediv::HpInfo>();
        info->HpInfo->CurHp = info->HpInfo->MaxHp = 100;
        return info;
    }
    TestWorld world;
    gamedata::TestTables tables;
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

static void ScanAmong300(benchmark::State& state) {
    Herd herd;
    for (auto _ : state)
        if (CharacterMgr::GetScanTargets().size() < 8) state.SkipWithError("too few are found");
}
BENCHMARK(ScanAmong300)->Unit(benchmark::kMicrosecond);
