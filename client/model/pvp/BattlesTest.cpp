/*
 * Checks matching, duel standings and the course of a battle against a test clock and made-up
 * table rows. Each test drives the model through the functions that server notices would reach,
 * then compares the getters and the calls that Heard recorded. Taking what was heard also empties
 * it, so each check sees just what happened since the last one. The steps within a test build on
 * each other and can't be reordered.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "client/model/Heard.h"
#include "client/model/character/CharInfo.h"
#include "client/model/contents/ContentsMode.h"
#include "client/model/pvp/BattleState.h"
#include "client/model/pvp/Battles.h"
#include "client/model/pvp/Matching.h"
#include "client/time/ServerTime.h"
#include "gamedata/table/TestTables.h"
#include "platform/scene/TestWorld.h"

using platform::DateTime;
using testing::Contains;
using testing::ElementsAre;
using testing::IsEmpty;
using testing::Not;
using enum projectvosk_enum::eBattleState;
using enum projectvosk_enum::eContentsType;

namespace {

struct BattlesTest : testing::Test {
    platform::TestWorld world;
    gamedata::TestTables tables;
    Heard heard;

    // Server time starts at noon, which the settlement test relies on.
    BattlesTest() { ServerTime::InitServerTime(DateTime(2024, 3, 5, 12).UnixMilliseconds()); }
    ~BattlesTest() { NetData::DestroyGameObject(); }

    // Only the wait for players carries teams, {1, 2} against {3, 4}; the later states have to
    // work with the teams the model kept.
    static void Enter(projectvosk_enum::eBattleState state, std::vector<uint64_t> relay = {}) {
        NetData::ChangeBattleStateData notice;
        notice.state_id = state;
        notice.relay_round_player_cuids = std::move(relay);
        if (state == eBattleState_WaitPlayer) {
            auto& teams = notice.pvp_mode_load_ui_info.Ensure();
            for (uint64_t cuid : {1, 2}) protocol::Add(teams.ateam_cha_info).cuid = cuid;
            for (uint64_t cuid : {3, 4}) protocol::Add(teams.bteam_cha_info).cuid = cuid;
        }
        NetData::GetChangeBattleState(notice);
    }
    // Doesn't check for null, so the player must already have a result.
    static std::vector<int32_t> Rounds(uint64_t cuid) { return NetData::GetAddBattleModePlayerResult(cuid)->result; }
};

}  // namespace

TEST_F(BattlesTest, WhatBelongsToAMatchGoesWithIt) {
    tables.Set("Battle_Info", R"([{"TID": 5, "WaitingTime": 20}])");
    heard.Event(events::MatchingStateChange);
    NetData::SetMatchingBattleTid(5);
    NetData::SetMatchingState(eMatchingState::Matching);
    NetData::SetMatchingPlayerCnt(2);
    NetData::SetMatchingState(eMatchingState::MatchMaked);
    NetData::SetMyMatchingReadyState(true);
    world.clock.Advance(15);
    // The match was made 15 seconds ago and the row allows 20, so 5 remain; after 15 more the
    // result stops at 0 instead of going to -10.
    EXPECT_FLOAT_EQ(NetData::GetMatchingReadyRemainSec(), 5);
    world.clock.Advance(15);
    EXPECT_EQ(NetData::GetMatchingReadyRemainSec(), 0);

    // Falling back to the search drops the player's readiness but keeps the battle; only
    // NoneMatching forgets that as well.
    NetData::SetMatchingState(eMatchingState::Matching);
    EXPECT_FALSE(NetData::GetMyMatchingReadyState());
    EXPECT_EQ(NetData::GetMatchingBattleTid(), 5u);
    EXPECT_EQ(NetData::GetMatchingStateByTid(6), eMatchingState::NoneMatching);
    NetData::SetMatchingState(eMatchingState::NoneMatching);
    EXPECT_EQ(NetData::GetMatchingBattleTid(), 0u);
    EXPECT_EQ(NetData::GetMatchingPlayerCnt(), 0);
    // One event for each of the four SetMatchingState calls; the player count has its own event,
    // which isn't listened to here.
    EXPECT_EQ(heard.Take().size(), 4u);
}

TEST_F(BattlesTest, AStandingBeginsAnewWithTheSettlement) {
    // Static, so that the lambda below can read it without a capture.
    static DateTime settlement;
    settlement = DateTime(2024, 3, 5, 13);
    tables.Set("RankingInfo", R"([{"TID": 1, "ContentsType": 39, "RankingBasePoint": 1000}])");
    heard.Answer(ports::TodaysRankingSettlement,
                 [](projectvosk_enum::eContentsType) { return std::optional(settlement); });
    auto standing = protocol::New<NetData::DuelModeInfoData>();
    standing->mode_type = eContentsType_1vs1AI;
    standing->rank = 7;
    standing->score = 1500;
    NetData::AddDuelModeInfoData(standing);
    EXPECT_EQ(NetData::GetDuelModeInfoData(eContentsType_1vs1AI)->rank, 7);
    // Brings the clock to 13:00 exactly, which checks that the moment of settlement itself already
    // counts.
    world.clock.Advance(3600);
    EXPECT_EQ(NetData::GetDuelModeInfoData(eContentsType_1vs1AI)->rank, 0);
    EXPECT_EQ(NetData::GetDuelModeInfoData(eContentsType_1vs1AI)->score, 1000);
    // The standing was added only to the current ones; those of the last result are stored apart.
    EXPECT_EQ(NetData::GetDuelModeInfoDataResult(eContentsType_1vs1AI), nullptr);
}

TEST_F(BattlesTest, FightersAreHiddenUntilTheFirstRound) {
    heard.Port<ports::ChangeFighter>();
    // Fighter 4 is the last of team B, so this call comes once per pass over both teams and counts
    // the passes.
    const std::string hideLast = "ChangeFighter 4 " + std::to_string(int(ports::FighterChange::HideIfWaiting));
    Enter(eBattleState_WaitPlayer);
    // The first hiding is due 0.2 seconds after the wait began, not at once.
    EXPECT_THAT(heard.Take(), IsEmpty());
    world.Play(0.25);
    EXPECT_THAT(heard.Take(), Contains(hideLast).Times(1));
    // The second notice must not restart the timer: the next pass is due 0.2 seconds after the
    // first and so falls within the 0.2 seconds played here.
    Enter(eBattleState_WaitPlayer);
    world.Play(0.2);
    EXPECT_THAT(heard.Take(), Contains(hideLast).Times(1)) << "not twice as often";
    Enter(eBattleState_StartCount);
    Enter(eBattleState_Round);
    // Throws away what the countdown and the round start told the fighters, so that the second
    // played below shows only the hook.
    heard.Take();
    world.Play(1);
    EXPECT_THAT(heard.Take(), IsEmpty());
}

TEST_F(BattlesTest, ARelayKnowsWhoWonEachRound) {
    NetData::gameModeType = eContentsType_3vs3Relay;
    NetData::GetCharInfo().Cuid = 1;
    heard.Event(events::WaitPlayData).Port<ports::Add3vs3RelayDeathInfo>().Port<ports::SetRelayPlayer>();
    Enter(eBattleState_WaitPlayer);
    Enter(eBattleState_StartCount);
    EXPECT_THAT(*NetData::roundPlayerCuids, ElementsAre(1, 3));
    EXPECT_THAT(heard.Take(), ElementsAre("WaitPlayData"));

    // Nobody has been shown yet, so this only lists 1 and 3 with an undecided round.
    Enter(eBattleState_NextRoundWait, {1, 3});
    NetData::loseCuid = {1, 3};  // the HUD has shown them
    Enter(eBattleState_NextRoundWait, {1, 4});
    // The first two calls come from the first wait. In the second, the loser 3 is reported before
    // 1 and 4 are set; the leading 1 or 0 tells whether the player is in team A.
    EXPECT_THAT(heard.Take(), ElementsAre("SetRelayPlayer 1 1", "SetRelayPlayer 0 3", "Add3vs3RelayDeathInfo 3",
                                          "SetRelayPlayer 1 1", "SetRelayPlayer 0 4"))
        << "who comes next has beaten nobody";
    // Player 1 stayed and 3 was replaced, so their open 0 became 1 and 2; player 4 is new and
    // keeps the 0.
    EXPECT_THAT(Rounds(1), ElementsAre(1));
    EXPECT_THAT(Rounds(3), ElementsAre(2));
    EXPECT_THAT(Rounds(4), ElementsAre(0));
    Enter(eBattleState_StartCount);
    EXPECT_THAT(heard.Take(), IsEmpty()) << "only the first round lays out the teams";

    NetData::GetClearChangeBattleState();
    EXPECT_EQ(NetData::GetAddBattleModePlayerResult(1), nullptr);
}
