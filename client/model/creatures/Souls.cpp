#include "client/model/creatures/Souls.h"

#include "client/model/character/CharInfo.h"
#include "client/model/items/InvenSlotData.h"
#include "gamedata/lookups/Polymorph.h"
#include "gamedata/rows/Polymorph_InfoTable.h"

using NetData::SoulPresetData;
using NetData::SoulSlotData;
using enum projectvosk_enum::eSoulSlotType;

namespace {

using SoulPresets = RecordsBy<&SoulPresetData::soul_prest_index, &SoulPresetData::soul_slot_tid>;

struct State {
    RecordsBy<&SoulSlotData::soul_slot_type, &SoulSlotData::slot_id> slots;
    SoulPresets polymorphSouls, petSouls;
    Records<&NetData::PolymorphPresetData::PresetIndex> polymorphs;
    Records<&NetData::PetPresetData::PresetIndex> pets;
};
ModelPart<State> model;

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
    model->slots.ForEach([=](SoulSlotData& slot) {
        if (slot.soul_slot_type == type) slot.equiped_gsn = 0;
    });
}
RecordList<SoulSlotData> NetData::GetSoulSlotInfos() { return model->slots.All(); }
SoulSlotData* NetData::GetSoulSlotInfo(eSoulSlotType type, uint32_t slot) { return model->slots.Find({type, slot}); }

void NetData::SetSoulPresetIdx(eSoulSlotType type, uint32_t index) {
    if (type == SoulSlotType_Pet) petSoulPresetIdx = index;
    if (type == SoulSlotType_Polymorph) polymorphSoulPresetIdx = index;
}
void NetData::AddSoulPreset(eSoulSlotType type, const protocol::Shared<SoulPresetData>& record) {
    if (!record) return;
    if (type == SoulSlotType_Pet) model->petSouls.Put(record);
    if (type == SoulSlotType_Polymorph) model->polymorphSouls.Put(record);
}

void NetData::AddPolymorphPreset(const protocol::Shared<PolymorphPresetData>& record) {
    if (record) model->polymorphs.Put(record);
}
void NetData::AddPetPreset(const protocol::Shared<PetPresetData>& record) {
    if (record) model->pets.Put(record);
}
NetData::PolymorphPresetData* NetData::GetPolymorphPresetDataByIndex(uint32_t presetIndex) {
    return model->polymorphs.Find(presetIndex);
}
NetData::PetPresetData* NetData::GetPetPresetDataByIndex(uint32_t presetIndex) { return model->pets.Find(presetIndex); }
NetData::PolymorphData* NetData::GetPolymorphDataByPresetIndex(uint32_t presetIndex) {
    const PolymorphPresetData* preset = GetPolymorphPresetDataByIndex(presetIndex);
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
uint32_t NetData::CurrentPolymorphType() {
    const PolymorphData* polymorph = GetPolymorphDataByPresetIndex(m_PresetIndex);
    const Polymorph_InfoTable* row = polymorph ? GameCoreGroupLowData::GetPolymorphInfoByTid(polymorph->Tid) : nullptr;
    return row ? row->PolymorphType : 0;
}
