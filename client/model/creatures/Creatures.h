#pragma once
#include "client/model/Records.h"
#include "core/EventListner.h"
#include "protocol/record_character.h"

// The polymorphs and pets that the character owns.
namespace NetData {

using PolymorphData = razevazurov_urediv::PolymorphInfo;
using PetData = razevazurov_urediv::PetInfo;

void AddPolymorphInfo(const protocol::Shared<PolymorphData>& record, bool needEvent);
void AddPetInfo(const protocol::Shared<PetData>& record, bool needEvent);

PolymorphData* GetPolymorphData(uint64_t gsn);
PetData* GetPetData(uint64_t gsn);
RecordList<PolymorphData> GetPolymorphDatas();
RecordList<PetData> GetPetDatas();

// Whether a polymorph of the grade changed since this was last asked.
bool IsDirtyGrade(uint32_t grade);
void UpdatePolymorphGrade(uint32_t grade, bool isDirty);

}  // namespace NetData

namespace events {
inline const Event<uint64_t> PolymorphUpdate{"PolymorphUpdate"};  // serial
inline const Event<uint64_t> PetUpdate{"PetUpdate"};
}  // namespace events
