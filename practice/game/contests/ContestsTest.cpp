/*
 * Plays the contests through the client's own panels against a practice server and checks both
 * ends: what the client was told (NetData, UIMgr) and what the server holds (Mine, StandingOf,
 * InstanceOf). A typical test opens a contest panel, presses buttons by name, waits for the round,
 * weakens the rivals and then looks at the result and the way home. Client and server settle at
 * their own pace, so a step that depends on an answer waits for a condition first; a check moved
 * ahead of its wait would read the old state.
 */
#include <gtest/gtest.h>

#include "client/model/contents/ContentsMode.h"
#include "client/model/items/Items.h"
#include "client/model/pvp/BattleState.h"
#include "client/model/pvp/Battles.h"
#include "client/model/pvp/Matching.h"
#include "client/requests/Battles.h"
#include "features/pvp/ContestPopups.h"
#include "features/pvp/Contests.h"
#include "features/pvp/UIBattleFieldPanel.h"
#include "features/pvp/records/PvpRecordPanels.h"
#include "features/shop/cash/UICashShopPanel.h"
#include "gamedata/lookups/Battle.h"
#include "gamedata/lookups/Character.h"
#include "gamedata/lookups/Level.h"
#include "gamedata/rows/Battle_RotationTable.h"
#include "gamedata/rows/CharacterTable.h"
#include "gamedata/rows/LevelTable.h"
#include "hud/battle/UIBattleInGameHudPanel.h"
#include "practice/PlayTest.h"
#include "practice/game/Giving.h"
#include "practice/game/contests/Fights.h"
#include "practice/game/contests/Standings.h"
#include "practice/game/neighbours/Neighbours.h"
#include "practice/game/world/Combat.h"
#include "practice/game/world/Instance.h"
#include "practice/game/world/Travel.h"
#include "rules/time/BattleModes.h"
#include "startup/core/GameCoreManager.h"
#include "ui/actions/SocialActions.h"
#include "ui/message/MessageViews.h"
#include "ui/panel/UIMgr.h"
#include "world/units/UnitBase.h"
#include "world/units/Units.h"

class UIQuestAcceptPopUp;

using namespace practice;
using enum projectvosk_enum::eContentsType;

namespace {

// A player in town at level ten or above is where these tests start from. Helpers ending in the
// server's records (Standing, Weaken) change the game directly, while Tickets reads the client's
// copy, so a test that compares them also checks that the news got through.
struct ContestsTest : PlayTest {
    // The assertions are fatal, and a fatal failure in SetUp keeps the test body from running, so
    // no test starts without an actor or below the level. The actor has to stand in the town
    // before the experience is given.
    void SetUp() override {
        ASSERT_TRUE(practice.GoToTown());
        ASSERT_TRUE(practice.Until([this] { return ActorOf(Me()); }));
        // The whole sum for level ten is given on top of what the player already has, which is why
        // the wait below asks for at least 10 and not for exactly 10.
        GiveExp(Me(), int64_t(GameCoreGroupLowData::GetLevelByLevel(10)->TotalExp));
        ASSERT_TRUE(practice.Until([] { return NetData::GetCharInfoMaxAchieveLevel() >= 10; }));
        UIMgr::Close<UIQuestAcceptPopUp>();  // the level has brought a quest
    }
    // The client's count, not the server's. Without a record it is -1, so that missing data can't
    // pass for a player who has used up his tickets; inside a wait it simply means to go on
    // waiting.
    static int32_t Tickets(projectvosk_enum::eContentsType mode) {
        const auto* record = NetData::GetDuelModeInfoData(mode);
        return record ? int32_t(record->enter_ticket_count) : -1;
    }
    // The server's standing in the duel contest, by reference, so that tests can set tickets and
    // hasFought in place. It is looked up at each call; after ComeBackAfter the tests ask again
    // instead of keeping an old reference.
    ContestStanding& Standing() { return StandingOf(Me(), BattleOf(uint32_t(eContentsType_1vs1AI))); }
    // Whoever stands against the player falls at the next blow.
    void Weaken() {
        // The player must be in an instance here, as its stage is used without a check. Those on
        // the stage now are changed, so a rival who steps in later keeps his full health until the
        // next call.
        for (const auto& [id, actor] : InstanceOf(Me())->stage->All())
            if (actor->side == 2) HealthOf(*actor).CurHp = 1;
    }
};

}  // namespace

