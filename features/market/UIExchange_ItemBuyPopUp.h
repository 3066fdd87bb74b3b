/*
 * Declares the dialog that stands between choosing an offer and paying for it, showing the price
 * of one piece beside that of the whole. It owns the offer and its callbacks for as long as it is
 * open, and one request object keeps a second purchase from starting while the first is under way.
 */
#pragma once
#include "ui/doors/Market.h"
#include "ui/kit/ButtonComponent.h"
#include "ui/kit/CostGroup.h"
#include "ui/kit/InvenObject.h"
#include "ui/kit/OneRequest.h"
#include "ui/panel/UIBasePanel.h"

// Shows what is offered and its price, and asks once more. It stays until the thing is sold.
class UIExchange_ItemBuyPopUp : public UIBasePanel {
public:
    UIExchange_ItemBuyPopUp() : UIBasePanel({.form = Form::Dialog, .width = 480}) {}
    void AwakeInit() override;
    void LateInit(PurchaseOffer offer);
    void Refresh() override;

    ui::Text titleText{this, "title", "CommonUI_1385"};
    ui::Button closeBtn{this, "closeBtn"};
    InvenObject invenObj{this, "itemIcon"};
    FontColor itemNameText{this, "nameText"};
    ui::Text eachSellCostLocaleText{this, "eachCostLocaleText", "CommonUI_0097"};
    UISimpleCostGroup itemEachPriceCostGroup{this, "eachCostGroup"};
    ui::Text sellCostLocaleText{this, "costLocaleText", "CommonUI_0095"};
    UISimpleCostGroup itemPriceCostGroup{this, "costGroup"};
    ui::Text notiText{this, "notiText", "CommonUI_0147"};
    ButtonComponent cancelBtn{this, "cancelBtn", "CommonUI_0026"};
    ButtonComponent buyBtn{this, "buyBtn", "CommonUI_0101"};

private:
    bool IsPayable() const;
    void Buy();
    PurchaseOffer Data;
    // Refresh is handed in as its callback because the buying button reads this object's state
    // there.
    OneRequest asking{[this] { Refresh(); }};
};
