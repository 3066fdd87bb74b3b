#pragma once
#include "platform/render/Views.h"
#include "platform/scene/Object.h"

// Keeps its object turned towards another, such as the camera.
class QVLookAtTarget : public platform::Component {
public:
    bool allowAxis_X = true, allowAxis_Y = true;  // up and down, sideways
    bool awakeMainCamera = false;                 // looks at the camera, if nothing else is given
    platform::Ref<platform::Object> lookAtTarget;

private:
    void WakeUp() override {
        const auto* camera = awakeMainCamera && !lookAtTarget ? platform::CameraView::Main() : nullptr;
        if (camera) lookAtTarget = camera->Owner();
    }
    void OnFrame() override {
        if (!lookAtTarget) return;
        const platform::Vector3 own = Owner()->Position(), to = lookAtTarget->Position();
        const platform::Vector3 way{allowAxis_Y ? to.x - own.x : 0, allowAxis_X ? to.y - own.y : 0, to.z - own.z};
        if (way.SquareLength() > 0) Owner()->SetRotation(platform::Quaternion::LookRotation(way.Normalized()));
    }
};
