/*
 * Plans several evolutions together, so that what is taken for one isn't counted for another. The
 * pool keeps the player's creatures in the order of spending, taken the serials that evolve or are
 * spent, supply what is still free, and parts what each target gets. Take, Fill, Begin and Put
 * build a part and GiveBack undoes it; all of them go through Remove, Return and Reserve, which
 * keep taken and supply in step with parts.
 */
#include "rules/creatures/MaterialPlan.h"

#include "rules/creatures/Supply.h"

using namespace creatures;

// supply is made from pool, so pool has to stay declared before it: members are initialized in the
// order of their declaration.
template <class Kind>
MaterialPlan<Kind>::MaterialPlan()
    : pool(Rules::GetSortedMatItems(TablesOf<Kind>::AllOwned())),
      supply(std::make_unique<Supply<Kind>>(pool, NetData::GetItemDatas())) {}
// Defaulted here because the header only declares Supply, and unique_ptr needs the whole type to
// delete it. The same goes for the moves below. A plan that was moved from has no supply, so it
// can only be assigned to or destroyed.
template <class Kind>
MaterialPlan<Kind>::~MaterialPlan() = default;
template <class Kind>
MaterialPlan<Kind>::MaterialPlan(MaterialPlan&&) noexcept = default;
template <class Kind>
MaterialPlan<Kind>& MaterialPlan<Kind>::operator=(MaterialPlan&&) noexcept = default;

template <class Kind>
auto MaterialPlan<Kind>::ChoiceFor(const Record& target) const -> typename Rules::Choice {
    // A target that is spent or evolves already gets no rows, which Take reads as not payable.
    if (taken.contains(target.Gsn)) return {};
    return FirstChoice(&target, *supply);
}

template <class Kind>
bool MaterialPlan<Kind>::Take(const Record& target) {
    auto choice = ChoiceFor(target);
    if (choice.empty()) return false;
    Spend(target, std::move(choice));
    return true;
}

template <class Kind>
void MaterialPlan<Kind>::Spend(const Record& target, typename Rules::Choice choice) {
    typename Rules::Creatures free = pool;
    std::erase_if(free, [this](const auto& creature) { return taken.contains(creature->Gsn); });
    Part& part = parts[target.Gsn];
    part.spent = Rules::GetGsns(&target, choice, free);
    // Gives every place an entry, even an empty one, since other methods index spent by the places
    // of choice. It has to come before choice is moved from.
    part.spent.resize(choice.size());
    part.choice = std::move(choice);
    Remove(target.Gsn);
    for (const auto& place : part.spent)
        for (const uint64_t gsn : place) Remove(gsn);
    Reserve(part.choice, 1);
}

template <class Kind>
void MaterialPlan<Kind>::Fill(const Record& target, typename Rules::Choice rows) {
    // Comes first, so that what this target held counts as free again and can be chosen anew.
    GiveBack(target.Gsn);
    if (rows.empty()) rows = Rules::GetEvolutionDefaultMatInfos(target.Tid, target.Grade);
    // If neither these rows nor others can be paid, the rows stay and Spend puts in what there is.
    if (!supply->Has(rows, target))
        if (auto payable = ChoiceFor(target); !payable.empty()) rows = std::move(payable);
    Spend(target, std::move(rows));
}

template <class Kind>
bool MaterialPlan<Kind>::Holds(const Record& target) const {
    const Part* part = PartOf(target.Gsn);
    const auto* row = RowOf<Kind>(&target);
    if (!part || !row) return false;
    // Fails once the target's star grade asks for another group of materials, or when a creature
    // in a place is gone or has come into use. Items aren't looked at.
    return std::ranges::all_of(part->choice,
                               [row](const Material* each) { return each->Group == row->EvloutionMaterial; }) &&
           std::ranges::all_of(part->spent, [](const auto& place) {
               return std::ranges::all_of(place, [](uint64_t gsn) {
                   const Record* creature = TablesOf<Kind>::Owned(gsn);
                   return creature && !Rules::CheckIsUsing(*creature);
               });
           });
}

template <class Kind>
void MaterialPlan<Kind>::Begin(const Record& target) {
    GiveBack(target.Gsn);
    Part& part = parts[target.Gsn];
    // Has to come before Remove, because a target in taken would get no choice.
    part.choice = ChoiceFor(target);
    if (part.choice.empty()) part.choice = Rules::GetEvolutionDefaultMatInfos(target.Tid, target.Grade);
    part.spent.resize(part.choice.size());
    Remove(target.Gsn);
    Reserve(part.choice, 1);
}

