/*
 * Plays quests mostly through windows: the first talks, tutorials, achievements, daily hunts, the
 * wheel and the change of class. Progress is usually made on the server with GiveExp,
 * SetQuestProgress or CountKill, and the test then waits until the client shows it before it
 * presses anything. Some tests cut the line or spoil answers, to show that lessons come again when
 * needed and that rewards are given once. Others save pictures of the windows as they go.
 */
#include "client/model/character/CharInfo.h"
#include "client/model/contents/Quests.h"
#include "client/model/items/Items.h"
#include "client/reddot/ReddotMgr.h"
#include "client/requests/Contents.h"
#include "client/requests/Ports.h"
#include "features/quest/window/UIQuestPanel.h"
#include "gamedata/lookups/Locale.h"
#include "gamedata/lookups/Quest.h"
#include "hud/quests/UIHUDQuest.h"
#include "platform/time/Clock.h"
#include "platform/ui/Theme.h"
#include "platform/window/Input.h"
#include "practice/PlayTest.h"
#include "practice/game/quests/Quests.h"
#include "rules/items/Gains.h"
#include "rules/quest/ClassUp.h"
#include "rules/quest/QuestRecords.h"
#include "startup/reconnect/Events.h"
#include "ui/actions/QuestActions.h"
#include "ui/actions/UseItem.h"
#include "ui/doors/Classes.h"
#include "ui/doors/Quest.h"
#include "ui/kit/TutorialMark.h"
#include "ui/layout/ScreenPicture.h"
#include "ui/panel/Ports.h"
#include "ui/panel/UIMgr.h"
#include "ui/popup/UIRewardPopup.h"
#include "ui/theme/BrassTheme.h"
#include "ui/tutorial/TutorialMgr.h"

using namespace practice;
using enum eQuestState;

namespace {

// Five kills of kRat finish kDaily, which can be accepted anew on another day. Using one kToken
// turns the wheel.
constexpr uint32_t kDaily = 2301, kRat = 1001, kToken = 501101;

struct QuestPlayTest : PlayTest {
    // The theme is set for the whole process, so TearDown takes it away again. Otherwise tests
    // that follow would be drawn with it too.
    void SetUp() override { ui::Theme::Use(&ui::BrassTheme()); }
    void TearDown() override { ui::Theme::Use(nullptr); }
    bool Becomes(uint32_t quest, eQuestState state) {
        return practice.Until([=] { return UIQuestHelper::GetQuestState(quest) == state; });
    }
    // The server's record of a quest, or null if the character has none. The pointer is borrowed
    // from the player's list and should not be kept across changes to it.
    const QuestNormalInfo* FindQuest(uint32_t quest) {
        for (const auto& record : Mine().state.listQuestNormalInfo)
            if (record->quest_tid == quest) return record.Get();
        return nullptr;
    }
    void TapGround() {
        ui::Screen& screen = *ui::Screen::Main();
        const ui::Rect middle = ui::FindForTutorial("hudpanel_move_action")->Bounds();
        // Bounds count from above and the pointer from below. On a screen 1080 high, a centre at
        // 400 becomes 680.
        const ui::Vector2 point{middle.Centre().x, screen.Size().y - middle.Centre().y};  // counted from below
        // Input wants pixels, while the presses below take the units of the interface, hence the
        // factor. One frame then lets the move be handled before the pointer goes down.
        platform::Input::Push(
            {.kind = platform::InputEvent::Kind::PointerMove, .position = point * screen.PixelsPerUnit()});
        practice.world.Frame();
        screen.PointerDown(0, point);
        screen.PointerUp(0, point);
    }
    static void Save(const char* name) { ui::test::SavePicture(*ui::Screen::Main(), name); }
};

}  // namespace

