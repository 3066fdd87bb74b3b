/*
 * Puts one reward into each of the four states and checks the resulting order together with the
 * two yes-or-no questions of ContentRewards.
 */
#include "client/model/contents/Quests.h"
#include "client/time/QuestReset.h"
#include "client/time/ServerTime.h"
#include "gamedata/rows/ContetnsOpenRewardTable.h"
#include "hud/news/ContentRewards.h"
#include "hud/panel/TestHud.h"

// What can be taken goes first, then what will come, then what was taken. One that nobody knows of hides no other.
TEST_F(TestHud, RewardsForNewContentsStandInOrder) {
    // SortNum runs exactly against the expected order, so a sort that did nothing would fail.
    // Quest 9 has neither a table row nor a record, which makes it Unknown.
    tables.Set("ContentsOpenReward", R"([
        {"TID": 1, "ConditionQuestID": 9, "ContentOpenTitle": "Unknown", "SortNum": 1},
        {"TID": 2, "ConditionQuestID": 1, "ContentOpenTitle": "Taken", "SortNum": 2},
        {"TID": 3, "ConditionQuestID": 2, "ContentOpenTitle": "Later", "SortNum": 3},
        {"TID": 4, "ConditionQuestID": 3, "ContentOpenTitle": "Now", "SortNum": 4}])");
    tables.Set("Quest_Info", R"([{"TID": 1, "QuestType": 2, "Group": 1, "Order": 1, "ClassType": 8175, "Objective": 1},
                                 {"TID": 2, "QuestType": 2, "Group": 2, "Order": 1, "ClassType": 8175, "Objective": 2},
                                 {"TID": 3, "QuestType": 2, "Group": 3, "Order": 1, "ClassType": 8175, "Objective": 1}])");
    tables.Set("Quest_Objective", R"([{"TID": 1, "Group": 1, "ObjectiveType": 11, "CompleteValue": 3},
                                      {"TID": 2, "Group": 2, "ObjectiveType": 11, "CompleteValue": 4}])");
    // Level 3 meets the CompleteValue of quest 3 exactly and falls one short of the 4 that quest 2
    // asks for.
    NetData::SetCharInfoMaxAchieveLevel(3);
    // The clock is set before the records are made, because the completion time of quest 1 is read
    // from it.
    ServerTime::InitServerTime(platform::DateTime(2024, 3, 5, 12).UnixMilliseconds());
    ::Tell(ports::ClearQuestRecords);
    for (uint32_t quest : {1, 2, 3}) {
        auto record = protocol::New<NetData::QuestNormalData>();
        record->quest_tid = record->quest_group = quest;
        // Only quest 1 gets a completion time, and that is what makes it count as taken.
        if (quest == 1) record->quest_complete_dt = ServerTime::NowMilliseconds();
        NetData::AddQuestNormalInfoData(record);
    }
    EXPECT_TRUE(ContentRewards::EnableReward());
    EXPECT_TRUE(ContentRewards::CanGetRewardCheck(3));
    EXPECT_FALSE(ContentRewards::CanGetRewardCheck(2));
    std::vector<std::string_view> titles;
    for (const ContetnsOpenRewardTable* row : ContentRewards::InOrder()) titles.push_back(row->ContentOpenTitle);
    EXPECT_THAT(titles, testing::ElementsAre("Now", "Later", "Taken", "Unknown"));
}
