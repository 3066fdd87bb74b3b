#pragma once
#include <cstdint>
#include <vector>

#include "gamedata/table/Row.h"
#include "platform/math/Vector.h"

struct Stage_AreaTable;
struct Stage_InfoTable;

enum class AreaKind : uint8_t { Village, Field, Dungeon, SIEGE };
enum class PlaceIdentity : uint8_t { NONE, SAFETY, NORMAL, SIEGE, LAWLESS };

// A land of the world map.
struct LandSlotInfo {
    const Stage_AreaTable* table = nullptr;
    platform::Vector3 place;  // of its icon, in the world
    // The land where a dungeon begins, and then its floors; empty where there is none.
    std::vector<uint32_t> dungeonList;
    // Persons of a village, monsters of any other.
    gamedata::List<uint32_t> appearList;

    uint32_t Tid() const;
    AreaKind Kind() const;
};

// A part of the world: a stage and the smaller ones within it, shown on the first one's map.
struct MapTabButtonInfo {
    const Stage_InfoTable* stage = nullptr;
    std::vector<LandSlotInfo> lands;

    const LandSlotInfo* Land(uint32_t areaTid) const;
};

namespace WorldLands {

std::vector<MapTabButtonInfo> ReadAll();  // from the tables
const Stage_InfoTable* GetStageInfoByWorldMapRegionIdx(int region);
constexpr int kRegions = 7;

}  // namespace WorldLands
