/*
 * Draws a product's card and opens the buying dialog from it. SetData fills the card from one
 * table row and keeps a pointer to that row, which both click handlers read when pressed. So
 * SetData must come before the first press, and the row must live as long as the card shows it.
 * The money owned and the units left are read only in SetData, so a card has to be given its
 * product again to follow a change in them.
 */
#include "features/shop/products/UIShopItemSlot.h"

#include "client/model/items/Items.h"
#include "features/shop/products/Doors.h"
#include "features/shop/products/ShopBadges.h"
#include "gamedata/lookups/Locale.h"
#include "gamedata/rows/Shop_InfoTable.h"
#include "platform/text/Format.h"
#include "rules/shop/Buying.h"
#include "ui/doors/Shop.h"
#include "ui/kit/ItemLook.h"
#include "ui/kit/ReddotObject.h"
#include "ui/layout/LayoutFile.h"
#include "ui/panel/UIMgr.h"

using GameCoreGroupLowData::GetLocaleByTid;
using platform::Format;

// The names here are those the members in the header are constructed with, so a renaming has to be
// done in both places.
static const ui::LayoutFile layout{"UIShopItemSlot", R"(
    size      212x272  card
    fill      0,0      btn~dim.clear
    top       0,18     productIcon@96
    topleft   8,8      stepBadge~badge
    topleft   8,36     saleBadge~badge
    topright  8,8      detailBtn~button.sign:information-outline @30
    topright  8,44     labelIcon@30
    top       0,122    nameText~text.card 196x44
    top       0,168    limitText~text.muted.centre 196x40
    bottom    0,38     mileage 180x22
    bottom    0,10     row 10  price 90x24 otherPrice 90x24
    fill      0,0      lockObj~cover
)"};
static const ui::LayoutFile lock{"UIShopItemSlot.lockObj", "centre 0,30 lockText~text.lock 190x60"};
static const ui::LayoutFile sum{"UIShopItemSlot::Price", "centre 0,0 row 5 icon@20 text~text.value"};

void ShowLabel(ui::Icon& icon, const Shop_InfoTable& product) {
    // Both an empty text and "0" mean no label.
    icon.SetActive(!product.LabelIcon.empty() && product.LabelIcon != "0");
    if (icon.IsSwitchedOn()) icon.SetSprite(product.LabelIcon);
}

UIShopItemSlot::UIShopItemSlot() {
    textLVOut.SetAlign(ui::Along::Centre);
    buyBtn.OnClick(ui::Sound::Press, [this] { OnClickBtn_Buy(); });
    detailBtn.OnClick(ui::Sound::Press, [this] { UIMgr::OpenPanel<UIShopItemDetailPopUp>(shopInfoData->TID); });
}

void UIShopItemSlot::Price::Set(uint32_t item, const std::string& count, bool isMissing) {
    // An empty count hides the whole line, icon included; SetData relies on this where there is no
    // second price or bonus.
    SetActive(!count.empty());
    ui::ShowItem(icon, item);
    text.Set(count);
    text.OnColorChanger(isMissing ? 1 : 0);
}

void UIShopItemSlot::SetData(const Shop_InfoTable& product) {
    shopInfoData = &product;
    ImageMainIcon.SetSprite(product.ProductIcon);
    ShowLabel(IconTagImage, product);
    textName.Set(GetLocaleByTid(product.ProductIconName));
    const bool isStep = product.StepIconText.size() == 2;
    textNumber.SetActive(isStep);
    if (isStep) textNumber.Set(Format("{0}/{1}", product.StepIconText[0], product.StepIconText[1]));
    textSaleNumber.SetActive(product.SaleIconText);
    textSaleNumber.Set(Format("-{0}%", product.SaleIconText));

    const auto show = [](Price& at, uint32_t item, uint64_t count, bool isPrice) {
        // A cost of 500 with 300 owned shows "500" as missing; a bonus of 50 shows "+50" and is
        // never missing. Item 0 or count 0 gives an empty text, which hides the line.
        at.Set(item, item && count ? Format(isPrice ? "{0:N0}" : "+{0:N0}", count) : std::string(),
               isPrice && NetData::GetStackableItemCount(item) < count);
    };
    show(price, product.BuyCostItem.Get(0), product.BuyCostItemCnt.Get(0), true);
    show(otherPrice, product.BuyCostItem.Get(1), product.BuyCostItemCnt.Get(1), true);
    show(mileage, product.GetMileageItem.Get(0), product.GetMileageItemCnt.Get(0), false);
    // Has to come after the calls above, which would otherwise hide a price of 0 or write over
    // this text.
    if (product.BuyType == ShopHelper::kFree) price.Set(0, std::string(GetLocaleByTid("CommonUI_0183")), false);

    const Refusal barred = ShopHelper::BarredFrom(product);
    const bool isSoldOut = !ShopHelper::UnitsLeft(product);
    textCount.Set(ShopHelper::LimitText(product));
    lockObj.SetActive(barred.IsRefused() || isSoldOut);
    // A reason that bars the player goes before the sold-out text. With neither, the text is set
    // but stays hidden with lockObj.
    textLVOut.Set(barred.IsRefused() ? barred.Text() : std::string(GetLocaleByTid("CommonUI_1779")));
    // The else clears the mark that a free product may have left on this card.
    if (product.BuyType == ShopHelper::kFree)
        UIMgr::CreateReddotObject(this, {eReddotContentsType::Shop}, {product.TID});
    else
        UIMgr::ClearReddotObject(this);
}

// One that is sold out still shows what it was.
void UIShopItemSlot::OnClickBtn_Buy() {
    if (ShopHelper::BarredFrom(*shopInfoData).IsRefused()) return;
    if (shopInfoData->BuyType == ShopHelper::kFree) ShopBadges::LookAtGifts();
    UIMgr::OpenPanel<UIShopInfoBuyPopUp>(shopInfoData->TID, false);
}
