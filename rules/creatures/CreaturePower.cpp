/*
 * Rates creatures in combat power and lists the stats they bring. A total adds the soul stats of
 * the potentials, the main and sub passive skills and the quality skills of the star grade row.
 * Owned creatures are found by serial; for a bare tid and grade a blank record is made up, so that
 * both pass through TotalPower. The condition is an index into a polymorph's skill lists, and pets
 * ignore it. Sums stay in Exact, and only the totals are cut or rounded to whole numbers.
 */
#include "rules/creatures/CreaturePower.h"

#include <algorithm>

#include "client/model/collections/SummonBook.h"
#include "gamedata/lookups/Skill.h"
#include "gamedata/rows/Skill_AbilityOptionTable.h"
#include "gamedata/rows/Skill_AbilityTable.h"
#include "gamedata/rows/Skill_InfoTable.h"
#include "rules/creatures/KindTables.h"
#include "rules/items/CombatPower.h"
#include "rules/skills/Abilities.h"

using namespace GameCoreGroupLowData;
using creatures::RowOf;
using creatures::TablesOf;
using platform::Exact;

namespace {

// A missing skill counts as 0, so lookup results can be passed in unchecked.
uint32_t PowerOf(const Skill_InfoTable* skill) { return skill ? skill->CombatPowerPoint : 0; }
uint32_t SkillAt(const gamedata::List<uint32_t>& skills, int condition) {
    // A list of three skills answers conditions 0 to 2; others, negative ones included, give 0.
    return condition >= 0 && size_t(condition) < skills.size() ? skills[size_t(condition)] : 0;
}

// ---- the skills of a star grade; 0 for none
uint32_t MainSkill(const Polymorph_StarGradeTable& row, int condition) {
    return SkillAt(row.PolymorphApplySklill, condition);
}
uint32_t SubSkill(const Polymorph_StarGradeTable& row, int condition) {
    return SkillAt(row.PolymorphSubApplySklill, condition);
}
// Pets have one skill for each role. The unused parameter keeps the signature equal to the
// polymorph one, so the templates below can call either.
uint32_t MainSkill(const Pet_StarGradeTable& row, int) { return row.PassiveSkillID; }
uint32_t SubSkill(const Pet_StarGradeTable& row, int) { return row.PetSubApplySklill; }

template <class Row>
uint64_t QualityPower(const Row& row) {
    uint64_t power = 0;
    for (uint32_t skill : GetQualitySkills(row)) power += PowerOf(GetSkillInfoByTid(skill));
    return power;
}

template <class Row>
uint64_t PassivePower(const Row* row, int condition) {
    if (!row) return 0;
    // The first power is widened before adding, so two large 32-bit values can't wrap.
    return uint64_t(PowerOf(GetSkillInfoByTid(MainSkill(*row, condition)))) +
           PowerOf(GetSkillInfoByTid(SubSkill(*row, condition)));
}

// The stats that it would lend as a soul are its potentials.
template <class Record>
Exact PotentialPower(const Record& creature) {
    Exact power;
    for (const NetData::SoulStat& stat : NetData::GetSoulEffect(creature))
        power += CombatPowerHelper::GetCombatPower(stat.statType, stat.baseValue);
    return power;
}

template <class Kind>
Exact TotalPower(const typename Kind::Record& creature, int condition) {
    const auto* row = RowOf<Kind>(&creature);
    // Without a star grade row the whole total is zero, and potentials don't count either.
    return row ? PotentialPower(creature) + PassivePower(row, condition) + QualityPower(*row) : Exact();
}

// One that nobody has.
template <class Kind>
typename Kind::Record Imagined(uint32_t tid, uint32_t starGrade) {
    // Just tid and grade are filled in; potentials stay empty until a caller adds one.
    typename Kind::Record creature;
    creature.Tid = tid;
    creature.Grade = starGrade;
    return creature;
}

}  // namespace

// Goes from the item kind to its place in UseWeapon, from there to the weapon group in the same
// place, then to that group's place among the condition types. With UseWeapon {7, 9},
// UseWeaponGroup {2, 5} and PolymorphConditionType {5, 2}, kind 7 is in place 0, its group is 2
// and the answer is 1.
int GetPolymorphCondition(const Polymorph_StarGradeTable* row, uint32_t itemKind) {
    if (!row) return 0;
    const auto weapon = std::ranges::find(row->UseWeapon, itemKind);
    const size_t place = size_t(weapon - row->UseWeapon.begin());
    // A kind that isn't listed has a place equal to the size of UseWeapon, so this turns it away
    // as long as UseWeaponGroup is not the longer list.
    if (place >= row->UseWeaponGroup.size()) return 0;
    const auto& groups = row->PolymorphConditionType;
    const auto group = std::ranges::find(groups, row->UseWeaponGroup[place]);
    // 0 is also the index of the first condition, so a caller can't tell a failed search from a
    // match there.
    return group == groups.end() ? 0 : int(group - groups.begin());
}

