/*
 * Applies the server's answers about owned things to NetData and tells the panels that depend on
 * them. Each static On object ties one message type to its handler, so no other code here calls
 * them. Putting on and taking off both end in one helper that announces the change to the
 * inventory, the character panel and the quick slots. Taking equipment apart first asks whether
 * the thing is still owned, then settles cost and rewards, and deletes it last.
 */
#include "client/model/character/CharInfo.h"
#include "client/model/creatures/Creatures.h"
#include "client/model/items/Gear.h"
#include "client/model/items/Inventory.h"
#include "client/model/items/ItemEvents.h"
#include "client/model/items/ItemHelper.h"
#include "client/model/items/Items.h"
#include "client/model/presets/Presets.h"
#include "client/receive/RecvHandler.h"
#include "client/requests/Ports.h"
#include "gamedata/lookups/Item.h"
#include "gamedata/rows/Item_NormalTable.h"
#include "protocol/message_character.h"
#include "protocol/message_item.h"
#include "protocol/message_world.h"
#include "rules/items/Gains.h"
#include "startup/sound/SoundMgr.h"

// What the server answers about things that are owned: worn, locked, taken apart, deleted, and room for more of them.

using namespace projectvosk_messages;
using enum projectvosk_enum::eItemCategory;
using projectvosk_enum::eEquipSlotType;
using projectvosk_enum::eItemCategory;
using projectvosk_enum::eLockType;
using RecvHandler::On;

