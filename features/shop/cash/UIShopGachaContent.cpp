/*
 * Shows a card for each group of summon products and buys from it. Refresh picks one product per
 * group and hands it to a slot, whose SetData loads the whole group: entry 0 belongs to the first
 * button, entry 1 to the second. PriceOf decides what a press would cost, both when a button is
 * drawn and when it is pressed, so the two follow the same rule. The lock object doubles as state,
 * as drawing and buying both read whether it is switched on.
 */
#include "features/shop/cash/UIShopGachaContent.h"

#include <algorithm>

#include "client/model/items/Items.h"
#include "client/time/TimeEventAlarm.h"
#include "features/shop/products/Doors.h"
#include "features/shop/products/ShopBadges.h"
#include "features/shop/summon/BuySummon.h"
#include "features/shop/summon/SkipMode.h"
#include "gamedata/lookups/Locale.h"
#include "gamedata/lookups/Said.h"
#include "gamedata/lookups/Server.h"
#include "gamedata/lookups/Shop.h"
#include "gamedata/rows/Shop_InfoTable.h"
#include "platform/text/Format.h"
#include "rules/items/Price.h"
#include "rules/shop/Buying.h"
#include "ui/kit/ItemLook.h"
#include "ui/kit/ReddotObject.h"
#include "ui/layout/LayoutFile.h"
#include "ui/panel/UIMgr.h"
#include "ui/popup/UIPopUp.h"

using namespace GameCoreGroupLowData;
using platform::Format;

static const ui::LayoutFile layout{"UIShopGachaContent", R"(
    top          0,0   ShopGachaScrollRect 1160x420
    bottomright  0,6   SkipToggle~check 320x32
)"};
static const ui::LayoutFile card{"UIShopGachaContentSlot", R"(
    size      340x400  card
    top       0,20     productIcon@120
    top       0,150    nameText~text.card 310x44
    topright  10,10    infoBtn~button.sign:information-outline @32
    top       0,200    row 6  ticketIcon@26 ticketText~text.value 40x26
    top       0,228    noTicketsText~text.muted.centre 300x22
    bottom    0,76     buyBtn:0~button.blue 300x52
    bottom    0,14     buyBtn:1~button.gold 300x52
    fill      0,0      lockObj~cover
)"};
static const ui::LayoutFile lock{"UIShopGachaContentSlot.lockObj", "centre 0,30 lockText~text.lock 300x40"};

static bool IsPayable(const Cost& price) { return NetData::GetStackableItemCount(price.tid) >= price.count; }

// What pressing would take: one that lies in the bag already, or else tickets, or else diamonds.
static Cost PriceOf(const Shop_InfoTable& product) {
    // Tickets are not mixed with the second cost: with 9 held and 10 asked, the whole second cost
    // is returned. It comes back without a check, so callers have to ask IsPayable themselves.
    const Cost own{product.ItemBuyAutoUse, 1}, tickets{product.BuyCostItem.Get(0), product.BuyCostItemCnt.Get(0)};
    if (own.tid && IsPayable(own)) return own;
    return IsPayable(tickets) ? tickets : Cost{product.BuyCostItem.Get(1), product.BuyCostItemCnt.Get(1)};
}

UIShopGachaContentSlot::UIShopGachaContentSlot() {
    lockText.SetAlign(ui::Along::Centre);
    // The handlers keep only the button's index and read group at the press, so they stay right
    // when SetData gives this slot another product.
    for (int button = 0; button < 2; ++button)
        BuyBtn[button].OnClick(ui::Sound::Press, [this, button] { BuyItem(button); });
    infoBtn.OnClick(ui::Sound::Press, [this] { UIMgr::OpenPanel<UIShopItemDetailPopUp>(group[0]->TID); });
}

