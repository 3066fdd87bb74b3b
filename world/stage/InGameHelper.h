#pragma once
#include <optional>
#include <vector>

#include "platform/math/Vector.h"

class UnitBase;

namespace InGameHelper {

inline bool isMyLoaded = false;  // the server knows that the stage is loaded here

// Where one can stand, near a place that the server names.
std::optional<platform::Vector3> GetNearNavMesh(platform::Vector3 place);

// Players whose bodies came before the stage: its start shows them all at once.
void HideUntilStart(UnitBase& unit);
void ShowHiddenUnits();

}  // namespace InGameHelper
