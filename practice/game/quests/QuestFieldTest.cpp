/*
 * Plays quests in the field, where walking, talking and hunting happen in the world. Server
 * helpers such as GiveExp, SetQuestProgress and CountKill bring a quest quickly to the state that
 * a test is about; from there the test clicks on people, on the tracker and on the windows that
 * open. Quest states are read from the client, so each Becomes also proves that the server's
 * change has arrived. Steps follow one another strictly: the next click needs the state or the
 * window before it.
 */
#include "client/requests/Contents.h"
#include "gamedata/lookups/Locale.h"
#include "gamedata/lookups/Stage.h"
#include "gamedata/rows/Npc_InfoTable.h"
#include "gamedata/rows/Quest_ObjectiveTable.h"
#include "gamedata/rows/Teleport_InfoTable.h"
#include "gamedata/rows/Teleport_PointTable.h"
#include "gamedata/table/Table.h"
#include "hud/news/UIHudChat.h"
#include "hud/quests/UIBossAutoMovePanel.h"
#include "hud/quests/UIHUDQuest.h"
#include "practice/FieldTest.h"
#include "practice/game/quests/Quests.h"
#include "practice/game/world/Combat.h"
#include "practice/game/world/Travel.h"
#include "rules/quest/QuestPeople.h"
#include "rules/quest/QuestRecords.h"
#include "ui/doors/Places.h"
#include "ui/doors/Quest.h"
#include "ui/popup/UIRewardPopup.h"
#include "ui/tutorial/TutorialMgr.h"
#include "world/map/InGameMapMgr.h"
#include "world/play/AutoPlay.h"
#include "world/play/TargetScan.h"

using namespace practice;
using enum eQuestState;

namespace {

// Quests as one plays them: by clicks on people, and on the tracker.
struct QuestFieldTest : FieldTest {
    static constexpr uint32_t kRat = 1001;

    // Asks the client's records and not the server's, so it turns true only once the change has
    // been told.
    bool Becomes(uint32_t quest, eQuestState state) {
        return practice.Until([=] { return UIQuestHelper::GetQuestState(quest) == state; }, kFrame);
    }
    // Searches the units that the client knows. A unit that is not fully set up is passed over, so
    // null can mean that the person is still arriving as well as that nobody is there.
    static UnitBase* Person(uint32_t tid) {
        for (UnitBase* unit : CharacterMgr::GetUnitList())
            if (unit->InitDone() && unit->GetNpcData() && unit->GetNpcData()->TID == tid) return unit;
        return nullptr;
    }
    // Until it shows, which takes a moment after each change.
    void Tap(std::string_view title) {
        // The rows are looked up afresh at each try, because the tracker may fill them anew while
        // this waits. The main quest is tried first, then the side quests and the repeated ones.
        ui::test::Press(Await(title, [=]() -> ui::Node* {
            UIHUDQuest* tracker = FindHudPart<UIHUDQuest>();
            // The slot may be null, which counts as no match. A row with the right title also has
            // to be free of anything covering it.
            const auto row = [=](ui::Node* node) -> ui::Node* {
                auto* slot = static_cast<UIHUDQuestSlot*>(node);
                return slot && slot->QuestTitleText.Value() == title && ui::test::CoverOf(slot->ButtonScreen).empty()
                           ? &slot->ButtonScreen
                           : nullptr;
            };
            if (ui::Node* main = row(tracker->MainQuestSlot.At(0))) return main;
            for (const auto* list : {&tracker->SubQuestScrollRect, &tracker->HudQuestRepeat})
                for (ui::Node* each : list->Rows())
                    if (ui::Node* found = row(each)) return found;
            return nullptr;
        }));
    }
    template <class Panel>
    bool Opens() {
        return practice.Until([] { return UIMgr::isOpenPanel<Panel>(); }, kFrame);
    }
};

}  // namespace

// Otherwise the walk never ends, and nobody hits back.
TEST_F(QuestFieldTest, EndsEachWalkWhereItLeads) {
    // Goes through the objectives of all quests and keeps those whose teleport point lies in the
    // player's stage. No walk is played here: the end of each is only computed.
    const practice::Stage& stage = *StageOf(Me());
    for (const auto* step : gamedata::All<Quest_ObjectiveTable>()) {
        const auto* way = GameCoreGroupLowData::GetTeleportInfoByTid(step->Teleport);
        const auto* point = way ? GameCoreGroupLowData::GetTeleportPointByTid(way->TeleportPoint) : nullptr;
        if (!point || point->StageID != stage.tid) continue;
        const platform::Vector3 to = GameCoreGroupLowData::GetTeleportPointPosByTid(point->TID);
        // The server's ground under the point and the point itself must lie less than 2 apart by
        // the client's way of measuring a walk. Otherwise one side would think the walk done and
        // the other not.
        EXPECT_LT(CharacterMgr::GetTargetNavDistance(stage.OnGround(to), to), 2) << "for " << step->TID;
    }
}

