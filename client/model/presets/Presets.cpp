/*
 * Keeps which item serial sits in which slot of each preset, along with the preset names, and
 * tells listeners when that changes. An answer from the server sets the current indexes first and
 * then replaces the entries, as the alarm for a changed slot compares against the current preset.
 * Entries hold only serials; the item id is looked up among the owned items each time, and an id
 * of 0 means that the item isn't owned. Queries by item therefore need both a fitting slot and an
 * item that is still there.
 */
#include "client/model/presets/Presets.h"

#include "client/model/creatures/Souls.h"
#include "client/model/items/InvenSlotData.h"
#include "client/model/items/ItemEvents.h"
#include "client/model/items/ItemHelper.h"
#include "client/model/items/ItemViews.h"
#include "gamedata/lookups/Character.h"
#include "gamedata/lookups/Item.h"
#include "gamedata/rows/CharacterTable.h"
#include "gamedata/rows/Item_InfoTable.h"

using enum projectvosk_enum::eEquipSlotType;
using enum projectvosk_enum::eItemCategory;
using NetData::PresetData;
using NetData::PresetNameData;

namespace {

// Preset, slot type and slot index together name an entry, so a slot holds one entry per preset,
// while the same serial may stand in several presets.
struct State {
    RecordsBy<&PresetData::PresetIndex, &PresetData::SlotType, &PresetData::SlotIndex> worn;
    RecordsBy<&PresetNameData::PresetType, &PresetNameData::PresetIndex> names;
};
ModelPart<State> model;

// Crests are told whatever preset they are in, everything else only in the current one. With
// preset 1 current, a weapon put into preset 0 stays silent, but a crest put there is told.
void TellAlarm(const PresetData& entry) {
    const auto category = ItemHelper::GetItemCategoryByEquipSlotType(entry.SlotType);
    if (category == ItemCategory_None) return;
    if (category == ItemCategory_Crest || entry.PresetIndex == NetData::m_PresetIndex)
        Tell(ports::ChangeSlotEvent, entry.SlotType, entry.SlotIndex, true);
}
// The id comes from the caller, because after an item is lost it can no longer be looked up by its
// serial.
void TellChange(const PresetData& entry, uint32_t tid) {
    Tell(events::EquipmentUpdate, entry.Gsn, tid);
    Tell(events::OnSlotTypeUpdate, entry.SlotType, entry.SlotIndex);
    NetData::PresetUpdateTriggerReddotEvent(entry);
}
uint32_t TidOf(const PresetData& entry) {
    return ItemHelper::GetItemTidByEquipSlotTypeAndGsn(entry.SlotType, entry.Gsn);
}

// Whether the item, if it is worn there, is in a slot of its own kind. Any crest may also stand in the sub slot.
bool IsSlotOf(const Item_InfoTable& row, projectvosk_enum::eEquipSlotType slot) {
    // Without this, an item whose own slot type is also None would count as fitting an entry
    // without a slot.
    if (slot == EquipSlotType_None) return false;
    return slot == ItemHelper::GetEquipSlotType(row.TID) ||
           (slot == EquipSlotType_CrestSub && row.ItemCategory == ItemCategory_Crest);
}

}  // namespace

void NetData::SetPresetInfos(const protocol::Shared<razevazurov_urediv::PresetInfos>& infos) {
    if (!infos) return;
    // Must be set before the equipment is updated: TellAlarm reads m_PresetIndex and would
    // otherwise judge the new entries by the old preset.
    m_PresetIndex = infos->CurrentIndex;
    m_CrestPresetIndex = infos->CrestCurrentIndex;
    UpdateEquipPresetInfos(infos->Equips);
    for (const auto& preset : infos->Polymorphs) AddPolymorphPreset(preset);
    for (const auto& preset : infos->Pets) AddPetPreset(preset);
    SetPresetNameInfos(infos->PresetNames);

    // Only the souls of the active preset are kept; those of the others in the answer are passed
    // over. The slots are cleared first so that none of the previous preset remain. If the answer
    // has no souls of a kind, that kind stays as it was.
    auto setSouls = [](eSoulSlotType type, const auto& souls) {
        if (!souls) return;
        SetSoulPresetIdx(type, souls->active_preset_index);
        ClearSoulSlotInfo(type);
        for (const auto& soul : souls->soul_preset_infos)
            if (soul->soul_prest_index == souls->active_preset_index)
                AddSoulSlotInfo(type, soul->soul_slot_tid, soul->soul_gsn);
    };
    setSouls(eSoulSlotType::SoulSlotType_Polymorph, infos->PolymorphSoulPresets);
    setSouls(eSoulSlotType::SoulSlotType_Pet, infos->PetSoulPresets);
}

