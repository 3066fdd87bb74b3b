#pragma once
#include "hud/panel/HudPart.h"
#include "ui/kit/Icon.h"

// What works on the main player shows at the screen's edge: the worst state that holds it, else little life, else a
// moment of glory.
class UIHudConditions : public HudPart {
public:
    using HudPart::HudPart;

    ui::Effect stunEffect{this, "stunEffect"}, paralysisEffect{this, "paralysisEffect"},
        sleepEffect{this, "sleepEffect"}, silenceEffect{this, "silenceEffect"}, holdEffect{this, "holdEffect"},
        aggroEffect{this, "aggroEffect"};
    ui::Effect hpAlertEffect{this, "hpAlertEffect"};
    ui::Effect Fx_UI_Condition_GetItemCongratuation{this, "Fx_UI_Condition_GetItemCongratuation"};

    void Wire() override;
    void Refresh(HUDType type) override;
    void Stop() override;

    void UpdateBuffAbnormal();
    void HPDyingEffectUpdate();
    void ShowBroadCastHUDEffect(uint32_t seconds);
    void OffBroadCastHUDEffect();

    uint32_t abnormalConditionType = 0;  // the kind of ability that shows; 0 for none

private:
    bool ShowsHpAlert() const;
};
