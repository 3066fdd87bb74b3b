#pragma once
#include "hud/panel/HudPart.h"

// What the server says holds for now.
class UIHudNotice : public HudPart {
public:
    using HudPart::HudPart;

    ui::Text noticeText{this, "noticeText"};

    void Wire() override;
    void Refresh(HUDType type) override;
};
