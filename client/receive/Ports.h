#pragma once
#include <cstdint>

#include "platform/base/Port.h"

// What answers ask of those who stand above them, each under the name that it has there.
namespace ports {

using platform::Port;

// In automatic play all targets of the main player go, otherwise the one it attacks.
inline Port<void()> ReleaseAttackTarget{"ReleaseAttackTarget"};

// ---- the lobby
inline Port<void()> ForgetSettingsOwner{"ForgetSettingsOwner"};
inline Port<void(uint64_t cuid)> StartWithNewCharacter{"StartWithNewCharacter"};  // the name's panel closes

// ---- entering the world
inline Port<void()> LeaveStageView{"LeaveStageView"};  // not loaded any more; the minimap closes
inline Port<void()> EndSummonShow{"EndSummonShow"};
inline Port<void()> CheckTimeDungeon{"CheckTimeDungeon"};

}  // namespace ports
