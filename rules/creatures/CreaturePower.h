#pragma once
#include <vector>

#include "platform/math/Exact.h"
#include "rules/creatures/Kinds.h"
#include "rules/items/StatSheet.h"

// One line of a creature's stats: the option that it has now, and the one that it was born with, 0 for none.
struct CreatureStatLine {
    uint32_t baseSkillAbilityOptionTid = 0, curSkillAbilityOptionTid = 0;
};
enum class PolymorphAndPetStatGroupType : int32_t { Main, Sub };

// Which of a form's skills hold with that kind of weapon; the first where the row tells of none.
int GetPolymorphCondition(const Polymorph_StarGradeTable* row, uint32_t itemKind);
// The skills that a star grade lends as a soul, by their rows.
std::vector<uint32_t> GetQualitySkills(const Polymorph_StarGradeTable& row);
std::vector<uint32_t> GetQualitySkills(const Pet_StarGradeTable& row);

// What a creature is worth, and the stats that it gives. A polymorph has skills for each kind of weapon; condition is
// the place of the kind in the row's list. Pets have one set.
template <class Kind>
struct CreaturePower {
    using Exact = platform::Exact;
    using PotentialType = typename Kind::PotentialType;
    using StarGrade = typename Kind::StarGrade;

    // ---- of an owned one
    static Exact GetTotalCombatPower(uint64_t gsn, int condition = 0);  // whole
    static Exact GetPassiveCombatPower(uint64_t gsn, int condition = 0);
    static Exact GetPotentialCombatPower(uint64_t gsn);
    // ---- of any, as it is at that star grade
    static Exact GetTotalCombatPowerByTid(uint32_t tid, uint32_t starGrade, int condition = 0);  // whole
    static Exact GetPassiveCombatPowerByTid(uint32_t tid, uint32_t starGrade, int condition = 0);
    static Exact GetBookCombatPower(uint32_t tid, uint32_t starGrade);  // with what the player's book adds
    static Exact GetCombatPowerByPotentialType(uint32_t tid, uint32_t starGrade, PotentialType type,
                                               uint64_t enchantValue);

    static uint32_t ConvertPotentialTypeToActerStat(PotentialType type);  // 0 for none
    // The highest potentials at a step; empty when there is no such step.
    static std::vector<EquipStatPair> GetMaxPotentialStatList(uint32_t tid, uint32_t potentialStep);
    static std::vector<CreatureStatLine> GetStatData(PolymorphAndPetStatGroupType type, int condition,
                                                     const StarGrade* base, const StarGrade* current);
    // Of all completed collections, a stat once.
    static std::vector<EquipStatPair> GetCollectionStats();
    // What the entries of the player's book add up to: those of a species, or all of this kind.
    static std::vector<EquipStatPair> GetBookStats(uint32_t tid = 0);
};
