#pragma once
#include <vector>

#include "core/ServerNow.h"
#include "platform/base/Port.h"
#include "platform/time/DateTime.h"

namespace ports {
// The skills that the player lets the game use no more often than so.
struct SkillTimer {
    uint32_t skill = 0;
    platform::TimeSpan pause;
};
inline platform::Port<std::vector<SkillTimer>()> SkillTimers{"SkillTimers"};
}  // namespace ports
