#pragma once
#include "platform/scene/Component.h"

// Shows the volumes of the current level as lines: sections green, distributions blue, spawns yellow, teleports violet.
class QVLevelVolumeGizmo final : public platform::Component {
    void OnFrame() override;
};
