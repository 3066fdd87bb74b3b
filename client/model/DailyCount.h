#pragma once
#include "client/time/ServerTime.h"
#include "client/time/TimeEventAlarm.h"

// Counts that belong to a day fall back to 0 when they are read after the daily reset that followed their stamp.
inline bool IsFromEarlierDay(int64_t stampMilliseconds) {
    platform::DateTime stamp = ServerTime::ToDatatime(stampMilliseconds);
    return ServerTime::Now() > TimeEventAlarm::instance()->GetResetDay(eResetTimeType::Day, stamp);
}
