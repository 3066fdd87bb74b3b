/*
 * Decides what a member may still do for the guild today, from the member records, the config and
 * the server's clock. Waiting times for newcomers run from the moment of joining, while attendance
 * and donations are compared with the daily reset. Most questions about the player start from one
 * lookup that gives null without a guild, which turns into no or 0 further up. Counts in the
 * records aren't cleared here at a new day; their time stamps tell whether they still matter.
 */
#include "rules/guild/GuildDays.h"

#include <algorithm>

#include "client/model/character/CharInfo.h"
#include "client/time/ServerTime.h"
#include "gamedata/lookups/Config.h"
#include "rules/guild/MyGuild.h"

using GameCoreGroupLowData::ConfigNumber;
using projectvosk_enum::eGuildPosition;

namespace {

const NetData::GuildMemberData* Me() {
    return UIGuildManager::IsGuildSpecified() ? NetData::GetGuildMemberData(NetData::GetCharInfoCuid()) : nullptr;
}

// Takes the config row that holds the waiting time, not the time itself. A wait of 60 seconds with
// 59.999 gone gives 0.001, so a newcomer isn't let in a moment early. Without a guild the end is
// 0, long past, and the result is 0.
double SecondsLeft(uint32_t secondsTid) {
    const auto* me = Me();
    const int64_t end = me ? me->JoinDT + int64_t(ConfigNumber(secondsTid)) * 1000 : 0;
    return double(std::max<int64_t>(0, end - ServerTime::NowMilliseconds())) / 1000;
}
// Membership has to be asked separately, because no seconds are left for a player without a guild
// either. The comparison with zero is exact, as SecondsLeft cuts off at a whole 0.
bool HasBeenMemberFor(uint32_t secondsTid) { return Me() && !SecondsLeft(secondsTid); }

}  // namespace

// Works for any member, and an unknown one wasn't there.
bool UIGuildManager::AttendanceCheck(uint64_t cuid) {
    const auto* member = NetData::GetGuildMemberData(cuid);
    return member && ServerTime::IsTodayByResetTime(int64_t(member->AttendanceDT));
}
bool UIGuildManager::CanAttendance() {
    return HasBeenMemberFor(config::SecondsBeforeGuildAttendance) && !AttendanceCheck(NetData::GetCharInfoCuid());
}
double UIGuildManager::SecondsUntilAttendance() { return SecondsLeft(config::SecondsBeforeGuildAttendance); }
double UIGuildManager::SecondsUntilDonation() { return SecondsLeft(config::SecondsBeforeGuildDonation); }
uint64_t UIGuildManager::GetTodayAttendanceCnt() {
    return IsGuildSpecified() ? uint64_t(NetData::GetGuildAttendanceCntData().TodayCnt) : 0;
}
uint64_t UIGuildManager::GetYesterdayAttendanceCnt() {
    return IsGuildSpecified() ? uint64_t(NetData::GetGuildAttendanceCntData().YesterdayCnt) : 0;
}

uint32_t UIGuildManager::GetGuildDonationCnt(eGuildDonationType type) {
    const auto* me = Me();
    if (!me) return 0;
    // A count is worth something only while its last donation falls on the current game day; an
    // old 2 reads as 0.
    const auto ofToday = [](uint32_t count, int64_t last) { return ServerTime::IsTodayByResetTime(last) ? count : 0; };
    switch (type) {
        case eGuildDonationType::Normal:
            return ofToday(me->NormalDonationCnt, me->LastNormalDonationDT);
        case eGuildDonationType::Advanced:
            return ofToday(me->SeniorDonationCnt, me->LastSeniorDonationDT);
        case eGuildDonationType::Special:
            return ofToday(me->SpecialDonationCnt, me->LastSpecialDonationDT);
        default:
            return 0;
    }
}
uint32_t UIGuildManager::GetGuildTotalDonationCnt() {
    return GetGuildDonationCnt(eGuildDonationType::Normal) + GetGuildDonationCnt(eGuildDonationType::Advanced) +
           GetGuildDonationCnt(eGuildDonationType::Special);
}
uint32_t UIGuildManager::DailyMaxDonationCnt() { return ConfigNumber(config::GuildDonationsADay); }
uint32_t UIGuildManager::GetGuildRemainDonationCnt() {
    const uint32_t most = DailyMaxDonationCnt(), given = GetGuildTotalDonationCnt();
    // The daily limit is shared by the three kinds of donation: with 3 a day, one normal and one
    // special leave 1. Comparing before subtracting keeps the unsigned result from wrapping if
    // more was given than the limit now allows.
    return HasBeenMemberFor(config::SecondsBeforeGuildDonation) && given < most ? most - given : 0;
}

uint32_t UIGuildManager::MyGuildPoint() {
    uint32_t sum = 0;
    if (IsGuildSpecified())
        for (const auto& member : NetData::GetGuildMemberDatas()) sum += member->GuildPoint;
    return sum;
}

bool UIGuildManager::CanGuildMasterChange() {
    const eGuildPosition mine = MyGuildPosition();
    if (mine != eGuildPosition::GuildPosition_SubMaster && mine != eGuildPosition::GuildPosition_Member) return false;
    // A plain member waits for the sub-master's days and some more, which gives sub-masters their
    // head start.
    const uint32_t days =
        ConfigNumber(config::DaysUntilSubMasterLeads) +
        (mine == eGuildPosition::GuildPosition_Member ? ConfigNumber(config::MoreDaysUntilMemberLeads) : 0);
    for (const auto& member : NetData::GetGuildMemberDatas())
        if (member->GuildPosition == eGuildPosition::GuildPosition_Master)
            return ServerTime::Now().Date() >= ServerTime::ToDatatime(member->LastConnDT).AddDays(int(days)).Date();
    return false;
}
