/*
 * Keeps which creatures sit in soul slots, the soul presets, and the polymorph and pet that belong
 * to each preset index. These records hold only serials; the creature itself is looked up in the
 * owned ones when asked for, so a deleted creature drops out of those answers without any change
 * here. Soul functions take the kind as an argument, and presets are kept for polymorphs and pets
 * only. A soul preset record is identified by kind, preset index and slot together.
 */
#include "client/model/creatures/Souls.h"

#include "client/model/character/CharInfo.h"
#include "client/model/items/InvenSlotData.h"
#include "gamedata/lookups/Pet.h"
#include "gamedata/lookups/Polymorph.h"
#include "gamedata/rows/Polymorph_InfoTable.h"

using NetData::eSoulSlotType;
using NetData::SoulPresetData;
using NetData::SoulSlotData;
using enum projectvosk_enum::eSoulSlotType;

namespace {

using SoulPresets = RecordsBy<&SoulPresetData::soul_prest_index, &SoulPresetData::soul_slot_tid>;

struct State {
    // Grouped by kind first, so the same slot id can be used by polymorphs and by pets.
    RecordGroups<&SoulSlotData::soul_slot_type, &SoulSlotData::slot_id> slots;
    platform::OrderedMap<eSoulSlotType, SoulPresets> souls;
    Records<&NetData::PolymorphPresetData::PresetIndex> polymorphs;
    Records<&NetData::PetPresetData::PresetIndex> pets;
};
ModelPart<State> model;

// Guards the functions that know just two kinds; for another kind they store nothing or answer
// with the "none" value.
bool IsKind(eSoulSlotType type) { return type == SoulSlotType_Polymorph || type == SoulSlotType_Pet; }
RecordList<SoulSlotData> MainSouls(RecordList<SoulSlotData> slots) {
    // Main slots are those with an id below 10, and they count only with a soul in them. The list
    // is a copy, so the model keeps its slots.
    std::erase_if(slots, [](const auto& slot) { return !slot->equiped_gsn || slot->slot_id >= 10; });
    return slots;
}

// The first slot of the kind whose soul is owned and fits.
template <class Record>
uint32_t SlotOf(eSoulSlotType type, uint32_t tid, Record* (*owned)(uint64_t gsn)) {
    // The kind and the lookup have to match: the serials in pet slots mean something only to
    // GetPetData. Slots whose creature is no longer owned are passed over.
    for (const auto& slot : model->slots.Group(type))
        if (const Record* soul = owned(slot->equiped_gsn); soul && soul->Tid == tid) return slot->slot_id;
    return 0;
}

}  // namespace

void NetData::AddSoulSlotInfo(const protocol::Shared<SoulSlotData>& record) {
    if (record) model->slots.Put(record);
}
void NetData::AddSoulSlotInfo(eSoulSlotType type, uint32_t slot, uint64_t gsn) {
    auto record = protocol::New<SoulSlotData>();
    record->soul_slot_type = type;
    record->slot_id = slot;
    record->equiped_gsn = gsn;
    model->slots.Put(record);
}
void NetData::ClearSoulSlotInfo(eSoulSlotType type) {
    // Writes through the shared records, so the model itself changes although the loop runs over a
    // list.
    for (const auto& slot : model->slots.Group(type)) slot->equiped_gsn = 0;
}
RecordList<SoulSlotData> NetData::GetSoulSlotInfos() { return model->slots.All(); }
SoulSlotData* NetData::GetSoulSlotInfo(eSoulSlotType type, uint32_t slot) { return model->slots.Find(type, slot); }

RecordList<SoulSlotData> NetData::GetEquipMainSoulInfos() { return MainSouls(model->slots.All()); }
RecordList<SoulSlotData> NetData::GetMainSoulSlotInfos(eSoulSlotType type) {
    return MainSouls(model->slots.Group(type));
}
uint32_t NetData::GetSoulSlotIndex(eSoulSlotType type, uint64_t gsn) {
    const SoulSlotData* slot = FindIn<&SoulSlotData::equiped_gsn>(model->slots.Group(type), gsn);
    // Not being in a slot, being in a closed slot and asking for another kind all give
    // kNoSoulSlot. It is not 0, unlike in the lookups by table id.
    if (!slot || !IsKind(type)) return kNoSoulSlot;
    const bool isOpen = type == SoulSlotType_Pet ? GameCoreGroupLowData::CheckPetSoulSlotOpen(slot->slot_id)
                                                 : GameCoreGroupLowData::CheckPolymorphSoulSlotOpen(slot->slot_id);
    return isOpen ? slot->slot_id : kNoSoulSlot;
}
uint32_t NetData::GetSameSoulTidUseSlotTidByPolymorph(uint32_t tid) {
    return SlotOf(SoulSlotType_Polymorph, tid, GetPolymorphData);
}
uint32_t NetData::GetSameSoulTidUseSlotTidByPet(uint32_t tid) { return SlotOf(SoulSlotType_Pet, tid, GetPetData); }

