#pragma once
#include "core/EventListner.h"
#include "platform/base/Port.h"

// What a daily, weekly or monthly reset does to the quests.
void OnQuestReset();

namespace ports {
inline platform::Port<void()> ClearQuestEffect{"UIHUDQuestSlot::OnClearQuestEffectTidValue"};
inline platform::Port<void()> ClearQuestRecords{"UIQuestHelper::ClearMyNetRecordDataInfo"};
inline platform::Port<void()> CacheQuestNpcs{"UIQuestHelper::CachingNpcData"};
inline platform::Port<void()> CacheRepeatQuestNpcs{"UIQuestHelper::RefreshRepeatQuestNPCInfo"};
inline platform::Port<void()> StartDungeonInfoUpdate{"CharacterMgr::StartDungeonInfoUpdate"};
}  // namespace ports

namespace events {
inline const Event<> RepeatQuestRecordDayResetEvent{"RepeatQuestRecordDayResetEvent"};
}
