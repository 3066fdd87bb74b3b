// What the guild's storage holds, and its sales. Counts of its own records are what is left.
#include "client/model/guild/Guild.h"
#include "client/model/guild/GuildStorage.h"
#include "client/model/items/Gear.h"
#include "client/model/items/Items.h"
#include "client/receive/RecvHandler.h"
#include "client/reddot/BadgeEvents.h"
#include "client/reddot/ReddotTypes.h"
#include "features/guild/GuildBadges.h"
#include "features/guild/answers/GuildAnswers.h"
#include "gamedata/lookups/Said.h"
#include "protocol/message_guild.h"
#include "protocol/record_item.h"
#include "rules/items/Gains.h"
#include "ui/message/Messages.h"

using namespace projectvosk_messages;
using namespace NetData;
using Dots = eReddotContentsType;
using RecvHandler::On;

namespace {

// The storage has an event of its own; handlers that also change the guild's skills send the Guild
// event as well.
void Changed() { TriggerGlobalEvent(GlobalEventType::GuildStorage); }

// Books an item by the count that is left, not by a difference. A record with ItemCnt 3 is stored
// as 3, whatever was held before; one with 0 removes the item by its ItemId. Null means that the
// answer has no such item, and nothing happens, so callers needn't check.
void Keep(const protocol::Shared<GuildStorageItemData>& item) {
    if (!item) return;
    if (item->ItemCnt) return AddGuildStorageItemInfo(item);
    RemoveGuildStorageItemInfo(item->ItemId);
    // ForgetGone is told just the kind of badge and not the item, so the removal has to be done
    // before it.
    ForgetGone(Dots::GuildStorageItem);
}

// ---- lists

On<ResGuildStorageGetTotalList> shelves{[](ResGuildStorageGetTotalList& answer) {
    // Upholds the rule of Keep for the whole list: an item with nothing left is not held. It has
    // to happen before the list is stored.
    std::erase_if(answer.listGuildStorageItemInfo, [](const auto& item) { return !item->ItemCnt; });
    SetGuildStorageItemInfo(answer.listGuildStorageItemInfo);
    SetGuildStorageEquipmentInfo(answer.listGuildStorageEquipmentInfo);
    SetGuildStorageAcquireInfo(answer.listGuildStorageAcquireInfo);
    // Follows the new lists, as items and gear from the old ones may be missing from them.
    ForgetGone(Dots::GuildStorageItem);
    ForgetGone(Dots::GuildStorageEquip);
    Changed();
}};
On<ResGuildStorageGetSellList> sales{[](ResGuildStorageGetSellList& answer) {
    // Replaces the list of sales; single sales are put in or taken out by the handlers further
    // down.
    SetGuildStorageSellInfo(answer.listGuildStorageSellInfo);
    ForgetGone(Dots::GuildStorageSellInfo);
    Changed();
}};
On<ResGuildStorageGetSellHistoryList> sold{[](ResGuildStorageGetSellHistoryList& answer) {
    SetGuildStorageSellHistoryInfo(answer.listGuildStorageSellHistoryInfo);
    SetGuildStorageAddfareInfo(answer.listGuildStorageAddfareInfo);
    // Two kinds of badge depend on these two lists, so both are gone through after both lists are
    // stored.
    ForgetGone(Dots::GuildStorageCalcInfo);
    ForgetGone(Dots::GuildStorageCalcHistoryInfo);
    Changed();
}};
On<ResGuildStorageAcquireHistoryList> received{[](ResGuildStorageAcquireHistoryList& answer) {
    SetGuildStorageAcquireHistoryInfo(answer.GuildStorageAcquireHistoryInfos);
    ForgetGone(Dots::GuildStorageAcquireHistoryInfo);
    Changed();
}};

// ---- what members do with it

On<ResGuildStorageAcquireReceive> taken{[](ResGuildStorageAcquireReceive& answer) {
    // What was received may be gear or a countable item. Keep takes the item's remaining count and
    // removes it from the shelves at 0.
    AddGuildStorageAcquireInfo(answer.GuildStorageAcquireinfo);
    AddGuildStorageEquipmentInfo(answer.GuildStorageEquipmentInfo);
    Keep(answer.GuildStorageItemInfo);
    Changed();
}};
On<ResGuildStorageItemSell> offered{[](ResGuildStorageItemSell& answer) {
    AddGuildStorageSellInfo(answer.AddGuildStorageSellInfo);
    Keep(answer.RemoveGuildStorageItemInfo);
    // Gear has no count to go down to 0, so it leaves the storage by its number, and just when the
    // answer names one.
    if (answer.RemoveGuildStorageEquipmentGsn.Specified())
        RemoveGuildStorageEquipmentInfo(answer.RemoveGuildStorageEquipmentGsn);
    Changed();
    UIMgr::Say(said::OfferedForSale);
}};
On<ResGuildStorageItemSellCancel> cancelled{[](ResGuildStorageItemSellCancel& answer) {
    // The reverse of offered: the sale goes, and the item or the gear is put back on the shelves.
    RemoveGuildStorageSellInfo(answer.RemoveGuildStorageSellGsn);
    Keep(answer.GuildStorageItemInfo);
    AddGuildStorageEquipmentInfo(answer.GuildStorageEquipmentInfo);
    Changed();
}};
On<ResGuildStorageItemSellAddfare> settled{[](ResGuildStorageItemSellAddfare& answer) {
    AddGuildStorageSellInfo(answer.AddGuildStorageSellInfo);
    // Despite the field's name the count is the new total, as elsewhere, so it goes through Keep
    // and is not added up.
    Keep(answer.AddGuildStorageItemInfo);
    AddGuildStorageAddfareInfo(answer.AddGuildStorageAddfareInfo);
    Changed();
}};
LastAnswer lastBought;
On<ResGuildStorageItemBuy> bought{[](ResGuildStorageItemBuy& answer) {
    const auto& sold = answer.GuildStorageSellHistoryinfo;
    // The number of the sale tells a repeated answer apart. It must be checked before the price is
    // taken and the goods are added, or both would be booked twice. Without a history record the
    // check is skipped.
    if (sold && lastBought.IsAgain(sold->GuildStorageSellGsn)) return;
    if (answer.UseItemInfo) RemoveConsumeItem(answer.UseItemInfo->Tid, answer.UseItemInfo->Cnt, false);
    AddGuildStorageSellInfo(answer.GuildStorageSellinfo);
    AddGuildStorageSellHistoryInfo(answer.GuildStorageSellHistoryinfo);
    // Gear goes into the player's own inventory piece by piece, hence the count of 1 in the chat.
    if (answer.AddEquipmentInfo) {
        AddEquipmentInfo(answer.AddEquipmentInfo, true);
        UILogic::ShowItemGetChatMsg(answer.AddEquipmentInfo->Tid, 1);
    }
    if (answer.AddItemInfo)
        if (const int64_t gain = AddItemData(answer.AddItemInfo); gain > 0)
            UILogic::ShowItemGetChatMsg(answer.AddItemInfo->Tid, uint64_t(gain));
    // The gear is now the buyer's, so its record is used here just for the number under which it
    // leaves the storage.
    if (answer.GuildStorageEquipmentInfo)
        RemoveGuildStorageEquipmentInfo(answer.GuildStorageEquipmentInfo->EquipmentGsn);
    Keep(answer.GuildStorageItemInfo);
    Changed();
    UIMgr::Say("CommonUI_1701");
}};
On<ResGuildStorageItemDelete> removed{[](ResGuildStorageItemDelete& answer) {
    Keep(answer.RemoveGuildStorageItemInfo);
    // As in offered, gear is removed by number if one is given, while a countable item is covered
    // by Keep.
    if (answer.RemoveGuildStorageEquipmentGsn.Specified())
        RemoveGuildStorageEquipmentInfo(answer.RemoveGuildStorageEquipmentGsn);
    Changed();
}};
On<ResGuildStorageProfitDistribution> shared{[](ResGuildStorageProfitDistribution& answer) {
    // Sharing out lowers an item of the storage, so the remaining count is all there is to book.
    Keep(answer.GuildStorageIteminfo);
    Changed();
    UIMgr::Say("CommonUI_1699");
}};
On<ResGuildStorageAddSlot> grown{[](ResGuildStorageAddSlot& answer) {
    SetGuildInfo(answer.GuildInfo);
    Keep(answer.GuildStorageItemInfo);
    Changed();
}};

// ---- skills are paid from it

On<ResGetGuildSkill> skills{[](ResGetGuildSkill& answer) {
    // Skills are signalled with the Guild event. The two handlers below send the storage's event
    // too, because they also change its items.
    SetGuildSkillInfo(answer.GuildSkillInfos);
    TriggerGlobalEvent(GlobalEventType::Guild);
}};
On<ResGuildSkillEnchant> enchanted{[](ResGuildSkillEnchant& answer) {
    // An enchantment may use several items, each booked with its own remaining count before the
    // events go out.
    for (const auto& item : answer.GuildStorageItemInfos) Keep(item);
    AddGuildSkillInfo(answer.GuildSkillInfo);
    TriggerGlobalEvent(GlobalEventType::Guild);
    Changed();
}};
On<ResGuildSkillActive> activated{[](ResGuildSkillActive& answer) {
    AddGuildSkillInfo(answer.GuildSkillInfo);
    Keep(answer.GuildStorageItemInfo);
    TriggerGlobalEvent(GlobalEventType::Guild);
    Changed();
    // The badge is addressed by the skill's group, which is why the record is needed here.
    if (answer.GuildSkillInfo) Tell(events::GuildSkillActiveByReddot, answer.GuildSkillInfo->SkillGroup);
}};

}  // namespace
