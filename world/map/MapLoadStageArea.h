#pragma once
#include "platform/math/Vector.h"
#include "world/map/MapLoadGroup.h"

// Tells all who show it in which area the player stands, whenever that changes.
class MapLoadStageArea final : public MapLoadGroup {
public:
    ~MapLoadStageArea() override { End(); }
    void End() override;

private:
    void Start() override;
    platform::Routine Watch();

    platform::RoutineHandle routine;
};
