// What the game server answers about offers, purchases and proceeds on the players' market.
#include "client/model/items/InventorySort.h"
#include "client/model/items/Items.h"
#include "client/model/market/Market.h"
#include "client/receive/RecvHandler.h"
#include "features/market/Events.h"
#include "features/market/TradeServer.h"
#include "protocol/message_social.h"
#include "rules/items/Gains.h"

using namespace projectvosk_messages;
using projectvosk_enum::eItemPosition;
using RecvHandler::On;

namespace {

// All counts are new totals.
void SetCount(const auto& stack) {
    // An absent stack is skipped, so the handlers can pass on each part of an answer unchecked.
    if (stack) NetData::AddItemData(stack->Tid, stack->Cnt, false);
}
void Move(const auto& item) {
    // The piece stays in the player's data, and only its position changes.
    if (item) NetData::EquipmentChangeeItemPosition(item->Gsn, eItemPosition(item->ItemPosition));
}

On<ResTradeAdd> offered{[](ResTradeAdd& answer) {
    // The model is brought up to date before anybody is told, because listeners read it when the
    // event reaches them.
    SetCount(answer.enroll_charge_item);
    SetCount(answer.RemoveItemInfo);
    Move(answer.RemoveEquipmentInfo);
    NetData::AddTradeMarketInfo(answer.TradeMarketinfo);
    Tell(events::RefreshSellItemList);
    NetData::TriggerGlobalEvent(GlobalEventType::Goods);
    NetData::TriggerGlobalEvent(GlobalEventType::Inventory);
}};

On<ResTradeCancel> takenBack{[](ResTradeCancel& answer) {
    // Gear comes back by a change of position, not as a new piece, since offering it only moved
    // it.
    NetData::RemoveTradeMarketInfo(answer.TradeMarketGsn);
    SetCount(answer.AddItemInfo);
    Move(answer.AddEquipmentInfo);
    Tell(events::RefreshSellItemList);
    NetData::TriggerGlobalEvent(GlobalEventType::Inventory);
}};

On<ResTradeBuy> bought{[](const Reply<ResTradeBuy>& reply) {
    UIExchangeMarketMgr::SetRenewCoolTimeZeroAll();  // one that somebody else bought first is gone too
    if (reply.error) return RecvHandler::ShowErrorMesseage(*reply.error);
    const ResTradeBuy& answer = *reply;
    if (const auto& stack = answer.AddItemInfo) {
        // Cnt is a total, so the chat line uses the amount AddItemData returns instead. Zero or
        // less is not announced.
        const int64_t came = NetData::AddItemData(stack->Tid, stack->Cnt, false);
        if (came > 0) UILogic::ShowItemGetChatMsg(stack->Tid, uint64_t(came));
    }
    if (const auto& item = answer.AddEquipmentInfo) {
        // Unlike gear taken back from the market, a bought piece is new to the player and has to
        // be added whole.
        NetData::AddEquipmentInfo(item, true);
        NetData::AddSortItem(item->Tid, item->Gsn);
        UILogic::ShowItemGetChatMsg(item->Tid, 1);
    }
    // UIExchangePanel::Buy searches this history when the connection broke before its reply came.
    NetData::AddTradeMarketBuyHistoryInfo(answer.TradeMarketBuyHistoryinfo);
    SetCount(answer.UseItemInfo);
    NetData::TriggerGlobalEvent(GlobalEventType::Goods);
    NetData::TriggerGlobalEvent(GlobalEventType::Inventory);
}};

On<ResTradeCalculate> settled{[](ResTradeCalculate& answer) {
    NetData::AddTradeMarketInfo(answer.TradeMarketinfo);
    NetData::AddTradeMarketCalculateHistoryInfo(answer.TradeMarketCalculateHistoryinfo);
    SetCount(answer.AddItemInfo);
    NetData::TriggerGlobalEvent(GlobalEventType::Goods);
}};

// Needs no function: the bookmark list was changed locally before the request went out.
On<ResTradeBookMarkUpdate> bookmarked;

On<NotiTardeMarketInfo> changed{[](NotiTardeMarketInfo& notice) {
    if (!notice.TradeMarketinfo) return;
    // Stored before the event at the end, which carries only the offer's number, so listeners have
    // to look the rest up.
    NetData::AddTradeMarketInfo(notice.TradeMarketinfo);
    const bool isSold = notice.TradeMarketinfo->trade_type == projectvosk_enum::eTradeType::TradeType_SellComplete;
    // Only a completed sale removes the piece, and a zero gsn means that there is none to remove.
    if (const uint64_t gsn = notice.TradeMarketinfo->sell_info_item_gsn; isSold && gsn)
        NetData::DeleteEquipmentInfo(gsn);  // it lay with the market until now
    Tell(events::UpdateExchangeMarketInfo, notice.TradeMarketinfo->trade_market_gsn);
}};

}  // namespace
