/*
 * Shows single days of an attendance, lists them in order, and holds the popup with all of them.
 * DaysOf collects and sorts the reward rows; the popup and the pages hand its pointers to slots,
 * and a slot works out from the days taken whether its cell is Taken, Waiting or Later. The popup
 * takes the attendance's TID and looks the row up itself.
 */
#include "features/attendance/DayCell.h"

#include <algorithm>

#include "features/attendance/Doors.h"
#include "gamedata/lookups/Event.h"
#include "gamedata/lookups/Locale.h"
#include "gamedata/rows/Attend_InfoTable.h"
#include "gamedata/rows/Attend_RewardTable.h"
#include "rules/events/Attendance.h"
#include "ui/layout/LayoutFile.h"
#include "ui/panel/PanelFactory.h"

using namespace GameCoreGroupLowData;
using enum RewardCell::State;

static const ui::LayoutFile layout{"UIDaily_Daily_DailyRewardSlot", R"(
    size      104x120
    top       0,0     TitleLabel~text.muted.centre 104x38
    top       0,38    cell@80
)"};

void UIDaily_Daily_DailyRewardSlot::Show(const Attend_InfoTable& row, const Attend_RewardTable* day,
                                         const char* titleKey) {
    // Switches a slot back on as well, when one that had no day is given one.
    SetActive(day);
    if (!day) return;
    const uint32_t taken = Attendance::DaysTaken(row);
    TitleLabel.Set(titleKey ? std::string(GetLocaleByTid(titleKey))
                            : GetLocaleFormatByTid("CommonUI_1586", day->Order));
    // With 3 days taken, days 1 to 3 are Taken. Day 4 is Waiting if a check-in can be made now and
    // Later if not, and day 5 is Later in either case.
    cell.Show(day->TID, InvenSlotData(day->NormalReward, day->NormalRewardCnt),
              day->Order <= taken                                      ? Taken
              : day->Order == taken + 1 && Attendance::CanCheckIn(row) ? Waiting
                                                                       : Later);
}

void UIDaily_Daily_DailyRewardSlot::ShowEachDay(const Attend_InfoTable& row) {
    SetActive(row.DailyRewardItem && row.DailyRewardCnt);
    TitleLabel.SetKey("CommonUI_0209");
    // No single day stands behind this cell, so it goes by the attendance's own TID, and its state
    // follows today and not an order.
    cell.Show(row.TID, InvenSlotData(row.DailyRewardItem, row.DailyRewardCnt),
              Attendance::IsTakenToday(row) ? Taken
              : Attendance::CanCheckIn(row) ? Waiting
                                            : Later);
}

std::vector<const Attend_RewardTable*> UIDailyHelper::DaysOf(const Attend_InfoTable& row) {
    std::vector<const Attend_RewardTable*> days;
    // A TID without a reward row is left out, so there can be fewer days than TIDs in the group.
    for (const uint32_t tid : GetAttendInfoRewardTids(row.RewardGroup))
        if (const Attend_RewardTable* day = GetAttendRewardInfo(tid)) days.push_back(day);
    // Stable, so days with the same order stay as the group lists them.
    std::ranges::stable_sort(days, {}, [](const Attend_RewardTable* day) { return uint32_t(day->Order); });
    return days;
}

class UIDailyCheckRewardInfoPopup : public UIBasePanel {
public:
    UIDailyCheckRewardInfoPopup() : UIBasePanel({.form = Form::Dialog, .width = 720}) {
        days.SetCell({104, 120});
        days.SetColumns(0);
    }
    void AwakeInit() override {
        UIBasePanel::AwakeInit();
        CloseOnDimClick();
    }
    void LateInit(uint32_t attendance) {
        const Attend_InfoTable* row = GetAttendInfo(attendance);
        const auto all = row ? UIDailyHelper::DaysOf(*row) : std::vector<const Attend_RewardTable*>();
        // An unknown attendance and one without days both end here, so back() below has a day to
        // give.
        if (all.empty()) return Close();
        days.SetScrollItems(int(all.size()), [row, all](int at, UIDaily_Daily_DailyRewardSlot& slot) {
            // The pointers are compared, so just the last entry gets the special title; null
            // leaves the others with their day number.
            slot.Show(*row, all[size_t(at)], all[size_t(at)] == all.back() ? "CommonUI_0211" : nullptr);
        });
    }

private:
    ui::Text titleText{this, "titleText", "CommonUI_1790"};
    ui::Button closebtn{this, "closeBtn"};
    RondoRect<UIDaily_Daily_DailyRewardSlot> days{this, "days"};
};
static PanelFactory<UIDailyCheckRewardInfoPopup> factory;
