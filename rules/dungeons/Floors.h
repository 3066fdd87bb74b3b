#pragma once
#include <string>
#include <vector>

#include "rules/dungeons/Lands.h"

struct Stage_AreaTable;
struct Stage_InfoTable;

// The name of a dungeon's stage is that of the dungeon, and then its floor: "Old Cellar B1".
struct WorldMapDungeonInfo {
    const Stage_InfoTable* stage = nullptr;
    const Stage_AreaTable* area = nullptr;  // its first
    std::string dungeonName, currentFloor;

    NormalLandSlotInfo Monsters() const;
};

namespace DungeonFloors {
WorldMapDungeonInfo Describe(const Stage_InfoTable& stage);
std::vector<WorldMapDungeonInfo> OfGroup(uint32_t dungeonGroup);  // those that have an area
}  // namespace DungeonFloors
