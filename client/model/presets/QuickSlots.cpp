/*
 * Keeps the quick-slot records by bar and slot, and beside them a sorted list without the left bar
 * that automatic use goes by. Adding and removing records rebuild that list through Sort, so
 * readers get it ready made. The healing potion is held apart: SetEquipAutoPotion looks it up from
 * the left bar's slot 0, and it stays as it was until that is called again.
 */
#include "client/model/presets/QuickSlots.h"

#include "client/model/items/ItemViews.h"
#include "gamedata/lookups/Skill.h"
#include "gamedata/rows/Skill_InfoTable.h"

using NetData::QuickSlotData;
using enum projectvosk_enum::eQuickSlotItemType;
using enum projectvosk_enum::eQuickSlotPosType;

namespace {

struct State {
    RecordGroups<&QuickSlotData::SlotPosType, &QuickSlotData::Slot> slots;
    RecordList<QuickSlotData> sorted;
    std::optional<InvenSlotData> potion;
};
ModelPart<State> model;

void Sort() {
    model->sorted = NetData::GetQuickSlotListExceptAutoPotionSlot();
    std::ranges::stable_sort(model->sorted, {}, [](const auto& slot) {
        return std::pair(UIQuickSlotMgr::GetSkillSortOrder(*slot), UIQuickSlotMgr::QuickSlotSortIndex(*slot));
    });
}

}  // namespace

int UIQuickSlotMgr::GetSkillSortOrder(const QuickSlotData& slot) {
    const Skill_InfoTable* skill = slot.ItemType == QuickSlotType_Skill
                                       ? GameCoreGroupLowData::GetSkillInfoSkillID(uint32_t(slot.IDData))
                                       : nullptr;
    // Attribute 2 goes first and attribute 1 second; other skills, skills without a row and things
    // that are no skills share the last place.
    return !skill ? 3 : skill->SkillAttribute == 2 ? 1 : skill->SkillAttribute == 1 ? 2 : 3;
}
uint32_t UIQuickSlotMgr::QuickSlotSortIndex(const QuickSlotData& slot) {
    constexpr uint32_t kSlotsOnAPage = 5;
    const uint32_t page = slot.Slot / kSlotsOnAPage;
    // Page 0 gives 0 to 4 and 5 to 9 on the right bar; slot 7, on page 1, gives 7 + 10 = 17, or 22
    // on the right. The numbers leave gaps, as only their order counts.
    return slot.Slot + page * 2 * kSlotsOnAPage + (slot.SlotPosType == QuickSlotPosType_Right ? kSlotsOnAPage : 0);
}

void NetData::AddQuickSlotData(const protocol::Shared<QuickSlotData>& record) {
    if (!record) return;
    model->slots.Keep(record);
    if (record->SlotPosType != QuickSlotPosType_Left) Sort();
}
void NetData::RemoveQuickSlotData(const QuickSlotData& slot) {
    if (model->slots.Remove(slot.SlotPosType, slot.Slot)) Sort();
}
QuickSlotData* NetData::GetQuickSlotInfoBySlotIndex(eQuickSlotPosType position, uint32_t slot) {
    return model->slots.Find(position, slot);
}
QuickSlotData* NetData::SetQuickSlotAutoType(eQuickSlotPosType position, uint32_t slot, bool isAuto) {
    QuickSlotData* found = GetQuickSlotInfoBySlotIndex(position, slot);
    // The sort keys don't read AutoType, so no new sort is needed. For the left bar's slot 0, the
    // potion follows only after SetEquipAutoPotion.
    if (found) found->AutoType = isAuto;
    return found;
}

RecordList<QuickSlotData> NetData::GetQuickSlotListExceptAutoPotionSlot() {
    auto list = model->slots.All();
    std::erase_if(list, [](const auto& slot) { return slot->SlotPosType == QuickSlotPosType_Left; });
    return list;
}
RecordList<QuickSlotData> NetData::GetQuickSlotListExceptAutoPotionSlotByType(eQuickSlotItemType type) {
    auto list = GetQuickSlotListExceptAutoPotionSlot();
    std::erase_if(list, [=](const auto& slot) { return slot->ItemType != type; });
    return list;
}
RecordList<QuickSlotData> NetData::GetSortQuickSlotList() { return model->sorted; }
RecordList<QuickSlotData> NetData::GetQuickSlotListByPosType(eQuickSlotPosType position) {
    return model->slots.Group(position);
}
bool NetData::CheckAutoUseItemSettingByItemTID(uint32_t itemTid) {
    // The sorted list lacks the left bar, so a potion set there doesn't count here.
    return std::ranges::any_of(model->sorted, [=](const auto& slot) {
        return slot->ItemType == QuickSlotType_Item && slot->IDData == itemTid && slot->AutoType;
    });
}

void NetData::SetEquipAutoPotion() {
    const QuickSlotData* slot = GetQuickSlotInfoBySlotIndex(QuickSlotPosType_Left, 0);
    model->potion = slot && slot->AutoType ? GetItemDataByInvenSlotData(uint32_t(slot->IDData)) : std::nullopt;
}
const std::optional<InvenSlotData>& NetData::GetCurrentSettingHpPotion() { return model->potion; }

void UIQuickSlotMgr::SetShowingPanel(eShowingPanel to) {
    ShowingPanel = to;
    currentSelectItem = {};
    Tell(events::QuickSlotFlickerEffectUpdate);
}
void UIQuickSlotMgr::SetCurrentSelectItem(const CurrentSelectItemData& to) {
    // Picking the same thing again tells nobody, while SetShowingPanel tells even if the panel
    // stays the same.
    if (*currentSelectItem == to) return;
    currentSelectItem = to;
    Tell(events::QuickSlotFlickerEffectUpdate);
}
