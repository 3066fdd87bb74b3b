#pragma once
#include "platform/math/Vector.h"
#include "platform/scene/Routine.h"

namespace UITeleportHelper {

// The player leaves from there. What the server says of the world meanwhile waits for the end of it.
platform::Routine TeleportEffectUpdate(platform::Vector3 from);

}  // namespace UITeleportHelper
