#pragma once
#include <string>
#include <vector>

#include "platform/math/Exact.h"
#include "rules/creatures/Kinds.h"
#include "rules/items/StatSheet.h"

// What a creature lends its owner as a soul. A main slot takes all five potentials and the soul's skills, a side slot
// takes one potential. The more of it the soul has, the higher is the slot's bonus.
struct SoulWorth {
    struct Potential {
        int place = 0;  // among the five of its kind
        uint32_t stat = 0;
        int64_t own = 0, value = 0;  // without and with the bonus
    };
    struct Tier {
        uint32_t from = 0;         // of what decides
        std::vector<float> rates;  // for each potential of the slot; 0.05 adds 5 %
    };

    int64_t decides = 0;  // the total potential, or that of a side slot
    int32_t bonusGrade = 1;
    bool hasBonus = false;
    std::vector<Tier> tiers;  // the one that holds, or else the first; and the next, if there is one
    std::vector<Potential> potentials;
    std::vector<EquipStatPair> stats;  // what the potentials turn into
    std::vector<uint32_t> skills;      // by their rows
    platform::Exact power;
};

// A condition of a slot, and how far it is met.
struct SoulSlotConditionData {
    std::string text;
    int64_t now = 0, goal = 0;
    bool IsMet() const { return now >= goal; }
};

// Slots are told by their rows' ids.
template <class Kind>
struct SoulRules {
    using Record = typename Kind::Record;
    static SoulWorth WorthOf(const Record* creature, uint32_t slot);  // of none: what the slot begins with
    static int64_t Decides(const Record& creature, uint32_t slot);
    static int PotentialOf(uint32_t slot);  // the only one of a side slot, by its place; -1 for a main slot
    static std::vector<SoulSlotConditionData> ConditionsOf(uint32_t slot);
    static bool CanPay(uint32_t slot);
    // Slots that can be opened now, empty ones that something can fill, and those for which there is something better.
    static std::vector<uint32_t> Promising();
};

// The stats that so much of a potential turns into.
std::vector<EquipStatPair> SubstitutesOf(uint32_t stat, int64_t value);
