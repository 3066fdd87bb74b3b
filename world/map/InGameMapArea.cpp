/*
 * Reports the player's coming and going to InGameMapMgr, which holds the resulting state.
 */
#include "world/map/InGameMapArea.h"

#include "gamedata/lookups/Stage.h"
#include "world/map/InGameMapMgr.h"

InGameMapArea::InGameMapArea(const MapAreaData& data)
    : Zone(data.Radius), data(data), row(GameCoreGroupLowData::GetStageAreaInfo(data.AreaTID)) {}

void InGameMapArea::OnPlayerEnter() { InGameMapMgr::EnterArea(*this); }
void InGameMapArea::OnPlayerLeave() { InGameMapMgr::ExitArea(*this); }

void InGameDungeonMapPath::OnPlayerEnter() { InGameMapMgr::SetNextPathIndex(index); }
// Leaving reports the same step again, which changes nothing if entering already did.
void InGameDungeonMapPath::OnPlayerLeave() { InGameMapMgr::SetNextPathIndex(index); }
