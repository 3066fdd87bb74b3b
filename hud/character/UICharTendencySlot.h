#pragma once
#include "hud/panel/HudPart.h"
#include "ui/kit/Icon.h"

// Tells the main player's alignment: grade, points and what it gives. Hidden until its button is pressed.
class UICharTendencySlot : public HudPart {
public:
    using HudPart::HudPart;

    ui::Icon tendencyIcon{this, "tendencyIcon"};
    ui::Text tendencyGradeText{this, "tendencyGradeText"}, tendencyPointText{this, "tendencyPointText"};
    ui::Gauge tendencyGaugeBar{this, "tendencyGaugeBar"};
    ui::Text statText{this, "statText"};
    ui::Button detailBtn{this, "detailBtn", "CommonUI_1905"}, outCloseBtn{this, "outCloseBtn"};

    void Wire() override;
    void Refresh(HUDType type) override { SetActive(false); }
    void Init(int32_t points);
    void Open();
};
