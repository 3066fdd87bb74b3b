/*
 * Tests three separate dungeon rules on global player data: the timed stay in a dungeon group, the
 * count of limited rewards, and the level and power limits of a land. The fixture fixes the clock
 * and provides tables and a test server that keeps what was sent. Its destructor clears the player
 * data, so nothing carries over between tests.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "client/model/contents/ContentsMode.h"
#include "client/model/contents/Dungeons.h"
#include "client/model/session/NetClientData.h"
#include "client/requests/TestServer.h"
#include "client/time/ServerTime.h"
#include "gamedata/lookups/Stage.h"
#include "gamedata/rows/Stage_InfoTable.h"
#include "gamedata/table/TestTables.h"
#include "platform/scene/TestWorld.h"
#include "protocol/message_contents.h"
#include "rules/dungeons/LimitedRewards.h"
#include "rules/dungeons/StageGate.h"
#include "rules/dungeons/TimeDungeon.h"

namespace {

struct DungeonsTest : testing::Test {
    platform::TestWorld world;
    gamedata::TestTables tables;
    TestServer server;

    DungeonsTest() { ServerTime::InitServerTime(1'700'000'000'000); }
    ~DungeonsTest() { NetData::DestroyGameObject(); }

    // Moves the player as a stage change would: the stage id is set first, because the check reads
    // it, and then one frame runs.
    void Enter(uint32_t stage) {
        NetData::m_CurrentStageTid = stage;
        UILogic::CheckTimeDungeon();
        world.Frame();
    }
};

TEST_F(DungeonsTest, AStayGoesFromFloorToFloorAndIsSettledOnceAtItsEnd) {
    // Stage 1 belongs to no dungeon group, while 11 and 12 are two floors of group 3.
    tables.Set("Stage_Info", R"([{"TID": 1}, {"TID": 11, "UseDungeonGroup": 3}, {"TID": 12, "UseDungeonGroup": 3}])");
    tables.Set("Stage_Dungeon", R"([{"TID": 30, "DungeonGroup": 3, "DungeonType": 1, "PersonalUseTime": 600}])");
    NetData::SetDefaultDungeonTimes();
    Enter(1);
    EXPECT_FALSE(NetClientData::isTimeDungeonPlaying);
    Enter(11);
    EXPECT_TRUE(NetClientData::isTimeDungeonPlaying);
    EXPECT_EQ(NetData::m_CurrentDungeonTid, 3u);
    Enter(12);
    EXPECT_EQ(NetData::m_CurrentDungeonSubTid, 12u);
    EXPECT_TRUE(UILogic::CheckTimeDungeonPlaying());
    // Changing floors within the group keeps the stay going, so nothing has been sent so far.
    EXPECT_TRUE(server.sent.empty());
    // Leaving the group ends the stay, and exactly one message goes out for both floors together.
    Enter(1);
    ASSERT_EQ(server.sent.size(), 1u);
    EXPECT_FALSE(NetClientData::isTimeDungeonPlaying);

    // No time is filled in, so the group is left with 0 seconds.
    projectvosk_messages::ResGetDungeonTime answer;
    answer.dungeonGroup = 3;
    server.Send(answer);
    world.Frame();
    EXPECT_EQ(NetData::GetDungeonRemainSec(3), 0);
    Enter(11);
    EXPECT_FALSE(NetClientData::isTimeDungeonPlaying) << "no time is left";
    // The added time counts at the next entry. The player goes out to stage 1 first, so that stage
    // 12 begins a new stay.
    CharacterMgr::SetAddDungeonTimeInfo({.DungeonGroup = 3, .ChargeDurationSec = 60});
    Enter(1);
    Enter(12);
    EXPECT_TRUE(NetClientData::isTimeDungeonPlaying);
}

TEST_F(DungeonsTest, ClearingIsRewardedFirstAndThenTakingPart) {
    // The first two rows differ only in how the count applies and must give the same answers. The
    // third names no counts at all.
    tables.Set("Stage_Dungeon", R"([
        {"TID": 1, "ContentsType": 50, "RewardGetCntApplyType": "1", "ClearRewardGetCnt": 3, "JoinRewardGetCnt": 5},
        {"TID": 2, "ContentsType": 50, "RewardGetCntApplyType": "2", "ClearRewardGetCnt": 3, "JoinRewardGetCnt": 5},
        {"TID": 3, "ContentsType": 50, "RewardGetCntApplyType": "1"}])");
    const auto told = [](uint32_t dungeon, int clear, int join) {
        auto record = protocol::New<NetData::DungeonLimitRewardData>();
        record->dungeon_id = dungeon;
        record->dungeon_sub_id = 7;
        record->special_reward_remain_cnt = clear;
        record->join_reward_remain_cnt = join;
        record->last_reward_dt = ServerTime::NowMilliseconds();
        NetData::AddDungeonLimitRewardInfo(record);
    };
    // Packs the kind of reward, the count left, the allowance and the check into one string: "join
    // 0/5 none" means that clearing is used up, none of five is left for taking part, and the
    // check says no.
    const auto text = [](uint32_t dungeon) {
        const auto left = UILogic::GetDungeonLimitRewardCntInfo(dungeon, 7);
        return std::string(left.isClearReward ? "clear " : "join ") + std::to_string(left.remaining) + "/" +
               std::to_string(left.allowance) + (UILogic::CheckDungeonLimitRewardCnt(dungeon, 7) ? "" : " none");
    };
    for (const uint32_t dungeon : {1u, 2u}) {
        // Before the server has told anything, the full allowance of the table counts as left.
        EXPECT_EQ(text(dungeon), "clear 3/3");
        told(dungeon, 1, 5);
        EXPECT_EQ(text(dungeon), "clear 1/3");
        // With no clear reward left, the answer changes to the rewards for taking part and their
        // own allowance of 5.
        told(dungeon, 0, 2);
        EXPECT_EQ(text(dungeon), "join 2/5");
        told(dungeon, 0, 0);
        EXPECT_EQ(text(dungeon), "join 0/5 none");
    }
    EXPECT_EQ(text(3), "join 0/0 none");
}

TEST_F(DungeonsTest, AListNamesOneLimitOfALand) {
    // Levels are a lowest and a highest one. Stage 3 names just the lowest.
    tables.Set("Stage_Info", R"([{"TID": 1, "EntranceLevel": "1;50"}, {"TID": 2, "EntranceLevel": "30;9999"},
                                 {"TID": 3, "EntranceLevel": "30"}])");
    NetData::m_totalCombatPower = 100;
    const auto refusal = [](uint32_t stage, uint32_t level, uint32_t type, int64_t power) {
        NetData::SetCharInfoMaxAchieveLevel(level);
        const auto found = RefusalOfLand(type, power, GameCoreGroupLowData::GetStageInfoByTid(stage)->EntranceLevel);
        return found.IsRefused() ? found.textKey + (" " + std::to_string(found.argument)) : "";
    };
    // Level 51 is over the highest of 50, and the refusal names that limit. Level 50 itself still
    // gets in.
    EXPECT_EQ(refusal(1, 51, 2, 0), "CommonSMG_0096 50");
    EXPECT_EQ(refusal(1, 50, 2, 0), "");
    EXPECT_EQ(refusal(2, 29, 2, 0), "CommonSMG_0089 30");
    EXPECT_EQ(refusal(3, 29, 2, 0), "CommonSMG_0089 30");
    // With type 1, level 29 doesn't matter although the stage asks for 30, and a power of 100
    // equals what the player has.
    EXPECT_EQ(refusal(3, 29, 1, 100), "");
    // One more than the player's 100 is refused, and the refusal names the power and not the
    // level.
    EXPECT_EQ(refusal(3, 29, 3, 101), "CommonSMG_0095 101");
}

}  // namespace
