#pragma once
#include <optional>

#include "client/model/Model.h"
#include "client/model/Records.h"
#include "protocol/record_character.h"

class InvenSlotData;

// What lies in which slot of the quick-slot bars, and what of it is used by itself. The left bar's first slot holds the
// healing potion.
namespace NetData {

using projectvosk_enum::eQuickSlotItemType;
using projectvosk_enum::eQuickSlotPosType;
using QuickSlotData = razevazurov_urediv::QuickSlotInfo;

void AddQuickSlotData(const protocol::Shared<QuickSlotData>& record);
void RemoveQuickSlotData(const QuickSlotData& slot);
QuickSlotData* GetQuickSlotInfoBySlotIndex(eQuickSlotPosType position, uint32_t slot);
QuickSlotData* SetQuickSlotAutoType(eQuickSlotPosType position, uint32_t slot, bool isAuto);  // null for no such slot

// Without the left bar; the sorted ones in the order in which they are to be used.
RecordList<QuickSlotData> GetQuickSlotListExceptAutoPotionSlot();
RecordList<QuickSlotData> GetQuickSlotListExceptAutoPotionSlotByType(eQuickSlotItemType type);
RecordList<QuickSlotData> GetSortQuickSlotList();
RecordList<QuickSlotData> GetQuickSlotListByPosType(eQuickSlotPosType position);
bool CheckAutoUseItemSettingByItemTID(uint32_t itemTid);

void SetEquipAutoPotion();
inline void InitAutoPotion() { SetEquipAutoPotion(); }
const std::optional<InvenSlotData>& GetCurrentSettingHpPotion();
inline ModelValue<int32_t> mpAutoRecoveryGauge{-1};

}  // namespace NetData

namespace UIQuickSlotMgr {

// The panel beside the bars from which things can be put into them, and what the player has picked there.
enum class eShowingPanel : uint8_t { None, Inventory, SkillPanel };
struct CurrentSelectItemData {
    bool isValid = false;
    uint64_t gsn = 0;  // of what stacks, and of skills, the table id
    NetData::eQuickSlotItemType quickslotType{};
    bool operator==(const CurrentSelectItemData&) const = default;
};
inline ModelValue<eShowingPanel> ShowingPanel;
inline ModelValue<CurrentSelectItemData> currentSelectItem;
void SetShowingPanel(eShowingPanel to);  // and nothing is picked
void SetCurrentSelectItem(const CurrentSelectItemData& to);

// The order of automatic use.
int GetSkillSortOrder(const NetData::QuickSlotData& slot);
uint32_t QuickSlotSortIndex(const NetData::QuickSlotData& slot);  // the pages of both bars in turn
}  // namespace UIQuickSlotMgr

namespace events {
inline const Event<> QuickSlotFlickerEffectUpdate{"QuickSlotFlickerEffectUpdate"};  // another thing may be put there
inline const Event<> QuickSlotRegistUpdate{"QuickSlotRegistUpdate"};                // it was put there
}  // namespace events
