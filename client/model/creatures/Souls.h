#pragma once
#include <optional>

#include "client/model/Model.h"
#include "client/model/Records.h"
#include "client/model/creatures/Creatures.h"
#include "protocol/record_character.h"
#include "protocol/record_contents.h"

class InvenSlotData;

// Where the character's polymorphs and pets are put to use: as souls, and as the form and the companion of a preset.
namespace NetData {

using projectvosk_enum::eSoulSlotType;
using SoulSlotData = razevazurov_urediv::SoulSlotInfo;
using SoulPresetData = razevazurov_urediv::SoulPreset;
using PolymorphPresetData = razevazurov_urediv::PolymorphPresetInfo;
using PetPresetData = razevazurov_urediv::PetPresetInfo;

void AddSoulSlotInfo(const protocol::Shared<SoulSlotData>& record);
void AddSoulSlotInfo(eSoulSlotType type, uint32_t slot, uint64_t gsn);
void ClearSoulSlotInfo(eSoulSlotType type);  // the slots stay, without their souls
RecordList<SoulSlotData> GetSoulSlotInfos();
SoulSlotData* GetSoulSlotInfo(eSoulSlotType type, uint32_t slot);

inline ModelValue<uint32_t> polymorphSoulPresetIdx, petSoulPresetIdx;
void SetSoulPresetIdx(eSoulSlotType type, uint32_t index);
void AddSoulPreset(eSoulSlotType type, const protocol::Shared<SoulPresetData>& record);

void AddPolymorphPreset(const protocol::Shared<PolymorphPresetData>& record);
void AddPetPreset(const protocol::Shared<PetPresetData>& record);
PolymorphPresetData* GetPolymorphPresetDataByIndex(uint32_t presetIndex);
PetPresetData* GetPetPresetDataByIndex(uint32_t presetIndex);
// What the preset names, if it is owned.
PolymorphData* GetPolymorphDataByPresetIndex(uint32_t presetIndex);
PetData* GetPetItemByPresetIndex(uint32_t presetIndex);
std::optional<InvenSlotData> GetPolymorphItemByPresetIndex(uint32_t presetIndex);
uint32_t CurrentPolymorphType();  // 0 without one

}  // namespace NetData
