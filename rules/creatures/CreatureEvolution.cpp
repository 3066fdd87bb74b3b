#include "rules/creatures/CreatureEvolution.h"

template <class Kind>
auto CreatureEvolution<Kind>::GetEvolutionDefaultMatInfos(uint32_t, uint32_t) -> Choice {
    return {};
}
template <class Kind>
auto CreatureEvolution<Kind>::GetEvolutionAbleMatInfos(const Record*, const Creatures&, const Items&) -> Choice {
    return {};
}
template <class Kind>
auto CreatureEvolution<Kind>::GetEvolutionAbleMatInfosWithTotalInventoryItem(const Record*) -> Choice {
    return {};
}
template <class Kind>
bool CreatureEvolution<Kind>::CanUseCombinationCheck(const Record*, const Choice&, const Creatures&, const Items&) {
    return false;
}
template <class Kind>
bool CreatureEvolution<Kind>::CanUseCombinationCheckWithTotalInventoryItem(const Record*, const Choice&) {
    return false;
}
template <class Kind>
bool CreatureEvolution<Kind>::Check(const Record&, const Material&) {
    return false;
}
template <class Kind>
bool CreatureEvolution<Kind>::CheckIsUsing(const Record&) {
    return true;
}
template <class Kind>
auto CreatureEvolution<Kind>::GetGsns(const Record*, const Choice&, const Creatures&) -> Spent {
    return {};
}
template <class Kind>
auto CreatureEvolution<Kind>::GetCanAutoMatItemList(uint32_t, uint64_t, const Creatures&) -> Creatures {
    return {};
}
template <class Kind>
auto CreatureEvolution<Kind>::GetSortedMatItems(Creatures creatures) -> Creatures {
    return creatures;
}
template <class Kind>
uint32_t CreatureEvolution<Kind>::FindSameMatTid(const Record&, const Choice&) {
    return 0;
}
template <class Kind>
auto CreatureEvolution<Kind>::CreateStarEnchantData(uint64_t, const Choice&, const Spent&)
    -> protocol::Shared<StarEnchant> {
    return {};
}
template <class Kind>
bool CreatureEvolution<Kind>::IsEvolutionConditionClear(const Record*) {
    return false;
}
template <class Kind>
bool CreatureEvolution<Kind>::CheckCanEvolution(const Record*) {
    return false;
}
template <class Kind>
bool CreatureEvolution<Kind>::CheckCanEvolution(uint64_t) {
    return false;
}
template <class Kind>
uint32_t CreatureEvolution<Kind>::PreCheckCanEvolution() {
    return 0;
}

template struct CreatureEvolution<creatures::Polymorphs>;
template struct CreatureEvolution<creatures::Pets>;