// Follows a new character from the greeting through the first tutorial. The greeting is asked for
// before entering town, as it comes on arrival.
TEST_F(QuestPlayTest, GreetsNewcomersAndShowsThemHowToWalk) {
    practice.isGreeted = false;
    ASSERT_TRUE(practice.GoToTown());
    Await("ActorTalkText");
    Wait(1);
    Save("QuestTalk");
    // The first press only completes the text that is still being written. The same press again, a
    // moment later, moves on.
    Press("ActorTalkText");  // all of the page at once
    Wait(0.2);
    Press("ActorTalkText");
    Wait(0.5);
    Press("SkipButton");
    TutorialMgr& tutorials = *TutorialMgr::instance();
    ASSERT_TRUE(practice.Until([&] { return tutorials.CurrentGroup() == 101000; }));
    Wait(1);
    Save("QuestTutorial");
    // While the tutorial runs, the menu must be out of reach, though it is there.
    EXPECT_FALSE(Reach("menuListBtn")) << "only what it points at can be pressed";
    // Taps on the ground at most five times, and stops as soon as nothing covers the joystick.
    for (int time = 0; time < 5 && !Reach("joyStick"); ++time) {  // somebody may stand in the way
        TapGround();
        Wait(0.5);
    }
    Press("joyStick");
    Wait(0.5);
    Save("QuestTutorialLast");
    Press("ButtonTeleport");  // at the end of the row, which is meant as a whole
    EXPECT_TRUE(practice.Until([&] { return !tutorials.IsActive(); }));
}

TEST_F(QuestPlayTest, TeachesAgainWhenTheLineWasCut) {
    constexpr uint32_t kRats = 1002;
    TutorialMgr& tutorials = *TutorialMgr::instance();
    // Cuts the connection and returns once the client is back. The listener is in place before the
    // cut, and it is removed before returning because it refers to a local variable.
    const auto cut = [&] {
        bool isBack = false;
        EventListner::RegisterListner(events::ReConnectionSuccess, {&tutorials, [&](int32_t) { isBack = true; }});
        practice.server->game.CutConnections();
        EXPECT_TRUE(practice.Until([&] { return isBack; }, kFrame));
        EventListner::RemoveEvent(events::ReConnectionSuccess, &tutorials);
    };
    practice.isGreeted = false;
    ASSERT_TRUE(practice.GoToTown());
    // Goes through one talk and its tutorial with a cut at each stage: during the talk, during the
    // tutorial, and after its end. The first two must bring the talk back, the last must not.
    const auto expectLesson = [&](uint32_t group) {
        SCOPED_TRACE(group);
        Await("SkipButton");
        cut();
        for (int time : {1, 2}) {
            Press("SkipButton");
            ASSERT_TRUE(practice.Until([&] { return tutorials.CurrentGroup() == group; })) << time;
            // Only the second round ends the tutorial. In the first it is cut in the middle, so
            // the loop finds the talk open again.
            if (time == 2) tutorials.EndTutorial();
            cut();
        }
        Wait(3);
        EXPECT_FALSE(UIMgr::isOpenPanel<UIQuestDialog>()) << "once is enough";
    };
    expectLesson(101000);
    SetQuestProgress(Me(), 1001, {1});
    ASSERT_TRUE(Becomes(1001, RewardReady));
    MClient::QuestComplete(1001);
    ASSERT_TRUE(Becomes(kRats, Acceptable));
    // The server accepts the quest but its answer is dropped. The lesson that belongs to it has to
    // appear all the same, after a cut as well.
    practice.server->game.faults.Misbehave("res_QuestAccept", Fault::Drop);
    MClient::QuestAccept(kRats);
    expectLesson(202000);
}

// Uses the tracker alone to get from the first quest to the end of the second: tap, walk, talk,
// accept, fight, reward.
TEST_F(QuestPlayTest, LeadsFromTheFirstTalkToTheFirstHunt) {
    constexpr uint32_t kWord = 1001, kRats = 1002;
    ASSERT_TRUE(practice.GoToTown());
    ASSERT_TRUE(Becomes(kWord, Running));
    const auto place = [] { return ports::GetMainPlayer().position; };
    const platform::Vector3 start = place();
    // Looks up the main row at each call, since by then it may show another quest.
    const auto follow = [] { ui::test::Press(FindHudPart<UIHUDQuest>()->MainQuestSlot.At(0)->ButtonScreen); };
    Wait(0.5);
    follow();
    ASSERT_TRUE(practice.Until([] { return UIMgr::isOpenPanel<UIBossAutoMovePanel>(); }));
    Save("QuestWalk");
    EXPECT_TRUE(practice.Until([] { return UIMgr::isOpenPanel<UIQuestDialog>(); }));
    // The character has really walked more than 2 before the talk opened, and the talk did not
    // come up on the spot.
    EXPECT_GT(Distance(place(), start), 2);
    EXPECT_FALSE(UIMgr::isOpenPanel<UIBossAutoMovePanel>());
    PressUntil("SkipButton", [] { return UIQuestHelper::GetQuestState(kWord) == Done; });
    Await("touchInfoText");
    PressUntil("touchInfoText", [] { return !UIMgr::isOpenPanel<UIRewardPopup>(); });

    ASSERT_TRUE(Becomes(kRats, Acceptable));
    Wait(0.5);
    follow();
    Press("AcceptButton");
    Press("SkipButton");
    ASSERT_TRUE(practice.Until([] { return TutorialMgr::instance()->CurrentGroup() == 202000; }));
    Wait(0.5);
    Save("QuestFight");
    Press("attackBtn");
    Wait(0.5);
    Press("autoModeBtn");
    // The lesson in fighting ends when the attack and then the automatic mode have been pressed.
    // The kills that the quest needs are counted by hand afterwards.
    EXPECT_TRUE(practice.Until([] { return !TutorialMgr::instance()->IsActive(); }));
    for (int kill = 0; kill < 8; ++kill) CountKill(Me(), kRat);
    ASSERT_TRUE(Becomes(kRats, RewardReady));
    Wait(0.5);
    follow();
    Press("RewardButton");
    EXPECT_TRUE(Becomes(kRats, Done));
}

