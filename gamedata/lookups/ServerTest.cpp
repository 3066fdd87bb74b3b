/*
 * Checks the offer and date lookups against a fixed clock, a fixed last server and a small apply
 * group table, so the results don't depend on when or where the test runs.
 */
#include "gamedata/lookups/Server.h"

#include <gtest/gtest.h>

#include "core/ServerNow.h"
#include "gamedata/lookups/PlayerPorts.h"
#include "gamedata/table/TestTables.h"
#include "platform/base/TestBind.h"

using namespace GameCoreGroupLowData;

TEST(ServerLookups, TellWhatHoldsHereAndNow) {
    // Midnight exactly, so the dates below can sit on the boundary or one second beside it.
    platform::TestBind now{ports::ServerNow, [] { return platform::DateTime(2024, 3, 1); }};
    platform::TestBind server{ports::LastLoginServerID, [] { return 7; }};
    gamedata::TestTables tables;
    tables.Set("ServerApplyGroup", R"([{"TID": 1, "ServerApplyGroup": 1, "ServerId": 6},
                                       {"TID": 2, "ServerApplyGroup": 2, "ServerId": 6},
                                       {"TID": 3, "ServerApplyGroup": 2, "ServerId": 7}])");
    // Group 1 names only server 6, group 2 names 6 and 7, and group 3 has no rows. Only for group
    // 3 may the choice of NoServers change the answer.
    for (const NoServers means : {NoServers::Everywhere, NoServers::Nowhere}) {
        EXPECT_FALSE(IsOfferedHere(1, means));
        EXPECT_TRUE(IsOfferedHere(2, means));
        EXPECT_EQ(IsOfferedHere(3, means), means == NoServers::Everywhere);
    }

    EXPECT_TRUE(IsNotOver("2024-03-01 00:00:00"));
    EXPECT_FALSE(IsNotOver("2024-02-29 23:59:59"));
    EXPECT_TRUE(IsNotOver("1970-01-01 00:00:00"));
    EXPECT_FALSE(IsNotOver("soon"));

    EXPECT_TRUE(IsWithinPeriod("2024-03-01 00:00:00", "2024-03-02 00:00:00"));
    // The end equals the present moment, which is already outside the period, while IsNotOver
    // still accepts such an end.
    EXPECT_FALSE(IsWithinPeriod("2024-02-01 00:00:00", "2024-03-01 00:00:00"));
    EXPECT_FALSE(IsWithinPeriod("2024-03-01 00:00:01", "2024-03-02 00:00:00"));
    EXPECT_FALSE(IsWithinPeriod("soon", "2024-03-02 00:00:00"));
}
