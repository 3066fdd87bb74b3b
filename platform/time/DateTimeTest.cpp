/*
 * Checks calendar arithmetic, both ways of reading a moment, and the stopwatch. Iso() turns
 * results into text, so that a date and a failed reading are compared alike. Tests that depend on
 * the present or the time zone hold a UseClock, which puts a hand-moved clock in place of the
 * machine's until the test ends; the others need no clock.
 */
#include "platform/time/DateTime.h"

#include <gtest/gtest.h>

#include <stdexcept>

#include "platform/text/Format.h"
#include "platform/time/Stopwatch.h"

using namespace platform;

namespace {

std::string Iso(std::optional<DateTime> moment) { return moment ? ToText(*moment, "yyyy-MM-dd HH:mm:ss.fff") : "none"; }

// Local time is set nine hours ahead of UTC, so zone conversions come out the same on any machine.
// The earlier source returns when the object goes out of scope.
struct UseClock {
    UseClock() : before(Clock::Use(&clock)) { clock.localOffset = 9 * 3600 * Clock::kTicksPerSecond; }
    ~UseClock() { Clock::Use(before); }
    // Must stay declared above before: members are built in this order, and filling before already
    // calls Use() with this clock, which reads it.
    ManualClock clock;
    ClockSource* before;
};

}  // namespace

TEST(DateTimeTest, EveryDayOfTheCalendarFollowsTheOneBefore) {
    int year = 1, month = 1, day = 1, dayOfYear = 1;
    // The expected date is counted up by hand beside the one under test. The loop stops short of
    // the last day, so the counters then stand at 31 December 9999 and not in year 10,000.
    for (DateTime at; at < DateTime::Max().Date(); at = at.AddDays(1)) {
        // An assert ends the walk at the first wrong day; an expectation could report millions of
        // days after it.
        ASSERT_TRUE(at.Year() == year && at.Month() == month && at.Day() == day && at.DayOfYear() == dayOfYear)
            << Iso(at) << " is not " << year << "-" << month << "-" << day;
        ASSERT_EQ(DateTime(year, month, day), at);
        ++dayOfYear;
        if (++day <= DateTime::DaysInMonth(year, month)) continue;
        day = 1;
        if (++month <= 12) continue;
        month = dayOfYear = 1;
        ++year;
    }
    EXPECT_EQ(year, 9999);
    EXPECT_EQ(DateTime(2024, 2, 29).DayOfWeek(), DayOfWeek::Thursday);
}

TEST(DateTimeTest, StepsKeepToTheCalendarAndStopAtItsEnds) {
    DateTime leapDay(2024, 2, 29, 23, 30);
    EXPECT_EQ(Iso(leapDay.AddYears(1)), "2025-02-28 23:30:00.000");
    EXPECT_EQ(Iso(leapDay.AddMonths(-12 * 4)), "2020-02-29 23:30:00.000");
    EXPECT_EQ(Iso(leapDay.AddMinutes(30.5)), "2024-03-01 00:00:30.000");
    EXPECT_EQ(DateTime::Max().AddDays(1), DateTime::Max());
    EXPECT_EQ(DateTime(1, 1, 2).AddDays(-5), DateTime::Min());
    // The span is capped at INT64_MAX ticks, and the addition compares it with the room left
    // before Max() instead of adding first, so nothing overflows.
    EXPECT_EQ(leapDay.AddDays(1e300), DateTime::Max());
    EXPECT_EQ(DateTime(INT64_MAX), DateTime::Max());  // as damaged data may say
    EXPECT_EQ(DateTime(-1), DateTime::Min());
    EXPECT_EQ(DateTime::FromUnixMilliseconds(1'709'251'200'123).UnixMilliseconds(), 1'709'251'200'123);
    EXPECT_EQ(Iso(DateTime::FromUnixSeconds(1'709'251'200)), "2024-03-01 00:00:00.000");
    EXPECT_EQ(DateTime::FromUnixSeconds(INT64_MAX), DateTime::Max());
    EXPECT_THROW(DateTime(2023, 2, 29), std::out_of_range);
}

TEST(DateTimeTest, ReadsWhatPeopleAndServersWrite) {
    UseClock use;
    // A time alone falls on the manual clock's day, 2024-01-01. Parts out of range, digits without
    // separators and words left over give "none".
    const char* cases[][2] = {
        {"2024-03-01", "2024-03-01 00:00:00.000"},
        {" 2024/3/1 9:05 ", "2024-03-01 09:05:00.000"},
        {"2024.12.31 23:59:59", "2024-12-31 23:59:59.000"},
        {"2024-03-01T09:30:00.25", "2024-03-01 09:30:00.250"},
        {"2024-03-01T09:30:00Z", "2024-03-01 18:30:00.000"},
        {"2024-03-01T09:30:00+01:00", "2024-03-01 17:30:00.000"},
        {"03/01/2024 21:30:00", "2024-03-01 21:30:00.000"},
        {"3/1/2024 9:30 PM", "2024-03-01 21:30:00.000"},
        {"3/1/24 12 am", "2024-03-01 00:00:00.000"},
        {"Fri, 01 Mar 2024 09:30:00 GMT", "2024-03-01 18:30:00.000"},
        {"March 5, 2024", "2024-03-05 00:00:00.000"},
        {"1-Mar-2024", "2024-03-01 00:00:00.000"},
        {"21:15", "2024-01-01 21:15:00.000"},
        {"0", "none"},
        {"", "none"},
        {"20240301", "none"},
        {"2024-02-30", "none"},
        {"2024-03-01 24:00", "none"},
        {"soon", "none"},
        {"2024-03-01 09:30 and more", "none"},
        {"13:00 PM", "none"},
    };
    for (auto [text, expected] : cases) EXPECT_EQ(Iso(DateTime::Parse(text)), expected) << text;
}

TEST(DateTimeTest, ReadsExactlyWhatAPatternWrites) {
    EXPECT_EQ(Iso(DateTime::Parse("2403012130", "yyMMddHHmm")), "2024-03-01 21:30:00.000");
    EXPECT_EQ(Iso(DateTime::Parse("20240301", "yyyyMMdd")), "2024-03-01 00:00:00.000");
    // Here the minutes find one digit where mm needs two; in the next case an eleventh digit is
    // left over.
    EXPECT_EQ(Iso(DateTime::Parse("240301213", "yyMMddHHmm")), "none");
    EXPECT_EQ(Iso(DateTime::Parse("24030121300", "yyMMddHHmm")), "none");
    // The values show what a pattern might lose: 17 needs its tt beside hh, and 89 ms its leading
    // zero.
    DateTime moment(2024, 11, 9, 17, 5, 7, 89);
    for (const char* pattern : {"yyyy-M-d H:m:s.fff", "dddd, d MMMM yyyy hh:mm:ss.fff tt", "o"})
        EXPECT_EQ(Iso(DateTime::Parse(ToText(moment, pattern), pattern)), Iso(moment)) << pattern;
}

TEST(StopwatchTest, AddsUpTheTimesBetweenStartAndStop) {
    UseClock use;
    Stopwatch watch = Stopwatch::Started();
    use.clock.Advance(1.5);
    watch.Stop();
    // Passes while the watch is stopped and must not count; the last reading is taken while it
    // runs, 1.5 + 2 = 3.5.
    use.clock.Advance(100);
    EXPECT_EQ(watch.ElapsedSeconds(), 1.5);
    watch.Start();
    use.clock.Advance(2);
    EXPECT_EQ(watch.ElapsedSeconds(), 3.5);
}
