#pragma once
#include "client/model/items/Gear.h"
#include "rules/items/Price.h"

struct Item_EquipEnchantTable;
struct Item_MagicEnchantTable;

// Enchanting equipment: what fits what, and what one attempt costs besides its scroll. Client and server ask the same.
namespace ItemHelper {

// ---- grades
enum class Scroll : uint8_t { None, Normal, Blessed, Curse };
Scroll ScrollOf(uint32_t itemTid);
const Item_EquipEnchantTable* GetEquipEnchantStep(uint32_t equipTid, uint32_t grade);
// Curse scrolls only from the safe grade on, and not what has no grade to lose.
bool FitsEquipment(uint32_t scrollTid, uint32_t equipTid, uint32_t grade);
bool IsSafeToEnchant(uint32_t equipTid, uint32_t grade);                      // nothing can be lost
const char* WhyNotEnchant(uint32_t equipTid, uint32_t grade, Scroll scroll);  // a text key; null when it may be tried
Price GetEquipEnchantPrice(uint32_t equipTid, uint32_t grade);

// ---- attributes: a stone gives one or strengthens it, a change scroll replaces it
enum class AttributeItem : uint8_t { None, Stone, Change };
AttributeItem AttributeItemOf(uint32_t itemTid);
uint32_t AttributeOfStone(uint32_t itemTid);                                        // 0: none
uint32_t AttributeGradeFor(const NetData::EquipmentData& item, uint32_t stoneTid);  // from which the next step begins
uint32_t GetMostAttributeGrade();
Price GetAttributePrice(const NetData::EquipmentData& item, uint32_t materialTid);  // the material first

// ---- magic options
bool IsMagicScroll(uint32_t itemTid);
const Item_MagicEnchantTable* GetMagicEnchantRow(uint32_t equipTid, uint32_t scrollGrade);
bool FitsForMagic(uint32_t scrollTid, uint32_t equipTid);
Price GetMagicEnchantPrice(uint32_t equipTid, uint32_t scrollTid);  // the scroll first

// ---- artefacts: others of the same kind are used up
bool IsArtefact(uint32_t itemTid);
struct ArtefactNeed {
    uint32_t itemGroup = 0, count = 0;
};
ArtefactNeed GetArtefactNeed(uint32_t artefactTid, uint32_t grade);

}  // namespace ItemHelper
