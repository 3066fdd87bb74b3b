/*
 * Declares the plate with the main player's state. Each updater redraws one portion, so an event
 * touches just what it concerns; Refresh runs all of them but the animation for a new level.
 */
#pragma once
#include "hud/panel/HudPart.h"
#include "ui/kit/FontColor.h"

// The main player's life, mana, class, strength and effects.
class UIHUDCharacterInfo : public HudPart {
public:
    using HudPart::HudPart;

    ui::Icon classIcon{this, "classIcon"};
    ui::Gauge hpBar{this, "hpBar"}, mpBar{this, "mpBar"};
    ui::Text hpText{this, "hpText"}, mpText{this, "mpText"};
    ui::Icon atkIcon{this, "atkIcon"}, defIcon{this, "defIcon"}, mDefIcon{this, "mDefIcon"};
    ui::Text atkText{this, "atkText"}, defText{this, "defText"}, mDefText{this, "mDefText"};
    // A caption given at construction; the number beside it is what CombatPowerUpdate writes.
    ui::Text battlePointLocaleText{this, "battlePointLocaleText", "CommonUI_0485"};
    ui::Text battlePointNumText{this, "battlePointNumText"};
    ui::Button charInfoBtn{this, "charInfoBtn"};
    ui::Button buffIconBtn{this, "buffIconBtn"}, deBuffIconBtn{this, "deBuffIconBtn"};
    ui::Text buffCountText{this, "buffCountText"}, deBuffCountText{this, "deBuffCountText"};

    void Wire() override;
    void Refresh(HUDType type) override;

    void UIUpdataCharHP();
    void UIUpdataCharMP();
    void SetSimpleStats();
    void SetClassIcon();
    void CombatPowerUpdate();
    void CheckBuffData();
    void UpdateSettingPanelOption();
    void ShowHudLevelUpAnimation();

private:
    // If true, the caller has to return without drawing: a routine is waiting and will redraw the
    // whole part.
    bool IsToldLater();
    ui::Node levelUpFlash{this, "levelUpFlash", ui::kEffect};
};
