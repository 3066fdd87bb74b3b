#pragma once
#include <cstdint>
#include <optional>
#include <vector>

#include "rules/items/Price.h"

struct Skill_EnchantTable;

// What raising a skill's level takes. Every stone of the group that the row names will do; they are spent in this
// order.
namespace SkillLogic {

const Skill_EnchantTable* GetEnchantStep(uint32_t skillId, uint32_t level);  // null at the highest level
std::vector<uint32_t> GetEnchantStones(const Skill_EnchantTable& step);
uint64_t CountEnchantStones(const Skill_EnchantTable& step);  // what the player has of all of them

uint32_t GetEnchantStoneToShow(const Skill_EnchantTable& step);  // one that the player has, if any; 0 without stones

// The item that is wanting, stones before money.
std::optional<Cost> FirstMissingForEnchant(const Skill_EnchantTable& step);

}  // namespace SkillLogic
