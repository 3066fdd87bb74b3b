/*
 * Answers questions about pets from their tables. Plain look-ups go straight to Find, Group, First
 * or All, while rules that creatures share are taken from CreatureTables, bound here to the pet
 * row types as Pets. Star grades and materials can be reached from a pet's TID, which Pets
 * resolves, or directly from a group number. The functions keep no state of their own.
 */
#include "gamedata/lookups/Pet.h"

#include "gamedata/Types.h"
#include "gamedata/lookups/Creature.h"
#include "gamedata/rows/Pet_AddPotentialTable.h"
#include "gamedata/rows/Pet_CollectionTable.h"
#include "gamedata/rows/Pet_InfoTable.h"
#include "gamedata/rows/Pet_MaterialTable.h"
#include "gamedata/rows/Pet_SoulBonusTable.h"
#include "gamedata/rows/Pet_SoulTable.h"
#include "gamedata/rows/Pet_StarGradeTable.h"

using namespace gamedata;

using Pets = CreatureTables<Pet_InfoTable, Pet_StarGradeTable, Pet_MaterialTable, Pet_SoulTable, Pet_SoulBonusTable,
                            Pet_AddPotentialTable>;

namespace GameCoreGroupLowData {

const Pet_InfoTable* GetPetInfoByTid(uint32_t tid) { return Find<Pet_InfoTable>(tid); }
// 255 is the largest uint8_t, so an ascending sort puts a pet without a row behind those with
// smaller numbers. A row that holds 255 itself looks the same to the caller.
uint8_t GetPetInfoSortNumByTid(uint32_t tid) {
    auto row = GetPetInfoByTid(tid);
    return row ? row->SortNum : 255;
}
Rows<Pet_InfoTable> GetPetInfoList() { return All<Pet_InfoTable>(); }
const Pet_CollectionTable* GetPetCollectionByTid(uint32_t tid) { return Find<Pet_CollectionTable>(tid); }
Rows<Pet_CollectionTable> GetPetCollectionList() { return All<Pet_CollectionTable>(); }
// Takes a pet's TID and leaves it to Pets to get to the star grade rows;
// GetPetStarGradeByGroupNStarGrade is for callers that already hold the group number.
const Pet_StarGradeTable* GetPetStarGradeByPetTidNStarGrade(uint32_t petTid, uint32_t starGrade) {
    return Pets::StarGradeOf(petTid, starGrade);
}
Rows<Pet_StarGradeTable> GetPetStarGradeByPetTidAndStarGradelist(uint32_t petTid, uint32_t starGrade) {
    return Pets::StarGradesOf(petTid);
}
const Pet_StarGradeTable* GetPetStarGradeByGroupNStarGrade(uint32_t group, uint32_t starGrade) {
    return First<&Pet_StarGradeTable::Group, &Pet_StarGradeTable::StarGrade>(group, starGrade);
}
Rows<Pet_StarGradeTable> GetPetStarGradesByGroup(uint32_t group) { return Group<&Pet_StarGradeTable::Group>(group); }
Rows<Pet_StarGradeTable> GetPet_StarGradeList() { return All<Pet_StarGradeTable>(); }
// Works on the same rows as GetPetMaxStarGradeByPetTid but takes the other end of them. What a pet
// without rows yields is settled in MinStarGrade.
uint32_t GetPetBirthStarGrade(uint32_t petTid) { return Pets::MinStarGrade(Pets::StarGradesOf(petTid)); }
uint32_t GetPetMaxStarGradeByPetTid(uint32_t tid) { return Pets::MaxStarGrade(Pets::StarGradesOf(tid)); }
// The three maximum functions differ only in the rows they pass to MaxStarGrade: one pet's, one
// group's or the whole table's.
uint32_t GetPetMaxStarGradeByGroup(uint32_t group) { return Pets::MaxStarGrade(GetPetStarGradesByGroup(group)); }
uint32_t GetPetMaxStarGrade() { return Pets::MaxStarGrade(All<Pet_StarGradeTable>()); }
const Pet_MaterialTable* GetPetMaterialByTid(uint32_t tid) { return Find<Pet_MaterialTable>(tid); }
Rows<Pet_MaterialTable> GetPetMaterials(uint32_t petTid, uint32_t starGrade) {
    return Pets::MaterialsOf(petTid, starGrade);
}
// Starts from all materials of that evolution and keeps those asking for a pet: any pet, one of a
// type, or one given by TID. Every other MaterialType drops out, so a new kind of pet material has
// to be added to this condition.
std::vector<const Pet_MaterialTable*> GetPetMaterialsPetTypeByPetTidAndStarGrade(uint32_t petTid, uint32_t starGrade) {
    return Select(GetPetMaterials(petTid, starGrade), [](auto& row) {
        auto type = PPStarEvolutioinMaterialType(row.MaterialType);
        return type == PPStarEvolutioinMaterialType::AnyPet || type == PPStarEvolutioinMaterialType::TypePet ||
               type == PPStarEvolutioinMaterialType::TidPet;
    });
}
Rows<Pet_MaterialTable> GetPetMaterialsByGroup(uint32_t group) { return Group<&Pet_MaterialTable::Group>(group); }
// Splits further than GetPetMaterialsByGroup, which returns the same group as one flat run of
// rows.
std::vector<Rows<Pet_MaterialTable>> GetPetMaterialsGroupDicByGroup(uint32_t group) {
    return Pets::MaterialGroups(group);
}
const Pet_SoulTable* GetPetSoulByTid(uint32_t tid) { return Find<Pet_SoulTable>(tid); }
bool CheckPetSoulSlotOpen(uint32_t tid) { return Pets::IsSoulSlotOpen(tid); }
Rows<Pet_SoulTable> GetPetSoulsBySlotType(Number slotType) { return Pets::SoulsBySlotType(slotType); }
Rows<Pet_SoulTable> GetPetSouls() { return All<Pet_SoulTable>(); }
// bonusGrade is handed on by reference, so the caller gets a result through it besides the
// returned rows.
std::vector<const Pet_SoulBonusTable*> GetPetSoulBonusByGroupNConditionValue(uint32_t group, int64_t conditionValue,
                                                                             int32_t& bonusGrade) {
    return Pets::SoulBonuses(group, conditionValue, bonusGrade);
}
Rows<Pet_AddPotentialTable> GetPetAddPotentialsByGroup(uint32_t group) {
    return Group<&Pet_AddPotentialTable::Group>(group);
}
// The limit break level is matched against PotentialStep exactly; a level between or beyond the
// listed steps isn't rounded to a neighbour.
const Pet_AddPotentialTable* GetPetAddPotentialByGroupAndLimitBreakLevel(uint32_t group, uint32_t limitBreakStep) {
    return First<&Pet_AddPotentialTable::Group, &Pet_AddPotentialTable::PotentialStep>(group, limitBreakStep);
}
// Reads the steps that GetPetAddPotentialByGroupAndLimitBreakLevel searches, so it bounds the
// levels worth asking for there.
uint32_t GetPetMaxLimitBreakLv(uint32_t group) { return Pets::MaxPotentialStep(group); }

}  // namespace GameCoreGroupLowData
