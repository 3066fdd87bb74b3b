/*
 * Plays quests through the client's own requests against the practice server and checks the states
 * the client then shows. Kills, experience and some progress are set directly on the server side,
 * to spare the tests the fighting. As answers take time, a step that depends on one waits with
 * Becomes before the next request goes out.
 */
#include "practice/game/quests/Quests.h"

#include "client/model/character/CharInfo.h"
#include "client/model/contents/Quests.h"
#include "client/requests/Contents.h"
#include "practice/PlayTest.h"
#include "rules/quest/QuestRecords.h"
#include "ui/actions/QuestActions.h"
#include "ui/tutorial/TutorialMgr.h"

using namespace practice;
using enum eQuestState;
using enum eQuestObjectiveType;
using UIQuestHelper::GetQuestState;

namespace {

// The word quest and the rat share the number 1001 without harm, since quests and monsters are
// looked up in different tables.
constexpr uint32_t kWord = 1001, kRats = 1002, kDaily = 2301, kRat = 1001;
// In milliseconds, 86,400,000 of them, as it is taken off a quest's date below.
constexpr int64_t kDay = 24 * 3'600'000;

struct QuestsTest : PlayTest {
    void SetUp() override { ASSERT_TRUE(practice.GoToTown()); }
    bool Becomes(uint32_t quest, eQuestState state) {
        return practice.Until([=] { return GetQuestState(quest) == state; });
    }
    void Hunt(uint32_t monster, int count) {
        for (; count > 0; --count) CountKill(Me(), monster);
    }
};

}  // namespace

TEST_F(QuestsTest, LeadsFromOneToTheNext) {
    EXPECT_EQ(GetQuestState(kWord), Running) << "the main line begins by itself";
    EXPECT_EQ(GetQuestState(kRats), Locked);

    const uint64_t before = NetData::GetCharInfoExp();
    const auto talk = [](int64_t whom) { MClient::QuestObjectiveDone(QuestObjectiveType_NpcTalk, whom, kWord); };
    // The order matters, because the server takes a told talk only for the current objective.
    talk(2);
    talk(6);
    ASSERT_TRUE(Becomes(kWord, RewardReady));
    MClient::QuestComplete(kWord);
    // Sent twice on purpose: the second must find the quest closed, and the experience below shows
    // that it brought nothing.
    MClient::QuestComplete(kWord);
    ASSERT_TRUE(Becomes(kRats, Acceptable));
    EXPECT_EQ(GetQuestState(kWord), Done);
    EXPECT_EQ(NetData::GetCharInfoExp(), before + 40) << "rewarded once";

    MClient::QuestAccept(kRats);
    ASSERT_TRUE(Becomes(kRats, Running));
    // The client claims a kill here, which the server passes over, as kills aren't among what it
    // lets the client tell.
    MClient::QuestObjectiveDone(QuestObjectiveType_MonsterKill, kRat, 0);
    Wait();  // the server knows better who fell
    Hunt(kRat, 7);
    Hunt(1002, 5);
    // Seven rats are too few, whatever else fell; the three that follow make ten.
    EXPECT_FALSE(UIQuestHelper::GetRecordOfQuest(kRats)->isRewardPossible());
    Hunt(kRat, 3);
    EXPECT_TRUE(Becomes(kRats, RewardReady));
}

TEST_F(QuestsTest, BeginsAnewEachDay) {
    const auto play = [&] {
        ASSERT_TRUE(Becomes(kDaily, Acceptable));
        MClient::QuestAccept(kDaily);
        ASSERT_TRUE(Becomes(kDaily, Running));
        Hunt(kRat, 5);
        ASSERT_TRUE(Becomes(kDaily, RewardReady));
        MClient::QuestComplete(kDaily);
        ASSERT_TRUE(Becomes(kDaily, Done));
    };
    GiveExp(Me(), 1000);
    play();
    // Asks again on the same day, which must change nothing. Otherwise the quest would already be
    // running when play begins anew.
    MClient::QuestAccept(kDaily);
    for (const auto& quest : Mine().state.listQuestNormalInfo)
        if (quest->quest_tid == kDaily) {
            // Moves the day of acceptance back instead of the clock, for that is the date by which
            // an accepted quest's period is judged.
            quest->quest_reg_dt = quest->quest_reg_dt - kDay;
            // The client keeps quest records too and has to get the changed one, or it would go on
            // showing the quest as done.
            NetData::AddAcceptedQuestInfoData(quest);
        }
    play();
}

