/*
 * Runs the window in which a count and a price are set for one thing before it is offered. One
 * number pad serves both fields: EditCount and EditPrice point it at theirs, and its callbacks
 * store the number and call Refresh, which works out the price for each, the fee and the texts.
 * Register checks the limit of offers and the fee, then sends the request through asking. Refresh
 * also runs when goods or the bag change, so the count is fitted to what is left.
 */
#include "features/market/selling/UIExchange_SellSignUpPopUp.h"

#include <algorithm>

#include "client/model/items/ItemEvents.h"
#include "client/model/items/Items.h"
#include "client/model/market/Market.h"
#include "client/model/presets/Presets.h"
#include "gamedata/lookups/Config.h"
#include "gamedata/lookups/Locale.h"
#include "gamedata/lookups/Said.h"
#include "platform/text/Format.h"
#include "rules/market/Fees.h"
#include "ui/doors/Inventory.h"
#include "ui/layout/LayoutFile.h"
#include "ui/message/Messages.h"
#include "ui/panel/PanelFactory.h"
#include "ui/panel/UIMgr.h"
#include "ui/theme/Colours.h"
#include "views/items/Departed.h"
#include "views/market/PricedItemSlot.h"

using namespace GameCoreGroupLowData;
using platform::Format;

static PanelFactory<UIExchange_SellSignUpPopUp> factory;

// Labels and values are two columns with the same start, gaps and heights, 40, 40, 26, 26 and 26,
// so a row added to one needs its like in the other.
static const ui::LayoutFile layout{"UIExchange_SellSignUpPopUp::Offer", R"(
    size      0x330
    topleft   0,0     row 12  itemIcon@56 nameText~text.thing 280x56
    topleft   0,72    column 6  sellRegistCntLocaleText~text.caption 120x40 sellCostLocaleText~text.caption 120x40 eachPriceLocaleText~text.caption 120x26 minPriceLocaleText~text.caption 120x26 registFeeLocaleText~text.caption 120x26
    topleft   130,72  column 6  itemCntBtn~input 220x40 priceBtn~input 220x40 eachPrice~none 220x26 minPrice~none 220x26 fee~none 220x26
    topleft   0,268   sellNotiText~text.paragraph 350x60
    topright  0,0     pad 330x330
)"};
// Fills the 220 of its box exactly: 20 + 6 + 90 + 6 + 98.
static constexpr const char* kPrice =
    "left 0,0 row 6 costItemIcon@20 costText~text.value 90x24 costItemNameText~text.muted 98x24";
static const ui::LayoutFile prices[] = {{"UIExchange_SellSignUpPopUp::Offer.minPrice", kPrice},
                                        {"UIExchange_SellSignUpPopUp::Offer.eachPrice", kPrice},
                                        {"UIExchange_SellSignUpPopUp::Offer.fee", kPrice}};

// Raised to 1 while still signed, so a zero or negative setting cannot become a free offer or a
// huge number.
static uint64_t Least() { return uint64_t(std::max(1, GetConfigValue1_Tid(config::MarketLeastPrice))); }
// Never below the least price, so the range given to the pad cannot be turned round.
static uint64_t MostPrice() { return std::max(Least(), uint64_t(ConfigNumber(config::MarketHighestPrice))); }

// Digits that are too few yet stand at the end of the lowest price: 5 is 1005, 50 is 1050.
static uint64_t Meant(uint64_t typed) {
    const uint64_t least = Least();
    if (typed >= least) return std::min(typed, MostPrice());
    // place becomes the first power of ten above what was typed, and the lowest price gives up
    // that many digits. With a least of 1234, 50 gives 1200 + 50 = 1250, but 20 gives 1220, which
    // is too low and is raised to 1234. Typing 0 gives the least price.
    uint64_t place = 10;
    while (place <= typed) place *= 10;
    return std::max(least, least / place * place + typed);
}

// The keys write into the first.
static void Mark(ui::Button& edited, ui::Button& other) {
    edited.SetColor(ui::colour::kGold);
    other.SetColor(ui::colour::kText);
}

void UIExchange_SellSignUpPopUp::AwakeInit() {
    UIBasePanel::AwakeInit();
    isLateInitializingClose = true;
    cancelBtn.OnClick(ui::Sound::Close, [this] { Close(); });
    registBtn.OnClick(ui::Sound::Press, [this] { Register(); });
    offer.itemCntBtn.OnClick(ui::Sound::Up, [this] { EditCount(); });
    offer.priceBtn.OnClick(ui::Sound::Up, [this] { EditPrice(); });
    RefreshOn(NetData::GoodsChangeEvent, NetData::InventoryChangeEvent, events::ItemUpdate, events::PresetEvent);
    AddDeleteItemEventCB([this](const InvenSlotData& gone) {
        // While a request runs, the thing may vanish because it has just been offered; the answer
        // then closes the window, in Register.
        if (!asking && gone.SameCheck(thing)) Close();
    });
}

