/*
 * Declares the ranking lookups over row types that are only forward declared, so code that reads a
 * column of a result has to include that row's header itself. Lookups for one row return a
 * pointer, those for several return Rows.
 */
#pragma once
#include "gamedata/lookups/Lookup.h"

struct CitizenShipListTable;
struct GreatManBookTable;
struct RankingInfoTable;
struct RankingRewardTable;

namespace GameCoreGroupLowData {

const RankingInfoTable* GetRankingInfoByRankingType(gamedata::Number rankingType);
Rows<RankingInfoTable> GetRankingInfosByContentsType(gamedata::Number type);
const RankingRewardTable* GetRankingRewardByTid(uint32_t tid);
Rows<RankingRewardTable> GetRankingRewardListByMainCategory(int32_t category);
Rows<RankingRewardTable> GetRankingRewardListByRankingType(gamedata::Number rankingType);
Rows<RankingRewardTable> GetRankingRewardList();
const GreatManBookTable* GetGreatManBookInfoByRankingType(gamedata::Number rankingType);
Rows<CitizenShipListTable> GetCitizenShipList();

}  // namespace GameCoreGroupLowData
