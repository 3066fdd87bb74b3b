/*
 * Shows the player's own offers on the left and the things in the bag that could be offered on the
 * right. The offers are read anew by ShowOffers, while ShowTimes only redraws the state and button
 * of the rows on view. In the bag, explained remembers the thing pressed once; a second press, or
 * the button of the info panel, leads through Sell to the sign-up window. Taking an offer back
 * goes through asking, and while that is busy the row buttons are disabled.
 */
#include "features/market/selling/UIExchange_SellPanel.h"

#include <algorithm>

#include "client/model/character/CharInfo.h"
#include "client/model/items/Inventory.h"
#include "client/model/market/Market.h"
#include "client/time/ServerTime.h"
#include "features/market/selling/Records.h"
#include "features/market/selling/UIExchange_SellSignUpPopUp.h"
#include "gamedata/lookups/Config.h"
#include "gamedata/lookups/Item.h"
#include "gamedata/lookups/Locale.h"
#include "gamedata/lookups/Said.h"
#include "platform/text/Format.h"
#include "rules/items/ItemUse.h"
#include "rules/market/Fees.h"
#include "rules/market/Wares.h"
#include "rules/texts/TimeTexts.h"
#include "ui/doors/Inventory.h"
#include "ui/kit/ReddotObject.h"
#include "ui/layout/LayoutFile.h"
#include "ui/message/Messages.h"
#include "ui/panel/UIMgr.h"
#include "ui/popup/UIPopUp.h"
#include "views/items/BagSlots.h"

using namespace GameCoreGroupLowData;
using platform::Format;

// renewBtn begins at 552 and is 88 wide, so it ends at 640, flush with the list below it.
static const ui::LayoutFile layout{"UIExchange_SellPanel", R"(
    topleft   0,4     row 8  sellRegistCntLocaleText~text.caption 70x26 sellCountText~text.value 60x26 totalSellCostLocaleText~text.caption 90x26 totalPrice~none 120x26 sellChargeTitleText~text.caption 100x26 sellChargeText~text.value 60x26
    topleft   552,0   renewBtn~button.small 88x32
    topleft   0,36    titles~none 640x22
    topleft   0,60    sellItemList 640x460
    topleft   70,240  sellItemEmptyText~text.muted.centre 500x40
    topright  48,0    invenTypeTab~tabs.small 460x34
    topright  0,0     sortBtn~button.sign:sort @34
    topright  0,40    inventory 510x480
)"};
static const ui::LayoutFile total{"UIExchange_SellPanel.totalPrice",
                                  "left 0,0 row 6 costItemIcon@20 costText~text.value 90x24"};

UIExchange_SellPanel::UIExchange_SellPanel(Node& parent, const char* name) : View(&parent, name) {
    titles.stateText.SetKey("CommonUI_0107");
    // The layout of totalPrice has room for the icon and the amount, not for the name.
    sellTotalPriceCostGroup.costItemNameText.SetActive(false);
    constexpr const char* kTypes[] = {"CommonUI_0085", "CommonUI_0086", "CommonUI_0146", "CommonUI_0087"};
    std::vector<std::string> names;
    for (const char* key : kTypes) names.emplace_back(GetLocaleByTid(key));
    // The new type must be stored before ShowBag, which filters by it. What was pressed once is
    // forgotten, since it may not be in the new selection.
    invenTypeTab.OnInitNonFirstSelect(UIDynamicTab::CreateDynamicTapInfoList(names), [this](int type) {
        curInvenMenuType = type;
        Forget();
        ShowBag();
    });
    invenTypeTab.OnTabImageEnable(0);
    inventory.SetColumns(0);
    inventory.SetCell({60, 60});
    renewBtn.OnClick(ui::Sound::Press, [this] { ShowOffers(); });
    sortBtn.OnClick(ui::Sound::Press, [this] {
        NetData::InventorySortDataSet::NewSort(eInvenMenuType::Normal);
        ShowBag();
    });
}

void UIExchange_SellPanel::ShowAll() { invenTypeTab.OnTabImageEnable(0); }

void UIExchange_SellPanel::Refresh() {
    ShowOffers();
    ShowBag();
}

