#pragma once
#include <vector>

#include "gamedata/Types.h"
#include "gamedata/lookups/Lookup.h"
#include "gamedata/rows/Quest_InfoTable.h"
#include "gamedata/rows/Quest_ObjectiveTable.h"
#include "protocol/enum.h"

// How far one line of quests is: a quest type and a group, through which the character goes step by step.
class Record_NetQuestData {
public:
    struct ObjectiveInfo {
        uint32_t CurrentValue = 0;
        bool isComplete = false;
        const Quest_ObjectiveTable* LowObjective = nullptr;
    };

    const Quest_InfoTable* CurrentQuestInfo = nullptr;  // none when a reset found no first quest
    const Quest_InfoTable* NextQuestInfo = nullptr;
    bool isClear = false;  // the current one; its rewards were taken
    bool isCompleteCountDirty = false;
    uint32_t CompleteCount = 0;
    bool isResetQuest = false;  // a new day, week or month took the line back to its first quest
    int64_t LastQuestCheckDT = 0;
    std::vector<ObjectiveInfo> Objectives;  // at most three

    const ObjectiveInfo* CurrentObjective() const;  // the first that isn't complete
    bool isAllObjectiveComplete() const { return !CurrentObjective(); }
    bool isRewardPossible() const { return CurrentQuestInfo && !isClear && isAllObjectiveComplete(); }
    uint32_t CurrentQuestTid() const { return CurrentQuestInfo ? CurrentQuestInfo->TID : 0; }
    const Quest_ObjectiveTable* GetCurrentLowObjective() const;
    uint32_t GetCurrentTeleportTid() const;      // 0 for none
    uint32_t GetCurrentTalkQuestNpcTid() const;  // whom to talk to now; 0 for nobody
};

// What a quest is to this character.
enum class eQuestState : uint8_t { Locked, Acceptable, Running, RewardReady, Done };

// The client never moves a quest on: these follow the server's records, and between two of them only the character's
// own level and combat power.
namespace UIQuestHelper {

eQuestState GetQuestState(uint32_t questTid);
bool isComplete(uint32_t questTid);  // also when its line has gone on since
bool IsAccept(uint32_t questTid);    // now or before

// Views may hold a record: it stays the same as long as the line is there.
const Record_NetQuestData* GetMyNetRecordDataInfo(gamedata::Number questType, uint32_t group);
const Record_NetQuestData* GetRecordOfQuest(uint32_t questTid);  // of its line
std::vector<const Record_NetQuestData*> GetMyNetRecordDataInfos(gamedata::Number questType);

// ---- lines
bool isFirstQuest(const Quest_InfoTable* quest);
bool IsSummonQuest(uint32_t questType);  // an errand or a hunt that somebody offers again and again
bool isLastQuest(const Quest_InfoTable* quest);
bool EndsWithWheel(const Quest_InfoTable& quest);                 // its line's last reward is drawn
bool isContainsQuestGroup(uint32_t questTid, uint32_t otherTid);  // both stand in one
uint32_t GetMissionPassCurrentQuestTid(uint32_t firstQuestTid);   // the step at which its pass is
// What the quest window lists for this character.
std::vector<const Quest_InfoTable*> GetQuestUIQuestList(gamedata::Number questType);
bool isContainsQuestUIGroup(uint32_t group);

// ---- quests that the configuration names
bool IsCertificationPassQuestClear(uint32_t questTid);
uint32_t GetClassUpPossibleLevel();                    // from which classes change
const Quest_InfoTable* GetLowClassUpClearQuestInfo();  // the last before the change
bool isContainsClassUpClearQuestTid(uint32_t questTid);
bool isConfigClassUpQuestClear();

// ---- the character's class against a set of classes
bool IsForMyClass(uint32_t classTypes);
bool IsForMyClassGroup(uint32_t classTypes);  // or for one that it can become or was

// ---- the quest that the tracker marks; 0 for none
uint32_t GetCurrentSelectQuestTid();
void OnSetCurrentQuestEffect(uint32_t questTid);

}  // namespace UIQuestHelper
