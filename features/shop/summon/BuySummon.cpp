/*
 * Uses a summon from the bag if there is one, and otherwise buys one. After a lost connection the
 * bag decides whether the purchase went through.
 */
#include "features/shop/summon/BuySummon.h"

#include "client/model/items/Items.h"
#include "client/model/shop/BuyLimits.h"
#include "gamedata/lookups/Said.h"
#include "gamedata/rows/Shop_InfoTable.h"
#include "ui/actions/Purchases.h"
#include "ui/actions/UseItem.h"
#include "ui/message/Messages.h"

// The product is held by reference across the wait, so it must outlive the task.
platform::Task<bool> BuySummon(const Shop_InfoTable& product, uint32_t costItem) {
    const auto useOwned = [&product] {
        if (!NetData::GetStackableItemCount(product.ItemBuyAutoUse)) return false;
        NetData::LastShopBuyProductId = product.TID;  // what "Summon again" offers
        UILogic::OnTypeActionUse(product.ItemBuyAutoUse, 1, 0);
        return true;
    };
    if (useOwned()) co_return true;
    const UILogic::Purchase purchase = co_await UILogic::Buy(product.TID, 1, costItem, true);
    if (!purchase.wasLost) co_return purchase.isDone;
    if (useOwned()) co_return true;
    UIMgr::Refuse(said::ConnectionLost);
    co_return false;
}
