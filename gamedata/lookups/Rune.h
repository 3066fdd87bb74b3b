/*
 * Declares the rune lookups. The row types are only forward declared, which is enough to pass
 * results on, but reading a column takes the row's own header. Functions returning a pointer pick
 * one row, those returning Rows give a set.
 */
#pragma once
#include "gamedata/lookups/Lookup.h"

struct Rune_EnchantTable;
struct Rune_HelpInfoTable;
struct Rune_InfoTable;
struct Rune_InventoryFilterTable;
struct Rune_MainOptionGroupValueTable;
struct Rune_SetOptionTable;
struct Rune_SubOptionGroupTable;

namespace GameCoreGroupLowData {

const Rune_InfoTable* GetRuneInfoByTid(uint32_t tid);
// Gives 0 for an unknown rune instead of reporting it.
uint32_t GetRuneMaxEnchantGrade(uint32_t runeTid);
const Rune_EnchantTable* GetRuneEnchantInfoByGradeNStep(gamedata::Number itemGrade, uint32_t enchantStep);
const Rune_MainOptionGroupValueTable* GetRuneMainOptionGroupValueByTid(uint32_t tid);
Rows<Rune_SetOptionTable> GetRuneSetOptionInfosBySetID(uint32_t setID);
Rows<Rune_SetOptionTable> GetRuneSetOptionInfosBySetGroupNConditionGrade(uint32_t setGroup, uint32_t conditionGrade);
Rows<Rune_SubOptionGroupTable> GetRuneSubOptionGroupInfoByGroup(uint32_t groupId);
const Rune_SubOptionGroupTable* GetRuneSubOptionGroupInfoByGroupNStatType(uint32_t groupId, gamedata::Number statType);
const Rune_InventoryFilterTable* GetRuneInvenFilterInfoByTid(uint32_t tid);
// The flag is matched, not used as a switch: false gives the rows that aren't hidden, not all of
// them.
Rows<Rune_InventoryFilterTable> GetRuneInvenFilterInfoListByIsHide(bool isHide);
const Rune_HelpInfoTable* GetRuneHelpInfoByTid(uint32_t tid);
Rows<Rune_HelpInfoTable> GetRuneHelpInfos();

}  // namespace GameCoreGroupLowData
