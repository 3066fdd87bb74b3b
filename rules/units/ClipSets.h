#pragma once
#include "platform/scene/Routine.h"
#include "startup/content/GameCoreGroupAssetBundle.h"

namespace platform {
class ModelView;
}

// Movements that a model doesn't bring along, by the weapon or the place where it is seen. The table ModelAnimation
// names those of each set.
namespace ClipSets {

// Lends the set to the body, in place of the one before. With `plays` it shows the set's first movement, then stands.
void Change(platform::Object& body, UnitAnimationClipType set, bool plays);
UnitAnimationClipType OfWeapon(uint32_t weaponItemTid);
// Greets once as one does with that weapon, then stands at ease with it. The set ClassChange has to be lent.
platform::Routine Greet(platform::Ref<platform::ModelView> body, uint32_t weaponItemTid);

}  // namespace ClipSets
