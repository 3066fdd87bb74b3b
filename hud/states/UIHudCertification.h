#pragma once
#include "hud/panel/HudPart.h"
#include "platform/time/DateTime.h"

// For accounts that still have to prove who their holder is: the time left, and the way there.
class UIHudCertification : public HudPart {
public:
    using HudPart::HudPart;

    ui::Button Btn_Naver{this, "Btn_Naver"};
    ui::Text timeText{this, "timeText"};

    void Wire() override;
    void Refresh(HUDType type) override;
    void Stop() override;

private:
    bool Update();  // false once nothing is owed any more
    platform::DateTime deadline;
};
