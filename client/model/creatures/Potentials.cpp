/*
 * Works out the stats that a polymorph or pet lends as a soul. The creature's Tid leads to its
 * info row, whose star grade group together with the creature's grade leads to a row of bonuses.
 * Stats then joins that row with the creature's own potentials, one stat for each entry of a
 * column table, and totalPotential adds them up. Templates serve both kinds, which differ in their
 * record, row and enum types.
 */
#include "client/model/creatures/Potentials.h"

#include "gamedata/lookups/Pet.h"
#include "gamedata/lookups/Polymorph.h"
#include "gamedata/rows/Pet_InfoTable.h"
#include "gamedata/rows/Pet_StarGradeTable.h"
#include "gamedata/rows/Polymorph_InfoTable.h"
#include "gamedata/rows/Polymorph_StarGradeTable.h"
#include "protocol/enum_stat.h"

using namespace GameCoreGroupLowData;
using namespace NetData;

namespace {

// What a star grade's row says of one stat.
template <class Row>
struct Columns {
    // Pointers to members, so one loop can read a different set of columns for each stat.
    uint16_t Row::*base;
    // 1500 means 15 percent more.
    uint64_t Row::*bonusRate;  // in ten-thousandths
    uint32_t Row::*bonusPlus;
};
using PolymorphRow = Polymorph_StarGradeTable;
// The order matters: entry i is paired with potential type i and with the stat i places after
// ActorStat_WILL. Moving an entry would give its numbers to another stat.
constexpr Columns<PolymorphRow> kPolymorphStats[] = {
    {&PolymorphRow::BaseWillStat, &PolymorphRow::WillApplyBonusRate, &PolymorphRow::WillApplyBonusPlus},
    {&PolymorphRow::BaseSpeedStat, &PolymorphRow::SpeedApplyBonusRate, &PolymorphRow::SpeedApplyBonusPlus},
    {&PolymorphRow::BaseEnduranceStat, &PolymorphRow::EnduranceApplyBonusRate, &PolymorphRow::EnduranceApplyBonusPlus},
    {&PolymorphRow::BaseCharmStat, &PolymorphRow::CharmApplyBonusRate, &PolymorphRow::CharmApplyBonusPlus},
    {&PolymorphRow::BaseLuckStat, &PolymorphRow::LuckApplyBonusRate, &PolymorphRow::LuckApplyBonusPlus},
};
using PetRow = Pet_StarGradeTable;
// Ordered in the same way, counting from ActorStat_ATTRIBUTE.
constexpr Columns<PetRow> kPetStats[] = {
    {&PetRow::BaseAttributeStat, &PetRow::AttributeApplyBonusRate, &PetRow::AttributeApplyBonusPlus},
    {&PetRow::BaseWeaknessStat, &PetRow::WeaknessApplyBonusRate, &PetRow::WeaknessApplyBonusPlus},
    {&PetRow::BaseAdaptationStat, &PetRow::AdaptationApplyBonusRate, &PetRow::AdaptationApplyBonusPlus},
    {&PetRow::BaseMoraleStat, &PetRow::MoraleApplyBonusRate, &PetRow::MoraleApplyBonusPlus},
    {&PetRow::BaseResistanceStat, &PetRow::ResistanceApplyBonusRate, &PetRow::ResistanceApplyBonusPlus},
};

template <class Record, class Type>
uint32_t ValueOf(const Record& creature, Type type) {
    // The first entry of the type wins. A type without an entry gives 0, the same as an entry
    // whose value is 0.
    for (const auto& potential : creature.PotentialValues)
        if (potential->Type == type) return potential->value;
    return 0;
}
template <class Record>
bool HasAnyValue(const Record& creature) {
    // Entries with value 0 do not count, so having entries is not enough to be enchanted.
    return std::ranges::any_of(creature.PotentialValues, [](auto& potential) { return potential->value != 0; });
}

// Only Type has to be named by the caller; the array is taken by reference so that its length is
// deduced as count.
template <class Type, class Record, class Row, size_t count>
std::vector<SoulStat> Stats(const Record& creature, const Row* row, const Columns<Row> (&columns)[count],
                            projectvosk_enum::eActorStat first) {
    std::vector<SoulStat> stats;
    // No row for this grade means no stats at all, not five zeros.
    if (!row) return stats;
    for (uint32_t i = 0; i < count; ++i) {
        const auto& [base, bonusRate, bonusPlus] = columns[i];
        // Single precision, then cut off: that decides the last digit.
        const float value = float(row->*base) + float(ValueOf(creature, Type(i)));
        const float rate = float(row->*bonusRate) * 0.0001f + 1;
        // The potential is raised by the rate together with the base, but the flat bonus is not.
        // With base 100, potential 5, rate 1500 and plus 7: 105 * 1.15 + 7 = 127.75, stored as
        // 127.
        stats.push_back({uint32_t(first) + i, int64_t(rate * value + float(row->*bonusPlus))});
    }
    return stats;
}
uint64_t Sum(const std::vector<SoulStat>& stats) {
    uint64_t sum = 0;
    // Adds values that are already cut off one by one, so the total matches the single stats
    // shown.
    for (const SoulStat& stat : stats) sum += uint64_t(stat.baseValue);
    return sum;
}

}  // namespace

