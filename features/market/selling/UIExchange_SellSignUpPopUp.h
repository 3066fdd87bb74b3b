/*
 * Declares the window that offers one thing from the bag. LateInit has to give it the thing before
 * anything can be shown, and AwakeInit sets up the buttons and the events that call Refresh. The
 * thing, the count and the price are the whole state; the rest is worked out from them.
 */
#pragma once
#include "client/requests/Trade.h"
#include "ui/kit/ButtonComponent.h"
#include "ui/kit/CostGroup.h"
#include "ui/kit/InvenObject.h"
#include "ui/kit/NumberPad.h"
#include "ui/kit/OneRequest.h"
#include "ui/panel/UIBasePanel.h"

// How many of a thing are offered, and for how much together.
class UIExchange_SellSignUpPopUp : public UIBasePanel {
public:
    UIExchange_SellSignUpPopUp() : UIBasePanel({.form = Form::Dialog, .width = 760}) {}
    void AwakeInit() override;
    void LateInit(InvenSlotData thing);
    void Refresh() override;

    ui::Text titleText{this, "title", "CommonUI_1738"};
    // A view of its own, with its own layout; the names given to the members are those the layout
    // uses.
    struct Offer : ui::View {
        using View::View;
        InvenObject invenObj{this, "itemIcon"};
        FontColor itemNameText{this, "nameText"};
        ui::Text minPriceLocaleText{this, "minPriceLocaleText", "CommonUI_1488"};
        UISimpleCostGroup minPriceCostGroup{this, "minPrice"};
        ui::Text eachPriceLocaleText{this, "eachPriceLocaleText", "CommonUI_0097"};
        UISimpleCostGroup perPriceCostGroup{this, "eachPrice"};
        ui::Text registFeeLocaleText{this, "registFeeLocaleText", "CommonUI_1740"};
        UISimpleCostGroup registrationFeeCostGroup{this, "fee"};
        ui::Text sellRegistCntLocaleText{this, "sellRegistCntLocaleText", "CommonUI_0096"};
        ui::Button itemCntBtn{this, "itemCntBtn"};
        ui::Text sellCostLocaleText{this, "sellCostLocaleText", "CommonUI_0095"};
        ui::Button priceBtn{this, "priceBtn"};
        ui::Text sellNotiText{this, "sellNotiText"};
        NumberPad pad{this, "pad"};
    } offer{this, "offer"};
    ButtonComponent cancelBtn{this, "cancelBtn", "CommonUI_0026"}, registBtn{this, "registBtn", "CommonUI_1339"};

private:
    void EditCount();
    void EditPrice();
    void Register();

    uint64_t Most() const;  // 0: it is gone, or worn

    // A copy, so it outlives the bag cell it was chosen from.
    InvenSlotData thing;
    // Which field the pad writes into: true for the count, false for the price.
    bool editsCount = false;
    // The count stays at 1 or more. The price is for all of them together, and is 0 only until
    // LateInit sets the lowest one.
    uint64_t sellItemCount = 1, sellPrice = 0;
    OneRequest asking{[this] { Refresh(); }};
};
// Names what OpenPanel has to be given for this window, and must match the parameter of LateInit.
template <>
struct OpenArgs<UIExchange_SellSignUpPopUp> : Takes<InvenSlotData> {};
