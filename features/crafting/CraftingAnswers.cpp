/*
 * Books the server's answer to a make into the client's items and limits, and tells the dots when
 * a limit has moved.
 */
#include "client/model/items/Items.h"
#include "client/model/items/MakingLimits.h"
#include "client/receive/RecvHandler.h"
#include "client/reddot/ReddotMgr.h"
#include "protocol/message_item.h"
#include "rules/items/Gains.h"

using projectvosk_messages::ResMakeItem;

static RecvHandler::On<ResMakeItem> made{[](ResMakeItem& answer) {
    for (const auto& each : answer.Result) {
        RecvHandler::AddResultItems(each->ResultGetItem, true);
        RecvHandler::DeleteResultItems(each->ResultDelItem);
    }
    // The answer carries new totals; the chat names only the gain that AddStackItemInfo returns,
    // and stays silent at 0 or less.
    for (const auto& total : answer.AddItems)
        if (const int64_t gain = NetData::AddStackItemInfo(total); gain > 0)
            UILogic::ShowItemGetChatMsg(total->Tid, uint64_t(gain));
    for (const auto& left : answer.DelItems) NetData::AddStackItemInfo(left);
    if (!answer.LimitInfo) return;
    NetData::AddMakeItemLimitInfo(answer.LimitInfo);
    ReddotMgr::SendEvent(eReddotContentsType::ItemMake, {eEventType::MakeLimitUpdate});
}};
