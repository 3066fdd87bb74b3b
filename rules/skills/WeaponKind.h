#pragma once
#include "protocol/enum.h"

namespace SkillLogic {
// Of the weapon in the current preset: 0 for empty hands, all bits set for one that the tables don't know.
projectvosk_enum::eItemKind CurrentWeaponKind();
}  // namespace SkillLogic
