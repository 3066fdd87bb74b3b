/*
 * Declares the strip with its two updaters, one for level and experience, the other for alignment;
 * each can be called without the other.
 */
#pragma once
#include "hud/panel/HudPart.h"
#include "ui/kit/Icon.h"

// Level, experience and alignment.
class UIHUDLevelInfo : public HudPart {
public:
    using HudPart::HudPart;

    ui::Text lvText{this, "lvText"}, expText{this, "expText"};
    ui::Icon tendencyIcon{this, "tendencyIcon"};
    ui::Text amountText{this, "amountText"};
    ui::Gauge expGage{this, "expGage"};

    void Wire() override;
    void Refresh(HUDType type) override;
    void UIUpdataCharExp();
    void UIUpdataCharTendency();
};
