#include "rules/texts/TimeTexts.h"

#include "gamedata/lookups/Locale.h"
#include "platform/text/Format.h"

using GameCoreGroupLowData::GetLocaleByTid;
using GameCoreGroupLowData::GetLocaleFormatByTid;

std::string StringHelper::GetLastTimeStringBySecondes(int64_t lastTime) {
    constexpr int64_t kMinute = 60, kHour = 3600, kDay = 86400;
    if (lastTime >= kDay) return GetLocaleFormatByTid("CommonUI_0040", lastTime / kDay);
    if (lastTime < kMinute) return std::string(GetLocaleByTid("CommonUI_0036"));
    std::string text;
    if (lastTime >= kHour) text = GetLocaleFormatByTid("CommonUI_0897", lastTime / kHour);
    if (const int64_t minutes = lastTime % kHour / kMinute)
        text += (text.empty() ? "" : " ") + GetLocaleFormatByTid("CommonUI_0037", minutes);
    return text;
}

std::string TimeFormatter::ToFormat(platform::TimeSpan span) {
    return platform::Format("{0:D2}:{1:D2}:{2:D2}:{3:D2}", span.Days(), span.Hours(), span.Minutes(), span.Seconds());
}
