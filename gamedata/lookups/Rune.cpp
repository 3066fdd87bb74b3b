/*
 * Reads the rune tables: the runes themselves, their enchant steps, main, sub and set options,
 * inventory filters and help. Most questions pass straight to a table lookup by tid, by one column
 * or by a pair of columns that must both match. Only the maximum enchant grade takes a second
 * step, reading a column from the rune it has found.
 */
#include "gamedata/lookups/Rune.h"

#include "gamedata/rows/Rune_EnchantTable.h"
#include "gamedata/rows/Rune_HelpInfoTable.h"
#include "gamedata/rows/Rune_InfoTable.h"
#include "gamedata/rows/Rune_InventoryFilterTable.h"
#include "gamedata/rows/Rune_MainOptionGroupValueTable.h"
#include "gamedata/rows/Rune_SetOptionTable.h"
#include "gamedata/rows/Rune_SubOptionGroupTable.h"
#include "gamedata/table/Table.h"

using namespace gamedata;

namespace GameCoreGroupLowData {

const Rune_InfoTable* GetRuneInfoByTid(uint32_t tid) { return Find<Rune_InfoTable>(tid); }
uint32_t GetRuneMaxEnchantGrade(uint32_t runeTid) {
    auto rune = GetRuneInfoByTid(runeTid);
    // An unknown rune gives 0, the same as a rune whose MaxEnchant is 0. A caller that must tell
    // the two apart has to ask GetRuneInfoByTid.
    return rune ? rune->MaxEnchant : 0;
}
const Rune_EnchantTable* GetRuneEnchantInfoByGradeNStep(Number itemGrade, uint32_t enchantStep) {
    return First<&Rune_EnchantTable::ItemGrade, &Rune_EnchantTable::EnchantStep>(itemGrade, enchantStep);
}
const Rune_MainOptionGroupValueTable* GetRuneMainOptionGroupValueByTid(uint32_t tid) {
    return Find<Rune_MainOptionGroupValueTable>(tid);
}
Rows<Rune_SetOptionTable> GetRuneSetOptionInfosBySetID(uint32_t setID) {
    return Group<&Rune_SetOptionTable::SetID>(setID);
}
Rows<Rune_SetOptionTable> GetRuneSetOptionInfosBySetGroupNConditionGrade(uint32_t setGroup, uint32_t conditionGrade) {
    // Goes by SetGroup together with the grade, not by the SetID that GetRuneSetOptionInfosBySetID
    // uses, so the two kinds of number must not be mixed up.
    return Group<&Rune_SetOptionTable::SetGroup, &Rune_SetOptionTable::SetConditionGrade>(setGroup, conditionGrade);
}
Rows<Rune_SubOptionGroupTable> GetRuneSubOptionGroupInfoByGroup(uint32_t groupId) {
    return Group<&Rune_SubOptionGroupTable::SubOptionGroupID>(groupId);
}
const Rune_SubOptionGroupTable* GetRuneSubOptionGroupInfoByGroupNStatType(uint32_t groupId, Number statType) {
    return First<&Rune_SubOptionGroupTable::SubOptionGroupID, &Rune_SubOptionGroupTable::StatType>(groupId, statType);
}
const Rune_InventoryFilterTable* GetRuneInvenFilterInfoByTid(uint32_t tid) {
    return Find<Rune_InventoryFilterTable>(tid);
}
Rows<Rune_InventoryFilterTable> GetRuneInvenFilterInfoListByIsHide(bool isHide) {
    return Group<&Rune_InventoryFilterTable::IsHide>(isHide);
}
const Rune_HelpInfoTable* GetRuneHelpInfoByTid(uint32_t tid) { return Find<Rune_HelpInfoTable>(tid); }
Rows<Rune_HelpInfoTable> GetRuneHelpInfos() { return All<Rune_HelpInfoTable>(); }

}  // namespace GameCoreGroupLowData
