#pragma once
#include "hud/panel/HudPart.h"
#include "ui/kit/ControlKeySet.h"

// Fighting by hand and by itself, and a look at who is near. Pressing sets the main player's target; the world does the
// rest.
class UIHudFight : public HudPart {
public:
    using HudPart::HudPart;

    ui::Button attackBtn{this, "attackBtn"}, autoModeBtn{this, "autoModeBtn"}, scanBtn{this, "scanBtn"};
    ControlKeySet attackKey{attackBtn, eControlKeySet::panel_attackbtn};
    ControlKeySet autoKey{autoModeBtn, eControlKeySet::panel_autobtn}, scanKey{scanBtn, eControlKeySet::panel_scanbtn};

    void Wire() override;
    void Refresh(HUDType) override { ShowState(); }

    void OnClickBtn_Attack();
    void OnClickBtn_AutoAttack();
    void OnClickBtn_AttackScan();
    void OnUnitScan();
    void AutoAttakc(bool on);  // as a contest begins or ends

private:
    bool IsHeld() const;    // nothing can be pressed now
    bool IsBarred() const;  // by the state of a contest; ends what runs by itself
    void ShowState();
};
