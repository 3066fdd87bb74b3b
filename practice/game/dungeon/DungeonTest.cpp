/*
 * Plays dungeons, towers, explorations and bosses through the client's windows against a practice
 * server in the same process. A test can therefore press a button, look at what the client
 * believes and reach into the server's state, all in a few lines. The fixture starts in the
 * village with a high enough level; its helpers found a party, lead it into a vault and kill what
 * is there. Since client and server learn of things at different times, most steps wait for a
 * condition before the next one begins.
 */
#include "client/model/character/CharInfo.h"
#include "client/model/contents/AbyssExplore.h"
#include "client/model/contents/ContentsMode.h"
#include "client/model/contents/Dungeons.h"
#include "client/model/creatures/Creatures.h"
#include "client/model/items/Items.h"
#include "client/reddot/ReddotMgr.h"
#include "client/requests/Contents.h"
#include "client/requests/Items.h"
#include "client/requests/Party.h"
#include "client/requests/World.h"
#include "client/time/ServerTime.h"
#include "features/dungeon/StepPopups.h"
#include "features/dungeon/TimePopups.h"
#include "features/dungeon/boss/UIBossContent.h"
#include "features/dungeon/boss/UIDungeonCommonBossInfoPopup.h"
#include "features/dungeon/run/Agreement.h"
#include "features/dungeon/run/Results.h"
#include "features/dungeon/tower/EndlessPopups.h"
#include "hud/quests/UIHUDDamageReport.h"
#include "platform/window/Input.h"
#include "practice/Pictures.h"
#include "practice/PlayTest.h"
#include "practice/game/Giving.h"
#include "practice/game/social/Parties.h"
#include "practice/game/world/Combat.h"
#include "practice/game/world/Instance.h"
#include "practice/game/world/Travel.h"
#include "rules/dungeons/BossTimes.h"
#include "rules/dungeons/LimitedRewards.h"
#include "rules/dungeons/TimeDungeon.h"
#include "rules/party/MyParty.h"
#include "ui/actions/UseItem.h"
#include "ui/doors/Dungeon.h"
#include "ui/doors/Quest.h"
#include "ui/message/MessageViews.h"
#include "ui/panel/UIMgr.h"
#include "world/HudPorts.h"
#include "world/play/AutoPlay.h"

class UIQuestAcceptPopUp;

using namespace practice;

