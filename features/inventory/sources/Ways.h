#pragma once
#include "ui/actions/UITeleportHelper.h"

struct Stage_InfoTable;

// The ways from a list of places to the one that was chosen.
namespace Ways {

// Asks whether to pay for a teleport or to walk.
void AskHow(uint32_t teleportTid, platform::Bound<void(eUITeleportMoveType how)> go);

const Stage_InfoTable* PartOfWorld(uint32_t stageTid);  // none: the world map doesn't show it
bool MayVisit(const Stage_InfoTable* part);             // tells the player what is in the way

}  // namespace Ways
