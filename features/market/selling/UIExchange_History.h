#pragma once
#include "ui/kit/CostGroup.h"
#include "ui/kit/UIDynamicTab.h"
#include "views/market/PricedItemSlot.h"

// What the player has bought, and what was sold and paid for; the newest hundred of each.
class UIExchange_History : public ui::View {
public:
    UIExchange_History(Node& parent, const char* name);
    void ShowPurchases();  // as it opens
    void Refresh();
    void Leave();  // what shows has been seen

    UIDynamicTab dynamicTab{this, "dynamicTab"};
    ui::Text completeTitleText{this, "completeTitleText"};
    ui::Text completeCntValue{this, "completeCntValue"};
    ui::Text totalPriceText{this, "totalPriceText"};
    UISimpleCostGroup totalPriceCostGroup{this, "totalPrice"};
    PricedItemTitles titles{this, "titles"};
    RondoVerticalRect<PricedItemSlot> list{this, "historyList"};
    ui::Text scrollEmptyText{this, "historyEmptyText", "CommonUI_1741"};

private:
    template <class Record>
    void Fill(RecordList<Record> records, eReddotContentsType badge);
    bool showsSales = false;
};
