#pragma once
#include "ui/kit/CostGroup.h"
#include "ui/kit/UIDynamicTab.h"
#include "views/market/PricedItemSlot.h"

// With room for the whole date.
struct UIExchange_HistoryTitles : PricedItemTitles {
    using PricedItemTitles::PricedItemTitles;
};
struct UIExchange_HistorySlot : PricedItemSlot {};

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
    UIExchange_HistoryTitles titles{this, "titles"};
    RondoVerticalRect<UIExchange_HistorySlot> list{this, "historyList"};
    ui::Text scrollEmptyText{this, "historyEmptyText", "CommonUI_1741"};

private:
    template <class Record>
    void Fill(RecordList<Record> records, eReddotContentsType badge);
    bool showsSales = false;
};
