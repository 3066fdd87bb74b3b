/*
 * Answers queries about skills and their enchants, abilities, ranges, animations and traits with
 * pointers to table rows or with groups of them. Plain questions go straight to a table: by TID,
 * by the value of some columns, or for all its rows. The three indexes at the top serve the
 * lookups that must leave rows out first or that use a computed key. Where several rows match, a
 * function returns the first, the last or all of them, so the order of rows in the data matters. A
 * miss gives null or an empty result, except for enchants.
 */
#include "gamedata/lookups/Skill.h"

#include "gamedata/rows/ActionAttributeTable.h"
#include "gamedata/rows/Skill_AbilityOptionTable.h"
#include "gamedata/rows/Skill_AbilityTable.h"
#include "gamedata/rows/Skill_ActiveConditionTable.h"
#include "gamedata/rows/Skill_AniFXTable.h"
#include "gamedata/rows/Skill_EffectFXTable.h"
#include "gamedata/rows/Skill_EnchantTable.h"
#include "gamedata/rows/Skill_InfoTable.h"
#include "gamedata/rows/Skill_RangeTable.h"
#include "gamedata/rows/Skill_TraitTable.h"
#include "gamedata/table/Table.h"
#include "platform/base/Log.h"

using namespace gamedata;

// Skills that need no weapon say so with a 0.
static const Index<Skill_InfoTable, [](const Skill_InfoTable& row) { return row.NeedEquipItemKind[0]; }> byNeededKind{
    [](auto& row) {
        if (row.NeedEquipItemKind.empty())
            platform::Log::Warning("GameData", "Skill_Info, row {}: NeedEquipItemKind is empty", row.TID);
        // The key above reads element 0, so a row with an empty list must stay out of the index.
        // It is not the same as a row that says 0.
        return !row.NeedEquipItemKind.empty();
    }};

// Rows without a length stay out, so the division by TotalTime below can't be by zero, and a row
// without a length can't hide a later one that has it.
static const Index<ActionAttributeTable, &ActionAttributeTable::SkillAniFxTID> timed{
    [](auto& row) { return row.TotalTime > 0; }};

// A prefab of "0" counts as none, just like an empty one, and a row without an attack type is not
// for a monster.
static const Index<Skill_AniFXTable, &Skill_AniFXTable::UsePrefabs, &Skill_AniFXTable::AniFxGroup,
                   &Skill_AniFXTable::MonsterAttackType>
    ofMonsters{[](auto& row) { return !row.UsePrefabs.empty() && row.UsePrefabs != "0" && row.MonsterAttackType; }};

