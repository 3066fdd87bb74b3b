#pragma once
#include <cstdint>
#include <string>
#include <string_view>

#include "platform/time/DateTime.h"

namespace StringHelper {

// How long something is past: days, or hours and minutes.
std::string GetLastTimeStringBySecondes(int64_t lastTime);
std::string GetLastTimeStringByServerMs(int64_t serverMs);

// ---- how long something still takes; `over` is said of what is
// Until a moment of the server, or through a period that began then. Both as digits; empty for what isn't one.
std::string GetRemainTimeLocale(std::string_view serverMs, std::string_view over);
std::string GetRemainTimeLocale(std::string_view serverMs, int64_t periodSeconds, std::string_view over);
// "2 d 3 h 5 min left", or without "left".
std::string GetRemainTimeLocaleDay(platform::TimeSpan span, std::string_view over, bool isAddRemainText = true);
std::string GetRemainTimeLocaleDayEx(platform::TimeSpan span);  // 26:03:05
std::string GetRemainTimeWithFormat(double seconds, bool isSecond);
std::string GetRemainTimeStringBy(double seconds);  // in the least room: "2 h", "5 min", "9.5"

// ---- how long an effect lasts; without needSec nothing is shorter than a minute
std::string GetSkillDurationTimeText(double seconds, bool needSec);
std::string GetRemainTimeFirstText(double seconds, bool needSec);  // only the largest unit

}  // namespace StringHelper

namespace UILogic {
std::string SetLeftTimerTextLocale(platform::TimeSpan span);  // "2 d 5 min", at least a minute
}

namespace TimeFormatter {
std::string ToFormat(platform::TimeSpan span);  // 02:21:30:05, from days to seconds
}
