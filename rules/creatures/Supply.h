/*
 * Tells whether a set of evolution materials can be had at once, and finds the first such set.
 * Supply turns the spendable creatures into counts by star grade, kind and id, and Has compares
 * these with the summed demands of a choice, without assigning single creatures to rows.
 * FirstChoice goes through the combinations of alternatives and puts each to Has until one passes.
 * Add, Remove and Reserve change the supply between questions, so several evolutions can be
 * weighed against the same stock.
 */
#pragma once
#include <algorithm>
#include <map>
#include <unordered_set>

#include "rules/creatures/CreatureEvolution.h"
#include "rules/creatures/KindTables.h"

// What evolutions can be paid with, for the rules of this folder.
namespace creatures {

// How exactly a row names its creatures: by id, by kind, or only by star grade. Types stand in tens, in the other
// order.
enum class Wants : uint8_t { Item, One, Kind, Any, Foreign, Nothing };
inline bool IsCreature(Wants wants) { return wants == Wants::One || wants == Wants::Kind || wants == Wants::Any; }
template <class Kind>
Wants WantsOf(const typename Kind::Material& row) {
    const int type = row.MaterialType;
    if (type <= int(PPStarEvolutioinMaterialType::MaterialItem)) return Wants::Item;
    const auto within = [type](PPStarEvolutioinMaterialType any) { return type - int(any); };
    // Offsets 0, 1 and 2 give Any, Kind and One, because these stand at 3, 2 and 1 in Wants.
    // Reordering that enum would break the subtraction.
    if (const int at = within(TablesOf<Kind>::anyMaterial); at >= 0 && at < 3) return Wants(int(Wants::Any) - at);
    if (const int at = within(TablesOf<Kind>::foreignMaterial); at >= 0 && at < 3) return Wants::Foreign;
    return Wants::Nothing;
}

// An id without a row gets the largest number as its kind, so that it is still counted under some
// key.
template <class Kind>
uint32_t KindOf(uint32_t tid) {
    const auto* info = gamedata::Find<typename Kind::Info>(tid);
    return info ? info->*TablesOf<Kind>::kind : ~0u;
}

inline uint64_t OwnedItems(const RecordList<NetData::StackableItemData>& items, uint32_t tid) {
    const auto found = std::ranges::find(items, tid, [](const auto& item) { return item->Tid; });
    return found != items.end() ? (*found)->Cnt : 0;
}

// What may be spent, counted once for all questions about it. An id lies within its kind and a kind within its star
// grade, so counts alone tell whether everything that a choice names can be had at once.
template <class Kind>
class Supply {
public:
    using Record = typename Kind::Record;
    using Material = typename Kind::Material;

    Supply(const RecordList<Record>& pool, RecordList<NetData::StackableItemData> items) : items(std::move(items)) {
        for (const auto& creature : pool)
            if (!CreatureEvolution<Kind>::CheckIsUsing(*creature)) Add(*creature);
    }

    // The set of serials keeps a creature from being counted twice. Unlike the constructor, this
    // doesn't ask whether the creature is in use.
    void Add(const Record& creature) {
        if (serials.insert(creature.Gsn).second) Count(creature, 1);
    }
    void Remove(const Record& creature) {  // also one that couldn't be spent anyway
        // A creature that was never counted changes nothing, so the counts can't fall below 0
        // here.
        if (serials.erase(creature.Gsn)) Count(creature, -1);
    }
    void Reserve(uint32_t itemTid, int64_t count) { reserved[itemTid] += count; }  // below 0: given back
    int64_t Reserved(uint32_t itemTid) const {
        const auto found = reserved.find(itemTid);
        return found != reserved.end() ? found->second : 0;
    }

    // target: the one that evolves can't be spent on itself.
    bool Has(const std::vector<const Material*>& choice, const Record& target) {
        // The target is taken out of the counts for the question and put back afterwards, which is
        // why this method isn't const. Its serial stays in the set meanwhile.
        const bool isCounted = serials.contains(target.Gsn);
        if (isCounted) Count(target, -1);
        const bool has = Covers(choice);
        if (isCounted) Count(target, 1);
        return has;
    }

private:
    struct Grade {
        int64_t all = 0;
        std::map<uint32_t, int64_t> kinds, tids;
    };

