/*
 * Holds the look-ups that pets and polymorphs share, as static functions of a template over their
 * row types. A creature's TID leads to its info row, whose group then leads to star grades and
 * from there to evolution materials. Souls, soul bonuses and potentials are looked up directly by
 * their own keys. A missing row along the way ends in null or an empty set.
 */
#pragma once
#include "gamedata/table/Table.h"

namespace gamedata {

// What holds for pets and for polymorphs: their tables are twins.
template <class Info, class StarGrade, class Material, class Soul, class SoulBonus, class AddPotential>
struct CreatureTables {
    static const StarGrade* StarGradeOf(uint32_t tid, uint32_t starGrade) {
        auto info = Find<Info>(tid);
        return info ? First<&StarGrade::Group, &StarGrade::StarGrade>(info->StarGradeGroup, starGrade) : nullptr;
    }
    static Rows<StarGrade> StarGradesOf(uint32_t tid) {
        auto info = Find<Info>(tid);
        return info ? Group<&StarGrade::Group>(info->StarGradeGroup) : Rows<StarGrade>();
    }

    // 0 without rows.
    static uint32_t MinStarGrade(Rows<StarGrade> rows) {
        // Starts from the first row because a start at 0 would win every comparison.
        uint32_t grade = rows.empty() ? 0 : rows[0]->StarGrade;
        for (auto row : rows) grade = std::min<uint32_t>(grade, row->StarGrade);
        return grade;
    }
    static uint32_t MaxStarGrade(Rows<StarGrade> rows) {
        uint32_t grade = 0;
        for (auto row : rows) grade = std::max<uint32_t>(grade, row->StarGrade);
        return grade;
    }

    // What it takes to evolve from that star grade.
    static Rows<Material> MaterialsOf(uint32_t tid, uint32_t starGrade) {
        auto row = StarGradeOf(tid, starGrade);
        return row ? Group<&Material::Group>(uint32_t(row->EvloutionMaterial)) : Rows<Material>();
    }
    static std::vector<Rows<Material>> MaterialGroups(uint32_t group) {
        std::vector<Rows<Material>> groups;
        // Splits a group's materials into one set for each distinct MaterialGroup. An unknown
        // group gives an empty list.
        for (uint32_t materialGroup : Distinct<&Material::MaterialGroup>(Group<&Material::Group>(group)))
            groups.push_back(Group<&Material::Group, &Material::MaterialGroup>(group, materialGroup));
        return groups;
    }

    static bool IsSoulSlotOpen(uint32_t tid) {
        auto soul = Find<Soul>(tid);
        return soul && soul->SoulSlotOpen == 1;
    }
    static Rows<Soul> SoulsBySlotType(uint32_t slotType) { return openSouls(slotType); }

    // The bonus that a value has reached and the next one, or only the highest. The grade is the next one's place.
    static std::vector<const SoulBonus*> SoulBonuses(uint32_t group, int64_t value, int32_t& bonusGrade) {
        // The rows must come in ascending order of ConditionValue, as the count stops at the first
        // one above the value. With conditions 10, 20 and 30, a value of 25 gives the rows for 20
        // and 30 and grade 2.
        auto rows = Group<&SoulBonus::Group>(group);
        // bonusGrade is left untouched here, so the caller should set it beforehand.
        if (rows.empty()) return {};
        size_t next = 0;
        while (next < rows.size() && int64_t(rows[next]->ConditionValue) <= value) ++next;
        // A value below the first condition still gets the first two rows: 5 gives those for 10
        // and 20, with grade 1.
        next = std::max<size_t>(next, 1);
        if (next < rows.size()) {
            bonusGrade = int32_t(next);
            return {rows[next - 1], rows[next]};
        }
        // At the highest bonus there is no next row, so the grade is the last row's place: 30
        // gives only the row for 30, with grade 2.
        bonusGrade = int32_t(rows.size() - 1);
        return {rows[rows.size() - 1]};
    }

    static uint32_t MaxPotentialStep(uint32_t group) {
        uint32_t step = 0;
        for (auto row : Group<&AddPotential::Group>(group)) step = std::max<uint32_t>(step, row->PotentialStep);
        return step;
    }

private:
    // Takes in only rows whose SoulSlotOpen isn't 0, so SoulsBySlotType leaves the others out.
    // Being inline, it can be defined in this header.
    static inline const Index<Soul, &Soul::SlotType> openSouls{[](auto& row) { return row.SoulSlotOpen != 0; }};
};

}  // namespace gamedata
