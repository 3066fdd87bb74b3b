#pragma once
#include <cstdint>

#include "client/time/TimeEventAlarm.h"

namespace practice {

// Whether the day, week or month of that moment (in milliseconds since 1970) is over. They end at the game's hour.
bool HasReset(eResetTimeType period, int64_t since);
// Whether it has expired; what has no date never does.
bool IsOver(int64_t end);

// Histories are told with each login: as many stay as windows list.
template <class Records>
void KeepNewest(Records& records) {
    constexpr size_t kListed = 100;
    if (records.size() > kListed) records.erase(records.begin(), records.end() - kListed);
}

}  // namespace practice
