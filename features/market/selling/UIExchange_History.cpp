/*
 * Shows two histories in one list, purchases on tab 0 and settled sales on tab 1. showsSales says
 * which of them is on view, and Refresh picks the captions, the records and the badge by it before
 * Fill draws them. What is on view counts as seen when it is left, not when it is opened, so Leave
 * has to run while showsSales still names the old tab.
 */
#include "features/market/selling/UIExchange_History.h"

#include "features/market/selling/Badges.h"
#include "features/market/selling/Records.h"
#include "gamedata/lookups/Config.h"
#include "gamedata/lookups/Locale.h"
#include "platform/text/Format.h"
#include "platform/time/DateTime.h"
#include "ui/doors/Inventory.h"
#include "ui/layout/LayoutFile.h"
#include "ui/panel/UIMgr.h"

using namespace GameCoreGroupLowData;
using platform::Format;

static const ui::LayoutFile layout{"UIExchange_History", R"(
    topleft   0,0     dynamicTab~tabs.small 360x34
    topright  0,4     row 8  completeTitleText~text.caption 80x26 completeCntValue~text.value 50x26 totalPriceText~text.caption 110x26 totalPrice~none 140x26
    fill      0,0     column 0  -~none 0x40 titles~none 0x24 historyList
    centre    0,0     historyEmptyText~text.muted.centre 500x40
)"};
static const ui::LayoutFile total{"UIExchange_History.totalPrice",
                                  "left 0,0 row 6 costItemIcon@20 costText~text.value 110x24"};
static const ui::LayoutFile titles{"UIExchange_HistoryTitles", R"(
    size   0x22
    left   66,0    itemText~text.caption 360x22
    right  12,0    row 8   stateText~text.caption 230x22 priceText~text.caption 114x22
)"};
// The columns stand under their titles by sums that must be kept: 8 + 46 + 12 = 66 on the left,
// where itemText begins, and on the right icon, gap and price make 20 + 8 + 86 = 114, the width of
// the price title.
static const ui::LayoutFile row{"UIExchange_HistorySlot", R"(
    size   0x60    plate
    left   8,0     row 12  itemIcon@46 nameText~text.name 360x40
    right  12,0    row 8   stateText~text.muted 230x24 priceIcon@20 priceText~text.value 86x24
)"};

UIExchange_History::UIExchange_History(Node& parent, const char* name) : View(&parent, name) {
    // Neither this text nor the currency's name below has a place in the layouts above.
    titles.lastText.SetActive(false);
    totalPriceCostGroup.costItemNameText.SetActive(false);
    dynamicTab.OnInitNonFirstSelect(
        UIDynamicTab::CreateDynamicTapInfoList(
            {std::string(GetLocaleByTid("CommonUI_0101")), std::string(GetLocaleByTid("CommonUI_0091"))}),
        [this](int tab) {
            // Must come before showsSales changes. Going from purchases to sales, it marks the
            // purchases as seen; a line later it would mark the sales, which nobody has looked at
            // yet.
            Leave();
            showsSales = tab == 1;
            Refresh();
            list.ScrollToStart();
        });
    UIMgr::CreateReddotObject(&dynamicTab[0], {eReddotContentsType::ExchangeMarketBuyHistory});
    UIMgr::CreateReddotObject(&dynamicTab[1], {eReddotContentsType::ExchangeMarketSellHistory});
}

// Does the work of the tab's callback itself, but without Leave, so opening the window marks
// nothing as seen.
void UIExchange_History::ShowPurchases() {
    showsSales = false;
    dynamicTab.SelectSilent(0);
    Refresh();
    list.ScrollToStart();
}

void UIExchange_History::Leave() {
    UIMgr::Close<UIItemInfoPanel>();
    showsSales ? MarketBadges::LookAtSettled() : MarketBadges::LookAtPurchases();
}

void UIExchange_History::Refresh() {
    completeTitleText.Set(GetLocaleByTid(showsSales ? "CommonUI_0986" : "CommonUI_0151"));
    totalPriceText.Set(GetLocaleByTid(showsSales ? "CommonUI_1504" : "CommonUI_1498"));
    titles.stateText.SetKey(showsSales ? "ExchangeMarket_OfferedOn" : "CommonUI_1503");
    titles.priceText.SetKey(showsSales ? "CommonUI_0095" : "CommonUI_1502");
    if (showsSales)
        Fill(MarketBadges::Settled(), eReddotContentsType::ExchangeMarketSellHistory);
    else
        Fill(MarketBadges::Purchases(), eReddotContentsType::ExchangeMarketBuyHistory);
}

// Serves both record types, as they share the fields used here; PricedOf is chosen by the type of
// Record. The body stands in this file, so it can be used from here alone.
template <class Record>
void UIExchange_History::Fill(RecordList<Record> records, eReddotContentsType badge) {
    uint64_t sum = 0;
    // Adds the prices as recorded: 1,500 and 2,000 give 3,500, with no fee taken off.
    for (const auto& record : records) sum += record->ullPurchasePrice;
    completeCntValue.Set(Format("{0:N0}", records.size()));
    totalPriceCostGroup.InitAtExchangeMarket(ConfigNumber(config::MarketCurrency), double(sum));
    scrollEmptyText.SetActive(records.empty());
    titles.SetActive(!records.empty());
    // The next statement moves the records away, after which their size could no longer be relied
    // on.
    const int count = int(records.size());
    const auto show = [records = std::move(records), badge](int at, UIExchange_HistorySlot& slot) {
        const Record& record = *records[size_t(at)];
        slot.id = record.trade_market_gsn;
        slot.Show(PricedOf(record));
        // The record counts in seconds and the conversion wants milliseconds, so 1,700,000,000
        // becomes 1,700,000,000,000.
        const auto date = platform::DateTime::FromUnixMilliseconds(record.list_reg_dt * 1000);
        const auto part = [&](const char* pattern) { return platform::ToText(date, pattern); };
        slot.stateText.Set(GetLocaleFormatByTid("CommonUI_0252", part("yyyy"), part("MM"), part("dd"), part("HH"),
                                                part("mm"), part("ss")));
        UIMgr::CreateReddotObject(&slot.invenObj, {badge}, {slot.id});
    };
    list.SetScrollItems(count, show, false);
}
