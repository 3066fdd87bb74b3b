/*
 * Checks that server time follows the real time since login, and that game days turn at the reset.
 */
#include "client/time/ServerTime.h"

#include <gtest/gtest.h>

#include "gamedata/table/TestTables.h"
#include "platform/scene/TestWorld.h"

using platform::DateTime;

namespace {

TEST(ServerTime, RunsOnToTheMillisecondHoweverLongTheProgramRan) {
    platform::TestWorld world;
    world.clock.Advance(100 * 86400);
    ServerTime::InitServerTime(1'700'000'000'000);
    // Only the computer's calendar clock jumps a day; the expected result grows by just the 90.001
    // seconds that passed.
    world.clock.utcAtStart += 86400 * platform::TimeSpan::kTicksPerSecond;  // somebody sets the computer's clock
    world.clock.Advance(90.001);
    EXPECT_EQ(ServerTime::NowMilliseconds(), 1'700'000'090'001);
}

TEST(ServerTime, GameDaysBeginAtTheReset) {
    platform::TestWorld world;
    gamedata::TestTables tables;
    tables.Set("Config", R"([{"TID": 3001, "ConfigValue_1": "600"}])");
    ServerTime::InitServerTime(DateTime(2024, 3, 6, 5).UnixMilliseconds());
    // With a reset at 06:00, 23:00 and the present 05:00 shift to 17:00 and 23:00 of 5 March, the
    // same game day.
    EXPECT_TRUE(ServerTime::IsTodayByResetTime(DateTime(2024, 3, 5, 23)));
    EXPECT_FALSE(ServerTime::IsToday(DateTime(2024, 3, 5, 23)));
    EXPECT_FALSE(ServerTime::IsTodayByResetTime(DateTime(2024, 3, 6, 6)));
    world.clock.Advance(3600);
    EXPECT_TRUE(ServerTime::IsTodayByResetTime(DateTime(2024, 3, 6, 6)));
}

}  // namespace