void NetData::SetSoulPresetIdx(eSoulSlotType type, uint32_t index) {
    if (type == SoulSlotType_Pet) petSoulPresetIdx = index;
    if (type == SoulSlotType_Polymorph) polymorphSoulPresetIdx = index;
}
uint32_t NetData::GetSoulPresetIdx(eSoulSlotType type) {
    // Another kind has no active preset; SetSoulPresetIdx ignores it in the same way.
    if (!IsKind(type)) return ~0u;
    return type == SoulSlotType_Pet ? petSoulPresetIdx : polymorphSoulPresetIdx;
}
void NetData::SetSoulPreset(eSoulSlotType type, const RecordList<SoulPresetData>& records) {
    // Replaces the whole kind: presets that are not in the new list disappear, and an empty list
    // leaves none. The other kind is untouched.
    model->souls.Remove(type);
    for (const auto& record : records) AddSoulPreset(type, record);
}
void NetData::AddSoulPreset(eSoulSlotType type, const protocol::Shared<SoulPresetData>& record) {
    // The check comes before the index operator, so the map never gets an entry for another kind.
    if (record && IsKind(type)) model->souls[type].Put(record);
}
void NetData::AddSoulPreset(eSoulSlotType type, uint32_t presetIndex, uint32_t slot, uint64_t gsn) {
    auto record = protocol::New<SoulPresetData>();
    // Adding index 0, slot 9 twice leaves one record, the later one.
    record->soul_prest_index = presetIndex;
    record->soul_slot_tid = slot;
    record->soul_gsn = gsn;
    AddSoulPreset(type, record);
}
RecordList<SoulPresetData> NetData::GetSoulPresetInfosByGsn(eSoulSlotType type, uint64_t gsn) {
    // Before the first preset of a kind is added there is no entry, which has to read as an empty
    // list.
    const SoulPresets* presets = model->souls.Find(type);
    return presets ? presets->Where([=](auto& one) { return one.soul_gsn == gsn; }) : RecordList<SoulPresetData>();
}

void NetData::AddPolymorphPreset(const protocol::Shared<PolymorphPresetData>& record) {
    if (record) model->polymorphs.Put(record);
}
void NetData::AddPetPreset(const protocol::Shared<PetPresetData>& record) {
    if (record) model->pets.Put(record);
}
void NetData::RemovePolymorphPreset(uint32_t presetIndex) { model->polymorphs.Remove(presetIndex); }
void NetData::RemovePetPreset(uint32_t presetIndex) { model->pets.Remove(presetIndex); }
NetData::PolymorphPresetData* NetData::GetPolymorphPresetDataByIndex(uint32_t presetIndex) {
    return model->polymorphs.Find(presetIndex);
}
NetData::PetPresetData* NetData::GetPetPresetDataByIndex(uint32_t presetIndex) { return model->pets.Find(presetIndex); }
bool NetData::HavePolymorphPresetData(uint64_t gsn) {
    // Compares serials only, so it does not tell whether the polymorph is still owned.
    return model->polymorphs.Any([=](auto& preset) { return preset.Gsn == gsn; });
}
bool NetData::HavePetPresetInfo(uint64_t gsn) {
    return model->pets.Any([=](auto& preset) { return preset.Gsn == gsn; });
}
bool NetData::IsPolymorph(uint64_t gsn, uint32_t presetIndex) {
    const PolymorphPresetData* preset = GetPolymorphPresetDataByIndex(presetIndex);
    return preset && preset->Gsn == gsn;
}
bool NetData::IsSummonPet(uint64_t gsn, uint32_t presetIndex) {
    const PetPresetData* preset = GetPetPresetDataByIndex(presetIndex);
    return preset && preset->Gsn == gsn;
}
NetData::PolymorphData* NetData::GetPolymorphDataByPresetIndex(uint32_t presetIndex) {
    const PolymorphPresetData* preset = GetPolymorphPresetDataByIndex(presetIndex);
    // Two steps that can both fail: there may be no such preset, or its serial may no longer be
    // owned. Callers see null in either case.
    return preset ? GetPolymorphData(preset->Gsn) : nullptr;
}
NetData::PetData* NetData::GetPetItemByPresetIndex(uint32_t presetIndex) {
    const PetPresetData* preset = GetPetPresetDataByIndex(presetIndex);
    return preset ? GetPetData(preset->Gsn) : nullptr;
}
std::optional<InvenSlotData> NetData::GetPolymorphItemByPresetIndex(uint32_t presetIndex) {
    const PolymorphData* polymorph = GetPolymorphDataByPresetIndex(presetIndex);
    if (!polymorph) return {};
    return InvenSlotData(eInvenItemType::Polymorph, polymorph->Tid, 1, polymorph->Gsn);
}
// Goes from the current preset index to the polymorph, then to its table row and the type there; a
// gap at any step gives 0.
uint32_t NetData::CurrentPolymorphType() {
    const PolymorphData* polymorph = GetPolymorphDataByPresetIndex(m_PresetIndex);
    // Written with its namespace because NetData has a function of the same name that searches the
    // owned polymorphs.
    const Polymorph_InfoTable* row = polymorph ? GameCoreGroupLowData::GetPolymorphInfoByTid(polymorph->Tid) : nullptr;
    return row ? row->PolymorphType : 0;
}