TEST_F(QuestPlayTest, ClaimsAnAchievementAndShowsItsNextStep) {
    constexpr uint32_t kFirst = 4001, kSecond = 4002;
    ASSERT_TRUE(practice.GoToTown());
    for (int kill = 0; kill < 10; ++kill) CountKill(Me(), kRat);
    ASSERT_TRUE(Becomes(kFirst, RewardReady));
    UIMgr::OpenPanel<UIQuestPanel>(kFirst);
    Await("ButtonRewardGet");
    Wait(0.5);
    Save("QuestAchievements");
    Press("ButtonRewardGet");
    ASSERT_TRUE(Becomes(kSecond, Running));
    // The next step counts from nothing. The ten kills that finished the first one are not carried
    // over.
    EXPECT_EQ(FindQuest(kSecond)->quest_progress_1, 0u);
    const auto panel = UIMgr::GetPanel<UIQuestPanel>();
    const auto* first = static_cast<UIQuestAchievementSlot*>(panel->achievementPage.achievementScroll.Rows()[0]);
    // The same row of the window now has to show the next step, at 0 of 100, with nothing to
    // claim.
    EXPECT_TRUE(practice.Until([=] { return first->ValueText.Value() == "(0/100)"; }));
    EXPECT_FALSE(first->ButtonRewardGet.IsSwitchedOn());
}

TEST_F(QuestPlayTest, AcceptsHuntsAndTakesTheReward) {
    ASSERT_TRUE(practice.GoToTown());
    GiveExp(Me(), 1000);
    ASSERT_TRUE(Becomes(kDaily, Acceptable));
    UIMgr::OpenPanel<UIQuestAcceptPopUp>(kDaily);
    Await("AcceptButton");
    Wait(0.5);
    Save("QuestOffer");
    Press("AcceptButton");
    ASSERT_TRUE(Becomes(kDaily, Running));
    for (int kill = 0; kill < 5; ++kill) CountKill(Me(), kRat);
    ASSERT_TRUE(Becomes(kDaily, RewardReady));
    Wait(1);
    Save("QuestTracker");
    // Read right before the reward is taken, so that the difference of 2 comes from this quest
    // alone.
    const uint64_t before = NetData::GetStackableItemCount(220101);
    UIMgr::OpenPanel<UIQuestPanel>(kDaily);
    Await("RewardButtonCpnt");
    Wait(0.5);
    Save("QuestWindow");
    Press("RewardButtonCpnt");
    ASSERT_TRUE(Becomes(kDaily, Done));
    EXPECT_EQ(NetData::GetStackableItemCount(220101), before + 2);
}