    // Files the creature under its present star grade and id. Both must be the same when it is
    // removed as when it was added, so take it out before changing them.
    void Count(const Record& creature, int by) {
        Grade& grade = grades[creature.Grade];
        grade.all += by;
        grade.kinds[KindOf<Kind>(creature.Tid)] += by;
        grade.tids[creature.Tid] += by;
    }
    // A demand is added at its own level and at the wider ones above it, so no creature serves two
    // rows. With two creatures of a grade, one of them of kind 7, a choice of one of kind 7 and
    // two of any kind asks for three in all and fails, though each row alone would pass.
    bool Covers(const std::vector<const Material*>& choice) const {
        std::map<uint32_t, uint64_t> wantedItems;
        std::map<uint32_t, Grade> wanted;
        for (const Material* row : choice) {
            const Wants wants = WantsOf<Kind>(*row);
            // One row of this sort refuses the whole choice, whatever the other rows ask.
            if (wants == Wants::Foreign) return false;
            if (wants == Wants::Item) wantedItems[row->Item] += row->ItemValue;
            if (!IsCreature(wants)) continue;
            // The cap keeps the signed sums far from overflowing.
            const auto count = int64_t(std::min<uint64_t>(row->ItemValue, INT32_MAX));
            Grade& grade = wanted[row->StarGrade];
            grade.all += count;
            if (wants == Wants::Kind) grade.kinds[row->*TablesOf<Kind>::wantedKind] += count;
            if (wants != Wants::One) continue;
            const uint32_t tid = row->*TablesOf<Kind>::wantedTid;
            grade.tids[tid] += count;
            grade.kinds[KindOf<Kind>(tid)] += count;
        }
        // A key that isn't owned counts as 0.
        const auto has = [](const auto& owned, const auto& asked) {
            return std::ranges::all_of(asked, [&](const auto& one) {
                const auto found = owned.find(one.first);
                return one.second <= (found != owned.end() ? found->second : 0);
            });
        };
        return std::ranges::all_of(wantedItems,
                                   [this](const auto& one) {
                                       // The subtraction is signed, so reserving more than is
                                       // owned gives a negative rest instead of a huge one.
                                       return int64_t(OwnedItems(items, one.first)) - Reserved(one.first) >=
                                              int64_t(one.second);
                                   }) &&
               std::ranges::all_of(wanted, [&](const auto& one) {
                   const auto found = grades.find(one.first);
                   static const Grade none;
                   const Grade& owned = found != grades.end() ? found->second : none;
                   return one.second.all <= owned.all && has(owned.kinds, one.second.kinds) &&
                          has(owned.tids, one.second.tids);
               });
    }

    RecordList<NetData::StackableItemData> items;
    std::map<uint32_t, int64_t> reserved;
    std::map<uint32_t, Grade> grades;
    std::unordered_set<uint64_t> serials;
};

// The first choice of alternatives that can be had; the last thing's alternatives change fastest.
template <class Kind>
std::vector<const typename Kind::Material*> FirstChoice(const typename Kind::Record* target, Supply<Kind>& supply) {
    using Lookup = typename TablesOf<Kind>::Lookup;
    const auto* row = RowOf<Kind>(target);
    // An empty answer has several causes: no row, the highest star grade reached, no materials
    // listed, or no combination that can be had.
    if (!row || target->Grade == Lookup::MaxStarGrade(Lookup::StarGradesOf(target->Tid))) return {};
    const auto things = Lookup::MaterialGroups(uint32_t(row->EvloutionMaterial));
    if (things.empty()) return {};

    std::vector<size_t> at(things.size());
    std::vector<const typename Kind::Material*> choice(things.size());
    for (;;) {
        // Takes the current alternative of each group, so a group must have at least one.
        for (size_t i = 0; i < things.size(); ++i) choice[i] = things[i][at[i]];
        if (supply.Has(choice, *target)) return choice;
        // Counts up like an odometer: a group that runs out goes back to 0 and moves the one
        // before it. Groups of 2 and 3 go 0-0, 0-1, 0-2, 1-0 and so on. When the first group runs
        // out too, next is 0 and all six have failed.
        size_t next = things.size();
        while (next && ++at[next - 1] == things[next - 1].size()) at[--next] = 0;
        if (!next) return {};
    }
}

}  // namespace creatures
