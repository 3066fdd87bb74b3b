/*
 * Answers questions about dungeons, their steps, tower floors, drop locations and instant
 * resources from the loaded tables. Plain lookups go straight to a table by TID or by a column,
 * while the static indexes at the top hold rows that are filtered or sorted beforehand. Lookups
 * through those indexes therefore never see a step or floor marked DungeonOff, whereas the lookups
 * by TID still return it.
 */
#include "gamedata/lookups/Dungeon.h"

#include "core/ServerNow.h"
#include "gamedata/Types.h"
#include "gamedata/rows/Drop_LocationInfoTable.h"
#include "gamedata/rows/Stage_AbyssExplorationTable.h"
#include "gamedata/rows/Stage_DungeonSubTable.h"
#include "gamedata/rows/Stage_DungeonTable.h"
#include "gamedata/rows/Stage_InfiniteTowerTable.h"
#include "gamedata/rows/Stage_InstantResourceTable.h"
#include "gamedata/table/Table.h"

using namespace gamedata;

static constexpr uint8_t kTimeDungeon = 1;
static const Index<Stage_DungeonTable> timeDungeons{[](auto& row) { return row.DungeonType == kTimeDungeon; }};
static const Index<Stage_DungeonSubTable, &Stage_DungeonSubTable::DungeonSubGroup> openSteps{
    [](auto& row) { return row.DungeonLock != eDungeonLock::DungeonOff; }};
// The filter works on rows, not stages, so a locked row does not hide an open one with the same
// DungeonStage.
static const Index<Stage_DungeonSubTable, &Stage_DungeonSubTable::DungeonStage> openStepByStage{
    [](auto& row) { return row.DungeonLock != eDungeonLock::DungeonOff; }};
// Keyed by tower and floor together, so that several open rows for one floor fall into one group.
static const Index<Stage_InfiniteTowerTable, &Stage_InfiniteTowerTable::ContentsType, &Stage_InfiniteTowerTable::Floor>
    openFloors{[](auto& row) { return row.DungeonLock != eDungeonLock::DungeonOff; }};
// GetStageInstantResourceByaccrueCnt relies on this ascending order.
static const Index<Stage_InstantResourceTable> tiers{[](auto&) { return true; },
                                                     [](auto& a, auto& b) { return a.AccrueCnt < b.AccrueCnt; }};

namespace GameCoreGroupLowData {

const Stage_DungeonTable* GetStageDungeonInfoByTid(uint32_t tid) { return Find<Stage_DungeonTable>(tid); }
const Stage_DungeonTable* GetStageDungeonInfoByDungeonGroup(uint32_t group) {
    return First<&Stage_DungeonTable::DungeonGroup>(group);
}
Rows<Stage_DungeonTable> GetStageDungeonInfoByDungeonGroupList(uint32_t group) {
    return Group<&Stage_DungeonTable::DungeonGroup>(group);
}
Rows<Stage_DungeonTable> GetStageDungeonInfoListByViewType(Number viewType) {
    return Group<&Stage_DungeonTable::UIPanelViewType>(viewType);
}
Rows<Stage_DungeonTable> GetStageDungeonInfoListByContentsType(Number contentsType) {
    return Group<&Stage_DungeonTable::ContentsType>(contentsType);
}
// A DungeonGroup shared by two dungeons of the type appears twice.
std::vector<uint32_t> GetStageDungeonInfoFromDungeonGroupsByDungeonType(Number dungeonType) {
    std::vector<uint32_t> groups;
    for (auto row : Group<&Stage_DungeonTable::DungeonType>(dungeonType)) groups.push_back(row->DungeonGroup);
    return groups;
}
// DungeonSubGroup holds several values in one row, so the dungeons are scanned, and the first that
// contains the step group wins.
const Stage_DungeonTable* GetStageDungeonInfoByDungeonSubGruop(uint32_t dungeonSubGroup) {
    for (auto row : All<Stage_DungeonTable>())
        if (row->DungeonSubGroup.Contains(dungeonSubGroup)) return row;
    return nullptr;
}
Rows<Stage_DungeonTable> GetTimeDungeons() { return timeDungeons(); }
bool CheckStageDungeonInfoTodayUse(uint32_t tid) {
    auto row = GetStageDungeonInfoByTid(tid);
    if (!row) return false;
    // These two values are not read as day masks: the dungeon is open on any day.
    if (eDayWeekType(row->DayWeek) == eDayWeekType::None || eDayWeekType(row->DayWeek) == eDayWeekType::Weekday)
        return true;
    // Bit n of DayWeek stands for day number n of the server's clock. The shift binds tighter than
    // the &, so a mask with just bit 2 set gives 1 on day 2 and 0 on the others.
    return row->DayWeek >> int(ports::ServerNow().DayOfWeek()) & 1;
}

const Stage_DungeonSubTable* GetStageDungeonSubInfoByTid(uint32_t tid) { return Find<Stage_DungeonSubTable>(tid); }
Rows<Stage_DungeonSubTable> GetStageDungeonSubInfoListByGroup(uint32_t group) { return openSteps(group); }
const Stage_DungeonSubTable* GetStageDungeonSubInfoByDungeonStage(uint32_t dungeonStage) {
    return openStepByStage.First(dungeonStage);
}

const Stage_InfiniteTowerTable* GetStageTowerInfoByTid(uint32_t tid) { return Find<Stage_InfiniteTowerTable>(tid); }
std::vector<const Stage_InfiniteTowerTable*> GetStageTowerInfoListByContentsType(Number contentsType) {
    std::vector<const Stage_InfiniteTowerTable*> floors;
    // Goes through the floor groups of all towers and takes one row from each group of the wanted
    // tower, which is why a floor appears once.
    for (uint32_t i = 0; i < openFloors.GroupCount(); ++i)
        if (auto row = openFloors.GroupAt(i).First(); row->ContentsType == contentsType) floors.push_back(row);
    return floors;
}
const Stage_InfiniteTowerTable* GetStageTowerInfoByFloor(Number contentsType, uint32_t floor) {
    return openFloors.First(contentsType, floor);
}
// With open floors listed as 1, 3, 2 this gives 2. A tower without open floors gives 0.
uint32_t GetStageTowerInfoByLastFloor(Number contentsType) {
    auto floors = GetStageTowerInfoListByContentsType(contentsType);
    return floors.empty() ? 0 : floors.back()->Floor;
}

Rows<Drop_LocationInfoTable> Get_Drop_LocationInfos(uint32_t group) {
    return Group<&Drop_LocationInfoTable::DropLocationGroup>(group);
}
const Stage_AbyssExplorationTable* GetAbyssExplorationTable(uint32_t tid) {
    return Find<Stage_AbyssExplorationTable>(tid);
}
const Stage_InstantResourceTable* GetStageInstantResourceByaccrueCnt(uint8_t accrueCnt) {
    const Stage_InstantResourceTable* reached = nullptr;
    // The rows ascend, so the last one not above the count stays. With tiers at 0, 3 and 6, a
    // count of 5 ends on 3; a count below the lowest tier gives null.
    for (auto row : tiers())
        if (row->AccrueCnt <= accrueCnt) reached = row;
    return reached;
}

}  // namespace GameCoreGroupLowData
