#pragma once
#include "platform/base/Port.h"

namespace UILogic {
// Quick mode or the screen that sleeps shows, or the screen is just falling asleep. What would interrupt it waits.
bool IsAsleep();
}  // namespace UILogic

namespace ports {
inline platform::Port<bool()> IsFallingAsleep{"IsFallingAsleep"};
}
