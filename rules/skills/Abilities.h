#pragma once
#include <string>
#include <vector>

#include "client/model/character/Buffs.h"
#include "gamedata/lookups/Lookup.h"
#include "rules/items/StatSheet.h"

struct Skill_AbilityOptionTable;

// What skills do, and which effects work on a unit. Without a unit the main player's are meant.
namespace SkillTableHelper {

// ---- a skill's first ability, which for most is a set of stat options
std::vector<uint32_t> GetSkillAbilityValueBySkillInfoTID(uint32_t skillTid);
std::vector<uint32_t> OptionsOfAllAbilities(uint32_t skillTid);  // what a reward gives
std::vector<const Skill_AbilityOptionTable*> GetAbilityOptionTableList(const std::vector<uint32_t>& optionTids);
std::string GetOptionsString(const std::vector<const Skill_AbilityOptionTable*>& options);  // "Strength 3 / Speed 2%"
std::string GetCollectionRewardSkillAbilityString(uint32_t skillTid);  // of a skill's first ability

// ---- effects
using BuffList = std::vector<std::shared_ptr<BuffData>>;
BuffList GetAbilityAffectsList();
BuffList GetAbilityAffectsListByAbilityKind(gamedata::Number abilityKind);
BuffList GetAbilityListBySkillKind(gamedata::Number skillKind);
BuffList GetDebuffList();
std::vector<EquipStatPair> GetBuffStatsBySkillKind(gamedata::Number skillKind);

// Several of one ability group count once.
int BuffSkillCount();
int BuffSkillCount(const Buffs& ofUnit);
int DeBuffSkillCount();
int DeBuffSkillCount(const Buffs& ofUnit);
bool HasBuffData();  // something for the HUD's badge

}  // namespace SkillTableHelper

namespace StringHelper {
std::string GetSkillAbilityValueDescText(const std::vector<uint32_t>& optionTids);  // a line for each, the amount gold
}
