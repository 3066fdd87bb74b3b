#pragma once
#include <cstdint>
#include <string>
#include <string_view>

#include "platform/time/DateTime.h"

// Whether something is still valid by the server's clock. A date in 1970 stands for no end.
namespace UILogic {
bool ExpireCheck(std::string_view strDate);         // milliseconds since 1970, as digits
bool CheckMakeAvailableTime(uint32_t makeInfoTid);  // of a crafting recipe
}  // namespace UILogic

// Dates as the tables write them.
namespace TimeHelper {
bool ExpireCheck(std::string_view date);
platform::DateTime GetDateTime(std::string_view date, int64_t addSeconds = 0);  // year 1 for what is no date
int64_t GetSecond(platform::DateTime moment);                                   // since year 1
std::string GetStringTimeDate(platform::DateTime moment);                       // 2024-05-03 14:22:09
std::string GetStringTimeDateEx(platform::DateTime moment);                     // 14:22:09

// Until a moment of the server, or through a period that began then; below 0 once that is over.
platform::TimeSpan GetRemainTime(int64_t serverMs);
platform::TimeSpan GetRemainTime(int64_t serverMs, int64_t periodSeconds);
}  // namespace TimeHelper
