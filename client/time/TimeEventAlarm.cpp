/*
 * Watches for the daily, weekly and monthly reset and also keeps the cool-downs of single
 * features. OnInitStart reads the reset time, works out the next moment of each period and starts
 * Watch, which calls whatever is registered once a moment has passed. All moments come from
 * ServerTime, so its clock must be set before OnInitStart. GetRefreshTime stands apart from this:
 * it needs only the clock and the stored settings.
 */
#include "client/time/TimeEventAlarm.h"

#include <charconv>

#include "client/time/QuestReset.h"
#include "client/time/ServerTime.h"
#include "gamedata/lookups/Config.h"
#include "platform/base/Log.h"
#include "platform/storage/StoredSettings.h"

using platform::DateTime;
using platform::TimeSpan;

namespace {

constexpr double kSecondsBetweenChecks = 5;
constexpr eResetTimeType kPeriods[] = {eResetTimeType::Day, eResetTimeType::Week, eResetTimeType::Month};

DateTime OnThatDay(int hour, int minute, DateTime day) {
    return day.Date() + TimeSpan::FromMinutes(hour * 60 + minute);
}

}  // namespace

// Turns Day, Week and Month into places 0 to 2 and gives null for other types, which the callers
// then ignore.
TimeEventAlarm::Period* TimeEventAlarm::Find(eResetTimeType type) {
    return type >= eResetTimeType::Day && type <= eResetTimeType::Month ? &periods[int(type) - 1] : nullptr;
}

void TimeEventAlarm::OnClearData() {
    // Drops the registered calls along with the moments, so whoever registered before OnInitStart
    // has to register again after it.
    for (Period& period : periods) period = {};
    ResetHour = ResetMinute = ResetDayOfTheWeek = 0;
}

bool TimeEventAlarm::ReadConfig() {
    using namespace GameCoreGroupLowData;
    OnClearData();
    int time = GetConfigValue1_Tid(config::ResetTime), weekday = GetConfigValue1_Tid(config::ResetDayOfTheWeek);
    // A weekday that is no weekday would put the weekly reset weeks away.
    if (time == kNoConfigValue || weekday < 0 || weekday > 6) return false;
    // The setting holds hours and minutes in one number: 630 is 06:30.
    ResetHour = time / 100;
    ResetMinute = time % 100;
    ResetDayOfTheWeek = weekday;
    return true;
}

void TimeEventAlarm::OnInitConfig() { ReadConfig(); }

void TimeEventAlarm::OnInitStart() {
    // Ends the watch of an earlier start, so that two never run side by side, and leaves none
    // running if the settings turn out unusable.
    StopRoutine("Watch");
    if (!ReadConfig()) return;
    // Must come before Run, since Watch checks these moments in its first round, before it waits.
    for (eResetTimeType type : kPeriods) Find(type)->next = GetResetDay(type);
    Run(Watch(), "Watch");
    for (eResetTimeType type : kPeriods) RegistEvent(type, "OnQuestResetEvent", {this, OnQuestReset});
}

platform::Routine TimeEventAlarm::Watch() {
    for (;; co_await platform::Seconds(kSecondsBetweenChecks))
        for (eResetTimeType type : kPeriods) CheckAndInitEvent(type);
}

void TimeEventAlarm::CheckAndInitEvent(eResetTimeType type) {
    Period* period = Find(type);
    if (!period || period->next >= ServerTime::Now()) return;
    // Moves on before the calls, so the same reset is not found due again. The new moment counts
    // from now: after several missed days the calls run once, not once for each day.
    period->next = GetResetDay(type);
    CallEvents(type);
    // Sent after the registered calls of the day, so its listeners find their work done.
    if (type == eResetTimeType::Day) EventListner::TriggerEvent(events::NewDay);
}

void TimeEventAlarm::RegistEvent(eResetTimeType timeType, std::string_view eventName,
                                 platform::Bound<void()> eventTimeCb) {
    // Shared ownership lets CallEvents keep a call alive while it runs, even if that call
    // unregisters itself.
    if (Period* period = Find(timeType))
        period->calls.Set(eventName, std::make_shared<platform::Bound<void()>>(std::move(eventTimeCb)));
}

void TimeEventAlarm::UnRegistEvent(eResetTimeType timeType, std::string_view eventName) {
    if (Period* period = Find(timeType)) period->calls.Remove(eventName);
}

