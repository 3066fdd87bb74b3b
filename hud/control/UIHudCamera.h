#pragma once
#include "hud/panel/HudPart.h"
#include "ui/kit/ControlKeySet.h"

// How far the camera stands: three distances in turn, remembered for each character.
class UIHudCamera : public HudPart {
public:
    using HudPart::HudPart;

    ui::Button cameraPresetBtn{this, "cameraPresetBtn"};
    ui::Text cameraNumberText{this, "cameraNumberText"};
    ControlKeySet cameraKey{cameraPresetBtn, eControlKeySet::panel_camera};

    void Wire() override;
    void Refresh(HUDType type) override;  // as it was left
    void SetCameraPresetData(int index);
    int cameraPresetIndex = 1;
};
