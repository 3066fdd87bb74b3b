#pragma once
#include "features/enhancement/results/EnchantResults.h"
#include "ui/kit/FontColor.h"
#include "ui/kit/InvenObject.h"
#include "ui/kit/RondoRect.h"
#include "ui/panel/UIBasePanel.h"
#include "views/items/UINameValuePairSlot.h"

// What a piece gives now, and what each of its grades adds.
class UIEquipEnchantInfoPanel : public UIBasePanel {
public:
    UIEquipEnchantInfoPanel() : UIBasePanel({.form = Form::Dialog, .width = 520}) {}
    void AwakeInit() override;
    void LateInit(InvenSlotData item);

    ui::Text titleText{this, "title", "CrestEnchant_001"};
    ui::Button closeBtn{this, "closeBtn"};
    InvenObject itemIcon{this, "itemIcon"};
    FontColor itemNameText{this, "itemNameText"};
    RondoRect<UINameValuePairSlot> optionList{this, "optionList"};
};

// The options that a magic scroll can give to a piece, and how much of each.
class UIEquipSpellInfoPanel : public UIBasePanel {
public:
    UIEquipSpellInfoPanel() : UIBasePanel({.form = Form::Dialog, .width = 600}) {}
    void AwakeInit() override;
    void LateInit(InvenSlotData item, InvenSlotData scroll);

    ui::Text titleText{this, "title", "CommonUI_1953"};
    ui::Button closeBtn{this, "closeBtn"};
    InvenObject itemIcon{this, "itemIcon"};
    FontColor itemNameText{this, "itemNameText"};
    ui::Text itemDesText{this, "itemDesText"};
    RondoRect<UINameValuePairSlot> optionList{this, "optionList"};
};

// A weapon's attribute before and after, for a moment.
class UIElementResultPanel : public UIBasePanel {
public:
    UIElementResultPanel() : UIBasePanel({.form = Form::Message, .width = 420}) {
        DimmedType = eDimmedType::None;  // it goes by itself
    }
    void LateInit(AttributeChange change);

    ui::Text titleText{this, "titleText"}, changeText{this, "changeText"};

private:
    Routine Leave();
};
