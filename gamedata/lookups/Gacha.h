/*
 * Declares the gacha and roulette lookups; the row types are only forward-declared, so a caller
 * that reads a column must include the header of that row.
 */
#pragma once
#include "gamedata/lookups/Lookup.h"

struct Gacha_ResultGroupTable;
struct Gacha_ResultTable;
struct Roulet_InfoTable;

namespace GameCoreGroupLowData {

const Gacha_ResultTable* GetGachaResultByTid(uint32_t tid);
Rows<Gacha_ResultTable> GetGachaResultListByGroup(uint32_t group);
const Gacha_ResultGroupTable* GetGachaResultGroupByTid(uint32_t tid);
Rows<Gacha_ResultGroupTable> GetGachaResultGroupListByGroup(uint32_t group);
const Roulet_InfoTable* GetRouletInfoByTid(uint32_t tid);

}  // namespace GameCoreGroupLowData
