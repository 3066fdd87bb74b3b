#pragma once
#include "world/camera/CameraKinds.h"
#include "world/effects/TransparentShaderHelper.h"

// The field's view: it follows from one of three distances, and sees through what stands in between.
class InGameCameraFollowView : public QVCameraFollowView {
public:
    InGameCameraFollowView();
    void SetCameraDistancePreset(int index);
    int GetMaxCnt() const { return int(offsetLocPreset.size()); }

private:
    void OnUpdate() override;
    void CheckOverlapObject(platform::Vector3 target);

    std::vector<platform::Vector3> offsetLocPreset;
    std::vector<float> cameraDistancePreset;
    platform::Vector3 fixedDistance;  // from the target, on its way to where it belongs
    platform::Vector3 prevCamPosition;
    double looksAgain = 0;
    TransparentShaderHelper transparentShaderHelper;
};
