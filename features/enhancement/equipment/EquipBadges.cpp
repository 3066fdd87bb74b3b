// What equipment deserves another attempt: what is worn, as long as nothing can be lost and all that it takes is there.
#include "features/enhancement/equipment/EquipBadges.h"

#include <algorithm>
#include <map>

#include "client/model/items/InvenSlotData.h"
#include "client/model/items/Items.h"
#include "client/model/presets/Presets.h"
#include "client/reddot/ReddotMgr.h"
#include "client/reddot/Seen.h"
#include "gamedata/lookups/Contents.h"
#include "gamedata/lookups/Item.h"
#include "gamedata/rows/Item_EquipEnchantTable.h"
#include "gamedata/rows/Item_EquipTable.h"
#include "gamedata/rows/Item_InfoTable.h"
#include "gamedata/rows/Item_MagicEnchantTable.h"
#include "rules/items/EquipEnchant.h"

using namespace GameCoreGroupLowData;
using Tab = eReddotContentsType;
using projectvosk_enum::eEquipSlotType;
using enum eEventType;

namespace {

// Grades of one and of several and attributes share a day.
SeenToday seen{"equipEnchantLastDt_EquipElementEnchant_"}, magicSeen{"equipEnchantLastDt_EquipMagicEnchant_"},
    artefactsSeen{"equipEnchantLastDt_ArtefactEnchant_"};

// A tab that is not named here falls through to seen, so a new tab shares that day unless it gets
// a case of its own.
SeenToday& SeenOf(eReddotContentsType tab) {
    return tab == Tab::EquipMagicEnchant ? magicSeen : tab == Tab::EquipArteEnchant ? artefactsSeen : seen;
}

bool IsFree(const NetData::EquipmentData& item) {
    return !item.IsLock && NetData::eItemPosition(item.ItemPosition) == NetData::eItemPosition::ItemPosition_Inventory;
}

// A group of 0 is an empty place in the list and is skipped: with {0, 12} only group 12 counts. An
// empty list gives false.
bool OwnsOneOf(const gamedata::List<uint32_t>& groups) {
    return std::ranges::any_of(groups,
                               [](uint32_t group) { return group && NetData::GetItemTotalCountByItemGroup(group); });
}

bool CanRise(const NetData::EquipmentData& item) {
    // There may be no step for this grade, so the pointer is tested before its scroll lists are
    // read. One scroll of either kind is enough, but the price has to be complete.
    const auto* step = ItemHelper::GetEquipEnchantStep(item.Tid, item.EnchantGrade);
    return step && ItemHelper::IsSafeToEnchant(item.Tid, item.EnchantGrade) &&
           (OwnsOneOf(step->NormalScrollItem) || OwnsOneOf(step->BlessedScrollItem)) &&
           !ItemHelper::FirstMissing(ItemHelper::GetEquipEnchantPrice(item.Tid, item.EnchantGrade));
}

bool CanGetOptions(const NetData::EquipmentData& item) {
    // One option with both an id and a value is enough to rule the piece out; empty places do not
    // count.
    if (std::ranges::any_of(NetData::GetMagicOptions(item),
                            [](const auto& option) { return option.id && option.value; }))
        return false;
    const Item_InfoTable* row = GetItemInfoByTid(item.Tid);
    if (!row) return false;
    for (const auto* way : GetItemMagicEnchantByConditionEquipKind(row->ItemKind))
        if (way->ConditionItemGrade == row->ItemGrade)
            return OwnsOneOf(way->MaterialItem) && NetData::GetStackableItemCount(way->CostItemID) >= way->CostCount;
    return false;
}

// Looks for one stack of stones that would carry the weapon further; the first that fits ends the
// search.
bool CanGetStronger(const NetData::EquipmentData& weapon) {
    for (const auto& stack : NetData::GetItemDatas())
        if (stack->Cnt && ItemHelper::AttributeItemOf(stack->Tid) == ItemHelper::AttributeItem::Stone) {
            const uint32_t type = uint32_t(projectvosk_enum::eAttributeType(weapon.AttributeType));
            // Type 0 means the weapon has no attribute yet, so a stone of whatever type will do.
            // Otherwise the stone has to match the weapon's own type.
            if (type && type != ItemHelper::AttributeOfStone(stack->Tid)) continue;
            // Both grade and price are worked out for this very stone, so a stone that fails here
            // does not rule out the next.
            if (ItemHelper::AttributeGradeFor(weapon, stack->Tid) < ItemHelper::GetMostAttributeGrade() &&
                !ItemHelper::FirstMissing(ItemHelper::GetAttributePrice(weapon, stack->Tid)))
                return true;
        }
    return false;
}

// Gathers the serials of worn pieces that meet the condition. An empty result means no mark, which
// is also how a closed feature or a day already seen is told.
template <class Condition>
ReddotMgr::Values Worn(eReddotContentsType tab, eEquipSlotType last, Condition isWanted) {
    ReddotMgr::Values values;
    if (!GetContentsIsOpenByContentsType(eContentsType::EquipElementEnchant) || SeenOf(tab).IsSeen()) return values;
    // Slots are walked by their number, with last included, so passing the weapon slot as last
    // looks at that one slot. The order of the enum decides which slots lie between.
    for (uint32_t slot = uint32_t(eEquipSlotType::EquipSlotType_Weapon); slot <= uint32_t(last); ++slot) {
        const auto* entry = NetData::GetCurrentPresetBySlotType(eEquipSlotType(slot));
        // A slot without an entry, an entry with serial 0 and a serial that no longer has a piece
        // all end as null and are skipped below.
        const NetData::EquipmentData* item = entry && entry->Gsn ? NetData::GetEquipmentInfo(entry->Gsn) : nullptr;
        if (item && IsFree(*item) && isWanted(*item)) values.main.push_back(item->Gsn);
    }
    return values;
}

constexpr auto kLast = eEquipSlotType::EquipSlotType_Cloak;
// The events cover what the condition reads: pieces, items that pay and the preset that tells what
// is worn. Something new read in CanRise may need its event in this list and in the one for
// several.
ReddotMgr::Rule one{Tab::EquipEnchant,
                    {LevelUp, EquipAdd, EquipUpdate, EquipDelete, ItemAdd, ItemDelete, PositionChangeEquipAdd,
                     PositionChangeEquipRemove, CpChange, PresetChange},
                    [] { return Worn(Tab::EquipEnchant, kLast, CanRise); }};
ReddotMgr::Rule several{Tab::EquipMultiEnchant,
                        {LevelUp, EquipAdd, EquipUpdate, EquipDelete, ItemAdd, ItemDelete, PositionChangeEquipAdd,
                         PositionChangeEquipRemove, CpChange, PresetChange},
                        [] { return Worn(Tab::EquipMultiEnchant, kLast, CanRise); }};
ReddotMgr::Rule magic{Tab::EquipMagicEnchant,
                      {LevelUp, EquipAdd, EquipUpdate, EquipDelete, ItemAdd, ItemDelete, PositionChangeEquipAdd,
                       PositionChangeEquipRemove, CpChange, PresetChange},
                      [] { return Worn(Tab::EquipMagicEnchant, kLast, CanGetOptions); }};
// Unlike the rules above, this one also listens to ItemUpdate, and it looks at the weapon slot
// alone.
ReddotMgr::Rule attribute{
    Tab::EquipAttrEnchant,
    {LevelUp, EquipAdd, EquipUpdate, EquipDelete, ItemAdd, ItemUpdate, ItemDelete, PositionChangeEquipAdd,
     PositionChangeEquipRemove, CpChange, PresetChange},
    [] { return Worn(Tab::EquipAttrEnchant, eEquipSlotType::EquipSlotType_Weapon, CanGetStronger); }};

// An artefact with another one of its kind that can be used up.
ReddotMgr::Rule artefacts{
    Tab::EquipArteEnchant,
    {LevelUp, EquipAdd, EquipUpdate, EquipDelete, PositionChangeEquipAdd, PositionChangeEquipRemove, CpChange},
    [] {
        ReddotMgr::Values values;
        if (!GetContentsIsOpenByContentsType(eContentsType::EquipElementEnchant) || artefactsSeen.IsSeen())
            return values;
        // Two passes are needed: the count for a group has to be complete before a piece can be
        // compared with the others in it.
        std::vector<const NetData::EquipmentData*> owned;
        std::map<uint32_t, int> plain;  // by item group
        // This goes over the owned pieces, not the preset, so an artefact need not be worn to be
        // marked.
        for (const auto& item : NetData::GetEquipmentInfos())
            if (ItemHelper::IsArtefact(item->Tid) && IsFree(*item)) {
                owned.push_back(item.Get());
                // Adds 1 for a piece at grade 0 and nothing for a higher one, so plain counts
                // those that can be used up.
                plain[GetItemInfoByTid(item->Tid)->ItemGroup] += !item->EnchantGrade;
            }
        for (const auto* item : owned) {
            const Item_EquipTable* row = GetItemEquipByTid(item->Tid);
            // A piece must not count itself. With grades 0, 0 and 3 in a group, plain is 2: each
            // piece at 0 has one other, and the one at 3 has two. A single piece at 0 has none and
            // gets no mark.
            const int others = plain[GetItemInfoByTid(item->Tid)->ItemGroup] - !item->EnchantGrade;
            if (row && item->EnchantGrade < row->MaxEnchantGrade && others > 0 &&
                !ItemHelper::FirstMissing(ItemHelper::GetEquipEnchantPrice(item->Tid, item->EnchantGrade)))
                values.main.push_back(item->Gsn);
        }
        return values;
    }};

}  // namespace

void LookedAtEnchantBadges(eReddotContentsType tab) {
    // Without a mark there was nothing to see, so the day is not used up and a mark that arises
    // later can still show.
    if (ReddotMgr::GetContenstUpdateValue(tab).empty()) return;
    // Look silences the rules for the day, and the next call takes away the marks this tab already
    // has; either alone would leave the other half undone.
    SeenOf(tab).Look();
    ReddotMgr::AllRemoveReddotContentsValue(tab);
}
