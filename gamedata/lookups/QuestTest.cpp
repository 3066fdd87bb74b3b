/*
 * Checks the quest look-ups against small tables given as JSON: first the lines, steps and window
 * lists, then the daily cycle of summon quests. Each test fills its own TestTables and compares
 * TIDs. The second also replaces the server's clock, so it can step over the reset hour minute by
 * minute.
 */
#include "gamedata/lookups/Quest.h"

#include <gmock/gmock.h>

#include "core/ServerNow.h"
#include "gamedata/rows/Quest_InfoTable.h"
#include "gamedata/rows/Quest_IssueTable.h"
#include "gamedata/table/TestTables.h"
#include "platform/base/OrderedMap.h"
#include "platform/base/TestBind.h"

using namespace GameCoreGroupLowData;
using gamedata::Tids;
using testing::ElementsAre;

TEST(QuestTest, LinesHaveStepsWithoutTheHiddenOnes) {
    gamedata::TestTables tables;
    // Asked before any rows are set, to see the fallback level.
    EXPECT_EQ(GetQuestLevelClassUpValue(), 999u);
    // TIDs 1 and 3 share a step and 4 is hidden; group 3 has one objective, group 4 two. Quest 9
    // is listed in the window but has no row.
    tables
        .Set("Quest_Info", R"([
        {"TID": 1, "QuestType": 1, "Group": 1, "Order": 2}, {"TID": 2, "QuestType": 1, "Group": 1, "Order": 1, "AcceptType": 2, "OpenLv": 10},
        {"TID": 3, "QuestType": 1, "Group": 1, "Order": 2}, {"TID": 4, "QuestType": 1, "Group": 1, "Order": 3, "Hide": 1},
        {"TID": 5, "QuestType": 3, "Group": 2, "Order": 1, "OpenLv": 40}, {"TID": 6, "QuestType": 52, "Group": 3, "Order": 1, "Objective": 7},
        {"TID": 7, "QuestType": 51, "Group": 4, "Order": 1, "Objective": 8}, {"TID": 8, "QuestType": 51, "Group": 4, "Order": 2}])")
        .Set(
            "Quest_Objective",
            R"([{"TID": 1, "Group": 7, "ObjectiveType": 21, "Value1": "300"}, {"TID": 2, "Group": 8, "ObjectiveType": 21},
                                    {"TID": 3, "Group": 8, "ObjectiveType": 21}])")
        .Set(
            "Quest_UI",
            R"([{"TID": 1, "TabType": 1, "Quest": "1;4"}, {"TID": 2, "TabType": 4, "Quest": "9"}, {"TID": 3, "TabType": 1, "Quest": "5"}])");
    EXPECT_EQ(GetQuestInfo(4), nullptr);
    // Step 2 has two rows, and the earlier one in the table is expected.
    EXPECT_EQ(GetNextQuestInfo(2)->TID, 1u);
    // Step 3 exists but is hidden, so the line ends.
    EXPECT_EQ(GetNextQuestInfo(1), nullptr);
    EXPECT_EQ(GetFirstQuestInfo(3)->TID, 2u);
    EXPECT_THAT(Tids(GetQuestListByGroup(1)), ElementsAre(2, 1, 3));
    EXPECT_THAT(Tids(GetLevelAutoAcceptQuestList(10)), ElementsAre(2));
    EXPECT_EQ(GetQuestLevelClassUpValue(), 40u);
    EXPECT_EQ(GetQuestGroupMaxOrder().Get(1), 2u);
    // Type 51 comes before 52 despite the higher TID, and TID 8 is left out as a second step.
    EXPECT_THAT(Tids(GetHudRepeatQuestList()), ElementsAre(7, 6));
    EXPECT_THAT(GetSummonNpcQuestGroup(300), ElementsAre(3));
    // Both rows of tab 1 are joined, hidden quest 4 included.
    EXPECT_THAT(GetQuestTidListByQuestUI(1), ElementsAre(1, 4, 5));
    EXPECT_THAT(GetQuestTidListByQuestUI(21), ElementsAre(9));
    // Quests 4 and 9 add no line: one is hidden, the other unknown.
    EXPECT_THAT(GetQuestUIGroupDic(), ElementsAre(1, 2));
    EXPECT_THAT(GetAllQuestUITabDic(), ElementsAre(1, 21));
}

TEST(QuestTest, SummonQuestsComeRoundInDays) {
    // Static, so the lambda can read it without a capture.
    static platform::DateTime now;
    platform::TestBind before{ports::ServerNow, [] { return now; }};
    gamedata::TestTables tables;
    // The hidden row's Order 9 must not stretch the cycle of three days.
    tables.Set("Quest_Issue", R"([{"TID": 1, "QuestType": 51, "Order": 1}, {"TID": 2, "QuestType": 51, "Order": 2},
                                  {"TID": 3, "QuestType": 51, "Order": 3}, {"TID": 4, "QuestType": 51, "Order": 9, "Hide": 1}])");
    const auto today = [] { return Tids(GetQuestIssueListInNowByQuestType(51)); };
    // One minute before the reset at 5:00 that the config sets further down.
    now = platform::DateTime(2024, 3, 1, 4, 59);
    EXPECT_TRUE(today().empty()) << "without a beginning";
    tables.Set("Config", R"([{"TID": 111001, "ConfigValue_1": 20240301}, {"TID": 3001, "ConfigValue_1": 500}])");
    EXPECT_TRUE(today().empty()) << "before it";
    for (std::vector<uint32_t> expected : {std::vector<uint32_t>{1}, {2}, {}, {1}}) {
        // Moves to 5:00 exactly, where the new day begins; the next step goes to 4:59 of the
        // following day, the last minute with the same result. The third day is expected empty, as
        // its remainder is 0.
        now = now.AddMinutes(1);
        EXPECT_EQ(today(), expected);
        now = now.AddDays(1).AddMinutes(-1);
        EXPECT_EQ(today(), expected);
    }
    // Month 13 makes the date's constructor throw, and the look-up has to turn that into an empty
    // list.
    tables.Set("Config", R"([{"TID": 111001, "ConfigValue_1": 20241399}, {"TID": 3001, "ConfigValue_1": 500}])");
    EXPECT_TRUE(today().empty()) << "no such date";
}
