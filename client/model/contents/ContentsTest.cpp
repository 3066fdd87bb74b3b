/*
 * Checks the models of content modes, dungeon rewards and times, quests and making limits against
 * small tables and a fixed clock. Each test fills the tables it needs, feeds records through the
 * Add functions as the server's news would, then reads them back through the getters. Time matters
 * only relative to the last reset, so records are stamped either before it or after it. Heard
 * stands at the ports, to count what the model tells or to answer what it asks.
 */
#include <gtest/gtest.h>

#include "client/model/Heard.h"
#include "client/model/contents/ContentsMode.h"
#include "client/model/contents/Dungeons.h"
#include "client/model/contents/Quests.h"
#include "client/model/items/MakingLimits.h"
#include "client/time/ServerTime.h"
#include "client/time/TimeEventAlarm.h"
#include "gamedata/lookups/PlayerPorts.h"
#include "gamedata/table/TestTables.h"
#include "platform/scene/TestWorld.h"

using platform::DateTime;
using enum projectvosk_enum::eContentsType;

namespace {

// It is noon, and days begin at five.
struct ContentsTest : testing::Test {
    // Members are built in this order and before the constructor's body, which already needs the
    // tables.
    platform::TestWorld world;
    gamedata::TestTables tables;
    Heard heard;
    // With the clock at noon on 5 March and days beginning at five, the last reset was at 05:00
    // that day: noon on the 4th lies before it, 06:00 on the 5th after it.
    const int64_t yesterday = DateTime(2024, 3, 4, 12).UnixMilliseconds();
    const int64_t thisMorning = DateTime(2024, 3, 5, 6).UnixMilliseconds();

    ContentsTest() {
        // The rows go in first, so that OnInitConfig finds them.
        tables.Set("Config", R"([{"TID": 3001, "ConfigValue_1": "500"}, {"TID": 100102, "ConfigValue_1": "1"}])");
        TimeEventAlarm::instance()->OnInitConfig();
        ServerTime::InitServerTime(DateTime(2024, 3, 5, 12).UnixMilliseconds());
    }
    ~ContentsTest() { NetData::DestroyGameObject(); }

    // The dungeon is 1 in each record, so tests tell them apart by sub id; the join count stays at
    // its default.
    static void AddRewards(uint32_t subId, int32_t left, int64_t lastReward) {
        auto record = protocol::New<NetData::DungeonLimitRewardData>();
        record->dungeon_id = 1;
        record->dungeon_sub_id = subId;
        record->special_reward_remain_cnt = left;
        record->last_reward_dt = lastReward;
        NetData::AddDungeonLimitRewardInfo(record);
    }
};

}  // namespace

TEST_F(ContentsTest, WhatAModeAllows) {
    struct {
        projectvosk_enum::eContentsType mode;
        bool pvp, noControl, dungeon, resurrect;
    } cases[] = {
        {eContentsType_Base, false, false, false, true},       {eContentsType_Arena, false, false, false, true},
        {eContentsType_1vs1AI, true, false, false, false},     {eContentsType_5vs5, true, true, false, false},
        {eContentsType_ProofTower, false, false, true, false}, {eContentsType_Rune_Dungeon, false, false, true, true},
        {eContentsType_GuildRaid, false, false, false, true},  {eContentsType_Verazidedoru, false, false, true, false}};
    // The mode's number is printed on failure, since the cases share these lines.
    // eContentsType_1vs1AI shows that PVP alone does not take the controls away, and
    // eContentsType_ProofTower counts as a dungeon only by way of isTowerMode.
    for (const auto& one : cases) {
        NetData::gameModeType = one.mode;
        EXPECT_EQ(NetData::isPVPMode(), one.pvp) << int(one.mode);
        EXPECT_EQ(NetData::canNotUseControllMode(), one.noControl) << int(one.mode);
        EXPECT_EQ(NetData::isDungeonMode(), one.dungeon) << int(one.mode);
        EXPECT_EQ(NetData::isDungeonResurrect(), one.resurrect) << int(one.mode);
    }
    // The loop leaves the mode at its last case, eContentsType_Verazidedoru, and that is what
    // ClearContentMode has to move to contentsModeType.
    NetData::m_CurrentDungeonTid = 5;
    NetData::ClearContentMode();
    EXPECT_EQ(NetData::contentsModeType, eContentsType_Verazidedoru);
    EXPECT_EQ(NetData::gameModeType, eContentsType_Base);
    EXPECT_EQ(NetData::m_CurrentDungeonTid, 0u);
}

TEST_F(ContentsTest, ADeathInTheTowerIsToldOnceInTheField) {
    heard.Port<ports::OnNotiDeathPenalty>();
    NetData::SaveKeepNotiDeathPenalty(protocol::New<NetData::NotiDeathPenalty>());
    NetData::gameModeType = eContentsType_InfinityTower;
    // Still in the tower, so the notice is held back and the port hears nothing.
    EXPECT_FALSE(NetData::CheckInifinityDeathPenalty(false));
    EXPECT_EQ(heard.Take().size(), 0u);
    NetData::gameModeType = eContentsType_Base;
    // In the field the notice goes out, yet the answer is false because it is still kept.
    EXPECT_FALSE(NetData::CheckInifinityDeathPenalty(false));
    EXPECT_EQ(heard.Take().size(), 1u);
    // This call finds the kept notice and clears it, so the same call right after it answers
    // false.
    EXPECT_TRUE(NetData::CheckInifinityDeathPenalty(true));
    EXPECT_FALSE(NetData::CheckInifinityDeathPenalty(true));
}

