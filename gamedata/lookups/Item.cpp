/*
 * Answers lookups on the item tables: one row by TID, the rows that share a column value, or the
 * row that matches two columns at once. Most functions pass a column to the table templates and
 * return what they find, as a pointer that can be null or as Rows that can be empty. A few add a
 * rule of their own: the last item of a kind, a fixed number when a slot has no row, a split by
 * grade, or hidden places left out. The only object kept here is the index behind that last rule.
 */
#include "gamedata/lookups/Item.h"

#include "gamedata/rows/Common_RandomOptionTable.h"
#include "gamedata/rows/Equip_NormalAttackTable.h"
#include "gamedata/rows/GetLocationInfoTable.h"
#include "gamedata/rows/GlobalCoolTimeTable.h"
#include "gamedata/rows/Item_AttributeEnchantTable.h"
#include "gamedata/rows/Item_AttributeInfoTable.h"
#include "gamedata/rows/Item_EquipEnchantTable.h"
#include "gamedata/rows/Item_EquipSetTable.h"
#include "gamedata/rows/Item_EquipTable.h"
#include "gamedata/rows/Item_InfoTable.h"
#include "gamedata/rows/Item_MagicEnchantGroupTable.h"
#include "gamedata/rows/Item_MagicEnchantTable.h"
#include "gamedata/rows/Item_NormalTable.h"
#include "gamedata/rows/Item_UseLimitGroupTable.h"
#include "gamedata/table/Table.h"

using namespace gamedata;

// Values of the ItemKind column that GetDiaTid and GetCpTid search for.
static constexpr uint32_t kMoneyKind = 1001, kCpKind = 1003;
// Values of the EquipSlotType column. The helmet slot answers for armour as a whole in
// GetArmorMaxEnchantGrade.
static constexpr uint8_t kWeaponSlot = 1, kHelmetSlot = 2;

// The last row of the kind wins: with items 5 and 7 both of kind 1001 the result is 7. The empty
// check has to come first, since size() - 1 would wrap round on no rows.
static uint32_t LastOfKind(uint32_t itemKind) {
    auto rows = Group<&Item_InfoTable::ItemKind>(itemKind);
    return rows.empty() ? 0 : rows[rows.size() - 1]->TID;
}

// Reads the first row of the slot, not the highest limit: rows with 15 and then 20 give 15. The
// fallback counts only when no equip row has the slot.
static uint32_t MaxEnchantGradeOfSlot(uint8_t slot, uint32_t otherwise) {
    auto row = First<&Item_EquipTable::EquipSlotType>(slot);
    return row ? row->MaxEnchantGrade : otherwise;
}

// Keyed by group and then by use type, with the rows that have Hide set left out. The filter
// belongs to this index alone, so Find and Group still see the hidden rows.
static const Index<GetLocationInfoTable, &GetLocationInfoTable::GetLocationInfoGroup,
                   &GetLocationInfoTable::GetUseLocationType>
    shownLocations{[](auto& row) { return !row.Hide; }};

