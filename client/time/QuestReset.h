#pragma once
#include "core/EventListner.h"
#include "platform/base/Port.h"

// What a daily, weekly or monthly reset does to the quests.
void OnQuestReset();

namespace ports {
inline platform::Port<void()> ClearQuestEffect{"ClearQuestEffect"};
inline platform::Port<void()> ClearQuestRecords{"ClearQuestRecords"};
inline platform::Port<void()> CacheQuestNpcs{"CacheQuestNpcs"};
inline platform::Port<void()> CacheRepeatQuestNpcs{"CacheRepeatQuestNpcs"};
inline platform::Port<void()> StartDungeonInfoUpdate{"StartDungeonInfoUpdate"};
}  // namespace ports

namespace events {
inline const Event<> RepeatQuestRecordDayResetEvent{"RepeatQuestRecordDayResetEvent"};
}
