#pragma once
#include <cstdint>

#include "client/time/TimeEventAlarm.h"

namespace practice {

// Whether the day, week or month of that moment (in milliseconds since 1970) is over. They end at the game's hour.
bool HasReset(eResetTimeType period, int64_t since);

}  // namespace practice
