/*
 * Fills two attendance pages that only show: they send no check-in of their own. Each takes a
 * table row, sets the shared texts, gets the sorted days from UIDailyHelper::DaysOf and hands them
 * to a scroll, which calls back to fill a slot. A slot asks for the days taken when it is filled,
 * so its state is as of that moment.
 */
#include <algorithm>

#include "client/model/shop/Passes.h"
#include "features/attendance/DailyPages.h"
#include "gamedata/lookups/Locale.h"
#include "gamedata/rows/Attend_InfoTable.h"
#include "gamedata/rows/Attend_RewardTable.h"
#include "platform/text/Format.h"
#include "rules/events/Attendance.h"
#include "ui/layout/LayoutFile.h"

using namespace GameCoreGroupLowData;

// Both pages use this and kDays; side and days are the names that UIDailyCounted gives its two
// groups.
static constexpr char kPage[] = R"(
    fill      0,0     row 20  side days
)";
static constexpr char kDays[] = R"(
    fill      0,0     column 0  Scroll
)";
static const ui::LayoutFile layouts[] = {{"UIDaily_Accumulate", kPage},
                                         {"UIDaily_Accumulate.days", kDays},
                                         {"UIDaily_Accumulate.side", R"(
    size      300x0   section
    top       0,16    TitleText~text.card 270x30
    top       0,48    PeriodDesText~text.muted.centre 270x22
    top       0,76    GuideDesText~text.muted.centre 260x100
)"},
                                         {"UIDaily_Accumulate_DailyCheckSlot", R"(
    size      0x78    plate
    left      24,0    TitleLabel~text.name 400x28
    right     24,0    reward@62
)"},
                                         {"UIDaily_Login", kPage},
                                         {"UIDaily_Login.days", kDays},
                                         {"UIDaily_Login.side", R"(
    size      300x0   section
    top       0,16    TitleText~text.card 270x30
    top       0,48    PeriodDesText~text.muted.centre 270x22
    top       0,76    GuideDesText~text.muted.centre 260x100
    top       0,190   FinalRewardSlot
    bottom    0,24    row 10  TodayLoginTime~text.caption TodayLoginTimeText~text.amount
)"},
                                         {"UIDaily_Login_DailyCheckSlot", R"(
    size      0x78    plate
    left      24,0    OrderNumberText~text.name 200x28
    right     24,0    row 12  everyDay@62 reward@62
)"}};

static RewardCell::State StateOf(const Attend_InfoTable& row, const Attend_RewardTable& day) {
    // With 3 days taken, orders 1 to 3 are Taken and 4 is Later. Waiting isn't used, as there is
    // no check-in to wait for on these pages.
    return day.Order <= Attendance::DaysTaken(row) ? RewardCell::State::Taken : RewardCell::State::Later;
}

void UIDailyCounted::ShowTexts(const Attend_InfoTable& row) {
    TitleText.Set(GetLocaleByTid(row.TabName));
    PeriodDesText.Set(GetLocaleByTid(row.PeriodDes));
    GuideDesText.Set(GetLocaleByTid(row.GuideDes));
}

void UIDaily_Accumulate_DailyCheckSlot::Show(const Attend_InfoTable& row, const Attend_RewardTable& day) {
    TitleLabel.Set(GetLocaleFormatByTid("CommonUI_1587", day.Order));
    reward.Show(day.TID, InvenSlotData(day.NormalReward, day.NormalRewardCnt), StateOf(row, day));
}

void UIDaily_Accumulate::Show(const Attend_InfoTable& row) {
    ShowTexts(row);
    const auto all = UIDailyHelper::DaysOf(row);
    // The callback holds its own copy of the list but only a reference to the row, so the row has
    // to outlive it.
    Scroll.SetScrollItems(
        int(all.size()),
        [&row, all](int at, UIDaily_Accumulate_DailyCheckSlot& slot) { slot.Show(row, *all[size_t(at)]); }, false);
}

void UIDaily_Login_DailyCheckSlot::Show(const Attend_InfoTable& row, const Attend_RewardTable& day) {
    OrderNumberText.Set(GetLocaleFormatByTid("CommonUI_1586", day.Order));
    reward.Show(day.TID, InvenSlotData(day.NormalReward, day.NormalRewardCnt), StateOf(row, day));
    // Both an item and a count are needed; with either at zero there is no daily extra and the
    // cell is switched off.
    everyDay.SetActive(row.DailyRewardItem && row.DailyRewardCnt);
    // The extra comes along with the day, so it gets the same TID and the same state as the cell
    // beside it.
    everyDay.Show(day.TID, InvenSlotData(row.DailyRewardItem, row.DailyRewardCnt), StateOf(row, day));
}

// The last day stands first.
void UIDaily_Login::Show(const Attend_InfoTable& row) {
    ShowTexts(row);
    auto all = UIDailyHelper::DaysOf(row);
    // The list came sorted upwards, so front is now the highest order: days 1 to 7 stand as 7 to
    // 1, and FinalRewardSlot gets 7. That day stays in the list as well, unlike in UIDaily_Daily.
    std::ranges::reverse(all);
    FinalRewardSlot.Show(row, all.empty() ? nullptr : all.front(), "CommonUI_0211");
    const auto* attendance = NetData::GetNetAttendanceData(row.TID);
    // An attendance without data yet shows as 0.
    TodayLoginTimeText.Set(platform::Format("{0}", attendance ? uint32_t(attendance->AttendanceStreakCnt) : 0u));
    Scroll.SetScrollItems(
        int(all.size()), [&row, all](int at, UIDaily_Login_DailyCheckSlot& slot) { slot.Show(row, *all[size_t(at)]); },
        false);
}