void UIExchange_SellSignUpPopUp::LateInit(InvenSlotData chosen) {
    thing = std::move(chosen);
    sellItemCount = 1;
    // Set before EditPrice below, which starts the pad from this value.
    sellPrice = Least();
    ShowPricedItem({.item = thing}, offer.invenObj, offer.itemNameText);
    offer.invenObj.OnClick(ui::Sound::Item, [this] {
        UIMgr::OpenPanel<UIItemInfoPanel>(
            ItemView::Owned(thing, OpenInfoPanelType::ExchangeMarket, PanelOpenPosition::CENTER_MAIN));
    });
    EditPrice();
}

// A thing with a gsn is a single one, so the answer is 1 or 0; others are counted over the whole
// bag by their tid.
uint64_t UIExchange_SellSignUpPopUp::Most() const {
    return thing.gsn ? thing.isUsable() : NetData::GetStackableItemCount(thing.tid);
}

void UIExchange_SellSignUpPopUp::EditCount() {
    editsCount = true;
    Mark(offer.itemCntBtn, offer.priceBtn);
    // The upper limit is fixed when editing starts, which is why Refresh starts it again when
    // fewer are left. An emptied field counts as 1.
    offer.pad.Edit({.value = sellItemCount, .least = 1, .most = Most()}, [this](uint64_t typed) {
        sellItemCount = std::max<uint64_t>(1, typed);
        Refresh();
    });
}

void UIExchange_SellSignUpPopUp::EditPrice() {
    editsCount = false;
    Mark(offer.priceBtn, offer.itemCntBtn);
    offer.pad.Edit({.value = sellPrice, .least = Least(), .most = MostPrice(), .meant = Meant}, [this](uint64_t price) {
        sellPrice = price;
        Refresh();
    });
}

void UIExchange_SellSignUpPopUp::Refresh() {
    const uint64_t most = Most();
    // Past this line there is at least one to offer, so the count brought down below stays above 0
    // and the price can be divided by it.
    if (!most) return Close();
    if (sellItemCount > most) {  // some of them were used meanwhile
        sellItemCount = most;
        if (editsCount) EditCount();
    }
    const uint32_t currency = ConfigNumber(config::MarketCurrency), feeItem = ConfigNumber(config::MarketFeeItem);
    // Depends on the price for all together, not on the count.
    const uint64_t fee = MarketFees::Registration(sellPrice);
    offer.itemCntBtn.Set(Format("{0:N0}", sellItemCount));
    offer.priceBtn.Set(Format("{0:N0}", sellPrice));
    offer.minPriceCostGroup.InitAtExchangeMarket(currency, double(Least()));
    // 1,000 for 3 comes to about 333.33 each; it is for show and is not sent.
    offer.perPriceCostGroup.InitAtExchangeMarket(currency, double(sellPrice) / double(sellItemCount));
    offer.registrationFeeCostGroup.InitAtExchangeMarket(feeItem, double(fee));
    // Colour 1 marks a fee that cannot be paid, by the same comparison that makes Register refuse.
    offer.registrationFeeCostGroup.SetCostTextColor(NetData::GetStackableItemCount(feeItem) >= fee ? 0 : 1);
    offer.sellNotiText.Set(GetLocaleFormatByTid("CommonUI_1769", Format("{0:#,0.#}", MarketFees::CommissionPercent())));
    registBtn.SetInteractable(!asking);
}

// Works on copies, so nothing typed while the answer is awaited changes what was asked for.
// isOffered is made before the request goes out and turns the reply into yes or no.
static platform::Task<bool> PutUp(InvenSlotData thing, uint64_t count, uint64_t price) {
    const Departed isOffered({thing});
    const bool isDone = isOffered(co_await MClient::OnReqTradeAdd(thing.gsn, thing.tid, count, price).Soon());
    if (isDone) UIMgr::Say(said::OfferedForSale);
    co_return isDone;
}

void UIExchange_SellSignUpPopUp::Register() {
    // With a limit of 10, the tenth offer still passes and the eleventh is refused.
    if (int(NetData::GetValidTradeMarketSellInfos().size()) >= GetConfigValue1_Tid(config::MarketOffersAtOnce))
        return UIMgr::Refuse("CommonUI_1770");
    if (NetData::GetStackableItemCount(ConfigNumber(config::MarketFeeItem)) < MarketFees::Registration(sellPrice))
        return UIMgr::Refuse("CommonUI_1771");
    asking.Run([this] { return PutUp(thing, sellItemCount, sellPrice); },
               [this](bool isOffered) {
                   // After a refusal the window stays open with the count and price as they were.
                   if (isOffered) Close();
               });
}
