#pragma once
#include "practice/game/Player.h"
#include "protocol/enum.h"

namespace practice {

// The slots of that kind hold what the active preset of souls names, and nothing else.
void BringSouls(Player& player, projectvosk_enum::eSoulSlotType type);

}  // namespace practice
