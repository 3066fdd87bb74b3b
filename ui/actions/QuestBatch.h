#pragma once
#include <vector>

#include "platform/scene/Routine.h"

namespace UIQuestHelper {

// Takes what several quests give, one after another: for the routine of a BatchPanel.
struct TakenQuests {
    std::vector<uint32_t> quests;  // that gave something
    bool isAll = true;
};
enum class AtRefusal : uint8_t { GoOn, End };
platform::Task<TakenQuests> TakeQuestRewards(std::vector<uint32_t> questTids, AtRefusal then);

}  // namespace UIQuestHelper
