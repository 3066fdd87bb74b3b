#include <gtest/gtest.h>

#include "client/model/contents/ContentsMode.h"
#include "client/model/pvp/BattleState.h"
#include "client/model/pvp/Battles.h"
#include "features/pvp/ContestPopups.h"
#include "features/pvp/UIBattleFieldPanel.h"
#include "features/pvp/records/PvpRecordPanels.h"
#include "gamedata/lookups/Level.h"
#include "gamedata/rows/LevelTable.h"
#include "practice/PlayTest.h"
#include "practice/game/Giving.h"
#include "practice/game/contests/Standings.h"
#include "practice/game/neighbours/Neighbours.h"
#include "practice/game/world/Combat.h"
#include "practice/game/world/Instance.h"
#include "practice/game/world/Travel.h"
#include "ui/panel/UIMgr.h"

using namespace practice;
using enum projectvosk_enum::eContentsType;

namespace {

struct ContestsTest : PlayTest {
    void SetUp() override {
        ASSERT_TRUE(practice.GoToTown());
        ASSERT_TRUE(practice.Until([this] { return ActorOf(Me()); }));
        GiveExp(Me(), int64_t(GameCoreGroupLowData::GetLevelByLevel(10)->TotalExp));
        ASSERT_TRUE(practice.Until([] { return NetData::GetCharInfoCurrentLevel() >= 10; }));
    }
    Player& Me() { return *practice.server->game.Players().at(0); }
    static int32_t Tickets(projectvosk_enum::eContentsType mode) {
        const auto* record = NetData::GetDuelModeInfoData(mode);
        return record ? int32_t(record->enter_ticket_count) : -1;
    }
    // Whoever stands against the player falls at the next blow.
    void Weaken() {
        for (const auto& [id, actor] : InstanceOf(Me())->stage->All())
            if (actor->side == 2) HealthOf(*actor).CurHp = 1;
    }
};

}  // namespace

TEST_F(ContestsTest, ADuelCostsATicketAndLeadsBack) {
    UIMgr::OpenPanel<UIBattleFieldPanel>(BattleFieldContentType::Cartel);
    Await("playButton");
    Look("contest-duels");
    EXPECT_EQ(Tickets(eContentsType_1vs1AI), 5);
    Press("infoButton");
    ASSERT_TRUE(practice.Until([] { return UIMgr::isOpenPanel<UICartelRankingPopup>(); }));
    Look("contest-ranking");
    Press("closeBtn");
    Press("rewardInfoButton");
    ASSERT_TRUE(practice.Until([] { return UIMgr::isOpenPanel<UICartelRewardPopUp>(); }));
    Look("contest-rewards");
    Press("closeBtn");

    const auto home = Mine().Info().LastStageId;
    Press("playButton");
    Press("twoBtnYesComp");
    ASSERT_TRUE(practice.Until([this] { return InstanceOf(Me()) && ActorOf(Me()) && NetData::isPVPMode(); }));
    ASSERT_TRUE(practice.Until(
        [] { return NetData::GetChangeBattleStateData().state_id == NetData::eBattleState::eBattleState_Round; }));
    Look("contest-duel");
    Weaken();
    Await("cpText");
    Look("contest-result");
    Press("okBtn");
    ASSERT_TRUE(practice.Until([] { return !NetData::isPVPMode() && ports::IsInGameActive(); }));
    Await("playButton");
    Look("contest-after");
    EXPECT_EQ(Tickets(eContentsType_1vs1AI), 4);
    EXPECT_EQ(Mine().Info().LastStageId, home);
}

TEST_F(ContestsTest, TeamsFindOneAnother) {
    UIMgr::OpenPanel<UIBattleFieldPanel>(BattleFieldContentType::HallOfWarriors);
    Await("matchingStartBtn");
    Look("contest-heroes");
    Press("matchingStartBtn");
    Await("matchingBtn");
    Look("contest-queue");
    Await("matchingReadyBtn");
    Look("contest-match");
    Press("matchingReadyBtn");
    ASSERT_TRUE(practice.Until([this] { return InstanceOf(Me()) && ActorOf(Me()) && NetData::isPVPMode(); }));
    ASSERT_TRUE(practice.Until(
        [] { return NetData::GetChangeBattleStateData().state_id == NetData::eBattleState::eBattleState_Round; }));
    Look("contest-battle");
    Weaken();
    Await("cpText");
    Look("contest-battle-result");
    Press("okBtn");
    ASSERT_TRUE(practice.Until([] { return !NetData::isPVPMode() && ports::IsInGameActive(); }));
}

// One of each side fights at a time; the others watch, and show how they feel about it.
TEST_F(ContestsTest, ARelayIsFoughtByTurns) {
    UIMgr::OpenPanel<UIBattleFieldPanel>(BattleFieldContentType::BattleArena);
    Press("matchingStartBtn");
    Press("matchingReadyBtn");
    ASSERT_TRUE(practice.Until(
        [] { return NetData::GetChangeBattleStateData().state_id == NetData::eBattleState::eBattleState_Round; }));
    Press("emoticonBtn");
    Look("contest-relay");
    Press("EmoticonBtn");
    Look("contest-relay-round");
    using enum NetData::eBattleState;
    int rounds = 1;
    auto state = eBattleState_Round;
    ASSERT_TRUE(practice.Until([&] {
        Weaken();
        const auto now = NetData::GetChangeBattleStateData().state_id;
        rounds += now == eBattleState_RelayRound && state != now;
        return (state = now) == eBattleState_Result;
    }));
    EXPECT_GE(rounds, 3) << "three had to be beaten";
    Await("cpText");
    Look("contest-relay-result");
    Press("okBtn");
    ASSERT_TRUE(practice.Until([] { return !NetData::isPVPMode() && ports::IsInGameActive(); }));
}

// Both fights come to the record, and the winner may taunt the loser once.
TEST_F(ContestsTest, FightsInTheFieldAreRemembered) {
    GiveStack(Me(), 2, 1000);
    Stage& stage = *Me().server.parts.Get<Stages>().Share(Mine().Info().LastStageId);
    const Neighbour& rival = *FindNeighbour("Tancred");
    Die(stage, Bring(stage, rival, ActorOf(Me())->position), ActorOf(Me())->Id());
    ASSERT_TRUE(practice.Until([] { return NetData::GetPvpData().pvpRecordInfoes.size() == 1; }));

    UIMgr::OpenPanel<UIPVPPanel>();
    Await("selectBtn");
    Look("pvp-records");
    Press("selectBtn");
    Await("ridiculeBtn");
    Look("pvp-detail");
    Press("ridiculeBtn");
    Look("pvp-taunt");
    Press("twoBtnYesComp");
    ASSERT_TRUE(practice.Until([&] { return Mine().state.PvpListInfos[0]->PvpOptionCnt == 1; }));
    Look("pvp-taunted");
    Press("closeBtn");
    Press("closeBtn");

    Die(stage, *ActorOf(Me()), Bring(stage, rival, ActorOf(Me())->position).Id());
    ASSERT_TRUE(practice.Until([] { return NetData::GetPvpData().pvpRecordInfoes.size() == 2; }));
    Look("pvp-beaten");
}
