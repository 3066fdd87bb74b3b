#pragma once
#include <cstdint>

#include "protocol/enum.h"

enum class eInvenItemType : int32_t;

// Which slot an item goes into, and what holds there. Rules about items continue this namespace.
namespace ItemHelper {

using projectvosk_enum::eEquipSlotType;
using projectvosk_enum::eItemCategory;

eEquipSlotType GetEquipSlotType(uint32_t tid);  // a crest's first one; none for artefacts
bool IsWorn(eInvenItemType type);               // in the slots of a preset
eItemCategory GetItemCategoryByEquipSlotType(eEquipSlotType type);
bool IsCrestSlot(eEquipSlotType type);
// The owned item with that serial in the containers of the slot's kind; 0 when there is none.
uint32_t GetItemTidByEquipSlotTypeAndGsn(eEquipSlotType type, uint64_t gsn);
// Whether the player locked the owned item; one that can't be locked isn't.
bool GetLock(uint32_t tid, uint64_t gsn);

}  // namespace ItemHelper
