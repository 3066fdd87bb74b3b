/*
 * Finds ground to stand on, and keeps the list of units that wait to be shown.
 */
#include "world/stage/InGameHelper.h"

#include "platform/nav/NavMesh.h"
#include "world/models/UnitModelCtrl.h"
#include "world/units/UnitBase.h"

using namespace platform;

std::optional<Vector3> InGameHelper::GetNearNavMesh(Vector3 place) {
    constexpr float kReach = 100;
    const auto& mesh = NavMesh::Main();
    // Nearest writes the point it finds over the argument.
    if (mesh && mesh->Nearest(place, kReach, place)) return place;
    return std::nullopt;
}

static std::vector<Ref<UnitBase>> hidden;

void InGameHelper::HideUntilStart(UnitBase& unit) { hidden.push_back(&unit); }
void InGameHelper::ShowHiddenUnits() {
    // The list is emptied before the first unit is shown, and an empty Ref is passed over.
    for (const Ref<UnitBase>& unit : std::exchange(hidden, {}))
        if (unit && unit->GetUnitModelCtrl()) unit->GetUnitModelCtrl()->ModelShow(true);
}