TEST_F(ContentsTest, UsedRewardsComeBackWithTheReset) {
    tables.Set("Stage_Dungeon", R"([{"TID": 1, "ContentsType": 50, "ClearRewardGetCnt": 3, "JoinRewardGetCnt": 2,
                                     "RewardGetCntApplyType": "1", "DungeonSubGroup": "9"}])");
    tables.Set("Stage_DungeonSub", R"([{"TID": 90, "DungeonSubGroup": 9}])");
    // Of 3 rewards, sub id 90 has 2 left from before the reset, so its record has lapsed. 91 also
    // has 2 left, but since the reset, and stands. 92 is as old as 90 but has all 3, so a reset
    // would change nothing and it stands too. That makes the 2 records expected below.
    AddRewards(90, 2, yesterday);
    AddRewards(91, 2, thisMorning);
    AddRewards(92, 3, yesterday);
    EXPECT_EQ(NetData::GetDungeonLimitRewardInfos(1, 0, false).size(), 2u);
    EXPECT_TRUE(NetData::GetDungeonLimitRewardInfos(1, 90, false).empty());
    // The lapsed record is replaced by a default with the table's 3, while 91 keeps its own 2.
    EXPECT_EQ(NetData::GetDungeonLimitRewardInfo(1, 90, true)->special_reward_remain_cnt, 3);
    EXPECT_EQ(NetData::GetDungeonLimitRewardInfo(1, 91, true)->special_reward_remain_cnt, 2);
    EXPECT_EQ(NetData::GetDungeonLimitRewardInfo(7, 1, true)->dungeon_id, 0u) << "no such dungeon";

    auto endless = protocol::New<NetData::TowerInfinityData>();
    endless->PeriodInstantCompleteCnt = 4;
    endless->LastInstantCompleteDt = yesterday;
    NetData::AddTowerInfinityInfo(endless);
    // The 4 were counted before the reset, so reading them gives 0.
    EXPECT_EQ(NetData::GetTowerInfinityInfos().PeriodInstantCompleteCnt, 0u);
}

TEST_F(ContentsTest, WithoutAWordOfTheServerAllDungeonTimeIsLeft) {
    tables.Set("Stage_Dungeon", R"([{"TID": 1, "DungeonType": 1, "DungeonGroup": 4, "PersonalUseTime": 3600},
                                     {"TID": 2, "DungeonType": 2, "DungeonGroup": 5, "PersonalUseTime": 60}])");
    NetData::SetDefaultDungeonTimes();
    // Only the row with DungeonType 1 gets a default record; group 5 is of type 2 and stays out.
    ASSERT_EQ(NetData::GetDungeonTimeInfos().size(), 1u);
    EXPECT_EQ(NetData::GetDungeonTimeInfo(4)->FreeDurationSec, 3600u);
}

TEST_F(ContentsTest, AQuestLineKeepsTheDayOnWhichItBegan) {
    tables.Set("Quest_Info", R"([{"TID": 1, "QuestType": 1}, {"TID": 2, "QuestType": 1}])");
    // The three share group 10, so they compete for one record. Quest 2 replaces quest 1 but takes
    // over its quest_reg_dt of 1; quest 3 is dropped for want of a table row.
    for (uint32_t tid : {1, 2, 3}) {
        auto quest = protocol::New<NetData::QuestNormalData>();
        quest->quest_tid = tid;
        quest->quest_group = 10;
        quest->quest_reg_dt = tid;
        NetData::AddQuestNormalInfoData(quest);
    }
    const auto quests = NetData::GetQuestNormalInfos(eQuestType::Main);
    ASSERT_EQ(quests.size(), 1u);
    EXPECT_EQ(quests[0]->quest_tid, 2u) << "the third has no row";
    EXPECT_EQ(quests[0]->quest_reg_dt, 1);
}

TEST_F(ContentsTest, MakingsCountWithinTheirScopeUntilTheReset) {
    tables.Set("MakeItem_Info", R"([{"TID": 1, "ResetType": 1}])");
    heard.Answer(ports::LastLoginServerID, [] { return 3; });
    NetData::GetCharInfo().Auid = 7;
    NetData::GetCharInfo().Cuid = 70;
    auto add = [](uint64_t auid, uint64_t cuid, uint32_t server, uint32_t count, int64_t last) {
        auto record = protocol::New<NetData::MakeItemLimitData>();
        record->MakeId = 1;
        record->Auid = auid;
        record->Cuid = cuid;
        record->ServerId = server;
        record->PeriodMakeCnt = count;
        record->LastMakeDT = last;
        NetData::AddMakeItemLimitInfo(record);
    };
    // The counts are powers of two, so a sum shows which records went into it. Scope 1 gives 1 + 2
    // + 4 = 7 for Auid 7, scope 2 leaves out server 4 and gives 3, and scope 3 gives 1 for Cuid 70
    // alone. The 8 from before the reset and the 16 of Auid 8 appear in no sum.
    add(7, 70, 3, 1, thisMorning);
    add(7, 71, 3, 2, thisMorning);
    add(7, 72, 4, 4, thisMorning);
    add(7, 73, 3, 8, yesterday);
    add(8, 80, 3, 16, thisMorning);
    add(7, 70, 3, 1, thisMorning);  // told again
    // Scopes 0 and 4 lie outside the three that count, and give 0.
    const uint32_t expected[] = {0, 7, 3, 1, 0};
    for (uint32_t scope = 0; scope < 5; ++scope) EXPECT_EQ(NetData::GetMakeItemLimitCount(scope, 1), expected[scope]);
}
