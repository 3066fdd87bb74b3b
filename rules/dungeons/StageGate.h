#pragma once
#include <cstdint>
#include <optional>
#include <string>

#include "gamedata/table/Row.h"

// Whether the player may enter a stage, and if not, why.
struct StageRefusal {
    const char* text = nullptr;  // none: nothing is to be said
    int64_t number = 0;          // what the text asks for

    std::string Text() const;
};

// For whoever sends the player there: the quest that opens it, combat power, the lowest and the highest level.
std::optional<StageRefusal> RefusalOfStage(uint32_t stageTid);

// For lists, which name one limit: of two levels the highest, unless it is 9999, else the lowest.
std::optional<StageRefusal> RefusalOfLand(uint32_t entranceType, int64_t combatPower,
                                          const gamedata::List<uint32_t>& levels);
