#pragma once
#include <cstdint>

namespace SkillLogic {
int64_t GetFreeTraitPoints();  // that the current preset hasn't spent
}
