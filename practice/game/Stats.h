#pragma once
#include <map>

#include "practice/game/Hooks.h"
#include "practice/game/Player.h"
#include "protocol/enum_stat.h"

namespace practice {

// What a character is worth in numbers, with all that it wears.
uint32_t LevelOf(const Character& character);
std::map<projectvosk_enum::eActorTotalStat, int32_t> StatsOf(const Character& character);
int64_t CombatPowerOf(const Character& character);

// What strengthens a character besides its class, level and points, such as gear and effects. Each stands with its
// feature and registers itself:
//
//     StatSource blessing{[](const Character&, AddedStats& stats) { stats[ActorStat_STR] += 5; }};
using AddedStats = std::map<projectvosk_enum::eActorStat, int32_t>;
struct StatSource : Hook<StatSource, const Character&, AddedStats&> {
    using Hook::Hook;
};
// And what adds to its combat power.
struct PowerSource : Hook<PowerSource, const Character&, int64_t&> {
    using Hook::Hook;
};

// After whatever has changed them: gear, level, points, effects.
void TellStats(Player& player, projectvosk_enum::eCalcStatReason reason = {});
struct ToldPower {
    int64_t power = -1;  // the last that the player was told since it chose its character
};

// All points spent on base stats can be spent anew. Answers how many there are then.
uint32_t TakeBackStatPoints(Player& player);

}  // namespace practice
