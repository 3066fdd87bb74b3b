#include "world/map/ScenePieces.h"

#include "world/map/InGameMapMgr.h"

void MapChenageObject::OnStart() { InGameMapMgr::AddMapChenageObject(*this); }
