/*
 * Decides which scrolls, stones and artefacts work on a piece of equipment and what an attempt
 * costs, purely from the game tables and the arguments. An item's ItemKind says what sort of
 * material it is, and its ItemGroup is then looked for in the lists of the matching enchant row.
 * Equipment steps are found by the current grade, attribute steps by the grade from which the
 * stone would go on, and magic rows by kind and grades. The functions keep no state, and a missing
 * row yields null, zero, false or an empty price.
 */
#include "rules/items/EquipEnchant.h"

#include <algorithm>

#include "gamedata/lookups/Config.h"
#include "gamedata/lookups/Item.h"
#include "gamedata/rows/ConfigTable.h"
#include "gamedata/rows/Item_AttributeEnchantTable.h"
#include "gamedata/rows/Item_EquipEnchantTable.h"
#include "gamedata/rows/Item_EquipTable.h"
#include "gamedata/rows/Item_InfoTable.h"
#include "gamedata/rows/Item_MagicEnchantTable.h"
#include "gamedata/rows/Item_NormalTable.h"

using namespace GameCoreGroupLowData;
using projectvosk_enum::eItemType;

namespace {

// These are values of ItemKind in the item table, so they must change together with the data. None
// is 0, which KindOf returns for an unknown item.
enum Kind : uint32_t {
    NormalWeapon = 1101,
    NormalArmour = 1102,
    BlessedWeapon = 1111,
    BlessedArmour = 1112,
    CurseWeapon = 1121,
    CurseArmour = 1122,
    Magic = 1131,
    AttributeStone = 1141,
    AttributeChange = 1151,
};

uint32_t KindOf(uint32_t tid) {
    const Item_InfoTable* row = GetItemInfoByTid(tid);
    return row ? uint32_t(row->ItemKind) : 0;
}
bool Has(const gamedata::List<uint32_t>& groups, uint32_t group) {
    // Group 0 means no group and never matches, even if a list contains a 0.
    return group && std::ranges::find(groups, group) != groups.end();
}

}  // namespace

