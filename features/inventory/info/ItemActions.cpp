/*
 * Works out what an item's window may offer and which worn item it should be compared with.
 * ActionsFor joins where the window was opened from, the item's lock, its barred uses and the
 * opened contents into a set of flags. WornInstead finds the rival in the current preset, and its
 * result also decides whether comparing is possible. Nothing is changed here; both answers hold
 * only for the moment they are asked.
 */
#include "features/inventory/info/ItemActions.h"

#include <algorithm>

#include "client/model/items/ItemHelper.h"
#include "client/model/items/ItemViews.h"
#include "client/model/presets/Presets.h"
#include "gamedata/lookups/Contents.h"
#include "gamedata/lookups/ItemCollection.h"
#include "gamedata/lookups/Market.h"
#include "gamedata/lookups/Rune.h"
#include "gamedata/rows/Item_EquipTable.h"
#include "gamedata/rows/Item_InfoTable.h"
#include "gamedata/rows/Rune_InfoTable.h"
#include "rules/items/CombatPower.h"
#include "rules/items/GearRules.h"
#include "rules/items/ItemLimits.h"
#include "ui/panel/UIMgr.h"

using namespace GameCoreGroupLowData;
using enum eLimitedUseType;
using enum projectvosk_enum::eEquipSlotType;
using enum projectvosk_enum::eItemCategory;
using projectvosk_enum::eEquipSlotType;
using projectvosk_enum::eItemCategory;
using projectvosk_enum::eItemType;

// Declared only so that UIMgr can be asked whether it is open.
class UIItemCollectionPanel;

namespace {

// Each category has its own content to be unlocked. Only for equipment do the lock and the highest
// enchant grade count here as well.
bool CanEnhance(const InvenSlotData& item, const Item_InfoTable& row, bool isLocked) {
    const auto isOpen = [](eContentsType content) { return GetContentsIsOpenByContentsType(content); };
    switch (row.ItemCategory) {
        case ItemCategory_Equip: {
            const Item_EquipTable* equipment = item.GetEquipTableData();
            if (!equipment || isLocked || item.enchant >= equipment->MaxEnchantGrade) return false;
            // Artefacts leave here, so the state of an equipment slot doesn't matter to them.
            if (row.ItemType == eItemType::ItemType_Artifact) return isOpen(eContentsType::ArtefactEnchant);
            return isOpen(eContentsType::EquipEnchant) &&
                   GetEquipSlotStateBySlotType(ItemHelper::GetEquipSlotType(row.TID)).EquipSlotOpen;
        }
        case ItemCategory_Rune:
            return isOpen(eContentsType::RuneEnchant);
        case ItemCategory_Accessory:
            // An accessory must also be placed in some preset, not necessarily the current one.
            return isOpen(eContentsType::AccessoryEnchant) &&
                   NetData::HasMatchedPresetByTidNGsn(NetData::kAnyPreset, row.TID, item.gsn);
        case ItemCategory_Crest:
            return isOpen(eContentsType::CrestEnchant);
        default:
            return false;
    }
}

// Turns a preset entry into a full item. An empty entry, or the very item being looked at, gives
// nothing, so that no item is compared with itself.
std::optional<InvenSlotData> Worn(const NetData::PresetData* entry, uint64_t besides) {
    if (!entry || !entry->Gsn || entry->Gsn == besides) return {};
    auto found = NetData::GetGearInfoByInvenSlotData(entry->Gsn);
    if (found)
        if (const auto* equipment = found->GetEquipmentData()) found->powerID = equipment->PowerId;
    return found;
}

}  // namespace

