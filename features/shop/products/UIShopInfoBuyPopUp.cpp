/*
 * Runs the dialog that buys a shop product. LateInit fixes whether it is about limited offers,
 * SetData chooses the product and Refresh draws it; turning a page goes through SetData again
 * while the dialog stays open. A purchase goes from Ask, which checks the money and wants a yes,
 * to BuyItem, which checks the rest and sends the request. A limited offer also runs a countdown,
 * whose end takes the offer off the client's list and closes the dialog through the button of a
 * message.
 */
#include "features/shop/products/UIShopInfoBuyPopUp.h"

#include <algorithm>

#include "client/model/items/Items.h"
#include "client/model/shop/BuyLimits.h"
#include "client/time/ServerTime.h"
#include "features/shop/products/Doors.h"
#include "features/shop/products/UIShopItemSlot.h"
#include "gamedata/lookups/Item.h"
#include "gamedata/lookups/Locale.h"
#include "gamedata/lookups/Said.h"
#include "gamedata/lookups/Shop.h"
#include "gamedata/rows/Item_InfoTable.h"
#include "gamedata/rows/Shop_InfoTable.h"
#include "gamedata/rows/Shop_LimitProductTable.h"
#include "gamedata/rows/Shop_ProductListTable.h"
#include "platform/text/Format.h"
#include "rules/shop/Buying.h"
#include "rules/texts/TimeTexts.h"
#include "ui/actions/Purchases.h"
#include "ui/actions/Refusals.h"
#include "ui/doors/Shop.h"
#include "ui/message/Messages.h"
#include "ui/message/UIUpdate.h"
#include "ui/panel/PanelFactory.h"
#include "ui/panel/UIMgr.h"
#include "ui/popup/UIPopUp.h"

using namespace GameCoreGroupLowData;
using platform::Format;

static PanelFactory<UIShopInfoBuyPopUp> factory;

void UIShopInfoBuyPopUp::AwakeInit() {
    UIBasePanel::AwakeInit();
    isLateInitializingClose = true;
    IconTagImage.SetAnchors({1, 1});  // on the corner of the product's sign
    IconTagImage.SetSizeDelta({26, 26});
    timeLeft.SetWording(StringHelper::GetRemainTimeLocaleDayEx);
    detailBtn.OnClick(ui::Sound::Press, [this] { UIMgr::OpenPanel<UIShopItemDetailPopUp>(shopInfoData->TID); });
    pages.OnTurn([this](int by) { Turn(by); });
    count.OnChange([this] { ShowPrice(); });
    BuyBtn.OnClick(ui::Sound::Press, [this] { Ask(); });
    RefreshOn(NetData::GoodsChangeEvent, events::ShopRefresh);
}

void UIShopInfoBuyPopUp::LateInit(uint32_t product, bool isLimited) {
    // Must be set before SetData, which starts the countdown and picks the pages by it.
    isLimitData = isLimited;
    SetData(product);
}

void UIShopInfoBuyPopUp::SetData(uint32_t product) {
    shopInfoData = GetShopInfoTableByID(product);
    // Cleared before the countdown stops, so that an empty text reported by the stop cannot be
    // taken for the end of the old offer.
    isCounting = false;
    timeLeft.Stop();
    if (!shopInfoData) return Close();
    count.Init(ShopHelper::MostAtOnce(*shopInfoData), 1);
    if (isLimitData) CountDown();
    Refresh();
}

// Those that a look at this one makes one think of, this one among them.
std::vector<uint32_t> UIShopInfoBuyPopUp::Pages() const {
    std::vector<uint32_t> products;
    if (isLimitData) {
        // The offers come from the client's own list; one without a table row is left out.
        for (const auto& one : NetData::GetIndexShopLimitProductList())
            if (const auto* row = GetShopLimitProductListTableByID(one->Tid)) products.push_back(row->LimitProduct);
        return products;
    }
    // Products are steps of one offer when they share both ShopGroup and StepGroup; those that are
    // not offered are skipped.
    for (const Shop_InfoTable* row : GetShopInfoByShopGroup(shopInfoData->ShopGroup))
        if (row->StepGroup == shopInfoData->StepGroup && ShopHelper::IsOffered(*row)) products.push_back(row->TID);
    return products;
}

