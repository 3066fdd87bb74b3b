#pragma once
#include "rules/creatures/PortraitCards.h"
#include "rules/items/StatSheet.h"
#include "ui/doors/Creatures.h"
#include "ui/kit/RondoRect.h"
#include "ui/kit/Tabs.h"
#include "ui/panel/UIBasePanel.h"
#include "views/items/UINameValuePairSlot.h"

// What each potential does for the character, by way of the souls in main slots and of the one in its side slot.
class UIPotentHelpPopup : public UIBasePanel {
public:
    UIPotentHelpPopup() : UIBasePanel({.form = Form::Dialog, .width = 560}) {}
    void AwakeInit() override;
    void LateInit(PortraitCardType kind);
    void Refresh() override;

    ui::Text txtTitle{this, "title", "CommonUI_0664"};
    ui::Button closeBtn{this, "closeBtn"};
    ui::Tabs potentialTabs{this, "potentialTabs"};
    ui::Text txtInfo{this, "mainText"};
    ui::Text txtMainOptionTitle{this, "mainTitle", "CommonUI_0665"};
    ui::List<UINameValuePairSlot> mainList{this, "mainList"};
    ui::Text txtMainOptionEmpty{this, "mainListEmptyText", "Polymorph_0005"};
    ui::Text txtSubOptionTitle{this, "sideTitle", "CommonUI_0666"};
    ui::List<UINameValuePairSlot> sideList{this, "sideList"};
    ui::Text txtSubOptionEmpty{this, "sideListEmptyText", "Polymorph_0005"};

private:
    PortraitCardType kind = PortraitCardType::Pet;
};
