/*
 * Sets the server's clock to chosen moments of 2024 and checks what the helpers then say about
 * turns of battle days, opening hours and ranking settlements. Every test fills its tables, calls
 * Now and then asks. The calls take no time argument, so the answers depend on the clock set last.
 */
#include "rules/time/BattleModes.h"

#include <gtest/gtest.h>

#include "client/time/ServerTime.h"
#include "gamedata/table/TestTables.h"

using namespace BattleModeHelper;

struct BattleModes : testing::Test {
    void Now(int month, int day, int hour, int minute = 0) {
        ServerTime::InitServerTime(DateTime(2024, month, day, hour, minute).UnixMilliseconds());
    }
    gamedata::TestTables tables;
};

TEST_F(BattleModes, TakeTurnsByDays) {
    tables.Set("Config", R"([{"TID": 100708, "ConfigValue_1": "20240301"}])");
    tables.Set(
        "Battle_Rotation",
        R"([{"TID": 1, "ContentsType": 39, "Order": 1, "OrderGroup": 7}, {"TID": 3, "ContentsType": 39, "Order": 3, "OrderGroup": 7},
                                      {"TID": 2, "ContentsType": 40, "Order": 2, "OrderGroup": 8, "DateNotice": 13}])");
    tables.Set("Locale",
               R"([{"TID": "ContestUI_011", "Text": "{0} to {1}"}, {"TID": "HemicycleUI_001", "Text": "Weekends"}])");
    struct Case {
        int day, hour, minute;
        uint32_t tid;
        bool isOn;
    };
    // Orders 1, 2, 3 repeat from March 1. At 04:00 on the 1st the day before still runs, hence
    // Order 3. At 04:51 on the 2nd it is the turn of Order 2, which is type 40, so type 39 gets
    // its next row, 3, with isOn false.
    for (const Case& at :
         {Case{1, 4, 0, 3, true}, Case{1, 5, 0, 1, true}, Case{2, 4, 49, 1, true}, Case{2, 4, 51, 3, false},
          Case{3, 5, 0, 3, true}, Case{4, 4, 0, 3, true}, Case{4, 5, 0, 1, true}}) {
        Now(3, at.day, at.hour, at.minute);
        const Rotation rotation = PvpSchedulerUpdate(39);
        EXPECT_EQ(rotation.battleRotationTid, at.tid) << at.day << " " << at.hour;
        EXPECT_EQ(rotation.isOn, at.isOn) << at.day << " " << at.hour;
    }
    // The clock still stands at the last case, March 4 at 05:00.
    EXPECT_EQ(OpenCalculateTimeCheck(39, 7), "2024-03-05 to 2024-03-08");
    EXPECT_EQ(OpenCalculateTimeCheck(40, 8), "Weekends");
    EXPECT_EQ(OpenCalculateTimeCheck(39, 0), "");
}

TEST_F(BattleModes, OpenAcrossMidnight) {
    tables.Set(
        "ContentsMenuOpen",
        R"([{"TID": 39, "ContentsType": 39, "DayWeek": 1, "OpenTime": "20:00:00;23:00:00", "EndTime": "21:00:00;02:00:00"},
                                       {"TID": 40, "ContentsType": 40},
                                       {"TID": 42, "ContentsType": 42, "DayWeek": 127, "OpenTime": "0", "EndTime": "0"}])");
    // March 5 is a Tuesday, which DayWeek 1 leaves out, yet 20:00 is open: this check goes by the
    // hours. 01:00 lies within 23:00 to 02:00, and the end itself is already closed.
    for (auto [hour, isOpen] : {std::pair{20, true}, {21, false}, {23, true}, {1, true}, {2, false}}) {
        Now(3, 5, hour);
        EXPECT_EQ(GetContentsIsOpenByTime(39), isOpen) << hour;
    }
    // A row without days and hours closes nothing.
    EXPECT_TRUE(GetContentsIsOpenByTime(40));
    EXPECT_TRUE(GetContentsIsOpenByTime(42)) << "all day";
}

TEST_F(BattleModes, SettleTheirRankings) {
    // Tuesdays from 22:00 to midnight; resets on Tuesdays and Thursdays.
    tables.Set("RankingInfo", R"([{"TID": 1, "RankingType": 21, "ResetDay": 20, "AdjustmentDay": 4,
                                   "AdjustmentTime1": "22:00:00", "AdjustmentTime2": "00:00:00"}])");
    Now(3, 5, 12);
    EXPECT_EQ(GetAdjustmentDayOpenDT(21), DateTime(2024, 3, 5, 22));
    EXPECT_EQ(GetAdjustmentDayEndDT(21), DateTime(2024, 3, 6));
    Now(3, 6, 12);
    EXPECT_EQ(GetAdjustmentDayOpenDT(21), DateTime::Max());
    // Thursday comes from ResetDay, 20 = 4 + 16; AdjustmentDay alone, 4, would lead to the next
    // Tuesday.
    EXPECT_EQ(GetCalculateNextOpenDT(21).moment, DateTime(2024, 3, 7, 22));
    EXPECT_EQ(GetCalculateNextEndDt(21).moment, DateTime(2024, 3, 8));
    EXPECT_EQ(GetCalculateNextEndDt(99).moment, DateTime::Min());
}
