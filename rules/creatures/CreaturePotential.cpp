#include "rules/creatures/CreaturePotential.h"

template <class Kind>
uint64_t CreaturePotential<Kind>::GetConditionCurValue(uint64_t, PPOConditionType) {
    return 0;
}
template <class Kind>
bool CreaturePotential<Kind>::CanPotentialEnchant(uint64_t, uint32_t, bool) {
    return false;
}
template <class Kind>
bool CreaturePotential<Kind>::CanLimitBreakCondition(uint64_t) {
    return false;
}
template <class Kind>
bool CreaturePotential<Kind>::CanLimitBreak(uint64_t) {
    return false;
}
template <class Kind>
bool CreaturePotential<Kind>::CheckSameSoulTidUse(const Record&) {
    return false;
}

template struct CreaturePotential<creatures::Polymorphs>;
template struct CreaturePotential<creatures::Pets>;

int64_t SoulSlots::CheckSoulSlotOpenCondition(PPOConditionType, uint32_t) { return -1; }
bool SoulSlots::CheckSoulSlotOpenConditions(eSoulSlotType, uint32_t) { return false; }
