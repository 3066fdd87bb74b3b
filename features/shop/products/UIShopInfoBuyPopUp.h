/*
 * Declares the dialog that buys one product, with its nodes and the state behind them. AwakeInit
 * wires the controls, LateInit sets the mode and the first product, and SetData moves to another
 * without reopening. The request and the countdown both call back into the dialog, so its fields
 * hold what they need between calls.
 */
#pragma once
#include "ui/kit/ButtonComponent.h"
#include "ui/kit/Countdown.h"
#include "ui/kit/OneRequest.h"
#include "ui/panel/UIBasePanel.h"
#include "views/items/CountStepper.h"
#include "views/items/PageTurner.h"

struct Shop_InfoTable;

// Buys one product of the shop, so many times. Its arrows lead to the other steps of the same offer; what is offered
// for a limited time counts down, and its arrows lead to the other offers.
class UIShopInfoBuyPopUp : public UIBasePanel {
public:
    UIShopInfoBuyPopUp() : UIBasePanel({.form = Form::Dialog, .width = 560}) {}
    void AwakeInit() override;
    void LateInit(uint32_t product, bool isLimited);
    void Refresh() override;
    void Close(float delayTime = 0) override;

    ui::Text titleText{this, "title", "CommonUI_1819"};
    ui::Button closebtn{this, "closeBtn"};
    ui::Icon ImageMainIcon{this, "productIcon"}, IconTagImage{&ImageMainIcon, "labelIcon"};
    ui::Text textName{this, "nameText"}, textNumber{this, "stepBadge"}, textSaleNumber{this, "saleBadge"};
    ui::Button detailBtn{this, "detailBtn", "CommonUI_1823"};
    ui::Text suppliesLocaleText{this, "suppliesLocaleText", "CommonUI_1820"}, textInfo{this, "textInfo"};
    ui::Text buyInfoLocaleText{this, "buyInfoLocaleText", "CommonUI_1821"}, textContentBuy{this, "textContentBuy"};
    ui::Text endDayLocaleText{this, "endDayLocaleText", "CommonUI_1822"}, textContentEnd{this, "textContentEnd"};
    ui::Text mileageLocaleText{this, "mileageLocaleText", "CommonUI_0560"}, textMileage{this, "textMileage"};
    CountStepper count{this, "count"};
    PageTurner pages{this, "pages"};
    ButtonComponent BuyBtn{this, "buyBtn", "CommonUI_0101"};

private:
    void SetData(uint32_t product);
    void ShowPrice();
    void Turn(int by);
    std::vector<uint32_t> Pages() const;  // products
    void CountDown();
    void Ask();
    void BuyItem();

    // Null until SetData has found a row, and again when it is given a product without one;
    // Refresh and ShowPrice then return early.
    const Shop_InfoTable* shopInfoData = nullptr;
    bool isLimitData = false, isCounting = false;
    // ShowPrice reads whether a request is running, so it is the callback that redraws the buy
    // button.
    OneRequest asking{[this] { ShowPrice(); }};
    // TID of the Shop_LimitProductTable row, kept for OfferEnded.
    uint32_t offer = 0;  // the limited one
    // Declared after textContentEnd, which it is built with. An empty text with no time left ends
    // the offer, but only while isCounting.
    ui::Countdown timeLeft{textContentEnd, [this](float rest, const std::string& text) {
                               textContentEnd.Set(text);
                               if (rest <= 0 && text.empty() && isCounting) OfferEnded();
                           }};
    void OfferEnded();
};
