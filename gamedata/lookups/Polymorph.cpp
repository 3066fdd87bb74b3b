/*
 * Answers questions about polymorphs from their tables, with the rules shared by creatures taken
 * from CreatureTables, bound here as Polymorphs to the polymorph row types. A call that starts
 * from a polymorph's TID goes through Polymorphs to reach its star grades or materials; one that
 * starts from a group number mostly reads the table's group directly. The one piece of file-wide
 * state is an index that declares group and star grade unique together.
 */
#include "gamedata/lookups/Polymorph.h"

#include "gamedata/lookups/Creature.h"
#include "gamedata/rows/Polymorph_AddPotentialTable.h"
#include "gamedata/rows/Polymorph_CollectionTable.h"
#include "gamedata/rows/Polymorph_InfoTable.h"
#include "gamedata/rows/Polymorph_MaterialTable.h"
#include "gamedata/rows/Polymorph_SoulBonusTable.h"
#include "gamedata/rows/Polymorph_SoulTable.h"
#include "gamedata/rows/Polymorph_StarGradeTable.h"

using namespace gamedata;

using Polymorphs = CreatureTables<Polymorph_InfoTable, Polymorph_StarGradeTable, Polymorph_MaterialTable,
                                  Polymorph_SoulTable, Polymorph_SoulBonusTable, Polymorph_AddPotentialTable>;

// Here a star grade may stand only once in its group.
static const Index<Polymorph_StarGradeTable, &Polymorph_StarGradeTable::Group, &Polymorph_StarGradeTable::StarGrade>
    onlyOnce{Unique()};

