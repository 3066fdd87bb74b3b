#pragma once
#include <cstdint>
#include <vector>

#include "core/EventListner.h"

// How often the quick slots may use a skill by themselves, where the player chose that.
struct SkillTimerData {
    uint32_t skillID = 0;
    int32_t timerMinute = 0, timerSecond = 0;
    bool makeTimeSetting = false;
    bool workInPVP = false;  // at once against another player

    static constexpr const char* kStoredAs = "SkillTimerData";
    void Stored(auto&& member) {
        member("skillID", skillID);
        member("timerMinute", timerMinute);
        member("timerSecond", timerSecond);
        member("makeTimeSetting", makeTimeSetting);
        member("workInPVP", workInPVP);
    }
};

namespace SkillTimerDataSet {
const std::vector<SkillTimerData>& GetSettingData();
const SkillTimerData* GetTimerData(uint32_t skillId);  // null: never set
bool CheckTimerSet(uint32_t skillId);
void RefreshSkillTimerData(const SkillTimerData& record);  // in place of the skill's earlier one
}  // namespace SkillTimerDataSet

namespace events {
inline const Event<uint32_t /*skill id*/> SkillInfoUpdate{"SkillInfoUpdate"};
}