void UIShopGachaContentSlot::SetData(const Shop_InfoTable& product) {
    const auto rows = GetShopInfoByShopGroup(product.ShopGroup);
    group.assign(rows.begin(), rows.end());
    bgImage.SetSprite(product.ProductIcon);
    titleText.Set(GetLocaleByTid(product.ProductIconName));
    const uint32_t ticket = product.BuyCostItem.Get(0);
    const uint64_t owned = NetData::GetStackableItemCount(ticket);
    ui::ShowItem(cardImage, ticket);
    cardCount.Set(Format("x{0:N0}", owned));
    cardCount.OnColorChanger(owned ? 0 : 1);
    noPriceTag.SetActive(!owned);
    const Refusal barred = ShopHelper::BarredFrom(product);
    // This has to come before the loop, because ShowPrice reads the lock to decide whether a
    // button is on.
    m_lockObj.SetActive(barred.IsRefused());
    lockText.Set(barred.Text());
    for (int button = 0; button < 2; ++button) {
        ShowPrice(button);
        // The dot depends on the tickets owned and not on the price shown: 7 tickets mark the
        // first button but not the second.
        if (owned >= (button ? 10 : 1) && !barred.IsRefused())
            UIMgr::CreateReddotObject(&BuyBtn[button], {eReddotContentsType::Shop}, {product.TID});
        else
            UIMgr::ClearReddotObject(&BuyBtn[button]);
    }
}

void UIShopGachaContentSlot::ShowPrice(int button) {
    ButtonComponent& buy = BuyBtn[button];
    buy.SetActive(size_t(button) < group.size());
    // A group with a single product has no second button, and going on would read past the end of
    // group.
    if (size_t(button) >= group.size()) return;
    const Cost price = PriceOf(*group[size_t(button)]);
    buy.SetNameText(GetLocaleFormatByTid("CommonUI_1817", button ? 10 : 1));
    buy.SetImage(price.tid);
    buy.SetCountText(price.count);
    buy.SetCountTextColor(IsPayable(price) ? 0 : 1);
    buy.ExternalEvent_SetOnOff(IsPayable(price) && !m_lockObj.IsSwitchedOn());
}

// What was bought is used at once, and that starts the summon.
void UIShopGachaContentSlot::BuyItem(int button) {
    constexpr int64_t kPause = 5000;
    const Shop_InfoTable& product = *group[size_t(button)];
    // Worked out anew at the press, since the bag may have changed after the button was drawn.
    const Cost price = PriceOf(product);
    if (!IsPayable(price))
        return void(UIPopUp::SetPopup(GetLocaleByTid(said::NotEnoughForThatMany), PopUpBtnStyle::OK));
    // The cool time is asked last, so a press stopped by its price or by the lock doesn't get that
    // far. The key names neither card nor button, so they all share it.
    if (m_lockObj.IsSwitchedOn() || TimeEventAlarm::GetRefreshTime(kPause, "ShopGachaButtonCoolTime").isCoolTime)
        return;
    buying.Run([&] { return BuySummon(product, price.tid); }, [](bool) { ShopBadges::LookAtSummons(); });
}

UIShopGachaContent::UIShopGachaContent(Node& parent, const char* name) : View(&parent, name) {
    SkipToggle.OnChange(ui::Sound::Press, SummonSkip::Set);
}

// Set silently, so that showing the stored choice doesn't run OnChange and store it again.
void UIShopGachaContent::SetSkipToggle() { SkipToggle.SetOnSilent(SummonSkip::IsOn()); }

void UIShopGachaContent::Refresh() {
    constexpr uint32_t kSummons = 1;
    std::vector<const Shop_InfoTable*> cards;  // the first product of each group
    for (const Shop_InfoTable* product : GetShopInfoList(ShopHelper::kCashShop, kSummons))
        if (product->ProductOnFlag && IsOfferedHere(product->ServerApplyGroup, NoServers::Everywhere) &&
            std::ranges::find(cards, product->ShopGroup, &Shop_InfoTable::ShopGroup) == cards.end())
            cards.push_back(product);
    // Counted before the move: the order in which arguments are evaluated isn't fixed, so cards
    // could already be empty if its size were read inside the call.
    const int count = int(cards.size());
    ShopGachaScrollRect.SetScrollItems(
        count, [cards = std::move(cards)](int at, UIShopGachaContentSlot& slot) { slot.SetData(*cards[size_t(at)]); },
        false);
}
