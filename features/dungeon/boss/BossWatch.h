#pragma once
#include "gamedata/table/Row.h"

// Marks the bosses that have come since the player last looked at their list.
namespace BossWatch {
void Look(const gamedata::List<uint32_t>& spawns);
}
