#pragma once
#include "gamedata/lookups/Lookup.h"

struct RestoreEXPTable;
struct RestoreEquipTable;

namespace GameCoreGroupLowData {

// What it costs to get back what a death took.
const RestoreEquipTable* GetRestoreEquipByItemTypeNItemGradeNEnchantGrade(gamedata::Number itemType,
                                                                          gamedata::Number itemGrade,
                                                                          uint32_t enchantGrade);
Rows<RestoreEXPTable> GetRestoreEXPList();
// The next restoration's price, after so many.
const RestoreEXPTable* GetRestoreEXPByLevelNCashCnt(uint32_t deathLevel, uint32_t cachCnt);

}  // namespace GameCoreGroupLowData
