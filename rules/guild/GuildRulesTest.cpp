/*
 * Checks the guild rules against a clock that the tests set by hand. The fixture sets up config,
 * time, character and a guild with the player as its master, then each test changes records or
 * moves the clock and asks again. Records are kept by shared pointer and changed after they were
 * handed over, so a change shows in the next answer without another call. Times are all in March
 * 2024, written as a day and an hour.
 */
#include <gmock/gmock.h>

#include "client/model/character/CharInfo.h"
#include "client/model/guild/Guild.h"
#include "client/time/ServerTime.h"
#include "client/time/TimeEventAlarm.h"
#include "gamedata/table/TestTables.h"
#include "platform/scene/TestWorld.h"
#include "platform/text/Format.h"
#include "rules/guild/GuildDays.h"
#include "rules/guild/GuildRaids.h"
#include "rules/guild/GuildShelves.h"

using namespace razevazurov_urediv;
using namespace UIGuildManager;
using platform::DateTime;

namespace {

constexpr uint64_t kMe = 7;
// The 4th was a Monday; the weekly cases depend on it, since they reach their weekdays by adding
// to this number.
constexpr int kMonday = 4;  // of March 2024

struct GuildRulesTest : testing::Test {
    GuildRulesTest() {
        tables.Set("Config", R"([{"TID": 3001, "ConfigValue_1": "500"}, {"TID": 100102, "ConfigValue_1": "2"},
            {"TID": 100009, "ConfigValue_1": "3"}, {"TID": 100017, "ConfigValue_1": "500"},
            {"TID": 100018, "ConfigValue_1": "60"}, {"TID": 100019, "ConfigValue_1": "60"},
            {"TID": 100028, "ConfigValue_1": "100"}, {"TID": 100030, "ConfigValue_1": "100"},
            {"TID": 100042, "ConfigValue_1": "300"}])");
        Now(kMonday, 12);
        // Comes after the config table and the clock are set, so both are in place when it starts.
        TimeEventAlarm::instance()->OnInitConfig();
        auto character = protocol::New<NetData::CharData>();
        character->Cuid = kMe;
        NetData::SetCharInfo(character);
        auto guild = protocol::New<GuildTotalInfo>();
        guild->GuildInfo.Ensure().Gsn = 5;
        guild->GuildInfo->Level = 3;
        me = protocol::New<GuildMemberInfo>();
        me->Cuid = kMe;
        me->GuildPosition = projectvosk_enum::eGuildPosition::GuildPosition_Master;
        guild->Members = {me};
        NetData::SetGuildTotalInfo(guild);
    }
    // NetData is filled through free functions and isn't a member, so it has to be ended by hand.
    ~GuildRulesTest() override { NetData::DestroyGameObject(); }
    static DateTime At(int day, int hour, int minute = 0) {
        return *DateTime::Parse(platform::Format("2024-03-{0:00} {1:00}:{2:00}:00", day, hour, minute));
    }
    static void Now(int day, int hour, int minute = 0) {
        ServerTime::InitServerTime(At(day, hour, minute).UnixMilliseconds());
    }

    platform::TestWorld world;
    gamedata::TestTables tables;
    // The same object as in the guild's member list, which lets a test alter the player directly.
    protocol::Shared<GuildMemberInfo> me;
};

TEST_F(GuildRulesTest, DaysEndAtTheDailyReset) {
    // One millisecond short of a minute ago, the narrowest case in which the waiting time isn't
    // over.
    me->JoinDT = At(kMonday, 11, 59).UnixMilliseconds() + 1;
    EXPECT_FALSE(CanAttendance()) << "joined a moment ago";
    EXPECT_EQ(GetGuildRemainDonationCnt(), 0u);
    me->JoinDT = 0;
    EXPECT_TRUE(CanAttendance());
    // One o'clock on Tuesday still belongs to Monday's game day: at 4:00 it counts as today, at
    // 6:00 no more.
    me->AttendanceDT = me->LastNormalDonationDT = At(kMonday + 1, 1).UnixMilliseconds();  // the night after
    me->NormalDonationCnt = 2;
    Now(kMonday + 1, 4);
    EXPECT_FALSE(CanAttendance());
    // Two of three donations are used up. After the reset all three are back although the count in
    // the record is still 2.
    EXPECT_EQ(GetGuildRemainDonationCnt(), 1u);
    Now(kMonday + 1, 6);
    EXPECT_TRUE(CanAttendance());
    EXPECT_EQ(GetGuildRemainDonationCnt(), 3u);
}

TEST_F(GuildRulesTest, RaidsResetByTheirCycle) {
    // Bit masks of weekdays: 2 is bit 1, Monday; 62 is 2 + 4 + 8 + 16 + 32, Monday to Friday, and
    // as more than one day it never resets.
    constexpr uint32_t kOnMonday = 2, kOnWeekdays = 62;
    const struct {
        uint32_t cycle, day;
        DateTime open, reset;
    } cases[] = {
        {1, 0, At(kMonday, 5), At(kMonday, 6)},
        {1, 0, At(kMonday, 6), At(kMonday + 1, 6)},
        {2, kOnMonday, At(kMonday, 5), At(kMonday, 6)},
        {2, kOnMonday, At(kMonday, 7), At(kMonday + 7, 6)},
        {2, kOnMonday, At(kMonday + 2, 7), At(kMonday + 7, 6)},
        {2, kOnWeekdays, At(kMonday, 7), DateTime::Max()},
        {3, 0, At(kMonday, 7, 30), At(kMonday, 8, 30)},
        {0, 0, At(kMonday, 7), DateTime::Max()},
    };
    // The reset hour is 6 throughout. The pairs just before and exactly at 6:00 show that the
    // moment of the reset already belongs to the next period.
    for (const auto& [cycle, day, open, reset] : cases)
        EXPECT_EQ(GetResetDT(cycle, day, 6, open), reset) << cycle << " from hour " << open.Hour();
}

