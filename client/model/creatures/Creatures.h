/*
 * Declares the functions that store, remove, lock and look up owned polymorphs and pets, and the
 * events that tell of their updates. Each creature is known by its serial, gsn, while tid names
 * its table row and may be shared by several. Adding a serial that is already held updates that
 * creature, moving it between grade lists if needed.
 */
#pragma once
#include <optional>

#include "client/model/Records.h"
#include "core/EventListner.h"
#include "protocol/record_character.h"

class InvenSlotData;

// The polymorphs and pets that the character owns.
namespace NetData {

using PolymorphData = razevazurov_urediv::PolymorphInfo;
using PetData = razevazurov_urediv::PetInfo;
using PolymorphPotentialData = razevazurov_urediv::PolymorphPotential;
using PetPotentialData = razevazurov_urediv::PetPotential;

// A null record is ignored. Without needEvent the data is stored silently.
void AddPolymorphInfo(const protocol::Shared<PolymorphData>& record, bool needEvent);
void AddPetInfo(const protocol::Shared<PetData>& record, bool needEvent);

void DeletePolymorphInfo(uint64_t gsn, bool needEvent);
void DeletePetInfo(uint64_t gsn, bool needEvent);
void SetPolymorphLock(uint64_t gsn, bool isLock);
void SetPetLock(uint64_t gsn, bool isLock);

// Null when the serial is not owned, so check before use.
PolymorphData* GetPolymorphData(uint64_t gsn);
PetData* GetPetData(uint64_t gsn);
PolymorphData* GetPolymorphInfoByTid(uint32_t tid);  // the first of them
PetData* GetPetDataByTid(uint32_t tid);
RecordList<PolymorphData> GetPolymorphDatas();
RecordList<PetData> GetPetDatas();
RecordList<PolymorphData> GetPolymorphDataDicByStarGrade(uint32_t grade);
RecordList<PetData> GetPetDataDicByStarGrade(uint32_t grade);
int GetPolymorphInfoCnt();
int GetPetInfoCnt();
std::optional<InvenSlotData> GetpolymorphInfoByInvenSlotData(uint64_t gsn);
std::optional<InvenSlotData> GetPetDataByInvenSlotData(uint64_t gsn);

// Whether a polymorph of the grade changed since this was last asked.
bool IsDirtyGrade(uint32_t grade);
// A grade has to be marked here, as adding and deleting do, before IsDirtyGrade can answer for it
// without logging an error.
void UpdatePolymorphGrade(uint32_t grade, bool isDirty);

}  // namespace NetData

namespace events {
inline const Event<uint64_t> PolymorphUpdate{"PolymorphUpdate"};  // serial
inline const Event<uint64_t> PetUpdate{"PetUpdate"};
}  // namespace events