// One ticket is paid, 5 before and 4 after, and the stage the player is said to be in is the same
// as before the duel.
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
    // Server and client are both asked: the instance and the actor in it belong to the server,
    // isPVPMode to the client. The round starts later still, hence the second wait.
    ASSERT_TRUE(practice.Until([this] { return InstanceOf(Me()) && ActorOf(Me()) && NetData::isPVPMode(); }));
    ASSERT_TRUE(practice.Until(
        [] { return NetData::GetChangeBattleStateData().state_id == NetData::eBattleState::eBattleState_Round; }));
    Look("contest-duel");
    // Done once the round runs, so that the next blow decides the duel and the result panel with
    // its cpText can be awaited.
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

// Five tickets become six, so a bought one goes beyond the five that a new day fills up to.
TEST_F(ContestsTest, TicketsAreBought) {
    constexpr uint32_t kDiamonds = 1;
    // The diamonds are entered twice, for the player on the server and in the client's item data.
    GiveStack(Me(), kDiamonds, 100);
    NetData::AddItemData(kDiamonds, 100, false);
    UIMgr::OpenPanel<UIBattleFieldPanel>(BattleFieldContentType::Cartel);
    Await("playButton");
    Press("ticketInfoButton");
    Await("btn");
    Look("contest-tickets");
    // The first offer in the grid is pressed through the panel object and not by a name.
    ui::test::Press(UIMgr::GetPanel<UICashShopPanel>()->goodsPanelTab.shopGrid.At(0)->buyBtn);
    Press("buyBtn");
    Press("twoBtnYesComp");
    ASSERT_TRUE(practice.Until([] { return Tickets(eContentsType_1vs1AI) == 6; }));
    Look("contest-ticket-bought");
    Press("okBtn");  // to the contests
    Await("playButton");
    Look("contest-tickets-bought");
}

// Neither a cut line nor its wounds go on at home, but the defeat counts, and its result waits.
TEST_F(ContestsTest, WhoCutsTheLineHasLost) {
    // Kept from before the duel: the player dies in it, yet must have this same health once he is
    // home again.
    const uint32_t health = Mine().health.CurHp;
    UIMgr::OpenPanel<UIBattleFieldPanel>(BattleFieldContentType::Cartel);
    Press("playButton");
    Press("twoBtnYesComp");
    ASSERT_TRUE(practice.Until(
        [] { return NetData::GetChangeBattleStateData().state_id == NetData::eBattleState::eBattleState_Round; }));
    const Battle_InfoTable& battle = BattleOf(uint32_t(eContentsType_1vs1AI));
    // Read before the death, since the defeat is expected to lower it. The battle row stays valid
    // for the whole test, but the standing is asked for anew after the reconnection.
    const int32_t score = StandingOf(Me(), battle).score;
    // The last argument is the killer's id; with 0 nobody is named. The line is cut right after,
    // before the player has dealt with any result.
    Die(*StageOf(Me()), *ActorOf(Me()), 0);
    practice.server->game.CutConnections();
    // First the client has to notice the cut. Without this wait the next one would hold at once,
    // as a client that hasn't noticed yet isn't reconnecting either.
    ASSERT_TRUE(practice.Until([] { return GameCoreManager::instance()->IsReconnecting(); }));
    ASSERT_TRUE(practice.Until([] { return !GameCoreManager::instance()->IsReconnecting(); }));
    // The order matters: the server must have a player again before Me() is asked for his actor,
    // and && stops at the first part that fails.
    ASSERT_TRUE(practice.Until(
        [this] { return !practice.server->game.Players().empty() && ActorOf(Me()) && ports::IsInGameActive(); }));
    EXPECT_LT(StandingOf(Me(), battle).score, score);
    EXPECT_EQ(Mine().health.CurHp, health);
    EXPECT_FALSE(NetData::isPVPMode());
    UIMgr::OpenPanel<UIBattleFieldPanel>(BattleFieldContentType::Cartel);
    Await("cpText");
    Look("contest-missed-result");
}

