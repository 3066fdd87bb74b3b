#pragma once
#include <array>

#include "protocol/enum.h"
#include "rules/items/Price.h"
#include "ui/kit/InvenObject.h"

struct Item_AccessoryEnchantTable;

// It is the slot that is enchanted, whatever is worn there: grade by grade, and each grade again and again until it is
// complete.
namespace accessories {

using projectvosk_enum::eEquipSlotType;

// In the order in which one of them is chosen by itself.
inline constexpr std::array kSlots{eEquipSlotType::EquipSlotType_Necklace, eEquipSlotType::EquipSlotType_Earrings,
                                   eEquipSlotType::EquipSlotType_Bracelet, eEquipSlotType::EquipSlotType_Ring,
                                   eEquipSlotType::EquipSlotType_Artifact, eEquipSlotType::EquipSlotType_Holything,
                                   eEquipSlotType::EquipSlotType_Brooch,   eEquipSlotType::EquipSlotType_Epaulet};

std::vector<eEquipSlotType> OpenSlots();
eEquipSlotType FirstSlot();  // with something in it, if there is one
uint32_t TopGrade(eEquipSlotType slot);
uint32_t MostGrade(eEquipSlotType slot);
const Item_AccessoryEnchantTable* RowOf(eEquipSlotType slot, uint32_t grade);
uint32_t CompletionOf(eEquipSlotType slot, uint32_t grade);
uint32_t TotalGrade();
uint32_t TotalCompletion();
Price PriceOf(eEquipSlotType slot, uint32_t grade);  // the material, then the cost

}  // namespace accessories

// A slot as a cell: what is worn there, or what belongs there.
struct UIEquipAccessorySlot : InvenObject {
    void Show(accessories::eEquipSlotType slot, bool isChosen);
};
