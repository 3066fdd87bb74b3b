#pragma once
#include <cstdint>

#include "core/EventListner.h"
#include "platform/base/OrderedMap.h"
#include "platform/time/DateTime.h"

namespace events {
inline const Event<uint32_t> CoolTimeUpdate{"CoolTimeUpdate"};  // the group
}

// What can't be used yet. Items and skills share cool-down groups, which run in server time.
class CoolTimes {
public:
    struct CoolTimeData {
        uint32_t tid = 0;
        platform::DateTime StartDT, EndDT;
    };

    // A group that isn't cooling already ignores a time that has passed.
    void AddCoolTime(uint32_t group, platform::DateTime start, platform::DateTime end);
    void AddCoolTimeByAddMilliSeconds(uint32_t group, float milliseconds);
    CoolTimeData GetCoolTimeData(uint32_t group) const { return m_CoolTimeDataDic.Get(group); }
    bool HasCoolTime(uint32_t group) const;
    void ClearCoolTime() { m_CoolTimeDataDic.Clear(); }

    // Keeps an item from being used again while its request is unanswered, at most a second.
    void AddCoolTimeLock(uint32_t itemTid, bool lock);
    bool isCoolTimeLock(uint32_t itemTid) const;
    void ClearCoolTimeLock() { m_CoolTimeLockDic.Clear(); }

    // The pause that the player set for a skill's automatic use.
    void AddSkillTimerCoolTime(uint32_t skill, platform::DateTime start);
    CoolTimeData GetSkillTimerCoolTimeData(uint32_t skill) const { return m_SkillTimerCoolTimeDataDic.Get(skill); }
    bool HasSkillTimerCoolTime(uint32_t skill) const;

    void ClearIngameData();  // a new character knows nothing of the last one's, but locks stay

private:
    platform::OrderedMap<uint32_t, CoolTimeData> m_CoolTimeDataDic, m_SkillTimerCoolTimeDataDic;
    platform::OrderedMap<uint32_t, double> m_CoolTimeLockDic;  // real time at which each group's lock ends
};
