/*
 * Judges from a boss's spawn row and its last death whether it is in the world, and turns fixed
 * clock times into moments of the server's current day.
 */
#include "rules/dungeons/BossTimes.h"

#include "client/time/ServerTime.h"
#include "gamedata/lookups/Npc.h"
#include "gamedata/rows/SpawnTable.h"

UIBossHelper::Appearance UIBossHelper::GetNetBossManifest(const NetData::BossDeathDTData* death, uint32_t spawnTid) {
    enum Respawn : uint8_t { AtOnce = 1, AfterATime, LastKind = 5 };
    const SpawnTable* spawn = GameCoreGroupLowData::GetSpawnByTid(spawnTid);
    if (!spawn || !death) return {.since = platform::DateTime::Min(), .isThere = spawn != nullptr};
    if (spawn->RespawnType < AtOnce || spawn->RespawnType > LastKind) return {.since = platform::DateTime::Min()};
    const platform::DateTime respawn = ServerTime::ToDatatime(death->respawnDt);
    // A respawn before the death belongs to an earlier life and doesn't bring the boss back. One
    // that equals the present moment hasn't come yet.
    return {.since = spawn->RespawnType >= AfterATime ? respawn : platform::DateTime::Min(),
            .isThere = death->respawnDt >= death->deathDt && respawn < ServerTime::Now()};
}

std::vector<platform::DateTime> UIBossHelper::GetRespawnFixDateTimes(const std::vector<uint32_t>& times) {
    std::vector<platform::DateTime> moments;
    const platform::DateTime today = ServerTime::Now().Date();
    // 1830 is 18 * 60 + 30 = 1110 minutes after midnight.
    for (const uint32_t time : times) moments.push_back(today.AddMinutes(time / 100 * 60 + time % 100));
    return moments;
}
