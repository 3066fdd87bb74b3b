#pragma once
#include "platform/scene/Object.h"

// Keeps its object turned towards another, such as the camera.
class QVLookAtTarget : public platform::Component {
public:
    bool allowAxis_X = true, allowAxis_Y = true;  // up and down, sideways
    platform::Ref<platform::Object> lookAtTarget;

private:
    void OnFrame() override {
        if (!lookAtTarget) return;
        const platform::Vector3 own = Owner()->Position(), to = lookAtTarget->Position();
        const platform::Vector3 way{allowAxis_Y ? to.x - own.x : 0, allowAxis_X ? to.y - own.y : 0, to.z - own.z};
        if (way.SquareLength() > 0) Owner()->SetRotation(platform::Quaternion::LookRotation(way.Normalized()));
    }
};
