/*
 * Plays attendances, passes, event missions and event shops through the client's panels against a
 * practice server that the tests can reach into. Tests press buttons as a player would, then
 * compare what the client knows with what the server's account keeps. Answers take time, so most
 * expectations wait with Comes. To get to a certain day or step, tests move the clock, count kills
 * or write straight into the kept Attendances. Changes made that way on the server reach the
 * client's records only with an answer, such as that of the next login.
 */
#include "client/model/character/CharInfo.h"
#include "client/model/shop/Passes.h"
#include "client/receive/Traffic.h"
#include "client/reddot/ReddotMgr.h"
#include "client/requests/Contents.h"
#include "client/time/ServerTime.h"
#include "client/time/TimeEventAlarm.h"
#include "features/social/mail/Letters.h"
#include "gamedata/lookups/Event.h"
#include "gamedata/lookups/Item.h"
#include "gamedata/lookups/Shop.h"
#include "gamedata/rows/Attend_InfoTable.h"
#include "gamedata/rows/Attend_RewardTable.h"
#include "gamedata/rows/Item_NormalTable.h"
#include "gamedata/rows/Shop_ProductListTable.h"
#include "practice/game/events/Attendances.h"
#include "practice/game/items/BagPlay.h"
#include "practice/game/quests/Quests.h"
#include "rules/events/Attendance.h"
#include "rules/events/GameEvents.h"
#include "rules/quest/QuestRecords.h"
#include "rules/shop/Buying.h"
#include "ui/doors/Crafting.h"
#include "ui/doors/Events.h"
#include "ui/doors/Levelup.h"
#include "ui/doors/Missions.h"
#include "ui/doors/Shop.h"
#include "ui/kit/Tabs.h"

using namespace practice;

// Declaring these is enough, since the tests name them only as template arguments.
class UIDailyCheckPanel;
class UIEventPanel_Single;
class UIRewardPopup;