void UIShopInfoBuyPopUp::Turn(int by) {
    const std::vector<uint32_t> products = Pages();
    // Pages do not wrap round: with the second of three shown the index is 1, so a step of 1 gives
    // 2 and turns, while one more would give 3 and does nothing.
    const auto to = std::ranges::find(products, shopInfoData->TID) - products.begin() + by;
    if (to >= 0 && to < std::ssize(products)) SetData(products[size_t(to)]);
}

void UIShopInfoBuyPopUp::Refresh() {
    if (!shopInfoData) return;
    const Shop_InfoTable& product = *shopInfoData;
    ImageMainIcon.SetSprite(product.ProductIcon);
    ShowLabel(IconTagImage, product);
    textName.Set(GetLocaleByTid(product.ProductIconName));
    // StepIconText {2, 5} shows as "2/5"; a first number of 0 hides the badge.
    const bool isStep = product.StepIconText.size() == 2 && product.StepIconText[0];
    textNumber.SetActive(isStep);
    if (isStep) textNumber.Set(Format("{0}/{1}", product.StepIconText[0], product.StepIconText[1]));
    textSaleNumber.SetActive(product.SaleIconText);
    textSaleNumber.Set(Format("-{0}%", product.SaleIconText));

    const auto* first = GetShopProductListTablesByGroup(product.ProductListID).First();
    const Item_InfoTable* item = first ? GetItemInfoByTid(first->ItemID) : nullptr;
    textInfo.Set(item ? GetLocaleFormatByTid("CommonUI_1448", GetLocaleByTid(item->ItemName), first->ItemCount) : "");
    const std::string limit = ShopHelper::LimitText(product);
    buyInfoLocaleText.SetActive(!limit.empty());
    textContentBuy.SetActive(!limit.empty());
    textContentBuy.Set(limit);
    // For a limited offer the countdown writes this text, so it is left alone here.
    if (!isLimitData) {
        constexpr std::string_view kNoEnd = "1970-01-01 00:00:00";
        const auto end = platform::DateTime::Parse(product.EndDate);
        // An EndDate equal to kNoEnd shows the Notice instead, or nothing when that is "0".
        // Another date is shown to the minute, and one that does not parse leaves the text empty,
        // which hides both the label and the text.
        const std::string text = product.EndDate == kNoEnd
                                     ? std::string(product.Notice == "0" ? "" : GetLocaleByTid(product.Notice))
                                 : end ? platform::ToText(*end, "yyyy-MM-dd HH:mm")
                                       : std::string();
        endDayLocaleText.SetActive(!text.empty());
        textContentEnd.SetActive(!text.empty());
        textContentEnd.Set(text);
    }
    count.SetActive(product.PurchasesAtOneTimeLimitCount != 1);

    const std::vector<uint32_t> products = Pages();
    // A product that is not among the pages gives an index equal to their number.
    pages.Show(size_t(std::ranges::find(products, product.TID) - products.begin()), products.size());
    ShowPrice();
}