TEST_F(ContestsTest, ADuelThatEndsWithTheServerHasItsResultTheNextEvening) {
    // The first turn breaks off an undecided duel, the second one in which the player has just
    // fallen. Both have to end as a loss.
    for (const bool isDecided : {false, true}) {  // at the very last moment
        SCOPED_TRACE(isDecided);
        UIMgr::OpenPanel<UIBattleFieldPanel>(BattleFieldContentType::Cartel);
        Press("playButton");
        Press("twoBtnYesComp");
        ASSERT_TRUE(Comes(
            [] { return NetData::GetChangeBattleStateData().state_id == NetData::eBattleState::eBattleState_Round; }));
        if (isDecided) Die(*StageOf(Me()), *ActorOf(Me()), 0);
        // Taken after Die on purpose. The check below wants a lower score than this, so the loss
        // has to be entered after this point and still reach the client.
        const int32_t score = Standing().score;
        ComeBackAfter(1);  // the first time into a new season
        EXPECT_GT(Mine().health.CurHp, 0u);
        EXPECT_FALSE(NetData::isPVPMode());
        UIMgr::OpenPanel<UIBattleFieldPanel>(BattleFieldContentType::Cartel);
        Await("cpText");
        Wait();
        EXPECT_LT(NetData::GetNotiBattleResultData().duel_mode_info->score, score);
        Look("contest-next-evening");
        // The second turn opens the contest panel from scratch, so nothing of this result may be
        // left lying over it.
        UIMgr::PanelsAllClose();
    }
}

// A day fills up the tickets, and a reward that nobody fetched in a season comes by mail.
TEST_F(ContestsTest, NothingIsLostWithANewDayOrSeason) {
    // More tickets than a day gives are kept: 8 stay 8, while the 2 set further down are filled up
    // to 5.
    Standing().tickets = 8;
    // Marks the player as having taken part in the season that is about to end; after the seven
    // days he must have a lastRank from it.
    Standing().hasFought = true;
    ComeBackAfter(7);
    EXPECT_EQ(Standing().tickets, 8);
    EXPECT_TRUE(Standing().lastRank);
    Standing().tickets = 2;
    Standing().hasFought = true;
    // Counted after the first season's end, so the two more letters wanted below are those of the
    // second week alone.
    const size_t letters = Mine().state.listUnitMailInfo.size();
    ComeBackAfter(7);
    EXPECT_EQ(Standing().tickets, 5);
    EXPECT_TRUE(Standing().lastRank);
    EXPECT_EQ(Mine().state.listUnitMailInfo.size(), letters + 2);
}

TEST_F(ContestsTest, ClassDuelsAreAmongThoseOfOneClass) {
    UIMgr::OpenPanel<UIBattleFieldPanel>(BattleFieldContentType::Strongest);
    Await("playButton");
    Look("contest-class-duels");
    // Rivals are compared by the class group of their characters, so a different character of the
    // same class is right too.
    const auto classOf = [](uint32_t character) {
        return GameCoreGroupLowData::GetCharacterByTid(character)->ClassGroup;
    };
    for (const auto& rival : NetData::GettBattleCharacterInfoData())
        EXPECT_EQ(classOf(rival->CharacterTid), classOf(Mine().Info().CharacterTid)) << std::string(rival->NickName);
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
    // Being ready isn't enough: the match leads into an instance on the server, and the client has
    // to follow into PvP mode before its battle state means anything.
    ASSERT_TRUE(practice.Until([this] { return InstanceOf(Me()) && ActorOf(Me()) && NetData::isPVPMode(); }));
    ASSERT_TRUE(practice.Until(
        [] { return NetData::GetChangeBattleStateData().state_id == NetData::eBattleState::eBattleState_Round; }));
    Look("contest-battle");
    // The second of the other team. The panel knows him by his Cuid while the attack target is a
    // Suid, so the unit is looked up to compare the two.
    auto& rival = UIMgr::GetPanel<UIBattleInGameHudPanel>()->teams.teamB[1];
    ui::test::Press(rival.targetBuffBtn);
    EXPECT_EQ(MyUnit().GetAttackTargetSuid(), CharacterMgr::GetUnitByCuid(rival.Cuid())->GetSuid());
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
    // Two different buttons are pressed here one after the other; their names differ in the first
    // letter's case alone.
    Press("emoticonBtn");
    Look("contest-relay");
    Press("EmoticonBtn");
    Look("contest-relay-round");
    using enum NetData::eBattleState;
    // The first fight runs under the state Round and later ones under RelayRound, so the count
    // starts at 1. Round, RelayRound, RelayRound, Result gives 1 + 1 + 1 = 3.
    int rounds = 1;
    auto state = eBattleState_Round;
    ASSERT_TRUE(practice.Until([&] {
        // Weakened again at each look, because the next rival steps in with health of his own.
        Weaken();
        const auto now = NetData::GetChangeBattleStateData().state_id;
        // Adds one only when the state has just turned into RelayRound. Looks that find the same
        // relay round again add nothing, for state still holds what the last look saw.
        rounds += now == eBattleState_RelayRound && state != now;
        return (state = now) == eBattleState_Result;
    }));
    EXPECT_GE(rounds, 3) << "three had to be beaten";
    const auto& rivals = NetData::GetChangeBattleStateData().pvp_mode_load_ui_info->bteam_cha_info;
    // The matcher wants a list of exactly one entry, so a second result noted for the first rival
    // would fail here.
    EXPECT_THAT(NetData::GetAddBattleModePlayerResult(rivals.at(0)->cuid)->result, testing::ElementsAre(2));
    Await("cpText");
    Look("contest-relay-result");
    Press("okBtn");
    ASSERT_TRUE(practice.Until([] { return !NetData::isPVPMode() && ports::IsInGameActive(); }));
}