// Goes from an offer made by a click on a person to a hunt that the tracker starts, and on to the
// reward and the quest after it.
TEST_F(QuestFieldTest, IsAskedByBrandtAndHuntsByItself) {
    constexpr uint32_t kBrandt = 6, kRats = 1002, kTusks = 1003, kFeathers = 2001;
    GiveExp(Me(), 1100);
    SetQuestProgress(Me(), kRats, {});  // past the talk with him
    ASSERT_TRUE(Becomes(kFeathers, Acceptable));
    Travel(Me(), 101, {-2, 0, -16});
    // Three things are waited for: the game is active, the person has loaded, and the character
    // stands near the place travelled to, whose z is -16.
    ASSERT_TRUE(practice.Until([] { return ports::IsInGameActive() && Person(kBrandt) && MyUnit().Position().z < -14; },
                               kFrame));
    Wait(2);  // until the camera has arrived
    ASSERT_TRUE(Click([] { return Person(kBrandt)->Position() + Vector3{0, 1, 0}; })) << cover;
    ASSERT_TRUE(Opens<UIQuestAcceptPopUp>());
    Press("AcceptButton");
    ASSERT_TRUE(Becomes(kFeathers, Running));
    Tap("Feathers for Odila");
    ASSERT_TRUE(Opens<UIBossAutoMovePanel>());
    Wait(1);
    // The message has to begin to the right of the chat, so that the two cannot overlap.
    EXPECT_GE(UIMgr::GetPanel<UIBossAutoMovePanel>()->txtMessage.Bounds().x, FindHudPart<UIHudChat>()->Bounds().Right())
        << "its lines may be many";

    auto& health = HealthOf(*ActorOf(Me()));
    // Lets the character outlast the rats, which hit back while the test waits for a kill.
    health.CurHp = health.MaxHp = 100'000;
    Tap("Rats in the Barley");
    Wait(1);
    // Breaks off the walk on the server. The client has to carry on by itself until it arrives and
    // hunts.
    StageOf(Me())->Stop(*ActorOf(Me()));  // as a skill does
    ASSERT_TRUE(practice.Until([] { return CharacterMgr::AutoMode(); }, kFrame)) << "where the rats are";
    EXPECT_FALSE(UIMgr::isOpenPanel<UIBossAutoMovePanel>());
    // Nothing has been counted by hand yet, so a value above 0 comes from a kill that the
    // automatic hunt made.
    ASSERT_TRUE(
        practice.Until([] { return UIQuestHelper::GetRecordOfQuest(kRats)->Objectives[0].CurrentValue > 0; }, kFrame));
    // One kill at least is in, and seven more make the eight that the quest needs.
    for (int kill = 0; kill < 7; ++kill) CountKill(Me(), kRat);
    ASSERT_TRUE(Becomes(kRats, RewardReady));
    Tap("Rats in the Barley");
    const uint64_t exp = Mine().Info().Exp;
    Press("RewardButton");
    EXPECT_TRUE(Becomes(kRats, Done));
    // At least 120 more and not exactly, since the hunt may still be earning experience meanwhile.
    EXPECT_GE(Mine().Info().Exp, exp + 120);
    EXPECT_TRUE(Becomes(kTusks, Acceptable));
    MClient::QuestAccept(kTusks);
    EXPECT_TRUE(practice.Until([] { return TutorialMgr::instance()->IsActive(); }, kFrame)) << "about potions";
}

TEST_F(QuestFieldTest, DrawsWhatASummonBrings) {
    constexpr uint32_t kYsolt = 5001, kHunt = 5002;
    GiveExp(Me(), 400);
    ASSERT_TRUE(Becomes(kYsolt, Acceptable));
    const std::string first(GameCoreGroupLowData::GetLocaleByTid("Quest_Title_5001")),
        second(GameCoreGroupLowData::GetLocaleByTid("Quest_Title_5002"));
    // The repeated quests are on the second tab, which has to be open before Tap can find their
    // rows.
    ui::test::Press(Await("the hunts", [] {
        ui::Node* tab = &FindHudPart<UIHUDQuest>()->tabs[1];
        return ui::test::CoverOf(*tab).empty() ? tab : nullptr;
    }));
    Tap(first);
    ASSERT_TRUE(Opens<UIQuestAcceptPopUp>()) << "she offers it to who comes to her";
    // The quest that person 9 has to offer. It is there before the quest is accepted and gives 0
    // afterwards.
    EXPECT_EQ(UIQuestHelper::GetRepeatQuestNPCQuestTid(9), kYsolt);
    Press("AcceptButton");
    ASSERT_TRUE(Becomes(kYsolt, Running));
    EXPECT_EQ(UIQuestHelper::GetRepeatQuestNPCQuestTid(9), 0u) << "until tomorrow";
    Tap(first);
    PressUntil("SkipButton", [] { return UIQuestHelper::GetQuestState(kYsolt) == Done; });
    Await("touchInfoText");
    PressUntil("touchInfoText", [] { return !UIMgr::isOpenPanel<UIRewardPopup>(); });

    Tap(second);
    Press("AcceptButton");
    ASSERT_TRUE(Becomes(kHunt, Running));
    for (int kill = 0; kill < 5; ++kill) CountKill(Me(), kRat);
    ASSERT_TRUE(Becomes(kHunt, RewardReady));
    Tap(second);
    Press("ConfirmButton");
    Wait(1);
    // Pressed while the wheel still turns, where it must do nothing. The last line of the test
    // presses again and again until the window does close.
    Press("CloseButton");
    EXPECT_TRUE(UIMgr::isOpenPanel<UIQuestSummonsRoulettePopUp>()) << "not while it turns";
    EXPECT_TRUE(Becomes(kHunt, Done));
    PressUntil("CloseButton", [] { return !UIMgr::isOpenPanel<UIQuestSummonsRoulettePopUp>(); });
}

