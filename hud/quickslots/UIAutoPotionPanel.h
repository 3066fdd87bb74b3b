#pragma once
#include "hud/panel/HudPart.h"
#include "ui/kit/InvenObject.h"

// The healing potion that is drunk by itself, and the choice of it.
class UIAutoPotionPanel : public HudPart {
public:
    UIAutoPotionPanel(HudPanel* panel, const char* name) : HudPart(panel, name) {}

    ui::Group potionSlot{this, "potionSlot"};  // the choice
    ui::Many<InvenObject, 3> autoPotionSlots{potionSlot, "autoPotionSlots"};
    ui::Button removeBtn{potionSlot, "removeBtn"};
    InvenObject openPotionBtn{this, "openPotionBtn"};

    void Wire() override;
    void Refresh(HUDType type) override;

private:
    void Show();
    void SelectSlot(uint32_t itemTid);  // 0: none
    bool isAsking = false;
};
