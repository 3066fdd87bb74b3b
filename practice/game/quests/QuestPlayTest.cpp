#include "client/model/character/CharInfo.h"
#include "client/model/items/Items.h"
#include "client/requests/Contents.h"
#include "client/requests/Ports.h"
#include "platform/time/Clock.h"
#include "platform/ui/Theme.h"
#include "practice/PlayTest.h"
#include "practice/game/quests/Quests.h"
#include "rules/items/Gains.h"
#include "rules/quest/QuestRecords.h"
#include "ui/framework/actions/QuestActions.h"
#include "ui/framework/doors/Quest.h"
#include "ui/framework/layout/ScreenPicture.h"
#include "ui/framework/panel/Ports.h"
#include "ui/framework/panel/UIMgr.h"
#include "ui/framework/theme/BrassTheme.h"
#include "ui/framework/tutorial/TutorialMgr.h"

using namespace practice;
using enum eQuestState;

namespace {

constexpr uint32_t kDaily = 2301, kRat = 1001, kToken = 501101;

struct QuestPlayTest : PlayTest {
    void SetUp() override { ui::Theme::Use(&ui::BrassTheme()); }
    void TearDown() override { ui::Theme::Use(nullptr); }
    void Wait(double seconds) {
        const double end = platform::Clock::Time() + seconds;
        practice.Until([=] { return platform::Clock::Time() >= end; });
    }
    bool Becomes(uint32_t quest, eQuestState state) {
        return practice.Until([=] { return UIQuestHelper::GetQuestState(quest) == state; });
    }
    const QuestNormalInfo* FindQuest(uint32_t quest) {
        for (const auto& record : Mine().state.listQuestNormalInfo)
            if (record->quest_tid == quest) return record.Get();
        return nullptr;
    }
    Owner Me() { return *practice.server->game.FindPlayer(Mine().Cuid()); }
    static void Save(const char* name) { ui::test::SavePicture(*ui::Screen::Main(), name); }
};

}  // namespace

TEST_F(QuestPlayTest, GreetsNewcomersAndShowsThemHowToWalk) {
    practice.isGreeted = false;
    ASSERT_TRUE(practice.GoToTown());
    Await("ActorTalkText");
    Wait(1);
    Save("QuestTalk");
    Press("ActorTalkText");  // all of the page at once
    Wait(0.2);
    Press("ActorTalkText");
    Wait(0.5);
    Press("SkipButton");
    TutorialMgr& tutorials = *TutorialMgr::instance();
    ASSERT_TRUE(practice.Until([&] { return tutorials.CurrentGroup() == 101000; }));
    Wait(1);
    Save("QuestTutorial");
    ports::CallTutorialInputData(ports::kTutorialButton, "hudpanel_move_action");
    Wait(1);
    ports::CallTutorialInputData(ports::kTutorialButton, "HudPanel_Btn_VirtualPad");
    Wait(1);
    Save("QuestTutorialLast");
    Press("ButtonScreen");
    EXPECT_TRUE(practice.Until([&] { return !tutorials.IsActive(); }));
}

TEST_F(QuestPlayTest, WalksToWhomAQuestNamesAndTalks) {
    constexpr uint32_t kWord = 1001;
    ASSERT_TRUE(practice.GoToTown());
    ASSERT_TRUE(Becomes(kWord, Running));
    const auto place = [] { return ports::GetMainPlayer().position; };
    const platform::Vector3 start = place();
    UIQuestHelper::FollowQuest(kWord);
    ASSERT_TRUE(practice.Until([] { return UIMgr::isOpenPanel<UIBossAutoMovePanel>(); }));
    Save("QuestWalk");
    EXPECT_TRUE(practice.Until([] { return UIMgr::isOpenPanel<UIQuestDialog>(); }));
    EXPECT_GT(Distance(place(), start), 2);
    EXPECT_FALSE(UIMgr::isOpenPanel<UIBossAutoMovePanel>());
    PressUntil("SkipButton", [] { return UIQuestHelper::GetQuestState(kWord) != Running; });
}

TEST_F(QuestPlayTest, TalksToWhomATeleportLedTo) {
    constexpr uint32_t kWord = 1001;
    ASSERT_TRUE(practice.GoToTown());
    ASSERT_TRUE(Becomes(kWord, Running));
    UIQuestHelper::TravelToQuest(kWord);
    Press("twoBtnYesComp");
    EXPECT_TRUE(Becomes(kWord, RewardReady));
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
    const uint64_t before = NetData::GetStackableItemCount(220101);
    UIMgr::OpenPanel<UIQuestPanel>(kDaily);
    Await("RewardButtonCpnt");
    Wait(0.5);
    Save("QuestWindow");
    Press("RewardButtonCpnt");
    ASSERT_TRUE(Becomes(kDaily, Done));
    EXPECT_EQ(NetData::GetStackableItemCount(220101), before + 2);
}

TEST_F(QuestPlayTest, TurnsTheWheelOnceForEachToken) {
    ASSERT_TRUE(practice.GoToTown());
    ResultGetItem got;
    GiveItem(Me(), kToken, 2, got);
    RecvHandler::AddResultItems(Shared<ResultGetItem>(new ResultGetItem(got)));
    UIMgr::OpenPanel<UIQuestSummonsRoulettePopUp>(eQuestRouletteType::UseItem, kToken);
    Press("ConfirmButton");
    Wait(1);
    Press("CloseButton");
    Save("QuestWheel");
    EXPECT_TRUE(UIMgr::isOpenPanel<UIQuestSummonsRoulettePopUp>()) << "not while it turns";
    PressUntil("CloseButton", [] { return !UIMgr::isOpenPanel<UIQuestSummonsRoulettePopUp>(); });
    EXPECT_EQ(CountOf(Mine(), kToken), 1u);
    EXPECT_EQ(NetData::GetStackableItemCount(kToken), 1u);
}

TEST_F(QuestPlayTest, RewardsOnceWhateverHappensToTheAnswers) {
    ASSERT_TRUE(practice.GoToTown());
    GiveExp(Me(), 1000);
    ASSERT_TRUE(Becomes(kDaily, Acceptable));
    uint64_t expected = CountOf(Mine(), 220101);
    ForEachFault({"res_QuestAccept", "res_QuestComplete"}, [&] {
        // A new day.
        std::erase_if(Mine().state.listQuestNormalInfo, [](const auto& quest) { return quest->quest_tid == kDaily; });
        const auto again = [&](auto isDone, auto send) {
            double next = 0;
            EXPECT_TRUE(practice.Until(
                [&] {
                    if (isDone()) return true;
                    if (platform::Clock::Time() >= next && practice.server->game.FindPlayer(Mine().Cuid())) {
                        next = platform::Clock::Time() + 12;
                        send();
                    }
                    return false;
                },
                kFrame));
        };
        again([&] { return FindQuest(kDaily); }, [] { MClient::QuestAccept(kDaily); });
        for (int kill = 0; kill < 5; ++kill) CountKill({*practice.server, Mine()}, kRat);
        again([&] { return FindQuest(kDaily)->quest_complete_dt != kNoDate; }, [] { MClient::QuestComplete(kDaily); });
        expected += 2;
        EXPECT_EQ(CountOf(Mine(), 220101), expected);
    });
}
