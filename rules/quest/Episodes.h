#pragma once
#include <vector>

#include "gamedata/lookups/Lookup.h"

struct Quest_InfoTable;
struct Quest_UITable;

// A chapter of the quest window, with what this character sees of it now: each quest of the main line and of the change
// of class, and of side lines the quest at which each stands.
struct Record_QuestEpisode {
    const Quest_UITable* row = nullptr;
    std::vector<const Quest_InfoTable*> quests;  // those that are done stand last
    size_t ClearCount = 0;
    bool isCurrentEpisodePlaying = false;  // one of them runs, or has its reward ready
    bool hasReward = false;
    bool isAllQuestLevelLimit = true;  // the character is too young for all of it

    bool isAllClear() const { return ClearCount == quests.size(); }
};

namespace UIQuestHelper {

std::vector<Record_QuestEpisode> GetEpisodes(gamedata::Number questType);  // those with something to do stand first

// The step at which each line of achievements is: rewards first, then what is under way.
std::vector<const Quest_InfoTable*> GetAchievements();

}  // namespace UIQuestHelper
