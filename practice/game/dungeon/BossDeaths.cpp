// When the bosses of the field died, and when they come back.
#include <algorithm>
#include <map>

#include "gamedata/lookups/Npc.h"
#include "gamedata/rows/Boss_InfoTable.h"
#include "gamedata/rows/SpawnTable.h"
#include "practice/PracticeServer.h"
#include "practice/game/Answers.h"
#include "practice/game/world/Combat.h"
#include "protocol/message_contents.h"

using namespace practice;

namespace {

// Kept with each stage and keyed by spawn, so a later death at the same spawn replaces the earlier
// one.
struct BossDeaths {
    std::map<uint32_t, razevazurov_urediv::BossDeathDT> ofSpawns;
};

Death remember{[](Stage& stage, const Actor& dead, uint64_t) {
    if (stage.isInstance || !dead.Is(eActorType::Monster)) return;
    for (const Boss_InfoTable* row : GameCoreGroupLowData::GetBossAllDataDic())
        for (size_t i = 0; i < std::min(row->BossList.size(), row->BossSpawn.size()); ++i) {
            const SpawnTable* spawn = GameCoreGroupLowData::GetSpawnByTid(row->BossSpawn[i]);
            if (row->BossList[i] != dead.info.TableID || !spawn) continue;
            auto& death = stage.parts.Get<BossDeaths>().ofSpawns[spawn->TID];
            death.spawnTid = spawn->TID;
            death.deathDt = Accounts::Now();
            // The table has seconds, the clock milliseconds: 3600 becomes 3,600,000. The cast
            // comes first so that the product is worked out in 64 bits.
            death.respawnDt = Accounts::Now() + int64_t(spawn->RespawnTime) * 1000;
        }
}};

On<projectvosk_messages::ReqGetBossDeathDT> tell{[](Player& player, auto& request, auto& answer) {
    const Boss_InfoTable* row = GameCoreGroupLowData::GetBossInfoByTid(request.BossInfoTid);
    Require(row, eServerErrorCode::GameServerError);
    // Deaths lie with their stages, so all stages are searched. A boss without a recorded death is
    // simply not in the answer.
    for (const auto& [tid, stage] : player.server.parts.Get<Stages>().stages)
        for (const auto& [spawn, death] : stage->parts.Get<BossDeaths>().ofSpawns)
            if (std::ranges::find(row->BossSpawn, spawn) != row->BossSpawn.end())
                protocol::Add(answer.bossDeathDT) = death;
}};

}  // namespace
