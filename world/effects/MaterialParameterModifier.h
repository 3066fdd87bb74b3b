#pragma once
#include "platform/math/Color.h"

namespace platform {
class Object;
}

// What the models on and below an object go through for a moment: melting away in death, light along the outline of who
// was hit.
namespace MaterialParameterModifier {

void ActiveDissolve(platform::Object* unit, platform::Color edge, bool on);
void ApplyDissolveStrength(platform::Object* unit, float strength);  // 1: nothing left
void ActiveRimLighting(platform::Object* unit, bool on);
void ApplyRimIntensity(platform::Object* unit, platform::Color color, float power);  // 1: as bright as it gets

}  // namespace MaterialParameterModifier
