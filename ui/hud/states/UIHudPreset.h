#pragma once
#include "ui/framework/kit/Icon.h"
#include "ui/hud/panel/HudPart.h"

// Which kind of preset the HUD changes, and the way to its window.
class UIHudPreset : public HudPart {
public:
    using HudPart::HudPart;

    ui::Button presetListBtn{this, "presetListBtn"};
    ui::Text presetTypeLocaleText{this, "presetTypeLocaleText"};
    ui::Button presetOpenBtn{this, "presetOpenBtn"};
    ui::Icon presetLockObj{this, "presetLockObj"};
    ui::Text presetLockText{this, "presetLockText"};

    void Wire() override;
    void Refresh(HUDType type) override;

private:
    void Open();
};
