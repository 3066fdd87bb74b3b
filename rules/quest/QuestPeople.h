#pragma once
#include <cstdint>
#include <string_view>
#include <vector>

#include "gamedata/lookups/Lookup.h"

struct Quest_InfoTable;
class Record_NetQuestData;

// What somebody has to say about a quest: a line begins with them, or its current step is to talk to them.
struct Record_QuestTalkNPCInfo {
    uint32_t NpcTid = 0;
    uint32_t QuestTid = 0;
    uint32_t QuestGroup = 0, ClassType = 0;
    uint8_t QuestType = 0, OpenLevel = 0;
    uint32_t value1 = 0, value2 = 0;  // of the step: the person, and the pages of the talk; 0 for one who offers it
};

// A line that begins anew every day or week.
struct Record_RepeatQuestInfo {
    uint32_t FirstQuestTid = 0;
    uint32_t QuestIssueTid = 0;
    bool isAcceptQuest = false;  // not done yet in this round
};

namespace UIQuestHelper {

// Null when they have nothing to say to this character now.
const Record_QuestTalkNPCInfo* GetCurrentQuestNpcInfo(uint32_t npcTid);
uint32_t GetCurrentQuestTalkNpcInfo(uint32_t questTid);  // whom its line wants to talk to; 0 for nobody
std::string_view GetNpcTalkIconName(gamedata::Number questType);

std::vector<Record_RepeatQuestInfo> GetRepeatQuestRecord();
uint32_t GetRepeatQuestNPCQuestTid(uint32_t npcTid);  // what they offer of these; 0 for nothing

bool CurrentQuestAutoAttackPossible(uint32_t questTid);  // its current step is a hunt

// ---- quests that are offered by themselves at a new level, one after another
const Quest_InfoTable* GetOfferedQuest();  // null for none
void DropOfferedQuest();

}  // namespace UIQuestHelper

namespace QuestPeople {
void Set(const Quest_InfoTable& quest, const Record_NetQuestData& line);
void Forget(const Quest_InfoTable& quest);
void Clear();
void OfferNewLevels();  // those reached since it was last asked
}  // namespace QuestPeople
