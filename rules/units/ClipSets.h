#pragma once
#include "startup/content/GameCoreGroupAssetBundle.h"

// Movements that a model doesn't bring along, by the weapon or the place where it is seen. The table ModelAnimation
// names those of each set.
namespace ClipSets {

// Lends the set to the body, in place of the one before. With `plays` it shows the set's first movement, then stands.
void Change(platform::Object& body, UnitAnimationClipType set, bool plays);
UnitAnimationClipType OfWeapon(uint32_t weaponItemTid);

}  // namespace ClipSets
