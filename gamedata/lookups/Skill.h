#pragma once
#include <string_view>
#include <vector>

#include "gamedata/lookups/Lookup.h"

struct Skill_AbilityOptionTable;
struct Skill_AbilityTable;
struct Skill_ActiveConditionTable;
struct Skill_AniFXTable;
struct Skill_EffectFXTable;
struct Skill_EnchantTable;
struct Skill_InfoTable;
struct Skill_RangeTable;
struct Skill_TraitTable;

// A class here is a bit, and a skill is for a set of them.
namespace GameCoreGroupLowData {

const Skill_InfoTable* GetSkillInfoByTid(uint32_t tid);
// By the first kind of equipment that the skill needs.
const Skill_InfoTable* GetSkillInfoByItemKind(gamedata::Number itemKind);
const Skill_InfoTable* GetSkillInfoSkillID(uint32_t skillID);
Rows<Skill_InfoTable> GetSkillInfoByskillID(uint32_t skillID);
Rows<Skill_InfoTable> GetSkillInfoBySkillIdNSkillLevel(uint32_t skillId, uint32_t skillLevel);
// The row for that class; the first of that level when there is none for it.
const Skill_InfoTable* GetSkillInfoBySkillIdNSkillLevelNClassType(uint32_t skillId, uint32_t skillLevel,
                                                                  gamedata::Number classType);
Rows<Skill_InfoTable> GetSkillInfoBySkillListView(gamedata::Number viewType);
// matchingClassType: only what is for exactly this set; otherwise all that shares a class with it.
std::vector<const Skill_InfoTable*> GetSkillInfoByClassType(gamedata::Number classType, bool matchingClassType);
Rows<Skill_InfoTable> GetSkillInfoByIsRewardOnOff(bool isRewardOnOff);
Rows<Skill_InfoTable> GetSkillInfoList();
// Whether a skill may be used while the other kind of skill holds its user.
bool PossibleSkillIgnoreBehaviorRestrictionsCondition(uint32_t useSkillTid, gamedata::Number targetSkillType);

// Never null: a level without a row has one of zeros.
const Skill_EnchantTable* GetSkillEnchantBySkillIDNLevel(uint32_t skillID, uint32_t skillLevel);
Rows<Skill_EnchantTable> GetSkillEnchantBySkillID(uint32_t skillID);

const Skill_AbilityTable* GetSkillAbilityByTid(uint32_t tid);
const Skill_AbilityTable* GetSkillAbilityBySkillID(uint32_t skillID);
Rows<Skill_AbilityTable> GetSkillAbilityBySkillIDList(uint32_t skillID);
Rows<Skill_AbilityTable> GetAbilityGroupListByGroupId(uint32_t abilityGroup);
const Skill_AbilityTable* GetSkillAbilityByAbilityGroupList(uint32_t abilityGroup, gamedata::Number type);
Rows<Skill_AbilityTable> GetSkillAbilityList();
const Skill_AbilityOptionTable* GetSkillAbilityOptionByTid(uint32_t tid);
const Skill_ActiveConditionTable* GetSkillActivityConditionInfoByTid(uint32_t tid);
const Skill_RangeTable* GetSkillRangeByTid(uint32_t tid);
const Skill_EffectFXTable* GetSkillEffectFXByTid(uint32_t tid);

const Skill_AniFXTable* GetSkillAniFXListTid(uint32_t tid);
const Skill_AniFXTable* GetSkillAniFXListGroup(uint32_t group);
const Skill_AniFXTable* GetSkillAniFXList(uint32_t group, gamedata::Number weaponKind, gamedata::Number genderType);
const Skill_AniFXTable* GetSkillAniFXByUsePrefabsAndGroup(std::string_view usePrefab, uint32_t group);
const Skill_AniFXTable* GetSkillAniFXListByMonsterInfo(std::string_view modelName, uint32_t aniFxGroup,
                                                       gamedata::Number monsterAtkType);
Rows<Skill_AniFXTable> GetSkillAniFXList();
// When in an animation its event happens, from 0 to 1.
float GetActionAttributeNormalizeAnimTimeByAniFXTid(uint32_t aniFxTid);

const Skill_TraitTable* GetSkillTraitByTid(uint32_t tid);
// The rows of the trait view that a class of that group sees, each with its traits.
std::vector<Rows<Skill_TraitTable>> GetSkillTraitLowDataDic(uint32_t classGroup, gamedata::Number classType);
// The traits that share their points with this one, itself among them.
Rows<Skill_TraitTable> GetSkillTraitShareGroupListByTid(uint32_t tid);

}  // namespace GameCoreGroupLowData
