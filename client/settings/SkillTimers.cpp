/*
 * Keeps each character's skill timers as one stored list with at most one record added per skill.
 * RefreshSkillTimerData changes and saves it, the getters search it, and the SkillTimers port
 * passes on the timers that are switched on.
 */
#include "client/settings/SkillTimers.h"

#include <algorithm>

#include "client/model/character/CharInfo.h"
#include "client/settings/OfCharacter.h"
#include "startup/core/CoolTimePorts.h"

static OfCharacter<std::vector<SkillTimerData>> timers{"SkillTimer_", NetData::GetCharInfoCuid};

namespace SkillTimerDataSet {

const std::vector<SkillTimerData>& GetSettingData() { return timers.Get(); }
// The pointer leads into the list itself. Use it before the next RefreshSkillTimerData, which may
// append and so move the records.
const SkillTimerData* GetTimerData(uint32_t skillId) {
    const auto& list = timers.Get();
    const auto found = std::ranges::find(list, skillId, &SkillTimerData::skillID);
    return found == list.end() ? nullptr : &*found;
}
bool CheckTimerSet(uint32_t skillId) {
    const SkillTimerData* timer = GetTimerData(skillId);
    return timer && timer->makeTimeSetting;
}
void RefreshSkillTimerData(const SkillTimerData& record) {
    auto& list = timers.Get();
    const auto found = std::ranges::find(list, record.skillID, &SkillTimerData::skillID);
    // The cast to void gives both branches the same type, as push_back returns nothing.
    found == list.end() ? list.push_back(record) : void(*found = record);
    timers.Save();
}

}  // namespace SkillTimerDataSet

static platform::Bind running{
    ports::SkillTimers, [] {
        std::vector<ports::SkillTimer> chosen;
        // Minutes and seconds become one span: 2 and 30 give 150 seconds.
        for (const SkillTimerData& timer : timers.Get())
            if (timer.makeTimeSetting)
                chosen.push_back(
                    {timer.skillID, platform::TimeSpan::FromSeconds(timer.timerMinute * 60 + timer.timerSecond)});
        return chosen;
    }};
