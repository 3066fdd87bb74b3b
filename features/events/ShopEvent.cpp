/*
 * Shows an event's shop: the player's balance of the event's money, where it comes from, and the
 * products with their prices. UIShopEventContent::Show fills the purse and hands each product id
 * to a slot, which looks up the rest for itself. The red dot rule lists the products that can be
 * bought now and falls silent once a buy button has been pressed, through the seen record they
 * share.
 */
#include "features/events/ShopEvent.h"

#include <algorithm>

#include "client/model/items/Items.h"
#include "client/reddot/ReddotMgr.h"
#include "client/reddot/Seen.h"
#include "features/events/Doors.h"
#include "gamedata/lookups/Config.h"
#include "gamedata/lookups/Item.h"
#include "gamedata/lookups/Locale.h"
#include "gamedata/lookups/Shop.h"
#include "gamedata/rows/GetLocationInfoTable.h"
#include "gamedata/rows/Item_InfoTable.h"
#include "gamedata/rows/Shop_InfoTable.h"
#include "gamedata/rows/Shop_ProductListTable.h"
#include "platform/text/Format.h"
#include "rules/events/GameEvents.h"
#include "rules/shop/Buying.h"
#include "ui/kit/ItemLook.h"
#include "ui/layout/LayoutFile.h"
#include "ui/panel/UIMgr.h"

using namespace GameCoreGroupLowData;
using platform::Format;
using enum eEventType;

namespace {

SeenToday seen{"EventShopReddotDt_"};

bool CanBuy(const Shop_InfoTable& product) {
    const Cost price = ShopHelper::PriceOf(product);
    // The balance may equal the price: 300 in hand is enough for 300.
    return !ShopHelper::MayBuy(product).IsRefused() && NetData::GetStackableItemCount(price.tid) >= price.count;
}

// Of the shop that the configuration names. A look at anything in it will do for the day.
ReddotMgr::Rule news{eReddotContentsType::Event_Shop, {TimeUpdate, LevelUp, EventShopUpdate, ItemAdd, ItemUpdate}, [] {
                         ReddotMgr::Values values;
                         const int32_t shop = GetConfigValue1_Key("EventShop");
                         if (seen.IsSeen()) return values;
                         for (const Event_InfoTable* event : GameEvents::Listed(GameEvents::Kind::Shop)) {
                             // Other shop events get no red dot from this rule, even when their
                             // goods can be bought.
                             if (int32_t(event->TID) != shop) continue;
                             for (const uint32_t tid : event->Shop)
                                 if (const Shop_InfoTable* product = GetShopInfoTableByID(tid);
                                     product && CanBuy(*product))
                                     values.main.push_back(tid);
                             // The event's own badge joins only if at least one product went in.
                             if (!values.main.empty()) values.main.push_back(GameEvents::BadgeOf(*event));
                         }
                         return values;
                     }};

// The names before the tilde or the at sign are those that the header gives to the children, so a
// rename has to be made in both places.
const ui::LayoutFile layouts[] = {{"UIShopEventContent", R"(
    fill      0,0     column 10  purse products
)"},
                                  {"UIShopEventContent.purse", R"(
    size      0x84    section
    left      16,0    jaehwaImageMain@60
    left      90,-26  moneyTitle~text.caption 260x20
    left      90,-3   jaehwaINameText~text.name 260x26
    left      90,23   row 8  PlaceTitleText~text.muted procurement~text.line
    right     20,0    row 10  ItemCntTitleText~text.caption jaehwaCount~text.amount
)"},
                                  {"UIShopEventSlot", R"(
    size      0x78    plate
    left      12,0    item@60
    left      86,-14  Text_RewardName~text.name 330x26
    left      86,16   LimitLabelValue~text.muted 380x22
    right     160,0   row 6  jaehwaImage@24 count~text.value
    right     16,0    TextSoldOut~text.muted
    right     16,0    BuyBtn~button.small 126x42
)"}};

}  // namespace

void UIShopEventSlot::Show(uint32_t tid) {
    const Shop_InfoTable* product = GetShopInfoTableByID(tid);
    const auto* goods = product ? GetShopProductListTablesByGroup(product->ProductListID).First() : nullptr;
    const Item_InfoTable* row = goods ? GetItemInfoByTid(goods->ItemID) : nullptr;
    // A gap in the chain from product to first goods to item row leaves the slot hidden, so
    // everything below can use the three pointers unchecked.
    SetActive(row);
    if (!row) return;
    const Cost price = ShopHelper::PriceOf(*product);
    // With no units left the button gives way to a text in the same place. Lack of money only
    // changes the colour of the price and leaves the button.
    const bool isSoldOut = !ShopHelper::UnitsLeft(*product);
    item.Explain(goods->ItemID, goods->ItemCount);
    Text_RewardName.Set(GetLocaleByTid(row->ItemName));
    LimitLabelValue.Set(ShopHelper::LimitText(*product));
    LimitLabelValue.SetColor(isSoldOut ? ui::colour::kBad : ui::colour::kMute);
    ui::ShowItem(jaehwaImage, price.tid);
    count.Set(Format("{0:N0}", price.count));
    count.SetColor(NetData::GetStackableItemCount(price.tid) >= price.count ? ui::colour::kText : ui::colour::kBad);
    TextSoldOut.SetActive(isSoldOut);
    BuyBtn.SetActive(!isSoldOut);
    UIMgr::CreateReddotObject(&BuyBtn, {eReddotContentsType::Event_Shop}, {tid});
    BuyBtn.OnClick(ui::Sound::Press, [tid] {
        // Looking comes before sending: EventShopUpdate is one of the rule's events, and when the
        // rule runs it must already find the shop seen.
        seen.Look();
        ReddotMgr::SendEvent(eReddotContentsType::Event_Shop, {EventShopUpdate});
        UIMgr::OpenPanel<UIEventPurchasePopup>(tid);
    });
}

UIShopEventContent::UIShopEventContent(ui::Node* parent, const char* name) : UIEventContentBase(parent, name) {}

void UIShopEventContent::Show(const Event_InfoTable& event) {
    const Item_InfoTable* money = GetItemInfoByTid(event.EventMoney);
    // Without a row for the money the purse is hidden and its old contents stay untouched; the
    // products are still listed.
    purse.SetActive(money);
    if (money) {
        jaehwaImageMain.Explain(money->TID, 0);
        jaehwaINameText.Set(GetLocaleByTid(money->ItemName));
        jaehwaCount.Set(Format("{0:N0}", NetData::GetStackableItemCount(money->TID)));
        const auto* place = GetLocationInfoByGetLocationInfoGroup(money->GetLocation, 1).First();
        PlaceTitleText.SetActive(place);
        // With no place the text is emptied, as it may still hold that of another event.
        procurement.Set(place ? GetLocaleByTid(place->GetLocationInfoName) : std::string_view());
    }
    // The callback keeps a reference to the event's row, so the row has to live as long as the
    // list can ask for slots.
    products.SetScrollItems(
        int(event.Shop.size()), [&event](int at, UIShopEventSlot& slot) { slot.Show(event.Shop[size_t(at)]); }, false);
}