void NetData::SetEquipPresets(const RecordList<PresetData>& entries) {
    model->worn.Clear();
    model->worn.KeepAll(entries);
}
void NetData::UpdateEquipPresetInfos(const RecordList<PresetData>& entries) {
    // Has the same type as worn, so both compare entries by the same three keys. A slot that
    // merely gets another serial is in both and isn't counted as gone.
    decltype(State::worn) wanted;
    wanted.KeepAll(entries);
    const auto gone = model->worn.Where([&](const PresetData& entry) {
        return !wanted.Contains({entry.PresetIndex, entry.SlotType, entry.SlotIndex});
    });
    // Every entry is told again, even an unchanged one. Adding comes before removing, so an item
    // that moves to another slot is for a moment in both rather than in neither.
    for (const auto& entry : entries) AddEquipPreset(entry, true);
    for (const auto& entry : gone) RemoveEquipPreset(entry->PresetIndex, entry->SlotType, entry->SlotIndex, true);
}

// needEvent governs only the change events; the alarm goes out either way. The entry is stored
// before anything is told, so a listener that reads the slot finds the new state.
void NetData::AddEquipPreset(const protocol::Shared<PresetData>& entry, bool needEvent) {
    if (!entry) return;
    model->worn.Put(entry);
    if (needEvent) TellChange(*entry, TidOf(*entry));
    TellAlarm(*entry);
}
void NetData::RemoveEquipPreset(uint32_t presetIndex, eEquipSlotType slotType, uint32_t slotIndex, bool needEvent) {
    // Held by a Shared because the other overload still reads the entry after it has left worn.
    const protocol::Shared<PresetData> entry(model->worn.Find({presetIndex, slotType, slotIndex}));
    if (!entry) return;
    if (needEvent) return RemoveEquipPreset(entry, true);
    // Without needEvent the entry goes in silence, without even the alarm that the overload below
    // always raises.
    model->worn.Remove({presetIndex, slotType, slotIndex});
}
void NetData::RemoveEquipPreset(const protocol::Shared<PresetData>& entry, bool needEvent) {
    if (!entry) return;
    model->worn.Remove({entry->PresetIndex, entry->SlotType, entry->SlotIndex});
    if (needEvent) TellChange(*entry, TidOf(*entry));
    TellAlarm(*entry);
}
// Takes the entries out of every preset and always tells of it. A serial alone isn't enough: the
// slot must also suit the item's kind, which for a crest means any crest slot. An unknown tid
// removes nothing.
void NetData::RemoveEquipPresetAtAllPresetIdx(uint32_t tid, uint64_t gsn) {
    const Item_InfoTable* row = GameCoreGroupLowData::GetItemInfoByTid(tid);
    if (!row) return;
    const bool isCrest = row->ItemCategory == ItemCategory_Crest;
    const auto gone = model->worn.Where([&](const PresetData& entry) {
        return entry.Gsn == gsn && (isCrest ? ItemHelper::IsCrestSlot(entry.SlotType) : IsSlotOf(*row, entry.SlotType));
    });
    // Walks a list gathered beforehand, since worn itself changes with each removal.
    for (const auto& entry : gone) {
        model->worn.Remove({entry->PresetIndex, entry->SlotType, entry->SlotIndex});
        TellChange(*entry, tid);
        TellAlarm(*entry);
    }
}

// What is sent depends on whether the item is owned, not on whether the entry is still worn:
// taking off an owned item also sends Update. Equipment and accessories share one badge, crests
// and runes have their own.
void NetData::PresetUpdateTriggerReddotEvent(const PresetData& entry) {
    const auto category = ItemHelper::GetItemCategoryByEquipSlotType(entry.SlotType);
    if (category == ItemCategory_None) return;
    const bool isCrest = category == ItemCategory_Crest, isRune = category == ItemCategory_Rune;
    const events::BadgeChangeOf& badge = isCrest  ? events::CrestUpdateByRedDot
                                         : isRune ? events::RuneUpdateByRedDot
                                                  : events::EquipmentUpdateByRedDot;
    const uint32_t tid = TidOf(entry);
    if (!tid) return Tell(badge, eRedDotContentsUpdateType::Delete, entry.Gsn, 0);
    Tell(badge, eRedDotContentsUpdateType::Update, entry.Gsn, tid);
    Tell(ports::RemoveReddotContentsValue,
         isCrest  ? eReddotContentsType::InventoryCrest
         : isRune ? eReddotContentsType::InventoryRune
                  : eReddotContentsType::InventoryEquip,
         entry.Gsn);
}

