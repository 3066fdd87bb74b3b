// Tips about what is worn, and what it could be made.
#include <algorithm>

#include "client/model/character/CharInfo.h"
#include "client/model/items/AccessorySlots.h"
#include "client/model/items/Gear.h"
#include "client/model/items/InvenSlotData.h"
#include "client/model/items/Inventory.h"
#include "client/model/items/ItemHelper.h"
#include "client/model/items/Items.h"
#include "client/model/presets/Presets.h"
#include "gamedata/lookups/Accessory.h"
#include "gamedata/lookups/Item.h"
#include "gamedata/lookups/Rune.h"
#include "gamedata/rows/Item_AccessoryTable.h"
#include "gamedata/rows/Item_CrestTable.h"
#include "gamedata/rows/Item_InfoTable.h"
#include "gamedata/rows/Rune_EnchantTable.h"
#include "gamedata/rows/Rune_InfoTable.h"
#include "hud/tips/Tips.h"
#include "rules/items/FittingGear.h"
#include "rules/items/GearRules.h"
#include "rules/items/ItemLimits.h"

using namespace GameCoreGroupLowData;
using namespace ItemHelper;
using Tip = eContentsTipType;
using enum projectvosk_enum::eEquipSlotType;
using projectvosk_enum::eEquipSlotType;
using projectvosk_enum::eItemPosition;

