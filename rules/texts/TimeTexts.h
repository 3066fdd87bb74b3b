#pragma once
#include <cstdint>
#include <string>

#include "platform/time/DateTime.h"

namespace StringHelper {

// How long something is past: days, or hours and minutes.
std::string GetLastTimeStringBySecondes(int64_t lastTime);

}  // namespace StringHelper

namespace TimeFormatter {
std::string ToFormat(platform::TimeSpan span);  // 02:21:30:05, from days to seconds
}
