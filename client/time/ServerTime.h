#pragma once
#include "platform/time/DateTime.h"

// The server's clock, for everything that the server schedules: set at each login, carried on by the real time since.
// All its moments stand on a plain calendar without time zones.
namespace ServerTime {

using platform::DateTime;

constexpr DateTime MinValue = DateTime::FromUnixMilliseconds(0);  // also stands for no date
constexpr DateTime DBInitDate = MinValue + platform::TimeSpan::FromSeconds(9 * 3600 + 1);
// What the server's database holds for no date.
constexpr int64_t NoDateMilliseconds = DBInitDate.UnixMilliseconds();

void InitServerTime(int64_t millisecondsSince1970);
DateTime Now();
int64_t NowMilliseconds();
constexpr DateTime ToDatatime(int64_t millisecondsSince1970) {
    return DateTime::FromUnixMilliseconds(millisecondsSince1970);
}
// Nothing that ends in 1970 ever does.
bool IsExpired(int64_t endMilliseconds);
bool IsToday(DateTime moment);
inline bool IsToday(int64_t millisecondsSince1970) { return IsToday(ToDatatime(millisecondsSince1970)); }
// Game days begin at the daily reset.
bool IsTodayByResetTime(DateTime moment);
inline bool IsTodayByResetTime(int64_t millisecondsSince1970) {
    return IsTodayByResetTime(ToDatatime(millisecondsSince1970));
}

}  // namespace ServerTime
