/*
 * Answers questions about accessory slots for the pages and badge rules: which are open, how far
 * their grades have come and what an enchant costs. The functions hold no state and read NetData
 * and the game tables anew on each call, so their results follow the latest answer of the server.
 * The slot view at the end draws a worn accessory or, failing that, the empty slot.
 */
#include "features/enhancement/accessory/AccessorySlots.h"

#include "client/model/items/AccessorySlots.h"
#include "client/model/items/ItemViews.h"
#include "gamedata/lookups/Accessory.h"
#include "gamedata/lookups/Contents.h"
#include "gamedata/rows/Item_AccessoryEnchantTable.h"
#include "rules/items/GearRules.h"
#include "rules/items/ItemTexts.h"
#include "rules/texts/IconNames.h"

using namespace GameCoreGroupLowData;

namespace accessories {

// Keeps the order of kSlots, on which FirstSlot depends.
std::vector<eEquipSlotType> OpenSlots() {
    std::vector<eEquipSlotType> open;
    for (const eEquipSlotType slot : kSlots)
        if (GetEquipSlotStateBySlotType(slot).EquipSlotOpen) open.push_back(slot);
    return open;
}
// Prefers an open slot with something worn: if the first is empty and the second is filled, the
// second wins. With nothing worn it is the first open slot, and with none open the zero value.
eEquipSlotType FirstSlot() {
    const auto open = OpenSlots();
    for (const eEquipSlotType slot : open)
        if (ItemHelper::GetAccessoryGsnBySlotType(slot)) return slot;
    return open.empty() ? eEquipSlotType() : open[0];
}

uint32_t TopGrade(eEquipSlotType slot) { return NetData::GetAccessorySlotEnchantGradeBySlotType(slot); }
uint32_t MostGrade(eEquipSlotType slot) { return GetAccessoryEnchantMaxGradeByEquipSlotType(slot); }
const Item_AccessoryEnchantTable* RowOf(eEquipSlotType slot, uint32_t grade) {
    // The lookup takes the grade in eight bits, so it must stay within 255; 256 would arrive as 0.
    return GetAccessoryEnchantByEquipSlotTypeAndEnchantGrade(slot, uint8_t(grade));
}
uint32_t CompletionOf(eEquipSlotType slot, uint32_t grade) {
    const auto* record = NetData::GetAccessorySlotInfoBySlotTypeAndEnchantGrade(slot, grade);
    // A grade may be open without a record, and then it counts as not begun.
    return record ? uint32_t(record->CompletionGrade) : 0;
}
uint32_t TotalGrade() {
    uint32_t sum = 0;
    // Adds the top grade of each slot: 3, 5 and 0 make 8.
    for (const eEquipSlotType slot : kSlots) sum += TopGrade(slot);
    return sum;
}
uint32_t TotalCompletion() {
    uint32_t sum = 0;
    // Runs over the records of all slots and grades, not just the top ones.
    for (const auto& record : NetData::GetAccessorySlotInfo()) sum += record->CompletionGrade;
    return sum;
}
Price PriceOf(eEquipSlotType slot, uint32_t grade) {
    const Item_AccessoryEnchantTable* row = RowOf(slot, grade);
    // Without a row the price is empty.
    return row ? Price{{row->MaterialItem, row->MaterialItemValue}, {row->CostItem, row->CostItemValue}} : Price();
}

}  // namespace accessories

void UIEquipAccessorySlot::Show(accessories::eEquipSlotType slot, bool isChosen) {
    const auto item = NetData::GetAccessoryInfoByInvenSlotData(ItemHelper::GetAccessoryGsnBySlotType(slot));
    if (item) {
        Init(*item, eInvenViewType::MyItem, isChosen, eSelectTextType::OnlySelectAndNotText);
        return;
    }
    // Clears what an accessory shown earlier left behind before the slot's own icon and name go
    // in.
    Clear();
    Set({.sprite = std::string(ResourcesLoader::GetEquipSlotIcon(slot)),
         .chosen = isChosen,
         .note = std::string(ItemHelper::GetEquipSlotNameByType(slot))});
}
