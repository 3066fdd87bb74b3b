#include "rules/skills/SkillChecks.h"

#include "gamedata/lookups/Skill.h"

namespace SkillLogic {

Refusal TryUseSkill(uint32_t, uint64_t&, bool, bool) { return {}; }
Refusal TryRegistSkill(uint32_t) { return Refusal::Silent(); }
bool SkillUseDistance(uint32_t, uint64_t) { return true; }

const Skill_InfoTable* GetSkillInfoBySkillIDNLevel(uint32_t skillId, uint32_t level) {
    return GameCoreGroupLowData::GetSkillInfoBySkillIdNSkillLevelNClassType(skillId, level, 0);
}
const Skill_InfoTable* GetActiveSkillInfoBySkillIDNLevel(uint32_t skillId, uint32_t level) {
    return GetSkillInfoBySkillIDNLevel(skillId, level);
}
bool CheckActiveConditionByActiveConditionTid(uint32_t, std::vector<uint32_t>*) { return true; }

bool IsBuffSkill(uint32_t) { return false; }
bool IsBuffToggleSkill(uint32_t) { return false; }
bool IsPolymorphPetSkillBySkillTid(uint32_t) { return false; }

bool EquipSoulSkillBySkillTid(uint32_t) { return false; }
std::vector<uint32_t> GetEquipSoulSkillList() { return {}; }
std::vector<uint32_t> GetPolymorphEquipSoulSkillList() { return {}; }
std::vector<uint32_t> GetPetEquipSoulSkillList() { return {}; }
std::vector<uint32_t> GetPolymorphSoulSkillListByTidNStarGrade(uint32_t, uint32_t) { return {}; }
std::vector<uint32_t> GetPetSoulSkillListByTidNStarGrade(uint32_t, uint32_t) { return {}; }

uint32_t GetSkillCombatPowerBySkillTID(uint32_t) { return 0; }
uint32_t GetSkillCombatPowerBySkillIDNLevelNClassType(uint32_t, uint32_t, gamedata::Number) { return 0; }

}  // namespace SkillLogic
