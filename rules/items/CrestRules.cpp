/*
 * Answers what may be done with a crest the player owns, what it costs, and which slot it should
 * go into. Most checks wrap a Gsn in Crest, which gathers the owned data and its table rows, and
 * then compare these with the bag's stock or with the current crest preset. Choosing a slot builds
 * on the group limit and on combat power, and counting a set builds on the check whether a crest's
 * set option is active. Nothing here changes the inventory or the preset.
 */
#include <algorithm>
#include <optional>

#include "client/model/items/Inventory.h"
#include "client/model/items/ItemHelper.h"
#include "client/model/items/Items.h"
#include "client/model/presets/Presets.h"
#include "gamedata/lookups/Accessory.h"
#include "gamedata/lookups/Config.h"
#include "gamedata/lookups/Item.h"
#include "gamedata/rows/Item_CrestEnchantTable.h"
#include "gamedata/rows/Item_CrestSlotConditionTable.h"
#include "gamedata/rows/Item_CrestTable.h"
#include "gamedata/rows/Item_InfoTable.h"
#include "protocol/enum_stat.h"
#include "rules/items/CombatPower.h"
#include "rules/items/GearRules.h"

using namespace GameCoreGroupLowData;
using enum projectvosk_enum::eEquipSlotType;
using projectvosk_enum::eItemCategory;

namespace ItemHelper {

namespace {

// An owned crest with its rows.
struct Crest {
    const CrestInfoData* info;
    const Item_CrestTable* row;
    uint32_t group = 0;

