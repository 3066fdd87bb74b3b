#pragma once
#include <optional>
#include <string_view>
#include <vector>

#include "client/model/Model.h"
#include "client/model/Records.h"
#include "client/model/character/CharInfo.h"
#include "protocol/record_character.h"

class InvenSlotData;

// Numbered loadouts: which owned thing, by serial, is worn in which slot of which preset. One preset is current for all
// that is worn but crests, which have an index of their own.
namespace NetData {

using projectvosk_enum::eEquipSlotType;
using projectvosk_enum::ePresetType;
using PresetData = razevazurov_urediv::PresetInfo;  // without a serial the slot is empty
using PresetNameData = razevazurov_urediv::PresetNameInfo;

constexpr uint32_t kAnyPreset = ~0u, kAnySlotIndex = ~0u;

void SetPresetInfos(const protocol::Shared<razevazurov_urediv::PresetInfos>& infos);
void SetEquipPresets(const RecordList<PresetData>& entries);  // at login, without a word
// Afterwards there are these entries and no others.
void UpdateEquipPresetInfos(const RecordList<PresetData>& entries);
void AddEquipPreset(const protocol::Shared<PresetData>& entry, bool needEvent);
void RemoveEquipPreset(uint32_t presetIndex, eEquipSlotType slotType, uint32_t slotIndex, bool needEvent);
void RemoveEquipPreset(const protocol::Shared<PresetData>& entry, bool needEvent);
void RemoveEquipPresetAtAllPresetIdx(uint32_t tid, uint64_t gsn);  // the item is gone
void PresetUpdateTriggerReddotEvent(const PresetData& entry);

RecordList<PresetData> GetEquipPresetInfos();
PresetData* GetPresetInfo(uint32_t presetIndex, eEquipSlotType slotType, uint32_t slotIndex = kAnySlotIndex);
inline PresetData* GetCurrentPresetBySlotType(eEquipSlotType slotType, uint32_t slotIndex = kAnySlotIndex) {
    return GetPresetInfo(m_PresetIndex, slotType, slotIndex);
}
inline PresetData* GetMatchedPresetBySlotType(uint32_t presetIndex, eEquipSlotType slotType,
                                              uint32_t slotIndex = kAnySlotIndex) {
    return GetPresetInfo(presetIndex, slotType, slotIndex);
}
bool HasPresetBySlotType(uint32_t presetIndex, eEquipSlotType slotType);
// Only entries that hold something.
RecordList<PresetData> GetPresetInfosByGsn(uint64_t gsn);
RecordList<PresetData> GetPresetInfosBySlotType(eEquipSlotType slotType);
RecordList<PresetData> GetPresetInfosByPresetIndexNSlotType(uint32_t presetIndex, eEquipSlotType slotType);
// Where the item is worn, as long as it is owned.
PresetData* GetPresetInfoByTidNGsn(uint32_t tid, uint64_t gsn, uint32_t presetIndex = kAnyPreset);
inline bool HasMatchedPresetByTidNGsn(uint32_t presetIndex, uint32_t tid, uint64_t gsn) {
    return GetPresetInfoByTidNGsn(tid, gsn, presetIndex);
}
// Whether equipment or an accessory of that item id, or of that item group, is worn there.
bool HasMatchedPresetByTID(uint32_t presetIndex, uint32_t tid);
bool IsClassMatchWeaponKind();  // whether the class can fight with the weapon that is worn
std::optional<InvenSlotData> GetPresetItem(uint32_t presetIndex, eEquipSlotType slotType,
                                           uint32_t slotIndex = kAnySlotIndex);

void SetPresetNameInfos(const RecordList<PresetNameData>& names);
void AddPresetNameInfo(const protocol::Shared<PresetNameData>& name);
void AddPresetNameInfo(ePresetType type, uint32_t presetIndex, std::string_view name);
std::string_view GetPresetName(ePresetType type, uint32_t presetIndex);

}  // namespace NetData

namespace events {
inline const Event<projectvosk_enum::eEquipSlotType, uint32_t> OnSlotTypeUpdate{"OnSlotTypeUpdate"};  // slot index
inline const Event<projectvosk_enum::ePresetType> PresetEvent{"PresetEvent"};
}  // namespace events
namespace ports {
inline platform::Port<void(projectvosk_enum::eEquipSlotType, uint32_t slotIndex, bool refreshPanel)> ChangeSlotEvent{
    "ChangeSlotEvent"};
}
