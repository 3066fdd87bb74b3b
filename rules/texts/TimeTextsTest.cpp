/*
 * Checks the time texts at the points where they change units. Each test sets short locale texts,
 * so the expected strings show which key was chosen and which units were left out. Times are
 * written as sums of days, hours and seconds to make the split easy to follow.
 */
#include "rules/texts/TimeTexts.h"

#include <gtest/gtest.h>

#include "gamedata/table/TestTables.h"

TEST(TimeTexts, ShowOnlyTheUnitsThatCount) {
    gamedata::TestTables tables;
    // Only the keys that these cases reach are set.
    tables.Set("Locale", R"([{"TID": "CommonUI_0036", "Text": "now"},
                              {"TID": "CommonUI_0040", "Text": "{0} d"},
                              {"TID": "CommonUI_0897", "Text": "{0} h"}, {"TID": "CommonUI_0037", "Text": "{0} min"}])");
    // Both sides of a minute, a full hour without minutes, 7200 + 65 with its 5 seconds dropped,
    // and exactly a day.
    const std::pair<int64_t, const char*> kCases[] = {
        {59, "now"}, {60, "1 min"}, {7200, "2 h"}, {7265, "2 h 1 min"}, {86400, "1 d"}};
    for (const auto& [seconds, text] : kCases) EXPECT_EQ(StringHelper::GetLastTimeStringBySecondes(seconds), text);
    // 65 seconds carry over into 1 minute and 5 seconds.
    EXPECT_EQ(TimeFormatter::ToFormat(platform::TimeSpan::FromSeconds(2 * 86400 + 3 * 3600 + 65)), "02:03:01:05");
}

TEST(TimeTexts, TellWhatIsLeft) {
    gamedata::TestTables tables;
    tables.Set(
        "Locale",
        R"([{"TID": "CommonUI_0054", "Text": "{0} d {1} h {2} min left"}, {"TID": "CommonUI_0257", "Text": "{0} h {1} min"},
        {"TID": "CommonUI_0893", "Text": "{0} h left"}, {"TID": "CommonUI_0898", "Text": "{0} h"}, {"TID": "CommonUI_0214", "Text": "{0} min"},
        {"TID": "CommonUI_0058", "Text": "Under 1 min"}, {"TID": "CommonUI_0036", "Text": "now"}, {"TID": "CommonUI_0895", "Text": " {0} h"},
        {"TID": "CommonUI_0896", "Text": " {0} min"}, {"TID": "CommonUI_0259", "Text": "{0} s"}, {"TID": "CommonUI_0897", "Text": "{0} h"},
        {"TID": "CommonUI_0900", "Text": "{0} m"}, {"TID": "CommonUI_0685", "Text": "over"}, {"TID": "CommonUI_0738", "Text": " d"},
        {"TID": "CommonUI_0740", "Text": " min"}])");
    using namespace StringHelper;
    const auto span = platform::TimeSpan::FromSeconds;
    EXPECT_EQ(GetRemainTimeLocaleDay(span(2 * 86400 + 3600 + 60), "-"), "2 d 1 h 1 min left");
    // A full hour uses a text without minutes, so no "0 min" appears.
    EXPECT_EQ(GetRemainTimeLocaleDay(span(3600), "-"), "1 h left");
    EXPECT_EQ(GetRemainTimeLocaleDay(span(3660), "-", false), "1 h 1 min");
    EXPECT_EQ(GetRemainTimeLocaleDay(span(59), "-"), "Under 1 min");
    // Nothing is left, so the caller's own text comes back.
    EXPECT_EQ(GetRemainTimeLocaleDay(span(0), "-"), "-");
    EXPECT_EQ(GetRemainTimeLocaleDayEx(span(26 * 3600 + 185)), "26:03:05");
    // A negative span must show no minus sign in any field.
    EXPECT_EQ(GetRemainTimeLocaleDayEx(span(-5)), "00:00:00");
    EXPECT_EQ(GetRemainTimeLocaleDayEx(span(-60)), "00:00:00");
    // Not a number, so the result is empty and not "-".
    EXPECT_EQ(GetRemainTimeLocale("soon", "-"), "");

    // 90.9 is cut to 90, not rounded. The minute text begins with a blank, which must be gone in
    // the result.
    EXPECT_EQ(GetSkillDurationTimeText(90.9, true), "1 min 30 s");
    EXPECT_EQ(GetSkillDurationTimeText(7200, true), "2 h");
    // Without this exception for zero the text would be empty.
    EXPECT_EQ(GetSkillDurationTimeText(0, true), "0 s");
    EXPECT_EQ(GetSkillDurationTimeText(59, false), "now");
    EXPECT_EQ(GetRemainTimeFirstText(7265, true), "2 h");
    // Negative times are held at 0.
    EXPECT_EQ(GetRemainTimeFirstText(-1, true), "0 s");
    // The zero minutes and the blank at the end are part of this style.
    EXPECT_EQ(GetRemainTimeWithFormat(3600, false), "1 h 0 min ");
    EXPECT_EQ(GetRemainTimeWithFormat(45, true), "45 s");
    // One decimal below ten seconds, none above.
    EXPECT_EQ(GetRemainTimeStringBy(9.46), "9.5");
    EXPECT_EQ(GetRemainTimeStringBy(42.4), "42");
    // Two full minutes; the 5 seconds left over are dropped.
    EXPECT_EQ(GetRemainTimeStringBy(125), "2 m");

    // Half a minute beyond the day adds nothing, because a unit is already there; 45 seconds alone
    // are raised to a minute.
    EXPECT_EQ(UILogic::SetLeftTimerTextLocale(span(86400 + 30)), "1 d");
    EXPECT_EQ(UILogic::SetLeftTimerTextLocale(span(86400 + 300)), "1 d 5 min");
    EXPECT_EQ(UILogic::SetLeftTimerTextLocale(span(45)), "1 min");
    EXPECT_EQ(UILogic::SetLeftTimerTextLocale(span(0)), "over");
}
