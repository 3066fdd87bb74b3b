#pragma once
#include "hud/panel/HudPart.h"
#include "ui/kit/Icon.h"
#include "ui/kit/UICommonPreset.h"

// The presets of the kind that the player keeps at hand, and the way to its window.
class UIHudPreset : public HudPart {
public:
    using HudPart::HudPart;

    ui::Button presetListBtn{this, "presetListBtn"};
    ui::Text presetTypeLocaleText{this, "presetTypeLocaleText"};
    ui::Button presetOpenBtn{this, "presetOpenBtn"};
    UICommonPreset commonPreset{this, "commonPreset"};
    ui::Button presetLockObj{this, "presetLockObj"};
    ui::Text presetLockText{this, "presetLockText"};

    void Wire() override;
    void Refresh(HUDType type) override;

private:
    void Open();
};
