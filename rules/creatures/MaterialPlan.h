#pragma once
#include <map>
#include <memory>
#include <unordered_set>

#include "rules/creatures/CreatureEvolution.h"

namespace creatures {
template <class Kind>
class Supply;
}

// Who evolves, and what is spent on it: nothing twice, the least valuable creatures first.
//
//     MaterialPlan<creatures::Pets> plan;       // of all that the player has
//     if (plan.Take(*pet)) request.push_back(plan.Request(pet->Gsn));
template <class Kind>
class MaterialPlan {
public:
    using Rules = CreatureEvolution<Kind>;
    using Record = typename Kind::Record;
    using Material = typename Kind::Material;
    struct Part {
        typename Rules::Choice choice;  // a row for each place
        typename Rules::Spent spent;    // the serials in it; none for items
    };

    MaterialPlan();
    ~MaterialPlan();
    MaterialPlan(MaterialPlan&&) noexcept;
    MaterialPlan& operator=(MaterialPlan&&) noexcept;

    // Whether what is left pays for it. False for one that is spent, or evolves already.
    bool Covers(const Record& target) const { return !ChoiceFor(target).empty(); }
    // The rows that would be taken; those that are usual when it can't be paid.
    typename Rules::Choice ChoiceFor(const Record& target) const;
    bool Take(const Record& target);
    void GiveBack(uint64_t target);

    // By hand, for one that may still lack something: its places begin empty.
    void Begin(const Record& target);
    // Puts in as much as there is, by these rows if they can be paid, else by those that can.
    void Fill(const Record& target, typename Rules::Choice rows);
    // Whether it still asks for these rows, and each creature in its places may still be spent.
    bool Holds(const Record& target) const;
    // What fits into a place by one of its alternatives, with what is there already.
    typename Rules::Creatures Fitting(uint64_t target, size_t place, const Material& row) const;
    void Put(uint64_t target, size_t place, const Material& row, std::vector<uint64_t> serials);

    const Part* PartOf(uint64_t target) const;
    bool IsWhole(uint64_t target) const;  // every place has its creatures; items are another question
    const std::map<uint64_t, Part>& Parts() const { return parts; }
    bool IsSpent(uint64_t gsn) const { return taken.contains(gsn); }  // or evolves
    int64_t ItemsTaken(uint32_t itemTid) const;
    protocol::Shared<typename Kind::StarEnchant> Request(uint64_t target) const;

private:
    void Spend(const Record& target, typename Rules::Choice choice);
    void Remove(uint64_t gsn);
    void Return(uint64_t gsn);
    void Reserve(const typename Rules::Choice& choice, int sign);

    typename Rules::Creatures pool;  // all, in the order in which they are spent
    std::unordered_set<uint64_t> taken;
    std::unique_ptr<creatures::Supply<Kind>> supply;
    std::map<uint64_t, Part> parts;  // by target
};
