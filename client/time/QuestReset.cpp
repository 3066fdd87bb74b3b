/*
 * Brings quest data, quest NPCs and red dots up to date after a reset.
 */
#include "client/time/QuestReset.h"

#include "client/model/contents/Quests.h"
#include "client/reddot/ReddotTypes.h"

// TimeEventAlarm registers this for day, week and month alike, so a moment that ends two periods
// runs it twice. Listeners to the event hear of it last, after the records and caches were
// renewed.
void OnQuestReset() {
    ports::ClearQuestEffect();
    ports::ClearQuestRecords();
    NetData::AllQuestNetRecordUpdate();
    ports::CacheQuestNpcs();
    ports::CacheRepeatQuestNpcs();
    ports::StartDungeonInfoUpdate();
    using enum eReddotContentsType;
    for (eReddotContentsType contents :
         {Mission, Quest_Main_ClassUp, Quest_Sub, Quest_Achievement, Quest_Poly_Pet_Hunt, Quest_Normal_ServerEvent,
          Quest_Abyss, Quest_Hud, Event_ScenarioClear, Event_MissionClear, Event_MissionPass, Event_Firstcharge})
        ports::SendReddotEvent(contents, eEventType::CachingData, 0, 0);
    EventListner::TriggerEvent(events::RepeatQuestRecordDayResetEvent);
}
