/*
 * Buys a product and finds out whether that went through, even when the answer is lost. Buy sends
 * the request and, if neither reply nor error comes, judges by how often the product counts as
 * bought. BuyAndTell adds a message for that case only.
 */
#include "ui/actions/Purchases.h"

#include "client/model/character/CharInfo.h"
#include "client/model/shop/BuyLimits.h"
#include "client/requests/Trade.h"
#include "gamedata/lookups/Said.h"
#include "ui/message/Messages.h"

static uint32_t TimesBought(uint32_t product) {
    const auto* record = NetData::GetShopBuyData(product);
    return record ? uint32_t(record->total_buy_cnt) : 0;
}

platform::Task<UILogic::Purchase> UILogic::Buy(uint32_t product, uint32_t count, uint32_t costItem, bool isCash) {
    const uint64_t buyer = NetData::GetCharInfoCuid();
    // Counted before sending: 2 before and 3 after mean that the purchase went through though its
    // reply was lost.
    const uint32_t before = TimesBought(product);
    const auto reply = co_await MClient::OnReqShopBuy(product, count, costItem, isCash).Soon();
    if (reply || reply.error) co_return Purchase{.isDone = bool(reply)};
    // The count would now be another character's and prove nothing.
    if (buyer != NetData::GetCharInfoCuid()) co_return Purchase();  // somebody else plays by now
    co_return Purchase{.isDone = TimesBought(product) > before, .wasLost = true};
}

platform::Task<bool> UILogic::BuyAndTell(uint32_t product, uint32_t count, uint32_t costItem, bool isCash) {
    const Purchase purchase = co_await Buy(product, count, costItem, isCash);
    if (purchase.wasLost) purchase.isDone ? UIMgr::Say(said::ItemBought) : UIMgr::Refuse(said::ConnectionLost);
    co_return purchase.isDone;
}
