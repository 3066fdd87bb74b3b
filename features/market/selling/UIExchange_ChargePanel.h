/*
 * Declares the panel of uncollected sales: a count, a total, the list and the button. The string
 * given to each member is its name in the layout, so the two have to change together.
 */
#pragma once
#include "ui/kit/CostGroup.h"
#include "views/market/PricedItemSlot.h"

// What others have bought from the player, whose price still has to be collected.
class UIExchange_ChargePanel : public ui::View {
public:
    UIExchange_ChargePanel(Node& parent, const char* name);
    // While isCollecting is true the button stays disabled, even with sales in the list.
    void Refresh(bool isCollecting);

    ui::Text sellCompleteCountTitleText{this, "sellCompleteCountTitleText", "CommonUI_0986"};
    ui::Text sellCompleteCountText{this, "sellCompleteCountText"};
    ui::Text totalChargePriceTitleText{this, "totalChargePriceTitleText", "CommonUI_1427"};
    UISimpleCostGroup totalChargePriceCostGroup{this, "totalPrice"};
    PricedItemTitles titles{this, "titles"};
    RondoVerticalRect<PricedItemSlot> chargeList{this, "chargeList"};
    ui::Text chargeListEmptyText{this, "chargeListEmptyText", "CommonUI_1741"};
    ButtonComponent chargeBtn{this, "chargeBtn", "CommonUI_0103"};
};
