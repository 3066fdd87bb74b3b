#pragma once
#include "platform/scene/Component.h"

// Knows of the body that it is on whether a camera looks at it.
class ModelCameraViewCheck final : public platform::Component {
public:
    bool isCameraVisible = true;

private:
    void OnEnable() override;
    void OnDisable() override;
    void OnPause(bool paused) override { isPause = paused; }
    bool isPause = false;
};
