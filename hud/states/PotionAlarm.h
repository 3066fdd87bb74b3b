#pragma once
#include "hud/panel/HudPart.h"

// Looks every ten seconds whether the potion that is drunk by itself runs low.
class PotionAlarm : public HudPart {
public:
    using HudPart::HudPart;
    void Refresh(HUDType type) override;
    void Stop() override;
    static void Check();
};
