// What kills leave to the player: experience, gold and things. What the player's settings give over to dismantling is
// taken apart at once, and told by its outcome.
#include <algorithm>

#include "client/model/items/Gear.h"
#include "client/model/items/ItemViews.h"
#include "client/model/items/Items.h"
#include "client/receive/RecvHandler.h"
#include "client/reddot/ReddotTypes.h"
#include "client/requests/Items.h"
#include "client/time/TimeEventAlarm.h"
#include "protocol/message_social.h"
#include "rules/items/Gains.h"
#include "rules/items/ItemUse.h"
#include "rules/items/UIAutoDisassembleHelper.h"
#include "ui/message/HudNotices.h"

using namespace projectvosk_messages;

namespace {

void Tell(const InvenSlotData& item, bool isDisassembled = false) {
    EventListner::TriggerEvent(events::ItemFound, item, isDisassembled);
}

RecvHandler::On<NotiExpCpDrop> gained{[](NotiExpCpDrop& notice) {
    // Gold counts only if both its item and its amount were sent. Otherwise it is 0, and the event
    // still tells the experience.
    const uint32_t gold = notice.CpItemID.Specified() && notice.AddCp.Specified() ? uint32_t(notice.AddCp) : 0;
    if (gold) NetData::AddItemData(notice.CpItemID, gold, true);
    EventListner::TriggerEvent(events::ExpCpFound, uint32_t(notice.AddExp), gold);
}};

void ShowPieces(const auto& pieces, bool writesToChat) {
    for (const auto& piece : pieces) {
        if (writesToChat) UILogic::ShowItemGetChatMsg(piece->Tid, piece->Cnt);
        Tell(InvenSlotData(piece->Tid, piece->Cnt));
    }
}

void Find(const protocol::Shared<NetData::EquipmentData>& item) {
    // The callbacks below may run long after the notice is gone, so they hold copies of these
    // values and not the item.
    const uint32_t tid = item->Tid, enchantGrade = item->EnchantGrade;
    const uint64_t gsn = item->Gsn;
    const InvenSlotData found(tid, 1, gsn, enchantGrade);
    // The item is stored first, because the lookup by gsn below reads the stored equipment.
    NetData::AddEquipmentInfoRefreshEvent(item, false);
    // Runs only once it is clear that the item stays: at once if it isn't to be dismantled, or
    // after the request for that has failed.
    const auto keep = [=] { NetData::OnEquipmentEventCall(tid, gsn, eRedDotContentsUpdateType::Add); };
    const auto slot = NetData::GetEquipmentInfoByInvenSlotData(gsn);
    // An item that the lookup doesn't find is kept, so nothing is dismantled on a doubt.
    if (!slot || !UIAutoDisassembleHelper::isContains(true, *slot)) {
        keep();
        Tell(found);
        return UILogic::ShowItemGetChatMsg(tid, 1);
    }
    const auto [slotType, category] = ItemHelper::GetItemInfoSendReqData(tid);
    MClient::ReqDisassembleEquip(gsn, slotType, category, {TimeEventAlarm::instance(), [=](const auto& reply) {
                                                               // On success the pieces are told first and then the
                                                               // item itself, marked as taken apart. On failure it
                                                               // is told as an ordinary find.
                                                               if (reply)
                                                                   ShowPieces(reply->RewardItems, true);
                                                               else
                                                                   keep();
                                                               Tell(found, bool(reply));
                                                           }});
}

void Find(const NetData::StackableItemData& item) {
    const uint32_t tid = item.Tid;
    // The notice brings the new total, not the gain, so the old count must be read before it is
    // overwritten. From 30 to 35 the gain is 5. If 40 were held, min makes it 0, where the
    // unsigned difference would wrap to a huge number.
    const uint64_t before = NetData::GetStackableItemCount(tid),
                   count = item.Cnt - std::min<uint64_t>(before, item.Cnt);
    NetData::AddItemData(tid, item.Cnt, false, item.IsLock, false);
    // The settings are asked about the gain alone, and the request below names only that many, so
    // what was held before isn't offered for dismantling.
    if (!UIAutoDisassembleHelper::isContains(true, InvenSlotData(tid, count))) {
        NetData::AddItemDataUpdateEvent(tid);
        Tell(InvenSlotData(tid, count));
        return UILogic::ShowItemGetChatMsg(tid, count);
    }
    MClient::ReqDisassemStackableItem(tid, count, {TimeEventAlarm::instance(), [=](const auto& reply) {
                                                       // Unlike with equipment, the pieces aren't written
                                                       // to the chat. A failed request raises the update
                                                       // that was held back above.
                                                       if (reply)
                                                           ShowPieces(reply->RewardItems, false);
                                                       else
                                                           NetData::AddItemDataUpdateEvent(tid);
                                                       Tell(InvenSlotData(tid, count), bool(reply));
                                                   }});
}

// One notice may carry up to three kinds of things, and each is handled if present. Unique ones
// skip the dismantling settings and are always kept.
RecvHandler::On<NotiMonsterItemDrop> found{[](NotiMonsterItemDrop& notice) {
    if (notice.EquiItemInfo) Find(notice.EquiItemInfo);
    if (notice.UniqueItemInfo) {
        NetData::AddUniqueItemInfo(notice.UniqueItemInfo);
        Tell(InvenSlotData(notice.UniqueItemInfo->Tid, 1, notice.UniqueItemInfo->Gsn));
        UILogic::ShowItemGetChatMsg(notice.UniqueItemInfo->Tid, 1);
    }
    if (notice.StackItemInfo) Find(*notice.StackItemInfo);
}};

}  // namespace
