/*
 * Decides whether dates have passed by the server's clock, and converts and prints them. Both
 * forms of ExpireCheck turn their text into a DateTime and leave the verdict to IsValid, so the
 * rule for 1970 holds for milliseconds and table dates alike.
 */
#include "rules/time/Expiry.h"

#include <charconv>

#include "client/time/ServerTime.h"
#include "gamedata/lookups/Craft.h"
#include "gamedata/rows/MakeItem_InfoTable.h"
#include "platform/base/Log.h"
#include "platform/text/Format.h"

using platform::DateTime;

// The whole year 1970 counts as no end, and an end equal to now is still valid.
static bool IsValid(DateTime end) { return end.Year() == 1970 || end >= ServerTime::Now(); }

bool UILogic::ExpireCheck(std::string_view strDate) {
    int64_t milliseconds = 0;
    // Text that doesn't start with a number leaves the 0, which falls in 1970 and so counts as no
    // end.
    std::from_chars(strDate.data(), strDate.data() + strDate.size(), milliseconds);
    return IsValid(ServerTime::ToDatatime(milliseconds));
}

bool UILogic::CheckMakeAvailableTime(uint32_t makeInfoTid) {
    const MakeItem_InfoTable* recipe = GameCoreGroupLowData::GetMakeItemInfoByTid(makeInfoTid);
    // A recipe that the tables don't have is not available.
    return recipe && TimeHelper::ExpireCheck(recipe->EndDate);
}

bool TimeHelper::ExpireCheck(std::string_view date) {
    auto end = DateTime::Parse(date);
    if (!end) platform::Log::Error("TimeHelper", "유효하지 않은 DateTime형식 입니다");
    return end && IsValid(*end);
}

DateTime TimeHelper::GetDateTime(std::string_view date, int64_t addSeconds) {
    return DateTime::Parse(date).value_or(DateTime()) + platform::TimeSpan::FromSeconds(double(addSeconds));
}

// A tick is 100 nanoseconds, so ten million make a second.
int64_t TimeHelper::GetSecond(DateTime moment) { return moment.ticks / 10'000'000; }
std::string TimeHelper::GetStringTimeDate(DateTime moment) { return platform::ToText(moment, "yyyy-MM-dd HH:mm:ss"); }
std::string TimeHelper::GetStringTimeDateEx(DateTime moment) { return platform::ToText(moment, "HH:mm:ss"); }

platform::TimeSpan TimeHelper::GetRemainTime(int64_t serverMs) {
    return ServerTime::ToDatatime(serverMs) - ServerTime::Now();
}
platform::TimeSpan TimeHelper::GetRemainTime(int64_t serverMs, int64_t periodSeconds) {
    // A period of 100 seconds that began 60 seconds ago gives -60 + 100 = 40 left.
    return GetRemainTime(serverMs) + platform::TimeSpan::FromSeconds(double(periodSeconds));
}
