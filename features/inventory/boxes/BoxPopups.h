/*
 * Declares the popups for opening item boxes and showing their contents. The two that open boxes
 * keep the box's tid and its target from LateInit until Use sends them.
 */
#pragma once
#include "ui/doors/Inventory.h"
#include "ui/kit/InvenObject.h"
#include "ui/panel/UIBasePanel.h"
#include "views/items/CountStepper.h"

struct Shop_ProductListTable;

// How many boxes to open at once. The answer closes it.
class UIItemPaymentBoxPopUp : public UIBasePanel {
public:
    UIItemPaymentBoxPopUp() : UIBasePanel({.form = Form::Dialog, .width = 520}) {}
    void AwakeInit() override;
    // Has to come before OK can do anything useful, as it sets what Use sends.
    void LateInit(uint32_t itemTid, uint64_t targetOid);

    ui::Text notiText{this, "title", "CommonUI_1961"};
    InvenObject box{this, "box"};
    ui::Text itemNameText{this, "itemNameText"};
    CountStepper count{this, "count"};
    ui::Button cancelBtn{this, "cancelBtn", "CommonUI_0026"}, okBtn{this, "okBtn", "CommonUI_0027"};

private:
    Routine Use();
    uint32_t itemTid = 0;
    uint64_t targetOid = 0;
};

// One of the things in the box, as often as boxes are opened.
class UIItemPaymentBoxListPopUp : public UIBasePanel {
public:
    UIItemPaymentBoxListPopUp() : UIBasePanel({.form = Form::Dialog, .width = 520}) {}
    void AwakeInit() override;
    void LateInit(uint32_t itemTid, uint64_t targetOid);

    ui::Text titleText{this, "title", "CommonUI_1962"};
    RondoRect<InvenObject> verticalScroll{this, "verticalScroll"};
    ui::Text itemNameText{this, "itemNameText"};
    CountStepper count{this, "count"};
    ui::Button cancelBtn{this, "cancelBtn", "CommonUI_0026"}, okBtn{this, "okBtn", "CommonUI_0027"};

private:
    // With isShown the list is redrawn and the info panel opened; without it just the choice and
    // the name are set.
    void Choose(const Shop_ProductListTable& product, bool isShown);
    Routine Use();
    // Points to table rows the popup doesn't own, in the order they are shown.
    std::vector<const Shop_ProductListTable*> products;
    // Null while there is nothing to choose; Use then sends nothing.
    const Shop_ProductListTable* chosen = nullptr;
    uint32_t itemTid = 0;
    uint64_t targetOid = 0;
};

// What came out.
class UIItemPaymentBoxRewardPopUp : public UIBasePanel {
public:
    void AwakeInit() override;
    // A lifeTime above 0 closes the popup by itself after that time.
    void LateInit(std::vector<InvenSlotData> items, float lifeTime);

    ui::Text getItemLocaleText{this, "title", "CommonUI_0104"};
    RondoRect<InvenObject> horizontalScroll{this, "horizontalScroll"};
    ui::Text notiText{this, "notiText", "CommonUI_1963"};
};
