#pragma once
#include <cstdint>
#include <span>
#include <string>
#include <vector>

#include "gamedata/lookups/Lookup.h"

struct Rune_SetOptionTable;

// Runes of one set and grade give bonuses as soon as there are enough of them, and once more for each further set.
// What is left over of a higher grade counts among the next lower one that needs it.
struct RuneSets {
    struct Rune {
        uint64_t gsn = 0;
        uint32_t tid = 0;
    };
    explicit RuneSets(std::span<const Rune> worn);

    // The rows of each completed set, in the order in which they are told.
    std::vector<Rows<Rune_SetOptionTable>> completed;
    std::vector<uint64_t> members;  // the runes that count

    static std::string Describe(Rows<Rune_SetOptionTable> set);  // "[Rare] <Wind> 2 pieces : ..."
};
