/*
 * Answers whether a period or a date has passed by the server's present time, Accounts::Now(),
 * with the reset's hour and weekday read from the config at each call.
 */
#include "practice/game/Resets.h"

#include "gamedata/lookups/Config.h"
#include "practice/accounts/Accounts.h"

using platform::DateTime;

bool practice::HasReset(eResetTimeType period, int64_t since) {
    using GameCoreGroupLowData::GetConfigValue1_Tid;
    // One number holds hour and minute: 530 splits into 5 and 30 below.
    const int time = GetConfigValue1_Tid(config::ResetTime), weekday = GetConfigValue1_Tid(config::ResetDayOfTheWeek);
    const auto from = DateTime::FromUnixMilliseconds(since), now = DateTime::FromUnixMilliseconds(Accounts::Now());
    switch (period) {
        case eResetTimeType::Day:
            return TimeEventAlarm::GetResetDay_NextDay(time / 100, time % 100, from) <= now;
        case eResetTimeType::Week:
            return TimeEventAlarm::GetResetDay_NextWeek(weekday, time / 100, time % 100, from) <= now;
        case eResetTimeType::Month:
            return TimeEventAlarm::GetResetDay_NextMonth(time / 100, time % 100, from) <= now;
        default:
            return false;
    }
}

// The end itself counts as over: an end of 1000 is over at 1000, not yet at 999.
bool practice::IsOver(int64_t end) { return end != kNoDate && end <= Accounts::Now(); }
