// Summoning again without leaving the stage.
#include "client/model/items/Items.h"
#include "client/model/shop/BuyLimits.h"
#include "features/shop/summon/BuySummon.h"
#include "features/shop/summon/GachaEventPanel.h"
#include "features/shop/summon/SummonShow.h"
#include "gamedata/lookups/Item.h"
#include "gamedata/lookups/Locale.h"
#include "gamedata/lookups/Shop.h"
#include "gamedata/rows/Item_NormalTable.h"
#include "gamedata/rows/Shop_InfoTable.h"
#include "rules/shop/Buying.h"
#include "ui/actions/UseItem.h"
#include "ui/message/Messages.h"
#include "ui/panel/UIMgr.h"
#include "ui/popup/UIPopUp.h"

using namespace GameCoreGroupLowData;

// With another item of the first one or with what was bought, else with the product that was bought last: for tickets,
// or else for diamonds.
std::optional<SummonShow::Offer> SummonShow::FindOffer() const {
    const Shop_InfoTable* product = GetShopInfoTableByID(NetData::LastShopBuyProductId);
    for (const uint32_t own : {item, product ? uint32_t(product->ItemBuyAutoUse) : 0})
        if (own && NetData::GetStackableItemCount(own)) return Offer{.costItem = own, .count = 1};
    const Item_NormalTable* used = product ? GetItemNormalByTid(product->ItemBuyAutoUse) : nullptr;
    constexpr uint32_t kSummon = 1;
    if (!used || used->RewardDirectType != kSummon || ShopHelper::MayBuy(*product).IsRefused()) return {};
    std::optional<Offer> forDiamonds;
    for (size_t at = 0; at < product->BuyCostItem.size(); ++at) {
        const Offer price{product->TID, product->BuyCostItem[at], product->BuyCostItemCnt.Get(at)};
        if (price.costItem == GoodsInfo::DiaTid())
            forDiamonds = forDiamonds.value_or(price);
        else if (price.costItem && NetData::GetStackableItemCount(price.costItem) >= price.count)
            return price;
    }
    return forDiamonds;
}

void SummonShow::ShowOffer() {
    offer = FindOffer();
    if (offer)
        panel->Offer(offer->costItem, offer->count);
    else
        panel->retryBtn.SetActive(false);
}

void SummonShow::Again() {
    if (isAsking) return;
    if (!offer) return UIMgr::Say("CommonUI_0949");
    if (!offer->product || offer->costItem != GoodsInfo::DiaTid() || mayPayDiamonds) return Ask();
    UIPopUp::SetPopup(GetLocaleFormatByTid("CommonSMG_0094", GetLocaleByTid("ItemName_1001_0001")),
                      PopUpBtnStyle::YESNO, {this, [this] {
                                                 mayPayDiamonds = true;
                                                 Ask();
                                             }});
}

// What comes begins the next one; until then there is nothing more to ask for. When nothing comes, what was bought may
// lie in the bag by now.
void SummonShow::Ask() {
    isAsking = true;
    panel->retryBtn.SetInteractable(false);
    const auto replied = [this](bool isDone) {
        constexpr double kComesSoon = 5;
        if (!isAsking) return;  // the next one has begun already
        if (!isDone) return End();
        After(kComesSoon, "Ask", [this] {
            isAsking = false;
            ShowOffer();
        });
    };
    if (const Shop_InfoTable* product = GetShopInfoTableByID(offer->product))
        buying.Run([&] { return BuySummon(*product, offer->costItem); }, replied);
    else
        UILogic::OnTypeActionUse(offer->costItem, 1, 0, {this, [replied](const auto& reply) { replied(bool(reply)); }});
}
