/*
 * Declares the requests that store, sell, craft or trade the player's things. Most are objects
 * built from message members: calling one fills those members in order and sends the message, with
 * an optional callback and indicator flag at the end. Buying from a shop is an ordinary function,
 * since it must also keep values for the moment of the answer, when they can be read from isCash
 * and NetData::buyCount.
 */
#pragma once
#include "client/requests/Sender.h"
#include "protocol/message_character.h"
#include "protocol/message_contents.h"
#include "protocol/message_item.h"
#include "protocol/message_social.h"

// Storage, shops, crafting, the item collection, the market and relic prayer.
namespace MClient {

using namespace projectvosk_messages;

inline constexpr auto OnReqInvenToStorage = Owning(&ReqInvenToStorage::listAddStorageInfo);
inline constexpr auto OnReqStorageToInven = Owning(&ReqStorageToInven::listGetStorageInfo);
// Shows the indicator on every call, because the caller's flag can only add it, not take it away.
inline constexpr auto OnReqStorageSlotOpen = OwningIndicated(&ReqStorageSlotOpen::open_slot_count);
inline constexpr auto OnReqSellItem = Owning(&ReqSellItem::sell_item_array);
// Queued rather than Owning, so it isn't marked as changing the player's things.
inline constexpr auto OnReqShopLimitProductLog =
    Queued(&ReqShopLimitProductLog::Tid, &ReqShopLimitProductLog::PopupDt, &ReqShopLimitProductLog::PlatformId);
inline constexpr auto OnReqMakeItem = Owning(&ReqMakeItem::Tid, &ReqMakeItem::Materials, &ReqMakeItem::Cnt);
inline constexpr auto OnReqRegItemCollection =
    Owning(&ReqRegItemCollection::collection_tid, &ReqRegItemCollection::slot, &ReqRegItemCollection::item_tid,
           &ReqRegItemCollection::item_gsn);
inline constexpr auto OnReqTradeAdd =
    Owning(&ReqTradeAdd::ItemGsn, &ReqTradeAdd::ItemTid, &ReqTradeAdd::ItemCnt, &ReqTradeAdd::Price);
inline constexpr auto OnReqTradeCancel = Owning(&ReqTradeCancel::TradeMarketGsn);
inline constexpr auto OnReqTradeBuy = Owning(&ReqTradeBuy::TradeMarketGsn);
inline constexpr auto OnReqTradeCalculate = Owning(&ReqTradeCalculate::TradeMarketGsn);
inline constexpr auto OnReqTradeBookMarkUpdate = Queued(&ReqTradeBookMarkUpdate::JsonData);
// There is no member to deduce the message from, so its type is named, and a call takes just the
// callback and the indicator flag.
inline constexpr auto OnReqHallOfGodPray = Owning<ReqHallOfGodPray>();
inline constexpr auto OnReqHallOfGodPrayRelicLock =
    Owning(&ReqHallOfGodPrayRelicLock::relicid, &ReqHallOfGodPrayRelicLock::is_lock);
inline constexpr auto OnReqHallOfGodPrayRelicInit = Owning<ReqHallOfGodPrayRelicInit>();
inline constexpr auto OnReqHallOfGodPrayRelicSelect = Owning(&ReqHallOfGodPrayRelicSelect::relicid);

Sent<ResShopBuy> OnReqShopBuy(uint32_t shopInfoTid, uint32_t count, uint32_t costItemTid, bool isCash,
                              OnReply<ResShopBuy> callBack = {});
// While a purchase is being answered: whether it came from the cash shop.
inline bool isCash = false;

}  // namespace MClient
