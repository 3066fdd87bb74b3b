/*
 * Tells when battle modes are open and, if one is closed, why. A rotation that repeats from a
 * configured first day decides which battle is on, and ranking rows give the hours of settlement.
 * WhyClosed brings these together with the opening hours and returns the first reason that
 * applies. Times are measured against ServerTime. The end of today's settlement is also offered
 * through a port, and the gain in experience is worked out as a share of the level.
 */
#include "rules/time/BattleModes.h"

#include <algorithm>

#include "client/model/character/CharInfo.h"
#include "client/model/pvp/Battles.h"
#include "client/time/ServerTime.h"
#include "gamedata/Types.h"
#include "gamedata/lookups/Battle.h"
#include "gamedata/lookups/Config.h"
#include "gamedata/lookups/Contents.h"
#include "gamedata/lookups/Level.h"
#include "gamedata/lookups/Locale.h"
#include "gamedata/lookups/Ranking.h"
#include "gamedata/rows/Battle_RotationTable.h"
#include "gamedata/rows/ContentsMenuOpenTable.h"
#include "gamedata/rows/LevelTable.h"
#include "gamedata/rows/RankingInfoTable.h"
#include "rules/time/OpenHours.h"

using namespace GameCoreGroupLowData;

namespace BattleModeHelper {
namespace {

// 04:50, until which the rotation still counts as the day before.
constexpr auto kDayBegins = platform::TimeSpan::FromMinutes(4 * 60 + 50);

// The configuration holds the date as one number, read as year, month and day; if it isn't a date,
// the default DateTime stands in.
DateTime FirstDay() {
    return DateTime::Parse(std::to_string(GetConfigValue1_Tid(config::FirstDayOfBattleRotation)), "yyyyMMdd")
        .value_or(DateTime());
}
int64_t DaysSince(DateTime day) { return int64_t((ServerTime::Now() - day).TotalDays()); }

// An hour of a day; midnight is the day's end.
DateTime Moment(DateTime day, std::string_view time) {
    // As an end, midnight must lie after the day's other hours, so it is taken from the following
    // day.
    return OpenHours::At(time == "00:00:00" ? day.AddDays(1) : day, time);
}

// `time` picks the column, so start and end share this code. DateTime::Max means that nothing is
// settled today.
DateTime Today(uint32_t rankingType, std::string_view RankingInfoTable::*time) {
    const RankingInfoTable* row = GetRankingInfoByRankingType(rankingType);
    const DateTime now = ServerTime::Now();
    return row && OpenHours::IsOn(row->AdjustmentDay, now) ? Moment(now, row->*time) : DateTime::Max();
}
Settlement Next(uint32_t rankingType, std::string_view RankingInfoTable::*time, DateTime otherwise) {
    const RankingInfoTable* row = GetRankingInfoByRankingType(rankingType);
    // Without a row or reset days there is no hour to report, so the second field stays empty.
    if (!row || !row->ResetDay) return {otherwise, {}};
    const DateTime now = ServerTime::Now();
    // Looks at today and the five days after it. Today counts only while its hour is still ahead.
    for (int day = 0; day < 6; ++day) {
        const DateTime date = now.AddDays(day), moment = Moment(date, row->*time);
        if (OpenHours::IsOn(row->ResetDay, date) && moment > now) return {moment, row->*time};
    }
    return {otherwise, row->*time};
}

// Gives the port its function while the program's static objects are set up, and turns
// DateTime::Max into an empty optional, so callers needn't know that marker.
platform::Bind settlement{ports::TodaysRankingSettlement,
                          [](projectvosk_enum::eContentsType mode) -> std::optional<DateTime> {
                              const DateTime end = GetAdjustmentDayEndDT(GetRankingType(mode));
                              return end == DateTime::Max() ? std::nullopt : std::optional(end);
                          }};

}  // namespace

Rotation PvpSchedulerUpdate(Number contentsType) {
    const uint32_t days = GetBattleRotationMaxOrder();
    // Without a rotation there is nothing to divide by, and the result is empty.
    if (!days) return {};
    const uint32_t day = uint32_t(DaysSince(FirstDay()) % days);
    // Days count from 0 but orders from 1.
    uint32_t order = day + 1;
    // Until 04:50 yesterday's order holds. In a cycle of 7, day 3 has order 4 but takes 3 before
    // then; day 0 goes back to 7, the last one.
    if (ServerTime::Now().TimeOfDay() <= kDayBegins) order = day ? day : days;

    const auto rows = GetBattleRotationByConTentsType(contentsType);
    const auto find = [&](auto fits) -> Rotation {
        const auto found = std::ranges::find_if(rows, [&](const auto* row) { return fits(row->Order); });
        return found == rows.end() ? Rotation() : Rotation{(*found)->OrderGroup, (*found)->TID};
    };
    Rotation today = find([=](uint32_t at) { return at == order; });
    today.isOn = today.battleRotationTid != 0;
    // Nothing is on, so this takes the first row listed with a later order, and isOn stays false.
    // It doesn't look past the end of the cycle; if no row follows, groupId is 0.
    return today.isOn ? today : find([=](uint32_t at) { return at > day; });
}

std::string OpenCalculateTimeCheck(Number contentsType, uint32_t groupId) {
    static constexpr const char* kNotices[] = {"ContestUI_012",   "Challenge_001",   "ChooseStrongest_001",
                                               "HemicycleUI_001", "FieldOfHero_001", "FieldOfHonor_001",
                                               "ArenaUI_001"};
    // DateNotice minus this is the place in kNotices: 10 is the first and 16 the last. Other
    // numbers give an empty text.
    constexpr int32_t kFirstNotice = 10;
    const Battle_RotationTable *first = nullptr, *last = nullptr;
    if (groupId)
        for (const Battle_RotationTable* row : GetBattleRotationByOrderGroup(groupId))
            if (row->ContentsType == contentsType) {
                // Overwritten at each matching row while `first` is kept, so the two hold the ends
                // of the group in the order listed.
                last = row;
                if (!first) first = row;
            }
    if (!first) return {};
    if (first->DateNotice) {
        const int32_t notice = first->DateNotice - kFirstNotice;
        return notice >= 0 && notice < std::ssize(kNotices) ? std::string(GetLocaleByTid(kNotices[notice])) : "";
    }
    // At least 1, because the cycle is a divisor below.
    const int64_t days = DaysSince(FirstDay()), cycle = std::max(GetBattleRotationMaxOrder(), 1u);
    // The day on which the current cycle began: 17 days in, with a cycle of 7, it is 17 - 3, day
    // 14.
    const DateTime began = FirstDay().AddDays(double(days - days % cycle));
    const auto date = [began](uint32_t day) { return platform::ToText(began.AddDays(day), "yyyy-MM-dd"); };
    return GetLocaleFormatByTid("ContestUI_011", date(first->Order), date(last->Order + 1));
}

bool GetContentsIsOpenByTime(Number contentsType) {
    const ContentsMenuOpenTable* row = GetContentsMenuOpenInfoByTid(contentsType);
    // A mode without its own row, days or hours isn't limited by time.
    if (!row || row->ContentsType != contentsType || !row->DayWeek || row->OpenTime.empty()) return true;
    // Opening and closing hours belong together by position, so lists of unequal length count as
    // closed.
    if (row->OpenTime.size() != row->EndTime.size()) return false;
    for (size_t i = 0; i < row->OpenTime.size(); ++i)
        if (OpenHours::IsWithin(ServerTime::Now(), row->OpenTime[i], row->EndTime[i])) return true;
    return false;
}

bool IsOutOfService(Number contentsType) {
    const Rotation rotation = PvpSchedulerUpdate(contentsType);
    // PvpSchedulerUpdate may return a coming battle, so a mode can be out of service before its
    // day. Without a battle it isn't.
    const Battle_RotationTable* row = rotation.groupId ? GetBattleRotationByTid(rotation.battleRotationTid) : nullptr;
    return row && !row->Service;
}

// An empty text means open. The order of the tests matters, because only the first reason is told:
// service, rotation, settlement, then hours.
std::string WhyClosed(Number contentsType) {
    const auto text = [](std::string_view key) { return std::string(GetLocaleByTid(key)); };
    if (IsOutOfService(contentsType)) return text("ContestSMG_008");
    const auto type = eContentsType(uint32_t(contentsType));
    const bool isDuel = type == eContentsType::DuelPit || type == eContentsType::ClassDuelPit;
    const Rotation rotation = PvpSchedulerUpdate(contentsType);
    // The two duel pits may be open without any rotation; other modes need one.
    if (!rotation.groupId && !isDuel) return text("ContestSMG_006");
    // The battle is still to come, so its days are told if there is a text for them.
    if (rotation.groupId && !rotation.isOn) {
        const std::string days = OpenCalculateTimeCheck(contentsType, rotation.groupId);
        return days.empty() ? text("ContestSMG_006") : days;
    }
    const uint32_t ranking = GetRankingType(contentsType);
    const DateTime start = GetAdjustmentDayOpenDT(ranking), end = GetAdjustmentDayEndDT(ranking);
    // The start belongs to the settlement, its end doesn't. The test against DateTime::Max keeps
    // days without a settlement from counting as one.
    if (end != DateTime::Max() && start <= ServerTime::Now() && ServerTime::Now() < end)
        return GetLocaleFormatByTid("ContestSMG_003", platform::ToText(start, "HH:mm:ss"),
                                    platform::ToText(end, "HH:mm:ss"));
    return GetContentsIsOpenByTime(contentsType) ? "" : text("ContentsMenuSMG_0001");
}

DateTime GetAdjustmentDayOpenDT(Number rankingType) { return Today(rankingType, &RankingInfoTable::AdjustmentTime1); }
DateTime GetAdjustmentDayEndDT(Number rankingType) { return Today(rankingType, &RankingInfoTable::AdjustmentTime2); }
Settlement GetCalculateNextOpenDT(Number rankingType) {
    // With no next time the start is never reached, while the end below counts as long past.
    return Next(rankingType, &RankingInfoTable::AdjustmentTime1, DateTime::Max());
}
Settlement GetCalculateNextEndDt(Number rankingType) {
    return Next(rankingType, &RankingInfoTable::AdjustmentTime2, DateTime::Min());
}

uint32_t GetRankingType(Number contentsType) {
    switch (eContentsType(uint32_t(contentsType))) {
        case eContentsType::DuelPit:
            return 21;
        case eContentsType::ClassDuelPit:
            return 31;
        case eContentsType::BattleArena:
            return 41;
        case eContentsType::BattlefieldOfHero:
            return 51;
        case eContentsType::BattlefieldOfHonor:
            return 61;
        default:
            // 0 stands for a mode that has no ranking here.
            return 0;
    }
}

// How much of the current level a reward was worth, in percent, from the total after it. With
// TotalExp 1000 and NeedExp 500, a reward of 200 that leads to 1100 goes from -20 to 20 and gives
// 40.
double ExpData(uint64_t rewardExp, uint64_t resultExp) {
    const LevelTable* level = GetLevelByLevel(NetData::GetCharInfoCurrentLevel());
    // Also keeps the division below from meeting a NeedExp of 0.
    if (!level || !level->NeedExp) return 0;
    const auto share = [level](uint64_t exp) {
        // The cast turns the wrapped difference negative when the experience lies below the start
        // of this level, as it does after a level was gained.
        return double(int64_t(exp - level->TotalExp)) / double(level->NeedExp);
    };
    return (share(resultExp) - share(resultExp - rewardExp)) * 100;
}

}  // namespace BattleModeHelper
