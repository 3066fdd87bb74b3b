#pragma once
#include <cstdint>
#include <vector>

struct Quest_InfoTable;

// What the HUD lists for the player to go on with. Each line shows the quest at which it stands: the current one, or
// the next after its reward was taken.
namespace UIQuestHelper {

const Quest_InfoTable* GetTrackedMainQuest();  // the last one when all are done; null before the first
// Side quests and the change of class, the most pressing first. What a running tutorial is about goes ahead.
std::vector<const Quest_InfoTable*> GetTrackedQuests(uint32_t tutorialGroup = 0);
// The hunts that are offered today.
std::vector<const Quest_InfoTable*> GetTrackedHunts();

}  // namespace UIQuestHelper
