/*
 * Plays the alarm's reset times, its registered calls and the button cool-down against a server
 * clock that the tests set themselves. The played reset tests first write the Config table and set
 * the server's time, then call OnInitStart, and only after it register their calls, because it
 * drops what was registered before. After that world.Play and world.clock.Advance let time pass,
 * and counters show how often each call came.
 */
#include "client/time/TimeEventAlarm.h"

#include <gtest/gtest.h>

#include "client/time/QuestReset.h"
#include "client/time/ServerTime.h"
#include "gamedata/table/TestTables.h"
#include "platform/scene/TestWorld.h"
#include "platform/storage/Folders.h"
#include "platform/storage/StoredSettings.h"

using platform::DateTime;

namespace {

class TimeEventAlarmTest : public testing::Test {
protected:
    platform::TestWorld world;
    gamedata::TestTables tables;

    // Must run before the alarm's init calls, which read the table. An hourAndMinute of 500 means
    // 5:00 and a weekday of 1 means Monday, as the expected times in NextResets show.
    void SetReset(int hourAndMinute, int weekday) {
        tables.Set("Config", R"([{"TID": 3001, "ConfigValue_1": ")" + std::to_string(hourAndMinute) +
                                 R"("}, {"TID": 100102, "ConfigValue_1": ")" + std::to_string(weekday) + R"("}])");
    }
};

}  // namespace

// A reset at the very moment asked about doesn't count: 5:00 on 1 March gives 5:00 on 2 March. On
// the reset weekday the hour decides: Monday at 4:00 gives the same day, at 6:00 the Monday after.
TEST_F(TimeEventAlarmTest, NextResets) {
    struct {
        eResetTimeType type;
        DateTime from, expected;
    } cases[] = {
        {eResetTimeType::Day, {2024, 3, 1, 4, 59, 59}, {2024, 3, 1, 5}},
        {eResetTimeType::Day, {2024, 3, 1, 5}, {2024, 3, 2, 5}},
        {eResetTimeType::Week, {2024, 3, 3, 23}, {2024, 3, 4, 5}},  // from a Sunday to Monday
        {eResetTimeType::Week, {2024, 3, 4, 4}, {2024, 3, 4, 5}},
        {eResetTimeType::Week, {2024, 3, 4, 6}, {2024, 3, 11, 5}},
        {eResetTimeType::Week, {2024, 3, 5}, {2024, 3, 11, 5}},
        {eResetTimeType::Month, {2024, 3, 1, 3}, {2024, 3, 1, 5}},
        {eResetTimeType::Month, {2024, 3, 1, 6}, {2024, 4, 1, 5}},
        {eResetTimeType::Month, {2024, 12, 31, 10}, {2025, 1, 1, 5}},
        {eResetTimeType::None, {2024, 3, 1}, DateTime::Min()},
    };
    SetReset(500, 1);
    auto* alarm = TimeEventAlarm::instance();
    alarm->OnInitConfig();
    for (auto& [type, from, expected] : cases)
        EXPECT_EQ(alarm->GetResetDay(type, from).ticks, expected.ticks) << int(type) << " " << from.Day();
}

TEST_F(TimeEventAlarmTest, AResetTellsWhoRegisteredEvenWhenItPassedLongAgo) {
    SetReset(500, 1);
    ServerTime::InitServerTime(DateTime(2024, 3, 6, 4, 59, 50).UnixMilliseconds());
    auto* alarm = TimeEventAlarm::instance();
    alarm->OnInitStart();
    int days = 0, weeks = 0;
    alarm->RegistEvent(eResetTimeType::Day, "test", {alarm, [&] { ++days; }});
    alarm->RegistEvent(eResetTimeType::Week, "test", {alarm, [&] { ++weeks; }});
    world.Play(9, 0.1);
    EXPECT_EQ(days, 0);
    world.Play(10, 0.1);
    EXPECT_EQ(days, 1);
    // The jump passes the daily resets of 7, 8 and 9 March, but the call comes once for all of
    // them. The next weekly reset is on Monday, 11 March, so weeks stays 0.
    world.clock.Advance(3 * 86400);
    world.Play(10, 0.1);
    EXPECT_EQ(days, 2);
    EXPECT_EQ(weeks, 0);
    alarm->OnInitStart();  // a new login drops what was registered
    world.clock.Advance(86400);
    world.Play(10, 0.1);
    EXPECT_EQ(days, 2);
}

TEST_F(TimeEventAlarmTest, TheQuestsResetForEachPeriodThatEnds) {
    SetReset(500, 1);
    ServerTime::InitServerTime(DateTime(2024, 4, 1, 4, 59, 58).UnixMilliseconds());  // a Monday
    auto* alarm = TimeEventAlarm::instance();
    alarm->OnInitStart();
    int resets = 0;
    EventListner::RegisterListner(events::RepeatQuestRecordDayResetEvent, {alarm, [&] { ++resets; }});
    // A call that throws must stop neither the quests' resets nor the watch: the count below still
    // reaches 3, and goes on the next day.
    alarm->RegistEvent(eResetTimeType::Day, "faulty", {alarm, [] { throw std::runtime_error("on purpose"); }});
    world.Play(10, 0.1);
    // 5:00 on 1 April ends a day, a week and a month at once, hence three resets. The next day
    // ends only a day, hence the fourth.
    EXPECT_EQ(resets, 3);
    world.clock.Advance(86400);
    world.Play(10, 0.1);
    EXPECT_EQ(resets, 4);
}

TEST_F(TimeEventAlarmTest, AButtonsCoolDownIsRememberedUnlessTheClockWasChanged) {
    ServerTime::InitServerTime(DateTime(2024, 3, 6).UnixMilliseconds());
    platform::TemporaryFolders folders;
    auto ask = [] { return TimeEventAlarm::GetRefreshTime(3000, "TestCool"); };
    EXPECT_FALSE(ask().isCoolTime);
    world.clock.Advance(1);
    auto second = ask();
    EXPECT_TRUE(second.isCoolTime);
    EXPECT_EQ(second.RemainMS, 2000);
    // Three seconds after the first call the 3000 ms are over. The refused call in between didn't
    // start them anew.
    world.clock.Advance(2);
    EXPECT_FALSE(ask().isCoolTime);
    // The stored moment now lies more than a year ahead. That counts as over, or the button would
    // stay blocked until the clock caught up.
    ServerTime::InitServerTime(DateTime(2023, 1, 1).UnixMilliseconds());
    EXPECT_FALSE(ask().isCoolTime);
    // The call above began a new cool-down, so only this unreadable text lets the next one go
    // ahead.
    platform::StoredSettings::SetText("TestCool", "soon");
    EXPECT_FALSE(ask().isCoolTime);
    EXPECT_TRUE(TimeEventAlarm::GetRefreshTime(3000, "").isCoolTime);
}
