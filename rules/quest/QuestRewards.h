#pragma once
#include <span>
#include <vector>

#include "client/model/items/InvenSlotData.h"

struct Quest_InfoTable;

namespace UIQuestHelper {

// What a quest gives to the character's class, as lines for a window of rewards: experience, items, time in dungeons.
std::vector<InvenSlotData> GetQuestRewards(const Quest_InfoTable& quest);
std::vector<InvenSlotData> GetQuestItems(const Quest_InfoTable& quest);  // only what has a cell of its own
// Of all of them together, each thing once, whichever class it is for.
std::vector<InvenSlotData> GetQuestRewards(std::span<const uint32_t> questTids);

bool isRouletteItem(uint32_t itemTid);
bool isQuestRouletteFreePossible(uint32_t questTid);  // a hunt's last quest is done, and its prize not drawn yet

}  // namespace UIQuestHelper
