/*
 * Picks the table row of a skill that holds for the player at this moment, and lists the skills
 * that equipped souls lend. The choice depends on class, worn weapon and running buffs, which are
 * read anew at each call, so a row found earlier may no longer be the right one after a change of
 * gear or buffs. The soul lists are built from the main slots through the star grade tables and
 * hold skill TIDs, not skill ids.
 */
#include <algorithm>

#include "client/model/character/Buffs.h"
#include "client/model/character/CharInfo.h"
#include "client/model/creatures/Souls.h"
#include "client/model/items/Gear.h"
#include "client/model/presets/Presets.h"
#include "gamedata/lookups/Item.h"
#include "gamedata/lookups/Pet.h"
#include "gamedata/lookups/Polymorph.h"
#include "gamedata/lookups/Skill.h"
#include "gamedata/rows/Item_InfoTable.h"
#include "gamedata/rows/Pet_StarGradeTable.h"
#include "gamedata/rows/Polymorph_StarGradeTable.h"
#include "gamedata/rows/Skill_AbilityTable.h"
#include "gamedata/rows/Skill_ActiveConditionTable.h"
#include "gamedata/rows/Skill_InfoTable.h"
#include "rules/TableCodes.h"
#include "rules/skills/SkillChecks.h"
#include "rules/skills/WeaponKind.h"

using namespace GameCoreGroupLowData;
using projectvosk_enum::eEquipSlotType;
using projectvosk_enum::eItemKind;
using projectvosk_enum::eSoulSlotType;