// The clock jumps three hours in the middle of a round, and the round has to go on as if a few
// seconds had passed.
TEST_F(ContestsTest, WaitForAMachineThatSleeps) {
    const auto others = AllNeighbours();
    for (const auto mode : {eContentsType_1vs1AI, eContentsType_3vs3Relay}) {
        SCOPED_TRACE(int(mode));
        // The fight is begun on the server directly, without tickets or matching. The same two
        // sides of three, with the player first, are handed over for both modes; at least five
        // neighbours must exist.
        BeginFight(*practice.server, BattleOf(uint32_t(mode)),
                   {{{Mine().Cuid(), others[0].id, others[1].id}, {others[2].id, others[3].id, others[4].id}}});
        const auto isInRound = [] {
            return NetData::GetChangeBattleStateData().state_id == NetData::eBattleState::eBattleState_Round;
        };
        ASSERT_TRUE(Comes(isInRound));
        // Enough health that nobody falls during the waits, which would end the round for another
        // reason than the clock.
        for (const auto& [id, actor] : InstanceOf(Me())->stage->All()) HealthOf(*actor).CurHp = 1'000'000;
        Wait(1);
        // stod reads the number the text begins with and throws if there is none, so the clock
        // must already be showing one; the second's wait above gives it time for that.
        const auto shown = [] { return std::stod(UIMgr::GetPanel<UIBattleInGameHudPanel>()->clock.timeText.Value()); };
        const double left = shown();
        // 10,800 seconds at one stroke, then two seconds of ordinary play. The display may have
        // moved by at most 5: from 90, for example, anything from 85 to 95 passes.
        practice.world.clock.Advance(3 * 3600);
        Wait(2);
        ASSERT_TRUE(InstanceOf(Me()));
        EXPECT_TRUE(isInRound()) << "the first";
        EXPECT_NEAR(shown(), left, 5);
        // Compared with the server's own time only where that isn't zero.
        if (const double seconds = InstanceOf(Me())->SecondsLeft()) EXPECT_NEAR(shown(), seconds, 3);
        // The player must be fully home before the next mode begins, or its waits could be met by
        // what remains of this fight.
        MClient::OnReqExitMode();
        ASSERT_TRUE(Comes([this] { return ActorOf(Me()) && !NetData::isPVPMode() && ports::IsInGameActive(); }));
    }
}

