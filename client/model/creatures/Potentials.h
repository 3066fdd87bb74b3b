#pragma once
#include <vector>

#include "client/model/creatures/Creatures.h"

// The five potentials of a polymorph or pet, and the stats that it lends as a soul because of them.
namespace NetData {

using projectvosk_enum::ePetPotentialType;
using projectvosk_enum::ePolymorphPotentialType;

uint32_t GetPotentialValue(const PolymorphData& polymorph, ePolymorphPotentialType type);
uint32_t GetPotentialValue(const PetData& pet, ePetPotentialType type);
uint32_t GetPolymorphEnchantPotentialValueByGsnNPotentialType(uint64_t gsn, ePolymorphPotentialType type);
uint32_t GetPetEnchantPotentialValueByGsnNPotentialType(uint64_t gsn, ePetPotentialType type);
bool isEnchanted(const PolymorphData& polymorph);  // in any potential
bool isEnchanted(const PetData& pet);

struct SoulStat {
    uint32_t statType;  // eActorStat
    int64_t baseValue;
};
// One for each potential; none without a row for the star grade.
std::vector<SoulStat> GetSoulEffect(const PolymorphData& polymorph);
std::vector<SoulStat> GetSoulEffect(const PetData& pet);
uint64_t totalPotential(const PolymorphData& polymorph);
uint64_t totalPotential(const PetData& pet);

}  // namespace NetData
