#pragma once
#include <cstdint>

struct Character;

namespace practice {
// Whether the player's options let him take what a monster leaves.
bool PicksUp(const Character& character, uint32_t itemTid);
}  // namespace practice