TEST_F(GuildRulesTest, ARaidIsOpenedFoughtAndShutUntilItsReset) {
    // Raid 900 runs over midnight and has boss 33; raid 901 opens only after that boss is beaten.
    // Both last 30 minutes and reset daily at 6:00. The authority row lets the guild master open
    // them.
    tables
        .Set("ContentsMenuOpen",
             R"([{"TID": 55, "ContentsType": 55, "DayWeek": 127, "OpenTime": "0", "EndTime": "0"}])")
        .Set("Guild_MemberAuthority", R"([{"TID_ui": 28, "GuildAuthorityType": 28, "GuildMaster": 1}])")
        .Set("Stage_Dungeon", R"([
            {"TID": 900, "DungeonGroup": 900, "OpenTime": "22:00", "EndTime": "02:00", "ResetCycle": 1, "ResetTime": "6"},
            {"TID": 901, "DungeonGroup": 901, "OpenClearMonster": 33, "ResetCycle": 1, "ResetTime": "6"}])")
        .Set("Stage_Info", R"([{"TID": 900, "UseDungeonGroup": 900}, {"TID": 901, "UseDungeonGroup": 901}])")
        .Set("Stage_DungeonSub", R"([{"TID": 900, "DungeonStage": 900, "ClearTime": 1800000, "Boss": 33},
                                     {"TID": 901, "DungeonStage": 901, "ClearTime": 1800000}])");
    using enum eGuildRaidState;
    const auto state = [] { return GetGuildDungeonState(900, true); };
    EXPECT_EQ(state(), Lock) << "out of hours";
    Now(kMonday, 23);
    EXPECT_EQ(state(), OpenPossible);
    EXPECT_EQ(GetGuildDungeonState(901, true), Lock) << "its boss's forerunner lives";

    // ClearDT stays 0, earlier than the opening, which is how a raid in progress looks.
    auto record = protocol::New<GuildDungeonInfo>();
    record->StageId = 900;
    record->OpenDT = At(kMonday, 23).UnixMilliseconds();
    NetData::AddGuildDungeonInfo(record);
    Now(kMonday, 23, 10);
    EXPECT_EQ(state(), Open);
    // Opened at 23:00 for 30 minutes, so at 23:10 there are 20 left; the reset at 6:00 is further
    // off.
    EXPECT_EQ(SecondsUntilRaidsChange(), 20 * 60) << "then its time is up";
    // Won at 23:12. A minute later the delay still runs; by 23:30 it is over, and the raid is shut
    // until its reset.
    record->ClearDT = At(kMonday, 23, 12).UnixMilliseconds();
    Now(kMonday, 23, 13);
    EXPECT_EQ(state(), RaidEndDelayTime);
    Now(kMonday, 23, 30);
    EXPECT_EQ(state(), Lock);
    // Boss 33 is beaten now, so what shuts 901 is raid 900, which hasn't reset. Without that check
    // it can be opened.
    EXPECT_EQ(GetGuildDungeonState(901, true), Lock) << "one raid at a time";
    EXPECT_EQ(GetGuildDungeonState(901, false), OpenPossible);
    EXPECT_TRUE(IsRaidWon(900));
    // The same hour a day later lies within opening hours again and past the reset, so nothing but
    // the reset explains the change.
    Now(kMonday + 1, 23);
    EXPECT_EQ(state(), OpenPossible);
    EXPECT_FALSE(IsRaidWon(900)) << "a new day";
}

TEST_F(GuildRulesTest, WhatWaitsInTheStorageRunsOut) {
    auto drop = protocol::New<GuildStorageAcquireInfo>();
    drop->GuildStorageAcquireGsn = 1;
    drop->AcquireRegDT = ServerTime::NowMilliseconds();
    NetData::AddGuildStorageAcquireInfo(drop);
    // The sale and its history entry below share number 2, by which they are matched.
    auto sale = protocol::New<GuildStorageSellInfo>();
    sale->GuildStorageSellGsn = 2;
    sale->AddfareType = 1;
    NetData::AddGuildStorageSellInfo(sale);
    EXPECT_EQ(GetValidGuildStorageAcquireInfoList().size(), 1u);
    EXPECT_TRUE(GetValidGuildStorageAddfareInfoList().empty()) << "nobody knows when it was bought";
    auto sold = protocol::New<GuildStorageSellHistoryInfo>();
    sold->GuildStorageSellGsn = 2;
    sold->ListRegDT = ServerTime::NowMilliseconds();
    NetData::AddGuildStorageSellHistoryInfo(sold);
    EXPECT_EQ(GetValidGuildStorageAddfareInfoList().size(), 1u);
    // Two minutes on, both periods are over, and the entries drop out though nobody removed them.
    Now(kMonday, 12, 2);
    EXPECT_TRUE(GetValidGuildStorageAcquireInfoList().empty());
    EXPECT_TRUE(GetValidGuildStorageAddfareInfoList().empty());
    // The rate is 500 of 10,000: 100,000,000,000 whole parts times 500 give the result, and the
    // remaining 1 adds nothing. A float couldn't hold such a price exactly.
    EXPECT_EQ(CommissionOf(1'000'000'000'000'001), 50'000'000'000'000) << "no money in single precision";
}

}  // namespace