// The ready button is awaited but never pressed. Once the time for it is over the client is out of
// the queue, shows a message, offers the start button again and still has its five tickets.
TEST_F(ContestsTest, WhoIsntReadyInTimeLosesHisPlaceAndIsToldSo) {
    UIMgr::OpenPanel<UIBattleFieldPanel>(BattleFieldContentType::HallOfWarriors);
    Press("matchingStartBtn");
    Await("matchingReadyBtn");
    EXPECT_TRUE(Comes([] { return NetData::GetMatchingState() == eMatchingState::NoneMatching; }));
    EXPECT_TRUE(Comes([] { return UIMgr::isOpenPanel<UIToastErrorMassage>(); }));
    Await("matchingStartBtn");
    EXPECT_EQ(Tickets(eContentsType_3vs3), 5);
}

TEST_F(ContestsTest, WhoLeavesAMatchByChoiceIsNotToldThatHeWasLate) {
    UIMgr::OpenPanel<UIBattleFieldPanel>(BattleFieldContentType::HallOfWarriors);
    Press("matchingStartBtn");
    Await("matchingReadyBtn");
    bool goesOn = false;
    // goesOn is set by what the popup was asked to do afterwards. The wait wants this as well as
    // the end of the matching, so leaving must both take effect and hand control back.
    UILogic::ShowMatchingCancelPopup("Leave it?", {GameCoreManager::instance(), [&] { goesOn = true; }});
    Press("twoBtnYesComp");
    ASSERT_TRUE(Comes([&] { return goesOn && NetData::GetMatchingState() == eMatchingState::NoneMatching; }));
    // That a message stays away can't be waited for, so half a second is allowed in which a late
    // one would show.
    Wait(0.5);
    EXPECT_FALSE(UIMgr::isOpenPanel<UIToastErrorMassage>());
}

// Whoever leaves the result alone is carried home, and nothing of that battle comes along into the next one.
TEST_F(ContestsTest, TheNextRelayBeginsAnew) {
    using enum NetData::eBattleState;
    const auto state = [] { return NetData::GetChangeBattleStateData().state_id; };
    for (const int battle : {1, 2}) {
        SCOPED_TRACE(battle);
        UIMgr::OpenPanel<UIBattleFieldPanel>(BattleFieldContentType::BattleArena);
        Press("matchingStartBtn");
        Press("matchingReadyBtn");
        // Caught while the fighters are still being counted in, as the check on drawn weapons is
        // about the time before the round.
        ASSERT_TRUE(Comes([&] { return state() == eBattleState_StartCount && NetData::isPVPMode(); }));
        ASSERT_TRUE(Comes([] { return MyUnit().GetBattleType(); })) << "weapons are drawn while all are counted in";
        Look("relay-count-" + std::to_string(battle));
        ASSERT_TRUE(Comes([&] { return state() == eBattleState_Round; }));
        EXPECT_TRUE(Comes([] { return UIMgr::GetRaw("CountStartPanel"); }));
        // In the second battle a result left from the first, such as the 2 of a beaten rival,
        // would fail here. Fighters without a record are passed over, and an empty list is fine
        // too.
        for (const auto* team : {&NetData::GetChangeBattleStateData().pvp_mode_load_ui_info->ateam_cha_info,
                                 &NetData::GetChangeBattleStateData().pvp_mode_load_ui_info->bteam_cha_info})
            for (const auto& fighter : *team)
                if (const auto* rounds = NetData::GetAddBattleModePlayerResult(fighter->cuid))
                    EXPECT_THAT(rounds->result, testing::Each(0)) << uint64_t(fighter->cuid);
        // The comma runs Weaken at each look and takes the state as the answer, so the rivals who
        // step in later are weakened as well.
        ASSERT_TRUE(Comes([&] { return Weaken(), state() == eBattleState_Result; }));
        // No button is pressed on the result: the player has to be brought out of the instance
        // without one.
        ASSERT_TRUE(Comes([this] { return !InstanceOf(Me()) && ActorOf(Me()) && ports::IsInGameActive(); }));
        UIMgr::PanelsAllClose();
    }
}

