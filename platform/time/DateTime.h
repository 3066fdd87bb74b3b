#pragma once
#include <compare>
#include <cstdint>
#include <optional>
#include <string_view>

namespace platform {

// A length of time in steps of 100 ns.
struct TimeSpan {
    static constexpr int64_t kTicksPerSecond = 10'000'000;
    int64_t ticks = 0;

    static constexpr TimeSpan FromDays(double n) { return FromSeconds(n * 86400); }
    static constexpr TimeSpan FromHours(double n) { return FromSeconds(n * 3600); }
    static constexpr TimeSpan FromMinutes(double n) { return FromSeconds(n * 60); }
    static constexpr TimeSpan FromSeconds(double n) {
        double ticks = n * kTicksPerSecond;
        if (!(ticks > -9.2e18)) return {INT64_MIN};
        return {ticks < 9.2e18 ? int64_t(ticks + (ticks < 0 ? -0.5 : 0.5)) : INT64_MAX};
    }
    static constexpr TimeSpan FromMilliseconds(double n) { return FromSeconds(n / 1000); }

    // The parts of "days.hours:minutes:seconds"; all negative in a negative span.
    constexpr int Days() const { return int(ticks / (86400 * kTicksPerSecond)); }
    constexpr int Hours() const { return int(ticks / (3600 * kTicksPerSecond) % 24); }
    constexpr int Minutes() const { return int(ticks / (60 * kTicksPerSecond) % 60); }
    constexpr int Seconds() const { return int(ticks / kTicksPerSecond % 60); }
    constexpr int Milliseconds() const { return int(ticks / 10'000 % 1000); }

    constexpr double TotalDays() const { return TotalSeconds() / 86400; }
    constexpr double TotalHours() const { return TotalSeconds() / 3600; }
    constexpr double TotalMinutes() const { return TotalSeconds() / 60; }
    constexpr double TotalSeconds() const { return double(ticks) / kTicksPerSecond; }
    constexpr double TotalMilliseconds() const { return double(ticks) / 10'000; }

    constexpr auto operator<=>(const TimeSpan&) const = default;
    constexpr TimeSpan operator+(TimeSpan o) const { return {ticks + o.ticks}; }
    constexpr TimeSpan operator-(TimeSpan o) const { return {ticks - o.ticks}; }
    constexpr TimeSpan operator-() const { return {-ticks}; }
    constexpr TimeSpan& operator+=(TimeSpan o) { return *this = *this + o; }
    constexpr TimeSpan& operator-=(TimeSpan o) { return *this = *this - o; }
};

enum class DayOfWeek : uint8_t { Sunday, Monday, Tuesday, Wednesday, Thursday, Friday, Saturday };

// A moment on the calendar without a time zone, in steps of 100 ns since the start of year 1.
// What would lie outside the years 1 to 9999 stops at their ends, so "never ends" plus a day is still "never ends".
struct DateTime {
    int64_t ticks = 0;

    constexpr DateTime() = default;
    constexpr explicit DateTime(int64_t ticks) : ticks(ticks < 0 ? 0 : ticks > kLast ? kLast : ticks) {}
    // Throws std::out_of_range when there is no such moment.
    DateTime(int year, int month, int day, int hour = 0, int minute = 0, int second = 0, int millisecond = 0);

    static constexpr DateTime Min() { return DateTime(0); }
    static constexpr DateTime Max() { return DateTime(kLast); }
    static DateTime Now();  // on this machine's wall
    static DateTime UtcNow();
    static constexpr DateTime FromUnixMilliseconds(int64_t n) {
        if (n > (kLast - kUnixEpoch) / 10'000) return Max();
        return n < -kUnixEpoch / 10'000 ? Min() : DateTime(kUnixEpoch + n * 10'000);
    }
    static constexpr DateTime FromUnixSeconds(int64_t n) {
        return FromUnixMilliseconds(n > INT64_MAX / 1000 ? INT64_MAX : n < INT64_MIN / 1000 ? INT64_MIN : n * 1000);
    }
    constexpr int64_t UnixMilliseconds() const { return (ticks - kUnixEpoch) / 10'000; }

    // Reads what people and servers write: "2024-3-1", "2024/03/01 9:30 PM", "2024-03-01T09:30:00.5", "3/1/2024",
    // "1 Mar 2024", "9:30" (today). A zone is converted to local time.
    static std::optional<DateTime> Parse(std::string_view text);
    // Reads exactly what formatting with the pattern writes: "yyMMddHHmm".
    static std::optional<DateTime> Parse(std::string_view text, std::string_view pattern);

    int Year() const;
    int Month() const;
    int Day() const;
    int DayOfYear() const;
    constexpr platform::DayOfWeek DayOfWeek() const {
        return platform::DayOfWeek((ticks / (86400 * TimeSpan::kTicksPerSecond) + 1) % 7);
    }
    constexpr int Hour() const { return TimeOfDay().Hours(); }
    constexpr int Minute() const { return TimeOfDay().Minutes(); }
    constexpr int Second() const { return TimeOfDay().Seconds(); }
    constexpr int Millisecond() const { return TimeOfDay().Milliseconds(); }
    constexpr TimeSpan TimeOfDay() const { return {ticks % (86400 * TimeSpan::kTicksPerSecond)}; }
    constexpr DateTime Date() const { return DateTime(ticks - TimeOfDay().ticks); }  // its midnight

    DateTime AddYears(int n) const { return AddMonths(int64_t(n) * 12); }
    DateTime AddMonths(int64_t n) const;  // the 31st becomes the last day of a shorter month
    constexpr DateTime AddDays(double n) const { return *this + TimeSpan::FromDays(n); }
    constexpr DateTime AddMinutes(double n) const { return *this + TimeSpan::FromMinutes(n); }
    constexpr DateTime AddSeconds(double n) const { return *this + TimeSpan::FromSeconds(n); }
    constexpr DateTime AddMilliseconds(double n) const { return *this + TimeSpan::FromMilliseconds(n); }

    static bool IsLeapYear(int year);
    static int DaysInMonth(int year, int month);

    constexpr auto operator<=>(const DateTime&) const = default;
    constexpr TimeSpan operator-(DateTime o) const { return {ticks - o.ticks}; }
    constexpr DateTime operator+(TimeSpan span) const {
        if (span.ticks > Max().ticks - ticks) return Max();
        return span.ticks < -ticks ? Min() : DateTime(ticks + span.ticks);
    }
    constexpr DateTime operator-(TimeSpan span) const {
        return *this + TimeSpan{span.ticks == INT64_MIN ? INT64_MAX : -span.ticks};
    }
    constexpr DateTime& operator+=(TimeSpan span) { return *this = *this + span; }
    constexpr DateTime& operator-=(TimeSpan span) { return *this = *this - span; }

private:
    static constexpr int64_t kLast = 3'155'378'975'999'999'999;
    static constexpr int64_t kUnixEpoch = 621'355'968'000'000'000;
};

}  // namespace platform
