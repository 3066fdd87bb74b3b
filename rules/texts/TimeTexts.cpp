/*
 * Writes times as text in several styles, from a single unit to a full clock. Server moments
 * arrive as milliseconds and become spans, while effect durations arrive as seconds and are cut to
 * whole ones. The units are then split off by division, and the locale table supplies the words.
 * The styles differ mainly in which zero units they show and what they say below a minute.
 */
#include "rules/texts/TimeTexts.h"

#include <algorithm>
#include <charconv>
#include <cmath>
#include <optional>

#include "client/time/ServerTime.h"
#include "gamedata/lookups/Locale.h"
#include "platform/text/Format.h"
#include "platform/text/Text.h"
#include "rules/time/Expiry.h"

using GameCoreGroupLowData::GetLocaleByTid;
using GameCoreGroupLowData::GetLocaleFormatByTid;
using platform::TimeSpan;

namespace {

constexpr int64_t kMinute = 60, kHour = 3600, kDay = 86400;

std::string Text(std::string_view key) { return std::string(GetLocaleByTid(key)); }

// An endless effect has no text of its own and counts as over.
int64_t WholeSeconds(double seconds) { return std::isfinite(seconds) ? int64_t(seconds) : 0; }

// The whole text must be one number that fits: "12x", an empty text and a number too large give
// nothing. A leading minus is accepted.
std::optional<int64_t> Milliseconds(std::string_view digits) {
    int64_t number = 0;
    const auto [end, error] = std::from_chars(digits.data(), digits.data() + digits.size(), number);
    if (error != std::errc() || end != digits.data() + digits.size()) return {};
    return number;
}

}  // namespace

std::string StringHelper::GetLastTimeStringBySecondes(int64_t lastTime) {
    // From a day on, only full days count: 90,000 seconds read as one day.
    if (lastTime >= kDay) return GetLocaleFormatByTid("CommonUI_0040", lastTime / kDay);
    // Negative times end here too, such as a server moment that is still ahead.
    if (lastTime < kMinute) return std::string(GetLocaleByTid("CommonUI_0036"));
    std::string text;
    if (lastTime >= kHour) text = GetLocaleFormatByTid("CommonUI_0897", lastTime / kHour);
    // Zero minutes are left out, so 7200 gives hours alone. The text can't stay empty, because
    // below an hour at least one minute remains.
    if (const int64_t minutes = lastTime % kHour / kMinute)
        text += (text.empty() ? "" : " ") + GetLocaleFormatByTid("CommonUI_0037", minutes);
    return text;
}

std::string StringHelper::GetLastTimeStringByServerMs(int64_t serverMs) {
    return GetLastTimeStringBySecondes(int64_t((ServerTime::Now() - ServerTime::ToDatatime(serverMs)).TotalSeconds()));
}

std::string StringHelper::GetRemainTimeLocale(std::string_view serverMs, std::string_view over) {
    const auto end = Milliseconds(serverMs);
    // Digits that can't be read give an empty text, which keeps them apart from a time that has
    // run out and gives `over`.
    return end ? GetRemainTimeLocaleDay(TimeHelper::GetRemainTime(*end), over) : std::string();
}
std::string StringHelper::GetRemainTimeLocale(std::string_view serverMs, int64_t periodSeconds, std::string_view over) {
    const auto begin = Milliseconds(serverMs);
    return begin ? GetRemainTimeLocaleDay(TimeHelper::GetRemainTime(*begin, periodSeconds), over) : std::string();
}

std::string StringHelper::GetRemainTimeLocaleDay(TimeSpan span, std::string_view over, bool isAddRemainText) {
    const auto key = [=](const char* left, const char* plain) { return isAddRemainText ? left : plain; };
    const int days = span.Days(), hours = span.Hours(), minutes = span.Minutes();
    // Goes from the largest unit down, so each later line can rely on the larger units being
    // absent. With days, zero hours and minutes are shown too.
    if (days >= 1) return GetLocaleFormatByTid(key("CommonUI_0054", "CommonUI_1521"), days, hours, minutes);
    if (hours >= 1 && minutes >= 1) return GetLocaleFormatByTid(key("CommonUI_0055", "CommonUI_0257"), hours, minutes);
    if (hours >= 1) return GetLocaleFormatByTid(key("CommonUI_0893", "CommonUI_0898"), hours);
    if (minutes >= 1) return GetLocaleFormatByTid(key("CommonUI_0056", "CommonUI_0214"), minutes);
    if (span.Seconds() >= 1) return Text(key("CommonUI_0058", "CommonUI_0036"));
    // Less than a full second left already counts as over.
    return std::string(over);
}
std::string StringHelper::GetRemainTimeLocaleDayEx(TimeSpan span) {
    if (span.ticks < 0) return "00:00:00";
    // Hours aren't cut at a day: 26 hours, 3 minutes and 5 seconds read "26:03:05".
    return platform::Format("{0:00}:{1:00}:{2:00}", int64_t(span.TotalHours()), span.Minutes(), span.Seconds());
}