namespace {

void TellWornChanged() {
    NetData::TriggerGlobalEvent(GlobalEventType::Inventory);
    Tell(events::RefreshCharacterInfoPanel);
    Tell(events::RefreshQuickslots);
}

On<ResEquip> equipped{[](ResEquip& answer) {
    // Without a preset record nothing is stored, yet the panels are told all the same.
    if (const auto& worn = answer.AddPresetInfo) {
        SoundMgr::instance()->PlayEquipGsnSound(true, worn->Gsn);
        NetData::AddEquipPreset(worn, true);
        const uint64_t before = answer.PrevEquipedGsn;
        // The two events name the piece that was replaced, not the new one. If the lookup gives 0,
        // because there was no earlier piece or it is no longer owned, they are left out.
        if (const uint32_t tid = ItemHelper::GetItemTidByEquipSlotTypeAndGsn(worn->SlotType, before)) {
            Tell(events::EquipmentUpdate, before, tid);
            Tell(events::EquipmentUpdateByRedDot, eRedDotContentsUpdateType::Update, before, tid);
        }
    }
    TellWornChanged();
}};

On<ResUnEquip> unequipped{[](ResUnEquip& answer) {
    // Unlike putting on, an answer without a record ends here and announces nothing.
    if (!answer.RemovePreset) return;
    SoundMgr::instance()->PlayEquipGsnSound(false, answer.RemovePreset->Gsn);
    NetData::RemoveEquipPreset(answer.RemovePreset, true);
    TellWornChanged();
}};

On<ResLock> locked{[](ResLock& answer) {
    // The setters share the same two arguments, so a case only has to name the one for its store.
    const auto set = [&](auto lock) { lock(answer.Value, answer.IsLock); };
    switch (answer.Type) {
        case eLockType::eLockType_Equip:
            return set(NetData::SetEquipmentLock);
        case eLockType::eLockType_Rune:
            return set(NetData::SetRuneLock);
        case eLockType::eLockType_Stack:
            // Stacks are kept under the item's tid and not under a gsn, so the 64-bit value is
            // narrowed to 32 bits.
            return NetData::SetStackableItemLock(uint32_t(answer.Value), answer.IsLock);
        case eLockType::eLockType_Accessory:
            return set(NetData::SetAccessoryLock);
        case eLockType::eLockType_Crest:
            return set(NetData::SetCrestLock);
        case eLockType::eLockType_Polymorph:
            return set(NetData::SetPolymorphLock);
        case eLockType::eLockType_Pet:
            return set(NetData::SetPetLock);
        default:
            return;
    }
}};

On<ResExtendInvenNormalSlot> moreSlots{[](ResExtendInvenNormalSlot& answer) {
    // The number of slots is set, not added to, so the answer has to carry the new total. The
    // event comes last, after both the slots and the spent item are up to date.
    NetData::SetCharSlotInvenNormalSlotCount(answer.InvenNormalSlotCount);
    NetData::RemoveConsumeItem(answer.ConsumedItemTid, answer.ConsumedItemCnt, false);
    NetData::TriggerGlobalEvent(GlobalEventType::Inventory);
}};
On<ResExtendInvenRuneSlot> moreRuneSlots{[](ResExtendInvenRuneSlot& answer) {
    NetData::SetCharSlotInvenRuneSlotCnt(answer.InvenRuneSlotCount);
    NetData::RemoveConsumeItem(answer.ConsumedItemTid, answer.ConsumedItemCnt, false);
    NetData::TriggerGlobalEvent(GlobalEventType::Inventory);
}};

On<NotiStackItemCount> corrected{
    [](NotiStackItemCount& notice) { NetData::AddItemData(notice.ItemTid, notice.Count, false); }};
On<NotiItemUseEffect> used{[](NotiItemUseEffect& notice) { ports::ShowItemEffect(notice.actor_oid, notice.item_tid); }};

// ---- taken apart, deleted

// Whether the answer tells of something that is gone already, or of nothing. Equipment without a slot of its own, such
// as artefacts, comes without a slot type.
bool IsKnown(uint64_t gsn, eEquipSlotType slotType) {
    if (slotType == eEquipSlotType::EquipSlotType_None) return !NetData::GetEquipmentInfo(gsn);
    // Such a slot type points to no store that could be searched, so only the all-ones number,
    // which stands for nothing, is turned away.
    if (ItemHelper::GetItemCategoryByEquipSlotType(slotType) == ItemCategory_None) return gsn == ~uint64_t(0);
    return !ItemHelper::GetItemTidByEquipSlotTypeAndGsn(slotType, gsn);
}
void Delete(uint64_t gsn, eEquipSlotType slotType) {
    // No slot type means equipment, just as in IsKnown; the two have to agree, or a thing would be
    // looked for in one store and deleted from another. Other categories delete nothing.
    switch (slotType == eEquipSlotType::EquipSlotType_None ? ItemCategory_Equip
                                                           : ItemHelper::GetItemCategoryByEquipSlotType(slotType)) {
        case ItemCategory_Equip:
            return NetData::DeleteEquipmentInfo(gsn);
        case ItemCategory_Accessory:
            return NetData::DeleteAccessoryInfo(gsn);
        case ItemCategory_Crest:
            return NetData::DeleteCrestInfo(gsn);
        case ItemCategory_Rune:
            return NetData::DeleteRuneInfoData(gsn);
        default:
            return;
    }
}

template <class Cost>
void Pay(const Cost& cost) {
    // An absent cost takes nothing. The same helper also removes a stack that was itself taken
    // apart.
    if (cost) NetData::RemoveConsumeItem(cost->Tid, cost->Cnt, false);
}

On<ResDecompositionEquip> takenApart{[](ResDecompositionEquip& answer) {
    // This makes a repeated answer harmless: the first one for crest 31 finds it, gives the
    // rewards and deletes it, the second finds nothing and stops. It works only because Delete
    // below really removes what is looked up here.
    if (IsKnown(answer.TargetGsn, answer.SlotType)) return;
    Pay(answer.CostItem);
    for (const auto& reward : answer.RewardItems) NetData::AddItemData(reward->Tid, reward->Cnt, true);
    Delete(answer.TargetGsn, answer.SlotType);
}};

On<ResDecompositionStackableItem> stackTakenApart{[](ResDecompositionStackableItem& answer) {
    // A stack has no gsn to look up, so only a missing target or the all-ones tid is turned away.
    if (!answer.TargetItem || answer.TargetItem->Tid == ~0u) return;
    Pay(answer.CostItem);
    for (const auto& reward : answer.RewardItems) {
        UILogic::ShowItemGetChatMsg(reward->Tid, reward->Cnt);
        NetData::AddItemData(reward->Tid, reward->Cnt, true);
    }
    // The target's count is how many were taken apart: with 5 held and 3 in the answer, 2 stay.
    Pay(answer.TargetItem);
}};

On<ResDelEquip> deleted{[](ResDelEquip& answer) {
    // Runes are skipped here and deleted by the ResDelRune handler below, which takes a whole list
    // of them.
    if (answer.SlotType != eEquipSlotType::EquipSlotType_Rune) Delete(answer.Gsn, answer.SlotType);
}};
On<ResDelStackableItem> stackDeleted{[](ResDelStackableItem& answer) {
    if (answer.Item) NetData::RemoveConsumeItem(answer.Item->Tid, answer.Item->Cnt, true);
}};
On<ResDelUniqueItem> uniqueDeleted{[](ResDelUniqueItem& answer) { NetData::DeleteUniqueItemInfo(answer.Gsn); }};
On<ResDelRune> runesDeleted{[](ResDelRune& answer) {
    for (const uint64_t gsn : answer.Gsns) NetData::DeleteRuneInfoData(gsn);
}};

}  // namespace