TEST_F(QuestPlayTest, TheWindowGoesOnWithTheMainLineOnceARewardIsTaken) {
    constexpr uint32_t kGrown = 12'000;  // to level 8
    ASSERT_TRUE(practice.GoToTown());
    GiveExp(Me(), kGrown);
    ASSERT_TRUE(practice.Until([] { return NetData::GetPlayerLevel() == 8; }));
    Wait(6);  // until what a new level tells has passed
    // Compares the heading with the title in the player's language. Without an open window it is
    // simply false.
    const auto shows = [](uint32_t quest) {
        const auto panel = UIMgr::GetPanel<UIQuestPanel>();
        return panel && panel->episodePage.story.heading.Value() ==
                            GameCoreGroupLowData::GetLocaleByTid(GameCoreGroupLowData::GetQuestInfo(quest)->Title);
    };
    // One in the same chapter, in the next one, one that begins by itself, and none.
    for (const auto [quest, next] : {std::pair{1002u, 1003u}, {1004, 1005}, {1005, 1006}, {1008, 1008}}) {
        SCOPED_TRACE(quest);
        // Ten for each of the three objectives is enough to make any of these quests ready for its
        // reward.
        SetQuestProgress(Me(), quest, {10, 10, 10});
        ASSERT_TRUE(Becomes(quest, RewardReady));
        UIMgr::OpenPanel<UIQuestPanel>(quest);
        // The first try is refused and the window may not move on. The second goes through, so the
        // fault holds for one answer only.
        practice.server->game.faults.Misbehave("res_QuestComplete", Fault::Fail);
        Press("RewardButtonCpnt");
        Wait();
        EXPECT_TRUE(shows(quest)) << "it was refused";
        Press("RewardButtonCpnt");
        ASSERT_TRUE(Becomes(quest, Done));
        Await("touchInfoText");
        PressUntil("touchInfoText", [] { return !UIMgr::isOpenPanel<UIRewardPopup>(); });
        EXPECT_TRUE(practice.Until([&] { return shows(next); }));
        Save(("QuestNext" + std::to_string(next)).c_str());
        UIMgr::PanelsAllClose();
    }
    // This quest is done by now. Opened by its number, the window has to stay with it and not jump
    // ahead to the quest in progress.
    UIMgr::OpenPanel<UIQuestPanel>(1002u);
    Wait();
    EXPECT_TRUE(shows(1002)) << "it was asked for";
}

TEST_F(QuestPlayTest, TurnsTheWheelOnceForEachToken) {
    ASSERT_TRUE(practice.GoToTown());
    ResultGetItem got;
    GiveItem(Me(), kToken, 2, got);
    // The tokens were put into the server's record directly, so the client is handed the result
    // here. Both sides then count two.
    RecvHandler::AddResultItems(Shared<ResultGetItem>(new ResultGetItem(got)));
    uint64_t target = 0;
    // Fills in the target that the use itself needs, so it has to come first.
    ASSERT_FALSE(UILogic::OnTryUseStackItem(kToken, target, false).IsRefused());
    UILogic::UseStackItem(kToken, 1, target);
    Press("ConfirmButton");
    Wait(1);
    // Comes too early, as the wheel still turns, and must not close the window. After five more
    // seconds a press does.
    Press("CloseButton");
    Save("QuestWheel");
    EXPECT_TRUE(UIMgr::isOpenPanel<UIQuestSummonsRoulettePopUp>()) << "not while it turns";
    Wait(5);
    Save("QuestWheelWon");
    PressUntil("CloseButton", [] { return !UIMgr::isOpenPanel<UIQuestSummonsRoulettePopUp>(); });
    // Two tokens less one leaves one, on the server and, in the next line, on the client. The
    // extra presses on the window must not use up the second.
    EXPECT_EQ(CountOf(Mine(), kToken), 1u);
    EXPECT_EQ(NetData::GetStackableItemCount(kToken), 1u);
}

TEST_F(QuestPlayTest, PointsAtTheChangeOfClassUntilOneHasSeenIt) {
    // A value with all bits set among those of the quest mark stands for the change of class,
    // beside the values of ordinary quests.
    const auto isPointing = [] {
        const auto& values = ReddotMgr::GetContenstUpdateValue(eReddotContentsType::Quest_Hud);
        return std::ranges::find(values, ~0ull) != values.end();
    };
    ASSERT_TRUE(practice.GoToTown());
    ClassUpNotice.Forget();  // another test's character had the same number
    EXPECT_FALSE(isPointing());
    GiveExp(Me(), 10'000'000);
    EXPECT_TRUE(practice.Until(isPointing));
    // Opening the window is enough to take the mark away; the class need not be changed.
    UIMgr::OpenPanel<UIChangeClassInfoPanel_Last>(0u);
    EXPECT_TRUE(practice.Until([=] { return !isPointing(); }));
}