std::vector<uint32_t> GetQualitySkills(const Polymorph_StarGradeTable& row) {
    std::vector<uint32_t> skills(row.PolymorphQualitySklill.begin(), row.PolymorphQualitySklill.end());
    // Zeros are places without a skill.
    std::erase(skills, 0u);
    return skills;
}
std::vector<uint32_t> GetQualitySkills(const Pet_StarGradeTable& row) {
    std::vector<uint32_t> skills;
    // Pets keep skill ids and levels in two parallel lists, so each pair is resolved to the TID of
    // a skill row. Entries without a partner and pairs without a row are left out.
    for (size_t i = 0; i < std::min(row.PetQualitySklill.size(), row.PetQualitySklillLevel.size()); ++i)
        if (const auto* skill =
                GetSkillInfoBySkillIdNSkillLevelNClassType(row.PetQualitySklill[i], row.PetQualitySklillLevel[i], 0))
            skills.push_back(skill->TID);
    return skills;
}

template <class Kind>
Exact CreaturePower<Kind>::GetTotalCombatPower(uint64_t gsn, int condition) {
    const auto* creature = TablesOf<Kind>::Owned(gsn);
    // The sum is cut once at the end, not part by part: 60.5 and 60.4 give 120, and so would
    // 120.9.
    return creature ? Exact(TotalPower<Kind>(*creature, condition).Floor()) : Exact();
}
template <class Kind>
Exact CreaturePower<Kind>::GetPassiveCombatPower(uint64_t gsn, int condition) {
    return PassivePower(RowOf<Kind>(TablesOf<Kind>::Owned(gsn)), condition);
}
template <class Kind>
Exact CreaturePower<Kind>::GetPotentialCombatPower(uint64_t gsn) {
    // The fraction is kept here, so this part may not add up exactly with the cut total.
    const auto* creature = TablesOf<Kind>::Owned(gsn);
    return creature ? PotentialPower(*creature) : Exact();
}

// Polymorphs are rounded here, pets cut as everywhere.
template <class Kind>
Exact CreaturePower<Kind>::GetTotalCombatPowerByTid(uint32_t tid, uint32_t starGrade, int condition) {
    const Exact power = TotalPower<Kind>(Imagined<Kind>(tid, starGrade), condition);
    // A sum of 120.6 becomes 121 for a polymorph and 120 for a pet. An owned polymorph is cut
    // instead, so the two ways of asking can differ by one.
    return std::is_same_v<Kind, creatures::Polymorphs> ? power.Round() : power.Floor();
}
template <class Kind>
Exact CreaturePower<Kind>::GetPassiveCombatPowerByTid(uint32_t tid, uint32_t starGrade, int condition) {
    return PassivePower(TablesOf<Kind>::Lookup::StarGradeOf(tid, starGrade), condition);
}
template <class Kind>
Exact CreaturePower<Kind>::GetBookCombatPower(uint32_t tid, uint32_t starGrade) {
    Exact power = GetTotalCombatPowerByTid(tid, starGrade);
    // Each star grade registered in the book for this tid adds the power of its book skill,
    // whichever grade was asked for.
    for (const auto& entry : NetData::GetSummonBookInfosByTid(tid))
        if (const auto* row = TablesOf<Kind>::Lookup::StarGradeOf(tid, entry->star_grade))
            power += PowerOf(GetSkillInfoByTid(row->*TablesOf<Kind>::bookSkill));
    return power;
}
template <class Kind>
Exact CreaturePower<Kind>::GetCombatPowerByPotentialType(uint32_t tid, uint32_t starGrade, PotentialType type,
                                                         uint64_t enchantValue) {
    // Puts a single potential on a made-up creature and lets GetSoulEffect convert it, so the
    // value goes through the same conversion as that of a real creature.
    auto creature = Imagined<Kind>(tid, starGrade);
    auto& potential = protocol::Add(creature.PotentialValues);
    potential.Type = type;
    potential.value = uint32_t(enchantValue);
    // The effect may list several stats, so the one that belongs to this potential type is picked
    // out. If it isn't there, the power is zero.
    for (const NetData::SoulStat& stat : NetData::GetSoulEffect(creature))
        if (stat.statType == ConvertPotentialTypeToActerStat(type))
            return CombatPowerHelper::GetCombatPower(stat.statType, stat.baseValue);
    return {};
}

