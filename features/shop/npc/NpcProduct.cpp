/*
 * Draws one village product and, separately, the control for how many of it are bought each time.
 * NpcProduct::Show looks up the item behind the product, then settles whether it is barred and
 * what it costs. In BoughtEachTime the slider, the ten-more button and the typed number all go
 * through Change, which caps the count at most and reports it to the callback. Show only brings
 * the controls in line with the count and reports nothing.
 */
#include "features/shop/npc/NpcProduct.h"

#include <algorithm>
#include <cmath>

#include "client/model/items/Items.h"
#include "gamedata/lookups/Item.h"
#include "gamedata/lookups/Locale.h"
#include "gamedata/lookups/Shop.h"
#include "gamedata/rows/Item_InfoTable.h"
#include "gamedata/rows/Shop_InfoTable.h"
#include "gamedata/rows/Shop_ProductListTable.h"
#include "platform/text/Format.h"
#include "rules/shop/Buying.h"
#include "ui/layout/LayoutFile.h"
#include "ui/popup/UIPopUp.h"

using namespace GameCoreGroupLowData;
using platform::Format;

static const ui::LayoutFile product{"NpcProduct", R"(
    left      8,0      item@48
    topleft   66,8     nameText~text.name 250x24
    topleft   66,34    limitText~text.small 150x20
    topleft   66,34    lockText~text.lock 150x20
    bottomright 12,6   row 6  priceIcon@18 priceText~text.value 86x22
)"};
static const ui::LayoutFile count{"BoughtEachTime", R"(
    right     0,0      row 10 autoSlider~slider 130x24 tenMoreBtn~button.small 48x28 autoCountBtn~button.small 56x28
)"};

NpcProduct::NpcProduct(Node* parent, const char* name) : View(parent, name) {
    item.SetCatchesPointer(false);  // a press on it is one on the row
}

void NpcProduct::Show(const Shop_InfoTable& product) {
    const Shop_ProductListTable* goods = GetShopProductTableByID(product.ProductListID);
    const Item_InfoTable* row = goods ? GetItemInfoByTid(goods->ItemID) : nullptr;
    if (row)
        item.Init_View(InvenSlotData(goods->ItemID, goods->ItemCount, 0, goods->EnchanteGrade));
    else
        item.Clear();
    nameText.Set(row ? GetLocaleByTid(row->ItemName) : std::string_view());
    nameText.OnColorChangerByGrade(row ? row->ItemGrade : 0);

    const Refusal barred = ShopHelper::BarredFrom(product);
    // Having no units left bars a product too, but then the limit text stays. Only a refusal swaps
    // in the lock text, which lies at the same place, so just one of them is active.
    isBarred = barred.IsRefused() || !ShopHelper::UnitsLeft(product);
    lockText.SetActive(barred.IsRefused());
    lockText.Set(barred.Text());
    limitText.SetActive(!barred.IsRefused());
    limitText.Set(ShopHelper::LimitText(product));
    ShowPrice(ShopHelper::PriceOf(product));
}

void NpcProduct::ShowPrice(Cost price) {
    ui::ShowItem(priceIcon, price.tid);
    priceText.SetActive(price.tid);
    priceText.Set(Format("{0:N0}", price.count));
    priceText.OnColorChanger(NetData::GetStackableItemCount(price.tid) < price.count ? 1 : 0);
}

// ---- the count

BoughtEachTime::BoughtEachTime(Node* parent, const char* name) : View(parent, name) {
    // The share is rounded to a whole count: 0.26 of 40 is 10.4 and gives 10. Show isn't called
    // here, as the slider already stands where it was moved to.
    slider.OnChange([this](float share) { Change(uint64_t(std::lrint(share * float(most)))); });
    tenMoreBtn.OnClick(ui::Sound::Up, [this] {
        Change(count + 10u);
        Show();
    });
    countBtn.OnClick(ui::Sound::Select, [this] {
        UIPopUp::SetNpcShopCountPopup(GetLocaleByTid("CommonUI_0148"), 0, most, count, {Life(), [this](uint64_t typed) {
                                                                                            Change(typed);
                                                                                            Show();
                                                                                        }});
    });
}

uint32_t BoughtEachTime::MostOf(const Shop_InfoTable& product) {
    // A BuyLimitCount of 5 gives 5. Without one NPCShopAutoBuyMaxCount is taken, and if both are 0
    // the result is 1, so it can be given to Init as the maximum.
    return std::max<uint32_t>(1, product.BuyLimitCount ? product.BuyLimitCount : product.NPCShopAutoBuyMaxCount);
}

void BoughtEachTime::Init(uint32_t now, uint32_t atMost, platform::Callback<void(uint32_t)> action) {
    // The maximum must be at least 1, because Show divides by it. A count above it is cut down
    // without a call to the new action.
    most = atMost;
    count = std::min(now, most);
    changed = std::move(action);
    Show();
}

void BoughtEachTime::Change(uint64_t to) {
    count = uint32_t(std::min<uint64_t>(to, most));
    countBtn.Set(Format("{0:N0}", count));
    if (changed) changed(count);
}

void BoughtEachTime::Show() {
    // Set silently, or moving the slider from here would come back through Change with a rounded
    // share.
    slider.SetValueSilent(float(count) / float(most));
    countBtn.Set(Format("{0:N0}", count));
}
