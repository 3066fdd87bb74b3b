// What the server answers about the character's storage.
#include "client/model/character/Characters.h"
#include "client/model/items/Gear.h"
#include "client/model/items/InventorySort.h"
#include "client/model/items/ItemEvents.h"
#include "client/model/items/Items.h"
#include "client/model/storage/Storage.h"
#include "client/receive/RecvHandler.h"
#include "protocol/message_contents.h"

using namespace projectvosk_messages;
using RecvHandler::On;

namespace {

// Moves single pieces between the two sort lists, in the direction that isIntoStorage gives. The
// new position is the one the server sent, set through the function for that kind of gear.
void Move(const auto& records, auto toPosition, bool isIntoStorage) {
    for (const auto& record : records) {
        (isIntoStorage ? NetData::AddStorageSortItem : NetData::AddSortItem)(record->Tid, record->Gsn);
        (isIntoStorage ? NetData::RemoveSortItem : NetData::RemoveStorageSortItem)(record->Tid, record->Gsn);
        toPosition(record->Gsn, projectvosk_enum::eItemPosition(record->ItemPosition));
    }
}

// Called once at the end of an answer, so that listeners see both sides complete and not a
// half-done move.
void TellMoved() {
    NetData::TriggerGlobalEvent(GlobalEventType::Inventory);
    Tell(events::RefreshQuickslots);
}

On<ResInvenToStorage> stored{[](ResInvenToStorage& answer) {
    // Stacks have no piece of their own to move, so the storage's entry and the bag's count are
    // changed separately, here and in the loop over Items below.
    for (const auto& stack : answer.StorageStackItems) NetData::AddlistStorageInfos(stack);
    Move(answer.StorageEquipments, NetData::EquipmentChangeeItemPosition, true);
    Move(answer.StorageAccessories, NetData::AccessoryChangeItemPosition, true);
    Move(answer.StorageCrests, NetData::CrestChangeItemPosition, true);
    for (const auto& left : answer.Items) NetData::RemoveConsumeItem(left->Tid, left->Cnt, true);
    Move(answer.StorageRunes, NetData::RuneChangeItemPosition, true);
    TellMoved();
}};

On<ResStorageToInven> takenOut{[](ResStorageToInven& answer) {
    Move(answer.Equipments, NetData::EquipmentChangeeItemPosition, false);
    Move(answer.Accessories, NetData::AccessoryChangeItemPosition, false);
    Move(answer.Crests, NetData::CrestChangeItemPosition, false);
    Move(answer.Runes, NetData::RuneChangeItemPosition, false);
    for (const auto& stack : answer.Items) NetData::StorageToInvenAddItemData(stack->Tid, stack->Cnt);
    for (const auto& left : answer.StorageStackItems) NetData::RemoveStorageInfos(*left);
    // The fee for taking out is paid in stacks from the bag and comes off apart from the moved
    // things.
    for (const auto& fee : answer.CommisionStackItems) NetData::RemoveConsumeItem(fee->Tid, fee->Cnt, true);
    TellMoved();
}};

On<ResStorageSlotOpen> moreSlots{[](ResStorageSlotOpen& answer) {
    // Without this a repeated answer would take the cost off again. The new count is set before
    // the event, so listeners already read the larger storage.
    if (NetData::GetUserSlotInfo().StorageSlotCount == uint32_t(answer.storage_slot_count)) return;  // told twice
    if (const auto& cost = answer.cost_stack_iteminfo) NetData::RemoveConsumeItem(cost->Tid, cost->Cnt, false);
    NetData::SetUserSlotStorageSlotCount(uint32_t(answer.storage_slot_count));
    NetData::TriggerGlobalEvent(GlobalEventType::Inventory);
}};

}  // namespace
