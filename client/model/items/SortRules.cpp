/*
 * Builds the ordered lists for the inventory, runes, pieces and storage. Each of the four
 * functions walks the owned records, turns each one it lists into a row of numbers and gives it to
 * a Sorter, which orders them and returns only item id and serial. The smallest comes first, so
 * grades, levels and enchants are negated to put the highest in front, and worn is written as its
 * opposite. Stackable items have serial 0.
 */
#include "client/model/items/SortRules.h"

#include <algorithm>
#include <array>
#include <optional>

#include "client/model/items/Items.h"
#include "client/model/presets/Presets.h"
#include "client/model/storage/Storage.h"
#include "gamedata/lookups/Gacha.h"
#include "gamedata/lookups/Item.h"
#include "gamedata/lookups/Rune.h"
#include "gamedata/lookups/Shop.h"
#include "gamedata/rows/Gacha_ResultGroupTable.h"
#include "gamedata/rows/Gacha_ResultTable.h"
#include "gamedata/rows/Item_InfoTable.h"
#include "gamedata/rows/Item_NormalTable.h"
#include "gamedata/rows/Rune_InfoTable.h"
#include "gamedata/rows/Shop_ProductListTable.h"

using namespace GameCoreGroupLowData;
using NetData::eItemPosition;
using enum projectvosk_enum::eItemCategory;
using enum projectvosk_enum::eItemKind;
using projectvosk_enum::eItemCategory;

