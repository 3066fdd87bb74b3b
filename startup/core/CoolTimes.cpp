/*
 * Keeps when each group and each skill may be used again. Nothing runs down: an entry stays after
 * its end, and the questions compare that end with the server's clock. Item locks go by the
 * device's real time instead. Changes to a group's cool-down trigger CoolTimeUpdate, while locks,
 * skill timers and clearing tell nobody.
 */
#include "startup/core/CoolTimes.h"

#include "gamedata/lookups/Item.h"
#include "gamedata/rows/Item_NormalTable.h"
#include "platform/time/Clock.h"
#include "startup/core/CoolTimePorts.h"

using platform::DateTime;
using platform::TimeSpan;

void CoolTimes::AddCoolTime(uint32_t group, DateTime start, DateTime end) {
    // A known group takes even a time that has passed, so a running cool-down can be cut short.
    if (!m_CoolTimeDataDic.Contains(group) && end <= ports::ServerNow()) return;
    m_CoolTimeDataDic.Set(group, CoolTimeData{group, start, end});
    EventListner::TriggerEvent(events::CoolTimeUpdate, group);
}

void CoolTimes::AddCoolTimeByAddMilliSeconds(uint32_t group, float milliseconds) {
    const DateTime now = ports::ServerNow();
    m_CoolTimeDataDic.Set(group, CoolTimeData{group, now, now.AddMilliseconds(milliseconds)});
    EventListner::TriggerEvent(events::CoolTimeUpdate, group);
}

bool CoolTimes::HasCoolTime(uint32_t group) const {
    const CoolTimeData* data = m_CoolTimeDataDic.Find(group);
    return data && data->EndDT > ports::ServerNow();
}

void CoolTimes::AddCoolTimeLock(uint32_t itemTid, bool lock) {
    // The lock belongs to the item's group, so it holds for every item that shares it. Unlocking
    // writes 0, a time long past.
    if (const auto* item = GameCoreGroupLowData::GetItemNormalByTid(itemTid))
        m_CoolTimeLockDic.Set(item->CoolTimeGroup, lock ? platform::Clock::RealSeconds() + 1 : 0);
}

bool CoolTimes::isCoolTimeLock(uint32_t itemTid) const {
    const auto* item = GameCoreGroupLowData::GetItemNormalByTid(itemTid);
    return item && m_CoolTimeLockDic.Get(item->CoolTimeGroup) > platform::Clock::RealSeconds();
}

void CoolTimes::AddSkillTimerCoolTime(uint32_t skill, DateTime start) {
    // A skill without a timer gets no entry.
    for (const ports::SkillTimer& timer : ports::SkillTimers())
        if (timer.skill == skill)
            m_SkillTimerCoolTimeDataDic.Set(skill, CoolTimeData{skill, start, start + timer.pause});
}

bool CoolTimes::HasSkillTimerCoolTime(uint32_t skill) const {
    const CoolTimeData* data = m_SkillTimerCoolTimeDataDic.Find(skill);
    return data && data->EndDT > ports::ServerNow();
}

void CoolTimes::ClearIngameData() {
    m_CoolTimeDataDic.Clear();
    m_SkillTimerCoolTimeDataDic.Clear();
}
