/*
 * Works through a list of found items as a coroutine, sending one request at a time and waiting
 * for its answer before the next. Items that UIAutoDisassembleHelper doesn't accept are passed
 * over, and each success raises ItemFound.
 */
#include "ui/actions/Dismantling.h"

#include "client/model/character/CharInfo.h"
#include "client/requests/Items.h"
#include "rules/items/Gains.h"
#include "rules/items/ItemUse.h"
#include "rules/items/UIAutoDisassembleHelper.h"
#include "ui/message/HudNotices.h"

using platform::Routine;

namespace {

// The list is taken by value, as the coroutine outlives its caller.
Routine TakeApart(std::vector<InvenSlotData> found, uint64_t cuid) {
    for (const InvenSlotData& item : found) {
        // Another character may have come in during the wait, and these items aren't his.
        if (NetData::GetCharInfoCuid() != cuid) co_return;
        if (!UIAutoDisassembleHelper::isContains(true, item)) continue;
        if (!item.gsn) {  // the answer's handler writes what it became
            if (co_await MClient::ReqDisassemStackableItem(item.tid, item.cnt).Soon())
                EventListner::TriggerEvent(events::ItemFound, item, true);
            continue;
        }
        const auto [slot, category] = ItemHelper::GetItemInfoSendReqData(item.tid);
        const auto reply = co_await MClient::ReqDisassembleEquip(item.gsn, slot, category).Soon();
        // A failure costs only this item; the rest go on.
        if (!reply) continue;
        for (const auto& piece : reply->RewardItems) UILogic::ShowItemGetChatMsg(piece->Tid, piece->Cnt);
        EventListner::TriggerEvent(events::ItemFound, item, true);
    }
}

}  // namespace

void UILogic::TakeApartUnwanted(std::vector<InvenSlotData> found) {
    platform::Routines::Start(TakeApart(std::move(found), NetData::GetCharInfoCuid()));
}
