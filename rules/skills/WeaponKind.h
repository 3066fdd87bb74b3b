#pragma once
#include <cstdint>

namespace SkillLogic {
// Of the weapon in the current preset: 0 for empty hands, all bits set for one that the tables don't know.
uint32_t CurrentWeaponKind();
}  // namespace SkillLogic
