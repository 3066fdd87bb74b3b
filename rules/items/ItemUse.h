#pragma once
#include <cstdint>
#include <memory>
#include <utility>
#include <vector>

#include "client/model/items/Gear.h"
#include "platform/time/DateTime.h"
#include "protocol/enum.h"
#include "rules/Refusal.h"

class InventoryItem;
struct Item_InfoTable;

// Why an item can't be used, as its slot shows it.
enum class ItemUseLimitType : int32_t {
    None,
    Fail,
    LimitTime,
    NormalItem,
    EquipItem,
    AlreadyLearnSkill,
    LevelMinLimit,
    LevelMaxLimit,
    LevelRangeOut,
};

namespace ItemHelper {

using projectvosk_enum::eEquipSlotType;
using projectvosk_enum::eItemCategory;
using projectvosk_enum::eItemPosition;

// ---- may this character use it now?
ItemUseLimitType ReturnItemUseableByType(uint32_t itemTid, Refusal* why = nullptr);
Refusal ReturnItemUseable(uint32_t itemTid);
Refusal TryUseCurrentStageByItemTid(uint32_t itemTid);                 // where the main player stands
Refusal UsePossibleStackItemTendency(uint32_t itemTid);                // with what the main player has done
bool CanWield(const Item_InfoTable& weapon, uint32_t polymorphTypes);  // in a form of these types
platform::DateTime GetDeleteDate(uint32_t itemTid);  // when all of them end; the last moment of time for never

uint32_t GetItemFunctionTypeByTid(uint32_t tid);  // 0 without a row
uint32_t GetItemUseActionType(uint32_t tid);
bool IsSkillBook(uint32_t itemTid);
bool IsSkillBook(int32_t itemKind);
bool isCurseItem(uint32_t itemTid);  // a scroll that weakens what it enchants

// ---- how many are owned, and does more fit?
uint64_t GetHaveItemCount(uint32_t itemTid, uint32_t enchantGrade = 0,
                          eItemPosition position = eItemPosition::ItemPosition_Inventory);
int32_t GetRemainInventoryCount();  // below 0 when there is more than fits
bool HasRemainInventory(uint32_t tid, uint64_t count);

std::vector<std::shared_ptr<InventoryItem>> GetItemsByItemPositionType(eItemPosition position);  // no runes

// What a request for an item's information carries.
std::pair<eEquipSlotType, eItemCategory> GetItemInfoSendReqData(uint32_t tid);

}  // namespace ItemHelper