std::string StringHelper::GetRemainTimeWithFormat(double seconds, bool isSecond) {
    // `hours` is what remains beyond full days, `rest` the seconds beyond full hours.
    const int64_t total = WholeSeconds(seconds), hours = total % kDay / kHour, rest = total % kHour;
    std::string text;
    const auto add = [&text](const char* key, int64_t value) { text += GetLocaleFormatByTid(key, value) + " "; };
    if (total >= kDay) add("CommonUI_0210", total / kDay);
    // Tests the total, not the unit, so smaller units show even at zero: 3600 gives "1 h 0 min "
    // with the blank that add leaves behind.
    if (total >= kHour) add("CommonUI_0897", hours);
    if (total >= kMinute) add("CommonUI_0214", rest / kMinute);
    // Tests the seconds beyond the full hour: 60 shows "0 s" after its minute, while 3600 shows no
    // seconds.
    if (isSecond && rest >= 1) text += GetLocaleFormatByTid("CommonUI_0259", rest % kMinute);
    return text;
}
std::string StringHelper::GetRemainTimeStringBy(double seconds) {
    const int64_t rest = WholeSeconds(seconds) % kDay;
    if (rest >= kHour) return GetLocaleFormatByTid("CommonUI_0899", rest / kHour) + " ";
    if (rest >= kMinute) return GetLocaleFormatByTid("CommonUI_0900", rest / kMinute);
    // Uses the seconds with their fraction: 9.46 becomes "9.5", and from 10 on there are no
    // decimals.
    return platform::ToText(seconds, seconds < 10 ? "F1" : "F0");
}

std::string StringHelper::GetSkillDurationTimeText(double seconds, bool needSec) {
    const int64_t total = WholeSeconds(seconds);
    std::string text;
    const auto add = [&text](const char* key, int64_t value) {
        if (value > 0) text += GetLocaleFormatByTid(key, value);
    };
    add("CommonUI_0894", total / kDay);
    add("CommonUI_0895", total % kDay / kHour);
    add("CommonUI_0896", total % kHour / kMinute);
    // Seconds show when some are left over, or when nothing else would: 7200 has none, while 0
    // reads "0 s". Negative times read as 0 as well.
    if (needSec && (total <= 0 || total % kMinute > 0))
        text += " " + GetLocaleFormatByTid("CommonUI_0259", std::max<int64_t>(0, total % kMinute));
    if (!needSec && total < kMinute) text += GetLocaleByTid("CommonUI_0036");
    // Some locale texts begin with a blank, and one is put before the seconds; whichever comes
    // first must not leave it at the edge.
    return std::string(platform::Trimmed(text));
}
// Rounds down to the largest unit: 7265 seconds are two hours, and the 65 seconds are dropped.
std::string StringHelper::GetRemainTimeFirstText(double seconds, bool needSec) {
    const int64_t total = WholeSeconds(seconds);
    if (total >= kDay) return GetLocaleFormatByTid("CommonUI_0210", total / kDay);
    if (total >= kHour) return GetLocaleFormatByTid("CommonUI_0898", total / kHour);
    if (total >= kMinute) return GetLocaleFormatByTid("CommonUI_0214", total / kMinute);
    return needSec ? GetLocaleFormatByTid("CommonUI_0259", std::max<int64_t>(0, total)) : Text("CommonUI_0036");
}

std::string UILogic::SetLeftTimerTextLocale(TimeSpan span) {
    if (span.ticks <= 0) return Text("CommonUI_0685");
    std::string text;
    const auto add = [&text](int value, const char* unit) {
        // Zero units are skipped, and a blank goes only between units.
        if (value)
            text.append(text.empty() ? "" : " ").append(platform::Format("{0:N0}{1}", value, GetLocaleByTid(unit)));
    };
    add(span.Days(), "CommonUI_0738");
    add(span.Hours(), "CommonUI_0739");
    add(span.Minutes(), "CommonUI_0740");
    // Nothing was added, so less than a minute is left, and it shows as one. A day and 30 seconds
    // stays "1 d".
    if (text.empty()) add(1, "CommonUI_0740");
    return text;
}

std::string TimeFormatter::ToFormat(platform::TimeSpan span) {
    // Hours stay within the day because days have their own field, unlike in
    // GetRemainTimeLocaleDayEx.
    return platform::Format("{0:D2}:{1:D2}:{2:D2}:{3:D2}", span.Days(), span.Hours(), span.Minutes(), span.Seconds());
}
