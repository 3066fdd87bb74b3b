#pragma once
#include "practice/game/Player.h"
#include "protocol/enum_stat.h"

namespace practice {

// What a character is worth in numbers, with all that it wears.
int32_t StatOf(const Character& character, projectvosk_enum::eActorTotalStat stat);
int64_t CombatPowerOf(const Character& character);

// After whatever has changed them: gear, level, points, effects.
void TellStats(Player& player, projectvosk_enum::eCalcStatReason reason = {});

}  // namespace practice