TEST_F(ContestsTest, WhoWaitsForAMatchCanLeaveItThoughTheContestHasClosed) {
    UIMgr::OpenPanel<UIBattleFieldPanel>(BattleFieldContentType::Honor);
    Press("matchingStartBtn");
    Await("matchingBtn");
    const Contest& honor = *ContestAt(BattleFieldContentType::Honor);
    // The rotation in force at this moment names the row to change; another row of the same
    // contest would leave it open.
    const auto rotation = BattleModeHelper::PvpSchedulerUpdate(honor.mode);
    auto* row =
        const_cast<Battle_RotationTable*>(GameCoreGroupLowData::GetBattleRotationByTid(rotation.battleRotationTid));
    ASSERT_TRUE(row);
    // The contest is shut while the player already waits in the queue. The assertion after it
    // makes sure of that, since otherwise the test would merely leave an open contest.
    row->Service = 0;
    ASSERT_FALSE(BattleModeHelper::WhyClosed(honor.mode).empty());
    Wait(2);
    Look("contest-closed-while-waiting");
    Press("matchingBtn");
    Press("twoBtnYesComp");
    EXPECT_TRUE(Comes([] { return NetData::GetMatchingState() == eMatchingState::NoneMatching; }));
    EXPECT_TRUE(Comes([] { return Reach("dimLockText"); })) << "now it says why";
}

// On Mondays from ten to five on, and it is one.
TEST_F(ContestsTest, WhileItsRankingIsSettledNoContestIsSaidToBeOpen) {
    // ComeBackAfter counts in days, so a minute is 1/1440. The first absence is 4 * 60 + 52 = 292
    // minutes, about 0.203 of a day, and the second ten minutes more.
    constexpr double kMinute = 1. / (24 * 60);
    Await("alarmBtn");
    ComeBackAfter((4 * 60 + 52) * kMinute);
    UIMgr::PanelsAllClose();
    // The menu button shows that the screen is up again. Without it the missing alarm button could
    // just mean that nothing has been drawn yet.
    Await("menuListBtn");
    EXPECT_FALSE(Reach("alarmBtn"));
    ComeBackAfter(10 * kMinute);
    UIMgr::PanelsAllClose();
    Await("alarmBtn");
}

// Both fights come to the record, and the winner may taunt the loser once.
TEST_F(ContestsTest, FightsInTheFieldAreRemembered) {
    GiveStack(Me(), 2, 1000);
    Stage& stage = *Me().server.parts.Get<Stages>().Share(Mine().Info().LastStageId);
    const Neighbour& rival = *FindNeighbour("Tancred");
    // Die takes the stage, the one who falls and the id of the one who did it. Bring sets the
    // rival down where the player stands and returns his actor, so the player is the winner here;
    // further down the parts are swapped.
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
    // The taunt is counted in the server's record of the fight, so this holds once it has really
    // been accepted and not merely pressed.
    ASSERT_TRUE(practice.Until([&] { return Mine().state.PvpListInfos[0]->PvpOptionCnt == 1; }));
    Look("pvp-taunted");
    Press("closeBtn");
    Press("closeBtn");

    Die(stage, *ActorOf(Me()), Bring(stage, rival, ActorOf(Me())->position).Id());
    ASSERT_TRUE(practice.Until([] { return NetData::GetPvpData().pvpRecordInfoes.size() == 2; }));
    Look("pvp-beaten");
}

