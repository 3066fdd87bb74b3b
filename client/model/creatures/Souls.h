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

constexpr uint32_t kNoSoulSlot = ~0u;

void AddSoulSlotInfo(const protocol::Shared<SoulSlotData>& record);
void AddSoulSlotInfo(eSoulSlotType type, uint32_t slot, uint64_t gsn);
void ClearSoulSlotInfo(eSoulSlotType type);  // the slots stay, without their souls
RecordList<SoulSlotData> GetSoulSlotInfos();
SoulSlotData* GetSoulSlotInfo(eSoulSlotType type, uint32_t slot);
// Souls in main slots, which also lend their skills.
RecordList<SoulSlotData> GetEquipMainSoulInfos();
RecordList<SoulSlotData> GetMainSoulSlotInfos(eSoulSlotType type);
// Where the soul is, if that slot is open.
uint32_t GetSoulSlotIndex(eSoulSlotType type, uint64_t gsn);
// The slot with an owned soul of that table id; 0 when there is none.
uint32_t GetSameSoulTidUseSlotTidByPolymorph(uint32_t tid);
uint32_t GetSameSoulTidUseSlotTidByPet(uint32_t tid);
inline bool CheckSameSoulTidUseByPolymorph(uint32_t tid) { return GetSameSoulTidUseSlotTidByPolymorph(tid); }
inline bool CheckSameSoulTidUseByPet(uint32_t tid) { return GetSameSoulTidUseSlotTidByPet(tid); }

// ---- presets of souls, one of each kind active
inline ModelValue<uint32_t> polymorphSoulPresetIdx, petSoulPresetIdx;
void SetSoulPresetIdx(eSoulSlotType type, uint32_t index);
uint32_t GetSoulPresetIdx(eSoulSlotType type);
void SetSoulPreset(eSoulSlotType type, const RecordList<SoulPresetData>& records);
void AddSoulPreset(eSoulSlotType type, const protocol::Shared<SoulPresetData>& record);
void AddSoulPreset(eSoulSlotType type, uint32_t presetIndex, uint32_t slot, uint64_t gsn);
RecordList<SoulPresetData> GetSoulPresetInfosByGsn(eSoulSlotType type, uint64_t gsn);
inline bool ExistSoulPreset(eSoulSlotType type, uint64_t gsn) { return !GetSoulPresetInfosByGsn(type, gsn).empty(); }

// ---- the form and the companion of each equipment preset
void AddPolymorphPreset(const protocol::Shared<PolymorphPresetData>& record);
void AddPetPreset(const protocol::Shared<PetPresetData>& record);
void RemovePolymorphPreset(uint32_t presetIndex);
void RemovePetPreset(uint32_t presetIndex);
PolymorphPresetData* GetPolymorphPresetDataByIndex(uint32_t presetIndex);
PetPresetData* GetPetPresetDataByIndex(uint32_t presetIndex);
bool HavePolymorphPresetData(uint64_t gsn);  // in any preset
bool HavePetPresetInfo(uint64_t gsn);
bool IsPolymorph(uint64_t gsn, uint32_t presetIndex);
bool IsSummonPet(uint64_t gsn, uint32_t presetIndex);
// What the preset names, if it is owned.
PolymorphData* GetPolymorphDataByPresetIndex(uint32_t presetIndex);
PetData* GetPetItemByPresetIndex(uint32_t presetIndex);
std::optional<InvenSlotData> GetPolymorphItemByPresetIndex(uint32_t presetIndex);
uint32_t CurrentPolymorphType();  // 0 without one

}  // namespace NetData

namespace events {
inline const Event<> UpdateSoulSlot{"UpdateSoulSlot"};  // other souls, or none, lend their skills
}