namespace GameCoreGroupLowData {

const Skill_InfoTable* GetSkillInfoByTid(uint32_t tid) { return Find<Skill_InfoTable>(tid); }
// Only the first entry of the list is a key: a skill that needs "101;102" is found by 101 but not
// by 102.
const Skill_InfoTable* GetSkillInfoByItemKind(Number itemKind) { return byNeededKind.First(itemKind); }
// Skills have a row for each level and class, and this gives just the first of them; use the group
// below when level or class matters.
const Skill_InfoTable* GetSkillInfoSkillID(uint32_t skillID) { return First<&Skill_InfoTable::SkillID>(skillID); }
Rows<Skill_InfoTable> GetSkillInfoByskillID(uint32_t skillID) { return Group<&Skill_InfoTable::SkillID>(skillID); }
Rows<Skill_InfoTable> GetSkillInfoBySkillIdNSkillLevel(uint32_t skillId, uint32_t skillLevel) {
    return Group<&Skill_InfoTable::SkillID, &Skill_InfoTable::SkillLevel>(skillId, skillLevel);
}
const Skill_InfoTable* GetSkillInfoBySkillIdNSkillLevelNClassType(uint32_t skillId, uint32_t skillLevel,
                                                                  Number classType) {
    // Rows that leave SkillID at 0 would otherwise pass for the levels of a skill.
    if (!skillId) return nullptr;
    auto rows = GetSkillInfoBySkillIdNSkillLevel(skillId, skillLevel);
    // One shared bit is enough, and the first such row wins. With masks 4 and 2 on a level, class
    // 2 gets the second row, while class 8 matches neither and falls through to the first.
    for (auto row : rows)
        if (row->UseConditionClass & classType) return row;
    return rows.First();
}
Rows<Skill_InfoTable> GetSkillInfoBySkillListView(Number viewType) {
    return Group<&Skill_InfoTable::SkillListView>(viewType);
}
// A row has one mask, so it can't be added twice. The result is ordered mask by mask and not as
// the table is: all rows of one mask stand together. Without matchingClassType, a classType of 0
// shares no bit with anything and gives an empty list.
std::vector<const Skill_InfoTable*> GetSkillInfoByClassType(Number classType, bool matchingClassType) {
    std::vector<const Skill_InfoTable*> skills;
    auto take = [&](uint32_t classes) {
        for (auto row : Group<&Skill_InfoTable::UseConditionClass>(classes)) skills.push_back(row);
    };
    if (matchingClassType)
        take(classType);
    else
        for (uint32_t classes : Values<&Skill_InfoTable::UseConditionClass>())
            if (classes & classType) take(classes);
    return skills;
}
Rows<Skill_InfoTable> GetSkillInfoByIsRewardOnOff(bool isRewardOnOff) {
    return Group<&Skill_InfoTable::ClassTypeChangeRewardOnOff>(isRewardOnOff);
}
Rows<Skill_InfoTable> GetSkillInfoList() { return All<Skill_InfoTable>(); }
bool PossibleSkillIgnoreBehaviorRestrictionsCondition(uint32_t useSkillTid, Number targetSkillType) {
    auto skill = GetSkillInfoByTid(useSkillTid);
    // A 0 at the head of the list switches the whole list off: "3;5" allows type 5, "0;5" does
    // not. The flag alone allows nothing, since an empty list has no such first entry.
    return skill && skill->IgnoreBehaviorRestrictions && skill->IgnoreBehaviorRestrictionsCond.Get(0) &&
           skill->IgnoreBehaviorRestrictionsCond.Contains(targetSkillType);
}

const Skill_EnchantTable* GetSkillEnchantBySkillIDNLevel(uint32_t skillID, uint32_t skillLevel) {
    // One row shared by all misses, static so that the pointer stays good after the return.
    // Callers can tell it from a real row by its TID of 0.
    static const Skill_EnchantTable none;
    auto row = First<&Skill_EnchantTable::SkillID, &Skill_EnchantTable::SkillLevel>(skillID, skillLevel);
    return row ? row : &none;
}
Rows<Skill_EnchantTable> GetSkillEnchantBySkillID(uint32_t skillID) {
    return Group<&Skill_EnchantTable::SkillID>(skillID);
}

const Skill_AbilityTable* GetSkillAbilityByTid(uint32_t tid) { return Find<Skill_AbilityTable>(tid); }
const Skill_AbilityTable* GetSkillAbilityBySkillID(uint32_t skillID) {
    return First<&Skill_AbilityTable::SkillID>(skillID);
}
Rows<Skill_AbilityTable> GetSkillAbilityBySkillIDList(uint32_t skillID) {
    return Group<&Skill_AbilityTable::SkillID>(skillID);
}
Rows<Skill_AbilityTable> GetAbilityGroupListByGroupId(uint32_t abilityGroup) {
    return Group<&Skill_AbilityTable::AbilityGroup>(abilityGroup);
}
// Gives the first ability of that type in the group; others of the same type are reached through
// the whole group above.
const Skill_AbilityTable* GetSkillAbilityByAbilityGroupList(uint32_t abilityGroup, Number type) {
    return First<&Skill_AbilityTable::AbilityGroup, &Skill_AbilityTable::AbilityType>(abilityGroup, type);
}
Rows<Skill_AbilityTable> GetSkillAbilityList() { return All<Skill_AbilityTable>(); }
const Skill_AbilityOptionTable* GetSkillAbilityOptionByTid(uint32_t tid) { return Find<Skill_AbilityOptionTable>(tid); }
const Skill_ActiveConditionTable* GetSkillActivityConditionInfoByTid(uint32_t tid) {
    return Find<Skill_ActiveConditionTable>(tid);
}
const Skill_RangeTable* GetSkillRangeByTid(uint32_t tid) { return Find<Skill_RangeTable>(tid); }
const Skill_EffectFXTable* GetSkillEffectFXByTid(uint32_t tid) { return Find<Skill_EffectFXTable>(tid); }

const Skill_AniFXTable* GetSkillAniFXListTid(uint32_t tid) { return Find<Skill_AniFXTable>(tid); }
const Skill_AniFXTable* GetSkillAniFXListGroup(uint32_t group) { return First<&Skill_AniFXTable::AniFxGroup>(group); }
const Skill_AniFXTable* GetSkillAniFXList(uint32_t group, Number weaponKind, Number genderType) {
    return First<&Skill_AniFXTable::AniFxGroup, &Skill_AniFXTable::WeaponeItemKind, &Skill_AniFXTable::GenderType>(
        group, weaponKind, genderType);
}
// Takes the first match and leaves no rows out, unlike the monster lookup below, so the two can
// answer differently for the same prefab and group.
const Skill_AniFXTable* GetSkillAniFXByUsePrefabsAndGroup(std::string_view usePrefab, uint32_t group) {
    return First<&Skill_AniFXTable::UsePrefabs, &Skill_AniFXTable::AniFxGroup>(usePrefab, group);
}
const Skill_AniFXTable* GetSkillAniFXListByMonsterInfo(std::string_view modelName, uint32_t aniFxGroup,
                                                       Number monsterAtkType) {
    auto rows = ofMonsters(modelName, aniFxGroup, monsterAtkType);
    // The check for empty has to come first, as size() - 1 would wrap around on an empty group.
    return rows.empty() ? nullptr : rows[rows.size() - 1];  // here the last one counts
}
Rows<Skill_AniFXTable> GetSkillAniFXList() { return All<Skill_AniFXTable>(); }
// An EventTime of 0.5 in a TotalTime of 2 gives 0.25. An animation without a timed row gives 0,
// which looks the same as an event right at the start.
float GetActionAttributeNormalizeAnimTimeByAniFXTid(uint32_t aniFxTid) {
    auto row = timed.First(aniFxTid);
    return row ? row->EventTime / row->TotalTime : 0;
}

const Skill_TraitTable* GetSkillTraitByTid(uint32_t tid) { return Find<Skill_TraitTable>(tid); }
// First settles on one mask of the class group, then returns its rows split by TraitGroup. Rows of
// other masks are not merged in, even when they share the class too.
std::vector<Rows<Skill_TraitTable>> GetSkillTraitLowDataDic(uint32_t classGroup, Number classType) {
    using Row = Skill_TraitTable;
    // Kept in a variable because found points into it until the end.
    const auto classes = Distinct<&Row::ConditionClass>(Group<&Row::ClassGroup>(classGroup));
    // An exact mask goes before one that merely shares a bit. With masks 3 and 2, class 2 gets
    // mask 2 although 3 stands first and has that bit as well, and class 1 gets 3.
    auto found = std::find(classes.begin(), classes.end(), uint32_t(classType));
    if (found == classes.end())
        found = std::find_if(classes.begin(), classes.end(), [&](uint32_t each) { return each & classType; });
    std::vector<Rows<Row>> view;
    if (found == classes.end()) return view;
    for (uint32_t traitGroup :
         Distinct<&Row::TraitGroup>(Group<&Row::ClassGroup, &Row::ConditionClass>(classGroup, *found)))
        view.push_back(Group<&Row::ClassGroup, &Row::ConditionClass, &Row::TraitGroup>(classGroup, *found, traitGroup));
    return view;
}
Rows<Skill_TraitTable> GetSkillTraitShareGroupListByTid(uint32_t tid) {
    auto trait = GetSkillTraitByTid(tid);
    // A TraitShareGroup of 0 means that nothing is shared. Without this check, all such traits
    // would come back as one big group.
    if (!trait || !trait->TraitShareGroup) return {};
    return Group<&Skill_TraitTable::TraitShareGroup>(trait->TraitShareGroup);
}

}  // namespace GameCoreGroupLowData