namespace {

// The dungeon is 5000 and 5001 a step of it; the step's number is also that of the stage one
// arrives in.
constexpr uint32_t kVillage = 101, kVault = 5001, kVaults = 5000, kFirstFloor = 3701;

struct DungeonTest : PlayTest {
    void SetUp() override {
        ASSERT_TRUE(practice.GoToTown());
        ASSERT_TRUE(ArrivesIn(kVillage));
        GiveExp(Self(), 500'000);  // level 10 and more
        // The window closed below comes with the level, so the client has to know the level first.
        ASSERT_TRUE(practice.Until([] { return NetData::GetCharInfoMaxAchieveLevel() >= 10; }, kFrame));
        UIMgr::Close<UIQuestAcceptPopUp>();  // the level has brought a quest
    }
    // Fails when nobody is connected. Conditions that may run during a login check that Players()
    // is not empty before they call this.
    Player& Self() { return *practice.server->game.Players().at(0); }
    bool ArrivesIn(uint32_t stage) {
        return practice.Until(
            [=, this] {
                // Arrived means that both sides agree: the server has the actor on the stage, and
                // the client has loaded that stage and can move its player. A press before that
                // could get lost. The order matters, as Self() needs a player.
                return !practice.server->game.Players().empty() && ActorOf(Self()) && StageOf(Self())->tid == stage &&
                       NetData::m_CurrentStageTid == stage && ports::IsInGameActive() &&
                       ports::GetMainPlayer().isUsable;
            },
            kFrame);
    }
    bool Reaches(Instance::Phase phase) {
        return practice.Until([=, this] { return InstanceOf(Self()) && InstanceOf(Self())->phase == phase; }, kFrame);
    }
    void KillAll() { KillAll(*StageOf(Self())); }
    void KillAll(Stage& stage) {
        // The ids are gathered before anybody dies, so that whatever a death changes in the stage
        // cannot upset the loop over it.
        std::vector<uint64_t> monsters;
        for (const auto& [id, actor] : stage.All())
            if (actor->Is(eActorType::Monster) && !actor->IsDead()) monsters.push_back(id);
        // Mine() instead of Self(), since one test kills the monsters while no player is
        // connected.
        for (const uint64_t id : monsters) Die(stage, *stage.Find(id), Mine().Cuid());
    }
    // The same question as ArrivesIn for the village but without waiting, so it can serve as the
    // end of a PressUntil.
    bool IsHome() {
        return !practice.server->game.Players().empty() && ActorOf(Self()) && StageOf(Self())->tid == kVillage &&
               ports::IsInGameActive();
    }
    static const ReddotMgr::Ids& Dots() { return ReddotMgr::GetContenstUpdateValue(eReddotContentsType::Boss); }
    // With two neighbours, who like to come.
    void FoundParty(uint32_t goal) {
        MClient::OnReqCreateParty(goal, 5, 99, true);
        ASSERT_TRUE(practice.Until([] { return UIPartyManager::GetMemberCount() == 3; }, kFrame));
    }
    // Null while the list has no rows yet, which lets Await ask again. The window itself must be
    // open, as its panel is used unchecked.
    static ui::Node* FirstStep() {
        const auto rows = UIMgr::GetPanel<UIDungeonAccessoryDungeonPopup>()->scrollList.Rows();
        return rows.empty() ? nullptr : Reach("btnEnter", *rows[0]);
    }
    // Stops at the question, so that a test can decline it, agree to it or leave it open.
    void AskForVault() {
        UIMgr::OpenPanel<UIDungeonPanel>(eDungeonTab::Time, 50u);
        Look("DungeonSteps");
        ui::test::Press(Await("btnEnter", FirstStep));
        Await("agreeBtn");
    }
    void EnterVault() {
        AskForVault();
        Press("agreeBtn");
        Look("DungeonAgreement");
        Press("startBtn");
        ASSERT_TRUE(ArrivesIn(kVault));
    }
};

TEST_F(DungeonTest, APartyAgreesWinsAndComesHome) {
    FoundParty(kVault);
    EnterVault();
    ASSERT_TRUE(Reaches(Instance::Phase::Play));
    Look("DungeonRun");
    EXPECT_TRUE(practice.Until([this] { return StageOf(Self())->All().size() >= 8; })) << "its neighbours came along";
    // Read before the monsters die, because the reward is counted as soon as the run is won.
    const int before = UILogic::GetDungeonLimitRewardCntInfo(kVaults, kVault).remaining;
    KillAll();
    ui::Node& exit = Await("exitBtn");
    Look("DungeonCleared");
    EXPECT_EQ(UILogic::GetDungeonLimitRewardCntInfo(kVaults, kVault).remaining, before - 1);
    ui::test::Press(exit);
    EXPECT_TRUE(ArrivesIn(kVillage));
    // Coming home is more than a change of stage: the client's mode, the party's state and the
    // place of each member have to be back as well.
    EXPECT_EQ(*NetData::gameModeType, projectvosk_enum::eContentsType::eContentsType_Base);
    const Party& party = *PartyOf(*practice.server, Self().character->Cuid());
    EXPECT_TRUE(practice.Until([&] { return party.state == projectvosk_enum::ePartyState::ePartyState_Base; }));
    for (const uint64_t cuid : party.members) EXPECT_EQ(WhereIs(*practice.server, cuid).stage, StageOf(Self()));
}

TEST_F(DungeonTest, EverybodyAnswersEachQuestionAnew) {
    FoundParty(kVault);
    AskForVault();
    using platform::InputEvent;
    // A key goes down and up with a frame for each, so the client sees a whole press. The question
    // must survive it, as the others depend on an answer.
    for (const auto kind : {InputEvent::Kind::KeyDown, InputEvent::Kind::KeyUp}) {
        platform::Input::Push({.kind = kind, .key = platform::Key::Escape});
        practice.world.Frame();
    }
    EXPECT_TRUE(Reach("agreeBtn")) << "the others wait";
    Press("declineBtn");
    EXPECT_TRUE(practice.Until([] { return !UIMgr::isOpenPanel<DungeonRuneEnterAgreementPanel>(); }, kFrame));
    Wait(31);
    UIMgr::PanelsAllClose();
    // Asked a second time after a refusal. If the old answer still counted, agreeing now would not
    // get the party in.
    AskForVault();
    Wait(2);
    Press("agreeBtn");
    Press("startBtn");
    EXPECT_TRUE(ArrivesIn(kVault));
}

TEST_F(DungeonTest, WhoLiesDeadIsAskedBelowTheWindowOfHisDeath) {
    FoundParty(kVault);
    // Far more than he has, so he is dead at once and the window with okBtn comes up.
    ChangeHealth(*StageOf(Self()), *ActorOf(Self()), -1'000'000);
    Await("okBtn");
    // Sent by hand from the server, as if the party were asked at this very moment, without
    // anybody having to start a run.
    projectvosk_messages::NotiPartyEnterModeAgree question;
    question.mode_type = projectvosk_enum::eContentsType::eContentsType_Accessory_Dungeon;
    question.tid = kVaults;
    question.sub_tid = kVault;
    Self().Send(question);
    ASSERT_TRUE(Comes([] { return UIMgr::isOpenPanel<DungeonRuneEnterAgreementPanel>(); }));
    Look("DungeonAgreementDead");
    // The panel is open, but its button cannot be reached below the other window. Rising takes
    // that window away, and the same question can be answered.
    EXPECT_FALSE(Reach("agreeBtn"));
    Press("okBtn");  // he rises
    Await("agreeBtn");
}

TEST_F(DungeonTest, TryingAgainBeginsAnew) {
    FoundParty(kVault);
    EnterVault();
    ASSERT_TRUE(Reaches(Instance::Phase::Play));
    // Reads the first row of the damage report, or an empty text while there is none.
    const auto damage = [] {
        const auto rows = FindHudPart<UIHUDDamageReport>()->scrollRect.Rows();
        return rows.empty() ? std::string() : static_cast<UIHUDDamageReportSlot*>(rows[0])->txtDamage.Value();
    };
    // The damage is only told to the client, to have a number in the report that a new run must
    // take back to zero.
    Tell(events::OnTakeDamage, uint64_t(Mine().Cuid()), uint64_t(500));
    EXPECT_NE(damage(), "0");
    KillAll();
    const auto first = InstanceOf(Self())->shared_from_this();
    // Asks to try again and then declines, which has to bring the whole party home and not just
    // the one who declined.
    Press("okBtn");
    Press("cancelBtn");  // not now
    ASSERT_TRUE(ArrivesIn(kVillage));
    const Party& party = *PartyOf(*practice.server, Self().character->Cuid());
    EXPECT_TRUE(practice.Until([&] { return party.state == projectvosk_enum::ePartyState::ePartyState_Base; }));
    for (const uint64_t cuid : party.members) EXPECT_EQ(WhereIs(*practice.server, cuid).stage, StageOf(Self()));

    EnterVault();
    ASSERT_TRUE(Reaches(Instance::Phase::Play));
    KillAll();
    Press("okBtn");
    Await("cancelBtn");
    // The run ends under the open question. The answer that follows comes too late, and still
    // nobody may be left behind.
    InstanceOf(Self())->LeadBack();  // its time is over while they are asked
    ASSERT_TRUE(ArrivesIn(kVillage));
    Press("cancelBtn");
    // Asks the server where each member is, since the client's own arrival says nothing of the
    // neighbours.
    const auto areAllHere = [&] {
        return std::ranges::all_of(
            party.members, [this](uint64_t cuid) { return WhereIs(*practice.server, cuid).stage == StageOf(Self()); });
    };
    EXPECT_TRUE(practice.Until(areAllHere, kFrame));

    EnterVault();
    ASSERT_TRUE(Reaches(Instance::Phase::Play));
    Tell(events::OnTakeDamage, uint64_t(Mine().Cuid()), uint64_t(500));
    KillAll();
    // Holding the old run keeps its memory in use, so a new run cannot have the same address and
    // the comparison of pointers below can be relied on.
    const auto second = InstanceOf(Self())->shared_from_this();
    Press("okBtn");
    Press("agreeBtn");
    Press("startBtn");
    ASSERT_TRUE(practice.Until([&] { return InstanceOf(Self()) && InstanceOf(Self()) != second.get(); }, kFrame));
    EXPECT_TRUE(practice.Until([&] { return damage() == "0"; }, kFrame));
    ASSERT_TRUE(Reaches(Instance::Phase::Play));
    Look("DungeonAgain");
    EXPECT_FALSE(UIMgr::isOpenPanel<DungeonRuneResultPanel>()) << "it would end this run as well";
}

TEST_F(DungeonTest, WhoLiesDeadAtTheEndAndRisesStillSeesTheResult) {
    FoundParty(kVault);
    EnterVault();
    ASSERT_TRUE(Reaches(Instance::Phase::Play));
    // He dies before the last monster does, so the result reaches a player who still has the
    // window of his death open.
    ChangeHealth(*StageOf(Self()), *ActorOf(Self()), -1'000'000);
    Await("okBtn");
    KillAll();
    ASSERT_TRUE(Comes([] { return UIMgr::isOpenPanel<DungeonRuneResultPanel>(); }));
    // Rising is asked for directly instead of through the button. The result must stay open
    // through it, or he would have no way to see it and leave.
    MClient::OnReqResurrect();
    ASSERT_TRUE(Comes([this] { return ActorOf(Self()) && !ActorOf(Self())->IsDead(); }));
    ui::Node& exit = Await("exitBtn");
    EXPECT_TRUE(UIMgr::isOpenPanel<DungeonRuneResultPanel>());
    Look("DungeonRisen");
    ui::test::Press(exit);
    EXPECT_TRUE(ArrivesIn(kVillage));
}

TEST_F(DungeonTest, WhoIsAwayAtTheEndHasTheRewardsLater) {
    const auto winWithoutHim = [this] {
        FoundParty(kVault);
        EnterVault();
        ASSERT_TRUE(Reaches(Instance::Phase::Play));
        // Taken while he is still connected: without a player InstanceOf(Self()) cannot be asked,
        // and the run is needed for the steps below.
        const auto run = InstanceOf(Self())->shared_from_this();
        practice.server->game.CutConnections();
        ASSERT_TRUE(practice.Until([this] { return practice.server->game.Players().empty(); }));
        KillAll(*run->stage);
        // Moves the run on by hand, so that it sees its end and closes while nobody is there to be
        // told.
        run->Step();
        run->LeadBack();
    };
    winWithoutHim();
    PressUntil("gameStartBtn", [this] { return IsHome(); });
    // The result he missed is shown after the login, and the lower count proves that the reward
    // was booked.
    Await("exitBtn");
    Look("DungeonMissed");
    const auto left = UILogic::GetDungeonLimitRewardCntInfo(kVaults, kVault);
    EXPECT_LT(left.remaining, left.allowance);

    Press("exitBtn");
    // The second time the server itself ends in between, so the experience can only be there if it
    // was written down and not just held in memory.
    const uint64_t exp = Mine().Info().Exp;
    winWithoutHim();
    ComeBackAfter(1);
    EXPECT_GT(uint64_t(Mine().Info().Exp), exp) << "the server has ended meanwhile";
}

// Whatever gets lost on the way, everybody comes in and home again.
TEST_F(DungeonTest, NobodyIsStuckInATower) {
    const auto isThere = [this] { return !practice.server->game.Players().empty() && ActorOf(Self()); };
    ForEachFault({"res_SoloEnterMode", "noti_change_pve_mode_state", "noti_pve_result"}, [&] {
        // Back to the start for each fault, so that each round challenges the same floor and the
        // check at the end can expect 1.
        Mine().state.TowerInfinityInfo.Ensure().LastClearFloor = 0;
        // To have a run is not enough: he has to stand on its stage while it is being played.
        const auto isInside = [&] {
            return isThere() && InstanceOf(Self()) && InstanceOf(Self())->phase == Instance::Phase::Play &&
                   StageOf(Self()) == InstanceOf(Self())->stage.get();
        };
        // Names the one button that leads on from wherever the fault has left the client. The
        // start button comes first, as a lost answer may have thrown him back to the login. At
        // home without the window, it is opened again.
        const auto challenge = [&]() -> ui::Node* {
            if (ui::Node* start = Reach("gameStartBtn")) return start;
            if (IsHome() && !UIMgr::isOpenPanel<UIDungeonPanel>())
                UIMgr::OpenPanel<UIDungeonPanel>(eDungeonTab::InfiniteTower);
            return Reach("challengeBtn");
        };
        PressWhatUntil(challenge, isInside, "challengeBtn");
        KillAll();
        // On the way out a login may be needed too, so the start button is looked for before the
        // exit.
        const auto leave = [] {
            ui::Node* start = Reach("gameStartBtn");
            return start ? start : Reach("exitBtn");
        };
        PressWhatUntil(
            leave, [this] { return IsHome(); }, "exitBtn");
        EXPECT_EQ(Mine().state.TowerInfinityInfo->LastClearFloor, 1u);
    });
}

TEST_F(DungeonTest, NobodyOfAPartyIsStuck) {
    const auto isThere = [this] { return !practice.server->game.Players().empty() && ActorOf(Self()); };
    ForEachFault({"res_party_enter_mode_agree", "noti_party_enter_mode_agree", "res_party_enter_mode",
                  "noti_change_pve_mode_state"},
                 [&] {
                     const auto isInside = [&] {
                         return isThere() && InstanceOf(Self()) && InstanceOf(Self())->phase == Instance::Phase::Play &&
                                StageOf(Self()) == InstanceOf(Self())->stage.get();
                     };
                     // Takes one step at a time and is asked again until he is inside. The buttons
                     // are tried from the latest stage of the way to the earliest among them,
                     // apart from the login, which goes before all. A party that got lost is
                     // founded anew, and only then is the window opened and a step chosen.
                     const auto enter = [&]() -> ui::Node* {
                         for (const char* name : {"gameStartBtn", "startBtn", "agreeBtn"})
                             if (ui::Node* found = Reach(name)) return found;
                         // Away from home there is nothing to open; the next call looks again.
                         if (!IsHome()) return nullptr;
                         if (!UIPartyManager::IsInParty()) {
                             MClient::OnReqCreateParty(kVault, 5, 99, true);
                         } else if (UIMgr::isOpenPanel<UIDungeonAccessoryDungeonPopup>()) {
                             return FirstStep();
                         } else if (!UIMgr::isOpenPanel<UIDungeonPanel>()) {
                             UIMgr::OpenPanel<UIDungeonPanel>(eDungeonTab::Time, 50u);
                         }
                         return nullptr;
                     };
                     PressWhatUntil(enter, isInside, "the way in");
                     KillAll();
                     const auto leave = [] {
                         ui::Node* start = Reach("gameStartBtn");
                         return start ? start : Reach("exitBtn");
                     };
                     PressWhatUntil(
                         leave, [this] { return IsHome(); }, "exitBtn");
                 });
}

TEST_F(DungeonTest, TheTowerLeadsUpAndItsStoreFills) {
    UIMgr::OpenPanel<UIDungeonPanel>(eDungeonTab::InfiniteTower);
    Look("Tower");
    Press("challengeBtn");
    ASSERT_TRUE(ArrivesIn(kFirstFloor));
    ASSERT_TRUE(Reaches(Instance::Phase::Play));
    KillAll();
    Await("okBtn");
    const auto& result = *UIMgr::GetPanel<UIEndlessSuccessResultPanel>();
    // The text before the countdown has moved. When it differs, the time has begun to run.
    const std::string whole = result.timeText.Value();
    // Rewards fade in one after another, and only a row with full alpha counts as shown. None may
    // be there at first, and all must be before the countdown starts.
    const auto appeared = [&] { return std::ranges::count(result.rewards.Rows(), 1, &ui::Node::Alpha); };
    EXPECT_EQ(appeared(), 0);
    EXPECT_TRUE(practice.Until([&] { return result.timeText.Value() != whole; }, kFrame));
    EXPECT_EQ(appeared(), result.rewards.Count()) << "before the time runs";
    Look("TowerCleared");
    Press("okBtn");  // the next floor
    // Going on leads from floor to floor without a stop at the village, from 3701 to 3702.
    ASSERT_TRUE(ArrivesIn(kFirstFloor + 1));
    ASSERT_TRUE(Reaches(Instance::Phase::Play));
    const auto fall = [this] { ChangeHealth(*StageOf(Self()), *ActorOf(Self()), -1'000'000); };
    fall();
    Await("exitBtn");
    Look("TowerFailed");
    // Kept only to tell the new run from the old one; it is not used to reach the old run.
    const Instance* lost = InstanceOf(Self());
    Press("okBtn");  // try again
    ASSERT_TRUE(practice.Until([=, this] { return InstanceOf(Self()) && InstanceOf(Self()) != lost; }, kFrame));
    ASSERT_TRUE(Reaches(Instance::Phase::Play));
    // A second of play gives a wrong state time to show: if he came in dead, the run would be
    // decided and leave its Play phase.
    practice.world.Play(1, 0.05);
    EXPECT_EQ(InstanceOf(Self())->phase, Instance::Phase::Play) << "who tries again is alive";
    fall();
    Press("exitBtn");
    ASSERT_TRUE(ArrivesIn(kVillage));

    // 3,700,000 milliseconds are an hour and 100 seconds, so the hour is full even if the clocks
    // differ a little.
    Self().State().TowerInfinityInfo->TowerInfinityRegDt = Accounts::Now() - 3'700'000;  // an hour ago
    // The change was made behind the client's back, so it is handed a copy of its own and the two
    // sides do not share one object.
    auto told = protocol::New<NetData::TowerInfinityData>();
    *told = *Self().State().TowerInfinityInfo;
    NetData::AddTowerInfinityInfo(told);
    const uint64_t gold = CountOf(Mine(), 2);
    UIMgr::OpenPanel<UIDungeonPanel>(eDungeonTab::InfiniteTower);
    Press("depositoryBtn");
    Look("TowerStore");
    Press("receiveBtn");
    EXPECT_TRUE(practice.Until([=] { return NetData::GetStackableItemCount(2) == gold + 6 * 4; }, kFrame));
    Look("TowerResources");
}

TEST_F(DungeonTest, PetsExploreAndComeBackWithRewards) {
    constexpr uint32_t kSupplies = 140008, kDiamonds = 1, kPet = 5001;
    // What is given on the server is put into the client's data as well, since no message carries
    // it there in this test.
    NetData::AddPetInfo(GivePet(Self(), kPet, 1), true);
    for (const uint32_t item : {kSupplies, kDiamonds}) NetData::AddStackItemInfo(GiveStack(Self(), item, 100));
    auto& tower = Self().State().TowerInfinityInfo.Ensure();
    tower.LastClearFloor = 1;
    auto told = protocol::New<NetData::TowerInfinityData>();
    *told = tower;
    NetData::AddTowerInfinityInfo(told);
    MClient::ReqAbyssExploreList();
    ASSERT_TRUE(practice.Until([] { return NetData::GetAbyssExploreDatasCount() == 4; }, kFrame));
    // Sends a pet with a gsn he does not own, past the window that would not offer it. The request
    // must be answered, and the answer must be no.
    const auto goes = practice.Await([]() -> platform::Task<bool> {
        const auto& first = *NetData::GetAbyssExploreDatas().front();
        co_return bool(co_await MClient::AbyssExploreStart(first.AbyssExploreId, {12345}));
    }());
    EXPECT_TRUE(goes && !*goes) << "only one's own pets go";
    UIMgr::OpenPanel<UIDungeonPanel>(eDungeonTab::InfiniteTower);
    Press("exploreBtn");
    Press("autoBtn");
    Look("Explorations");
    Press("startBtn");
    Press("twoBtnYesComp");
    ASSERT_TRUE(practice.Until([] { return NetData::IsAbyssExploring(); }, kFrame));
    Look("ExplorationAway");
    EXPECT_LT(NetData::GetStackableItemCount(kSupplies), 100u);
    // Moves the start of what is under way in the client's data only; the server keeps its own
    // dates. With 1 as the start the client takes the pets for long returned, with the present
    // time for just gone.
    const auto sawReturn = [](int64_t since) {
        for (const auto& each : NetData::GetAbyssExploreDatas()) {
            // Explorations that have not been started are left as they are.
            if (!each->ExploreStateType) continue;
            // Changes a copy and adds it again, so that the client takes it in the way it takes in
            // new data.
            auto seen = protocol::New<NetData::AbyssExploreData>();
            *seen = *each;
            seen->ExploreStartDt = since;
            NetData::AddAbyssExploreData(seen);
        }
    };
    sawReturn(1);
    Await("rewardBtn");
    // Two quick presses may count as one only.
    EXPECT_EQ(PressTwice("rewardBtn"), 1);
    sawReturn(Accounts::Now());
    Press("instantBtn");
    Press("twoBtnYesComp");
    ASSERT_TRUE(practice.Until([] { return NetData::GetAbyssExploreDatasCount() == 3; }, kFrame));
    EXPECT_LT(NetData::GetStackableItemCount(kDiamonds), 100u);
    Look("ExplorationDone");

    UIMgr::PanelsAllClose();
    UIMgr::OpenPanel<UIDungeonPanel>(eDungeonTab::InfiniteTower);
    // The same way as before, this time to have somebody on the road while the server is away.
    for (const char* button : {"exploreBtn", "autoBtn", "startBtn", "twoBtnYesComp"}) Press(button);
    ASSERT_TRUE(practice.Until([] { return NetData::IsAbyssExploring(); }, kFrame));
    ComeBackAfter(1);
    const auto dots = [] { return ReddotMgr::GetContenstUpdateValue(eReddotContentsType::Abyss); };
    // Seen by the mark alone, before the window is opened.
    EXPECT_TRUE(Comes([=] { return dots().size() == 1; })) << "one is back";
    UIMgr::OpenPanel<UIDungeonPanel>(eDungeonTab::InfiniteTower);
    Press("exploreBtn");
    Press("rewardBtn");
    EXPECT_TRUE(Comes([] { return NetData::GetAbyssExploreDatasCount() == 2; }));
}

TEST_F(DungeonTest, APartyProvesItselfFloorByFloor) {
    constexpr uint32_t kGoal = 38, kLowest = 3801;
    FoundParty(kGoal);
    UIMgr::OpenPanel<UIDungeonPanel>(eDungeonTab::TowerOfProof);
    Look("Proving");
    Press("btnEnter");
    Look("ProvingFloors");
    Press("okBtn");
    Press("agreeBtn");
    Press("startBtn");
    ASSERT_TRUE(ArrivesIn(kLowest));
    ASSERT_TRUE(Reaches(Instance::Phase::Play));
    Look("ProvingRun");
    KillAll();
    Await("okBtn");
    Look("ProvingCleared");
    EXPECT_EQ(CharacterMgr::GetTotalTowerProofRewardInfo(1).special, 0);
    // The floor to be tried next: after the first is cleared it is 2, and the next run indeed goes
    // to 3802.
    EXPECT_EQ(NetData::GetPartyCharacterData(NetData::GetCharInfoCuid())->tower_proof_floor, 2);
    Press("exitBtn");
    ASSERT_TRUE(ArrivesIn(kVillage));
    UIMgr::OpenPanel<UIDungeonPanel>(eDungeonTab::TowerOfProof);
    Press("btnEnter");
    Look("ProvingFloorsAgain");
    Press("okBtn");
    Press("agreeBtn");
    Press("startBtn");
    ASSERT_TRUE(ArrivesIn(kLowest + 1));
    // Leaves in the middle of a run, by way of the party and not of the exit, and has to be led
    // home just the same.
    MClient::OnReqLeaveParty();
    EXPECT_TRUE(ArrivesIn(kVillage)) << "who leaves the party leaves its run";
    ComeBackAfter(1);
    FoundParty(kGoal);
    // After the time away the party begins at the lowest floor again, although the first had been
    // cleared.
    EXPECT_EQ(NetData::GetPartyCharacterData(NetData::GetCharInfoCuid())->tower_proof_floor, 1);
}

TEST_F(DungeonTest, ABossIsAwaitedAfterItsDeath) {
    constexpr uint32_t kCastellan = 1014;
    ASSERT_TRUE(practice.Until([] { return !Dots().empty(); }, kFrame)) << "it is there, and not seen yet";
    UIMgr::OpenPanel<UIBossPanel>();
    Await("infoBtn");
    Look("Bosses");
    Press("infoBtn");
    Look("BossSkills");
    UIMgr::GetPanel<UIDungeonCommonBossInfoPopup>()->tabs.Select(1);
    Look("BossLoot");
    Press("closeBtn");
    Press("closeBtn");
    // Opening the list counts as having seen the boss, so its mark has to go.
    EXPECT_TRUE(practice.Until([&] { return !std::ranges::count(Dots(), kCastellan); }, kFrame));

    Stage& stage = *StageOf(Self());
    for (const auto& [id, actor] : stage.All())
        if (actor->info.TableID == kCastellan) {
            Die(stage, *actor, Self().character->Cuid());
            // Left at once, since a death may change the stage's actors while the loop still walks
            // them. One death is enough here.
            break;
        }
    practice.world.Play(3.5, 0.1);
    // Opened again after the death, so that the client asks for the times of the bosses and hears
    // of it.
    UIMgr::OpenPanel<UIBossPanel>();
    EXPECT_TRUE(practice.Until([] { return NetData::GetBossDeathDT(kCastellan); }, kFrame));
    EXPECT_FALSE(UIBossHelper::GetNetBossManifest(NetData::GetBossDeathDT(kCastellan), kCastellan).isThere);
    Look("BossAwaited");
}

TEST_F(DungeonTest, TheFirstPartyThatBeatsADemonIsRemembered) {
    constexpr uint32_t kDemons = 135, kStep = 5701;
    FoundParty(kStep);
    UIMgr::OpenPanel<UIBossPanel>(kDemons, kStep);
    Await("enterBtn");
    Look("Demons");
    Press("enterBtn");
    Press("agreeBtn");
    Press("startBtn");
    ASSERT_TRUE(ArrivesIn(kStep));
    ASSERT_TRUE(Reaches(Instance::Phase::Play));
    KillAll();
    Press("okBtn");  // a demon lets nobody try again
    ASSERT_TRUE(ArrivesIn(kVillage));

    const auto dots = [] { return ReddotMgr::GetContenstUpdateValue(eReddotContentsType::Verazidedoru); };
    // Exactly one mark, that of the step just won, for the reward that waits there.
    EXPECT_TRUE(practice.Until([=] { return dots() == ReddotMgr::Ids{kStep}; }, kFrame));
    UIMgr::OpenPanel<UIBossPanel>(kDemons, kStep);
    Press("winnersBtn");
    Await("scrollScroll");
    Look("DemonWinners");
    // Three, as FoundParty makes a party of oneself and two neighbours.
    EXPECT_EQ(UIMgr::GetPanel<UIBossClearPartyPopup>()->scrollScroll.Count(), 3);
    Press("closeBtn");
    const uint64_t gold = CountOf(Mine(), 2);
    Press("rewardBtn");
    EXPECT_TRUE(practice.Until([=] { return NetData::GetStackableItemCount(2) > gold; }, kFrame));
    Look("DemonReward");
    // The winners must outlast the server, so the same three are asked for after it has started
    // again.
    ComeBackAfter(1);
    UIMgr::OpenPanel<UIBossPanel>(kDemons, kStep);
    Press("winnersBtn");
    Await("scrollScroll");
    EXPECT_EQ(UIMgr::GetPanel<UIBossClearPartyPopup>()->scrollScroll.Count(), 3);
}

TEST_F(DungeonTest, TheHallsOpenWithAQuest) {
    // Plenty of gold, so that it is not the price that keeps him out.
    DropItem(Self(), 2, 10'000);
    UIMgr::OpenPanel<UIDungeonPanel>(eDungeonTab::Time, 56u);
    Await("btnEntry");
    for (int floor = 0; floor < 2; ++floor) {
        const auto entry = [=] { return UIMgr::GetPanel<UIDungeonEntryPopUp>()->scrollList.At(floor); };
        // The button can be pressed although the floor is closed. The refusal comes after the
        // press, and he must still be in the village.
        ASSERT_TRUE(practice.Until([&] { return entry() && entry()->btnEntry.IsInteractable(); }, kFrame));
        ui::test::Press(entry()->btnEntry);
        Wait(1);
        Look("HallsClosed");
        EXPECT_EQ(StageOf(Self())->tid, kVillage) << floor;
    }
}

struct MidnightTest : DungeonTest {
    // Set in the constructor, which runs before SetUp, so the login already takes place late in
    // the day. 23.95 hours are 23 hours and 57 minutes, which leaves three for coming in and
    // opening the window.
    MidnightTest() { practice.world.clock.Advance(23.95 * 3600); }  // of a Monday
};
TEST_F(MidnightTest, TheOpenWindowOfTheRunesFollows) {
    UIMgr::OpenPanel<UIDungeonRuneDungeonPopup>(5100u, 0u);
    const auto tab = [] { return UIMgr::GetPanel<UIDungeonRuneDungeonPopup>()->contentMenuTab.Selected(); };
    EXPECT_EQ(tab(), 0);
    // The window stays open over midnight, and its tab has to change by itself.
    EXPECT_TRUE(practice.Until([=] { return tab() == 1; }, 0.2));
}

TEST_F(DungeonTest, WhoHasNoTimeLeftReadsItOutside) {
    constexpr uint32_t kHalls = 2101, kGate = 21014;
    const auto goIn = [&] { TravelToPoint(Self(), kGate); };
    // Being told means three things at once: the message is visible, the client is no longer in
    // the halls, and the words are the right ones. Any other error would show in the same place.
    const auto isTold = [] {
        const UIBasePanel* toast = UIMgr::GetPanel<UIToastErrorMassage>();
        return toast && toast->isActiveObj() && NetData::m_CurrentStageTid != kHalls &&
               static_cast<const ui::Text*>(toast->Declared()[0])->Value() == "You have no time left for this dungeon.";
    };
    goIn();
    ASSERT_TRUE(ArrivesIn(kHalls));
    ASSERT_TRUE(practice.Until([this] { return !Self().State().listDungeonTimeInfo.empty(); }, kFrame));
    // Two seconds left on the server, so the time runs out while he is inside.
    Self().State().listDungeonTimeInfo[0]->FreeDurationSec = 2;
    EXPECT_TRUE(practice.Until(isTold, kFrame)) << "put out";
    Look("NoTimeLeft");
    // The first message has to be gone, or the second check would find it and pass without a new
    // one.
    EXPECT_TRUE(practice.Until([&] { return !isTold(); }, kFrame));
    goIn();
    EXPECT_TRUE(practice.Until(isTold, kFrame)) << "turned away";
    ComeBackAfter(1);
    // On the next day the whole free hour is back.
    EXPECT_EQ(UILogic::TimeLeftIn(21).Total(), 3600);
}

// Neither in the halls nor in a run does it cost time, and the client shows what is left.
TEST_F(DungeonTest, AMachineMaySleep) {
    constexpr uint32_t kHalls = 2101, kGate = 21014;
    const auto sleep = [this] {
        // The clock jumps three hours in one go, as it does for a machine that wakes up. The two
        // seconds afterwards give both sides the chance to count those hours by mistake.
        practice.world.clock.Advance(3 * 3600);
        Wait(2);
    };
    TravelToPoint(Self(), kGate);
    ASSERT_TRUE(ArrivesIn(kHalls));
    ASSERT_TRUE(Comes([this] { return !Self().State().listDungeonTimeInfo.empty(); }));
    auto& time = *Self().State().listDungeonTimeInfo[0];
    // Without free time it is the charged time that runs, and a loss of three hours would take all
    // of its 1000 seconds.
    time.FreeDurationSec = 0;
    time.ChargeDurationSec = 1000;
    sleep();
    EXPECT_NEAR(double(time.ChargeDurationSec), 1000, 10);
    EXPECT_NEAR(double(UILogic::TimeLeftIn(21).Total()), 1000, 10);
    practice.world.clock.Advance(2 * 3600);  // into the new day
    Wait(2);
    // The new day brings 3600 free seconds on top of the 1000 charged ones. Ten seconds of play
    // are allowed for in these checks.
    EXPECT_NEAR(double(UILogic::TimeLeftIn(21).Total()), 4600, 10);
    EXPECT_EQ(StageOf(Self())->tid, kHalls);

    MClient::OnReqSoloEnterMode(projectvosk_enum::eContentsType::eContentsType_InfinityTower);
    ASSERT_TRUE(ArrivesIn(kFirstFloor));
    ASSERT_TRUE(Reaches(Instance::Phase::Play));
    // What the client's countdown shows, worked out from the end it was told. If the server moved
    // the end without telling, this would go wrong while SecondsLeft stays right.
    const auto shown = [] { return (NetData::runLimit->end - ServerTime::Now()).TotalSeconds(); };
    ASSERT_TRUE(Comes([&] { return shown() > 0; }));
    // Switched off before the jump, so that the last check can tell whether waking up has switched
    // it on.
    CharacterMgr::SetAutoMode(false);
    const double left = shown();
    sleep();
    ASSERT_EQ(InstanceOf(Self())->phase, Instance::Phase::Play);
    EXPECT_NEAR(InstanceOf(Self())->SecondsLeft(), left, 10);
    EXPECT_NEAR(shown(), left, 10);
    EXPECT_FALSE(CharacterMgr::AutoMode()) << "it only goes on";
}

TEST_F(DungeonTest, MoreTimeIsChargedOutside) {
    constexpr uint32_t kHalls = 21, kHourglass = 170101;
    GiveStack(Self(), kHourglass, 1);
    NetData::AddItemData(kHourglass, 1, false);
    // The client's number, or zero as long as it has no record for these halls.
    const auto charged = [] {
        const auto* time = NetData::GetDungeonTimeInfo(kHalls);
        return time ? uint32_t(time->ChargeDurationSec) : 0;
    };
    UIMgr::OpenPanel<UIDungeonPanel>();
    Press("closeBtn");  // what is suggested
    Press("btnCharge");
    Await("scrollCharge");
    PressCell(kHourglass);
    Look("DungeonCharge");
    Press("okBtn");
    EXPECT_TRUE(practice.Until([&] { return charged() > 0; }, kFrame));
    Look("DungeonCharged");

    // From the bag it says as well why no more fits.
    GiveStack(Self(), kHourglass, 9);
    NetData::AddItemData(kHourglass, 9, false);
    // Goes on while another 1800 seconds fit within 7200: at 5400 one more is used, at 7200 it
    // stops. Each use waits for the client's number to grow, or the loop would go by an old one.
    while (charged() + 1800 <= 7200) {
        const uint32_t before = charged();
        UILogic::UseStackItem(kHourglass, 1, MClient::kNoTarget, {});
        ASSERT_TRUE(practice.Until([&] { return charged() > before; }, kFrame));
    }
    // Now the client itself has to refuse, and say why in a window.
    EXPECT_FALSE(UILogic::UseStackItem(kHourglass, 1, MClient::kNoTarget, {}));
    EXPECT_TRUE(UIMgr::isOpenPanel<class UIPopUpPanel>());
}

// Goes through the windows mainly for their pictures, with kinds and bosses the other tests do not
// open. Each one is closed before the next, so that none lies over another.
TEST_F(DungeonTest, HasRoomInEachWindow) {
    UIMgr::OpenPanel<UIDungeonPanel>();
    Look("DungeonsSuggested");
    Press("closeBtn");
    Look("Dungeons");
    for (const auto& [kind, name] : {std::pair{51u, "DungeonRunes"}, {52u, "DungeonCrests"}, {56u, "DungeonFloors"}}) {
        UIMgr::OpenPanel<UIDungeonPanel>(eDungeonTab::Time, kind);
        Look(name);
        Press("btnClose");
    }
    UIMgr::OpenPanel<UIDungeonInfoPopUp>(21u, 0u);
    ASSERT_TRUE(UIMgr::isOpenPanel<UIDungeonInfoPopUp>());
    Look("DungeonMonsters");
    UIMgr::Close<UIDungeonInfoPopUp>();
    UIMgr::OpenPanel<UIBossPanel>(136u, 0u);
    Look("WorldBoss");
    UIMgr::Close<UIBossPanel>();
    UIMgr::OpenPanel<UIBossPanel>(2u, 0u);
    Await("dungeonBtn");
    Look("DungeonBoss");
    UIMgr::Close<UIBossPanel>();
    UIMgr::OpenPanel<UIBossPanel>(135u, 0u);
    Press("bossInfoBtn");
    Look("DemonSkills");
    UIMgr::PanelsAllClose();
    // Filled in by hand, so the rewards of a step can be seen without a run.
    UIMgr::OpenPanel<UIDungeonCommonBossInfoPopup>(BossView{.step = kVault, .contents = 50});
    UIMgr::GetPanel<UIDungeonCommonBossInfoPopup>()->tabs.Select(1);
    Look("StepRewards");
}

}  // namespace