// Both go together: the info panel explains the thing that explained holds, and with neither left
// the next press on a thing explains it again.
void UIExchange_SellPanel::Forget() {
    explained.reset();
    UIMgr::Close<UIItemInfoPanel>();
}

// ---- what is offered

void UIExchange_SellPanel::ShowOffers() {
    auto offers = NetData::GetValidTradeMarketSellInfos();
    uint64_t total = 0;
    // These are the asking prices, before any commission; its percentage stands beside the total.
    for (const auto& offer : offers) total += offer->sell_info_purchase_price;
    sellCountText.Set(Format("{0}/{1}", offers.size(), GetConfigValue1_Tid(config::MarketOffersAtOnce)));
    sellTotalPriceCostGroup.InitAtExchangeMarket(ConfigNumber(config::MarketCurrency), double(total));
    sellChargeText.Set(GetLocaleFormatByTid("CommonUI_0117", Format("{0:#,0.#}", MarketFees::CommissionPercent())));
    sellItemScrollEmptyText.SetActive(offers.empty());
    titles.SetActive(!offers.empty());
    // Read before the offers are moved into the callback, since both happen in one call and the
    // order of its arguments is not fixed.
    const int count = int(offers.size());
    sellItemList.SetScrollItems(
        count,
        [this, offers = std::move(offers)](int at, PricedItemSlot& slot) {
            // ShowTime finds the offer by slot.id, so the id has to be in place before it is
            // called at the end.
            slot.id = offers[size_t(at)]->trade_market_gsn;
            slot.Show(PricedOf(*offers[size_t(at)]));
            slot.actionBtn.SetActive(true);
            UIMgr::CreateReddotObject(&slot.invenObj, {eReddotContentsType::ExchangeMarketSell}, {slot.id});
            ShowTime(slot);
        },
        false);
}

void UIExchange_SellPanel::ShowTimes() {
    sellItemList.ForEachShown([this](PricedItemSlot& slot) { ShowTime(slot); });
}

// Looks the offer up by its id each time instead of keeping a pointer, as it may have gone since
// the row was filled; then the row is left as it is.
void UIExchange_SellPanel::ShowTime(PricedItemSlot& slot) {
    const NetData::TradeMarketData* offer = NetData::GetTradeMarketInfo(slot.id);
    if (!offer) return;
    const bool isReady = offer->trade_type == projectvosk_enum::eTradeType::TradeType_Ready;
    // An offer that is still getting ready is never over, whatever its time says.
    const bool isOver = !isReady && NetData::IsSellRegTimeOver(*offer);
    // The end is the moment from which it can be bought plus the configured span: possible from
    // 12:00 with 3,600 seconds, it ends at 13:00.
    const auto end = ServerTime::ToDatatime(offer->trade_possible_dt) +
                     platform::TimeSpan::FromSeconds(GetConfigValue1_Tid(config::MarketOfferSeconds));
    slot.stateText.Set(isReady  ? std::string(GetLocaleByTid("CommonUI_1486"))
                       : isOver ? std::string(GetLocaleByTid("CommonUI_1485"))
                                : StringHelper::GetRemainTimeLocaleDay(end - ServerTime::Now(),
                                                                       GetLocaleByTid("CommonUI_0058"), false));
    slot.stateText.OnColorChanger(isOver ? 1 : 0);
    slot.actionBtn.SetNameText(GetLocaleByTid(isOver ? "CommonUI_1496" : "CommonUI_0100"));
    slot.actionBtn.SetInteractable(!asking);
    // Set anew at each call because isOver is captured by value: once the time has run out, the
    // press has to take the thing back at once instead of asking first.
    slot.actionBtn.OnClick(ui::Sound::Press, [this, gsn = slot.id, isOver] {
        if (isOver) return TakeBack(gsn);
        UIPopUp::SetPopup(GetLocaleByTid("CommonUI_1484"), PopUpBtnStyle::YESNO,
                          {Life(), [this, gsn] { TakeBack(gsn); }});
    });
}

