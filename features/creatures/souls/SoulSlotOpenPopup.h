/*
 * Declares the dialog that opens a slot for souls, with its row type and the arguments it is
 * opened with.
 */
#pragma once
#include "rules/creatures/PortraitCards.h"
#include "rules/creatures/SoulWorth.h"
#include "ui/kit/CostGroup.h"
#include "ui/kit/FontColor.h"
#include "ui/kit/OneRequest.h"
#include "ui/kit/RondoRect.h"
#include "ui/panel/UIBasePanel.h"

// The strings are the node names in the row's layout; they differ from the field names and have to
// match the layout.
struct SoulConditionSlot : ui::View {
    FontColor conditionText{this, "nameText"}, countText{this, "valueText"};
};

// What a slot for souls asks for before it opens, and how far that is.
class UISoulSlotOpenPopup : public UIBasePanel {
public:
    UISoulSlotOpenPopup() : UIBasePanel({.form = Form::Dialog, .width = 480}) {}
    void AwakeInit() override;
    void LateInit(PortraitCardType kind, uint32_t slot);
    void Refresh() override;

    ui::Text titleText{this, "title", "CommonUI_1681"};
    ui::Button closeBtn{this, "closeBtn"};
    ui::Text slotText{this, "slotText"};
    ui::Text conditionTitle{this, "conditionTitle", "CommonUI_1682"};
    ui::List<SoulConditionSlot> conditionList{this, "conditionList"};
    ui::Text costText{this, "costText", "CommonUI_0076"};
    UISimpleCostGroup costGroup{this, "costGroup"};
    ui::Button openBtn{this, "okBtn", "CommonUI_0735"};

private:
    void Open();

    PortraitCardType kind = PortraitCardType::Pet;
    // costItem is filled by Refresh and read by Open, which offers ways to get that item.
    uint32_t slot = 0, costItem = 0;
    bool isReady = false, canPay = false;
    // Refresh reads this object to block the button, and its callback runs Refresh so that the
    // button follows the state of the request.
    OneRequest opening{[this] { Refresh(); }};
};
// These types must agree with the parameters of LateInit.
template <>
struct OpenArgs<UISoulSlotOpenPopup> : Takes<PortraitCardType, uint32_t> {};
