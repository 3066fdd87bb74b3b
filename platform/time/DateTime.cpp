/*
 * Converts between ticks and calendar dates with whole-number arithmetic. DaysTo() and Calendar()
 * are each other's inverse and must change together: both count from 1 March in eras of 400 years,
 * which have 146,097 days each. The constructor checks its fields before it calls DaysTo(), while
 * AddMonths() takes a date apart, moves it and puts it together again.
 */
#include "platform/time/DateTime.h"

#include <algorithm>
#include <stdexcept>

#include "platform/time/Clock.h"

namespace platform {

namespace {

constexpr int64_t kTicksPerDay = 86400 * TimeSpan::kTicksPerSecond;

struct CalendarDay {
    int year, month, day;
};

// Days are counted from 1 March of year 0, so that a leap day ends its year.
constexpr int64_t DaysTo(int year, int month, int day) {
    // January and February belong to the year before: 29 February 2024 is the last day of the year
    // that began in March 2023.
    year -= month <= 2;
    int era = year / 400, ofEra = year % 400;
    // The fraction gives the days before a month, counted from March: 0 for March, (153 + 2) / 5 =
    // 31 for April, (306 + 2) / 5 = 61 for May.
    int ofYear = (153 * (month > 2 ? month - 3 : month + 9) + 2) / 5 + day - 1;
    // 306 days lie between 1 March of year 0 and 1 January of year 1, which so becomes day 0.
    return int64_t(era) * 146'097 + ofEra * 365 + ofEra / 4 - ofEra / 100 + ofYear - 306;
}

constexpr CalendarDay Calendar(DateTime moment) {
    int64_t days = moment.ticks / kTicksPerDay + 306;
    int era = int(days / 146'097), ofEra = int(days % 146'097);
    // Leap days are taken out before dividing by 365. Day 1460 is the leap day that ends year 3:
    // (1460 - 1) / 365 = 3, where 1460 / 365 would already say 4.
    int yearOfEra = (ofEra - ofEra / 1460 + ofEra / 36'524 - ofEra / 146'096) / 365;
    int ofYear = ofEra - (365 * yearOfEra + yearOfEra / 4 - yearOfEra / 100);
    int shifted = (5 * ofYear + 2) / 153;
    int month = shifted < 10 ? shifted + 3 : shifted - 9;
    return {yearOfEra + era * 400 + (month <= 2), month, ofYear - (153 * shifted + 2) / 5 + 1};
}

}  // namespace

DateTime::DateTime(int year, int month, int day, int hour, int minute, int second, int millisecond) {
    auto within = [](int value, int end) { return value >= 0 && value < end; };
    if (year < 1 || year > 9999 || month < 1 || month > 12 || day < 1 || day > DaysInMonth(year, month) ||
        !within(hour, 24) || !within(minute, 60) || !within(second, 60) || !within(millisecond, 1000))
        throw std::out_of_range("there is no such date or time");
    ticks = DaysTo(year, month, day) * kTicksPerDay + (hour * 3600 + minute * 60 + second) * TimeSpan::kTicksPerSecond +
            millisecond * 10'000;
}

DateTime DateTime::Now() { return UtcNow() + TimeSpan{Clock::LocalOffsetTicks()}; }
DateTime DateTime::UtcNow() { return DateTime(Clock::UtcTicks()); }

int DateTime::Year() const { return Calendar(*this).year; }
int DateTime::Month() const { return Calendar(*this).month; }
int DateTime::Day() const { return Calendar(*this).day; }
int DateTime::DayOfYear() const { return int(ticks / kTicksPerDay - DaysTo(Year(), 1, 1)) + 1; }

DateTime DateTime::AddMonths(int64_t n) const {
    CalendarDay from = Calendar(*this);
    // Months count from January of year 0, so the calendar runs from 12 (January of year 1) to
    // 119,999 (December 9999).
    int64_t months = from.year * 12 + from.month - 1 + n;
    if (months < 12) return Min();
    if (months >= 10'000 * 12) return Max();
    int year = int(months / 12), month = int(months % 12) + 1;
    return DateTime(DaysTo(year, month, std::min(from.day, DaysInMonth(year, month))) * kTicksPerDay) + TimeOfDay();
}

bool DateTime::IsLeapYear(int year) { return year % 4 == 0 && (year % 100 != 0 || year % 400 == 0); }

int DateTime::DaysInMonth(int year, int month) {
    if (month == 2) return IsLeapYear(year) ? 29 : 28;
    return month == 4 || month == 6 || month == 9 || month == 11 ? 30 : 31;
}

}  // namespace platform
