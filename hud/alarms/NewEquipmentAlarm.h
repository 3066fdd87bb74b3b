#pragma once
#include "hud/alarms/GearProposals.h"
#include "ui/kit/ButtonComponent.h"
#include "ui/kit/FontColor.h"
#include "ui/kit/InvenObject.h"
#include "ui/panel/UIBasePanel.h"

// Proposes to wear something that would make the character stronger, one thing after the other. Windows cover it.
class NewEquipmentAlarm : public UIBasePanel {
public:
    NewEquipmentAlarm() : UIBasePanel({.form = Form::Hud}) { m_UIPanelRootType = eUIPanelRootType::Main; }
    void AwakeInit() override;
    void LateInit();
    void Refresh() override;  // goes on when the thing is worn, gone or outdone
    void Close(float delayTime = 0) override;

    ui::Group card{this, "card"};
    InvenObject invenObj{card, "invenObj"};
    FontColor itemNameText{card, "itemNameText"};
    ui::Text combatPowerLocaleText{card, "combatPowerLocaleText", "CommonUI_0485"};
    ui::Text combatPowerValueText{card, "combatPowerValueText"};
    FontColor combatPowerDifValueText{card, "combatPowerDifValueText"};
    ButtonComponent equipBtn{card, "equipBtn", "CommonUI_1935"};
    ui::Button closeBtn{card, "closeBtn"};

private:
    bool ShowNext();  // false when there is none
    bool Show();      // false when the thing is gone
    void ShowWanted();

    GearProposal current;
};
