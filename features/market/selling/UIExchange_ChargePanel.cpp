/*
 * Lists the sales whose price is still to be collected, with their number and what they bring in
 * together. Refresh fetches the sales anew, fills the head line from them and then hands them to
 * the list, whose callback fills a slot when given its index. The press on chargeBtn is not
 * handled here; whoever owns the panel tells Refresh whether collecting is under way.
 */
#include "features/market/selling/UIExchange_ChargePanel.h"

#include "features/market/selling/Badges.h"
#include "features/market/selling/Records.h"
#include "gamedata/lookups/Config.h"
#include "gamedata/lookups/Locale.h"
#include "platform/text/Format.h"
#include "platform/time/DateTime.h"
#include "rules/market/Fees.h"
#include "ui/kit/ReddotObject.h"
#include "ui/layout/LayoutFile.h"

using namespace GameCoreGroupLowData;
using platform::Format;

// The first gap of 36 keeps the list clear of the head row, which ends at 4 + 26 = 30; the last of
// 62 leaves room for the button, 50 high.
static const ui::LayoutFile layout{"UIExchange_ChargePanel", R"(
    topleft   0,4     row 8  sellCompleteCountTitleText~text.caption 60x26 sellCompleteCountText~text.value 60x26 totalChargePriceTitleText~text.caption 60x26 totalPrice~none 140x26
    fill      0,0     column 0  -~none 0x36 titles~none 0x24 chargeList -~none 0x62
    centre    0,0     chargeListEmptyText~text.muted.centre 500x40
    bottom    0,0     chargeBtn~button.gold 260x50
)"};
static const ui::LayoutFile total{"UIExchange_ChargePanel.totalPrice",
                                  "left 0,0 row 6 costItemIcon@20 costText~text.value 110x24"};

UIExchange_ChargePanel::UIExchange_ChargePanel(Node& parent, const char* name) : View(&parent, name) {
    titles.stateText.SetKey("CommonUI_1497");
    titles.lastText.SetKey("GuildUI_079");
    // The layout of totalPrice has no place for the name of the currency.
    totalChargePriceCostGroup.costItemNameText.SetActive(false);
}

void UIExchange_ChargePanel::Refresh(bool isCollecting) {
    auto sales = MarketBadges::OwnSales();
    uint64_t total = 0;
    // The fee comes off each sale by itself before adding, as it does in the rows, so the total
    // agrees with what the rows show.
    for (const auto& sale : sales) total += MarketFees::Proceeds(sale->sell_info_purchase_price);
    sellCompleteCountText.Set(Format("{0:N0}", sales.size()));
    totalChargePriceCostGroup.InitAtExchangeMarket(ConfigNumber(config::MarketCurrency), double(total));
    chargeListEmptyText.SetActive(sales.empty());
    titles.SetActive(!sales.empty());
    chargeBtn.SetInteractable(!sales.empty() && !isCollecting);
    // Taken before the list is moved into the callback: the order in which arguments are evaluated
    // is not fixed, so size() within the call could read an emptied list.
    const int count = int(sales.size());
    chargeList.SetScrollItems(
        count,
        [sales = std::move(sales)](int at, PricedItemSlot& slot) {
            const NetData::TradeMarketData& sale = *sales[size_t(at)];
            // The id has to be set before the badge is made below, which is tied to this one sale
            // by it.
            slot.id = sale.trade_market_gsn;
            slot.Show(PricedOf(sale));
            slot.ShowProceeds(ConfigNumber(config::MarketProceedsItem),
                              MarketFees::Proceeds(sale.sell_info_purchase_price));
            const auto date = platform::DateTime::FromUnixMilliseconds(sale.trade_complete_dt);
            const auto part = [&](const char* pattern) { return platform::ToText(date, pattern); };
            slot.stateText.Set(
                GetLocaleFormatByTid("CommonUI_1501", part("yyyy"), part("MM"), part("dd"), part("HH"), part("mm")));
            UIMgr::CreateReddotObject(&slot.invenObj, {eReddotContentsType::ExchangeMarketCharge}, {slot.id});
        },
        false);
}
