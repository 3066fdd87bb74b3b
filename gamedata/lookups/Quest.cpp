/*
 * Looks up quests, their objectives and rewards, the quest window's lists and the summon quests of
 * the day. Static indexes filter and order the quest rows, and the functions mostly read those;
 * the ones that scan the whole quest table apply the same isShown test themselves. Moving along a
 * line starts from GetQuestInfo, so a hidden or unknown quest ends the search at once. The quests
 * of the day also depend on the server's clock and two config values.
 */
#include "gamedata/lookups/Quest.h"

#include <algorithm>
#include <stdexcept>

#include "core/ServerNow.h"
#include "gamedata/Types.h"
#include "gamedata/lookups/Config.h"
#include "gamedata/rows/Quest_InfoTable.h"
#include "gamedata/rows/Quest_IssueTable.h"
#include "gamedata/rows/Quest_ObjectiveTable.h"
#include "gamedata/rows/Quest_RewardTable.h"
#include "gamedata/rows/Quest_TutorialTable.h"
#include "gamedata/rows/Quest_UITable.h"
#include "gamedata/table/Table.h"
#include "platform/base/OrderedMap.h"

using namespace gamedata;

// Only the value 1 hides a row; any other value leaves it visible.
static constexpr auto isShown = [](auto& row) { return row.Hide != 1; };
static constexpr auto byOrder = [](auto& a, auto& b) { return a.Order < b.Order; };
// Finds one exact step of a line. Where two visible rows share a step, First takes the earlier one
// in the table.
static const Index<Quest_InfoTable, &Quest_InfoTable::QuestType, &Quest_InfoTable::Group, &Quest_InfoTable::Order>
    steps{isShown};
static const Index<Quest_InfoTable, &Quest_InfoTable::QuestType, &Quest_InfoTable::Order> byTypeAndOrder{isShown};
static const Index<Quest_InfoTable, &Quest_InfoTable::Group> lines{isShown, byOrder};
// Keyed by the exact opening level and limited to first steps, so a line is offered once and not
// again for its later steps.
static const Index<Quest_InfoTable, &Quest_InfoTable::OpenLv> acceptedByLevel{
    [](auto& row) { return isShown(row) && row.Order == 1 && row.AcceptType == 2; }};
// The hunts that pets and polymorphs are summoned for.
static constexpr auto isRepeated = [](auto& row) { return isShown(row) && row.QuestType >= 51 && row.QuestType <= 53; };
// Without a key column the index is one list. Order 0 is let in beside 1, and types come before
// TIDs: TID 7 of type 51 precedes TID 6 of type 52.
static const Index<Quest_InfoTable> repeated{
    [](auto& row) { return isRepeated(row) && row.Order <= 1; },
    [](auto& a, auto& b) { return a.QuestType != b.QuestType ? a.QuestType < b.QuestType : a.TID < b.TID; }};
// Tells how long a type's cycle is, while issuesByOrder fetches one day of it. Both leave out
// hidden rows, so those can't lengthen the cycle.
static const Index<Quest_IssueTable, &Quest_IssueTable::QuestType> issues{isShown};
static const Index<Quest_IssueTable, &Quest_IssueTable::QuestType, &Quest_IssueTable::Order> issuesByOrder{isShown};

// The quest window's tabs 1 to 4.
static uint8_t QuestTypeOfTab(uint8_t tab) {
    // Tabs 1 to 3 equal their quest type; 0 stands for a tab without one, which
    // GetAllQuestUITabDic drops.
    return tab >= 1 && tab <= 3 ? tab : tab == 4 ? uint8_t(eQuestType::Achivement) : 0;
}

// When the rotation of issued quests began: a date YYYYMMDD and the hour of the daily reset, HHMM.
static platform::DateTime IssuesBegin() {
    const int32_t date = GameCoreGroupLowData::GetConfigValue1_Tid(config::HuntsBegin);
    const int32_t time = GameCoreGroupLowData::GetConfigValue1_Tid(config::ResetTime);
    // Max lies after any present time, so an unset beginning makes
    // GetQuestIssueListInNowByQuestType return nothing.
    if (date <= 0 || time < 0) return platform::DateTime::Max();
    try {
        // Digits are cut out by division: 20240301 gives 2024, 3 and 1, and 500 gives 5:00. A
        // month such as 13 throws, which is caught so that a bad config value means no issued
        // quests instead of an exception.
        return platform::DateTime(date / 10000, date % 10000 / 100, date % 100, time / 100, time % 100);
    } catch (const std::out_of_range&) {
        return platform::DateTime::Max();
    }
}

