/*
 * Builds the three loaders that follow the main player, and answers for them whether there is a
 * player to follow.
 */
#include "world/map/MapLoadGroup.h"

#include "client/model/character/CharInfo.h"
#include "world/map/MapLoadScene.h"
#include "world/map/MapLoadSplit.h"
#include "world/map/MapLoadStageArea.h"
#include "world/units/UnitBase.h"
#include "world/units/Units.h"

// The player object alone is not enough: a character id of 0 also counts as none.
bool MapLoadGroup::isUsePossibleCharacterInfo() { return CharacterMgr::m_MainPlayer && NetData::GetCharInfoCuid(); }

std::vector<std::unique_ptr<MapLoadGroup>> MakeMapLoaders() {
    std::vector<std::unique_ptr<MapLoadGroup>> loaders;
    loaders.push_back(std::make_unique<MapLoadSplit>());
    loaders.push_back(std::make_unique<MapLoadScene>());
    loaders.push_back(std::make_unique<MapLoadStageArea>());
    return loaders;
}