template <class Kind>
uint32_t CreaturePower<Kind>::ConvertPotentialTypeToActerStat(PotentialType type) {
    const auto place = uint32_t(type);
    // Stats follow each other in the order of the potential types: if the first stat were 10, type
    // 3 would give 13. Types past the caps give 0.
    return place < std::size(TablesOf<Kind>::caps) ? uint32_t(TablesOf<Kind>::firstStat) + place : 0;
}

template <class Kind>
std::vector<EquipStatPair> CreaturePower<Kind>::GetMaxPotentialStatList(uint32_t tid, uint32_t potentialStep) {
    using Step = typename Kind::AddPotential;
    const auto* info = gamedata::Find<typename Kind::Info>(tid);
    // Takes the step as given, counted from 1, and not from a creature's limit break level.
    const Step* step =
        info ? gamedata::First<&Step::Group, &Step::PotentialStep>(info->AddPotentialGroup, potentialStep) : nullptr;
    std::vector<EquipStatPair> stats;
    // The size of the list before each push is the index of the cap, so the first cap gets
    // firstStat, the second the stat after it. This agrees with ConvertPotentialTypeToActerStat.
    if (step)
        for (auto cap : TablesOf<Kind>::caps)
            stats.push_back({uint32_t(TablesOf<Kind>::firstStat) + uint32_t(stats.size()), step->*cap, true});
    return stats;
}

// Sets each ability option of the current grade beside the base option that changes the same stat.
// With base stats 5 and 6 and current stats 6 and 7, the lines are 6 beside 6 and then 7 alone;
// stat 5 is dropped because only current options make lines.
template <class Kind>
std::vector<CreatureStatLine> CreaturePower<Kind>::GetStatData(PolymorphAndPetStatGroupType type, int condition,
                                                               const StarGrade* base, const StarGrade* current) {
    const auto optionsOf = [=](const StarGrade* row) {
        const bool isMain = type == PolymorphAndPetStatGroupType::Main;
        // A null row asks for skill 0, so base or current may be missing.
        const uint32_t skill = !row ? 0 : isMain ? MainSkill(*row, condition) : SubSkill(*row, condition);
        return SkillTableHelper::GetSkillAbilityValueBySkillInfoTID(skill);
    };
    const auto statOf = [](uint32_t option) {
        const Skill_AbilityOptionTable* row = GetSkillAbilityOptionByTid(option);
        return row ? row->StatType : 0;
    };
    std::vector<CreatureStatLine> lines;
    const auto born = optionsOf(base);
    for (uint32_t option : optionsOf(current)) {
        const auto same = std::ranges::find_if(
            born, [&](uint32_t other) { return statOf(other) && statOf(other) == statOf(option); });
        // A 0 in the first place marks an option that the base grade lacks.
        lines.push_back({same != born.end() ? *same : 0, option});
    }
    return lines;
}

// Only the first fixed value of an option counts, and options with none are skipped.
static void AddReward(uint32_t skillTid, std::vector<EquipStatPair>& stats) {
    for (const auto* option :
         SkillTableHelper::GetAbilityOptionTableList(SkillTableHelper::OptionsOfAllAbilities(skillTid)))
        if (!option->FixValue.empty()) ItemHelper::AddStat(stats, {option->StatType, option->FixValue[0], true});
}

template <class Kind>
std::vector<EquipStatPair> CreaturePower<Kind>::GetCollectionStats() {
    std::vector<EquipStatPair> stats;
    for (const uint32_t tid : TablesOf<Kind>::Collections())
        if (const auto* collection = gamedata::Find<typename TablesOf<Kind>::Collection>(tid))
            AddReward(collection->CollectionRewardOption, stats);
    return stats;
}
template <class Kind>
std::vector<EquipStatPair> CreaturePower<Kind>::GetBookStats(uint32_t tid) {
    std::vector<EquipStatPair> stats;
    // A tid of 0 asks for the whole book of this kind. The row is therefore found by the entry's
    // own summon_id and not by tid.
    for (const auto& entry :
         tid ? NetData::GetSummonBookInfosByTid(tid) : NetData::GetSummonBookInfosType(TablesOf<Kind>::book))
        if (const auto* row = TablesOf<Kind>::Lookup::StarGradeOf(entry->summon_id, entry->star_grade))
            AddReward(row->*TablesOf<Kind>::bookSkill, stats);
    return stats;
}

// Callers elsewhere see no template bodies, so they can link only against the kinds instantiated
// here.
template struct CreaturePower<creatures::Polymorphs>;
template struct CreaturePower<creatures::Pets>;
