#pragma once
#include <vector>

#include "gamedata/Types.h"

struct Stage_DungeonSubTable;
struct Stage_DungeonTable;

// Which steps of the dungeons suit the player now: for badges, and for what is suggested when one opens the list.
struct DungeonStep {
    eContentsType contents{};
    const Stage_DungeonTable* dungeon = nullptr;
    const Stage_DungeonSubTable* step = nullptr;
    uint32_t level = 0;

    bool IsInReach() const;
    bool HasClearReward(bool ofWholeDungeon) const;
};

namespace DungeonSteps {

// The last two in reach, then all beyond.
std::vector<DungeonStep> Candidates(eContentsType contents);
std::vector<DungeonStep> Candidates(const Stage_DungeonTable& dungeon);
// Of each open dungeon the best step, and the next one to grow for.
std::vector<DungeonStep> Suggested();

}  // namespace DungeonSteps
