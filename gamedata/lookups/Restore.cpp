/*
 * Finds the rows that price a restoration: equipment by an exact match on three columns,
 * experience by level and then by a range of counts.
 */
#include "gamedata/lookups/Restore.h"

#include "gamedata/rows/RestoreEXPTable.h"
#include "gamedata/rows/RestoreEquipTable.h"
#include "gamedata/table/Table.h"

using namespace gamedata;

namespace GameCoreGroupLowData {

const RestoreEquipTable* GetRestoreEquipByItemTypeNItemGradeNEnchantGrade(Number itemType, Number itemGrade,
                                                                          uint32_t enchantGrade) {
    return First<&RestoreEquipTable::ItemType, &RestoreEquipTable::ItemGrade, &RestoreEquipTable::Enchant>(
        itemType, itemGrade, enchantGrade);
}
Rows<RestoreEXPTable> GetRestoreEXPList() { return All<RestoreEXPTable>(); }
const RestoreEXPTable* GetRestoreEXPByLevelNCashCnt(uint32_t deathLevel, uint32_t cachCnt) {
    for (auto row : Group<&RestoreEXPTable::Level>(deathLevel)) {
        const auto& range = row->RestoreCount;
        // Both ends of the range count, and the first fitting row wins: with 0;5 before 3;9, a
        // count of 4 takes 0;5 and 9 takes 3;9. The size is tested first because a row with fewer
        // than two numbers has no range[1] to read.
        if (range.size() >= 2 && range[0] <= cachCnt && cachCnt <= range[1]) return row;
    }
    return nullptr;
}

}  // namespace GameCoreGroupLowData
