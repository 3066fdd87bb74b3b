/*
 * Carries the server's time forward from login by adding the real time that has passed since.
 * InitServerTime must run first, as every other answer here rests on the pair of values it sets.
 */
#include "client/time/ServerTime.h"

#include "gamedata/lookups/Config.h"
#include "platform/time/Clock.h"
#include "startup/core/CoolTimePorts.h"

using platform::Clock;
using platform::TimeSpan;

static platform::DateTime timeAtLogin;
static int64_t ticksAtLogin = 0;

void ServerTime::InitServerTime(int64_t milliseconds) {
    timeAtLogin = ToDatatime(milliseconds);
    ticksAtLogin = Clock::RealTicks();
}

platform::DateTime ServerTime::Now() { return timeAtLogin + TimeSpan{Clock::RealTicks() - ticksAtLogin}; }

int64_t ServerTime::NowMilliseconds() { return Now().UnixMilliseconds(); }

// The end itself still counts as running; only a later moment is expired.
bool ServerTime::IsExpired(int64_t endMilliseconds) {
    DateTime end = ToDatatime(endMilliseconds);
    return end.Year() != 1970 && end < Now();
}

bool ServerTime::IsToday(DateTime moment) { return moment.Date() == Now().Date(); }

bool ServerTime::IsTodayByResetTime(DateTime moment) {
    int reset = GameCoreGroupLowData::GetConfigValue1_Tid(config::ResetTime);  // HHMM
    if (reset == GameCoreGroupLowData::kNoConfigValue) reset = 0;
    // A reset at 630 becomes 390 minutes. Moving both moments back by that much turns game days
    // into calendar days, and without a configured reset they begin at midnight.
    TimeSpan shift = TimeSpan::FromMinutes(reset / 100 * 60 + reset % 100);
    return (moment - shift).Date() == (Now() - shift).Date();
}

static platform::Bind now{ports::ServerNow, ServerTime::Now};
