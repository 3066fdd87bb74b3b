#pragma once
#include <vector>

#include "gamedata/lookups/Lookup.h"

struct Quest_InfoTable;
struct Quest_IssueTable;
struct Quest_ObjectiveTable;
struct Quest_RewardTable;
struct Quest_TutorialTable;
struct Quest_UITable;

namespace platform {
template <class K, class V>
class OrderedMap;
}  // namespace platform

namespace GameCoreGroupLowData {

// Quests stand in lines (Group) of steps (Order). Hidden quests are left out everywhere.
const Quest_InfoTable* GetQuestInfo(uint32_t tid);
Rows<Quest_InfoTable> GetQuestListByGroup(uint32_t group);
const Quest_InfoTable* GetNextQuestInfo(uint32_t currentQuestTid);
const Quest_InfoTable* GetFirstQuestInfo(uint32_t questTid);
// The lines that begin by themselves at that level.
Rows<Quest_InfoTable> GetLevelAutoAcceptQuestList(uint32_t level);
// The level at which the change of class opens.
uint32_t GetQuestLevelClassUpValue();
// The last step of every line.
platform::OrderedMap<uint32_t, uint32_t> GetQuestGroupMaxOrder();
Rows<Quest_InfoTable> GetHudRepeatQuestList();
// The summon lines that begin by talking to that NPC.
std::vector<uint32_t> GetSummonNpcQuestGroup(uint32_t npcTid);

const Quest_ObjectiveTable* GetQuestObjectiveInfo(uint32_t tid);
Rows<Quest_ObjectiveTable> GetQuestObjectiveInfosByGroup(uint32_t group);
const Quest_RewardTable* GetQuestRewardInfo(uint32_t rewardTid);
Rows<Quest_RewardTable> GetQuestRewardInfos(uint32_t groupTid);
// Adds to what stands in the list.
void GetQuestRewardTidList(std::vector<uint32_t>& rewards, uint32_t groupTid);

// The quest window: its quests by type, its lines, its types.
const Quest_UITable* GetQuestUI(uint32_t tid);
std::vector<uint32_t> GetQuestTidListByQuestUI(gamedata::Number questType);
std::vector<uint32_t> GetQuestUIGroupDic();
std::vector<uint8_t> GetAllQuestUITabDic();

// The summon quests that are issued today; they come round in a cycle of days.
const Quest_IssueTable* GetQuestIssueByTid(uint32_t tid);
Rows<Quest_IssueTable> GetQuestIssueListInNowByQuestType(gamedata::Number questType);
Rows<Quest_TutorialTable> GetQuest_TutorialTable(uint32_t group);

}  // namespace GameCoreGroupLowData
