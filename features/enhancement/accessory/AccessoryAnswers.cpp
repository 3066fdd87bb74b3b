// What the server answers about accessories and their slots. Counts are what is left.
#include "client/model/items/AccessorySlots.h"
#include "client/model/items/Gear.h"
#include "client/model/items/Items.h"
#include "client/receive/RecvHandler.h"
#include "client/reddot/BadgeEvents.h"
#include "platform/text/Format.h"
#include "protocol/message_item.h"
#include "startup/core/GameCoreManager.h"
#include "startup/platform/GameCoreNative.h"

using namespace projectvosk_messages;
using RecvHandler::On;

namespace {

// Does nothing for an answer without a slot. The record is stored before the event goes out, so a
// listener that reads NetData finds the new grade.
template <class Slot>
void KeepSlot(const Slot& slot) {
    if (!slot) return;
    NetData::AddAccessorySlotInfoData(slot);
    Tell(events::AccessorySlotEnchantByRedDot, uint64_t(projectvosk_enum::eEquipSlotType(slot->SlotType)),
         uint64_t(slot->EnchantGrade));
}

On<ResOpenAccessorySlot> opened{[](ResOpenAccessorySlot& answer) {
    KeepSlot(answer.SlotInfo);
    // A missing slot counts as grade 0, which the test below drops.
    const uint32_t grade = answer.SlotInfo ? uint32_t(answer.SlotInfo->EnchantGrade) : 0;
    constexpr uint32_t kLast = 55;
    // Reports every fifth grade up to the last: 5, 10 and 55 are sent, 7 and 60 are not.
    if (grade && grade % 5 == 0 && grade <= kLast)
        GameCoreManager::instance()->GetGameCoreNative()->SendTrakkaEvent(platform::Format("acc_enchant_{0}", grade));
}};
On<ResEnchantAccessorySlot> enchanted{[](ResEnchantAccessorySlot& answer) {
    // Stored ahead of the items, so whatever their update sets off already sees the new
    // completion. KeepSlot stores the same record again and sends the event once the item counts
    // are in as well.
    if (answer.SlotInfo) NetData::AddAccessorySlotInfoData(answer.SlotInfo);
    for (const auto& item : answer.Items) NetData::AddItemData(item->Tid, item->Cnt, false);
    KeepSlot(answer.SlotInfo);
}};

On<ResSmeltAccessory> smelted{[](ResSmeltAccessory& answer) {
    if (answer.Accessory) NetData::AddAccessoryInfoData(answer.Accessory);
    for (const auto& item : answer.Items) NetData::RemoveConsumeItem(item->Tid, item->Cnt, true);
}};
On<ResSmeltAccessoryConfirm> kept{[](ResSmeltAccessoryConfirm& answer) {
    if (!answer.Accessory) return;
    NetData::AddAccessoryInfoData(answer.Accessory);
    Tell(events::AccessorySmeltConfirmByRedDot, uint64_t(answer.Accessory->Gsn));
}};
// Unlike a confirmed smelting, this updates the accessory without sending a badge event.
On<ResSmeltAccessoryCancel> dropped{[](ResSmeltAccessoryCancel& answer) {
    if (answer.Accessory) NetData::AddAccessoryInfoData(answer.Accessory);
}};

}  // namespace
