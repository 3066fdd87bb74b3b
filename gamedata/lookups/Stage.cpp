/*
 * Looks up stages, their areas and sounds, and teleport points, and decides whether a stage counts
 * as field. The indexes at the top hold the selections and orders that the list functions return.
 * The checks at the end build on one another: the place of a stage among the timed dungeons, taken
 * from the dungeon lookups, decides the other two.
 */
#include "gamedata/lookups/Stage.h"

#include "gamedata/lookups/Dungeon.h"
#include "gamedata/rows/Stage_AreaTable.h"
#include "gamedata/rows/Stage_DirectionTable.h"
#include "gamedata/rows/Stage_DungeonTable.h"
#include "gamedata/rows/Stage_InfoTable.h"
#include "gamedata/rows/Teleport_InfoTable.h"
#include "gamedata/rows/Teleport_PointTable.h"
#include "gamedata/table/Table.h"

using namespace gamedata;

static const Index<Stage_InfoTable> dungeons{[](auto& row) { return row.UseDungeonGroup != 0; }};
// Three conditions must hold together: no dungeon group, the field type and a TID below 10000. A
// field with TID 10000 is therefore not listed.
static const Index<Stage_InfoTable> worldStages{
    [](auto& row) { return !row.UseDungeonGroup && row.StageType == eStageType::Field && row.TID < 10000; },
    [](auto& a, auto& b) { return a.WorldMapList < b.WorldMapList; }};
static const Index<Stage_InfoTable, &Stage_InfoTable::TowerInfoTID> towers{
    [](auto& row) { return row.TowerInfoTID != 0; }};
// Leaving out 0 here is what keeps areas that are not on the map out of GetStageAreaInfos, which
// asks for section 0 as well when the stage has such areas.
static const Index<Stage_AreaTable, &Stage_AreaTable::StageTID, &Stage_AreaTable::WorldMapNum> onTheMap{
    [](auto& row) { return row.WorldMapNum != 0; }};
static const Index<Stage_AreaTable> dungeonAreas{[](auto& row) { return !row.WorldMapNum && row.DungeonMajorArea; }};
// TID settles ties, so the order is fixed: SoundOrder 5, 9, 5 for TIDs 30, 10, 20 gives 10, 20,
// 30.
static const Index<Stage_DirectionTable, &Stage_DirectionTable::DirectionGroup> loudestFirst{
    [](auto&) { return true; },
    [](auto& a, auto& b) { return a.SoundOrder != b.SoundOrder ? a.SoundOrder > b.SoundOrder : a.TID < b.TID; }};

namespace GameCoreGroupLowData {

const Stage_InfoTable* GetStageInfoByTid(uint32_t tid) { return Find<Stage_InfoTable>(tid); }
const Stage_InfoTable* GetStageInfoByWorldMapBase(std::string_view worldMapBase) {
    return First<&Stage_InfoTable::WorldMapBase>(worldMapBase);
}
Rows<Stage_InfoTable> GetStageInfoDungeons() { return dungeons(); }
// A group of 0 gives the stages without a dungeon, which the list above leaves out.
Rows<Stage_InfoTable> GetStageInfoDungeonsByGroup(uint32_t dungeonGroup) {
    return Group<&Stage_InfoTable::UseDungeonGroup>(dungeonGroup);
}
Rows<Stage_InfoTable> GetStageInfoWorldStages() { return worldStages(); }
std::vector<const Stage_InfoTable*> GetStageInfoTowers() {
    std::vector<const Stage_InfoTable*> stages;
    for (uint32_t i = 0; i < towers.GroupCount(); ++i)
        for (auto row : towers.GroupAt(i)) stages.push_back(row);
    return stages;
}

const Stage_AreaTable* GetStageAreaInfo(uint32_t areaTid) { return Find<Stage_AreaTable>(areaTid); }
Rows<Stage_AreaTable> GetStageAreaInfoByStageTid(uint32_t stageTid) {
    return Group<&Stage_AreaTable::StageTID>(stageTid);
}
// Sections come in the order in which the stage's areas first name them, not by number. Areas 1 to
// 4 with sections 2, 0, 1, 2 give 1, 4, 3.
std::vector<const Stage_AreaTable*> GetStageAreaInfos(uint32_t stageTid) {
    std::vector<const Stage_AreaTable*> areas;
    for (uint32_t section : Distinct<&Stage_AreaTable::WorldMapNum>(GetStageAreaInfoByStageTid(stageTid)))
        for (auto row : onTheMap(stageTid, section)) areas.push_back(row);
    return areas;
}
Rows<Stage_AreaTable> GetStageAreaInfosDungeons() { return dungeonAreas(); }
gamedata::List<uint32_t> GetStageAreaByAppearMonsterList(uint32_t tid) {
    auto row = GetStageAreaInfo(tid);
    return row ? row->AppearMonsterList : List<uint32_t>();
}
// Goes through the whole table on each call. When an NPC appears in several areas the first one
// counts, and 0 means none.
uint32_t GetStageAreaTidByAppearNpc(uint32_t npcTid) {
    for (auto row : All<Stage_AreaTable>())
        if (row->AppearNPCList.Contains(npcTid)) return row->TID;
    return 0;
}
const Stage_DirectionTable* GetStageDirectionByTid(uint32_t tid) { return Find<Stage_DirectionTable>(tid); }
Rows<Stage_DirectionTable> GetStageDirectionByGroup(uint32_t group) { return loudestFirst(group); }

const Teleport_InfoTable* GetTeleportInfoByTid(uint32_t tid) { return Find<Teleport_InfoTable>(tid); }
const Teleport_PointTable* GetTeleportPointByTid(uint32_t tid) { return Find<Teleport_PointTable>(tid); }
platform::Vector3 GetTeleportPointPosByTid(uint32_t tid) {
    auto row = GetTeleportPointByTid(tid);
    if (!row) return {};
    // Parts that the row lacks read as 0: "120;35;-40" becomes 120, 0, -40, and "5" becomes 5, 0,
    // 0.
    return {float(row->TeleportPoint.Get(0)), 0, float(row->TeleportPoint.Get(2))};
}

int32_t CheckEnterStageTidIsTimeDungeon(uint32_t stageTid) {
    auto stage = GetStageInfoByTid(stageTid);
    if (!stage) return -1;
    int32_t place = 0;
    // The place is counted in rows, and the first row of the group decides. With groups 40, 50,
    // 50, a stage of group 50 is at 1.
    for (auto row : GetTimeDungeons()) {
        if (row->DungeonGroup == stage->UseDungeonGroup) return place;
        ++place;
    }
    return -1;
}
bool CheckDungeonGroupByStageInfoTid(uint32_t stageInfoTid, uint32_t dungeonGroup) {
    // This has to come first: a place of 0 or more proves that the stage exists, so the pointer
    // below can't be null.
    return CheckEnterStageTidIsTimeDungeon(stageInfoTid) >= 0 &&
           GetStageInfoByTid(stageInfoTid)->UseDungeonGroup == dungeonGroup;
}
bool CheckNowStageIsInFieldByTid(uint32_t tid) {
    auto stage = GetStageInfoByTid(tid);
    // The test for null guards the read of StageType, and the search through the timed dungeons
    // runs only for stages that are not fields by type.
    return !stage || stage->StageType == eStageType::Field || CheckEnterStageTidIsTimeDungeon(tid) >= 0;
}

}  // namespace GameCoreGroupLowData
