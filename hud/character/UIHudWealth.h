/*
 * Declares the part of the HUD for currencies and bag. InvenGold and InvenWeight can be called
 * separately, so a change of money needn't touch the weight.
 */
#pragma once
#include "hud/panel/HudPart.h"
#include "ui/kit/ControlKeySet.h"
#include "ui/kit/Icon.h"

// Both currencies, and how full the bag is.
class UIHudWealth : public HudPart {
public:
    using HudPart::HudPart;

    // Has to stand before the buttons and texts that take it as their parent, since members are
    // constructed in the order of declaration. The same goes for invenIcon and invenKey.
    ui::Group moneyInfoGroup{this, "moneyInfoGroup"};
    ui::Button diaIcon{moneyInfoGroup, "diaIcon"}, moneyIcon{moneyInfoGroup, "moneyIcon"};
    ui::Text diaText{moneyInfoGroup, "diaText"}, moneyText{moneyInfoGroup, "moneyText"};
    ui::Button ownWealthBtn{moneyInfoGroup, "ownWealthBtn"};
    ui::Button invenIcon{this, "invenIcon"};
    ControlKeySet invenKey{invenIcon, eControlKeySet::panel_inven};
    ui::Gauge invenWeightGauge{this, "invenWeightGauge"};
    ui::Text invenWeightText{this, "invenWeightText"};
    ui::Icon invenSlotOverIcon{this, "invenSlotOverIcon"};

    void Wire() override;
    void Refresh(HUDType type) override;
    void InvenGold();
    void InvenWeight();
};