// Whoever was beaten may go to where the winner is now, for a price.
TEST_F(ContestsTest, ARevengeLeadsToTheWinner) {
    constexpr uint32_t kElsewhere = 102, kHalls = 2101;
    GiveStack(Me(), 2, 1000);
    // Taken after the gold is given and before anything is paid: it must be unchanged after the
    // refused journey and lower after the one that succeeds.
    const auto before = CountOf(Mine(), 2);
    Stages& stages = Me().server.parts.Get<Stages>();
    Stage& here = *stages.Share(Mine().Info().LastStageId);
    const Neighbour& rival = *FindNeighbour("Tancred");
    Die(here, *ActorOf(Me()), Bring(here, rival, ActorOf(Me())->position).Id());
    ASSERT_TRUE(practice.Until([] { return NetData::GetPvpData().pvpRecordInfoes.size() == 1; }));
    Look("pvp-fallen");
    // The player has fallen and must be alive again before he can travel, so the button is pressed
    // until the server says he is.
    PressUntil("okBtn", [this] { return ActorOf(Me()) && !ActorOf(Me())->IsDead(); });
    // The rival is taken off one stage before he is brought to the next, so that there is a single
    // place to which the revenge can lead.
    here.Remove(rival.id);
    Bring(*stages.Share(kHalls), rival, {});

    UIMgr::OpenPanel<UIPVPPanel>();
    Press("selectBtn");
    Await("revengeBtn");
    Look("pvp-revenge");
    Press("revengeBtn");
    Look("pvp-revenge-price");
    Press("okBtn");
    // A refusal brings nothing to wait for, so two seconds pass before the gold is checked. The
    // question about the price stays open, which is why okBtn can be pressed again below without
    // going through the records.
    Wait(2);
    EXPECT_EQ(CountOf(Mine(), 2), before) << "a quest bars the halls";
    stages.Share(kHalls)->Remove(rival.id);
    Bring(*stages.Share(kElsewhere), rival, {});
    Press("okBtn");
    ASSERT_TRUE(practice.Until([&] { return Mine().Info().LastStageId == kElsewhere && ActorOf(Me()); }));
    const Actor& winner = *StageOf(Me())->Find(rival.id);
    // Distance on the ground, with the height left out. The player should arrive near the winner,
    // within 10, but not on the very same spot.
    const float away =
        std::hypot(winner.position.x - ActorOf(Me())->position.x, winner.position.z - ActorOf(Me())->position.z);
    EXPECT_GT(away, 0.5f);
    EXPECT_LT(away, 10);
    EXPECT_LT(CountOf(Mine(), 2), before);
    ASSERT_TRUE(practice.Until([] { return ports::IsInGameActive(); }));
    Look("pvp-revenge-there");
}

TEST_F(ContestsTest, ATauntIsPaidOnceWhateverGoesWrong) {
    constexpr uint32_t kGold = 2;
    GiveStack(Me(), kGold, 1000);
    // Summed over all fights, because the records of earlier turns remain in the list.
    const auto taunts = [this] {
        uint32_t all = 0;
        for (const auto& fight : Mine().state.PvpListInfos) all += fight->PvpOptionCnt;
        return all;
    };
    // The body may run several times for one player, so its checks are relative to the start of
    // the turn: one more fight, one more taunt, 50 less gold.
    ForEachFault({"res_PvpMockery"}, [&] {
        const size_t fights = Mine().state.PvpListInfos.size();
        Die(*StageOf(Me()), Bring(*StageOf(Me()), *FindNeighbour("Tancred"), ActorOf(Me())->position),
            ActorOf(Me())->Id());
        ASSERT_TRUE(Comes([&] { return NetData::GetPvpData().pvpRecordInfoes.size() == fights + 1; }));
        const uint32_t before = taunts();
        const uint64_t gold = CountOf(Mine(), kGold);
        UIMgr::PanelsAllClose();
        PressWhatUntil(
            [&]() -> ui::Node* {
                // The step nearest to the goal is looked for first: the confirmation, then the
                // taunt, then the record, and last the panel itself. Wherever a lost answer throws
                // the player back to, the way goes on from there; null means that there is nothing
                // to press just now.
                for (const char* button : {"twoBtnYesComp", "ridiculeBtn"})
                    if (ui::Node* found = Reach(button)) return found;
                if (Reach("selectBtn"))  // of the last fight
                    return &UIMgr::GetPanel<UIPVPPanel>()->loopRecordScroll.At(0)->opponentInfoButton;
                if (ports::IsInGameActive() && Reach("menuListBtn")) UIMgr::OpenPanel<UIPVPPanel>();
                return nullptr;
            },
            [&] { return taunts() > before; });
        // Both ends must agree on the gold before it is counted, or a payment still on its way
        // would be missed.
        EXPECT_TRUE(Comes([&] {
            return !practice.server->game.Players().empty() && ActorOf(Me()) && ports::IsInGameActive() &&
                   NetData::GetStackableItemCount(kGold) == CountOf(Mine(), kGold);
        }));
        // The price is 50, so 1000 becomes 950; a repeated request that was charged again would
        // leave 900.
        EXPECT_EQ(CountOf(Mine(), kGold), gold - 50);
        EXPECT_EQ(taunts(), before + 1);
    });
}

