#pragma once
#include "ui/kit/ButtonComponent.h"
#include "ui/kit/FontColor.h"
#include "ui/kit/InvenObject.h"
#include "ui/panel/UIBasePanel.h"

// Offers to open or use what the tables mark for it, such as boxes, one kind after the other. What was turned down
// comes back with the next visit to the field. Windows cover it.
class ItemUseAlarm : public UIBasePanel {
public:
    ItemUseAlarm() : UIBasePanel({.form = Form::Hud}) { m_UIPanelRootType = eUIPanelRootType::Main; }
    void AwakeInit() override;
    void LateInit();
    void Refresh() override;
    void Close(float delayTime = 0) override;

    static void TryShowPopup();  // if an offer is due
    static void StandAside();    // for the card of better gear, which stands in the same place; it comes back after it

    ui::Group card{this, "card"};
    InvenObject invenObj{card, "invenObj"};
    FontColor itemNameText{card, "itemNameText"};
    ui::Text haveCntLocaleText{card, "haveCntLocaleText", "CommonUI_0366"}, haveCntText{card, "haveCntText"};
    ButtonComponent confirmBtn{card, "confirmBtn", "CommonUI_1390"};
    ui::Button closeBtn{card, "closeBtn"};

private:
    void Use();
    uint32_t itemTid = 0;
};
