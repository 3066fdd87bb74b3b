/*
 * Answers questions about rankings, their rewards and two related tables by forwarding each one to
 * the generic table lookups. A tid goes through Find, a column value through First when one row is
 * wanted and through Group when several may match, and All hands out a whole table. The functions
 * keep no state of their own.
 */
#include "gamedata/lookups/Ranking.h"

#include "gamedata/rows/CitizenShipListTable.h"
#include "gamedata/rows/GreatManBookTable.h"
#include "gamedata/rows/RankingInfoTable.h"
#include "gamedata/rows/RankingRewardTable.h"
#include "gamedata/table/Table.h"

using namespace gamedata;

namespace GameCoreGroupLowData {

const RankingInfoTable* GetRankingInfoByRankingType(Number rankingType) {
    return First<&RankingInfoTable::RankingType>(rankingType);
}
Rows<RankingInfoTable> GetRankingInfosByContentsType(Number type) {
    return Group<&RankingInfoTable::ContentsType>(type);
}
const RankingRewardTable* GetRankingRewardByTid(uint32_t tid) { return Find<RankingRewardTable>(tid); }
Rows<RankingRewardTable> GetRankingRewardListByMainCategory(int32_t category) {
    // The category arrives signed and is cast for the lookup, so a negative one wraps: -1 is
    // looked up as 4294967295.
    return Group<&RankingRewardTable::MainCategoryGroup>(uint32_t(category));
}
Rows<RankingRewardTable> GetRankingRewardListByRankingType(Number rankingType) {
    return Group<&RankingRewardTable::RankingType>(rankingType);
}
Rows<RankingRewardTable> GetRankingRewardList() { return All<RankingRewardTable>(); }
const GreatManBookTable* GetGreatManBookInfoByRankingType(Number rankingType) {
    return First<&GreatManBookTable::RankingType>(rankingType);
}
Rows<CitizenShipListTable> GetCitizenShipList() { return All<CitizenShipListTable>(); }

}  // namespace GameCoreGroupLowData
