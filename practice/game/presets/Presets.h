#pragma once
#include <cstdint>

class Player;

namespace practice {

void RequirePreset(uint32_t index);  // there are as many of each kind

// Puts a creature to use with the preset that is in use, unless that has one already. The client hears of it unasked.
void WearFirstForm(Player& player, uint64_t gsn);
void SummonFirstPet(Player& player, uint64_t gsn);

}  // namespace practice
