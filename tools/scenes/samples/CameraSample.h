#pragma once
#include "world/camera/CameraView.h"

// A camera with several views, which shakes after three seconds, for three.
class CameraViewAgent_Sample final : public platform::Component {
public:
    enum class ExtraViewType : int32_t { Type_FollowView, Type_OrbitView, Type_BirdView, Type_FreeView, Count };
    enum class ExtraFilterType : int32_t { Type_Shake };

    void NextView();
    std::string_view ViewName() const;
    bool IsShaking() const { return isShaking; }

private:
    void WakeUp() override;
    void OnStart() override;
    platform::Routine Shake();

    platform::Ref<QVCameraViewAgent> agent;
    ExtraViewType view{};
    bool isShaking = false;
};
