/*
 * Plays the server's part for the quest rules and checks what they conclude. The fixture fills
 * small tables, sets the clock and a character, and Told then feeds records in; the tests read
 * states, objectives, NPCs and offers back. Records, character and clock are global, so each test
 * begins by clearing the records and ends by destroying the game objects. The order of calls
 * within a test matters, because every step builds on the records told before it.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "client/model/Heard.h"
#include "client/model/character/CharInfo.h"
#include "client/model/contents/Quests.h"
#include "client/reddot/BadgeEvents.h"
#include "client/time/QuestReset.h"
#include "client/time/ServerTime.h"
#include "client/time/TimeEventAlarm.h"
#include "gamedata/lookups/Quest.h"
#include "gamedata/table/TestTables.h"
#include "platform/scene/TestWorld.h"
#include "rules/quest/QuestEvents.h"
#include "rules/quest/QuestMonsters.h"
#include "rules/quest/QuestPeople.h"
#include "rules/quest/QuestRecords.h"

using namespace UIQuestHelper;
using platform::DateTime;
using testing::ElementsAre;

namespace {

// A main line of three quests: talk to 6, hunt wolves (30), reach level 5; a daily quest; one of another class.
struct QuestRules : testing::Test {
    // Tables come first, then alarm and clock, then the character, and the records are emptied
    // last, so that nothing from an earlier test remains when a test begins.
    QuestRules() {
        // The value 500 is a time of day, hours times 100 plus minutes: 5:00. The reset test steps
        // over exactly this moment.
        tables.Set("Config", R"([{"TID": 3001, "ConfigValue_1": "500"}, {"TID": 100102, "ConfigValue_1": "1"}])");
        tables.Set("Character",
                   R"([{"TID": 1, "ClassGroup": 1, "ClassType": 1}, {"TID": 2, "ClassGroup": 1, "ClassType": 32},
                                    {"TID": 3, "ClassGroup": 2, "ClassType": 2}])");
        // Class types are bits: 8175 contains 1, 2 and 32, so those quests suit all three
        // characters above, while 20 and 21 differ only in whom they are for. Quests 1 to 3 share
        // a Group and thus form one line; Order is their place in it.
        tables.Set("Quest_Info", R"([
            {"TID": 1, "QuestType": 1, "Group": 1, "Order": 1, "ClassType": 8175, "Objective": 1},
            {"TID": 2, "QuestType": 1, "Group": 1, "Order": 2, "ClassType": 8175, "Objective": 2},
            {"TID": 3, "QuestType": 1, "Group": 1, "Order": 3, "ClassType": 8175, "Objective": 3},
            {"TID": 10, "QuestType": 2, "Group": 10, "Order": 1, "ClassType": 8175, "ResetType": 1, "AcceptType": 1, "Objective": 2},
            {"TID": 20, "QuestType": 2, "Group": 20, "Order": 1, "ClassType": 2, "AcceptType": 2, "OpenLv": 3, "Objective": 2},
            {"TID": 21, "QuestType": 2, "Group": 21, "Order": 1, "ClassType": 1, "AcceptType": 2, "OpenLv": 3, "Objective": 2},
            {"TID": 22, "QuestType": 2, "Group": 22, "Order": 1, "ClassType": 1, "AcceptType": 2, "OpenLv": 4, "Objective": 2}])");
        // CompleteValue is the progress that makes a quest ready: one talk, five wolves of either
        // kind 30 or 31, level 5.
        tables.Set("Quest_Objective", R"([
            {"TID": 1, "Group": 1, "ObjectiveType": 21, "Value1": "6", "Value2": "77", "CompleteValue": 1},
            {"TID": 2, "Group": 2, "ObjectiveType": 281, "Value1": "30;31", "CompleteValue": 5},
            {"TID": 3, "Group": 3, "ObjectiveType": 11, "CompleteValue": 5}])");
        tables.Set("Npc_Info", R"([{"TID": 7, "NpcType": 15, "NpcFunctionValue": "20;21"}])");
        // TotalExp is where a level begins, so 30 experience means level 4.
        tables.Set("Level",
                   R"([{"TID": 1, "Level": 1, "NeedExp": 10}, {"TID": 2, "Level": 2, "TotalExp": 10, "NeedExp": 10},
                                {"TID": 3, "Level": 3, "TotalExp": 20, "NeedExp": 10}, {"TID": 4, "Level": 4, "TotalExp": 30, "NeedExp": 10}])");
        TimeEventAlarm::instance()->OnInitConfig();
        // Noon is after the day's reset at 5:00, and so is 11:00, the default date in Told.
        // Records therefore belong to the current day unless a test moves the clock.
        ServerTime::InitServerTime(DateTime(2024, 3, 5, 12).UnixMilliseconds());
        auto character = protocol::New<NetData::CharData>();
        character->Cuid = 7;
        character->CharacterTid = 1;
        // One short of the level that quest 3 asks for.
        character->MaxAchieveLevel = 4;
        NetData::SetCharInfo(character);
        Tell(ports::ClearQuestRecords);
        heard.Event(events::QuestNetRecordUpdate);
    }
    // The body runs before the members are destroyed, so the tables and the world still exist
    // while the game objects go.
    ~QuestRules() { NetData::DestroyGameObject(); }

    // Tells of one record as an answer from the server would. With isAccepted it takes the path of
    // an answer to accepting, otherwise that of an ordinary update.
    static void Told(uint32_t quest, uint32_t group, uint32_t progress = 0, bool isDone = false,
                     DateTime since = DateTime(2024, 3, 5, 11), bool isAccepted = false) {
        auto record = protocol::New<NetData::QuestNormalData>();
        record->quest_tid = quest;
        record->quest_group = group;
        record->quest_progress_1 = progress;
        record->quest_reg_dt = since.UnixMilliseconds();
        // More progress makes a later update: 5 is 5 ms after the registration, 0 is at it. This
        // is how a test can send an answer that is older than what is already known.
        record->last_upd_dt = record->quest_reg_dt + progress;
        if (isDone) record->quest_complete_dt = ServerTime::NowMilliseconds();
        isAccepted ? NetData::AddAcceptedQuestInfoData(record) : NetData::AddQuestNormalInfoData(record);
    }

    platform::TestWorld world;
    gamedata::TestTables tables;
    Heard heard;
};

}  // namespace

TEST_F(QuestRules, FollowTheirLine) {
    EXPECT_EQ(GetQuestState(1), eQuestState::Acceptable);
    EXPECT_EQ(GetQuestState(2), eQuestState::Locked);
    Told(1, 1);
    EXPECT_EQ(GetQuestState(1), eQuestState::Running);
    EXPECT_EQ(GetCurrentQuestNpcInfo(6)->value2, 77u);
    // The pointer is kept to show that one record serves the whole line and is updated in place.
    // After quest 1 is done, asking for quest 3 still has to give the same address.
    const Record_NetQuestData* line = GetRecordOfQuest(1);
    Told(1, 1, 1);
    EXPECT_EQ(GetQuestState(1), eQuestState::RewardReady);
    EXPECT_EQ(GetCurrentQuestNpcInfo(6), nullptr);
    Told(1, 1, 1, true);
    EXPECT_EQ(GetQuestState(1), eQuestState::Done);
    EXPECT_EQ(GetQuestState(2), eQuestState::Acceptable);
    EXPECT_EQ(GetRecordOfQuest(3), line) << "views may hold it";

    // Progress on quest 2 is enough to make quest 1 count as complete, since it stands earlier in
    // the line.
    Told(2, 1, 3);
    EXPECT_TRUE(isComplete(1));
    EXPECT_TRUE(IsAccept(2));
    EXPECT_FALSE(IsAccept(3));
    // Wolf 31 is the second value of the objective; at 3 of 5 it is still hunted, at 5 of 5 no
    // monster is.
    EXPECT_EQ(GetQuestMonsterRecord().GetQuestType_InMonsterTid(31), 1u);
    EXPECT_FALSE(GetQuestMonsterRecord().isMonsterTid(32));
    EXPECT_TRUE(CurrentQuestAutoAttackPossible(2));
    Told(2, 1, 5);
    EXPECT_TRUE(GetQuestMonsterRecord().isEmpty());
}

TEST_F(QuestRules, AreTalkedAboutBeforeOthersAreOffered) {
    // NPC 6 now has two roles: it offers quest 21 and is the one to talk to in quest 1. The cache
    // must be told again after the table has changed.
    tables.Set("Npc_Info", R"([{"TID": 6, "NpcType": 15, "NpcFunctionValue": "21"}])");
    Tell(ports::CacheQuestNpcs);
    EXPECT_EQ(GetCurrentQuestNpcInfo(6)->QuestTid, 21u);
    Told(1, 1);
    EXPECT_EQ(GetCurrentQuestNpcInfo(6)->QuestTid, 1u);
}

TEST_F(QuestRules, GoOnWhenAnswersComeLate) {
    Told(2, 1, 5);
    // The same registration date, but no progress: taken at face value it would throw the five
    // wolves away.
    Told(2, 1, 0, false, DateTime(2024, 3, 5, 11), true);
    EXPECT_EQ(GetQuestState(2), eQuestState::RewardReady) << "it was accepted before";
    Told(3, 1);
    // Quest 3 already runs, so the late completion of quest 2 must not move the line back.
    Told(2, 1, 5, true);
    EXPECT_EQ(GetQuestState(3), eQuestState::Running) << "the last one was completed before";
}

TEST_F(QuestRules, FollowTheCharactersLevel) {
    Told(3, 1);
    // The record was told with progress 0; the 4 comes from the character's highest level.
    EXPECT_EQ(GetRecordOfQuest(3)->CurrentObjective()->CurrentValue, 4u);
    // Empties what was heard so far, so that the next Take holds just the effect of the level.
    heard.Take();
    NetData::SetCharInfoMaxAchieveLevel(5);
    EventListner::TriggerEvent(events::OnNotiLevelUp);
    EXPECT_EQ(GetQuestState(3), eQuestState::RewardReady);
    EXPECT_THAT(heard.Take(), ElementsAre("QuestNetRecordUpdate 1"));
    // The same event without a new level must stay silent, or views would refresh for nothing.
    EventListner::TriggerEvent(events::OnNotiLevelUp);
    EXPECT_TRUE(heard.Take().empty()) << "nothing changed";
}

TEST_F(QuestRules, BeginAnewAfterTheirReset) {
    Told(10, 10, 5, true);
    EXPECT_EQ(GetQuestState(10), eQuestState::Done);
    // One minute before the reset the quest stays done, one minute after it can be accepted again.
    // The clock has to be moved before OnQuestReset is called.
    ServerTime::InitServerTime(DateTime(2024, 3, 6, 4, 59).UnixMilliseconds());
    OnQuestReset();
    EXPECT_EQ(GetQuestState(10), eQuestState::Done);
    ServerTime::InitServerTime(DateTime(2024, 3, 6, 5, 1).UnixMilliseconds());
    OnQuestReset();
    EXPECT_EQ(GetQuestState(10), eQuestState::Acceptable);
    EXPECT_EQ(GetRecordOfQuest(10)->CurrentObjective()->CurrentValue, 0u);
    // The new registration date, after the reset, is what sets this record apart from yesterday's
    // finished one.
    Told(10, 10, 0, false, DateTime(2024, 3, 6, 5, 1), true);
    EXPECT_EQ(GetQuestState(10), eQuestState::Running) << "accepted anew, with a new date";
}

TEST_F(QuestRules, AreOfferedToTheRightClassForEveryNewLevel) {
    Tell(ports::CacheQuestNpcs);
    EXPECT_EQ(GetCurrentQuestNpcInfo(7)->QuestTid, 21u);
    // Changed in place, without filling the cache again: the class is checked when the NPC is
    // asked, not when the cache is built.
    NetData::GetCharInfo().CharacterTid = 3;
    EXPECT_EQ(GetCurrentQuestNpcInfo(7)->QuestTid, 20u) << "after a change of class";
    NetData::GetCharInfo().CharacterTid = 1;
    EXPECT_EQ(GetOfferedQuest(), nullptr);
    // 30 is where level 4 begins, so a single event passes OpenLv 3 of quest 21 and OpenLv 4 of
    // quest 22. Both are queued, and dropping one brings up the next.
    NetData::SetCharInfoExp(30);  // two levels in one go
    EventListner::TriggerEvent(events::OnNotiLevelUp);
    EXPECT_EQ(GetOfferedQuest()->TID, 21u);
    DropOfferedQuest();
    EXPECT_EQ(GetOfferedQuest()->TID, 22u);
    DropOfferedQuest();
    // No level was gained since, so quests that were dropped do not come back.
    EventListner::TriggerEvent(events::OnNotiLevelUp);
    EXPECT_EQ(GetOfferedQuest(), nullptr);
}