// Opens the quest windows one after another and looks at each. The character gets experience and a
// half-finished quest first, so that the tracker and the lists have something to show.
TEST_F(QuestPlayTest, HasRoomInEachWindow) {
    ASSERT_TRUE(practice.GoToTown());
    GiveExp(Me(), 3000);
    SetQuestProgress(Me(), 1006, {3, 0, 0});
    ASSERT_TRUE(Becomes(1006, Running));
    Wait(8);  // until what a new level tells has passed
    // Closes everything after each picture, so that no window stands in front of the next.
    const auto look = [&](const char* name) {
        Look(name);
        UIMgr::PanelsAllClose();
    };
    look("tracker");
    UIMgr::OpenPanel<UIQuestPanel>(1006u);
    look("window");
    UIMgr::OpenPanel<UIQuestPanel>(0u, eQuestTab::Sub);
    look("window-side");
    UIMgr::OpenPanel<UIQuestPanel>(0u, eQuestTab::ClassLvUp);
    look("window-class");
    UIMgr::OpenPanel<UIQuestPanel>(0u, eQuestTab::Achievement);
    look("window-achievements");
    UIMgr::OpenPanel<UIQuestAcceptPopUp>(2001u);
    look("offer");
    UIMgr::OpenPanel<UIQuestSummonsRoulettePopUp>(eQuestRouletteType::UseItem, kToken);
    look("wheel");
    UIMgr::OpenPanel<UIQuestCommonRewardPopUp>(
        Record_QuestCommonRewardInfo{.isRewardGet = false,
                                     .TitleName = "Harvest",
                                     .ContentsName = "For a season of clean fields.",
                                     .Rewards = {{220101, 5}, {220102, 2}}});
    look("rewards");
    UIMgr::OpenPanel<UIQuestDialog>(1001u, 1001u, eQuestDialogOpenType::TalkNormal);
    // The talk is looked at without the helper and closed by name.
    Look("talk");
    UIMgr::Close<UIQuestDialog>();
    TutorialMgr::instance()->StartTutorial(202000);
    look("tutorial");
    TutorialMgr::instance()->EndTutorial();
}

// Goes through the daily hunt once for each fault of its two answers. Each round must add exactly
// 2 of the item, even if the client had to ask for the reward again.
TEST_F(QuestPlayTest, RewardsOnceEachDayWhateverHappensToTheAnswers) {
    constexpr int64_t kDay = 24 * 3'600'000;
    ASSERT_TRUE(practice.GoToTown());
    GiveExp(Me(), 1000);
    // The server's count at the start, raised by 2 in each round. A reward paid twice would show
    // at once and not be evened out later.
    uint64_t expected = CountOf(Mine(), 220101);
    // Opens the quest again as often as it takes.
    const auto press = [&](const char* button, auto isDone) {
        double next = 0;
        // The condition is asked again and again while PressUntil waits, so it also serves to open
        // the window. It does so at first as soon as the game is active, then at most every 12
        // seconds, and only if the window is closed.
        PressUntil(button, [&] {
            if (isDone()) return true;
            if (ports::IsInGameActive() && !UIMgr::isOpenPanel<UIQuestAcceptPopUp>() &&
                platform::Clock::Time() >= next) {
                next = platform::Clock::Time() + 12;
                UIMgr::OpenPanel<UIQuestAcceptPopUp>(kDaily);
            }
            return false;
        });
    };
    ForEachFault({"res_QuestAccept", "res_QuestComplete"}, [&] {
        // Moves the record back by one day, 86'400'000 milliseconds, and hands it to the client
        // too, so that both sides take the quest for yesterday's. In the first round there may be
        // no record yet, and nothing happens.
        for (const auto& quest : Mine().state.listQuestNormalInfo)
            if (quest->quest_tid == kDaily) {
                quest->quest_reg_dt = quest->quest_reg_dt - kDay;
                NetData::AddAcceptedQuestInfoData(quest);
            }
        ASSERT_TRUE(Becomes(kDaily, Acceptable));
        press("AcceptButton", [] { return UIQuestHelper::GetQuestState(kDaily) == Running; });
        // A fault may have cost the client its connection. The kills are counted on the server's
        // player, who has to be there again first.
        ASSERT_TRUE(practice.Until([&] { return practice.server->game.FindPlayer(Mine().Cuid()); }, kFrame));
        for (int kill = 0; kill < 5; ++kill) CountKill(Me(), kRat);
        press("RewardButton", [] { return UIQuestHelper::GetQuestState(kDaily) == Done; });
        expected += 2;
        EXPECT_EQ(CountOf(Mine(), 220101), expected);
        Wait(1);
        UIMgr::PanelsAllClose();
    });
}
