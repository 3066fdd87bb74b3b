#pragma once
#include <memory>
#include <string>

#include "core/EventListner.h"
#include "core/Immortal.h"
#include "platform/base/OrderedMap.h"
#include "platform/time/DateTime.h"

enum class eResetTimeType : int32_t { None, Day, Week, Month };

namespace events {
// The daily reset has passed, for whoever shows what belongs to a day. What is kept of it has been reset by then.
inline const Event<> NewDay{"NewDay"};
}  // namespace events

// Knows when the game's contents reset on the server's clock, and tells who registered while a character is logged in.
class TimeEventAlarm : public Immortal<TimeEventAlarm> {
public:
    using DateTime = platform::DateTime;

    void OnInitConfig();  // reads hour and weekday; every registered call goes
    void OnInitStart();   // and starts to watch, once the server's clock is set
    void OnClearData();

    // The first reset after now, or after a moment.
    DateTime GetResetDay(eResetTimeType type) const;
    DateTime GetResetDay(eResetTimeType type, DateTime currentTime) const;
    static DateTime GetResetDay_NextDay(int resetHour, int resetMinute, DateTime currentTime);
    static DateTime GetResetDay_NextWeek(int resetDayOfTheWeek, int resetHour, int resetMinute, DateTime currentTime);
    static DateTime GetResetDay_NextMonth(int resetHour, int resetMinute, DateTime currentTime);

    // One call a name and period; a later one replaces it.
    void RegistEvent(eResetTimeType timeType, std::string_view eventName, platform::Bound<void()> eventTimeCb);
    void UnRegistEvent(eResetTimeType timeType, std::string_view eventName);
    void CallEvents(eResetTimeType type);
    void CheckAndInitEvent(eResetTimeType type);

    struct RefreshTimeManifest {
        bool isCoolTime;
        int64_t RemainMS;
    };
    // A button's cool-down that outlives the program. When it is over, the next one begins with this call and the
    // action may go ahead. An empty key always cools down.
    static RefreshTimeManifest GetRefreshTime(int64_t RefreshMilliseconds, std::string_view PlayerPrefabsKey);

private:
    bool ReadConfig();
    platform::Routine Watch();

    struct Period {
        DateTime next;
        platform::OrderedMap<std::string, std::shared_ptr<platform::Bound<void()>>> calls;
    };
    Period* Find(eResetTimeType type);

    Period periods[3];
    int ResetHour = 0, ResetMinute = 0, ResetDayOfTheWeek = 0;
};