TEST_F(QuestsTest, StaysOpenWhenADeathTakesTheLevel) {
    constexpr uint32_t kFeathers = 2001, kCrow = 1005;
    GiveExp(Me(), 1012);
    // The loss takes the level the quest needs, but the highest level reached stays, and that is
    // what counts.
    GiveExp(Me(), -5);
    ASSERT_TRUE(Becomes(kFeathers, Acceptable));
    MClient::QuestAccept(kFeathers);
    ASSERT_TRUE(Becomes(kFeathers, Running));
    Hunt(kCrow, 5);
    ASSERT_TRUE(Becomes(kFeathers, RewardReady));

    constexpr uint32_t kClaws = 2002;  // from level 5 on
    MClient::QuestComplete(kFeathers);
    ASSERT_TRUE(Becomes(kFeathers, Done));
    EXPECT_EQ(GetQuestState(kClaws), Locked);
    GiveExp(Me(), 3000);
    // No accept is sent: the quest begins by itself once the level is reached.
    EXPECT_TRUE(Becomes(kClaws, Running));
}

TEST_F(QuestsTest, AsksForNothingThatOneHas) {
    constexpr uint32_t kBook = 2403, kNecklace = 2422, kFirstBook = 200102, kShells = 301001;
    GiveExp(Me(), 3000);
    // The book has to be there before the quest is accepted, since what one has is looked up as
    // the quest begins.
    Give(kFirstBook);
    MClient::QuestAccept(kBook);
    EXPECT_TRUE(Becomes(kBook, RewardReady)) << "no second one is bought";

    // Puts the necklace into the preset, because owning it alone wouldn't do.
    protocol::Add(Mine().state.Preset->Equips).Gsn = Give(kShells);
    SetQuestProgress(Me(), 2411, {5});
    MClient::QuestComplete(2411);
    ASSERT_TRUE(Becomes(kNecklace, Acceptable));
    MClient::QuestAccept(kNecklace);
    EXPECT_TRUE(Becomes(kNecklace, RewardReady)) << "it is worn already";
}

TEST_F(QuestsTest, GoesOnInTheLineToWhichAQuestHasMoved) {
    constexpr uint32_t kBook = 2403, kCrates = 2411, kNecklace = 2422;
    GiveExp(Me(), 3000);
    SetQuestProgress(Me(), kCrates, {5});
    MClient::QuestComplete(kCrates);
    ASSERT_TRUE(Becomes(kCrates, Done));
    // Gives the completed quest an outdated group, which the next login has to put right from the
    // tables.
    Mine().state.listQuestNormalInfo.back()->quest_group = kCrates;  // as it was saved once
    // Adds a second record, so that the login has two to choose from and must go on from the
    // further one.
    SetQuestProgress(Me(), kBook, {});
    GoBack();
    Press("loginButton");
    Await("menuListBtn");
    ASSERT_TRUE(Becomes(kNecklace, Acceptable));
    MClient::QuestAccept(kNecklace);
    EXPECT_TRUE(Becomes(kNecklace, Running));
}

// Whoever asks for an errand leads to the next one of the day, and asks for none when all are run.
TEST_F(QuestsTest, AnErrandIsAlwaysToBeHad) {
    constexpr uint32_t kYsolt = 2407, kTalk = 5001, kHunt = 5002, kFenna = 2408;
    const auto run = [&](uint32_t errand) {
        // Stands in for the errand's work; 9 is enough for each errand run here.
        SetQuestProgress(Me(), errand, {9});
        ASSERT_TRUE(Becomes(errand, RewardReady));
        MClient::QuestComplete(errand);
        ASSERT_TRUE(Becomes(errand, Done));
    };
    GiveExp(Me(), 400);
    run(kTalk);
    MClient::QuestAccept(kYsolt);
    ASSERT_TRUE(Becomes(kYsolt, Running));
    ASSERT_TRUE(Comes([] { return !TutorialMgr::instance()->IsActive(); }));
    UIQuestHelper::FollowQuest(kYsolt);
    Press("AcceptButton");
    ASSERT_TRUE(Becomes(kHunt, Running));
    // Completing the day's last errand is itself what the waiting quest asks for.
    run(kHunt);
    EXPECT_TRUE(Becomes(kYsolt, RewardReady));

    // This time the errands are run before the quest is accepted, so it has to be ready from the
    // start, with none left to ask for.
    for (const uint32_t errand : {5101, 5102}) run(errand);
    MClient::QuestAccept(kFenna);
    EXPECT_TRUE(Becomes(kFenna, RewardReady));
}
