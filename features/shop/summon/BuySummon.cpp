#include "features/shop/summon/BuySummon.h"

#include "client/model/items/Items.h"
#include "client/requests/Trade.h"
#include "gamedata/rows/Shop_InfoTable.h"
#include "ui/actions/UseItem.h"

platform::Task<bool> BuySummon(const Shop_InfoTable& product, uint32_t costItem) {
    const uint32_t summon = product.ItemBuyAutoUse;
    const uint64_t before = NetData::GetStackableItemCount(summon);
    const auto reply = co_await MClient::OnReqShopBuy(product.TID, 1, costItem, true).Soon();
    if (reply || reply.error) co_return bool(reply);
    const bool isPaid = NetData::GetStackableItemCount(summon) > before;
    if (isPaid) UILogic::OnTypeActionUse(summon, 1, 0);
    co_return isPaid;
}
