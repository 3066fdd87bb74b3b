#pragma once
#include "client/reddot/BadgeEvents.h"

// What the containers of owned things tell. Serials are 64 bits wide, item ids 32.
namespace projectvosk_enum {
enum class eItemCategory : int32_t;
}

namespace events {
inline const Event<uint32_t> ItemUpdate{"ItemUpdate"};                      // item id
inline const Event<uint64_t, uint32_t> EquipmentUpdate{"EquipmentUpdate"};  // serial, item id; all that is worn
inline const Event<uint64_t> UniqueItemUpdate{"UniqueItemUpdate"};          // serial
inline const Event<> RefreshQuickslots{"RefreshQuickslots"};
inline const Event<> RefreshCurrentGoodsInPanel{"RefreshCurrentGoodsInPanel"};
// Added to the inventory or gone from it, to storage or from there: by serial, or by item id what has none.
inline const Event<eRedDotContentsUpdateType, projectvosk_enum::eItemCategory, uint64_t> PositionChangeByReddot{
    "PositionChangeByReddot"};
}  // namespace events

namespace ports {
inline platform::Port<void(uint32_t tid, uint64_t gsn, bool initPanel)> ChangeOrAddItemEvent{"ChangeOrAddItemEvent"};
inline platform::Port<void(uint32_t tid, uint64_t gsn)> RemoveItemEvent{"RemoveItemEvent"};
}  // namespace ports