// Whatever gets lost on the way, both the fight and the way home are found.
TEST_F(ContestsTest, NobodyIsStuckInADuel) {
    const Battle_InfoTable& battle = BattleOf(uint32_t(eContentsType_1vs1AI));
    const auto isThere = [this] { return !practice.server->game.Players().empty() && ActorOf(Me()); };
    ForEachFault({"res_ai_match", "noti_change_battle_state", "noti_battle_result", "res_exit_mode"}, [&] {
        // Filled up for each turn, so that duels fought for earlier faults don't use up the
        // tickets.
        StandingOf({*practice.server, Mine()}, battle).tickets = 5;
        const auto challenge = [&]() -> ui::Node* {
            for (const char* name : {"gameStartBtn", "refreshButton"})
                if (ui::Node* found = Reach(name)) return found;
            // The panel is opened only for a player who is on the server, out of any instance and
            // in the running game, and only if it isn't open yet.
            if (isThere() && !InstanceOf(Me()) && ports::IsInGameActive() && !UIMgr::isOpenPanel<UIBattleFieldPanel>())
                UIMgr::OpenPanel<UIBattleFieldPanel>(BattleFieldContentType::Cartel);
            return Reach("playButton");
        };
        int fights = 0;
        // Asked again and again, it also moves the fight along: during Play it weakens the rival,
        // and at Result it reports success. The instance is fetched anew each time, since a lost
        // connection may have ended it.
        const auto hasFought = [&] {
            const Instance* fight = isThere() ? InstanceOf(Me()) : nullptr;
            if (fight && fight->phase == Instance::Phase::Play) Weaken();
            return fight && fight->phase == Instance::Phase::Result && ++fights;
        };
        PressWhatUntil(challenge, hasFought, "playButton");
        const auto leave = [] {
            ui::Node* start = Reach("gameStartBtn");
            return start ? start : Reach("okBtn");
        };
        // Home means that both ends agree: the server has no instance for the player any more and
        // the client has left PvP mode.
        const auto isHome = [&] {
            return isThere() && !InstanceOf(Me()) && !NetData::isPVPMode() && ports::IsInGameActive();
        };
        PressWhatUntil(leave, isHome, "okBtn");
    });
}

TEST_F(ContestsTest, NobodyIsStuckInAnArena) {
    const Battle_InfoTable& battle = BattleOf(uint32_t(eContentsType_3vs3Relay));
    const auto isThere = [this] { return !practice.server->game.Players().empty() && ActorOf(Me()); };
    ForEachFault({"res_match_reg", "noti_match_maked", "res_match_ready", "noti_change_battle_state"}, [&] {
        StandingOf({*practice.server, Mine()}, battle).tickets = 5;
        // Counts the looks that find the player still waiting in the queue. Nineteen times nothing
        // is pressed, the twentieth presses cancel, and after that the start button can be offered
        // again.
        int waited = 0;  // who hears nothing of his match gives it up
        const auto join = [&]() -> ui::Node* {
            // The ready button stands ahead of the cancel button below, so a match that has been
            // found is taken up and not given up.
            for (const char* name : {"gameStartBtn", "refreshButton", "matchingReadyBtn"})
                if (ui::Node* found = Reach(name)) return found;
            if (isThere() && !InstanceOf(Me()) && ports::IsInGameActive() && !UIMgr::isOpenPanel<UIBattleFieldPanel>())
                UIMgr::OpenPanel<UIBattleFieldPanel>(BattleFieldContentType::BattleArena);
            if (ui::Node* cancel = Reach("matchingBtn")) return ++waited % 20 ? nullptr : cancel;
            return Reach("matchingStartBtn");
        };
        // Weakening at each look carries the relay through its rivals, one after another, until
        // the instance reaches its result.
        const auto hasFought = [&] {
            const Instance* fight = isThere() ? InstanceOf(Me()) : nullptr;
            if (fight && fight->phase == Instance::Phase::Play) Weaken();
            return fight && fight->phase == Instance::Phase::Result;
        };
        PressWhatUntil(join, hasFought, "matchingStartBtn");
        const auto leave = [] {
            ui::Node* start = Reach("gameStartBtn");
            return start ? start : Reach("okBtn");
        };
        const auto isHome = [&] {
            return isThere() && !InstanceOf(Me()) && !NetData::isPVPMode() && ports::IsInGameActive();
        };
        PressWhatUntil(leave, isHome, "okBtn");
    });
}
