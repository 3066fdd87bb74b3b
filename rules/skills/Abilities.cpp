#include "rules/skills/Abilities.h"

namespace SkillTableHelper {

std::vector<uint32_t> GetSkillAbilityValueBySkillInfoTID(uint32_t) { return {}; }
std::vector<const Skill_AbilityOptionTable*> GetAbilityOptionTableList(const std::vector<uint32_t>&) { return {}; }
std::vector<EquipStatPair> GetSkillStats(uint32_t) { return {}; }
std::string GetCollectionRewardSkillAbilityString(uint32_t) { return {}; }

BuffList GetAbilityAffectsList() { return {}; }
BuffList GetAbilityAffectsListByAbilityKind(gamedata::Number) { return {}; }
BuffList GetAbilityListBySkillKind(gamedata::Number) { return {}; }
BuffList GetDebuffList() { return {}; }
std::vector<EquipStatPair> GetBuffStatsBySkillKind(gamedata::Number) { return {}; }

int BuffSkillCount() { return 0; }
int BuffSkillCount(const Buffs&) { return 0; }
int DeBuffSkillCount() { return 0; }
int DeBuffSkillCount(const Buffs&) { return 0; }
bool HasBuffData() { return false; }

}  // namespace SkillTableHelper
