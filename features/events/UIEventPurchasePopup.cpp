// Buys so many of what an event's money is good for.
#include "client/model/items/Items.h"
#include "client/model/shop/BuyLimits.h"
#include "features/events/Doors.h"
#include "gamedata/lookups/Item.h"
#include "gamedata/lookups/Locale.h"
#include "gamedata/lookups/Said.h"
#include "gamedata/lookups/Shop.h"
#include "gamedata/rows/Item_InfoTable.h"
#include "gamedata/rows/Shop_InfoTable.h"
#include "gamedata/rows/Shop_ProductListTable.h"
#include "platform/text/Format.h"
#include "rules/shop/Buying.h"
#include "ui/actions/Purchases.h"
#include "ui/actions/Refusals.h"
#include "ui/kit/ButtonComponent.h"
#include "ui/kit/FontColor.h"
#include "ui/kit/InvenObject.h"
#include "ui/kit/OneRequest.h"
#include "ui/panel/PanelFactory.h"
#include "ui/popup/UIPopUp.h"
#include "views/items/CountStepper.h"

using namespace GameCoreGroupLowData;
using platform::Format;

// Buys a chosen number of one shop product. LateInit looks the product up and sets up the stepper,
// whose changes lead to ShowPrice. A press goes from Ask, which checks the balance and asks for a
// yes, to Buy, which checks the limits and the bag and then sends the request.
class UIEventPurchasePopup : public UIBasePanel {
public:
    UIEventPurchasePopup() : UIBasePanel({.form = Form::Dialog, .width = 640}) {}

    void AwakeInit() override {
        UIBasePanel::AwakeInit();
        isLateInitializingClose = true;
        cancelBtn.OnClick(ui::Sound::Close, [this] { Close(); });
        BuyBtn.OnClick(ui::Sound::Press, [this] { Ask(); });
        count.OnChange([this] { ShowPrice(); });
        RefreshOn(NetData::GoodsChangeEvent, events::ShopRefresh);
    }
    void LateInit(uint32_t tid) {
        product = GetShopInfoTableByID(tid);
        goods = product ? GetShopProductListTablesByGroup(product->ProductListID).First() : nullptr;
        const Item_InfoTable* row = goods ? GetItemInfoByTid(goods->ItemID) : nullptr;
        // Without goods or an item row there is nothing to sell, so the panel closes before the
        // rest is filled.
        if (!row) return Close();
        _InvenObject.Explain(goods->ItemID, goods->ItemCount);
        nameText.Set(GetLocaleByTid(row->ItemName));
        nameText.OnColorChangerByGrade(row->ItemGrade);
        // The first value is kept at 1 or more: a MostAtOnce of 0 becomes 1, while 5 passes
        // unchanged.
        count.Init(std::max(1u, ShopHelper::MostAtOnce(*product)), 1);
        // Only a limit of exactly 1 hides the stepper, as it leaves nothing to choose.
        count.SetActive(product->PurchasesAtOneTimeLimitCount != 1);
    }
    void Refresh() override {
        // Null before LateInit and after a lookup that failed.
        if (!product) return;
        const std::string limit = ShopHelper::LimitText(*product);
        textLimitCount.SetActive(!limit.empty());
        textLimitCount.Set(limit);
        ShowPrice();
    }

private:
    bool IsPayable() const {
        // PriceOf takes the count in, so the balance is compared with the whole price. The product
        // must be set, as it is not tested here.
        const Cost price = ShopHelper::PriceOf(*product, count.Count());
        return NetData::GetStackableItemCount(price.tid) >= price.count;
    }
    void ShowPrice() {
        if (!product) return;
        const Cost price = ShopHelper::PriceOf(*product, count.Count());
        // A price of 0 passes no item for the picture and shows a fixed text in place of the
        // number.
        BuyBtn.SetImage(price.count ? price.tid : 0);
        BuyBtn.SetCountText(price.count ? Format("{0:N0}", price.count) : std::string(GetLocaleByTid("CommonUI_0183")));
        BuyBtn.Refresh_CountTextFontColor(IsPayable() ? 0 : 1);
        BuyBtn.ExternalEvent_SetOnOff(IsPayable() && !asking && !ShopHelper::MayBuy(*product).IsRefused());
    }
    void Ask() {
        // The balance is checked here as well as in ShowPrice, so that a lack of money is told in
        // words.
        if (!IsPayable()) return void(UIPopUp::SetPopup(GetLocaleByTid(said::NotEnoughForThatMany), PopUpBtnStyle::OK));
        UIPopUp::SetPopup(GetLocaleByTid(said::GoOnWithPurchase), PopUpBtnStyle::YESNO, {this, [this] { Buy(); }});
    }
    void Buy() {
        // Asked again, because things may have changed while the question was open.
        if (const Refusal refusal = ShopHelper::MayBuy(*product); refusal.IsRefused())
            return void(UIPopUp::SetPopup(refusal.Text(), PopUpBtnStyle::OK));
        // A bag without room for the whole count ends it here, before anything is sent.
        if (!UILogic::Passes(ShopHelper::FitsBag(*product, count.Count()))) return;
        asking.Run(
            [this] {
                // The id sent comes from SoldAs, while the cost item comes from the product
                // itself.
                return UILogic::BuyAndTell(ShopHelper::SoldAs(*product).TID, uint32_t(count.Count()),
                                           product->BuyCostItem.Get(0), true);
            },
            [this](bool isBought) {
                // After a failure the panel stays open for another try.
                if (isBought) Close();
            });
    }

    ui::Text textTitle{this, "titleText", "CommonUI_1819"};
    ui::Button closeBtn{this, "closeBtn"};
    InvenObject _InvenObject{this, "item"};
    FontColor nameText{this, "nameText"};
    ui::Text textLimitCount{this, "textLimitCount"};
    CountStepper count{this, "count"};
    ui::Button cancelBtn{this, "cancelBtn", "CommonUI_0026"};
    ButtonComponent BuyBtn{this, "BuyBtn", "CommonUI_0101"};
    const Shop_InfoTable* product = nullptr;
    const Shop_ProductListTable* goods = nullptr;
    // The callback it is given redraws the buy button, whose state depends on whether a request is
    // running.
    OneRequest asking{[this] { ShowPrice(); }};
};
static PanelFactory<UIEventPurchasePopup> factory;
