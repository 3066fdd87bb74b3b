/*
 * Asks every 0.2 seconds whether a camera shows the owner and flips the flag on a change; while
 * paused or disabled, the flag keeps its last value.
 */
#include "world/models/ModelCameraViewCheck.h"

#include "platform/base/Log.h"
#include "platform/render/Views.h"
#include "platform/scene/Object.h"

void ModelCameraViewCheck::OnEnable() {
    Every(0.2, "Look", [this] {
        if (isPause || platform::CameraView::AnyShows(*Owner()) == isCameraVisible) return;
        isCameraVisible = !isCameraVisible;
        const platform::Object* unit = Owner()->Parent();
        platform::Log::Debug("Units", "{} {} view", unit ? unit->Name() : "", isCameraVisible ? "comes into" : "leaves");
    });
}
void ModelCameraViewCheck::OnDisable() { StopRoutine("Look"); }
