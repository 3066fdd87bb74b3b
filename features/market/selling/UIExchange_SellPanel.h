#pragma once
#include <optional>

#include "client/requests/Trade.h"
#include "ui/kit/CostGroup.h"
#include "ui/kit/OneRequest.h"
#include "ui/kit/UIDynamicTab.h"
#include "views/market/PricedItemSlot.h"

// One's own offers, and what of the bag could be offered. The first press on a thing explains it, the second offers it.
class UIExchange_SellPanel : public ui::View {
public:
    UIExchange_SellPanel(Node& parent, const char* name);
    void ShowAll();  // of the bag, as it opens
    void Refresh();
    void ShowTimes();
    void Forget();  // what was pressed once

    ui::Text sellRegistCntLocaleText{this, "sellRegistCntLocaleText", "CommonUI_1490"};
    ui::Text sellCountText{this, "sellCountText"};
    ui::Text totalSellCostLocaleText{this, "totalSellCostLocaleText", "CommonUI_1491"};
    UISimpleCostGroup sellTotalPriceCostGroup{this, "totalPrice"};
    ui::Text sellChargeTitleText{this, "sellChargeTitleText", "CommonUI_1739"};
    ui::Text sellChargeText{this, "sellChargeText"};
    PricedItemTitles titles{this, "titles"};
    RondoVerticalRect<PricedItemSlot> sellItemList{this, "sellItemList"};
    ui::Text sellItemScrollEmptyText{this, "sellItemEmptyText", "CommonUI_1741"};
    UIDynamicTab invenTypeTab{this, "invenTypeTab"};
    RondoVerticalRect<InvenObject> inventory{this, "inventory"};
    ui::Button sortBtn{this, "sortBtn"}, renewBtn{this, "renewBtn", "CommonUI_0844"};

private:
    void ShowOffers();
    void ShowBag();
    void ShowCell(int at, InvenObject& cell);
    void Tap(const InvenSlotData& thing);
    void Sell(const InvenSlotData& thing);
    void ShowTime(PricedItemSlot& slot);
    void TakeBack(uint64_t offer);

    int curInvenMenuType = 0;  // all, gear, goods, others
    std::vector<InvenSlotData> things;
    std::optional<InvenSlotData> explained;
    OneRequest asking{[this] { Refresh(); }};
};
