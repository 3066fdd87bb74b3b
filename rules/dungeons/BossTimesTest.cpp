/*
 * Holds the server clock at a fixed moment and compares the boss rules with a table of deaths and
 * respawns around it, then checks the fixed times and the answers for a boss without a death
 * record.
 */
#include "rules/dungeons/BossTimes.h"

#include <gmock/gmock.h>

#include "client/time/ServerTime.h"
#include "gamedata/table/TestTables.h"
#include "platform/scene/TestWorld.h"

namespace {

constexpr int64_t kNow = 1'700'000'000'000;

TEST(BossTimesTest, ABossIsThereUntilItDiesAndAgainOnceItsTimeHasCome) {
    platform::TestWorld world;
    gamedata::TestTables tables;
    ServerTime::InitServerTime(kNow);
    // Spawn 10 has no respawn type and 13 has no row at all, so neither is there after a death.
    // Type 1 returns but gives no time, while type 2 gives its time even before it has come.
    tables.Set("Spawn", R"([{"TID": 10}, {"TID": 11, "RespawnType": 1}, {"TID": 12, "RespawnType": 2}])");
    const struct {
        uint32_t spawn;
        int64_t death, respawn;  // from now, in seconds
        bool isThere, hasTime;
    } cases[] = {
        {10, -20, -10, false, false}, {11, -20, -10, true, false},  {11, -20, 10, false, false},
        {12, -20, -10, true, true},   {12, -20, 10, false, true},   {12, -10, -10, true, true},
        {12, -10, -20, false, true},  {13, -20, -10, false, false},
    };
    for (const auto& [spawn, death, respawn, isThere, hasTime] : cases) {
        NetData::BossDeathDTData record;
        record.deathDt = kNow + death * 1000;
        record.respawnDt = kNow + respawn * 1000;
        const auto answer = UIBossHelper::GetNetBossManifest(&record, spawn);
        EXPECT_EQ(answer.isThere, isThere) << spawn << " " << death << " " << respawn;
        EXPECT_EQ(answer.since, hasTime ? ServerTime::ToDatatime(record.respawnDt) : platform::DateTime::Min());
    }
    const platform::DateTime today = ServerTime::Now().Date();
    EXPECT_THAT(UIBossHelper::GetRespawnFixDateTimes({1830, 5}),
                testing::ElementsAre(today.AddMinutes(1110), today.AddMinutes(5)));
    // Without a death record the spawn row alone decides.
    EXPECT_TRUE(UIBossHelper::GetNetBossManifest(nullptr, 12).isThere);
    EXPECT_FALSE(UIBossHelper::GetNetBossManifest(nullptr, 13).isThere);
}

}  // namespace
