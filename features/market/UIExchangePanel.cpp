/*
 * Drives the market panel as a whole: it sets up the four tabs, switches between them and passes
 * each refresh to the one that is shown. The current tab lives in one field, which ShowTab changes
 * only after LeaveTab has closed off the old one. Game events, finished batches and the tabs' own
 * changes all end in Refresh, while a slow loop keeps the selling times moving.
 */
#include "features/market/UIExchangePanel.h"

#include "client/model/market/Market.h"
#include "client/requests/Trade.h"
#include "features/market/Events.h"
#include "features/market/selling/Badges.h"
#include "gamedata/lookups/Contents.h"
#include "gamedata/lookups/Locale.h"
#include "ui/actions/QuestActions.h"
#include "ui/doors/Inventory.h"
#include "ui/doors/Market.h"
#include "ui/kit/TutorialMark.h"
#include "ui/panel/PanelFactory.h"
#include "ui/panel/Ports.h"
#include "ui/panel/UIMgr.h"

using namespace GameCoreGroupLowData;

static PanelFactory<UIExchangePanel> factory;

// One after another; one that is refused holds up no other.
static Routine CollectAll() {
    // The list is taken once, before the first wait, so what is sold during the collecting is left
    // for another press.
    for (const auto& sale : MarketBadges::OwnSales())
        co_await MClient::OnReqTradeCalculate(sale->trade_market_gsn).Soon();
}

void UIExchangePanel::AwakeInit() {
    UIBasePanel::AwakeInit();
    isLateInitializingClose = true;
    NowClosePanel = !GetContentsIsOpenByContentsType(eContentsType::ExchangeMarket);
    InitPurchase();
    chargeTap.chargeBtn.OnClick(ui::Sound::Press, [this] {
        RunToTheEnd(CollectAll());
        Refresh();
    });

    // Names and badges go by position and must follow the order of the Tab enum, since the chosen
    // index is cast straight to a Tab.
    std::vector<std::string> names;
    for (const char* key : {"CommonUI_0101", "CommonUI_0091", "CommonUI_0103", "CommonUI_1474"})
        names.emplace_back(GetLocaleByTid(key));
    exchangePanelStateTab.OnInitNonFirstSelect(UIDynamicTab::CreateDynamicTapInfoList(names),
                                               [this](int to) { ShowTab(Tab(to)); });
    using Place = eReddotContentsType;
    // Place means the badge type within this function, not the panel's own Place. The first entry
    // is empty because the buying tab has no badge, which is why the loop starts at 1. The last
    // tab lights up for either of its two histories.
    const std::vector<Place> badges[] = {{},
                                         {Place::ExchangeMarketSell},
                                         {Place::ExchangeMarketCharge},
                                         {Place::ExchangeMarketBuyHistory, Place::ExchangeMarketSellHistory}};
    for (int at = 1; at < 4; ++at) UIMgr::CreateReddotObject(&exchangePanelStateTab[at], badges[at]);
    ui::MarkForTutorial(purchaseTap.mainPurchaseTap.mainItemSlotList, {.tag = "Exchange_Btn_Main"});
    ui::MarkForTutorial(purchaseTap.itemList, {.tag = "Exchange_Btn_ProductList"});
    ui::MarkForTutorial(exchangePanelStateTab[int(Tab::Sell)], {.tag = "Exchange_Btn_SellTab"});
    ui::MarkForTutorial(sellTap.sellItemList, {.tag = "Exchange_Btn_SellList"});
    ui::MarkForTutorial(sellTap.inventory, {.tag = "Exchange_Btn_SellInventory"});
    RefreshOn(NetData::ExchangeMaketBookMarkChangeEvent, NetData::GoodsChangeEvent, NetData::InventoryChangeEvent,
              events::RefreshSellItemList, events::UpdateExchangeMarketInfo);
}

// The tab is selected silently, as the steps below already fill the page that ShowTab would.
void UIExchangePanel::LateInit(uint32_t itemTid) {
    UIQuestHelper::ActivateCurrentQuestPossible(projectvosk_enum::eQuestObjectiveType::QuestObjectiveType_UIOpenTrade);
    tab = Tab::Purchase;
    exchangePanelStateTab.SelectSilent(int(tab));
    ShowCategories();
    if (itemTid)
        Find(itemTid);
    else
        Show({});
    // Cleared last, so that nothing Find or Show may have put there remains from the opening
    // itself.
    trail.clear();
}

void UIExchangePanel::OnPanelEnable() {
    UIBasePanel::OnPanelEnable();
    Run(FollowTime(), "FollowTime");
}
void UIExchangePanel::OnPanelDisable() {
    // Closing the panel counts as leaving the tab, so sales looked at just before are marked as
    // seen too.
    LeaveTab();
    UIBasePanel::OnPanelDisable();
}

void UIExchangePanel::ShowTab(Tab to) {
    // Has to come before tab changes, because LeaveTab reads it to know which one is being left.
    LeaveTab();
    UIMgr::Close<UIItemInfoPanel>();
    tab = to;
    if (tab == Tab::Sell) {
        sellTap.ShowAll();
        ports::CallTutorialInputData(ports::kTutorialButton, "Exchange_Btn_SellTab");
    }
    if (tab == Tab::History) exchangeHistoryTap.ShowPurchases();
    if (tab == Tab::Purchase) {  // what was looked at there may be long gone
        trail.clear();
        return Show({});
    }
    Refresh();
}

// What was new there has been seen.
void UIExchangePanel::LeaveTab() {
    if (tab == Tab::Sell) sellTap.Forget();
    if (tab == Tab::Charge) MarketBadges::LookAtSales();
    if (tab == Tab::History) exchangeHistoryTap.Leave();
}

void UIExchangePanel::Refresh() {
    topGoods.GoodsRefresh();
    purchaseTap.SetActive(tab == Tab::Purchase);
    sellTap.SetActive(tab == Tab::Sell);
    chargeTap.SetActive(tab == Tab::Charge);
    exchangeHistoryTap.SetActive(tab == Tab::History);
    switch (tab) {
        case Tab::Purchase:
            return RefreshPurchase();
        case Tab::Sell:
            return sellTap.Refresh();
        case Tab::Charge:
            // Takes along whether a batch is running; BatchEnded asks for another refresh once it
            // is over.
            return chargeTap.Refresh(IsBusy());
        case Tab::History:
            return exchangeHistoryTap.Refresh();
    }
}

// Offers begin, and end, while one looks at them.
Routine UIExchangePanel::FollowTime() {
    for (;;) {
        co_await platform::Seconds(0.5);
        // Other tabs are passed over but the loop goes on, so a switch to selling needs no new
        // start.
        if (tab == Tab::Sell) sellTap.ShowTimes();
    }
}
