/*
 * Declares the cash shop panel, whose three content panels share one place and are switched by the
 * tab row above them.
 */
#pragma once
#include "features/shop/cash/UIDiamondPanel.h"
#include "features/shop/cash/UIGoodsPanel.h"
#include "features/shop/cash/UIShopGachaContent.h"
#include "ui/kit/CostGroup.h"
#include "ui/panel/UIBasePanel.h"

// The shop for diamonds and gold: summons, goods by category, and the account's box.
class UICashShopPanel : public UIBasePanel {
public:
    UICashShopPanel() : UIBasePanel({.form = Form::Full}) {}
    void AwakeInit() override;
    // A product that is found in the shop table chooses the first tab and is then shown; any other
    // value just opens the shop.
    void LateInit(uint32_t product, bool isToBuy);
    void Refresh() override;
    void Close(float delayTime = 0) override;

    ui::Text titleText{this, "title", "CommonUI_0142"};
    UITopGoods topGoods{this, "topGoods"};
    ui::Button closeBtn{this, "closeBtn"};
    UIDynamicTab exchangePanelStateTab{this, "exchangePanelStateTab"};
    UIShopGachaContent gachaPanelTab{*this, "gachaPanelTab"};
    UIGoodsPanel goodsPanelTab{*this, "goodsPanelTab"};
    UIDiamondPanel diamondPanelTab{*this, "diamondPanelTab"};
    ui::Button BtnPercentage{this, "BtnPercentage", "CommonUI_1815"};

private:
    void MainCategoryTab(int tab);
    void ShowBadges();

    // Both are tab indexes from 0. boxTab is known only after LateInit has counted the categories,
    // and MainCategoryTab relies on it.
    int curMainTab = 0, boxTab = 0;
};
