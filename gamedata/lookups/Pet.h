#pragma once
#include <vector>

#include "gamedata/lookups/Lookup.h"

struct Pet_AddPotentialTable;
struct Pet_CollectionTable;
struct Pet_InfoTable;
struct Pet_MaterialTable;
struct Pet_SoulBonusTable;
struct Pet_SoulTable;
struct Pet_StarGradeTable;

namespace GameCoreGroupLowData {

const Pet_InfoTable* GetPetInfoByTid(uint32_t tid);
// 255 for one that isn't in the table.
uint8_t GetPetInfoSortNumByTid(uint32_t tid);
Rows<Pet_InfoTable> GetPetInfoList();
const Pet_CollectionTable* GetPetCollectionByTid(uint32_t tid);
Rows<Pet_CollectionTable> GetPetCollectionList();

// A pet's rows, one for each star grade.
const Pet_StarGradeTable* GetPetStarGradeByPetTidNStarGrade(uint32_t petTid, uint32_t starGrade);
Rows<Pet_StarGradeTable> GetPetStarGradeByPetTidAndStarGradelist(uint32_t petTid, uint32_t starGrade);
const Pet_StarGradeTable* GetPetStarGradeByGroupNStarGrade(uint32_t group, uint32_t starGrade);
Rows<Pet_StarGradeTable> GetPetStarGradesByGroup(uint32_t group);
Rows<Pet_StarGradeTable> GetPet_StarGradeList();
uint32_t GetPetBirthStarGrade(uint32_t petTid);
uint32_t GetPetMaxStarGradeByPetTid(uint32_t tid);
uint32_t GetPetMaxStarGradeByGroup(uint32_t group);
uint32_t GetPetMaxStarGrade();

// What evolving takes.
const Pet_MaterialTable* GetPetMaterialByTid(uint32_t tid);
Rows<Pet_MaterialTable> GetPetMaterials(uint32_t petTid, uint32_t starGrade);
std::vector<const Pet_MaterialTable*> GetPetMaterialsPetTypeByPetTidAndStarGrade(uint32_t petTid, uint32_t starGrade);
Rows<Pet_MaterialTable> GetPetMaterialsByGroup(uint32_t group);
// The group's rows for each MaterialGroup.
std::vector<Rows<Pet_MaterialTable>> GetPetMaterialsGroupDicByGroup(uint32_t group);

const Pet_SoulTable* GetPetSoulByTid(uint32_t tid);
bool CheckPetSoulSlotOpen(uint32_t tid);
Rows<Pet_SoulTable> GetPetSoulsBySlotType(gamedata::Number slotType);
Rows<Pet_SoulTable> GetPetSouls();
// The bonus that the value has reached, then the next one; only one when it is the highest.
std::vector<const Pet_SoulBonusTable*> GetPetSoulBonusByGroupNConditionValue(uint32_t group, int64_t conditionValue,
                                                                             int32_t& bonusGrade);

Rows<Pet_AddPotentialTable> GetPetAddPotentialsByGroup(uint32_t group);
const Pet_AddPotentialTable* GetPetAddPotentialByGroupAndLimitBreakLevel(uint32_t group, uint32_t limitBreakStep);
uint32_t GetPetMaxLimitBreakLv(uint32_t group);

}  // namespace GameCoreGroupLowData
