#pragma once
#include "gamedata/Types.h"
#include "gamedata/lookups/Lookup.h"
#include "platform/time/DateTime.h"

struct RankingInfoTable;
struct RankingRewardTable;

// How rankings run: which of them are open, when their seasons end, and what a rank brings.
namespace Rankings {

using gamedata::Number;

eContentsType ContentOf(Number rankingType);  // a city's; none for all others
inline bool IsOfCity(Number rankingType) { return ContentOf(rankingType) != eContentsType::None; }
bool IsOpen(Number rankingType);  // a city's also needs the cities' rankings to be open

// The first end of a season after that moment; the last moment of all when there is none.
platform::DateTime NextReset(const RankingInfoTable& ranking, platform::DateTime after);

// The ranks that a row of rewards is about.
struct Ranks {
    uint32_t first = 0, last = 0;
    bool Has(uint32_t rank) const { return first <= rank && rank <= last; }
};
Ranks RanksOf(const RankingRewardTable& reward);
// The first row that reaches the rank. One that names a single rank serves for all that no earlier row took.
const RankingRewardTable* RewardOf(Number rankingType, uint32_t rank);
std::string_view BenefitOf(Number rankingType, uint32_t rank);  // the key of a text; empty: none

}  // namespace Rankings
