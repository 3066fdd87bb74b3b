#pragma once
#include "hud/panel/HudPart.h"
#include "platform/tween/Tween.h"

class UnitBase;

// The monster that the main player means: its name and how much life it has left. A second bar shows what the last
// blows took.
class UIHUDMonsterAttackPanel : public HudPart {
public:
    using HudPart::HudPart;

    ui::Text BossTitleName{this, "BossTitleName"}, MonsterName{this, "MonsterName"};
    ui::Gauge HpBar{this, "HpBar"}, HpBarLerp{this, "HpBarLerp"};
    ui::Button CloseButton{this, "CloseButton"};

    void Wire() override;
    void Refresh(HUDType) override { Follow(); }
    void Stop() override;

private:
    void Follow();  // whoever is attacked now, or else selected
    void OnRefreshDynamicData();

    platform::Ref<UnitBase> CurrentUnit;
    platform::Tween trail;
};
