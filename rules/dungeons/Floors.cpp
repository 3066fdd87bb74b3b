/*
 * Turns dungeon stages into floors, splitting each localized name into dungeon and floor and
 * pairing the stage with its first area, from which its monsters are read later.
 */
#include "rules/dungeons/Floors.h"

#include "gamedata/lookups/Locale.h"
#include "gamedata/lookups/Stage.h"
#include "gamedata/rows/Stage_AreaTable.h"
#include "gamedata/rows/Stage_InfoTable.h"

using namespace GameCoreGroupLowData;

NormalLandSlotInfo WorldMapDungeonInfo::Monsters() const {
    // Without an area the result has no monsters but is still marked as a dungeon.
    return area ? UILogic::SetNormalLandSlotInfo(area->AppearMonsterList, true) : NormalLandSlotInfo{.isDungeon = true};
}

WorldMapDungeonInfo DungeonFloors::Describe(const Stage_InfoTable& stage) {
    const std::string name(GetLocaleByTid(stage.Name));
    // "Old Cellar B1" splits into "Old Cellar" and "B1". A name without a space goes whole into
    // both fields.
    const size_t last = name.rfind(' ');
    const auto areas = GetStageAreaInfoByStageTid(stage.TID);
    return {.stage = &stage,
            .area = areas.empty() ? nullptr : areas.First(),
            .dungeonName = name.substr(0, last),
            .currentFloor = last == std::string::npos ? name : name.substr(last + 1)};
}
std::vector<WorldMapDungeonInfo> DungeonFloors::OfGroup(uint32_t dungeonGroup) {
    std::vector<WorldMapDungeonInfo> floors;
    for (const Stage_InfoTable* stage : GetStageInfoDungeonsByGroup(dungeonGroup))
        if (WorldMapDungeonInfo floor = Describe(*stage); floor.area) floors.push_back(std::move(floor));
    return floors;
}
