/*
 * Answers questions about accessories, their total scores and crests from the loaded tables. Most
 * functions pick rows by one or two columns; the rest derive a limit or a step from such a group.
 * The score functions depend on stepsFromTheirBegin, which rewrites the score rows so that
 * NextTotalScoreStepValue holds where a step begins. They also take the steps of a type to stand
 * in rising order.
 */
#include "gamedata/lookups/Accessory.h"

#include "gamedata/lookups/Config.h"
#include "gamedata/rows/Item_AccessoryEnchantTable.h"
#include "gamedata/rows/Item_AccessoryTable.h"
#include "gamedata/rows/Item_AccessoryTotalScoreTable.h"
#include "gamedata/rows/Item_CrestEnchantTable.h"
#include "gamedata/rows/Item_CrestSlotConditionTable.h"
#include "gamedata/rows/Item_CrestTable.h"
#include "gamedata/table/Table.h"

using namespace gamedata;

using Score = Item_AccessoryTotalScoreTable;

// The file says at which score a step ends. Everybody wants to know where it begins, which is where the one before
// ends.
static const TableChange stepsFromTheirBegin{Score::slot, [](RowStore& rows) {
                                                 // Each type is a chain of its own, so rows of the
                                                 // two may be mixed as long as each type's steps are
                                                 // in order.
                                                 for (uint8_t type : {1, 2}) {
                                                     uint32_t begin = 0;
                                                     for (size_t i = 0; i < rows.Count(); ++i) {
                                                         Score& row = rows.As<Score>(i);
                                                         // The swap hands each row the end of the one before
                                                         // and keeps its own for the next. Ends of 100, 250
                                                         // and 400 become begins of 0, 100 and 250; the last
                                                         // end, 400, is dropped.
                                                         if (row.AccessoryTotalScoreType == type)
                                                             std::swap(begin, row.NextTotalScoreStepValue);
                                                     }
                                                 }
                                             }};

// One row a grade: of two with the same grade the first counts.
static const Item_CrestEnchantTable* CrestEnchant(uint32_t group, uint32_t grade) {
    return First<&Item_CrestEnchantTable::Group, &Item_CrestEnchantTable::EnchantGrade>(group, grade);
}

