#pragma once
#include <optional>

#include "core/EventListner.h"
#include "platform/math/Vector.h"

// Builds that take pictures of the world: the camera stands where the keys put it, and all else can be hidden.
namespace PhotoModeMgr {

// Where it wants the field's camera; none while it sleeps, and on stages that aren't for pictures.
std::optional<platform::Placement> PlaceCamera(platform::Vector3 player);

}  // namespace PhotoModeMgr

namespace events {
inline const Event<int32_t> PhotoModeMgrQuickSlotPageClk{"PhotoModeMgrQuickSlotPageClk"};  // turn to this page
}