void UIShopInfoBuyPopUp::ShowPrice() {
    if (!shopInfoData) return;
    const Cost price = ShopHelper::PriceOf(*shopInfoData, count.Count());
    const bool isFree = shopInfoData->BuyType == ShopHelper::kFree;
    // A price of 0 is payable whatever the player owns.
    const bool isPayable = !price.count || NetData::GetStackableItemCount(price.tid) >= price.count;
    BuyBtn.SetImage(isFree ? 0 : price.tid);
    BuyBtn.SetNameText(GetLocaleByTid(isFree ? "CommonUI_0183" : "CommonUI_0101"));
    BuyBtn.SetCountText(isFree ? std::string() : Format("{0:N0}", price.count));
    BuyBtn.Refresh_CountTextFontColor(isPayable ? 0 : 1);
    BuyBtn.ExternalEvent_SetOnOff(isPayable && !asking && !ShopHelper::MayBuy(*shopInfoData).IsRefused());
    const Item_InfoTable* bonus = GetItemInfoByTid(shopInfoData->GetMileageItem.Get(0));
    mileageLocaleText.SetActive(bonus);
    textMileage.SetActive(bonus);
    // The bonus grows with the count: 50 for one makes 150 for three.
    if (bonus)
        textMileage.Set(GetLocaleFormatByTid("CommonUI_1448", GetLocaleByTid(bonus->ItemName),
                                             shopInfoData->GetMileageItemCnt.Get(0) * count.Count()));
}

// ---- offers for a limited time

void UIShopInfoBuyPopUp::CountDown() {
    const Shop_LimitProductTable* row = GetShopLimitProductByLimitProduct(shopInfoData->TID);
    const auto* limited = row ? NetData::GetLimitProductData(row->TID) : nullptr;
    // Without a row or the client's own record there is no end to count down to, so the dialog
    // closes.
    if (!limited) return Close();
    // OfferEnded removes by the TID of this row, not by that of the product.
    offer = row->TID;
    // Set before Run, so that an offer already over still ends properly if the countdown reports
    // at once.
    isCounting = true;
    timeLeft.Run(ServerTime::Now(), ServerTime::ToDatatime(limited->ExpireDt));
}

void UIShopInfoBuyPopUp::OfferEnded() {
    // Cleared first, so that a further empty report cannot end the same offer twice.
    isCounting = false;
    NetData::LimitProductRemoveTid(offer);
    EventListner::TriggerEvent(events::limitedGoods);
    UIPopUp::SetPopup(GetLocaleByTid("LimitProduct_0001"), PopUpBtnStyle::OK, {this, [this] { Close(); }});
}

void UIShopInfoBuyPopUp::Close(float delayTime) {
    if (isLimitData) UIUpdate::instance()->ClosePanel(eMessageTypeNew::LimitProductPopup);
    UIBasePanel::Close(delayTime);
}

// ---- buying

void UIShopInfoBuyPopUp::Ask() {
    const Cost price = ShopHelper::PriceOf(*shopInfoData, count.Count());
    if (price.count && NetData::GetStackableItemCount(price.tid) < price.count)
        return void(UIPopUp::SetPopup(GetLocaleByTid(said::NotEnoughForThatMany), PopUpBtnStyle::OK));
    UIPopUp::SetPopup(GetLocaleByTid(said::GoOnWithPurchase), PopUpBtnStyle::YESNO, {this, [this] { BuyItem(); }});
}

void UIShopInfoBuyPopUp::BuyItem() {
    const Shop_InfoTable& product = *shopInfoData;
    // The question may be answered while an earlier purchase is still under way.
    if (asking) return;
    if (const Refusal refusal = ShopHelper::MayBuy(product); refusal.IsRefused()) {
        UIPopUp::SetPopup(refusal.Text(), PopUpBtnStyle::OK);
        return;
    }
    constexpr uint32_t kEntry = 2;  // to a contest, which is no thing
    // An entry brings no goods, so only other products need a list with something in it.
    if (product.ProductKind != kEntry && GetShopProductListTablesByGroup(product.ProductListID).empty()) {
        UIPopUp::SetReadyPopup();
        return;
    }
    // Room is checked for the whole count, not for one unit.
    if (!UILogic::Passes(ShopHelper::FitsBag(product, count.Count()))) return;
    asking.Run(
        [&] {
            return UILogic::BuyAndTell(ShopHelper::SoldAs(product).TID, uint32_t(count.Count()),
                                       product.BuyCostItem.Get(0), true);
        },
        [this](bool isBought) {
            if (!isBought) return;
            UIMgr::Say(said::ItemBought);
            Close();
        });
}
