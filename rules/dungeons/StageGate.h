#pragma once
#include <cstdint>

#include "gamedata/table/Row.h"
#include "rules/Refusal.h"

// Whether the player may enter a stage, and if not, why.

// For whoever sends the player there: the quest that opens it, combat power, the lowest and the highest level.
Refusal RefusalOfStage(uint32_t stageTid);
uint32_t QuestBefore(uint32_t stageTid);  // 0 for none

// For lists, which name one limit: of two levels the highest, unless it is 9999, else the lowest.
Refusal RefusalOfLand(uint32_t entranceType, int64_t combatPower, const gamedata::List<uint32_t>& levels);
