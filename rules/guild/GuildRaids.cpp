/*
 * Works out how the guild's raids stand by setting their records against the tables and the
 * server's clock. A record holds when a raid was opened and when it was won; the end of the fight,
 * the delay after a win and the reset are derived from these two moments. The raid's state is
 * therefore never stored but found anew at each call. Winning against a boss can be the condition
 * for another raid, and a raid can be blocked by another one that hasn't reset.
 */
#include "rules/guild/GuildRaids.h"

#include <algorithm>
#include <bit>

#include "client/time/ServerTime.h"
#include "gamedata/lookups/Config.h"
#include "gamedata/lookups/Contents.h"
#include "gamedata/lookups/Dungeon.h"
#include "gamedata/lookups/Stage.h"
#include "gamedata/rows/Stage_DungeonSubTable.h"
#include "gamedata/rows/Stage_DungeonTable.h"
#include "gamedata/rows/Stage_InfoTable.h"
#include "rules/guild/MyGuild.h"
#include "rules/time/OpenHours.h"

using namespace GameCoreGroupLowData;
using platform::DateTime;
using platform::TimeSpan;

namespace {

struct Raid {
    const Stage_DungeonTable* row = nullptr;
    const Stage_InfoTable* stage = nullptr;        // its first one, by which records know it
    const Stage_DungeonSubTable* floor = nullptr;  // none: the tables lack something

    // Stops at the first thing that is missing, so a `floor` means that `row` and `stage` are
    // there too. TimeUp needs the floor, ResetAfter just the row; check the matching pointer
    // before calling them.
    explicit Raid(uint32_t tid) : row(GetStageDungeonInfoByTid(tid)) {
        if (!row) return;
        const auto stages = GetStageInfoDungeonsByGroup(row->DungeonGroup);
        if (stages.empty()) return;
        stage = stages[0];
        floor = GetStageDungeonSubInfoByDungeonStage(stage->TID);
    }
    // ClearTime is in milliseconds: 1800000 gives half an hour from the opening.
    DateTime TimeUp(DateTime open) const { return open + TimeSpan::FromMilliseconds(floor->ClearTime); }
    static DateTime EndsAfter(DateTime clear) {
        return clear + TimeSpan::FromSeconds(ConfigNumber(config::SecondsAfterARaid));
    }
    DateTime ResetAfter(DateTime open) const {
        return UIGuildManager::GetResetDT(row->ResetCycle, row->ResetDay, row->ResetTime.Get(0), open);
    }
};

bool IsOtherRaidRunning(const Raid& raid) {
    for (const auto& record : NetData::GetGuildRaidInfoList()) {
        // The record's StageId is looked up as a dungeon TID here, and compared with a stage TID
        // below, so the tables have to use the same number for both.
        const Raid other(record->StageId);
        if (!other.row || record->StageId == raid.stage->TID) continue;
        // A raid blocks the others until its reset, even when it was won or lost long before.
        if (ServerTime::Now() < other.ResetAfter(ServerTime::ToDatatime(record->OpenDT))) return true;
        // Asked without the check for other raids; otherwise two raids would ask about each other
        // without end.
        const eGuildRaidState state = UIGuildManager::GetGuildDungeonState(record->StageId, false);
        if (state == eGuildRaidState::Open || state == eGuildRaidState::RaidEndDelayTime) return true;
    }
    return false;
}

}  // namespace

uint32_t UIGuildManager::GuildLevelOfRaid(uint32_t dungeonTid) {
    const Stage_DungeonTable* row = GetStageDungeonInfoByTid(dungeonTid);
    // The stricter of the raid's own level and that of raids in general; an unknown dungeon leaves
    // the general one.
    return std::max(row ? uint32_t(row->OpenGuildLevel) : 0,
                    GetContentsOpenValue(eContentsType::GuildRaid, eOpenConditionType::GuildLv));
}

double UIGuildManager::SecondsUntilRaidsChange() {
    const DateTime now = ServerTime::Now();
    DateTime next = DateTime::Max();
    for (const auto& record : NetData::GetGuildRaidInfoList()) {
        const Raid raid(record->StageId);
        if (!raid.floor) continue;
        const DateTime open = ServerTime::ToDatatime(record->OpenDT), clear = ServerTime::ToDatatime(record->ClearDT);
        // Moments already past are skipped, among them the delay of a raid that was never won,
        // whose ClearDT is 0. A raid that never resets gives the greatest moment, which changes
        // nothing in the minimum.
        for (const DateTime moment : {raid.TimeUp(open), raid.EndsAfter(clear), raid.ResetAfter(open)})
            if (moment > now) next = std::min(next, moment);
    }
    return next == DateTime::Max() ? 0 : (next - now).TotalSeconds();
}

