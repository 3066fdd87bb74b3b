/*
 * Sends a shop purchase and publishes its count and origin when the answer is handled.
 */
#include "client/requests/Trade.h"

#include "client/model/shop/BuyLimits.h"
#include "client/requests/Ports.h"

namespace MClient {

Sent<ResShopBuy> OnReqShopBuy(uint32_t shopInfoTid, uint32_t count, uint32_t costItemTid, bool fromCashShop,
                              OnReply<ResShopBuy> callBack) {
    auto request = protocol::New<ReqShopBuy>();
    request->shop_info_tid = shopInfoTid;
    request->buy_count = count;
    request->cost_item_tid = costItemTid;
    // Each request carries its own copies, so with purchases of 3 and 4 pending, each answer is
    // handled with the right count.
    return OnSendMessage(std::move(request), std::move(callBack), kOwning, [count, fromCashShop] {
        isCash = fromCashShop;
        NetData::buyCount = count;
    });
}

}  // namespace MClient