void TimeEventAlarm::CallEvents(eResetTimeType type) {
    Period* period = Find(type);
    if (!period) return;
    for (auto& [name, call] : period->calls) {
        const auto held = call;  // it may take itself off the list
        try {
            (*held)();
        } catch (const std::exception& error) {  // the others still hear of it, and the next reset too
            platform::Log::Error("TimeEventAlarm", "a reset failed: {}", error.what());
        }
    }
}

DateTime TimeEventAlarm::GetResetDay(eResetTimeType type) const { return GetResetDay(type, ServerTime::Now()); }

DateTime TimeEventAlarm::GetResetDay(eResetTimeType type, DateTime currentTime) const {
    switch (type) {
        case eResetTimeType::Day:
            return GetResetDay_NextDay(ResetHour, ResetMinute, currentTime);
        case eResetTimeType::Week:
            return GetResetDay_NextWeek(ResetDayOfTheWeek, ResetHour, ResetMinute, currentTime);
        case eResetTimeType::Month:
            return GetResetDay_NextMonth(ResetHour, ResetMinute, currentTime);
        default:
            return DateTime::Min();
    }
}

DateTime TimeEventAlarm::GetResetDay_NextDay(int resetHour, int resetMinute, DateTime currentTime) {
    DateTime reset = OnThatDay(resetHour, resetMinute, currentTime);
    // At the very moment of the reset the next one is tomorrow's. With 06:00, 05:00 gives today
    // and 06:00 gives the next day.
    return reset > currentTime ? reset : reset.AddDays(1);
}

DateTime TimeEventAlarm::GetResetDay_NextWeek(int resetDayOfTheWeek, int resetHour, int resetMinute,
                                              DateTime currentTime) {
    DateTime reset = OnThatDay(resetHour, resetMinute, currentTime);
    // Adding 14 keeps the sum positive before the last remainder. From weekday 3 to reset weekday
    // 1 it is (1 - 3 + 14) % 7 = 5 days.
    int days = (resetDayOfTheWeek % 7 - int(currentTime.DayOfWeek()) + 14) % 7;  // whatever the tables say
    // On the reset weekday itself, 0 days is right only until the hour has come; after that it is
    // a week.
    if (days == 0 && reset <= currentTime) days = 7;
    return reset.AddDays(days);
}

DateTime TimeEventAlarm::GetResetDay_NextMonth(int resetHour, int resetMinute, DateTime currentTime) {
    // Goes back to the first of the month: on the 6th, 5 days. Adding a month to a first also
    // never meets a day that the next month lacks.
    DateTime first = currentTime.AddDays(1 - currentTime.Day());
    DateTime reset = OnThatDay(resetHour, resetMinute, first);
    return reset > currentTime ? reset : reset.AddMonths(1);
}

// Asks and starts in one: if no cool-down is running, it begins one and answers false, so a caller
// should ask only when ready to act. While one runs, it answers true with the milliseconds left
// and leaves the stored end alone.
TimeEventAlarm::RefreshTimeManifest TimeEventAlarm::GetRefreshTime(int64_t RefreshMilliseconds,
                                                                   std::string_view PlayerPrefabsKey) {
    if (PlayerPrefabsKey.empty()) return {true, 0};
    // A tick is 100 nanoseconds, so a pause of 10'000 ms makes 100'000'000 ticks.
    const TimeSpan period{RefreshMilliseconds * 10'000};
    DateTime now = ServerTime::Now();
    std::string stored = platform::StoredSettings::GetText(PlayerPrefabsKey);
    // Starts as already over, so a missing or unreadable entry lets the caller through.
    DateTime end = now;
    int64_t ticks = 0;
    auto read = std::from_chars(stored.data(), stored.data() + stored.size(), ticks);
    if (!stored.empty() && read.ec == std::errc() && read.ptr == stored.data() + stored.size()) end = DateTime(ticks);

    // An end further away than the whole cool-down comes from a clock that was set back since.
    if (end > now && end <= now + period) return {true, int64_t((end - now).TotalMilliseconds())};
    // Stores the end, not the start. With a 10 s pause, an end 4 s ahead still holds and answers
    // 4000, while one 60 s ahead is replaced here.
    end = now + period;
    platform::StoredSettings::SetText(PlayerPrefabsKey, std::to_string(end.ticks));
    // Some last longer than a run. A pause of seconds may wait for the next save, since disks can be slow.
    if (period.TotalMinutes() >= 1) platform::StoredSettings::Save();
    return {false, RefreshMilliseconds};
}
