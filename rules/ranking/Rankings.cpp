/*
 * Answers from the tables which rankings are open, when a season ends and what a rank earns. City
 * rankings are told apart by their type number, and that decides how many contents must be open.
 * Rewards and benefits both read a row's ranks through RanksOf, but match them differently. No
 * state is held.
 */
#include "rules/ranking/Rankings.h"

#include <bit>

#include "client/time/TimeEventAlarm.h"
#include "gamedata/lookups/Config.h"
#include "gamedata/lookups/Contents.h"
#include "gamedata/lookups/Ranking.h"
#include "gamedata/rows/RankingInfoTable.h"
#include "gamedata/rows/RankingRewardTable.h"

using namespace GameCoreGroupLowData;
using platform::DateTime;

eContentsType Rankings::ContentOf(Number rankingType) {
    constexpr uint32_t kFirstCity = 6, kLastCity = 9;
    if (rankingType < kFirstCity || rankingType > kLastCity) return eContentsType::None;
    // Needs the cities' contents to follow one another in the enum: type 8 is CityRankingA plus 2.
    return eContentsType(uint32_t(eContentsType::CityRankingA) + rankingType - kFirstCity);
}

bool Rankings::IsOpen(Number rankingType) {
    const eContentsType city = ContentOf(rankingType);
    return GetContentsIsOpenByContentsType(eContentsType::Ranking) &&
           (city == eContentsType::None ||
            (GetContentsIsOpenByContentsType(eContentsType::CityRanking) && GetContentsIsOpenByContentsType(city)));
}

DateTime Rankings::NextReset(const RankingInfoTable& ranking, DateTime after) {
    enum : uint8_t { Daily = 1, Weekly, Hourly };
    // 530 is split into 5 and 30.
    const int time = GetConfigValue1_Tid(config::ResetTime), hour = time / 100, minute = time % 100;
    switch (ranking.ResetCycle) {
        case Daily:
            return TimeEventAlarm::GetResetDay_NextDay(hour, minute, after);
        case Weekly:
            // Without a day there is no bit to find. Otherwise the lowest set bit is the weekday:
            // 2 gives 1, a Monday.
            if (!ranking.ResetDay) break;
            return TimeEventAlarm::GetResetDay_NextWeek(std::countr_zero(ranking.ResetDay), hour, minute, after);
        case Hourly:
            return after.AddMinutes(60);
        default:
            break;
    }
    return DateTime::Max();
}

Rankings::Ranks Rankings::RanksOf(const RankingRewardTable& reward) {
    const auto& ranks = reward.Ranking;
    // First above last, a range that holds no rank.
    if (ranks.empty()) return {1, 0};
    if (ranks.size() == 1) return {ranks[0], ranks[0]};
    // "2;5" is 2 to 5; in "11;0" the 0 leaves the end open.
    return {ranks[0], ranks[1] ? ranks[1] : UINT32_MAX};
}

std::string_view Rankings::BenefitOf(Number rankingType, uint32_t rank) {
    for (const RankingRewardTable* row : GetRankingRewardListByRankingType(rankingType))
        if (RanksOf(*row).Has(rank)) return row->RankingOptionLocale;
    return {};
}

const RankingRewardTable* Rankings::RewardOf(Number rankingType, uint32_t rank) {
    // Rank 0 would otherwise pass the test for single ranks below.
    if (!rank) return nullptr;
    for (const RankingRewardTable* row : GetRankingRewardListByRankingType(rankingType)) {
        const Ranks ranks = RanksOf(*row);
        // The order of rows matters. With rows 1, 2 to 5 and 10, rank 7 fails the first two and
        // gets the third.
        if (row->Ranking.size() == 1 ? rank <= ranks.last : ranks.Has(rank)) return row;
    }
    return nullptr;
}
