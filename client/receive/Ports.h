#pragma once
#include "platform/base/Port.h"

namespace ports {

inline platform::Port<bool()> IsPVPMode{"NetData::isPVPMode"};
// In automatic play all targets of the main player go, otherwise the one it attacks.
inline platform::Port<void()> ReleaseAttackTarget{"UnitBase::SetAttackTarget"};

}  // namespace ports