namespace SkillLogic {

namespace {

// Without a buff list the player counts as having none.
bool HasBuff(uint32_t abilityTid) {
    const Buffs* buffs = ports::MainPlayerBuffs();
    return buffs && buffs->Contains(abilityTid);
}

// 0 marks an empty cell and is no skill.
void AddNew(std::vector<uint32_t>& skills, uint32_t skill) {
    if (skill && std::ranges::find(skills, skill) == skills.end()) skills.push_back(skill);
}

// The skills of all souls of one kind in main slots, each once.
template <class Owned, class SkillsOf>
std::vector<uint32_t> SoulSkills(eSoulSlotType type, Owned owned, SkillsOf skillsOf) {
    std::vector<uint32_t> skills;
    for (const auto& slot : NetData::GetEquipMainSoulInfos())
        if (const auto* soul = slot->soul_slot_type == type ? owned(slot->equiped_gsn) : nullptr)
            for (const uint32_t skill : skillsOf(soul->Tid, soul->Grade)) AddNew(skills, skill);
    return skills;
}

}  // namespace

// An empty weapon slot gives ItemKind_None. A worn weapon without a known row gives -1 instead, so
// that it isn't taken for bare hands.
eItemKind CurrentWeaponKind() {
    const NetData::PresetData* worn = NetData::GetCurrentPresetBySlotType(eEquipSlotType::EquipSlotType_Weapon);
    if (!worn || !worn->Gsn) return eItemKind::ItemKind_None;
    const NetData::EquipmentData* weapon = NetData::GetEquipmentInfo(worn->Gsn);
    const Item_InfoTable* row = GetItemInfoByTid(weapon ? uint32_t(weapon->Tid) : 0);
    return row ? row->ItemKind : eItemKind(-1);
}

// The first row in table order that fits class and weapon wins. The weapon counts only if the
// class asks for it, and a row that lists ItemKind_None takes any.
const Skill_InfoTable* GetSkillInfoBySkillIDNLevel(uint32_t skillId, uint32_t level) {
    const uint32_t myClass = NetData::GetMyClassType();
    const bool asksWeapon = NetData::IsClassMatchWeaponKind();
    const eItemKind weapon = asksWeapon ? CurrentWeaponKind() : eItemKind::ItemKind_None;
    for (const Skill_InfoTable* row : GetSkillInfoBySkillIdNSkillLevel(skillId, level))
        if (row->UseConditionClass & myClass && row->SkillKind == uint32_t(eSkillKind::pcOnly) &&
            (!asksWeapon || row->NeedEquipItemKind.Contains(eItemKind::ItemKind_None) ||
             row->NeedEquipItemKind.Contains(weapon)))
            return row;
    // Without a fitting row the weapon is ignored, so that a skill can still be shown while the
    // wrong one is worn.
    return GetSkillInfoBySkillIdNSkillLevelNClassType(skillId, level, myClass);
}

// Rows are tried in table order, and one without a condition fits at once, so it hides the rows
// after it. Class and weapon are not looked at here.
const Skill_InfoTable* GetActiveSkillInfoBySkillIDNLevel(uint32_t skillId, uint32_t level) {
    for (const Skill_InfoTable* row : GetSkillInfoBySkillIdNSkillLevel(skillId, level))
        if (!row->ActivityCondition.Get(0) || CheckActiveConditionByActiveConditionTid(row->ActivityCondition[0]))
            return row;
    return nullptr;
}

// All listed abilities must agree: none of them active for type 1, each of them active for type 2.
// An unknown condition fails, while a type other than these two passes.
bool CheckActiveConditionByActiveConditionTid(uint32_t conditionTid, std::vector<uint32_t>* abilityTids) {
    enum { NotHaveBuff = 1, HaveBuff = 2 };
    // Cleared first, so the caller never sees abilities of an earlier call. After a failure the
    // list ends with the ability that decided it.
    if (abilityTids) abilityTids->clear();
    const Skill_ActiveConditionTable* condition = GetSkillActivityConditionInfoByTid(conditionTid);
    if (!condition) return false;
    const uint32_t type = condition->ActiveConditionType;
    if (type != NotHaveBuff && type != HaveBuff) return true;
    for (const uint32_t ability : condition->ActiveConditionValue) {
        if (abilityTids) abilityTids->push_back(ability);
        // For type 1 the right side is false, so an active buff differs from it and fails the
        // condition; for type 2 a missing one does.
        if (HasBuff(ability) != (type == HaveBuff)) return false;
    }
    return true;
}

bool IsBuffSkill(uint32_t skillTid) {
    const Skill_InfoTable* skill = GetSkillInfoByTid(skillTid);
    return skill && skill->SkillAttribute == 2;
}
bool IsPolymorphPetSkillBySkillTid(uint32_t skillTid) {
    const Skill_InfoTable* skill = GetSkillInfoByTid(skillTid);
    return skill && (skill->SkillListTab == 4 || skill->SkillListTab == 5);
}
// On means that a running toggle buff was made by this very skill, and that the skill found
// through the buff's ability group belongs to the same toggle group.
bool IsBuffToggleSkill(uint32_t skillTid) {
    const Skill_InfoTable* skill = GetSkillInfoByTid(skillTid);
    const Skill_AbilityTable* ability = skill ? GetSkillAbilityByTid(skill->CallAbility.Get(0)) : nullptr;
    const Buffs* buffs = ports::MainPlayerBuffs();
    // A missing skill leaves ability null, so this also guards the use of skill further down.
    if (!ability || ability->AbilityType != projectvosk_enum::eSkillAbilityType::Toggle || !buffs) return false;
    for (const auto& [tid, buff] : *buffs) {
        if (!buff->IsToggleSkill || !buff->m_Skill_InfoTable || buff->m_Skill_InfoTable->TID != skillTid) continue;
        const auto* made = buff->m_Skill_AbilityTable;
        const Skill_InfoTable* running = made ? GetSkillInfoSkillID(made->AbilityGroup) : nullptr;
        // The first buff made by this skill decides; later ones are not looked at.
        return running && running->ToggleSkillGroup == skill->ToggleSkillGroup;
    }
    return false;
}

// Builds the whole list at each call, so a loop over many skills does better to fetch the list
// once.
bool EquipSoulSkillBySkillTid(uint32_t skillTid) {
    const std::vector<uint32_t> lent = GetEquipSoulSkillList();
    return std::ranges::find(lent, skillTid) != lent.end();
}
// Polymorph skills come before those of pets. Each part is free of duplicates, but a skill lent by
// both kinds appears twice.
std::vector<uint32_t> GetEquipSoulSkillList() {
    std::vector<uint32_t> skills = GetPolymorphEquipSoulSkillList();
    const std::vector<uint32_t> ofPets = GetPetEquipSoulSkillList();
    skills.insert(skills.end(), ofPets.begin(), ofPets.end());
    return skills;
}
std::vector<uint32_t> GetPolymorphEquipSoulSkillList() {
    return SoulSkills(eSoulSlotType::SoulSlotType_Polymorph, NetData::GetPolymorphData,
                      GetPolymorphSoulSkillListByTidNStarGrade);
}
std::vector<uint32_t> GetPetEquipSoulSkillList() {
    return SoulSkills(eSoulSlotType::SoulSlotType_Pet, NetData::GetPetData, GetPetSoulSkillListByTidNStarGrade);
}
// The cells are taken as TIDs as they are; an unknown tid or grade gives an empty list.
std::vector<uint32_t> GetPolymorphSoulSkillListByTidNStarGrade(uint32_t tid, uint32_t starGrade) {
    std::vector<uint32_t> skills;
    if (const Polymorph_StarGradeTable* row = GetPolymorphStarGradeByPolymorphTidNStarGrade(tid, starGrade))
        for (const uint32_t skill : row->PolymorphQualitySklill) AddNew(skills, skill);
    return skills;
}
// Unlike polymorphs, pets name skill ids, with the levels in a second list at the same index. Each
// pair is looked up with class 0 to get its TID, and pairs without a row are left out.
std::vector<uint32_t> GetPetSoulSkillListByTidNStarGrade(uint32_t tid, uint32_t starGrade) {
    std::vector<uint32_t> skills;
    const Pet_StarGradeTable* row = GetPetStarGradeByPetTidNStarGrade(tid, starGrade);
    for (size_t i = 0; row && i < row->PetQualitySklill.size(); ++i)
        if (const Skill_InfoTable* skill = GetSkillInfoBySkillIdNSkillLevelNClassType(
                row->PetQualitySklill[i], row->PetQualitySklillLevel.Get(i), 0))
            skills.push_back(skill->TID);
    return skills;
}

uint32_t GetSkillCombatPowerBySkillTID(uint32_t skillTid) {
    const Skill_InfoTable* skill = GetSkillInfoByTid(skillTid);
    return skill ? skill->CombatPowerPoint : 0;
}
// Uses the class that is passed in, not the player's, and gives 0 for an unknown skill.
uint32_t GetSkillCombatPowerBySkillIDNLevelNClassType(uint32_t skillId, uint32_t level, gamedata::Number classType) {
    const Skill_InfoTable* skill = GetSkillInfoBySkillIdNSkillLevelNClassType(skillId, level, classType);
    return skill ? skill->CombatPowerPoint : 0;
}

}  // namespace SkillLogic
