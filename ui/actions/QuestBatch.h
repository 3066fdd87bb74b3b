#pragma once
#include <vector>

#include "platform/scene/Routine.h"

namespace UIQuestHelper {

// Takes what a quest gives, and answers whether it came: not while another window is taking it.
platform::Task<bool> TakeQuestReward(uint32_t questTid);
bool IsTakingReward(uint32_t questTid);

// Takes what several quests give, one after another: for the routine of a BatchPanel.
struct TakenQuests {
    std::vector<uint32_t> quests;  // that gave something here; another window may have taken some
    bool isAll = true;
};
enum class AtRefusal : uint8_t { GoOn, End };
platform::Task<TakenQuests> TakeQuestRewards(std::vector<uint32_t> questTids, AtRefusal then);

}  // namespace UIQuestHelper
