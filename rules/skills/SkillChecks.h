#pragma once
#include <cstdint>
#include <vector>

#include "gamedata/lookups/Lookup.h"
#include "rules/Refusal.h"

struct Skill_InfoTable;

// May the player use a skill, or reserve it on its quick slot until that is possible?
namespace SkillLogic {

// The target is the actor that the use is meant for. sayWhy: what the world itself refuses, it tells by itself.
Refusal TryUseSkill(uint32_t skillTid, uint64_t& targetOid, bool isAutoUse, bool sayWhy);
Refusal TryRegistSkill(uint32_t skillTid);
// What is left of the mana is kept for what matters more, as the player chose in the settings.
bool SavesMana(const Skill_InfoTable& skill, uint64_t targetOid);
bool SuitsWeapon(const Skill_InfoTable& skill);                // the one in the current preset
bool SkillUseDistance(uint32_t skillTid, uint64_t targetOid);  // near enough

// ---- the row that holds for this character: by class, weapon, and what works on it
const Skill_InfoTable* GetSkillInfoBySkillIDNLevel(uint32_t skillId, uint32_t level);
const Skill_InfoTable* GetActiveSkillInfoBySkillIDNLevel(uint32_t skillId, uint32_t level);
// The abilities that the condition looked at, too.
bool CheckActiveConditionByActiveConditionTid(uint32_t conditionTid, std::vector<uint32_t>* abilityTids = nullptr);

bool IsBuffSkill(uint32_t skillTid);
bool IsBuffToggleSkill(uint32_t skillTid);  // and it is on
bool IsPolymorphPetSkillBySkillTid(uint32_t skillTid);

// ---- skills that souls lend
bool EquipSoulSkillBySkillTid(uint32_t skillTid);
std::vector<uint32_t> GetEquipSoulSkillList();
std::vector<uint32_t> GetPolymorphEquipSoulSkillList();
std::vector<uint32_t> GetPetEquipSoulSkillList();
std::vector<uint32_t> GetPolymorphSoulSkillListByTidNStarGrade(uint32_t tid, uint32_t starGrade);
std::vector<uint32_t> GetPetSoulSkillListByTidNStarGrade(uint32_t tid, uint32_t starGrade);

uint32_t GetSkillCombatPowerBySkillTID(uint32_t skillTid);
uint32_t GetSkillCombatPowerBySkillIDNLevelNClassType(uint32_t skillId, uint32_t level, gamedata::Number classType);

}  // namespace SkillLogic