namespace {

// ---- one thing a slot: empty with something for it, or something of a higher grade

std::vector<WornPlace> PlacesOf(eEquipSlotType first, eEquipSlotType last) {
    // Both ends are included, and the range follows the numeric order of the enum: a slot type
    // added between first and last joins the list by itself.
    std::vector<WornPlace> places;
    for (int type = int(first); type <= int(last); ++type) places.push_back({eEquipSlotType(type)});
    return places;
}
const std::vector<WornPlace> kEquipment = PlacesOf(EquipSlotType_Weapon, EquipSlotType_Cloak),
                             kAccessories = PlacesOf(EquipSlotType_Necklace, EquipSlotType_Epaulet);
std::vector<WornPlace> RunePlaces() {
    std::vector<WornPlace> places;
    for (uint32_t index = 0; index < 6; ++index) places.push_back({EquipSlotType_Rune, index});
    return places;
}
const std::vector<WornPlace> kRunes = RunePlaces();

// The list is a template argument, so each instance is a plain function without parameters, as
// TipRule wants it. A reference used this way must name an object of static storage, which the
// lists above are.
template <const std::vector<WornPlace>& places>
bool HasEmptySlot() {
    const FittingGear& fitting = FittingGear::Shared();
    return std::ranges::any_of(places, [&](WornPlace place) {
        // A slot is empty when the preset has no record for it or a record with Gsn 0. Even then
        // it only counts if some piece fits it, so the tip never points to a slot that can't be
        // filled.
        const auto* worn = NetData::GetPresetInfo(NetData::m_PresetIndex, place.type, place.index);
        return (!worn || !worn->Gsn) && !fitting.Of(place).empty();
    });
}
template <const std::vector<WornPlace>& places>
bool HasBetter() {
    const FittingGear& fitting = FittingGear::Shared();
    return std::ranges::any_of(places, [&](WornPlace place) {
        const auto worn = NetData::GetPresetItem(NetData::m_PresetIndex, place.type, place.index);
        // Empty slots are skipped here, as HasEmptySlot tells of those. The grade must be strictly
        // higher: with grade 3 worn, a piece of grade 4 counts and another of grade 3 doesn't.
        return worn && worn->gsn && std::ranges::any_of(fitting.Of(place), [&](const FittingGear::Piece& piece) {
                   return piece.item->ItemGrade > worn->GetItemGrade();
               });
    });
}
TipRule gear[] = {
    {Tip::EmptyEquipSlot, HasEmptySlot<kEquipment>},
    {Tip::BetterEquipExist, HasBetter<kEquipment>},
    {Tip::EmptyAccessorySlot, HasEmptySlot<kAccessories>},
    {Tip::BetterAccessoryExist, HasBetter<kAccessories>},
    {Tip::EmptyRuneSlot, HasEmptySlot<kRunes>},
    {Tip::BetterRuneExist, HasBetter<kRunes>},
};

// ---- crests: several slots of a kind, and only so many of a group

constexpr eEquipSlotType kCrestSlots[] = {EquipSlotType_CrestAtk, EquipSlotType_CrestDef, EquipSlotType_CrestUtil};

// Worn means placed in the current crest preset, which has an index of its own apart from that of
// the other gear.
bool IsWorn(const NetData::CrestInfoData& crest) {
    return NetData::GetPresetInfoByTidNGsn(crest.Tid, crest.Gsn, NetData::m_CrestPresetIndex);
}
// The slot that it takes among the main ones, or among the sub ones; None when it takes none.
eEquipSlotType SlotOf(const Item_CrestTable& row, bool isSub) {
    return eEquipSlotType(row.EquipSlotType.Get(isSub ? 1 : 0));
}

// Looks for an open slot and an unworn crest that may go into it. The main and the sub variant
// walk the same lists of pieces and differ in the slot that must have room, the column read by
// SlotOf and the group limit asked.
template <bool isSub>
bool HasEmptyCrestSlot() {
    const auto isOpenAndEmpty = [](eEquipSlotType type) {
        const auto worn = NetData::GetPresetInfosByPresetIndexNSlotType(NetData::m_CrestPresetIndex, type);
        // A kind with 3 open slots and 2 crests worn has room. With 0 open slots the comparison
        // fails, so locked slots never count as empty.
        return worn.size() < NetData::GetCrestOpenSlotCnt(type);
    };
    const FittingGear& fitting = FittingGear::Shared();
    for (const eEquipSlotType type : kCrestSlots) {
        // Sub slots are one shared kind, so for them this asks the same question on all three
        // rounds, while the rounds still go through the pieces of each main kind.
        if (!isOpenAndEmpty(isSub ? EquipSlotType_CrestSub : type)) continue;
        for (const FittingGear::Piece& piece : fitting.Of({type})) {
            const auto* crest = NetData::GetCrestInfoData(piece.gsn);
            const Item_CrestTable* row = GetCrestInfoByTid(piece.item->TID);
            if (row && SlotOf(*row, isSub) != EquipSlotType_None && !IsWorn(*crest) &&
                !IsCrestGroupOverCnt(piece.gsn, isSub))
                return true;
        }
    }
    return false;
}

// One of a group that has as many as it may only takes the place of its own.
template <bool isSub>
bool HasBetterCrest() {
    // Goes through all owned crests rather than the fitting lists, and compares each unworn one
    // with what is worn in the very slot its row names. An empty slot gives nothing to compare, so
    // it is left to HasEmptyCrestSlot.
    for (const auto& crest : NetData::GetCrestInfos()) {
        const Item_InfoTable* item = GetItemInfoByTid(crest->Tid);
        const Item_CrestTable* row = GetCrestInfoByTid(crest->Tid);
        const eEquipSlotType slot = row ? SlotOf(*row, isSub) : EquipSlotType_None;
        if (!item || slot == EquipSlotType_None || IsWorn(*crest)) continue;
        // Say group 7 is full and the slots hold a grade 2 crest of group 5 and a grade 3 crest of
        // group 7. A grade 4 crest of group 7 then counts because of the second one; the first
        // alone wouldn't do, as the swap would put one too many of group 7 in place.
        const bool isFull = IsCrestGroupOverCnt(crest->Gsn, isSub);
        for (const auto& worn : NetData::GetPresetInfosByPresetIndexNSlotType(NetData::m_CrestPresetIndex, slot)) {
            const auto* other = NetData::GetCrestInfoData(worn->Gsn);
            const Item_InfoTable* otherItem = other ? GetItemInfoByTid(other->Tid) : nullptr;
            if (otherItem && otherItem->ItemGrade < item->ItemGrade &&
                (!isFull || otherItem->ItemGroup == item->ItemGroup))
                return true;
        }
    }
    return false;
}

// Only crests of the current preset are asked, so an unworn crest that could be improved raises no
// tip.
template <auto can>
bool CanWornCrest() {
    return std::ranges::any_of(NetData::GetCrestInfos(),
                               [](const auto& crest) { return IsWorn(*crest) && can(crest->Gsn); });
}
// CanWornCrest calls through a function pointer with just the gsn, and this gives it a function of
// exactly that shape.
bool CanEnchant(uint64_t gsn) { return CanCrestEnchant(gsn); }

TipRule crests[] = {
    {Tip::EmptyMainCrestSlot, HasEmptyCrestSlot<false>},
    {Tip::EmptySubCrestSlot, HasEmptyCrestSlot<true>},
    {Tip::BetterGradeMainCrestExist, HasBetterCrest<false>},
    {Tip::BetterGradeSubCrestExist, HasBetterCrest<true>},
    {Tip::CanCrestEnchant, CanWornCrest<CanEnchant>},
    {Tip::CanCrestSmelt, CanWornCrest<ItemHelper::CanCrestSmelt>},
    {Tip::CanCrestAwake, CanWornCrest<CanCrestAwaken>},
};

// ---- what can be made of accessories and runes

TipRule enchantAccessory{Tip::CanAccessorySlotEnchant, [] {
                             return std::ranges::any_of(kAccessories, [](WornPlace place) {
                                 // Tries the grade reached and each one below it: from 3 it asks
                                 // for 3, 2 and 1. The loop ends at 0 before the unsigned counter
                                 // could wrap, so a slot of grade 0 yields no tip.
                                 for (uint32_t grade = NetData::GetAccessorySlotEnchantGradeBySlotType(place.type);
                                      grade; --grade)
                                     if (ItemHelper::CanAccessorySlotEnchant(place.type, grade, true)) return true;
                                 return false;
                             });
                         }};
TipRule smeltAccessory{
    Tip::CanAccessorySmelt, [] {
        // Every owned accessory is considered, worn or not. Both the cost item and the material
        // must be there in full, and an accessory with any SubOpitonId already set is passed over.
        // One without smelt options passes that last test.
        return std::ranges::any_of(NetData::GetAccessoryInfos(), [](const auto& item) {
            const Item_AccessoryTable* row = GetAccessoryInfoByTid(item->Tid);
            return row && NetData::GetStackableItemCount(row->SmeltCostItem) >= row->SmeltCostItemValue &&
                   NetData::GetStackableItemCount(row->SmeltMaterialItem) >= row->SmeltMaterialItemValue &&
                   std::ranges::none_of(item->SmeltOptions,
                                        [](const auto& option) { return option->SubOpitonId != 0; });
        });
    }};
TipRule enchantRune{
    Tip::CanRuneEnchant, [] {
        return std::ranges::any_of(NetData::GetRuneInfoList(), [](const auto& rune) {
            const Item_InfoTable* item = GetItemInfoByTid(rune->Tid);
            const Rune_InfoTable* row = GetRuneInfoByTid(rune->Tid);
            // Only runes lying in the inventory count, and only below their highest enchant grade.
            // At MaxEnchant 5, a rune of grade 4 goes on to the price and one of grade 5 stops
            // here.
            if (!item || !row || eItemPosition(rune->ItemPosition) != eItemPosition::ItemPosition_Inventory ||
                rune->EnchantGrade >= row->MaxEnchant ||
                !CheckLimitUseType(rune->Tid, rune->EnchantGrade, uint32_t(eLimitedUseType::LimitedUseType_Enchant)))
                return false;
            // The price depends on the grade of the item and on the enchant grade it has now. A
            // step without a price row can't be bought, so it gives no tip.
            const Rune_EnchantTable* price = GetRuneEnchantInfoByGradeNStep(item->ItemGrade, rune->EnchantGrade);
            if (!price) return false;
            // The two columns run in parallel: entry i of the counts belongs to entry i of the
            // items. One shortage rules the rune out, while a price that lists no items counts as
            // affordable.
            for (size_t i = 0; i < price->EnchantCostItem.size(); ++i)
                if (NetData::GetStackableItemCount(price->EnchantCostItem[i]) < price->EnchantCostItemCount.Get(i))
                    return false;
            return true;
        });
    }};

}  // namespace
