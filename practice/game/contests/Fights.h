#pragma once
#include "practice/game/contests/Standings.h"

namespace practice {

// Two sides of players and neighbours, by their ids, in the order of their turns.
using Sides = std::array<std::vector<uint64_t>, 2>;

// Takes the players among them to the battle's stage, where it begins once all are there.
void BeginFight(PracticeServer& server, const Battle_InfoTable& battle, const Sides& sides);

}  // namespace practice
