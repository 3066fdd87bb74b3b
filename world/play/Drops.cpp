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
using UIMgr::ShowDropItemToast;

namespace {

RecvHandler::On<NotiExpCpDrop> gained{[](NotiExpCpDrop& notice) {
    const uint32_t gold = notice.CpItemID.Specified() && notice.AddCp.Specified() ? uint32_t(notice.AddCp) : 0;
    if (gold) NetData::AddItemData(notice.CpItemID, gold, true);
    UIMgr::ShowExpCpDrop(notice.AddExp, gold);
}};

void ShowPieces(const auto& pieces, bool writesToChat) {
    for (const auto& piece : pieces) {
        if (writesToChat) UILogic::ShowItemGetChatMsg(piece->Tid, piece->Cnt);
        ShowDropItemToast(false, piece->Tid, 0, piece->Cnt);
    }
}

void Find(const protocol::Shared<NetData::EquipmentData>& item) {
    const uint32_t tid = item->Tid, enchantGrade = item->EnchantGrade;
    const uint64_t gsn = item->Gsn;
    NetData::AddEquipmentInfoRefreshEvent(item, false);
    const auto keep = [=] { NetData::OnEquipmentEventCall(tid, gsn, eRedDotContentsUpdateType::Add); };
    const auto slot = NetData::GetEquipmentInfoByInvenSlotData(gsn);
    if (!slot || !UIAutoDisassembleHelper::isContains(true, *slot)) {
        keep();
        ShowDropItemToast(false, tid, enchantGrade, 1);
        return UILogic::ShowItemGetChatMsg(tid, 1);
    }
    const auto [slotType, category] = ItemHelper::GetItemInfoSendReqData(tid);
    MClient::ReqDisassembleEquip(gsn, slotType, category, {TimeEventAlarm::instance(), [=](const auto& reply) {
                                                               if (reply)
                                                                   ShowPieces(reply->RewardItems, true);
                                                               else
                                                                   keep();
                                                               ShowDropItemToast(bool(reply), tid, enchantGrade, 1);
                                                           }});
}

void Find(const NetData::StackableItemData& item) {
    const uint32_t tid = item.Tid;
    const uint64_t before = NetData::GetStackableItemCount(tid),
                   count = item.Cnt - std::min<uint64_t>(before, item.Cnt);
    NetData::AddItemData(tid, item.Cnt, false, item.IsLock, false);
    if (!UIAutoDisassembleHelper::isContains(true, InvenSlotData(tid, count))) {
        NetData::AddItemDataUpdateEvent(tid);
        ShowDropItemToast(false, tid, 0, count);
        return UILogic::ShowItemGetChatMsg(tid, count);
    }
    MClient::ReqDisassemStackableItem(tid, count, {TimeEventAlarm::instance(), [=](const auto& reply) {
                                                       if (reply)
                                                           ShowPieces(reply->RewardItems, false);
                                                       else
                                                           NetData::AddItemDataUpdateEvent(tid);
                                                       ShowDropItemToast(bool(reply), tid, 0, count);
                                                   }});
}

RecvHandler::On<NotiMonsterItemDrop> found{[](NotiMonsterItemDrop& notice) {
    if (notice.EquiItemInfo) Find(notice.EquiItemInfo);
    if (notice.UniqueItemInfo) {
        NetData::AddUniqueItemInfo(notice.UniqueItemInfo);
        ShowDropItemToast(false, notice.UniqueItemInfo->Tid, 0, 1);
        UILogic::ShowItemGetChatMsg(notice.UniqueItemInfo->Tid, 1);
    }
    if (notice.StackItemInfo) Find(*notice.StackItemInfo);
}};

}  // namespace