namespace {

// Compared one after the other; what is to come first is least.
using Keys = std::array<int64_t, 8>;
// As a group it puts an entry behind every known group.
constexpr int64_t kLast = INT64_MAX;

class Sorter {
public:
    void Add(const Keys& keys, uint32_t tid, uint64_t gsn) { items.push_back({keys, {tid, gsn}}); }
    InventorySortList Sorted() {
        // Entries with equal keys stay in the order they were added, so two copies of an item
        // don't swap places between calls as long as the records come in the same order.
        std::ranges::stable_sort(items, {}, &Item::keys);
        InventorySortList list;
        list.reserve(items.size());
        for (const Item& item : items) list.push_back(item.entry);
        return list;
    }

private:
    struct Item {
        Keys keys;
        InventorySortData entry;
    };
    std::vector<Item> items;
};

// Compared as whole values here, not tested as bits.
enum InventorySortType : uint8_t { Equip = 1, Item = 2, Crest = 4 };
// Of the goods: 1001 to 1099.
bool IsWithin(const Item_InfoTable& row, uint32_t first, uint32_t last) {
    return uint32_t(row.ItemKind) >= first && uint32_t(row.ItemKind) <= last;
}

bool IsListed(const Item_InfoTable& row) {
    const auto category = row.ItemCategory;
    return category != ItemCategory_None && category != ItemCategory_ServerStack &&
           category != ItemCategory_MissionPass;
}
// Serial 0 is a stackable item, which is never looked up in the presets.
bool IsWorn(uint32_t tid, uint64_t gsn) {
    return gsn && NetData::HasMatchedPresetByTidNGsn(NetData::kAnyPreset, tid, gsn);
}
// Crests have their enchant looked up by serial and equipment has it in its record. Other
// categories count as 0, as does equipment that isn't found.
uint32_t EnchantOf(const Item_InfoTable& row, uint64_t gsn) {
    if (row.ItemCategory == ItemCategory_Crest) return NetData::GetEnchantIndex(gsn);
    const NetData::EquipmentData* item =
        row.ItemCategory == ItemCategory_Equip ? NetData::GetEquipmentInfo(gsn) : nullptr;
    return item ? item->EnchantGrade : 0;
}

// Compares group, worn, the table's sort order, use level, grade, type, enchant and last the item
// id. With all before it equal, a grade 4 item without enchant comes before a grade 3 item with
// enchant 5, since -4 is less than -3.
Keys NormalKeys(uint32_t tid, uint64_t gsn) {
    const Item_InfoTable* row = GetItemInfoByTid(tid);
    // Only unique items can get here, as the other callers look for the row first. They stay in
    // the list, at its end.
    if (!row) return {kLast, !IsWorn(tid, gsn), kLast, 0, 0, kLast, 0, tid};
    // The first match wins, so CP is asked for before the range of the goods.
    const int64_t group = row->ItemKind == ItemKind_CP                                           ? 0
                          : IsWithin(*row, 1001, 1099)                                           ? 1
                          : row->InventorySortType == Equip || row->InventorySortType == ::Crest ? 2
                          : row->InventorySortType == ::Item                                     ? 3
                                                                                                 : kLast;
    // An item can have several use levels and the highest counts. An empty list has no largest
    // element to read, so it is taken as 0.
    const uint8_t useLevel = row->UseLevel.empty() ? 0 : *std::ranges::max_element(row->UseLevel);
    return {group,           !IsWorn(tid, gsn),      row->InventorySortOrder,        -int64_t(useLevel),
            -row->ItemGrade, int64_t(row->ItemType), -int64_t(EnchantOf(*row, gsn)), tid};
}
// Storage compares group, grade, type, enchant and item id; the three keys left over are 0 for all
// entries and decide nothing. Whether an item is worn plays no part.
Keys StorageKeys(uint32_t tid, uint64_t gsn) {
    const Item_InfoTable* row = GetItemInfoByTid(tid);
    if (!row) return {kLast, 0, kLast, 0, tid};
    // Goods outside these ranges, such as kind 1007, are placed by their sort type or category
    // like other items. Group 6 takes the rest, still ahead of entries without a row.
    const int64_t group = IsWithin(*row, 1001, 1003)                                 ? 1
                          : IsWithin(*row, 1004, 1006) || IsWithin(*row, 1021, 1022) ? 2
                          : row->InventorySortType == Equip                          ? 3
                          : row->ItemCategory == ItemCategory_Rune                   ? 4
                          : row->InventorySortType == ::Item                         ? 5
                                                                                     : 6;
    return {group, -row->ItemGrade, int64_t(row->ItemType), -int64_t(EnchantOf(*row, gsn)), tid};
}

// A template because each kind of gear has its own record type. The position keeps what lies in
// storage out of the inventory list and the other way round; items without a row are left out.
template <class Records>
void AddWorn(Sorter& sorter, Keys (*keys)(uint32_t, uint64_t), const Records& items, eItemPosition position) {
    for (const auto& item : items)
        if (item->ItemPosition == position && GetItemInfoByTid(item->Tid))
            sorter.Add(keys(item->Tid, item->Gsn), item->Tid, item->Gsn);
}
void AddAllWithSerial(Sorter& sorter, Keys (*keys)(uint32_t, uint64_t), eItemPosition position) {
    AddWorn(sorter, keys, NetData::GetEquipmentInfos(), position);
    AddWorn(sorter, keys, NetData::GetAccessoryInfos(), position);
    AddWorn(sorter, keys, NetData::GetCrestInfos(), position);
}
void AddUniques(Sorter& sorter, Keys (*keys)(uint32_t, uint64_t)) {
    for (const auto& item : NetData::GetUniqueItemInfos()) sorter.Add(keys(item->Tid, item->Gsn), item->Tid, item->Gsn);
}

// What a piece becomes once there are enough: equipment comes behind polymorphs and pets.
enum ProductClass { Polymorph, Pet, Equipment };
// The kind's number is the first key of a piece, so the order of ProductClass is the order in the
// list.
struct PieceProduct {
    ProductClass kind;
    uint8_t grade;
};
// Follows a piece through the tables to the first thing it can become, and is empty where any step
// finds nothing.
std::optional<PieceProduct> ProductOf(uint32_t pieceTid) {
    using enum projectvosk_enum::eItemFunctionType;
    const Item_NormalTable* row = GetItemNormalByTid(pieceTid);
    // The second value is the group looked up below, so a row without exactly two is turned down
    // before it is read.
    if (!row || row->ItemFunctionValue.size() != 2) return {};
    const uint32_t group = row->ItemFunctionValue[1];
    if (row->ItemFunctionType == ItemFunctionType_PieceShopProduct) {
        const Shop_ProductListTable* product = GetShopProductListTablesByGroup(group).First();
        return product ? std::optional(PieceProduct{Equipment, product->EnchanteGrade}) : std::nullopt;
    }
    if (row->ItemFunctionType != ItemFunctionType_PieceGacha) return {};
    // A gacha takes two steps: the group leads to a result group, and that to its results. Only
    // the first of each is looked at, so it stands for the grade of the whole group.
    const Gacha_ResultGroupTable* results = GetGachaResultGroupListByGroup(group).First();
    const Gacha_ResultTable* result = results ? GetGachaResultListByGroup(results->GachaResult).First() : nullptr;
    if (!result) return {};
    switch (result->RewardType) {
        case 1:
            // Equipment is graded by its enchant, polymorphs and pets by their stars.
            return PieceProduct{Equipment, result->EnchantGrade};
        case 2:
            return PieceProduct{Polymorph, result->StarGrade};
        case 3:
            return PieceProduct{Pet, result->StarGrade};
        default:
            return {};
    }
}

}  // namespace

