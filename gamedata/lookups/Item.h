/*
 * Declares the lookups on items, their enchants, sets, powers, attributes, limits, normal attacks,
 * locations and cool times. A name that ends in a key tells which column is matched, and the
 * return type tells how many rows to expect: a pointer for one row, null when there is none, or
 * Rows for a whole group. The functions that return a plain number have a value for "no row",
 * which differs from one to the next.
 */
#pragma once
#include <vector>

#include "gamedata/lookups/Lookup.h"

// Declarations are enough here because the functions pass rows by pointer or in Rows. Code that
// reads a column must include the header of that row type.
struct Common_RandomOptionTable;
struct Equip_NormalAttackTable;
struct GetLocationInfoTable;
struct GlobalCoolTimeTable;
struct Item_AttributeEnchantTable;
struct Item_AttributeInfoTable;
struct Item_EquipEnchantTable;
struct Item_EquipPowerTable;
struct Item_EquipSetTable;
struct Item_EquipTable;
struct Item_InfoTable;
struct Item_MagicEnchantGroupTable;
struct Item_MagicEnchantTable;
struct Item_NormalTable;
struct Item_UseLimitGroupTable;

namespace GameCoreGroupLowData {

// Null for 0 as well, so a column that uses 0 for "no item" can be passed in unchecked.
const Item_InfoTable* GetItemInfoByTid(uint32_t tid);
Rows<Item_InfoTable> GetItemInfoByItemType(gamedata::Number itemType);
Rows<Item_InfoTable> GetItemInfoByItemGroup(uint32_t itemGroup);
Rows<Item_InfoTable> GetItemInfoByItemGrade(gamedata::Number itemGrade);
Rows<Item_InfoTable> GetItemInfoByItemCategory(gamedata::Number itemCategory);
Rows<Item_InfoTable> GetItemInfoByItemKind(gamedata::Number itemKind);
Rows<Item_InfoTable> GetItemInfoByInventorySortType(gamedata::Number inventorySortType);
// The items that stand for the two currencies; 0 when there is none.
uint32_t GetDiaTid();
// Where several items share the kind, both functions take the last row.
uint32_t GetCpTid();

const Item_NormalTable* GetItemNormalByTid(uint32_t tid);
Rows<Item_NormalTable> GetItemNormalByItemUseActionType(gamedata::Number itemUseActionType);
Rows<Item_NormalTable> GetItemNormalList();

const Item_EquipTable* GetItemEquipByTid(uint32_t tid);
// A limit for the slot as a whole, taken from one equip row; an item's own limit stands in its
// Item_EquipTable row.
uint32_t GetWeaponMaxEnchantGrade();
uint32_t GetArmorMaxEnchantGrade();
const Item_EquipEnchantTable* GetItemEquipEnchantByTid(uint32_t tid);
Rows<Item_EquipEnchantTable> GetItemEquipEnchantByEquipEnchantGroup(uint32_t equipEnchantGroup);
// Takes the EquipEnchantGroup of an equip, not the equip's TID; the next function starts from the
// TID.
const Item_EquipEnchantTable* GetItemEquipEnchantByEnchantGroupNEnchantGrade(uint32_t enchantGroup,
                                                                             uint32_t enchantGrade);
const Item_EquipEnchantTable* GetItemEquipEnchantByEquipTidNEnchantGrade(uint32_t equipTid, uint32_t enchantGrade);

const Item_EquipPowerTable* GetItemEquipPowerByTid(uint32_t tid);
uint32_t GetItemEquipPowerMinPowerByPowerGroup(uint32_t powerGroup);
// Also 0 for a group without rows, so a 0 doesn't show that the group exists.
uint32_t GetItemEquipPowerMaxPowerByPowerGroup(uint32_t powerGroup);
// The band of the group that a power falls in.
const Item_EquipPowerTable* GetItemEquipPowerByPowerGroup(uint32_t powerGroup, uint32_t powerID);
// The least and the most power that a select group gives; empty when it has no rows.
std::vector<uint32_t> GetItemEquipPowerMinMaxArr(uint32_t powerSelectGroup);

Rows<Item_EquipSetTable> GetItemEquipSetBySetGroup(uint32_t setGroup);
Rows<Item_MagicEnchantTable> GetItemMagicEnchantByConditionEquipKind(gamedata::Number conditoinEquipKind);
const Item_MagicEnchantGroupTable* GetItemMagicEnchantGroupByTid(uint32_t tid);
Rows<Item_MagicEnchantGroupTable> GetItemMagicEnchantGroupByGroup(uint32_t group);
// The group's rows for each ConditionMaterialItemGrade.
std::vector<Rows<Item_MagicEnchantGroupTable>> GetItemMagicEnchantGroupByGroupNGrade(uint32_t group);
const Item_AttributeEnchantTable* GetItemAttributeEnchantByEquipAttributeGrade(uint32_t equipAttributeGrade);
Rows<Item_AttributeInfoTable> GetItemAttributeInfoByAttributeType(gamedata::Number attributeType);
// Null when the type has no row for that grade.
const Item_AttributeInfoTable* GetItemAttributeInfoByAttributeTypeNGrade(gamedata::Number attributeType,
                                                                         uint32_t enchantGrade);

// Matches the row's own TID, while the next function matches the Group column, which several rows
// can share.
const Item_UseLimitGroupTable* GetItemUseLimitInfoByTid(uint32_t tid);
Rows<Item_UseLimitGroupTable> GetItemUseLimitInfosByGroup(uint32_t group);
Rows<Common_RandomOptionTable> GetCommonRandomOptionByGroup(uint32_t group);

const Equip_NormalAttackTable* GetEquipNormalAttackByTid(uint32_t tid);
const Equip_NormalAttackTable* GetEquipNormalAttackByEquipItemKind(gamedata::Number equipItemKind);
Rows<Equip_NormalAttackTable> GetEquipNormalAttackByUsePolymorphType(uint32_t usePolymorphType);

// Finds hidden places too, unlike the lookup by group below.
const GetLocationInfoTable* GetLocationInfoByTid(uint32_t tid);
// Where an item comes from (useLocationType 1) or is used (2), without the hidden places.
Rows<GetLocationInfoTable> GetLocationInfoByGetLocationInfoGroup(uint32_t getLocationInfoGroup,
                                                                 gamedata::Number useLocationType);
const GlobalCoolTimeTable* GetGlobalCoolTimeByTid(uint32_t tid);

}  // namespace GameCoreGroupLowData
