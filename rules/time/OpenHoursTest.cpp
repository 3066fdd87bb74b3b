/*
 * Checks the opening hours and the search for the next opening or end on two days of March 2024.
 * Each test writes its rows into the tables, moves the server's clock and compares the answers of
 * PvPMgr, which reads both. The helpers in OpenHours are covered through it.
 */
#include "rules/time/OpenHours.h"

#include <gtest/gtest.h>

#include "client/time/ServerTime.h"
#include "gamedata/table/TestTables.h"

using platform::DateTime;

namespace {

struct OpenHoursTest : testing::Test {
    gamedata::TestTables tables;

    static void Now(DateTime moment) { ServerTime::InitServerTime(moment.UnixMilliseconds()); }
};

constexpr int kMonday = 4, kTuesday = 5;  // of March 2024

TEST_F(OpenHoursTest, ContentsAreOpenWithinTheirHours) {
    // DayWeek 2 is Monday. Row 50 has two openings but one end, and row 51 names another
    // ContentsType than its TID, so both have to stay closed.
    tables.Set("ContentsMenuOpen", R"([
        {"TID": 40, "ContentsType": 40, "DayWeek": 2, "OpenTime": "20:00:00", "EndTime": "22:00:00"},
        {"TID": 42, "ContentsType": 42, "DayWeek": 2, "OpenTime": "12:00;22:00", "EndTime": "13:00;02:00"},
        {"TID": 48, "ContentsType": 48, "DayWeek": 2, "OpenTime": "20:00:00", "EndTime": "00:00:00"},
        {"TID": 49, "ContentsType": 49, "DayWeek": 2, "OpenTime": "0", "EndTime": "0"},
        {"TID": 50, "ContentsType": 50, "DayWeek": 2, "OpenTime": "00:00;10:00", "EndTime": "23:59"},
        {"TID": 51, "ContentsType": 7, "DayWeek": 127, "OpenTime": "0", "EndTime": "0"}])");
    // Contents 42 are open from 22:00 to 02:00. Monday at 01:30 is open and Tuesday at 01:30 is
    // not, because the weekday of the current moment decides, not that of the evening before.
    // Contents 99 have no row at all.
    const struct {
        uint32_t contents;
        int day, hour, minute;
        bool isOpen;
    } cases[] = {
        {40, kMonday, 19, 59, false}, {40, kMonday, 20, 0, true},   {40, kMonday, 21, 59, true},
        {40, kMonday, 22, 0, false},  {40, kTuesday, 21, 0, false}, {42, kMonday, 12, 30, true},
        {42, kMonday, 14, 0, false},  {42, kMonday, 23, 0, true},   {42, kMonday, 1, 30, true},
        {42, kMonday, 2, 0, false},   {42, kTuesday, 1, 30, false}, {48, kMonday, 23, 59, true},
        {48, kMonday, 0, 0, false},   {49, kMonday, 3, 0, true},    {49, kTuesday, 3, 0, false},
        {50, kMonday, 12, 0, false},  {51, kMonday, 12, 0, false},  {99, kMonday, 12, 0, false},
    };
    for (const auto& [contents, day, hour, minute, isOpen] : cases) {
        Now({2024, 3, day, hour, minute});
        EXPECT_EQ(PvPMgr::IsContentsOpenTimeCheck(contents), isOpen)
            << contents << " on day " << day << " at " << hour << ":" << minute;
    }
}

TEST_F(OpenHoursTest, TheNextOpeningIsSoughtForSixDays) {
    // DayWeek 6 = 2 + 4, Monday and Tuesday.
    tables.Set("ContentsMenuOpen", R"([{"TID": 40, "ContentsType": 40, "DayWeek": 6, "OpenTime": "10:00;20:00",
                                        "EndTime": "11:00;21:00"}])");
    Now({2024, 3, kMonday, 10, 0});
    // The opening at 10:00 is not later than now, so the search goes on to 20:00.
    EXPECT_EQ(PvPMgr::GetNextOpenDT(40), DateTime(2024, 3, kMonday, 20));
    EXPECT_EQ(PvPMgr::GetNextEndDt(40), DateTime(2024, 3, kMonday, 11));
    Now({2024, 3, kMonday, 20, 30});
    // Both of Monday's openings are past, which leads to the first one on Tuesday.
    EXPECT_EQ(PvPMgr::GetNextOpenDT(40), DateTime(2024, 3, kTuesday, 10));
    Now({2024, 3, kTuesday, 22, 0});
    // From Tuesday the six days reach up to Sunday.
    EXPECT_EQ(PvPMgr::GetNextOpenDT(40), DateTime::Max()) << "Monday is the seventh day";
    EXPECT_EQ(PvPMgr::GetNextEndDt(40), DateTime::Min());
}

}  // namespace
