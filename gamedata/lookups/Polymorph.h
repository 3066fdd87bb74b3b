/*
 * Declares the read-only look-ups for polymorphs: their basic rows, star grades, evolution
 * materials, souls and added potential. Single rows come back as const pointers and sets as Rows
 * or vectors, so nothing returned is the caller's to change or delete. Callers usually start from
 * a TID or a group number, and the two are both plain integers that the compiler won't tell apart.
 */
#pragma once
#include <vector>

#include "gamedata/lookups/Lookup.h"

// Names alone are enough here, since rows are only pointed at; code that reads a field has to
// include that row's own header.
struct Polymorph_AddPotentialTable;
struct Polymorph_CollectionTable;
struct Polymorph_InfoTable;
struct Polymorph_MaterialTable;
struct Polymorph_SoulBonusTable;
struct Polymorph_SoulTable;
struct Polymorph_StarGradeTable;

namespace GameCoreGroupLowData {

const Polymorph_InfoTable* GetPolymorphInfoByTid(uint32_t tid);
// 255 for one that isn't in the table.
uint8_t GetPolymorphInfoSortNumByTid(uint32_t tid);
Rows<Polymorph_InfoTable> GetPolymorphInfoList();
// Passing false selects the rows whose flag is off; it doesn't lift the filter.
Rows<Polymorph_InfoTable> GetPolymorphInfoByOpenFlag(bool openFlag);
const Polymorph_CollectionTable* GetPolymorphCollectionByTid(uint32_t tid);
Rows<Polymorph_CollectionTable> GetPolymorphCollectionList();

// A polymorph's rows, one for each star grade.
const Polymorph_StarGradeTable* GetPolymorphStarGradeByPolymorphTidNStarGrade(uint32_t polymorphTid,
                                                                              uint32_t starGrade);
Rows<Polymorph_StarGradeTable> GetPolymorphStarGradesByPolymorphTidAndStarGradeList(uint32_t polymorphTid,
                                                                                    uint32_t starGrade);
// Takes the group of the star grade rows, not a polymorph's TID. Groups are 64 bits wide here and
// 32 bits for souls and potential.
const Polymorph_StarGradeTable* GetPolymorphStarGradeByGroupNStarGrade(uint64_t group, uint32_t starGrade);
Rows<Polymorph_StarGradeTable> GetPolymorphStarGradesByGroup(uint64_t group);
Rows<Polymorph_StarGradeTable> GetPolymorphStarGradeList();
// The lowest star grade among the polymorph's rows, the counterpart of the maximum below.
uint32_t GetPolymorphBirthStarGrade(uint32_t polymorphTid);
uint32_t GetPolymorphMaxStarGradeByPolymorphTid(uint32_t tid);
uint32_t GetPolymorphMaxStarGradeByGroup(uint64_t group);
// The highest grade in the whole table, whichever polymorph or group it belongs to.
uint32_t GetPolymorphMaxStarGrade();

// What evolving takes.
const Polymorph_MaterialTable* GetPolymorphMaterialByTid(uint32_t tid);
Rows<Polymorph_MaterialTable> GetPolymorphMaterials(uint32_t polymorphTid, uint32_t starGrade);
Rows<Polymorph_MaterialTable> GetPolymorphMaterialsByGroup(uint64_t group);
// The group's rows for each MaterialGroup.
std::vector<Rows<Polymorph_MaterialTable>> GetPolymorphMaterialsGroupDicByGroup(uint32_t group);

const Polymorph_SoulTable* GetPolymorphSoulByTid(uint32_t tid);
bool CheckPolymorphSoulSlotOpen(uint32_t tid);
Rows<Polymorph_SoulTable> GetPolymorphSoulsBySlotType(gamedata::Number slotType);
Rows<Polymorph_SoulTable> GetPolymorphSouls();
// The bonus that the value has reached, then the next one; only one when it is the highest.
std::vector<const Polymorph_SoulBonusTable*> GetPolymorphSoulBonusByGroupNConditionValue(uint32_t group,
                                                                                         int64_t conditionValue,
                                                                                         int32_t& bonusGrade);

Rows<Polymorph_AddPotentialTable> GetPolymorphAddPotentialByGroup(uint32_t group);
const Polymorph_AddPotentialTable* GetPolymorphAddPotentialByGroupAndLimitBreakLevel(uint32_t group,
                                                                                     uint32_t limitBreakLevel);
// The highest PotentialStep of the group, and so the last level that the look-up above can find.
uint32_t GetPolymorphMaxLimitBreakLevel(uint32_t group);

}  // namespace GameCoreGroupLowData
