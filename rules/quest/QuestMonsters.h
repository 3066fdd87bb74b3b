#pragma once
#include <cstdint>
#include <vector>

#include "gamedata/Types.h"

struct Quest_InfoTable;
struct Quest_ObjectiveTable;

// The monsters that the character's quests hunt now. Units ask for every one that comes into sight.
class Record_QuestMonsterInfo {
public:
    // The line's current objective; one that isn't a hunt takes the line out.
    void AddInfo(const Quest_InfoTable& quest, const Quest_ObjectiveTable* objective);
    void Remove(const Quest_InfoTable& quest);
    void Clear() { hunts.clear(); }

    bool isEmpty() const;
    bool isMonsterTid(uint32_t tid) const { return GetQuestType_InMonsterTid(tid); }
    bool isMonsterGrade(eMonsterGrade grade) const { return GetQuestType_InMonsterGrade(grade); }
    // The most important quest's; 0 when no quest wants it.
    uint32_t GetQuestType_InMonsterTid(uint32_t tid) const;
    uint32_t GetQuestType_InMonsterGrade(eMonsterGrade grade) const;

private:
    struct Hunt {
        uint32_t order, group;
        uint8_t questType, openLevel;
        bool isByGrade;
        std::vector<uint32_t> wanted;
    };
    uint32_t Find(bool byGrade, uint32_t value) const;
    std::vector<Hunt> hunts;  // class changes, the main line, the others
};

namespace UIQuestHelper {
const Record_QuestMonsterInfo& GetQuestMonsterRecord();
}
