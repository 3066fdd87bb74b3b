#pragma once
#include <vector>

#include "gamedata/lookups/Lookup.h"
#include "gamedata/table/Row.h"
#include "platform/math/Vector.h"

struct Stage_AreaTable;
struct Stage_DirectionTable;
struct Stage_InfoTable;
struct Teleport_InfoTable;
struct Teleport_PointTable;

namespace GameCoreGroupLowData {

const Stage_InfoTable* GetStageInfoByTid(uint32_t tid);
const Stage_InfoTable* GetStageInfoByWorldMapBase(std::string_view worldMapBase);
Rows<Stage_InfoTable> GetStageInfoDungeons();
Rows<Stage_InfoTable> GetStageInfoDungeonsByGroup(uint32_t dungeonGroup);
// What the world map lists, in its order.
Rows<Stage_InfoTable> GetStageInfoWorldStages();
// The stages of tower floors, floor after floor.
std::vector<const Stage_InfoTable*> GetStageInfoTowers();

const Stage_AreaTable* GetStageAreaInfo(uint32_t areaTid);
Rows<Stage_AreaTable> GetStageAreaInfoByStageTid(uint32_t stageTid);
// The stage's areas that stand on the world map, section after section.
std::vector<const Stage_AreaTable*> GetStageAreaInfos(uint32_t stageTid);
Rows<Stage_AreaTable> GetStageAreaInfosDungeons();
gamedata::List<uint32_t> GetStageAreaByAppearMonsterList(uint32_t tid);
uint32_t GetStageAreaTidByAppearNpc(uint32_t npcTid);
const Stage_DirectionTable* GetStageDirectionByTid(uint32_t tid);
// The sounds of a place, the most important first.
Rows<Stage_DirectionTable> GetStageDirectionByGroup(uint32_t group);

const Teleport_InfoTable* GetTeleportInfoByTid(uint32_t tid);
const Teleport_PointTable* GetTeleportPointByTid(uint32_t tid);
// On the map, so without a height; at its corner when there is no such place.
platform::Vector3 GetTeleportPointPosByTid(uint32_t tid);

// The place of the stage's dungeon among those with a time limit; -1 when it is none.
int32_t CheckEnterStageTidIsTimeDungeon(uint32_t stageTid);
bool CheckDungeonGroupByStageInfoTid(uint32_t stageInfoTid, uint32_t dungeonGroup);
// Dungeons with a time limit count as field, and so does a stage that isn't known.
bool CheckNowStageIsInFieldByTid(uint32_t tid);

}  // namespace GameCoreGroupLowData
