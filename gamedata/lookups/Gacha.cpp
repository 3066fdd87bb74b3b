/*
 * Fetches gacha results, gacha result groups and roulette rows straight from their tables, by TID
 * or by group, with no filtering or sorting of its own.
 */
#include "gamedata/lookups/Gacha.h"

#include "gamedata/rows/Gacha_ResultGroupTable.h"
#include "gamedata/rows/Gacha_ResultTable.h"
#include "gamedata/rows/Roulet_InfoTable.h"
#include "gamedata/table/Table.h"

using namespace gamedata;

namespace GameCoreGroupLowData {

const Gacha_ResultTable* GetGachaResultByTid(uint32_t tid) { return Find<Gacha_ResultTable>(tid); }
// Group is a column that several rows can share, hence a range here and a single pointer for a
// TID.
Rows<Gacha_ResultTable> GetGachaResultListByGroup(uint32_t group) { return Group<&Gacha_ResultTable::Group>(group); }
const Gacha_ResultGroupTable* GetGachaResultGroupByTid(uint32_t tid) { return Find<Gacha_ResultGroupTable>(tid); }
Rows<Gacha_ResultGroupTable> GetGachaResultGroupListByGroup(uint32_t group) {
    return Group<&Gacha_ResultGroupTable::Group>(group);
}
const Roulet_InfoTable* GetRouletInfoByTid(uint32_t tid) { return Find<Roulet_InfoTable>(tid); }

}  // namespace GameCoreGroupLowData
