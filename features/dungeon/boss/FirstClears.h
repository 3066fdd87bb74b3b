#pragma once
#include <vector>

#include "gamedata/Types.h"

struct Stage_DungeonSubTable;
struct Stage_DungeonTable;

// The boss contents whose first victory on the server is rewarded, and their missions.
namespace FirstClears {

const Stage_DungeonTable* DungeonOf(eContentsType contents);
std::vector<const Stage_DungeonSubTable*> StepsOf(eContentsType contents);
bool IsClaimable(uint32_t questTid);

}  // namespace FirstClears