std::optional<InvenSlotData> WornInstead(const InvenSlotData& item) {
    const auto category = eItemCategory(item.GetItemCategory());
    const eEquipSlotType slot = ItemHelper::GetEquipSlotType(item.tid);
    if (category == ItemCategory_Rune) {
        const Rune_InfoTable* rune = GetRuneInfoByTid(item.tid);
        if (!rune || !rune->RuneSlotType) return {};
        // Rune slot types count from 1 and preset places from 0, so type 3 is looked up at place
        // 2. Type 0 has already been turned away, or the subtraction would wrap around.
        return Worn(NetData::GetCurrentPresetBySlotType(EquipSlotType_Rune, rune->RuneSlotType - 1u), item.gsn);
    }
    if (category != ItemCategory_Crest)
        return slot == eEquipSlotType() ? std::nullopt : Worn(NetData::GetCurrentPresetBySlotType(slot), item.gsn);

    std::optional<InvenSlotData> weakest;
    platform::Exact least;
    // Once sub crests are open, the rival is sought among those instead of in the crest's own
    // slot.
    const eEquipSlotType of = ItemHelper::openSubCrestContents ? EquipSlotType_CrestSub : slot;
    for (const auto& entry : NetData::GetPresetInfosByPresetIndexNSlotType(NetData::m_CrestPresetIndex, of)) {
        const platform::Exact power = ItemHelper::GetItemCombatPower(category, entry->Gsn);
        // With powers 300, 200 and 250 the first is taken, the second replaces it and the third is
        // skipped. On a tie the earlier one stays.
        if (weakest && !(power < least)) continue;
        // The least power moves only together with a real find, so empty places and the item
        // itself can't hide a worn crest.
        if (auto worn = Worn(&*entry, item.gsn)) {
            weakest = worn;
            least = power;
        }
    }
    return weakest;
}

// Without a table row every flag stays false.
ItemActions ActionsFor(const ItemView& view) {
    ItemActions may;
    const Item_InfoTable* row = view.item.GetItemTableData();
    if (!row) return may;
    const bool isInBag = view.opener == OpenInfoPanelType::INVENTORY && view.isOwned;
    const bool isLocked = ItemHelper::GetLock(row->TID, view.item.gsn);
    const auto category = row->ItemCategory;
    // A set of bits, one for each barred use; isFree tests a single one.
    const uint32_t barred = ItemHelper::ReturnLimitUseType(row->TID, category, view.item.enchant, isLocked);
    const auto isFree = [&](eLimitedUseType use) { return !(barred & uint32_t(use)); };

    // While the collection panel is open, nothing that would use up or alter the item is offered.
    if (isInBag && !UIMgr::isOpenPanel<UIItemCollectionPanel>()) {
        may.remove = !isLocked && isFree(LimitedUseType_Delete);
        may.dismantle = !isLocked && isFree(LimitedUseType_Decomposition);
        may.enhance = isFree(LimitedUseType_Enchant) && CanEnhance(view.item, *row, isLocked);
        may.magic = category == ItemCategory_Equip && isFree(LimitedUseType_MagicEnchant) &&
                    GetContentsIsOpenByContentsType(eContentsType::EquipMagicEnchant);
    }
    // Needs at least one collection that asks for this item.
    may.collect = isInBag && GetContentsIsOpenByContentsType(eContentsType::ItemCollection) &&
                  !GetItemCollectionTidsByItemTid(row->TID).empty();
    const auto kinds = GetExchangeMarketAllItemKindList();
    // Trading is offered from the bag and from the market itself, and only for kinds the market
    // lists.
    may.exchange = (isInBag || view.opener == OpenInfoPanelType::ExchangeMarket) && isFree(LimitedUseType_Trade) &&
                   std::ranges::find(kinds, row->ItemKind) != kinds.end();
    using enum OpenInfoPanelType;
    // WornInstead comes last, so the search runs only when everything else allows comparing.
    may.compare = view.isOwned && row->ItemType != eItemType::ItemType_Artifact && view.opener != TOOLTIP &&
                  view.opener != DELETE && view.opener != DISASSEMBLE &&
                  NetData::GetGearInfoByInvenSlotData(view.item.gsn) && WornInstead(view.item);
    return may;
}