    // The crest counts as found only if the owned data, the crest row and the item row all exist.
    // Clearing row when the item row is absent lets a single test of row cover all three. The
    // order of the fields matters, since row is initialised from info.
    explicit Crest(uint64_t gsn)
        : info(NetData::GetCrestInfoData(gsn)), row(info ? GetCrestInfoByTid(info->Tid) : nullptr) {
        if (const Item_InfoTable* item = row ? GetItemInfoByTid(info->Tid) : nullptr)
            group = item->ItemGroup;
        else
            row = nullptr;
    }
    explicit operator bool() const { return row; }
    bool IsInBag() const {
        return row && info->ItemPosition == projectvosk_enum::eItemPosition::ItemPosition_Inventory;
    }
    // Reads info unchecked, so test the crest first. Every crest shares one sub slot type, while
    // the main type depends on its Tid.
    eEquipSlotType Slot(bool isSubSlot) const {
        return isSubSlot ? EquipSlotType_CrestSub : GetEquipSlotType(info->Tid);
    }
};

RecordList<NetData::PresetData> WornIn(eEquipSlotType slotType) {
    return NetData::GetPresetInfosByPresetIndexNSlotType(NetData::m_CrestPresetIndex, slotType);
}

// A count of 0 is met by any stock, so a price of nothing never stands in the way.
bool Has(uint32_t itemTid, uint64_t count) { return NetData::GetStackableItemCount(itemTid) >= count; }

// The place in a crest's options at which its set stands, or none.
std::optional<size_t> SetPlace(const CrestInfoData& crest) {
    // Options are parallel to the row's CrestSubOptActiveCondition, so the place found here also
    // picks the grade that the set needs.
    const auto set = std::ranges::find_if(crest.Options, [](const auto& option) {
        return option->SubOpitonId == uint32_t(projectvosk_enum::eActorStat::ActorStat_SetOpt);
    });
    if (set == crest.Options.end()) return {};
    return size_t(set - crest.Options.begin());
}

// The slot of the weakest of them, a later one winning a tie; -1 for none.
int32_t WeakestSlot(const RecordList<NetData::PresetData>& worn) {
    // Besides meaning none, -1 tells the loop that weakest holds no power yet, so the first owned
    // crest is taken whatever its power.
    int32_t slot = -1;
    platform::Exact weakest;
    for (const auto& entry : worn) {
        if (!NetData::GetCrestInfoData(entry->Gsn)) continue;
        const platform::Exact power = GetItemCombatPower(eItemCategory::ItemCategory_Crest, entry->Gsn);
        // Only a strictly stronger crest is passed over. Powers 30, 20, 20 in slots 0, 1, 2 give
        // slot 2.
        if (slot >= 0 && power > weakest) continue;
        weakest = power;
        slot = int32_t(entry->SlotIndex);
    }
    return slot;
}

}  // namespace

// missingItem is written only when the stock falls short; the other refusals leave it as it was,
// so the caller should set it beforehand. The cost is checked before the material, so if both are
// short the cost item is reported.
bool CanCrestEnchant(uint64_t crestGsn, uint32_t* missingItem) {
    const Crest crest(crestGsn);
    if (!crest.IsInBag()) return false;
    // Awakening swaps in another limit, so a crest that stood at its first limit can be enchanted
    // further if the second is higher.
    const uint32_t most = crest.info->AwakeGrade ? crest.row->MaxEnchantGradeAwaken : crest.row->MaxEnchantGrade;
    if (crest.info->EnchantGrade >= most) return false;
    const auto* price = GetCrestEnchantInfoByCrestTidNEnchantGrade(crest.info->Tid, crest.info->EnchantGrade);
    if (!price) return false;
    for (const auto& [item, count] :
         {std::pair(price->CostItem, price->CostItemValue), std::pair(price->MaterialItem, price->MaterialItemValue)})
        if (!Has(item, count)) {
            if (missingItem) *missingItem = item;
            return false;
        }
    return true;
}

// Awakening happens once, and only at the full grade of a crest not yet awakened. An AwakenType of
// 0 marks a crest that can't be awakened.
bool CanCrestAwaken(uint64_t crestGsn) {
    const Crest crest(crestGsn);
    return crest.IsInBag() && !crest.info->AwakeGrade && crest.row->AwakenType &&
           crest.info->EnchantGrade >= crest.row->MaxEnchantGrade &&
           Has(crest.row->AwakenCostItem, crest.row->AwakenCostItemValue) &&
           Has(crest.row->AwakenItem, crest.row->AwakenItemValue);
}

bool CanCrestSmelt(uint64_t crestGsn) {
    const Crest crest(crestGsn);
    if (!crest.IsInBag() || !Has(crest.row->SmeltCostItem, crest.row->SmeltCostItemValue)) return false;
    const auto& items = crest.row->SmeltMaterialItem;
    const auto& counts = crest.row->SmeltMaterialItemValue;
    // The second material is asked for only when the list has exactly two entries.
    return Has(items.Get(0), counts.Get(0)) && (items.size() != 2 || Has(items[1], counts.Get(1)));
}

// True as soon as the limit is reached, not just when it is passed: with a limit of 2 and two of
// the group worn, there is no room for a third. The crest itself counts too if it is already worn
// there.
bool IsCrestGroupOverCnt(uint64_t crestGsn, bool isSubSlot) {
    const Crest crest(crestGsn);
    if (!crest) return false;
    const auto isOfGroup = [&](const auto& worn) { return Crest(worn->Gsn).group == crest.group; };
    return std::ranges::count_if(WornIn(crest.Slot(isSubSlot)), isOfGroup) >=
           (isSubSlot ? crest.row->MAXSubEquipCnt : crest.row->MAXMainEquipCnt);
}

// Gives -1 for an unknown crest, for one already worn, and when no slot can take it. The group
// limit comes first, because an empty slot is of no use to a crest whose group is full.
int32_t GetTargetCrestSlotIdx(uint64_t crestGsn, bool isSubSlot) {
    const Crest crest(crestGsn);
    if (!crest) return -1;
    const eEquipSlotType slotType = crest.Slot(isSubSlot);
    auto worn = WornIn(slotType);
    const auto isThis = [=](const auto& entry) { return entry->Gsn == crestGsn; };
    if (IsCrestGroupOverCnt(crestGsn, isSubSlot)) {  // it can only take the place of one of its own group
        if (std::ranges::any_of(worn, isThis)) return -1;
        std::erase_if(worn, [&](const auto& entry) { return Crest(entry->Gsn).group != crest.group; });
        return WeakestSlot(worn);
    }
    // Both the main and the sub slots are searched, so that one crest can't be worn in two places.
    if (std::ranges::any_of(WornIn(crest.Slot(false)), isThis) ||
        std::ranges::any_of(WornIn(EquipSlotType_CrestSub), isThis))
        return -1;
    const uint32_t open = NetData::GetCrestOpenSlotCnt(slotType);
    for (uint32_t slot = 0; slot < open; ++slot) {
        // A slot is free if the preset has no entry for it or an entry with Gsn 0. The lowest free
        // one wins.
        const auto* entry = NetData::GetMatchedPresetBySlotType(NetData::m_CrestPresetIndex, slotType, slot);
        if (!entry || !entry->Gsn) return int32_t(slot);
    }
    // With every open slot taken, the weakest crest gives way. Entries beyond the open slots must
    // not be offered, and sorting by slot makes a tie fall to the highest slot: powers 50, 40, 40
    // in slots 0 to 2 give 2. With no slot open the list is empty and the answer is -1.
    std::erase_if(worn, [=](const auto& entry) { return entry->SlotIndex >= open; });
    std::ranges::stable_sort(worn, {}, [](const auto& entry) { return uint32_t(entry->SlotIndex); });
    return WeakestSlot(worn);
}

// The crest passed in only decides which main slot type is searched; sub slots are not counted. A
// worn crest counts if its set option names setGroup and its own grade has made that option
// active.
int GetCrestSetCnt(const CrestInfoData& crest, uint32_t setGroup) {
    return int(std::ranges::count_if(WornIn(GetEquipSlotType(crest.Tid)), [=](const auto& worn) {
        const CrestInfoData* other = NetData::GetCrestInfoData(worn->Gsn);
        const auto place = other ? SetPlace(*other) : std::nullopt;
        return place && other->Options[*place]->SubOpitonValue == setGroup && IsActiveCrestSetOption(*other);
    }));
}

bool IsActiveCrestSetOption(const CrestInfoData& crest) {
    const Item_CrestTable* row = GetCrestInfoByTid(crest.Tid);
    const auto place = SetPlace(crest);
    // With conditions 3, 6, 9 and the set at place 1, the crest needs grade 6. Where the list has
    // no entry for the place, the fallback ~0u keeps the set inactive.
    return row && place && crest.EnchantGrade >= row->CrestSubOptActiveCondition.Get(*place, ~0u);
}

int GetMaxOpenCount(eEquipSlotType slotType) {
    if (!IsCrestSlot(slotType)) return 0;
    // The config entries for the crest slot types must follow one another in the order of
    // eEquipSlotType, since the entry is found by its distance from EquipSlotType_CrestAtk.
    return ConfigNumber(config::CrestSlotsAttack + uint32_t(slotType) - uint32_t(EquipSlotType_CrestAtk));
}

const Item_CrestSlotConditionTable* GetCrestSlotCondition(eEquipSlotType slotType, uint32_t slotIndex) {
    // The table counts slots from 1 and the callers from 0, so slotIndex 0 finds the row with
    // CrestSlotNum 1.
    for (const auto* row : GetCrestSlotConditionInfosBySlotType(slotType))
        if (row->CrestSlotNum == slotIndex + 1) return row;
    return nullptr;
}

Price GetCrestSlotPrice(const Item_CrestSlotConditionTable& slot) {
    return {{slot.SlotOpenConditionItem.Get(0), slot.SlotOpenConditionItemCount.Get(0)}};
}
// An empty price also stands for a grade without a row, so it doesn't prove that the step is free.
// CanCrestEnchant refuses in that case.
Price GetCrestEnchantPrice(uint32_t tid, uint32_t enchantGrade) {
    const auto* row = GetCrestEnchantInfoByCrestTidNEnchantGrade(tid, enchantGrade);
    if (!row) return {};
    return {{row->CostItem, row->CostItemValue}, {row->MaterialItem, row->MaterialItemValue}};
}
Price GetCrestAwakenPrice(uint32_t tid) {
    const Item_CrestTable* row = GetCrestInfoByTid(tid);
    if (!row) return {};
    return {{row->AwakenItem, row->AwakenItemValue}, {row->AwakenCostItem, row->AwakenCostItemValue}};
}

}  // namespace ItemHelper