RecordList<PresetData> NetData::GetEquipPresetInfos() { return model->worn.All(); }
// With kAnySlotIndex the first entry of that slot type is returned, whatever its index. It may be
// an empty slot, so callers have to look at Gsn before they use it.
PresetData* NetData::GetPresetInfo(uint32_t presetIndex, eEquipSlotType slotType, uint32_t slotIndex) {
    if (slotIndex != kAnySlotIndex) return model->worn.Find({presetIndex, slotType, slotIndex});
    return model->worn.First(
        [=](const PresetData& entry) { return entry.PresetIndex == presetIndex && entry.SlotType == slotType; });
}
bool NetData::HasPresetBySlotType(uint32_t presetIndex, eEquipSlotType slotType) {
    return !GetPresetInfosByPresetIndexNSlotType(presetIndex, slotType).empty();
}
RecordList<PresetData> NetData::GetPresetInfosByGsn(uint64_t gsn) {
    return model->worn.Where([=](const PresetData& entry) { return entry.Gsn == gsn; });
}
RecordList<PresetData> NetData::GetPresetInfosBySlotType(eEquipSlotType slotType) {
    return model->worn.Where([=](const PresetData& entry) { return entry.Gsn && entry.SlotType == slotType; });
}
RecordList<PresetData> NetData::GetPresetInfosByPresetIndexNSlotType(uint32_t presetIndex, eEquipSlotType slotType) {
    // Empty slots are left out, which is why HasPresetBySlotType is false for a slot that has an
    // entry but holds nothing.
    return model->worn.Where([=](const PresetData& entry) {
        return entry.Gsn && entry.PresetIndex == presetIndex && entry.SlotType == slotType;
    });
}
PresetData* NetData::GetPresetInfoByTidNGsn(uint32_t tid, uint64_t gsn, uint32_t presetIndex) {
    const Item_InfoTable* row = GameCoreGroupLowData::GetItemInfoByTid(tid);
    if (!row) return nullptr;
    PresetData* entry = model->worn.First([&](const PresetData& one) {
        return one.Gsn == gsn && (presetIndex == kAnyPreset || one.PresetIndex == presetIndex) &&
               IsSlotOf(*row, one.SlotType);
    });
    // An entry can outlast its item, so ownership is asked once the entry is found, and an item no
    // longer owned yields nullptr.
    return entry && TidOf(*entry) ? entry : nullptr;
}
bool NetData::HasMatchedPresetByTID(uint32_t presetIndex, uint32_t tid) {
    return model->worn.Any([=](const PresetData& entry) {
        if (!entry.Gsn || entry.PresetIndex != presetIndex) return false;
        const auto category = ItemHelper::GetItemCategoryByEquipSlotType(entry.SlotType);
        if (category != ItemCategory_Equip && category != ItemCategory_Accessory) return false;
        const Item_InfoTable* row = GameCoreGroupLowData::GetItemInfoByTid(TidOf(entry));
        // The tid may be an item id or an item group: an item with TID 1 and ItemGroup 50 answers
        // to both 1 and 50.
        return row && (row->TID == tid || row->ItemGroup == tid);
    });
}
bool NetData::IsClassMatchWeaponKind() {
    const PresetData* weapon = GetCurrentPresetBySlotType(EquipSlotType_Weapon);
    const CharacterTable* character = GameCoreGroupLowData::GetCharacterByTid(GetCharInfoCharacterTid());
    if (!weapon || !weapon->Gsn || !character) return false;
    const Item_InfoTable* row = GameCoreGroupLowData::GetItemInfoByTid(TidOf(*weapon));
    if (!row) return false;
    uint32_t classes = 0;
    for (const CharacterTable* one : GameCoreGroupLowData::GetCharacterByClassGroup(character->ClassGroup))
        classes += one->ClassType;
    return classes & row->UseClass;
}
std::optional<InvenSlotData> NetData::GetPresetItem(uint32_t presetIndex, eEquipSlotType slotType, uint32_t slotIndex) {
    const PresetData* entry = GetPresetInfo(presetIndex, slotType, slotIndex);
    if (!entry) return {};
    // The slot type decides which collection the serial is looked up in. A slot of any other
    // category gives no item.
    switch (ItemHelper::GetItemCategoryByEquipSlotType(slotType)) {
        case ItemCategory_Equip:
            return GetEquipmentInfoByInvenSlotData(entry->Gsn);
        case ItemCategory_Accessory:
            return GetAccessoryInfoByInvenSlotData(entry->Gsn);
        case ItemCategory_Crest:
            return GetCrestInfoByInvenSlotData(entry->Gsn);
        case ItemCategory_Rune:
            return GetRuneInfoByInvenSlotData(entry->Gsn);
        default:
            return {};
    }
}

void NetData::SetPresetNameInfos(const RecordList<PresetNameData>& names) {
    model->names.Clear();
    model->names.KeepAll(names);
}
void NetData::AddPresetNameInfo(const protocol::Shared<PresetNameData>& name) {
    if (!name) return;
    model->names.Put(name);
    // Only the preset type is passed on, so listeners have to read the name again, and it must be
    // stored by then.
    Tell(events::PresetEvent, name->PresetType);
}
void NetData::AddPresetNameInfo(ePresetType type, uint32_t presetIndex, std::string_view name) {
    auto record = protocol::New<PresetNameData>();
    record->PresetType = type;
    record->PresetIndex = presetIndex;
    record->PresetName = name;
    AddPresetNameInfo(record);
}
std::string_view NetData::GetPresetName(ePresetType type, uint32_t presetIndex) {
    const PresetNameData* name = model->names.Find({type, presetIndex});
    // The view points into the stored record and isn't a copy, so it shouldn't be held beyond a
    // change of the names. An unknown preset gives an empty view.
    return name ? std::string_view(name->PresetName) : std::string_view();
}
