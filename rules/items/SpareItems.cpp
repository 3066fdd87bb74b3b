/*
 * Takes a snapshot of the equipment and unique items the player can part with, and answers queries
 * on it by id and grade. The constructor filters the pieces and sorts them by that key, which the
 * later binary searches depend on. Combat powers are filled in only when a group is asked for, and
 * that group is then reordered in place. Stackable items are not in the snapshot: Count reads them
 * from the live data at each call.
 */
#include "rules/items/SpareItems.h"

#include <algorithm>
#include <tuple>

#include "client/model/items/Gear.h"
#include "client/model/items/Items.h"
#include "client/model/presets/Presets.h"
#include "client/model/storage/Storage.h"
#include "gamedata/lookups/Item.h"
#include "gamedata/rows/Item_InfoTable.h"
#include "rules/items/CombatPower.h"

using projectvosk_enum::eItemCategory;
using projectvosk_enum::eItemPosition;

// The one key for sorting and for searching; if the two differed, the searches would give wrong
// results.
static std::pair<uint32_t, uint32_t> TidAndGrade(const SpareItems::Piece& piece) { return {piece.tid, piece.grade}; }

SpareItems::SpareItems() {
    std::vector<uint64_t> worn;
    // Entries without a serial are empty slots and protect nothing.
    for (const auto& entry : NetData::GetEquipPresetInfos())
        if (entry->Gsn) worn.push_back(entry->Gsn);
    // Needed for the binary search below.
    std::ranges::sort(worn);
    for (const auto& item : NetData::GetEquipmentInfos())
        if (!item->IsLock && eItemPosition(item->ItemPosition) <= eItemPosition::ItemPosition_Storage &&
            !std::ranges::binary_search(worn, uint64_t(item->Gsn)))
            pieces.push_back({item->Tid, item->EnchantGrade,
                              eItemPosition(item->ItemPosition) == eItemPosition::ItemPosition_Storage, item->Gsn,
                              item->PowerId});
    for (const auto& item : NetData::GetUniqueItemInfos())
        if (!item->IsLock) pieces.push_back({.tid = item->Tid, .gsn = item->Gsn});
    std::ranges::stable_sort(pieces, {}, TidAndGrade);
}

std::span<SpareItems::Piece> SpareItems::Find(uint32_t tid, uint32_t grade) const {
    return std::ranges::equal_range(pieces, std::pair(tid, grade), {}, TidAndGrade);
}
// Badges count all that there is with each find, so powers are reckoned only of what is asked for.
std::span<const SpareItems::Piece> SpareItems::Pieces(uint32_t tid, uint32_t grade) const {
    const std::span<Piece> found = Find(tid, grade);
    // One piece needs no order, and a power on the first piece shows that the group has been
    // sorted before.
    if (found.size() < 2 || found[0].combatPower) return found;
    for (Piece& piece : found)
        piece.combatPower = ItemHelper::GetItemCombatPower(eItemCategory::ItemCategory_Equip, piece.gsn).Floor();
    // Reorders only within one id and grade, so the vector's overall order holds. False sorts
    // before true, which puts the bag ahead of the storage; equal powers fall back to the power
    // id.
    std::ranges::stable_sort(
        found, {}, [](const Piece& piece) { return std::tuple(piece.isStored, piece.combatPower, piece.powerId); });
    return found;
}
std::span<const SpareItems::Piece> SpareItems::PiecesBelow(uint32_t tid, uint32_t grade) const {
    // Grades 0 up to but not including the given one, so grade 3 covers 0 to 2 and grade 0 gives
    // an empty span. Lower grades come first; within a grade the pieces stand by power only if
    // Pieces has sorted them.
    return {std::ranges::lower_bound(pieces, std::pair(tid, 0u), {}, TidAndGrade),
            std::ranges::lower_bound(pieces, std::pair(tid, grade), {}, TidAndGrade)};
}

uint64_t SpareItems::Count(uint32_t tid, uint32_t grade) const {
    const Item_InfoTable* row = GameCoreGroupLowData::GetItemInfoByTid(tid);
    switch (row ? row->ItemCategory : eItemCategory::ItemCategory_None) {
        case eItemCategory::ItemCategory_ServerStack:
        case eItemCategory::ItemCategory_NormalStack: {
            // Nothing stored under this id counts as zero.
            const auto* stored = NetData::GetStorageData(tid);
            return NetData::GetStackableItemCount(tid) + (stored ? uint64_t(stored->ItemCount) : 0);
        }
        case eItemCategory::ItemCategory_NormalUnique:
            return Find(tid, 0).size();
        default:
            return Find(tid, grade).size();
    }
}
