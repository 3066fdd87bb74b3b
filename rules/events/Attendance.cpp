/*
 * Judges the state of an attendance for the player from its table row, the account's record and,
 * where it has one, its pass. CanCheckIn rests on IsDue, which in turn rests on CountingOf and
 * IsTakenToday. Nothing is kept here, so each call goes by the present records.
 */
#include "rules/events/Attendance.h"

#include <algorithm>
#include <iterator>

#include "client/model/shop/Passes.h"
#include "client/time/ServerTime.h"
#include "gamedata/lookups/Event.h"
#include "gamedata/lookups/Server.h"
#include "gamedata/rows/Attend_InfoTable.h"
#include "gamedata/rows/Pass_InfoTable.h"
#include "rules/events/PassSteps.h"

using namespace GameCoreGroupLowData;

namespace Attendance {

bool IsListed(const Attend_InfoTable& row) {
    constexpr uint8_t kNotHere = 4, kBegun[] = {2, 3, 5};
    // Despite its name, a UIHide of 0 is what keeps a row off the list.
    if (!row.UIHide || row.AttendConditionType == kNotHere) return false;
    if (!IsOfferedHere(row.ServerApplyGroup, NoServers::Everywhere)) return false;
    return std::ranges::find(kBegun, row.AttendConditionType) == std::end(kBegun) ||
           NetData::HaveAccountAttendanceInfos(row.TID);
}
bool IsToBuy(const Attend_InfoTable& row) {
    constexpr uint8_t kBought = 2;
    return row.BuyType == kBought && !row.Pass;
}

Counting CountingOf(const Attend_InfoTable& row) {
    // A type above Login becomes None, and so waits for a check-in.
    return row.AttendType <= uint8_t(Counting::Login) ? Counting(uint8_t(row.AttendType)) : Counting::None;
}

uint32_t DaysTaken(const Attend_InfoTable& row) {
    const auto* attendance = NetData::GetNetAttendanceData(row.TID);
    return attendance ? uint32_t(attendance->AttendanceCnt) : 0;
}
uint32_t DaysLeft(const Attend_InfoTable& row) {
    const auto days = uint32_t(GetAttendInfoRewardTids(row.RewardGroup).size());
    // The smaller value is subtracted because the numbers are unsigned: 12 days taken of 2 leave 0
    // instead of wrapping round.
    return days - std::min(days, DaysTaken(row));
}
bool IsTakenToday(const Attend_InfoTable& row) {
    const auto* attendance = NetData::GetNetAttendanceData(row.TID);
    // A count of 0 means that no day was taken yet, whatever the record's date.
    return attendance && attendance->AttendanceCnt && ServerTime::IsTodayByResetTime(attendance->LastAttendsanceDt);
}
bool IsDue(const Attend_InfoTable& row) {
    return row.BuyStateType && CountingOf(row) == Counting::None && NetData::GetNetAttendanceData(row.TID) &&
           !IsTakenToday(row);
}
bool CanCheckIn(const Attend_InfoTable& row) {
    if (!IsDue(row)) return false;
    // Without a pass the days decide; with one, only whether a further step remains.
    if (!row.Pass) return DaysLeft(row);
    const Pass_InfoTable* pass = GetPassInfoTableByTid(row.Pass);
    return pass && PassSteps(*pass).Next();
}
bool HasPassReward(const Attend_InfoTable& row) {
    const auto* attendance = row.BuyStateType && row.Pass ? NetData::GetNetAttendanceData(row.TID) : nullptr;
    return attendance && !NetData::PassRewardTID(*attendance).empty();
}

}  // namespace Attendance
