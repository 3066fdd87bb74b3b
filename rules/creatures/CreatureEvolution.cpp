/*
 * Works out which items and spare creatures can pay for a creature's next star grade, picks the
 * creatures to spend and builds the request. A Supply made from a pool of creatures and items is
 * what decides whether materials can be afforded. The resulting choice keeps one row for each
 * thing asked, and the serials from GetGsns run parallel to it, so CreateStarEnchantData can join
 * the two by index. The same templates serve polymorphs and pets, with TablesOf supplying what
 * differs.
 */
#include "rules/creatures/CreatureEvolution.h"

#include <algorithm>

#include "client/model/character/CharInfo.h"
#include "rules/creatures/CreaturePower.h"
#include "rules/creatures/KindTables.h"
#include "rules/creatures/Supply.h"

using namespace creatures;

template <class Kind>
auto CreatureEvolution<Kind>::GetEvolutionDefaultMatInfos(uint32_t tid, uint32_t starGrade) -> Choice {
    // Ignores what the player owns. An unknown star grade leaves the choice empty, and thing[0]
    // relies on each group having at least one row.
    Choice choice;
    const auto* row = TablesOf<Kind>::Lookup::StarGradeOf(tid, starGrade);
    if (row)
        for (const auto& thing : TablesOf<Kind>::Lookup::MaterialGroups(uint32_t(row->EvloutionMaterial)))
            choice.push_back(thing[0]);
    return choice;
}
template <class Kind>
auto CreatureEvolution<Kind>::GetEvolutionAbleMatInfos(const Record* target, const Creatures& pool, const Items& items)
    -> Choice {
    Supply<Kind> supply(pool, items);
    return FirstChoice(target, supply);
}
template <class Kind>
auto CreatureEvolution<Kind>::GetEvolutionAbleMatInfosWithTotalInventoryItem(const Record* target) -> Choice {
    return GetEvolutionAbleMatInfos(target, TablesOf<Kind>::AllOwned(), NetData::GetItemDatas());
}
template <class Kind>
bool CreatureEvolution<Kind>::CanUseCombinationCheck(const Record* target, const Choice& choice, const Creatures& pool,
                                                     const Items& items) {
    // An empty choice means that nothing affordable was found, so it must not pass as a choice
    // without costs. A null target is replaced by a blank record because Has takes a reference.
    return !choice.empty() && Supply<Kind>(pool, items).Has(choice, target ? *target : Record());
}
template <class Kind>
bool CreatureEvolution<Kind>::CanUseCombinationCheckWithTotalInventoryItem(const Record* target, const Choice& choice) {
    return CanUseCombinationCheck(target, choice, TablesOf<Kind>::AllOwned(), NetData::GetItemDatas());
}

template <class Kind>
bool CreatureEvolution<Kind>::Check(const Record& creature, const Material& row) {
    // The grade must match exactly: a creature of grade 4 doesn't fit a row that asks for grade 3.
    if (creature.Grade != row.StarGrade) return false;
    switch (WantsOf<Kind>(row)) {
        case Wants::One:
            return creature.Tid == row.*TablesOf<Kind>::wantedTid;
        case Wants::Kind:
            return KindOf<Kind>(creature.Tid) == row.*TablesOf<Kind>::wantedKind;
        default:
            // For Any the grade alone is enough. What is left, such as rows that ask for items,
            // fits no creature.
            return WantsOf<Kind>(row) == Wants::Any;
    }
}
template <class Kind>
bool CreatureEvolution<Kind>::CheckIsUsing(const Record& creature) {
    return creature.IsLock || NetData::isEnchanted(creature) || TablesOf<Kind>::IsInPreset(creature.Gsn) ||
           NetData::ExistSoulPreset(TablesOf<Kind>::soulSlot, creature.Gsn);
}

// What names its creatures most exactly is served first.
template <class Kind>
auto CreatureEvolution<Kind>::GetGsns(const Record* target, const Choice& choice, const Creatures& pool) -> Spent {
    // Sorting moves the rows around, so place remembers where each stood in the choice, and open
    // counts the creatures it still lacks.
    struct Slot {
        const Material* row;
        size_t place;
        uint64_t open;
    };
    std::vector<Slot> slots;
    for (const Material* row : choice) {
        const Wants wants = WantsOf<Kind>(*row);
        // One foreign row voids the whole answer: the result then has no lists at all, instead of
        // an empty one for each row.
        if (wants == Wants::Foreign) return {};
        // Rows for items start with nothing open. They take no creature but keep their place, so
        // the indexes still match the choice.
        slots.push_back({row, slots.size(), IsCreature(wants) ? row->ItemValue : 0});
    }
    // If a row for any creature came before one for a given tid, it could take the only creature
    // that the second row accepts.
    std::ranges::stable_sort(slots, {}, [](const Slot& slot) { return WantsOf<Kind>(*slot.row); });
    Spent spent(choice.size());
    for (const auto& creature : pool) {
        const auto slot =
            std::ranges::find_if(slots, [&](const Slot& slot) { return slot.open && Check(*creature, *slot.row); });
        // The target can't be its own material, and creatures in use are passed over without
        // filling a place.
        if (slot == slots.end() || (target && creature->Gsn == target->Gsn) || CheckIsUsing(*creature)) continue;
        spent[slot->place].push_back(creature->Gsn);
        // At 0 the row is full and later creatures go on to the next fitting row. A small pool can
        // leave rows short, so the lists may hold fewer serials than the rows ask for.
        --slot->open;
    }
    return spent;
}