namespace GameCoreGroupLowData {

// A TID of 0 is turned away before the table is asked, so even a row numbered 0 is not handed out.
// The other lookups by TID here have no such check.
const Item_InfoTable* GetItemInfoByTid(uint32_t tid) { return tid ? Find<Item_InfoTable>(tid) : nullptr; }
Rows<Item_InfoTable> GetItemInfoByItemType(Number itemType) { return Group<&Item_InfoTable::ItemType>(itemType); }
Rows<Item_InfoTable> GetItemInfoByItemGroup(uint32_t itemGroup) { return Group<&Item_InfoTable::ItemGroup>(itemGroup); }
Rows<Item_InfoTable> GetItemInfoByItemGrade(Number itemGrade) { return Group<&Item_InfoTable::ItemGrade>(itemGrade); }
Rows<Item_InfoTable> GetItemInfoByItemCategory(Number itemCategory) {
    return Group<&Item_InfoTable::ItemCategory>(itemCategory);
}
Rows<Item_InfoTable> GetItemInfoByItemKind(Number itemKind) { return Group<&Item_InfoTable::ItemKind>(itemKind); }
Rows<Item_InfoTable> GetItemInfoByInventorySortType(Number inventorySortType) {
    return Group<&Item_InfoTable::InventorySortType>(inventorySortType);
}
uint32_t GetDiaTid() { return LastOfKind(kMoneyKind); }
uint32_t GetCpTid() { return LastOfKind(kCpKind); }

const Item_NormalTable* GetItemNormalByTid(uint32_t tid) { return Find<Item_NormalTable>(tid); }
Rows<Item_NormalTable> GetItemNormalByItemUseActionType(Number itemUseActionType) {
    return Group<&Item_NormalTable::ItemUseActionType>(itemUseActionType);
}
Rows<Item_NormalTable> GetItemNormalList() { return All<Item_NormalTable>(); }

const Item_EquipTable* GetItemEquipByTid(uint32_t tid) { return Find<Item_EquipTable>(tid); }
// 12 applies only while no equip row has the weapon slot.
uint32_t GetWeaponMaxEnchantGrade() { return MaxEnchantGradeOfSlot(kWeaponSlot, 12); }
uint32_t GetArmorMaxEnchantGrade() { return MaxEnchantGradeOfSlot(kHelmetSlot, 9); }
const Item_EquipEnchantTable* GetItemEquipEnchantByTid(uint32_t tid) { return Find<Item_EquipEnchantTable>(tid); }
Rows<Item_EquipEnchantTable> GetItemEquipEnchantByEquipEnchantGroup(uint32_t equipEnchantGroup) {
    return Group<&Item_EquipEnchantTable::EquipEnchantGroup>(equipEnchantGroup);
}
// Group and grade must match on the same row. If several rows do, the first is returned.
const Item_EquipEnchantTable* GetItemEquipEnchantByEnchantGroupNEnchantGrade(uint32_t enchantGroup,
                                                                             uint32_t enchantGrade) {
    return First<&Item_EquipEnchantTable::EquipEnchantGroup, &Item_EquipEnchantTable::EnchantGrade>(enchantGroup,
                                                                                                    enchantGrade);
}
// Goes in two steps: the equip row names its EquipEnchantGroup, then that group is searched for
// the grade. Null means either an unknown equip or a grade that its group lacks; the caller can't
// tell which.
const Item_EquipEnchantTable* GetItemEquipEnchantByEquipTidNEnchantGrade(uint32_t equipTid, uint32_t enchantGrade) {
    const Item_EquipTable* item = GetItemEquipByTid(equipTid);
    return item ? GetItemEquipEnchantByEnchantGroupNEnchantGrade(item->EquipEnchantGroup, enchantGrade) : nullptr;
}

Rows<Item_EquipSetTable> GetItemEquipSetBySetGroup(uint32_t setGroup) {
    return Group<&Item_EquipSetTable::SetGroup>(setGroup);
}
Rows<Item_MagicEnchantTable> GetItemMagicEnchantByConditionEquipKind(Number conditoinEquipKind) {
    return Group<&Item_MagicEnchantTable::ConditoinEquipKind>(conditoinEquipKind);
}
const Item_MagicEnchantGroupTable* GetItemMagicEnchantGroupByTid(uint32_t tid) {
    return Find<Item_MagicEnchantGroupTable>(tid);
}
Rows<Item_MagicEnchantGroupTable> GetItemMagicEnchantGroupByGroup(uint32_t group) {
    return Group<&Item_MagicEnchantGroupTable::Group>(group);
}
// Each list holds the rows of one grade but not the grade itself, which has to be read from a row.
// The lists are not sorted by grade: rows 1, 2 and 3 with grades 3, 1 and 3 give {1, 3} and then
// {2}. A group without rows gives an empty vector.
std::vector<Rows<Item_MagicEnchantGroupTable>> GetItemMagicEnchantGroupByGroupNGrade(uint32_t group) {
    using Row = Item_MagicEnchantGroupTable;
    std::vector<Rows<Row>> grades;
    // The grades are taken from this group's rows only, so the lookup by group and grade below
    // finds at least one row each time.
    for (uint8_t grade : Distinct<&Row::ConditionMaterialItemGrade>(Group<&Row::Group>(group)))
        grades.push_back(Group<&Row::Group, &Row::ConditionMaterialItemGrade>(group, grade));
    return grades;
}
const Item_AttributeEnchantTable* GetItemAttributeEnchantByEquipAttributeGrade(uint32_t equipAttributeGrade) {
    return First<&Item_AttributeEnchantTable::EquipAttributeGrade>(equipAttributeGrade);
}
Rows<Item_AttributeInfoTable> GetItemAttributeInfoByAttributeType(Number attributeType) {
    return Group<&Item_AttributeInfoTable::AttributeType>(attributeType);
}
const Item_AttributeInfoTable* GetItemAttributeInfoByAttributeTypeNGrade(Number attributeType, uint32_t enchantGrade) {
    return First<&Item_AttributeInfoTable::AttributeType, &Item_AttributeInfoTable::AttributeEnchantGrade>(
        attributeType, enchantGrade);
}

const Item_UseLimitGroupTable* GetItemUseLimitInfoByTid(uint32_t tid) { return Find<Item_UseLimitGroupTable>(tid); }
Rows<Item_UseLimitGroupTable> GetItemUseLimitInfosByGroup(uint32_t group) {
    return Group<&Item_UseLimitGroupTable::Group>(group);
}
Rows<Common_RandomOptionTable> GetCommonRandomOptionByGroup(uint32_t group) {
    return Group<&Common_RandomOptionTable::Group>(group);
}

const Equip_NormalAttackTable* GetEquipNormalAttackByTid(uint32_t tid) { return Find<Equip_NormalAttackTable>(tid); }
// Yields a single row even where several share the kind; the first one counts.
const Equip_NormalAttackTable* GetEquipNormalAttackByEquipItemKind(Number equipItemKind) {
    return First<&Equip_NormalAttackTable::EquipItemKind>(equipItemKind);
}
Rows<Equip_NormalAttackTable> GetEquipNormalAttackByUsePolymorphType(uint32_t usePolymorphType) {
    return Group<&Equip_NormalAttackTable::UsePolymorphType>(usePolymorphType);
}

const GetLocationInfoTable* GetLocationInfoByTid(uint32_t tid) { return Find<GetLocationInfoTable>(tid); }
// Asks the filtered index instead of Group, so a hidden row is missing even when its group and
// type both match.
Rows<GetLocationInfoTable> GetLocationInfoByGetLocationInfoGroup(uint32_t getLocationInfoGroup,
                                                                 Number useLocationType) {
    return shownLocations(getLocationInfoGroup, useLocationType);
}
const GlobalCoolTimeTable* GetGlobalCoolTimeByTid(uint32_t tid) { return Find<GlobalCoolTimeTable>(tid); }

}  // namespace GameCoreGroupLowData