template <class Kind>
void MaterialPlan<Kind>::GiveBack(uint64_t target) {
    const auto found = parts.find(target);
    if (found == parts.end()) return;
    Reserve(found->second.choice, -1);
    for (const auto& place : found->second.spent)
        for (const uint64_t gsn : place) Return(gsn);
    Return(target);
    parts.erase(found);
}

template <class Kind>
auto MaterialPlan<Kind>::Fitting(uint64_t target, size_t place, const Material& row) const ->
    typename Rules::Creatures {
    const Part* part = PartOf(target);
    if (!part || place >= part->choice.size()) return {};
    typename Rules::Creatures fitting = pool;
    const auto& here = part->spent[place];
    // The target itself is in taken, so it doesn't fit into its own places.
    std::erase_if(fitting, [&](const auto& creature) {
        const bool isHere = std::ranges::find(here, creature->Gsn) != here.end();
        return (taken.contains(creature->Gsn) && !isHere) || Rules::CheckIsUsing(*creature) ||
               !Rules::Check(*creature, row);
    });
    return fitting;
}

template <class Kind>
void MaterialPlan<Kind>::Put(uint64_t target, size_t place, const Material& row, std::vector<uint64_t> serials) {
    const auto found = parts.find(target);
    if (found == parts.end() || place >= found->second.spent.size()) return;
    auto& here = found->second.spent[place];
    // The old ones go back before the new ones are taken, so one that is in both stays taken: a
    // change from 4, 6 to 6, 8 leaves 6 and 8 taken. The other way round, 6 would end up free.
    for (const uint64_t gsn : here) Return(gsn);
    here = std::move(serials);
    for (const uint64_t gsn : here) Remove(gsn);
    Reserve({found->second.choice[place]}, -1);
    found->second.choice[place] = &row;
    Reserve({&row}, 1);
}

template <class Kind>
auto MaterialPlan<Kind>::PartOf(uint64_t target) const -> const Part* {
    const auto found = parts.find(target);
    return found != parts.end() ? &found->second : nullptr;
}

template <class Kind>
bool MaterialPlan<Kind>::IsWhole(uint64_t target) const {
    const Part* part = PartOf(target);
    if (!part || part->choice.empty()) return false;
    for (size_t place = 0; place < part->choice.size(); ++place) {
        const Material& row = *part->choice[place];
        if (WantsOf<Kind>(row) != Wants::Item && part->spent[place].size() != row.ItemValue) return false;
    }
    return true;
}

template <class Kind>
int64_t MaterialPlan<Kind>::ItemsTaken(uint32_t itemTid) const {
    return supply->Reserved(itemTid);
}

template <class Kind>
auto MaterialPlan<Kind>::Request(uint64_t target) const -> protocol::Shared<typename Kind::StarEnchant> {
    const Part* part = PartOf(target);
    return part ? Rules::CreateStarEnchantData(target, part->choice, part->spent)
                : protocol::Shared<typename Kind::StarEnchant>();
}

template <class Kind>
void MaterialPlan<Kind>::Remove(uint64_t gsn) {
    taken.insert(gsn);
    if (const Record* creature = TablesOf<Kind>::Owned(gsn)) supply->Remove(*creature);
}
template <class Kind>
void MaterialPlan<Kind>::Return(uint64_t gsn) {
    taken.erase(gsn);
    const Record* creature = TablesOf<Kind>::Owned(gsn);
    // One in use can't pay for anything, so it isn't put back into the supply.
    if (creature && !Rules::CheckIsUsing(*creature)) supply->Add(*creature);
}
template <class Kind>
void MaterialPlan<Kind>::Reserve(const typename Rules::Choice& choice, int sign) {
    // Giving back counts down: a row with 2 of item 50 reserves -2. The cast keeps an unsigned
    // ItemValue from turning that product into a huge number.
    for (const Material* row : choice)
        if (WantsOf<Kind>(*row) == Wants::Item) supply->Reserve(row->Item, sign * int64_t(row->ItemValue));
}

// The bodies are in this file, so other files can link to these two kinds alone.
template class MaterialPlan<Polymorphs>;
template class MaterialPlan<Pets>;