eGuildRaidState UIGuildManager::GetGuildDungeonState(uint32_t dungeonTid, bool otherRaidCheck) {
    using enum eGuildRaidState;
    const Raid raid(dungeonTid);
    if (!raid.floor) return Lock;
    const DateTime now = ServerTime::Now();
    const auto opens = raid.row->OpenTime.Get(0), ends = raid.row->EndTime.Get(0);
    // Hours apply only when both ends are given; an empty text or "0" means there are none. They
    // are checked before the record, so even an opened raid reads as Lock outside them.
    const auto isTime = [](std::string_view time) { return !time.empty() && time != "0"; };
    if (isTime(opens) && isTime(ends) && !OpenHours::IsWithin(now, opens, ends)) return Lock;
    if (!PvPMgr::IsContentsOpenTimeCheck(eContentsType::GuildRaid) || !IsKillBoss(raid.row->OpenClearMonster))
        return Lock;

    if (const auto* record = NetData::GetGuildDungeonInfoByStageId(raid.stage->TID)) {
        const DateTime open = ServerTime::ToDatatime(record->OpenDT), clear = ServerTime::ToDatatime(record->ClearDT);
        // Past the reset the record no longer counts, and the raid is treated as if nobody had
        // opened it.
        if (now < raid.ResetAfter(open)) {
            // The delay comes before the time limit, so a win in the last seconds still gets its
            // full delay.
            if (now < raid.EndsAfter(clear)) return RaidEndDelayTime;
            if (now >= raid.TimeUp(open)) return Lock;
            // An opening later than the last win means the fight is on; a win whose delay is over
            // stays shut until the reset.
            return open > clear ? Open : Lock;
        }
    }
    const bool mayOpen = GetAuthority(GuildAuthorityType::GuildDungeonOpen) &&
                         NetData::GetGuildDataLevel() >= GuildLevelOfRaid(dungeonTid);
    return mayOpen && !(otherRaidCheck && IsOtherRaidRunning(raid)) ? OpenPossible : Lock;
}

bool UIGuildManager::IsRaidWon(uint32_t dungeonTid) {
    const Raid raid(dungeonTid);
    const auto* record = raid.stage ? NetData::GetGuildDungeonInfoByStageId(raid.stage->TID) : nullptr;
    // A win from before the latest opening doesn't count, nor does one whose reset has passed.
    return record && record->ClearDT > record->OpenDT &&
           ServerTime::Now() < raid.ResetAfter(ServerTime::ToDatatime(record->OpenDT));
}

bool UIGuildManager::IsKillBoss(uint32_t monsterTid) {
    if (!monsterTid) return true;
    for (const auto& record : NetData::GetGuildRaidInfoList()) {
        const Raid raid(record->StageId);
        if (!raid.floor) return false;
        // The reset isn't asked for, unlike in IsRaidWon: a win keeps its worth until that raid is
        // opened again.
        if (raid.floor->Boss == monsterTid && record->OpenDT < record->ClearDT) return true;
    }
    return false;
}

DateTime UIGuildManager::GetResetDT(uint32_t resetCycle, uint32_t resetDay, int resetHour, DateTime open) {
    enum Cycle : uint32_t { EveryDays = 1, EveryWeeks, EveryHours };
    const DateTime reset = open.Date() + TimeSpan::FromHours(resetHour);
    switch (resetCycle) {
        case EveryHours:
            // An hour from the opening itself, not the next full hour: 7:30 gives 8:30.
            return open + TimeSpan::FromHours(1);
        case EveryDays:
            // Opened exactly at the reset hour, a raid waits for the next day.
            return reset > open ? reset : reset.AddDays(1);
        case EveryWeeks: {
            // The day is a bit mask with Sunday as bit 0, and exactly one day must be set; none or
            // several mean never.
            if (!std::has_single_bit(resetDay)) return DateTime::Max();
            // Adding 7 keeps the remainder from being negative. Opened on a Wednesday (3) for a
            // reset on Monday (bit 1): (1 - 3 + 7) % 7 = 5 days. On the day itself it is 0, and
            // the hour decides between today and a week later.
            const int days = (std::countr_zero(resetDay) - int(open.DayOfWeek()) + 7) % 7;
            return days || reset > open ? reset.AddDays(days) : reset.AddDays(7);
        }
        default:
            return DateTime::Max();
    }
}