InventorySortList SortRules::NormalItems() {
    Sorter sorter;
    AddAllWithSerial(sorter, NormalKeys, eItemPosition::ItemPosition_Inventory);
    // Stackable items have no position to check; their category decides whether they are listed.
    for (const auto& item : NetData::GetItemDatas())
        if (const Item_InfoTable* row = GetItemInfoByTid(item->Tid); row && IsListed(*row))
            sorter.Add(NormalKeys(item->Tid, 0), item->Tid, 0);
    AddUniques(sorter, NormalKeys);
    return sorter.Sorted();
}

InventorySortList SortRules::Runes() {
    Sorter sorter;
    for (const auto& rune : NetData::GetRuneInfoList()) {
        const Rune_InfoTable* row = GetRuneInfoByTid(rune->Tid);
        if (!row) continue;
        const Item_InfoTable* item = GetItemInfoByTid(rune->Tid);
        // Worn runes come first, then by slot type, grade, enchant and item id. A rune without an
        // item row takes grade 0 and so falls behind graded ones of the same slot type.
        sorter.Add({!IsWorn(rune->Tid, rune->Gsn), row->RuneSlotType, item ? -item->ItemGrade : 0,
                    -int64_t(rune->EnchantGrade), rune->Tid},
                   rune->Tid, rune->Gsn);
    }
    return sorter.Sorted();
}

InventorySortList SortRules::Pieces() {
    Sorter sorter;
    for (const auto& item : NetData::GetItemDatas()) {
        const Item_InfoTable* row = GetItemInfoByTid(item->Tid);
        // A used-up item keeps its record, so pieces without a count have to be skipped here.
        if (!row || row->InventoryType != projectvosk_enum::eInvenType::ItemInvenType_Piece || !item->Cnt ||
            !IsListed(*row))
            continue;
        // A piece whose product can't be found is left out. The piece's own grade goes before its
        // product's: a grade 4 polymorph piece with a product of grade 2 gets 0, -4, -2 and its
        // item id.
        if (const auto product = ProductOf(item->Tid))
            sorter.Add({product->kind, -row->ItemGrade, -product->grade, item->Tid}, item->Tid, 0);
    }
    return sorter.Sorted();
}

InventorySortList SortRules::StoredItems() {
    Sorter sorter;
    AddAllWithSerial(sorter, StorageKeys, eItemPosition::ItemPosition_Storage);
    // Stored stackable items have records of their own, apart from the counts in the inventory.
    for (const auto& item : NetData::GetStorageInfos())
        if (const Item_InfoTable* row = GetItemInfoByTid(item->ItemTid); row && IsListed(*row))
            sorter.Add(StorageKeys(item->ItemTid, 0), item->ItemTid, 0);
    AddUniques(sorter, StorageKeys);
    return sorter.Sorted();
}