namespace ItemHelper {

// Weapon and armour scrolls fall together here. Which equipment a scroll suits is settled in
// FitsEquipment by the groups listed for the step.
Scroll ScrollOf(uint32_t itemTid) {
    switch (KindOf(itemTid)) {
        case NormalWeapon:
        case NormalArmour:
            return Scroll::Normal;
        case BlessedWeapon:
        case BlessedArmour:
            return Scroll::Blessed;
        case CurseWeapon:
        case CurseArmour:
            return Scroll::Curse;
        default:
            return Scroll::None;
    }
}

const Item_EquipEnchantTable* GetEquipEnchantStep(uint32_t equipTid, uint32_t grade) {
    return GetItemEquipEnchantByEquipTidNEnchantGrade(equipTid, grade);
}

bool IsSafeToEnchant(uint32_t equipTid, uint32_t grade) {
    const Item_EquipTable* item = GetItemEquipByTid(equipTid);
    return item && grade < item->SafetyEnchantGrade;
}

// The reverse of IsSafeToEnchant, except at grade 0. With a SafetyEnchantGrade of 3, grade 2 is
// refused and 3 accepted; with 0, grade 0 is still refused because there is nothing to take away.
static bool CanBeCursed(const Item_EquipTable& item, uint32_t grade) {
    return grade && grade >= item.SafetyEnchantGrade;
}

// The step is that of the current grade, so a grade without a row takes no scroll at all. The
// scroll must also be of a known scroll kind, as a matching group alone is not enough.
bool FitsEquipment(uint32_t scrollTid, uint32_t equipTid, uint32_t grade) {
    const Item_InfoTable* scroll = GetItemInfoByTid(scrollTid);
    const Item_EquipTable* item = GetItemEquipByTid(equipTid);
    const Item_EquipEnchantTable* step = GetEquipEnchantStep(equipTid, grade);
    if (!scroll || !item || !step || ScrollOf(scrollTid) == Scroll::None) return false;
    return Has(step->NormalScrollItem, scroll->ItemGroup) || Has(step->BlessedScrollItem, scroll->ItemGroup) ||
           (Has(step->CurseScrollItem, scroll->ItemGroup) && CanBeCursed(*item, grade));
}

const char* WhyNotEnchant(uint32_t equipTid, uint32_t grade, Scroll scroll) {
    const Item_EquipTable* item = GetItemEquipByTid(equipTid);
    if (!item) return "CommonUI_1354";
    // A curse scroll is judged before the upper limit, so equipment at its MaxEnchantGrade can
    // still be cursed. Whether the scroll suits the item is not asked here; that is for
    // FitsEquipment.
    if (scroll == Scroll::Curse) return CanBeCursed(*item, grade) ? nullptr : "CommonUI_1355";
    return grade < item->MaxEnchantGrade ? nullptr : "CommonUI_1356";
}

Price GetEquipEnchantPrice(uint32_t equipTid, uint32_t grade) {
    const Item_EquipEnchantTable* step = GetEquipEnchantStep(equipTid, grade);
    return step && step->CostItemID ? Price{{step->CostItemID, step->CostItemCount}} : Price();
}

// ---- attributes

AttributeItem AttributeItemOf(uint32_t itemTid) {
    if (!GetItemNormalByTid(itemTid)) return AttributeItem::None;
    const uint32_t kind = KindOf(itemTid);
    return kind == AttributeStone    ? AttributeItem::Stone
           : kind == AttributeChange ? AttributeItem::Change
                                     : AttributeItem::None;
}
uint32_t AttributeOfStone(uint32_t itemTid) {
    const Item_NormalTable* row = GetItemNormalByTid(itemTid);
    return row && AttributeItemOf(itemTid) == AttributeItem::Stone ? row->ItemFunctionValue.Get(0) : 0;
}
// A stone of the item's own attribute goes on from the grade reached, any other starts from 0. On
// an item with attribute 2 at grade 5, a stone of 2 gives 5 and a stone of 3 gives 0. The test for
// a nonzero attribute keeps an item without one from matching a non-stone, for which
// AttributeOfStone also gives 0.
uint32_t AttributeGradeFor(const NetData::EquipmentData& item, uint32_t stoneTid) {
    const uint32_t attribute = uint32_t(projectvosk_enum::eAttributeType(item.AttributeType));
    return attribute && attribute == AttributeOfStone(stoneTid) ? uint32_t(item.AttributeEnchantGrade) : 0;
}
uint32_t GetMostAttributeGrade() {
    // The limit is read from the row of grade 0 and taken to hold for every grade.
    const Item_AttributeEnchantTable* first = GetItemAttributeEnchantByEquipAttributeGrade(0);
    return first ? first->EquipAttributeMaxGrade : 0;
}
Price GetAttributePrice(const NetData::EquipmentData& item, uint32_t materialTid) {
    const AttributeItem kind = AttributeItemOf(materialTid);
    // A change scroll has no attribute of its own, so its grade comes out as 0 and its material
    // count is taken from the first row.
    const Item_AttributeEnchantTable* step =
        GetItemAttributeEnchantByEquipAttributeGrade(AttributeGradeFor(item, materialTid));
    if (kind == AttributeItem::None || !step) return {};
    Price price{{materialTid, step->MaterialItemCount}};
    // A stone's extra cost depends on the step, while that of a change is one fixed pair in the
    // config: the item, then its count. If that pair is incomplete, only the material is charged.
    if (kind == AttributeItem::Stone) {
        if (step->CostItemID) price.push_back({step->CostItemID, step->CostCount});
        return price;
    }
    const ConfigTable* config = GetConfigByTid(config::PriceOfAttributeChange);
    if (config && config->ConfigValue_1.size() >= 2)
        price.push_back({uint32_t(config->ConfigValue_1[0]), uint64_t(config->ConfigValue_1[1])});
    return price;
}

// ---- magic options

bool IsMagicScroll(uint32_t itemTid) { return KindOf(itemTid) == Magic; }

const Item_MagicEnchantTable* GetMagicEnchantRow(uint32_t equipTid, uint32_t scrollGrade) {
    const Item_InfoTable* item = GetItemInfoByTid(equipTid);
    if (!item) return nullptr;
    // Three things must agree: the equipment's kind, its grade and the scroll's grade. The first
    // row that has them all is used.
    for (const Item_MagicEnchantTable* row : GetItemMagicEnchantByConditionEquipKind(item->ItemKind))
        if (row->ConditionItemGrade == item->ItemGrade && row->ConditoinMaterialItemGrade == scrollGrade) return row;
    return nullptr;
}
bool FitsForMagic(uint32_t scrollTid, uint32_t equipTid) {
    const Item_InfoTable* scroll = GetItemInfoByTid(scrollTid);
    const Item_MagicEnchantTable* row = scroll ? GetMagicEnchantRow(equipTid, scroll->ItemGrade) : nullptr;
    // A row implies that scroll isn't null, so testing row first makes the read of its group
    // valid.
    return row && IsMagicScroll(scrollTid) && !IsArtefact(equipTid) && Has(row->MaterialItem, scroll->ItemGroup);
}
Price GetMagicEnchantPrice(uint32_t equipTid, uint32_t scrollTid) {
    const Item_InfoTable* scroll = GetItemInfoByTid(scrollTid);
    const Item_MagicEnchantTable* row = scroll ? GetMagicEnchantRow(equipTid, scroll->ItemGrade) : nullptr;
    if (!row) return {};
    // At least one scroll is used up, even where the table says 0. Whether the scroll fits is not
    // checked here, so ask FitsForMagic first.
    Price price{{scrollTid, std::max<uint64_t>(row->MaterialItemCount, 1)}};
    if (row->CostItemID) price.push_back({row->CostItemID, row->CostCount});
    return price;
}

// ---- artefacts

bool IsArtefact(uint32_t itemTid) {
    const Item_InfoTable* row = GetItemInfoByTid(itemTid);
    return row && row->ItemType == eItemType::ItemType_Artifact;
}
ArtefactNeed GetArtefactNeed(uint32_t artefactTid, uint32_t grade) {
    const Item_EquipEnchantTable* step = GetEquipEnchantStep(artefactTid, grade);
    // For artefacts the scroll columns of the step describe the artefacts to be used up: the first
    // group in NormalScrollItem and how many of it. A count of 0 means that there is no such step.
    return step && !step->NormalScrollItem.empty() ? ArtefactNeed{step->NormalScrollItem[0], step->ScrollItemCount}
                                                   : ArtefactNeed();
}

}  // namespace ItemHelper
