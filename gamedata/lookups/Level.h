#pragma once
#include "gamedata/Types.h"
#include "gamedata/lookups/Lookup.h"

struct LevelTable;
struct LevelGetStatTable;
struct TendencyTable;

namespace GameCoreGroupLowData {

uint32_t GetLevelByTotalExp(uint64_t totalExp);
// The stat points earned up to that level.
uint32_t GetLevelByTotalStatPoint(uint32_t level);
const LevelTable* GetLevelByLevel(uint32_t level);
Rows<LevelTable> GetLevelList();
Rows<LevelGetStatTable> GetLevelGetStatList();

const TendencyTable* GetTendencyByCurTendencyPoint(int32_t tendencyPoint);
TendencyType GetTendencyTypeByCurTendencyPoint(int32_t tendencyPoint);
Rows<TendencyTable> GetTendencyList();
// The two ends of the scale.
int32_t GetLowfulMaxTendencyPoint();
int32_t GetChaoticMinTendencyPoint();

// weightPer: the carried weight in percent of the limit.
uint8_t GetWeightPenaltyGradeByWeightPer(double weightPer);

}  // namespace GameCoreGroupLowData
