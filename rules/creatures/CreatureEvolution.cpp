#include "rules/creatures/CreatureEvolution.h"

#include <algorithm>
#include <map>
#include <unordered_set>

#include "client/model/character/CharInfo.h"
#include "rules/creatures/CreaturePower.h"
#include "rules/creatures/KindTables.h"

using creatures::RowOf;
using creatures::TablesOf;

namespace {

// How exactly a row names its creatures: by id, by kind, or only by star grade. Types stand in tens, in the other
// order.
enum class Wants : uint8_t { Item, One, Kind, Any, Foreign, Nothing };
template <class Kind>
Wants WantsOf(const typename Kind::Material& row) {
    const int type = row.MaterialType;
    if (type <= int(PPStarEvolutioinMaterialType::MaterialItem)) return Wants::Item;
    const auto within = [type](PPStarEvolutioinMaterialType any) { return type - int(any); };
    if (const int at = within(TablesOf<Kind>::anyMaterial); at >= 0 && at < 3) return Wants(int(Wants::Any) - at);
    if (const int at = within(TablesOf<Kind>::foreignMaterial); at >= 0 && at < 3) return Wants::Foreign;
    return Wants::Nothing;
}

template <class Kind>
uint32_t KindOf(uint32_t tid) {
    const auto* info = gamedata::Find<typename Kind::Info>(tid);
    return info ? info->*TablesOf<Kind>::kind : ~0u;
}

uint64_t OwnedItems(const RecordList<NetData::StackableItemData>& items, uint32_t tid) {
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

    Supply(const RecordList<Record>& pool, const RecordList<NetData::StackableItemData>& items) : items(items) {
        for (const auto& creature : pool)
            if (!CreatureEvolution<Kind>::CheckIsUsing(*creature) && serials.insert(creature->Gsn).second)
                Count(*creature, 1);
    }

    // target: the one that evolves can't be spent on itself.
    bool Has(const std::vector<const Material*>& choice, const Record& target) {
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

    void Count(const Record& creature, int by) {
        Grade& grade = grades[creature.Grade];
        grade.all += by;
        grade.kinds[KindOf<Kind>(creature.Tid)] += by;
        grade.tids[creature.Tid] += by;
    }
    bool Covers(const std::vector<const Material*>& choice) const {
        std::map<uint32_t, uint64_t> wantedItems;
        std::map<uint32_t, Grade> wanted;
        for (const Material* row : choice) {
            const Wants wants = WantsOf<Kind>(*row);
            if (wants == Wants::Foreign) return false;
            if (wants == Wants::Item) wantedItems[row->Item] += row->ItemValue;
            if (wants != Wants::One && wants != Wants::Kind && wants != Wants::Any) continue;
            const auto count = int64_t(std::min<uint64_t>(row->ItemValue, INT32_MAX));
            Grade& grade = wanted[row->StarGrade];
            grade.all += count;
            if (wants == Wants::Kind) grade.kinds[row->*TablesOf<Kind>::wantedKind] += count;
            if (wants != Wants::One) continue;
            const uint32_t tid = row->*TablesOf<Kind>::wantedTid;
            grade.tids[tid] += count;
            grade.kinds[KindOf<Kind>(tid)] += count;
        }
        const auto has = [](const auto& owned, const auto& asked) {
            return std::ranges::all_of(asked, [&](const auto& one) {
                const auto found = owned.find(one.first);
                return one.second <= (found != owned.end() ? found->second : 0);
            });
        };
        return std::ranges::all_of(wantedItems,
                                   [this](const auto& one) { return OwnedItems(items, one.first) >= one.second; }) &&
               std::ranges::all_of(wanted, [&](const auto& one) {
                   const auto found = grades.find(one.first);
                   static const Grade none;
                   const Grade& owned = found != grades.end() ? found->second : none;
                   return one.second.all <= owned.all && has(owned.kinds, one.second.kinds) &&
                          has(owned.tids, one.second.tids);
               });
    }

    const RecordList<NetData::StackableItemData>& items;
    std::map<uint32_t, Grade> grades;
    std::unordered_set<uint64_t> serials;
};

// The first choice of alternatives that can be had; the last thing's alternatives change fastest.
template <class Kind>
std::vector<const typename Kind::Material*> FirstChoice(const typename Kind::Record* target, Supply<Kind>& supply) {
    using Lookup = typename TablesOf<Kind>::Lookup;
    const auto* row = RowOf<Kind>(target);
    if (!row || target->Grade == Lookup::MaxStarGrade(Lookup::StarGradesOf(target->Tid))) return {};
    const auto things = Lookup::MaterialGroups(uint32_t(row->EvloutionMaterial));
    if (things.empty()) return {};

    std::vector<size_t> at(things.size());
    std::vector<const typename Kind::Material*> choice(things.size());
    for (;;) {
        for (size_t i = 0; i < things.size(); ++i) choice[i] = things[i][at[i]];
        if (supply.Has(choice, *target)) return choice;
        size_t next = things.size();
        while (next && ++at[next - 1] == things[next - 1].size()) at[--next] = 0;
        if (!next) return {};
    }
}

}  // namespace

template <class Kind>
auto CreatureEvolution<Kind>::GetEvolutionDefaultMatInfos(uint32_t tid, uint32_t starGrade) -> Choice {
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
    return !choice.empty() && Supply<Kind>(pool, items).Has(choice, target ? *target : Record());
}
template <class Kind>
bool CreatureEvolution<Kind>::CanUseCombinationCheckWithTotalInventoryItem(const Record* target, const Choice& choice) {
    return CanUseCombinationCheck(target, choice, TablesOf<Kind>::AllOwned(), NetData::GetItemDatas());
}

template <class Kind>
bool CreatureEvolution<Kind>::Check(const Record& creature, const Material& row) {
    if (creature.Grade != row.StarGrade) return false;
    switch (WantsOf<Kind>(row)) {
        case Wants::One:
            return creature.Tid == row.*TablesOf<Kind>::wantedTid;
        case Wants::Kind:
            return KindOf<Kind>(creature.Tid) == row.*TablesOf<Kind>::wantedKind;
        default:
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
    struct Slot {
        const Material* row;
        size_t place;
        uint64_t open;
    };
    std::vector<Slot> slots;
    for (const Material* row : choice) {
        const Wants wants = WantsOf<Kind>(*row);
        if (wants == Wants::Foreign) return {};
        const bool isCreature = wants == Wants::One || wants == Wants::Kind || wants == Wants::Any;
        slots.push_back({row, slots.size(), isCreature ? row->ItemValue : 0});
    }
    std::ranges::stable_sort(slots, {}, [](const Slot& slot) { return WantsOf<Kind>(*slot.row); });
    Spent spent(choice.size());
    for (const auto& creature : pool) {
        const auto slot =
            std::ranges::find_if(slots, [&](const Slot& slot) { return slot.open && Check(*creature, *slot.row); });
        if (slot == slots.end() || (target && creature->Gsn == target->Gsn) || CheckIsUsing(*creature)) continue;
        spent[slot->place].push_back(creature->Gsn);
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
    struct Valued {
        uint32_t born;
        platform::Exact power;
        typename Creatures::value_type creature;
    };
    std::vector<Valued> valued;
    for (auto& creature : creatures)
        valued.push_back({Lookup::MinStarGrade(Lookup::StarGradesOf(creature->Tid)),
                          CreaturePower<Kind>::GetTotalCombatPower(creature->Gsn), creature});
    std::ranges::stable_sort(valued, [](const Valued& a, const Valued& b) {
        return a.born != b.born ? a.born < b.born : a.power < b.power;
    });
    std::ranges::transform(valued, creatures.begin(), &Valued::creature);
    return creatures;
}

template <class Kind>
uint32_t CreatureEvolution<Kind>::FindSameMatTid(const Record& creature, const Choice& choice) {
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
        if (i < spent.size()) entry.value->Gsns = spent[i];
    }
    return request;
}

template <class Kind>
bool CreatureEvolution<Kind>::IsEvolutionConditionClear(const Record* creature) {
    constexpr uint8_t kCharacterLevel = 1;
    const auto* row = RowOf<Kind>(creature);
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
uint32_t CreatureEvolution<Kind>::PreCheckCanEvolution() {
    const Creatures owned = TablesOf<Kind>::AllOwned();
    const Items items = NetData::GetItemDatas();
    Supply<Kind> supply(owned, items);
    uint32_t lowest = 0;
    for (const auto& creature : owned)
        if ((!lowest || creature->Grade < lowest) && IsEvolutionConditionClear(creature.Get()) &&
            !FirstChoice(static_cast<const Record*>(creature.Get()), supply).empty())
            lowest = creature->Grade;
    return lowest;
}

template struct CreatureEvolution<creatures::Polymorphs>;
template struct CreatureEvolution<creatures::Pets>;