namespace GameCoreGroupLowData {

const Polymorph_InfoTable* GetPolymorphInfoByTid(uint32_t tid) { return Find<Polymorph_InfoTable>(tid); }
// The missing row is caught here, so callers can sort without a null check. As 255 is the top of
// uint8_t, such a polymorph lands at the end of an ascending sort.
uint8_t GetPolymorphInfoSortNumByTid(uint32_t tid) {
    auto row = GetPolymorphInfoByTid(tid);
    return row ? row->SortNum : 255;
}
Rows<Polymorph_InfoTable> GetPolymorphInfoList() { return All<Polymorph_InfoTable>(); }
// The flag is the key of the group, so false returns the polymorphs that aren't open rather than
// the whole list.
Rows<Polymorph_InfoTable> GetPolymorphInfoByOpenFlag(bool openFlag) {
    return Group<&Polymorph_InfoTable::OpenFlag>(openFlag);
}
const Polymorph_CollectionTable* GetPolymorphCollectionByTid(uint32_t tid) {
    return Find<Polymorph_CollectionTable>(tid);
}
Rows<Polymorph_CollectionTable> GetPolymorphCollectionList() { return All<Polymorph_CollectionTable>(); }
// Begins with the polymorph's TID; with a group number in hand,
// GetPolymorphStarGradeByGroupNStarGrade does the same step without going through the polymorph.
const Polymorph_StarGradeTable* GetPolymorphStarGradeByPolymorphTidNStarGrade(uint32_t polymorphTid,
                                                                              uint32_t starGrade) {
    return Polymorphs::StarGradeOf(polymorphTid, starGrade);
}
Rows<Polymorph_StarGradeTable> GetPolymorphStarGradesByPolymorphTidAndStarGradeList(uint32_t polymorphTid,
                                                                                    uint32_t starGrade) {
    return Polymorphs::StarGradesOf(polymorphTid);
}
// Both keys have to match exactly. Since a grade stands once in its group, the choice of the first
// match hides no second row.
const Polymorph_StarGradeTable* GetPolymorphStarGradeByGroupNStarGrade(uint64_t group, uint32_t starGrade) {
    return First<&Polymorph_StarGradeTable::Group, &Polymorph_StarGradeTable::StarGrade>(group, starGrade);
}
Rows<Polymorph_StarGradeTable> GetPolymorphStarGradesByGroup(uint64_t group) {
    return Group<&Polymorph_StarGradeTable::Group>(group);
}
Rows<Polymorph_StarGradeTable> GetPolymorphStarGradeList() { return All<Polymorph_StarGradeTable>(); }
// Two steps: fetch the polymorph's star grade rows, then reduce them to the lowest grade. The
// result for a polymorph without rows is decided by MinStarGrade.
uint32_t GetPolymorphBirthStarGrade(uint32_t polymorphTid) {
    return Polymorphs::MinStarGrade(Polymorphs::StarGradesOf(polymorphTid));
}
uint32_t GetPolymorphMaxStarGradeByPolymorphTid(uint32_t tid) {
    return Polymorphs::MaxStarGrade(Polymorphs::StarGradesOf(tid));
}
// Uses GetPolymorphStarGradesByGroup, so the maximum and the list of a group are drawn from the
// same rows.
uint32_t GetPolymorphMaxStarGradeByGroup(uint64_t group) {
    return Polymorphs::MaxStarGrade(GetPolymorphStarGradesByGroup(group));
}
// Spans all groups, so a single polymorph may well end below this grade;
// GetPolymorphMaxStarGradeByPolymorphTid gives its own limit.
uint32_t GetPolymorphMaxStarGrade() { return Polymorphs::MaxStarGrade(All<Polymorph_StarGradeTable>()); }
const Polymorph_MaterialTable* GetPolymorphMaterialByTid(uint32_t tid) { return Find<Polymorph_MaterialTable>(tid); }
// Needs both the polymorph and the star grade, as the materials differ from one evolution to the
// next.
Rows<Polymorph_MaterialTable> GetPolymorphMaterials(uint32_t polymorphTid, uint32_t starGrade) {
    return Polymorphs::MaterialsOf(polymorphTid, starGrade);
}
Rows<Polymorph_MaterialTable> GetPolymorphMaterialsByGroup(uint64_t group) {
    return Group<&Polymorph_MaterialTable::Group>(uint32_t(group));
}
// Each element of the outer vector is itself a set of rows, so callers loop twice: over the
// material groups, then over the rows in one.
std::vector<Rows<Polymorph_MaterialTable>> GetPolymorphMaterialsGroupDicByGroup(uint32_t group) {
    return Polymorphs::MaterialGroups(group);
}
const Polymorph_SoulTable* GetPolymorphSoulByTid(uint32_t tid) { return Find<Polymorph_SoulTable>(tid); }
bool CheckPolymorphSoulSlotOpen(uint32_t tid) { return Polymorphs::IsSoulSlotOpen(tid); }
Rows<Polymorph_SoulTable> GetPolymorphSoulsBySlotType(Number slotType) { return Polymorphs::SoulsBySlotType(slotType); }
Rows<Polymorph_SoulTable> GetPolymorphSouls() { return All<Polymorph_SoulTable>(); }
// The result holds up to two rows, so callers check the size before they read the second.
// bonusGrade is passed through by reference for SoulBonuses to set.
std::vector<const Polymorph_SoulBonusTable*> GetPolymorphSoulBonusByGroupNConditionValue(uint32_t group,
                                                                                         int64_t conditionValue,
                                                                                         int32_t& bonusGrade) {
    return Polymorphs::SoulBonuses(group, conditionValue, bonusGrade);
}
Rows<Polymorph_AddPotentialTable> GetPolymorphAddPotentialByGroup(uint32_t group) {
    return Group<&Polymorph_AddPotentialTable::Group>(group);
}
// limitBreakLevel is compared with PotentialStep for equality, within the one group.
const Polymorph_AddPotentialTable* GetPolymorphAddPotentialByGroupAndLimitBreakLevel(uint32_t group,
                                                                                     uint32_t limitBreakLevel) {
    return First<&Polymorph_AddPotentialTable::Group, &Polymorph_AddPotentialTable::PotentialStep>(group,
                                                                                                   limitBreakLevel);
}
// Takes the same group number as GetPolymorphAddPotentialByGroup and reduces that group to its
// highest step.
uint32_t GetPolymorphMaxLimitBreakLevel(uint32_t group) { return Polymorphs::MaxPotentialStep(group); }

}  // namespace GameCoreGroupLowData
