#pragma once
#include <cstdint>

#include "client/model/Model.h"
#include "platform/scene/Routine.h"
#include "platform/time/DateTime.h"

struct Stage_DungeonTable;

// Some dungeons may be stayed in only for so long: free time, and more for items.
namespace UILogic {

struct DungeonEnterTime {
    uint32_t dungeonGroup = 0;  // 0 outside of such a dungeon
    platform::DateTime enterTime;
};
inline ModelValue<DungeonEnterTime> dungeonEnterTime;
inline ModelValue<platform::DateTime> DungeonTimeUpdateDT;  // when the time left was last told

bool HasTimeLimit(const Stage_DungeonTable& dungeon);  // for each player
// Seconds now, also while they run: free ones go first.
struct DungeonTimeLeft {
    int64_t free = 0, charged = 0;
    int64_t Total() const { return free + charged; }
};
DungeonTimeLeft TimeLeftIn(uint32_t dungeonGroup);

void CheckTimeDungeon();  // after every entry into the world
bool CheckTimeDungeonPlaying();

// Asks the server how much is left; answers whether it told.
platform::Task<bool> AskDungeonTime(uint32_t dungeonGroup);
void OnReqGetDungeonTime(uint32_t dungeonGroup, platform::Bound<void()> told = {});

}  // namespace UILogic
