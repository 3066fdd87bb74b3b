/*
 * Runs the dialog in which a purchase is confirmed or an own offer is taken back. LateInit takes
 * over the offer with its callbacks, Refresh measures it against the purse, and Buy checks once
 * more before it calls back to whoever opened the dialog. The actual request is made by that
 * callback, not here.
 */
#include "features/market/UIExchange_ItemBuyPopUp.h"

#include "client/model/items/Inventory.h"
#include "client/model/items/Items.h"
#include "gamedata/lookups/Locale.h"
#include "gamedata/lookups/Said.h"
#include "rules/items/ItemUse.h"
#include "ui/message/Messages.h"
#include "ui/panel/PanelFactory.h"
#include "ui/panel/UIMgr.h"
#include "views/market/PricedItemSlot.h"

using GameCoreGroupLowData::GetLocaleByTid;

static PanelFactory<UIExchange_ItemBuyPopUp> factory;

void UIExchange_ItemBuyPopUp::AwakeInit() {
    UIBasePanel::AwakeInit();
    isLateInitializingClose = true;
    cancelBtn.OnClick(ui::Sound::Close, [this] {
        Data.takeBack();
        Close();
    });
    buyBtn.OnClick(ui::Sound::Press, [this] { Buy(); });
    RefreshOn(NetData::GoodsChangeEvent);
}

void UIExchange_ItemBuyPopUp::LateInit(PurchaseOffer offer) {
    Data = std::move(offer);
    ShowPricedItem(Data.offer, invenObj, itemNameText);
    // A live takeBack callback makes this the button for taking the offer back, which may be
    // barred by mayTakeBack; without one it is a plain cancel that can always be pressed.
    cancelBtn.SetNameText(GetLocaleByTid(Data.takeBack.IsAlive() ? "CommonUI_0100" : "CommonUI_0026"));
    cancelBtn.SetInteractable(!Data.takeBack.IsAlive() || Data.mayTakeBack);
}

bool UIExchange_ItemBuyPopUp::IsPayable() const {
    return NetData::GetStackableItemCount(Data.offer.currency) >= Data.offer.price;
}

// The two prices are coloured separately. With 30 in the purse, a piece at 10 and the whole at
// 100, the first shows as affordable, the second doesn't, and buying stays off.
void UIExchange_ItemBuyPopUp::Refresh() {
    const bool hasForOne = double(NetData::GetStackableItemCount(Data.offer.currency)) >= Data.offer.EachPrice();
    itemEachPriceCostGroup.InitAtExchangeMarket(Data.offer.currency, Data.offer.EachPrice());
    itemEachPriceCostGroup.SetCostTextColor(hasForOne ? 0 : 1);
    itemPriceCostGroup.InitAtExchangeMarket(Data.offer.currency, double(Data.offer.price));
    itemPriceCostGroup.SetCostTextColor(IsPayable() ? 0 : 1);
    buyBtn.SetInteractable(IsPayable() && !asking);
}

void UIExchange_ItemBuyPopUp::Buy() {
    const InvenSlotData& item = Data.offer.item;
    // Room is checked before money, so someone who lacks both is told about the room.
    if (NetData::IsOverWeight(item.GetTotalWeight()) || !ItemHelper::HasRemainInventory(item.tid, item.cnt))
        return UIMgr::Refuse(said::TooHeavyToTake);
    if (!IsPayable()) return UIMgr::Refuse("GuildSysMsg_019");
    asking.Run([this] { return Data.buy(); },
               [this](bool isOver) {
                   // A result of false leaves the dialog open, so that the purchase can be tried
                   // again.
                   if (isOver) Close();
               });
}