// Takes its argument by value and touches nothing of the panel, so it can finish after the panel
// has closed. No reply and no error means that the answer was lost; then the offer itself tells:
// if it is still listed, the connection is reported as lost, otherwise the things as being in the
// bag. If the character has changed meanwhile, nothing is said.
static platform::Task<bool> Withdraw(uint64_t gsn) {
    const uint64_t seller = NetData::GetCharInfoCuid();
    const auto reply = co_await MClient::OnReqTradeCancel(gsn).Soon();
    // If the answer was lost, the new connection has closed the window, and knows what became of it.
    if (!reply && !reply.error && seller == NetData::GetCharInfoCuid())
        NetData::GetTradeMarketInfo(gsn) ? UIMgr::Refuse(said::ConnectionLost) : UIMgr::Say(said::ItemsInBag);
    co_return bool(reply);
}

// Weight and room are checked before the server is asked. The offer is looked up again, since a
// popup may have stood open between the press and this call.
void UIExchange_SellPanel::TakeBack(uint64_t gsn) {
    const NetData::TradeMarketData* offer = NetData::GetTradeMarketInfo(gsn);
    if (!offer) return;
    const InvenSlotData thing = PricedOf(*offer).item;
    if (NetData::IsOverWeight(thing.GetTotalWeight())) return UIMgr::Refuse(said::TooHeavyToTake);
    if (!ItemHelper::HasRemainInventory(thing.tid, thing.cnt)) return UIMgr::Refuse(said::BagFullForGuild);
    asking.Run([=] { return Withdraw(gsn); });
}

// ---- what could be

void UIExchange_SellPanel::ShowBag() {
    // Cells refer to this list by index, so it is replaced before they are filled. There are as
    // many cells as the bag can ever have slots, or more if there are more things: 200 slots and
    // 30 things make 200 cells.
    things = MarketWares::InBag(uint8_t(curInvenMenuType));
    inventory.SetScrollItems(
        std::max(BagSlots::Of(eInvenMenuType::Normal).most, int(things.size())),
        [this](int at, InvenObject& cell) { ShowCell(at, cell); }, false);
}

// Things come first, then empty open slots, then locked ones. With 30 things and 100 of 200 slots
// open, cells 0 to 29 hold things, 30 to 99 are blank and 100 to 199 offer to buy slots.
void UIExchange_SellPanel::ShowCell(int at, InvenObject& cell) {
    if (at < int(things.size())) {
        const InvenSlotData& thing = things[size_t(at)];
        cell.Init(thing, eInvenViewType::MyItem, explained && explained->SameCheck(thing), eSelectTextType::OnlySelect);
        // The thing is captured as a copy, because the next ShowBag replaces the list that the
        // reference points into.
        return cell.OnClick(ui::Sound::Press, [this, thing] { Tap(thing); });
    }
    // The cell may have shown a thing before; without this an empty slot would keep its picture
    // and its press.
    cell.Clear();
    cell.ClearClick();
    if (at < BagSlots::Of(eInvenMenuType::Normal).open) return;
    cell.SetLock(true);
    cell.OnClick(ui::Sound::Press, [this] { BagSlots::Buy(eInvenMenuType::Normal, {Life(), [this] { ShowBag(); }}); });
}

void UIExchange_SellPanel::Tap(const InvenSlotData& thing) {
    if (explained && explained->SameCheck(thing)) return Sell(thing);
    // Set before the cells are refreshed below, as ShowCell marks the chosen one by it. A press on
    // another thing simply replaces it.
    explained = thing;
    ItemView view = ItemView::Owned(thing, OpenInfoPanelType::ExchangeMarket, PanelOpenPosition::LEFT_MAIN);
    view.buttonText = GetLocaleByTid("CommonUI_1339");
    view.button = {Life(), [this, thing] { Sell(thing); }};
    UIMgr::OpenPanel<UIItemInfoPanel>(std::move(view));
    inventory.RefreshCells();
}

void UIExchange_SellPanel::Sell(const InvenSlotData& thing) {
    const InvenSlotData chosen = thing;  // the cell that it comes from is filled anew
    Forget();
    inventory.RefreshCells();
    UIMgr::OpenPanel<UIExchange_SellSignUpPopUp>(chosen);
}