TEST_F(QuestFieldTest, TalksToWhomATeleportLedToForGoldAndIsRewardedOnce) {
    constexpr uint32_t kEdge = 1004, kGold = 2;
    GiveExp(Me(), 1000);
    SetQuestProgress(Me(), kEdge, {});
    ASSERT_TRUE(Becomes(kEdge, Running));
    // Gold is noted before the first trip. The check for exactly 10 less further down therefore
    // also shows that only the teleport from the tracker is paid for.
    const uint64_t exp = Mine().Info().Exp, gold = CountOf(Mine(), kGold);
    bool hasArrived = false;
    // Registered before the trip, so that the arrival cannot pass unheard.
    EventListner::RegisterListner(events::OnNpcCreateTalkEvent, {this, [&] { hasArrived = true; }});
    TravelToPoint(Me(), 1);
    ASSERT_TRUE(practice.Until([&] { return hasArrived; }, kFrame));
    Wait(4);  // the next arrival comes just after this one's time for talks has run out
    ui::test::Press(Await("the way", [] {
        ui::Node* way = &FindHudPart<UIHUDQuest>()->MainQuestSlot.At(0)->ButtonTeleport;
        return way->IsVisible() && ui::test::CoverOf(*way).empty() ? way : nullptr;
    }));
    Press("twoBtnYesComp");
    ASSERT_TRUE(Opens<UIQuestDialog>());
    EXPECT_EQ(CountOf(Mine(), kGold), gold - 10);
    Press("SkipButton");
    ASSERT_TRUE(Becomes(kEdge, Done));
    // Leaves time for a second reward to come in. The sum after it is exact: 150 once, where twice
    // would make 300.
    Wait(3);
    EXPECT_EQ(Mine().Info().Exp, int64_t(exp + 150));
}

// A quest can be about using a window. Tapping its row opens the window for saved places, and
// keeping one place there under a name is enough to make the reward ready.
TEST_F(QuestFieldTest, OpensTheWindowThatAQuestIsAbout) {
    constexpr uint32_t kLedger = 2101;
    GiveExp(Me(), 1000);
    SetQuestProgress(Me(), kLedger, {});
    ASSERT_TRUE(Becomes(kLedger, Running));
    Tap("The Collector's Ledger");
    ASSERT_TRUE(Opens<UIPlaceMemoryPanel>());
    Press("closeBtn");
    Press("MemoryBtn");
    Type("inputText", "Well");
    Press("notiButton");
    EXPECT_TRUE(Becomes(kLedger, RewardReady));
}

TEST_F(QuestFieldTest, TalksToNobodyWhenOneWalksElsewhere) {
    ASSERT_TRUE(Becomes(1001, Running));
    Tap("Word from the Watch");
    ASSERT_TRUE(Opens<UIBossAutoMovePanel>());
    Wait(0.5);
    // A walk of the player's own, 4 to the side, takes the place of the one that the quest began.
    // The panel must close, and two seconds later the quest must stand where it stood.
    ports::StartAutoMove(MyUnit().Position() + Vector3{4, 0, 0});
    ASSERT_TRUE(practice.Until([] { return !UIMgr::isOpenPanel<UIBossAutoMovePanel>(); }, kFrame));
    Wait(2);
    EXPECT_EQ(UIQuestHelper::GetQuestState(1001), Running);
}

TEST_F(QuestFieldTest, LeadsNobodyAwayWhoSteers) {
    const auto key = [](platform::InputEvent::Kind kind) {
        platform::Input::Push({.kind = kind, .key = platform::Key::W});
    };
    ASSERT_TRUE(Becomes(1001, Running));
    Wait(1);
    // The key stays down across the tap. The same tap opens the panel once the key is up, which
    // shows that steering alone held it back.
    key(platform::InputEvent::Kind::KeyDown);
    Wait(0.5);
    Tap("Word from the Watch");
    Wait(2);
    EXPECT_FALSE(UIMgr::isOpenPanel<UIBossAutoMovePanel>());
    key(platform::InputEvent::Kind::KeyUp);
    Wait(0.5);
    Tap("Word from the Watch");
    EXPECT_TRUE(Opens<UIBossAutoMovePanel>());
}