namespace {

// Two items and a monster, as Owned and CountKill take them.
constexpr uint32_t kGold = 2, kToken = 240201, kRat = 1001;
// The first five are attendances. Their ids aren't the places of their tabs: the first week is 1
// on tab 0, the month 2 on tab 1, the watch pass 4 on tab 3.
constexpr uint32_t kFirstWeek = 1, kMonth = 2, kWatchPass = 4, kGuest = 6, kHearth = 7, kPassEvent = 701,
                   kFirstStep = 2001010;

// Common ground for all tests here: a character of level five, and the steps that many of them
// share.
struct EventsTest : BagPlay {
    void SetUp() override {
        BagPlay::SetUp();
        constexpr int64_t kLevelFive = 2300;
        GiveExp(Me(), kLevelFive);
        // The experience is given on the server, so wait until the client has heard of the new
        // level.
        ASSERT_TRUE(Comes([] { return NetData::GetCharInfoCurrentLevel() == 5; }));
    }
    // What the client believes, not the server. Zero also when it has no record, so a test can ask
    // before an attendance has begun.
    static uint32_t DaysOf(uint32_t attendance) {
        const auto* record = NetData::GetNetAttendanceData(attendance);
        return record ? uint32_t(record->AttendanceCnt) : 0;
    }
    void ChooseTab(std::string_view tabs, int tab) { static_cast<ui::Tabs&>(Await(tabs)).Select(tab); }
    // Leaves the game and logs in again. The daily check may open by itself on entry, so either it
    // or the menu tells that the game was reached.
    void ComeBack(bool onANewDay = false) {
        GoBack();
        // Waits outside the game, so that the login that follows is the first entry of the new
        // day.
        if (onANewDay) AwaitNewDay();
        PressUntil("loginButton", [] { return Reach("menuListBtn") || UIMgr::isOpenPanel<UIDailyCheckPanel>(); });
        Wait();
    }
    void AwaitNewDay() {
        // Read once before waiting, so that the loop compares with a fixed moment.
        const auto reset = TimeEventAlarm::instance()->GetResetDay(eResetTimeType::Day);
        ASSERT_TRUE(practice.Until([=] { return ServerTime::Now() > reset; }, 0.2));
    }
    // Of the topmost row, where each has one.
    void PressInFirst(std::string_view list, std::string_view button) {
        auto& rows = static_cast<ui::ListBase&>(Await(list));
        ui::test::Press(Await(button, [&] { return Reach(button, *rows.Rows()[0]); }));
    }
    // Also a check in itself: it fails when no rewards are shown, or when they don't go away.
    void CloseRewards() {
        EXPECT_TRUE(Comes([] { return UIMgr::isOpenPanel<UIRewardPopup>(); }));
        Wait(1);
        Press("touchInfoText");
        EXPECT_TRUE(Comes([] { return !UIMgr::isOpenPanel<UIRewardPopup>(); }));
    }
    // Also what refuses to close until it is done.
    void CloseAll() {
        // Looks again before each press what is in the way: rewards need a touch, all else is
        // closed without one, until the menu can be reached.
        PressWhatUntil(
            []() -> ui::Node* {
                if (UIMgr::isOpenPanel<UIRewardPopup>()) return Reach("touchInfoText");
                UIMgr::PanelsAllClose();
                return nullptr;
            },
            [] { return Reach("menuListBtn"); });
    }
    // Counts the kills on the server without a fight. The count must not be negative, or the loop
    // wouldn't end at zero.
    void KillRats(int count) {
        while (count--) CountKill(Me(), kRat);
    }
    // Done but not yet taken. Once the reward is taken, isComplete is the one to ask.
    static bool IsDone(uint32_t quest) { return UIQuestHelper::GetQuestState(quest) == eQuestState::RewardReady; }
};

// Begins late in the day, so that a test can wait for the reset instead of leaping over it.
struct DailyCheckTest : EventsTest {
    // The constructor runs before SetUp, so everything in there already happens at this hour.
    DailyCheckTest() { practice.world.clock.Advance(4.97 * 3600); }  // not long before the reset
};
// Three kinds of entry: again on the same day, the first of a new day, and again after the reward
// was taken. Only the second may open the panel.
TEST_F(DailyCheckTest, OpensOnTheFirstEntryOfADay) {
    EXPECT_FALSE(UIMgr::isOpenPanel<UIDailyCheckPanel>());
    ComeBack();
    EXPECT_FALSE(UIMgr::isOpenPanel<UIDailyCheckPanel>()) << "it was here today";
    ComeBack(true);
    ASSERT_TRUE(Comes([] { return UIMgr::isOpenPanel<UIDailyCheckPanel>(); }));
    Look("daily-check");
    // Taken before the press, as the gold may come at any time after it.
    const uint64_t gold = Owned(kGold);
    Press("RewardGetButton");
    EXPECT_TRUE(Comes([] { return DaysOf(kFirstWeek) == 1; }));
    Look("daily-check-taken");
    EXPECT_GT(Owned(kGold), gold);
    CloseRewards();
    EXPECT_FALSE(Reach("RewardGetButton"));
    Press("totalRewardBtn");
    Look("daily-check-all");
    Press("closeBtn");
    // The tabs after these belong to attendances that count by themselves; the next test looks at
    // them.
    for (int tab = 1; tab < 4; ++tab) {
        ChooseTab("MainTab", tab);
        Look("daily-check-tab" + std::to_string(tab));
    }
    Press("closeBtn");
    ComeBack();
    EXPECT_FALSE(UIMgr::isOpenPanel<UIDailyCheckPanel>());
}

TEST_F(DailyCheckTest, SomeDaysCountByThemselvesAndSendWhatTheyBring) {
    const auto letters = [] { return Letters::Mails(MailTab::SERVER_MAIL).size(); };
    const auto counted = [] { return std::pair(DaysOf(kGuest), DaysOf(kHearth)); };
    // Nobody pressed anything: the login itself has counted the first day of both.
    EXPECT_EQ(counted(), std::pair(1u, 1u));
    const size_t first = letters();
    ComeBack();
    EXPECT_EQ(counted(), std::pair(1u, 1u));
    EXPECT_EQ(letters(), first);
    AwaitNewDay();
    // Nobody logs in between, so it is the server's tick that counts the new day.
    EXPECT_TRUE(Comes([=] { return counted() == std::pair(2u, 2u); })) << "also for who is there by then";
    // Each of the two sends the reward of its day, and one adds its daily item: 1 + 2 = 3 letters.
    EXPECT_TRUE(Comes([=] { return letters() == first + 3; }));
    ComeBack();
    EXPECT_EQ(counted(), std::pair(2u, 2u));
    EXPECT_EQ(letters(), first + 3) << "one has something for every day besides";
    UIMgr::OpenPanel<UIDailyCheckPanel>();
    ASSERT_TRUE(Comes([] { return UIMgr::isOpenPanel<UIDailyCheckPanel>(); }));
    for (int tab = 4; tab < 6; ++tab) {
        ChooseTab("MainTab", tab);
        Look("daily-check-counted" + std::to_string(tab));
    }
}

// Whose month is full begins it anew, and still came each day.
TEST_F(DailyCheckTest, DaysInARowGoOnAfterAMonth) {
    auto& days = Me().account->kept.Get<Attendances>().days;
    // There is sure to be a record, since the login begins one for each attendance with a pass.
    auto& pass = **std::ranges::find_if(days, [](const auto& each) { return each->AttendanceTid == kWatchPass; });
    // Written straight into what the server keeps, to spare the test thirty days of coming.
    pass.AttendanceCnt = pass.AttendanceStreakCnt = 30;
    pass.LastAttendsanceDt = Accounts::Now();
    ComeBack(true);
    UIMgr::OpenPanel<UIDailyCheckPanel>();
    // Choosing the tab of the watch pass is already a check-in; no button is pressed.
    ChooseTab("MainTab", 3);
    ASSERT_TRUE(Comes([] { return DaysOf(kWatchPass) == 1; }));
    // The count went from 30 to 0 and on to 1, while the row went from 30 to 31.
    EXPECT_EQ(NetData::GetNetAttendanceData(kWatchPass)->AttendanceStreakCnt, 31u);
}

// Also for those who were once refused their sixth day.
TEST_F(EventsTest, EveryoneTakesTheRewardOfEachDayOfTheFirstWeek) {
    for (uint32_t day = 1; day <= 7; ++day) {
        SCOPED_TRACE(day);
        // The first day is today, so the clock moves only from the second on: six times for seven
        // rewards.
        if (day > 1) ComeBackAfter(1);
        UIMgr::OpenPanel<UIDailyCheckPanel>();
        ChooseTab("MainTab", 0);
        Press("RewardGetButton");
        EXPECT_TRUE(Comes([=] { return DaysOf(kFirstWeek) == day; }));
        CloseRewards();
        Look("daily-check-day" + std::to_string(day));
        // The next round has to go out and come back, and opens the panel itself.
        UIMgr::PanelsAllClose();
    }
}

// What came with it; none when it was refused.
platform::Task<std::optional<std::set<uint32_t>>> CheckIn(uint32_t attendance) {
    const auto reply = co_await MClient::OnReqAccountAttendance(attendance);
    if (!reply) co_return std::nullopt;
    std::set<uint32_t> came;
    for (const auto& item : reply->RewardItems) came.insert(item->Tid);
    co_return came;
}

// Goes through every reward of every attendance in the tables, so a reward that can't be given
// shows up here under its id.
TEST_F(EventsTest, EachDayBringsWhatItPromises) {
    using namespace GameCoreGroupLowData;
    for (const Attend_InfoTable* row : GetAttendInfoList()) {
        auto& days = Me().account->kept.Get<Attendances>().days;
        // Puts a fresh record in place of any old one. So attendances that must be bought can be
        // tried without buying them.
        std::erase_if(days, [=](const auto& each) { return each->AttendanceTid == row->TID; });
        auto& attendance = protocol::Add(days);
        attendance.AttendanceTid = row->TID;
        for (const uint32_t tid : GetAttendInfoRewardTids(row->RewardGroup)) {
            SCOPED_TRACE(tid);
            const Attend_RewardTable& reward = *GetAttendRewardInfo(tid);
            // Makes this reward the next in line: for the seventh day the count is set to 6, and
            // the check-in must bring it to 7.
            attendance.AttendanceCnt = reward.Order - 1;
            // Without a last visit, today is open again for each reward, and the clock needn't
            // move.
            attendance.LastAttendsanceDt = kNoDate;
            const size_t letters = Letters::Mails(MailTab::SERVER_MAIL).size();
            // An answer that never came and a refusal both end up as no value, and both fail
            // below.
            const auto came = practice.Await(CheckIn(row->TID)).value_or(std::nullopt);
            ASSERT_TRUE(came) << "refused";
            EXPECT_EQ(attendance.AttendanceCnt, reward.Order);
            // These send letters, so look for a new one instead of items in the answer.
            if (row->AttendType) {
                EXPECT_TRUE(Comes([=] { return Letters::Mails(MailTab::SERVER_MAIL).size() > letters; }));
                continue;
            }
            const Item_NormalTable* box = GetItemNormalByTid(reward.NormalReward);
            // What the reward would hold as a gift box, read the same way as the server does when
            // it opens one.
            const auto content = GetShopProductListTablesByGroup(box ? box->ItemFunctionValue.Get(0) : 0);
            const auto hasCome = [&](const Shop_ProductListTable* held) { return came->contains(held->ItemID); };
            // Either the reward itself came, or everything that it holds. The list must not be
            // empty, as all_of would be true for an empty one.
            EXPECT_TRUE(came->contains(reward.NormalReward) ||
                        (!content.empty() && std::ranges::all_of(content, hasCome)));
            EXPECT_EQ(Known(), Real());
        }
    }
}

// Whether or not the line lasted until the machine woke.
TEST_F(EventsTest, WhoSleptWithTheGameRunningWakesInTheNewDay) {
    const auto& month = *GameCoreGroupLowData::GetAttendInfo(kMonth);
    for (const bool isCut : {false, true}) {
        SCOPED_TRACE(isCut);
        // In the second round this also proves that the server really takes the day that the first
        // round ended with.
        ASSERT_TRUE(practice.Await(CheckIn(kMonth)).value_or(std::nullopt));
        EXPECT_FALSE(Attendance::CanCheckIn(month));
        // More than 24 hours, so a daily reset lies in between whatever the hour was.
        practice.world.clock.Advance(30 * 3600);
        if (isCut) practice.server->game.CutConnections();
        Wait(10);
        EXPECT_TRUE(Comes([&] { return ports::IsInGameActive() && Attendance::CanCheckIn(month) && Agree(); }));
    }
    // Four weeks on, when the events begin their next round.
    practice.world.clock.Advance(28 * 86400);
    EXPECT_GE(GameEvents::Listed().size(), 5u) << "also on the day on which they begin anew";
}

TEST_F(EventsTest, ADotStandsWhereItsRewardIsAndGoesWithItsEvent) {
    // A dot is a child of its button, and it may be there but switched off, so both are checked.
    const auto shines = [this](std::string_view button) {
        return std::ranges::any_of(Await(button).Children(), [](const ui::Node* child) {
            return std::string_view(child->Name()) == "ReddotObject" && child->IsSwitchedOn();
        });
    };
    const auto missions = [] { return ReddotMgr::GetContenstUpdateValue(eReddotContentsType::Event_MissionClear); };
    ASSERT_TRUE(missions().empty());
    SetQuestProgress(Me(), 71213, {10, 0, 0});
    EXPECT_TRUE(Comes([&] { return !missions().empty() && shines("EventBtn"); }));
    Press("menuListBtn");
    // Missions of an event light the event button and leave that of the ordinary quests dark.
    EXPECT_FALSE(shines("questBtn"));
    // After two weeks the event is over, and a mission done but never taken must not keep its dot.
    ComeBackAfter(14);
    EXPECT_TRUE(missions().empty());
}

// Takes the free steps first and buys the pass only then. The same button must come back for the
// premium rewards of steps that were already reached.
TEST_F(EventsTest, APassTakesPremiumRewardsAlsoAfterwards) {
    Give(kGold, 50'000);
    UIMgr::OpenPanel<UIDailyCheckPanel>();
    ChooseTab("MainTab", 3);
    EXPECT_TRUE(Comes([] { return DaysOf(kWatchPass) == 1; })) << "looking at it is coming";
    Press("takeAllBtn");
    CloseRewards();
    Look("pass-taken");
    EXPECT_FALSE(Reach("takeAllBtn"));
    Press("buyBtn");
    Press("twoBtnYesComp");
    Press("onBtnComp");
    Look("pass-premium");
    Press("takeAllBtn");
    CloseRewards();
    // The client answers false here once a step has been taken.
    EXPECT_FALSE(NetData::GetServerPassRewardId(1001021)) << "a step that was reached before";

    Give(1, 100);
    ChooseTab("MainTab", 2);  // an attendance to buy
    Press("DailyBuyButton");
    Press("twoBtnYesComp");
    Press("onBtnComp");
    Press("RewardGetButton");
    // The purchase began the record with no days, so the first can be taken on the day of buying.
    EXPECT_TRUE(Comes([] { return DaysOf(3) == 1; }));
}

// Something is taken once or not at all, and the next press finds out which.
TEST_F(EventsTest, NothingComesTwiceWhateverGoesWrong) {
    ForEachFault({"res_AccountAttendance"}, [this] {
        // Opens the day again for each fault. Both sides keep their own date, so both have to be
        // cleared, or the client wouldn't offer what the server would give.
        for (const auto& each : Me().account->kept.Get<Attendances>().days) each->LastAttendsanceDt = kNoDate;
        for (const auto& each : NetData::GetAccountAttendanceDatas()) each->LastAttendsanceDt = kNoDate;
        const uint32_t days = DaysOf(kMonth);
        PressWhatUntil(
            []() -> ui::Node* {
                if (UIMgr::isOpenPanel<UIRewardPopup>()) return Reach("touchInfoText");
                if (!UIMgr::isOpenPanel<UIDailyCheckPanel>()) {
                    if (Reach("menuListBtn")) UIMgr::OpenPanel<UIDailyCheckPanel>();
                    return Reach("loginButton");
                }
                auto* tabs = static_cast<ui::Tabs*>(Reach("MainTab"));
                if (tabs && tabs->Selected() != 1) tabs->Select(1);
                return Reach("RewardGetButton");
            },
            [&] { return DaysOf(kMonth) > days && Agree(); });
        // Exactly one more: a retry after a lost answer must not count a second day.
        EXPECT_EQ(DaysOf(kMonth), days + 1);
    });
}

// A run of several requests goes on after a lost answer, and tells what it brought in the end.
TEST_F(EventsTest, RunsTakeEachThingOnceWhateverGoesWrong) {
    ForEachFault({"res_QuestComplete", "res_PassReward"}, [this] {
        CloseAll();
        auto& all = Me().account->kept.Get<Attendances>();
        // Makes the steps open again for each fault. The points stay, so a step once reached can
        // be taken at once.
        all.rewards.clear();
        KillRats(5);
        CloseAll();
        // The client still believes the steps taken. It gets the cleared list with the answer to
        // the login.
        GoBack();
        PressUntil("loginButton", [] { return Reach("menuListBtn"); });
        UIMgr::OpenPanel<UIEventPanel>(kPassEvent);
        PressWhatUntil(
            []() -> ui::Node* {
                if (UIMgr::isOpenPanel<UIRewardPopup>()) return Reach("touchInfoText");
                if (!UIMgr::isOpenPanel<UIEventPanel>() && Reach("menuListBtn"))
                    UIMgr::OpenPanel<UIEventPanel>(kPassEvent);
                return Reach("takeAllBtn");
            },
            [&] { return !NetData::GetServerPassRewardId(kFirstStep) && Agree(); });
        // The server must have given the step once, however often the client had to ask.
        EXPECT_EQ(std::ranges::count(all.rewards, kFirstStep), 1);
    });
}

TEST_F(EventsTest, EventsGiveForLevelsStoriesAndMissions) {
    Give(kToken, 200);
    UIMgr::OpenPanel<UIEventPanel>();
    // All tabs are walked through, so an event that is added or taken away also changes the number
    // below.
    const int tabs = static_cast<ui::Tabs&>(Await("categoryTabs")).Count();
    EXPECT_EQ(tabs, 7);
    for (int tab = 0; tab < tabs; ++tab) {
        ChooseTab("categoryTabs", tab);
        Look("event" + std::to_string(tab));
    }
    ChooseTab("categoryTabs", 2);  // levels
    PressInFirst("scrollRect", "takeBtn");
    CloseRewards();
    EXPECT_TRUE(UIQuestHelper::isComplete(71001));
    Look("event-levels-taken");

    ChooseTab("categoryTabs", 4);  // the missions of the fair
    EXPECT_FALSE(Reach("BtnQuestComplete"));
    KillRats(10);
    // Waits for both missions, as a press that comes too early would take only the one that is
    // done.
    ASSERT_TRUE(Comes([] { return IsDone(71211) && IsDone(71213); }));  // the button is there for the first of them
    Press("BtnQuestComplete");
    CloseRewards();
    EXPECT_TRUE(UIQuestHelper::isComplete(71211) && UIQuestHelper::isComplete(71213));
    Look("event-missions-taken");
    // Days are numbered from zero, so this is the third.
    ChooseTab("dayTabs", 2);
    Look("event-missions-closed");
    EXPECT_FALSE(Reach("BtnQuestComplete")) << "the third day hasn't come";

    ChooseTab("categoryTabs", 1);  // the stall
    PressInFirst("products", "BuyBtn");
    Press("plusBtn");
    Look("event-buy");
    const uint64_t tokens = Owned(kToken);
    Press("BuyBtn");
    Press("twoBtnYesComp");
    EXPECT_TRUE(Comes([=] { return Owned(kToken) == tokens - 10; }));

    UIMgr::PanelsAllClose();
    // Opens on the event that leads to crafting. Its button must close the event panel as well as
    // open the other.
    UIMgr::OpenPanel<UIEventPanel>(102u);
    Press("makingBtn");
    EXPECT_TRUE(Comes([] { return UIMgr::isOpenPanel<UIMakingPanel>() && !UIMgr::isOpenPanel<UIEventPanel>(); }));
}

// Follows one event for four weeks: its first day, its third, its end after 2 + 12 = 14 days, and
// its return after 14 more.
TEST_F(EventsTest, EventsGoOnEndAndComeAgain) {
    static constexpr uint32_t kMissions = 601;
    const auto showDay = [this](int day) {
        UIMgr::OpenPanel<UIEventPanel>(kMissions);
        ChooseTab("dayTabs", day);
    };
    const auto steps = [this] { return Me().account->kept.Get<Attendances>().rewards.size(); };
    // Stands for a step taken earlier, to see when it is forgotten.
    Me().account->kept.Get<Attendances>().rewards = {kFirstStep};  // of the pass
    KillRats(10);
    ASSERT_TRUE(Comes([] { return IsDone(71213); }));
    showDay(0);
    Press("BtnQuestComplete");
    CloseRewards();

    ComeBackAfter(2);
    // Counted only now, when the third day has come and its missions are open.
    CountForQuests(Me(), eQuestObjectiveType::QuestObjectiveType_MonsterKillGrade, 1, 30);
    ASSERT_TRUE(Comes([] { return IsDone(71232); }));
    showDay(2);
    Look("event-missions-third");
    Press("BtnQuestComplete");
    CloseRewards();

    ComeBackAfter(12);
    const auto isOn = [] { return GameEvents::IsRunning(*GameCoreGroupLowData::GetEventInfo(kMissions)); };
    EXPECT_FALSE(isOn());
    // The end alone clears nothing: the step stays until a new start is seen at a login.
    EXPECT_EQ(steps(), 1u);
    ComeBackAfter(14);
    EXPECT_TRUE(isOn());
    EXPECT_FALSE(UIQuestHelper::isComplete(71213) || UIQuestHelper::isComplete(71232)) << "from the start";
    // The new start differs from the one noted at the first login, so the steps of the pass go
    // together with the missions.
    EXPECT_EQ(steps(), 0u);
}

TEST_F(EventsTest, WhatAnEventSellsIsSoldAnewWhenItComesAgain) {
    constexpr uint32_t kPass = 400103, kOnce = 400205;
    const auto left = [](uint32_t product) {
        return ShopHelper::UnitsLeft(*GameCoreGroupLowData::GetShopInfoTableByID(product));
    };
    Give(1, 100);
    Give(kToken, 100);
    for (const uint32_t product : {kPass, kOnce}) {
        UIMgr::PanelsAllClose();
        UIMgr::OpenPanel<UIShopInfoBuyPopUp>(product, false);
        Press("buyBtn");
        Press("twoBtnYesComp");
        // Each can be bought once, so nothing is left after the first purchase.
        EXPECT_TRUE(Comes([=] { return !left(product); }));
    }
    ComeBackAfter(2);
    // Coming back while the event still runs must not bring them back: its start is the same as
    // before.
    EXPECT_EQ(left(kPass) + left(kOnce), 0u);
    // 2 + 26 = 28 days, when the event has begun again.
    ComeBackAfter(26);
    EXPECT_EQ(left(kPass), 1u);
    EXPECT_EQ(left(kOnce), 1u);
}

// One press takes the missions, whose points open more steps, and then those steps too. The run
// must look at the pass again after the missions, not only at what was open when it started.
TEST_F(EventsTest, MissionsOpenStepsOfThePassInTheSameRun) {
    UIMgr::OpenPanel<UIEventPanel>(701u);
    KillRats(25);
    Press("BtnMissionInfo");
    Look("pass-missions");
    Press("closeBtn");
    Press("takeAllBtn");
    CloseRewards();
    const auto* pass = NetData::GetServerPassInfoData(2001);
    ASSERT_TRUE(pass);
    EXPECT_GE(pass->pass_progress, 150u);
    // False means taken. With the points from before the press alone, this step would have been
    // missed.
    EXPECT_FALSE(NetData::GetServerPassRewardId(2001020)) << "the second step was opened on the way";
    Look("pass-steps");
}

TEST_F(EventsTest, MissionsShowTheirWayAndAreTakenTogether) {
    KillRats(3);
    UIMgr::OpenPanel<UIMissionPanel>();
    Look("missions");
    // After three kills nothing is done yet, so there is no button for all.
    EXPECT_FALSE(Reach("AllRewardGetButton"));
    KillRats(12);
    ASSERT_TRUE(Comes([] { return IsDone(61101) && IsDone(61102); }));  // the button takes what is done by then
    Press("AllRewardGetButton");
    CloseRewards();
    // Two missions were taken, but their rewards are shown together: no second popup may follow
    // the one just closed.
    EXPECT_FALSE(UIMgr::isOpenPanel<UIRewardPopup>()) << "one for all";
    EXPECT_TRUE(UIQuestHelper::isComplete(61101) && UIQuestHelper::isComplete(61102));
    Look("missions-taken");
    ChooseTab("MainTab", 1);
    Look("missions-week");
}

TEST_F(EventsTest, ARunPassesOverWhatIsBeingTaken) {
    KillRats(15);
    UIMgr::OpenPanel<UIMissionPanel>();
    ASSERT_TRUE(Comes([] { return IsDone(61101) && IsDone(61102); }));
    // Holds back the answer to the first mission, so that it is still under way when the button
    // for all is pressed.
    practice.server->game.faults.Misbehave("res_QuestComplete", Fault::Delay);
    int refusals = 0;
    platform::Entity hearer;
    Traffic::listeners.Add({&hearer, [&](Traffic::Way, Vud::MessageType type, const protocol::Message&) {
                                // Counts every refusal that arrives, whatever it was for. None is
                                // expected in this test.
                                refusals += int32_t(type) == projectvosk_messages::ResError::messageType;
                            }});
    Press("RewardButton");
    Press("AllRewardGetButton");
    EXPECT_TRUE(Comes([] { return UIQuestHelper::isComplete(61101) && UIQuestHelper::isComplete(61102); }));
    // Leaves time for a late refusal to arrive; the missions may be complete before it does.
    Wait(2);
    EXPECT_EQ(refusals, 0);
}

TEST_F(EventsTest, AMissionLeadsToItsPlace) {
    Give(kGold, 10'000);
    UIMgr::OpenPanel<UIMissionPanel>();
    Press("TeleportButton");
    Press("twoBtnYesComp");
    EXPECT_TRUE(Comes([] { return !UIMgr::isOpenPanel<UIMissionPanel>() && Reach("menuListBtn"); }));
}

TEST_F(EventsTest, AFirstPurchaseOpensThreeDays) {
    UIMgr::OpenPanel<UIEventPanel_Single>();
    Look("first-purchase");
    UIMgr::PanelsAllClose();
    // Counts as a purchase for the quests, though nothing is bought.
    CountForQuests(Me(), eQuestObjectiveType::QuestObjectiveType_CashShopBuy, 1);
    EXPECT_TRUE(Comes([] { return IsDone(71401); }));
    const uint64_t gold = Owned(kGold);
    Press("ChargeBtn");
    Press("receiveBtn");
    // The gold itself has grown by 2500, so the box was opened and doesn't lie in the bag.
    EXPECT_TRUE(Comes([=] { return Owned(kGold) == gold + 500 + 2000; })) << "what the box holds";
    Look("first-purchase-taken");
}

TEST_F(EventsTest, ANewLevelIsShownForAMoment) {
    // Comes on top of the 2300 from SetUp, which led to level five.
    GiveExp(Me(), 6000);
    ASSERT_TRUE(Comes([] { return UIMgr::isOpenPanel<UILevelUpPanel>(); }));
    Wait(1);
    Look("level-up");
}

}  // namespace
