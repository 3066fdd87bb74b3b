#pragma once
#include <map>

#include "practice/game/Player.h"
#include "protocol/enum_stat.h"

namespace practice {

// What a character is worth in numbers, with all that it wears.
uint32_t LevelOf(const Character& character);
std::map<projectvosk_enum::eActorTotalStat, int32_t> StatsOf(const Character& character);
int64_t CombatPowerOf(const Character& character);

// After whatever has changed them: gear, level, points, effects.
void TellStats(Player& player, projectvosk_enum::eCalcStatReason reason = {});

}  // namespace practice
