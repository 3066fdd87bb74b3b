#include "rules/items/ItemUse.h"

namespace ItemHelper {

ItemUseLimitType ReturnItemUseableByType(uint32_t, Refusal*) { return ItemUseLimitType::None; }
Refusal ReturnItemUseable(uint32_t itemTid) {
    Refusal why;
    ReturnItemUseableByType(itemTid, &why);
    return why;
}
Refusal TryUseCurrentStageByItemTid(uint32_t) { return {}; }
Refusal UsePossibleStackItemTendency(uint32_t) { return {}; }
platform::DateTime GetDeleteDate(uint32_t) { return platform::DateTime::Max(); }

uint32_t GetItemFunctionTypeByTid(uint32_t) { return 0; }
uint32_t GetItemUseActionType(uint32_t) { return 0; }
bool IsSkillBook(uint32_t) { return false; }
bool IsSkillBook(int32_t) { return false; }

uint64_t GetHaveItemCount(uint32_t, uint32_t, eItemPosition) { return 0; }
uint64_t GetHaveItemCountByMaking(uint32_t, uint32_t) { return 0; }
int32_t GetRemainInventoryCount() { return 0; }
bool HasRemainInventory(uint32_t, uint64_t) { return true; }

std::pair<eEquipSlotType, eItemCategory> GetItemInfoSendReqData(uint32_t) { return {}; }

}  // namespace ItemHelper