namespace GameCoreGroupLowData {

// Find knows nothing of Hide, so the test is repeated here.
const Quest_InfoTable* GetQuestInfo(uint32_t tid) {
    auto row = Find<Quest_InfoTable>(tid);
    return row && isShown(*row) ? row : nullptr;
}
Rows<Quest_InfoTable> GetQuestListByGroup(uint32_t group) { return lines(group); }
// Asks for exactly Order + 1. A gap or a hidden step therefore ends the line, even if later steps
// exist.
const Quest_InfoTable* GetNextQuestInfo(uint32_t currentQuestTid) {
    auto quest = GetQuestInfo(currentQuestTid);
    return quest ? steps.First(quest->QuestType, quest->Group, quest->Order + 1) : nullptr;
}
const Quest_InfoTable* GetFirstQuestInfo(uint32_t questTid) {
    auto quest = GetQuestInfo(questTid);
    return quest ? steps.First(quest->QuestType, quest->Group, 1) : nullptr;
}
Rows<Quest_InfoTable> GetLevelAutoAcceptQuestList(uint32_t level) { return acceptedByLevel(level); }
// Read from the first step of the class change quests; 999 stands in when there is none.
uint32_t GetQuestLevelClassUpValue() {
    auto quest = byTypeAndOrder.First(eQuestType::ClassChange, 1);
    return quest ? quest->OpenLv : 999;
}
platform::OrderedMap<uint32_t, uint32_t> GetQuestGroupMaxOrder() {
    platform::OrderedMap<uint32_t, uint32_t> orders;
    // Hidden steps don't count: orders 2, 1, 2 and a hidden 3 give 2.
    for (auto row : All<Quest_InfoTable>())
        if (isShown(*row)) orders[row->Group] = std::max(orders[row->Group], row->Order);
    return orders;
}
Rows<Quest_InfoTable> GetHudRepeatQuestList() { return repeated(); }
std::vector<uint32_t> GetSummonNpcQuestGroup(uint32_t npcTid) {
    constexpr uint32_t kTalkToNpc = 21;
    std::vector<uint32_t> groups;
    for (auto row : All<Quest_InfoTable>()) {
        if (!isRepeated(*row) || row->Order != 1) continue;
        auto objectives = GetQuestObjectiveInfosByGroup(row->Objective);
        // A line with several objectives is passed over even if one of them is to talk to this
        // NPC.
        if (objectives.size() != 1 || objectives[0]->ObjectiveType != kTalkToNpc) continue;
        // An npcTid of 0 matches nothing, even where Value1 holds 0. The search in groups keeps a
        // line from being listed twice.
        if (npcTid && objectives[0]->Value1.Get(0) == npcTid && std::ranges::find(groups, row->Group) == groups.end())
            groups.push_back(row->Group);
    }
    return groups;
}

const Quest_ObjectiveTable* GetQuestObjectiveInfo(uint32_t tid) { return Find<Quest_ObjectiveTable>(tid); }
Rows<Quest_ObjectiveTable> GetQuestObjectiveInfosByGroup(uint32_t group) {
    return Group<&Quest_ObjectiveTable::Group>(group);
}
const Quest_RewardTable* GetQuestRewardInfo(uint32_t rewardTid) { return Find<Quest_RewardTable>(rewardTid); }
Rows<Quest_RewardTable> GetQuestRewardInfos(uint32_t groupTid) { return Group<&Quest_RewardTable::Group>(groupTid); }
void GetQuestRewardTidList(std::vector<uint32_t>& rewards, uint32_t groupTid) {
    for (auto row : GetQuestRewardInfos(groupTid)) rewards.push_back(row->TID);
}

const Quest_UITable* GetQuestUI(uint32_t tid) { return Find<Quest_UITable>(tid); }
// Joins the lists of all rows for the type without checking the TIDs, so hidden or unknown quests
// stay in. GetQuestUIGroupDic does resolve each one and skips those.
std::vector<uint32_t> GetQuestTidListByQuestUI(Number questType) {
    std::vector<uint32_t> quests;
    for (auto row : All<Quest_UITable>())
        if (QuestTypeOfTab(row->TabType) == questType)
            quests.insert(quests.end(), row->Quest.begin(), row->Quest.end());
    return quests;
}
std::vector<uint32_t> GetQuestUIGroupDic() {
    std::vector<uint32_t> groups;
    for (auto row : All<Quest_UITable>())
        for (uint32_t tid : row->Quest)
            if (auto quest = GetQuestInfo(tid); quest && std::ranges::find(groups, quest->Group) == groups.end())
                groups.push_back(quest->Group);
    return groups;
}
std::vector<uint8_t> GetAllQuestUITabDic() {
    std::vector<uint8_t> types;
    for (uint8_t tab : Values<&Quest_UITable::TabType>())
        if (uint8_t type = QuestTypeOfTab(tab)) types.push_back(type);
    return types;
}

const Quest_IssueTable* GetQuestIssueByTid(uint32_t tid) { return Find<Quest_IssueTable>(tid); }
Rows<Quest_IssueTable> GetQuestIssueListInNowByQuestType(Number questType) {
    uint32_t days = 0;
    for (auto row : issues(questType)) days = std::max(days, row->Order);
    const auto now = ports::ServerNow(), begin = IssuesBegin();
    // No days would mean a remainder by zero, and a beginning in the future would give a negative
    // count that the unsigned cast turns into a huge one.
    if (!days || begin > now) return {};
    // Days run from the reset hour, not midnight. With a highest Order of 3, day 0 asks for Order
    // 1, day 1 for 2 and day 2 for 0.
    return issuesByOrder(questType, (uint32_t((now - begin).Days()) + 1) % days);
}
Rows<Quest_TutorialTable> GetQuest_TutorialTable(uint32_t group) { return Group<&Quest_TutorialTable::Group>(group); }

}  // namespace GameCoreGroupLowData
