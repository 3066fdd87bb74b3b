#include "rules/creatures/CreaturePower.h"

template <class Kind>
platform::Exact CreaturePower<Kind>::GetTotalCombatPower(uint64_t, int) {
    return {};
}
template <class Kind>
platform::Exact CreaturePower<Kind>::GetPassiveCombatPower(uint64_t, int) {
    return {};
}
template <class Kind>
platform::Exact CreaturePower<Kind>::GetPotentialCombatPower(uint64_t) {
    return {};
}
template <class Kind>
platform::Exact CreaturePower<Kind>::GetTotalCombatPowerByTid(uint32_t, uint32_t, int) {
    return {};
}
template <class Kind>
platform::Exact CreaturePower<Kind>::GetPassiveCombatPowerByTid(uint32_t, uint32_t, int) {
    return {};
}
template <class Kind>
platform::Exact CreaturePower<Kind>::GetBookCombatPower(uint32_t, uint32_t) {
    return {};
}
template <class Kind>
platform::Exact CreaturePower<Kind>::GetCombatPowerByPotentialType(uint32_t, uint32_t, PotentialType, uint64_t) {
    return {};
}
template <class Kind>
uint32_t CreaturePower<Kind>::ConvertPotentialTypeToActerStat(PotentialType) {
    return 0;
}
template <class Kind>
std::vector<EquipStatPair> CreaturePower<Kind>::GetMaxPotentialStatList(uint32_t, uint32_t) {
    return {};
}
template <class Kind>
std::vector<CreatureStatLine> CreaturePower<Kind>::GetStatData(PolymorphAndPetStatGroupType, int, const StarGrade*,
                                                               const StarGrade*) {
    return {};
}
template <class Kind>
std::vector<EquipStatPair> CreaturePower<Kind>::GetCollectionStats() {
    return {};
}

template struct CreaturePower<creatures::Polymorphs>;
template struct CreaturePower<creatures::Pets>;