template <class Kind>
auto CreatureEvolution<Kind>::GetCanAutoMatItemList(uint32_t materialTid, uint64_t targetGsn,
                                                    const Creatures& creatures) -> Creatures {
    const auto* row = gamedata::Find<Material>(materialTid);
    if (!row) return {};
    const Wants wants = WantsOf<Kind>(*row);
    // Rows that name neither a creature nor a kind are matched by star grade alone.
    const bool isNamed = wants == Wants::One || wants == Wants::Kind;
    Creatures fitting = creatures;
    std::erase_if(fitting, [&](const auto& creature) {
        const bool fits = isNamed ? Check(*creature, *row) : creature->Grade == row->StarGrade;
        return !fits || creature->Gsn == targetGsn || CheckIsUsing(*creature);
    });
    return fitting;
}

template <class Kind>
auto CreatureEvolution<Kind>::GetSortedMatItems(Creatures creatures) -> Creatures {
    using Lookup = typename TablesOf<Kind>::Lookup;
    // Both sort keys are worked out once for each creature, so that comparing doesn't repeat the
    // lookups.
    struct Valued {
        uint32_t born;
        platform::Exact power;
        typename Creatures::value_type creature;
    };
    std::vector<Valued> valued;
    for (auto& creature : creatures)
        valued.push_back({Lookup::MinStarGrade(Lookup::StarGradesOf(creature->Tid)),
                          CreaturePower<Kind>::GetTotalCombatPower(creature->Gsn), creature});
    // The lowest grade a creature exists in outweighs its power: one born at grade 1 with power
    // 900 comes before one born at grade 2 with power 100. Equal ones keep their order.
    std::ranges::stable_sort(valued, [](const Valued& a, const Valued& b) {
        return a.born != b.born ? a.born < b.born : a.power < b.power;
    });
    std::ranges::transform(valued, creatures.begin(), &Valued::creature);
    return creatures;
}

template <class Kind>
uint32_t CreatureEvolution<Kind>::FindSameMatTid(const Record& creature, const Choice& choice) {
    // When several rows fit, the earliest in the choice wins.
    const auto found = std::ranges::find_if(choice, [&](const Material* row) { return Check(creature, *row); });
    return found != choice.end() ? (*found)->TID : 0;
}

template <class Kind>
auto CreatureEvolution<Kind>::CreateStarEnchantData(uint64_t targetGsn, const Choice& choice, const Spent& spent)
    -> protocol::Shared<StarEnchant> {
    if (!TablesOf<Kind>::Owned(targetGsn)) return {};
    auto request = protocol::New<StarEnchant>();
    request->Gsn = targetGsn;
    for (size_t i = 0; i < choice.size(); ++i) {
        auto& entry = protocol::Add(request->Materials);
        entry.key = choice[i]->MaterialGroup;
        entry.value.Ensure().MaterialTid = choice[i]->TID;
        // Serials are joined to rows by index, so spent must come from this very choice. If it is
        // shorter, the remaining rows are sent without serials.
        if (i < spent.size()) entry.value->Gsns = spent[i];
    }
    return request;
}

template <class Kind>
bool CreatureEvolution<Kind>::IsEvolutionConditionClear(const Record* creature) {
    constexpr uint8_t kCharacterLevel = 1;
    const auto* row = RowOf<Kind>(creature);
    // Only the character level is tested; other condition types pass. With a value of 50, a
    // highest reached level of 49 fails and 50 passes. A creature without a row can't evolve.
    return row && (row->EvloutionConditionType != kCharacterLevel ||
                   NetData::GetCharInfoMaxAchieveLevel() >= row->EvloutionConditionValue);
}
template <class Kind>
bool CreatureEvolution<Kind>::CheckCanEvolution(const Record* creature) {
    return IsEvolutionConditionClear(creature) && !GetEvolutionAbleMatInfosWithTotalInventoryItem(creature).empty();
}
template <class Kind>
bool CreatureEvolution<Kind>::CheckCanEvolution(uint64_t gsn) {
    return CheckCanEvolution(TablesOf<Kind>::Owned(gsn));
}
template <class Kind>
std::vector<uint64_t> CreatureEvolution<Kind>::AllThatCanEvolve() {
    const Creatures owned = TablesOf<Kind>::AllOwned();
    // One Supply serves the whole loop, where CheckCanEvolution would build a new one for each
    // creature.
    Supply<Kind> supply(owned, NetData::GetItemDatas());
    std::vector<uint64_t> able;
    for (const auto& creature : owned)
        if (IsEvolutionConditionClear(creature.Get()) &&
            !FirstChoice(static_cast<const Record*>(creature.Get()), supply).empty())
            able.push_back(creature->Gsn);
    return able;
}
template <class Kind>
uint32_t CreatureEvolution<Kind>::PreCheckCanEvolution() {
    uint32_t lowest = 0;
    for (const uint64_t gsn : AllThatCanEvolve()) {
        const uint32_t grade = TablesOf<Kind>::Owned(gsn)->Grade;
        // 0 means that no grade was seen yet, so it must not enter the minimum. Grades 3, 2 and 5
        // give 2.
        lowest = lowest ? std::min(lowest, grade) : grade;
    }
    return lowest;
}

// The template bodies are in this source file, so a further kind needs its own line here to link.
template struct CreatureEvolution<creatures::Polymorphs>;
template struct CreatureEvolution<creatures::Pets>;