uint32_t NetData::GetPotentialValue(const PolymorphData& polymorph, ePolymorphPotentialType type) {
    return ValueOf(polymorph, type);
}
uint32_t NetData::GetPotentialValue(const PetData& pet, ePetPotentialType type) { return ValueOf(pet, type); }
uint32_t NetData::GetPolymorphEnchantPotentialValueByGsnNPotentialType(uint64_t gsn, ePolymorphPotentialType type) {
    const PolymorphData* polymorph = GetPolymorphData(gsn);
    // An unowned serial gives 0, just like an owned polymorph without that potential.
    return polymorph ? ValueOf(*polymorph, type) : 0;
}
uint32_t NetData::GetPetEnchantPotentialValueByGsnNPotentialType(uint64_t gsn, ePetPotentialType type) {
    const PetData* pet = GetPetData(gsn);
    return pet ? ValueOf(*pet, type) : 0;
}
bool NetData::isEnchanted(const PolymorphData& polymorph) { return HasAnyValue(polymorph); }
bool NetData::isEnchanted(const PetData& pet) { return HasAnyValue(pet); }

std::vector<SoulStat> NetData::GetSoulEffect(const PolymorphData& polymorph) {
    // The namespace has to be written out: inside a NetData function the bare name would find
    // NetData's own GetPolymorphInfoByTid, which returns an owned creature and not a table row.
    const Polymorph_InfoTable* info = GameCoreGroupLowData::GetPolymorphInfoByTid(polymorph.Tid);
    const PolymorphRow* row =
        info ? GetPolymorphStarGradeByGroupNStarGrade(info->StarGradeGroup, polymorph.Grade) : nullptr;
    return Stats<ePolymorphPotentialType>(polymorph, row, kPolymorphStats,
                                          projectvosk_enum::eActorStat::ActorStat_WILL);
}
std::vector<SoulStat> NetData::GetSoulEffect(const PetData& pet) {
    const Pet_InfoTable* info = GetPetInfoByTid(pet.Tid);
    // A missing info row is passed on as a null row, for which Stats returns an empty list.
    const PetRow* row = info ? GetPetStarGradeByGroupNStarGrade(info->StarGradeGroup, pet.Grade) : nullptr;
    return Stats<ePetPotentialType>(pet, row, kPetStats, projectvosk_enum::eActorStat::ActorStat_ATTRIBUTE);
}
uint64_t NetData::totalPotential(const PolymorphData& polymorph) { return Sum(GetSoulEffect(polymorph)); }
uint64_t NetData::totalPotential(const PetData& pet) { return Sum(GetSoulEffect(pet)); }
