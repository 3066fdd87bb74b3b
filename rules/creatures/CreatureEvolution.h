#pragma once
#include <span>
#include <vector>

#include "client/model/items/Items.h"
#include "rules/creatures/Kinds.h"

// Evolving to the next star grade takes items and other creatures. A star grade asks for several things at once, and
// for each of them there may be alternatives.
template <class Kind>
struct CreatureEvolution {
    using Record = typename Kind::Record;
    using Material = typename Kind::Material;
    using StarEnchant = typename Kind::StarEnchant;
    using Creatures = RecordList<Record>;
    using Items = RecordList<NetData::StackableItemData>;
    using Choice = std::vector<const Material*>;       // one alternative for each thing
    using Spent = std::vector<std::vector<uint64_t>>;  // serials, for each row of a choice

    // ---- what the player can give; empty for nothing
    static Choice GetEvolutionDefaultMatInfos(uint32_t tid, uint32_t starGrade);  // the first alternatives
    static Choice GetEvolutionAbleMatInfos(const Record* target, const Creatures& pool, const Items& items);
    static Choice GetEvolutionAbleMatInfosWithTotalInventoryItem(const Record* target);
    static bool CanUseCombinationCheck(const Record* target, const Choice& choice, const Creatures& pool,
                                       const Items& items);
    static bool CanUseCombinationCheckWithTotalInventoryItem(const Record* target, const Choice& choice);

    // ---- which creatures go
    static bool Check(const Record& creature, const Material& material);  // it fits
    static bool CheckIsUsing(const Record& creature);                     // it may not be spent
    static Spent GetGsns(const Record* target, const Choice& choice, const Creatures& pool);
    static Creatures GetCanAutoMatItemList(uint32_t materialTid, uint64_t targetGsn, const Creatures& creatures);
    static Creatures GetSortedMatItems(Creatures creatures);                       // the least valuable first
    static uint32_t FindSameMatTid(const Record& creature, const Choice& choice);  // 0 when it fits nothing
    // None when the player doesn't have the target.
    static protocol::Shared<StarEnchant> CreateStarEnchantData(uint64_t targetGsn, const Choice& choice,
                                                               const Spent& spent);

    // ---- may it evolve?
    static bool IsEvolutionConditionClear(const Record* creature);
    static bool CheckCanEvolution(const Record* creature);
    static bool CheckCanEvolution(uint64_t gsn);
    static std::vector<uint64_t> AllThatCanEvolve();  // serials
    static uint32_t PreCheckCanEvolution();           // the lowest star grade at which one can; 0 for none
};
