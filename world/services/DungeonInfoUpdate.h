#pragma once
#include "core/EventListner.h"
#include "gamedata/Types.h"

struct Stage_DungeonTable;

// After a reset the client asks again what is left of the rewards and times of dungeons, so that buttons and lists are
// right before anybody opens them.
namespace CharacterMgr {

void StartDungeonInfoUpdate();
bool CheckRestDungeonInfo(const Stage_DungeonTable& dungeon);  // today's reset was its own

}  // namespace CharacterMgr

namespace events {
// All of one kind was told anew.
inline const Event<eContentsType> DungeonInfosUpdate{"DungeonInfosUpdate"};
}  // namespace events