namespace GameCoreGroupLowData {

const Item_AccessoryTable* GetAccessoryInfoByTid(uint32_t tid) { return Find<Item_AccessoryTable>(tid); }
const Item_AccessoryEnchantTable* GetAccessoryEnchantByEquipSlotTypeAndEnchantGrade(Number slotType,
                                                                                    uint8_t enchantGrade) {
    return First<&Item_AccessoryEnchantTable::EquipSlotType, &Item_AccessoryEnchantTable::EnchantGrade>(slotType,
                                                                                                        enchantGrade);
}
// The highest grade among the slot type's rows, wherever it stands; 0 when there are none.
uint32_t GetAccessoryEnchantMaxGradeByEquipSlotType(Number slotType) {
    uint32_t grade = 0;
    for (auto row : Group<&Item_AccessoryEnchantTable::EquipSlotType>(slotType))
        grade = std::max<uint32_t>(grade, row->EnchantGrade);
    return grade;
}
uint32_t GetAccessorySlotLvLimitBySlotType(Number slotType) {
    // Necklace, earrings, ring, bracelet, artifact, holy thing, brooch, epaulet.
    static constexpr uint32_t rows[] = {config::AccessorySlotLevelNecklace, config::AccessorySlotLevelEarrings,
                                        config::AccessorySlotLevelRing,     config::AccessorySlotLevelBracelet,
                                        config::AccessorySlotLevelArtifact, config::AccessorySlotLevelHolyThing,
                                        config::AccessorySlotLevelBrooch,   config::AccessorySlotLevelEpaulet};
    // Slot types 9 to 16 follow the order of the array: 11, a ring, reads rows[2]. Others must
    // leave here, before the index is formed, and get no limit.
    if (slotType < 9 || slotType > 16) return UINT32_MAX;
    return uint32_t(GetConfigValue1_Tid(rows[slotType - 9]));  // above any level without a row
}

Rows<Score> GetAccessoryTotalScoreInfoByScoreType(Number type) { return Group<&Score::AccessoryTotalScoreType>(type); }
const Score* GetAccessoryTotalScoreInfoByScoreTypeAndStep(Number type, uint32_t step) {
    return First<&Score::AccessoryTotalScoreType, &Score::TotalScoreStep>(type, step);
}
// Gives the step that a score has reached and the one after it, or the last step alone once that
// is reached, or nothing for an unknown type. With begins of 0, 100 and 250, a value of 120 gives
// the second and third step, and 300 gives only the third.
std::vector<const Score*> GetAccessoryTotalScoreInfosByStepValue(Number type, uint32_t value) {
    auto steps = GetAccessoryTotalScoreInfoByScoreType(type);
    if (steps.empty()) return {};
    // A value that equals a begin already belongs to that step.
    if (value < steps[steps.size() - 1]->NextTotalScoreStepValue)
        for (size_t i = 0; i + 1 < steps.size(); ++i)
            if (value < steps[i + 1]->NextTotalScoreStepValue) return {steps[i], steps[i + 1]};
    return {steps[steps.size() - 1]};
}
// The score at which the last step begins, since the column holds begins by now: 250 for begins of
// 0, 100 and 250.
uint32_t GetTotalScoreMax(Number type) {
    auto steps = GetAccessoryTotalScoreInfoByScoreType(type);
    return steps.empty() ? 0 : steps[steps.size() - 1]->NextTotalScoreStepValue;
}

const Item_CrestTable* GetCrestInfoByTid(uint32_t tid) { return Find<Item_CrestTable>(tid); }
// Empty when no row has the group, which TableCheck uses to find crests with a wrong one.
Rows<Item_CrestEnchantTable> GetCrestEncahntInfosByEnchantGroup(uint32_t enchantGroup) {
    return Group<&Item_CrestEnchantTable::Group>(enchantGroup);
}
const Item_CrestEnchantTable* GetCrestEnchantInfoByEnchantGroupAndEnchantGrade(uint32_t enchantGroup,
                                                                               uint32_t enchantGrade) {
    return CrestEnchant(enchantGroup, enchantGrade);
}
// Goes from the crest to its enchant group and from there to the grade; null when the crest is
// unknown.
const Item_CrestEnchantTable* GetCrestEnchantInfoByCrestTidNEnchantGrade(uint32_t crestTid, uint32_t enchatGrade) {
    auto crest = GetCrestInfoByTid(crestTid);
    return crest ? CrestEnchant(crest->CrestEnchantGroup, enchatGrade) : nullptr;
}
// The lowest grade at which a failure can destroy or decrease the crest. Gives 0 for a group
// without rows and UINT32_MAX when no grade carries that risk, so callers must tell these apart
// from a real grade.
uint32_t GetCrestMinWarningEnchantGradeByEnchantGroup(uint32_t enchantGroup) {
    constexpr uint8_t kDestroy = 1, kDecrease = 2;
    // The number of different grades bounds the search, which relies on grades that count up from
    // 0 without gaps: six of them are tried as 0 to 5.
    const size_t grades =
        Distinct<&Item_CrestEnchantTable::EnchantGrade>(GetCrestEncahntInfosByEnchantGroup(enchantGroup)).size();
    if (!grades) return 0;
    for (uint32_t grade = 0; grade < grades; ++grade)
        if (auto row = CrestEnchant(enchantGroup, grade))
            if (row->EnchantFailedResultType.Contains(kDestroy) || row->EnchantFailedResultType.Contains(kDecrease))
                return grade;
    return UINT32_MAX;
}
// Any awakenGrade but 0 selects the awakened limit, whatever its height. An unknown crest gives 0,
// so it can't be enchanted.
uint32_t GetCrestMaxEnchantGrade(uint32_t crestTid, uint32_t awakenGrade) {
    auto crest = GetCrestInfoByTid(crestTid);
    return !crest ? 0 : awakenGrade ? crest->MaxEnchantGradeAwaken : crest->MaxEnchantGrade;
}
Rows<Item_CrestSlotConditionTable> GetCrestSlotConditionInfosBySlotType(Number slotType) {
    return Group<&Item_CrestSlotConditionTable::CrestEquipSlotType>(slotType);
}

}  // namespace GameCoreGroupLowData
