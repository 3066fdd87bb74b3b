#pragma once
#include <vector>

#include "gamedata/lookups/Lookup.h"

struct Item_AccessoryEnchantTable;
struct Item_AccessoryTable;
struct Item_AccessoryTotalScoreTable;
struct Item_CrestEnchantTable;
struct Item_CrestSlotConditionTable;
struct Item_CrestTable;

namespace GameCoreGroupLowData {

const Item_AccessoryTable* GetAccessoryInfoByTid(uint32_t tid);
const Item_AccessoryEnchantTable* GetAccessoryEnchantByEquipSlotTypeAndEnchantGrade(gamedata::Number slotType,
                                                                                    uint8_t enchantGrade);
uint32_t GetAccessoryEnchantMaxGradeByEquipSlotType(gamedata::Number slotType);
// All bits set for a slot without a limit.
uint32_t GetAccessorySlotLvLimitBySlotType(gamedata::Number slotType);

// The steps of a total score. NextTotalScoreStepValue is the score at which the row's own step begins.
Rows<Item_AccessoryTotalScoreTable> GetAccessoryTotalScoreInfoByScoreType(gamedata::Number type);
const Item_AccessoryTotalScoreTable* GetAccessoryTotalScoreInfoByScoreTypeAndStep(gamedata::Number type, uint32_t step);
// The step that a score has reached and, unless it is the highest, the next one.
std::vector<const Item_AccessoryTotalScoreTable*> GetAccessoryTotalScoreInfosByStepValue(gamedata::Number type,
                                                                                         uint32_t value);
// Where the highest step begins.
uint32_t GetTotalScoreMax(gamedata::Number type);

const Item_CrestTable* GetCrestInfoByTid(uint32_t tid);
Rows<Item_CrestEnchantTable> GetCrestEncahntInfosByEnchantGroup(uint32_t enchantGroup);
const Item_CrestEnchantTable* GetCrestEnchantInfoByEnchantGroupAndEnchantGrade(uint32_t enchantGroup,
                                                                               uint32_t enchantGrade);
const Item_CrestEnchantTable* GetCrestEnchantInfoByCrestTidNEnchantGrade(uint32_t crestTid, uint32_t enchatGrade);
// The first grade whose failure can destroy or lower the crest; all bits set when none can, 0 without such a group.
uint32_t GetCrestMinWarningEnchantGradeByEnchantGroup(uint32_t enchantGroup);
uint32_t GetCrestMaxEnchantGrade(uint32_t crestTid, uint32_t awakenGrade);
Rows<Item_CrestSlotConditionTable> GetCrestSlotConditionInfosBySlotType(gamedata::Number slotType);

}  // namespace GameCoreGroupLowData
