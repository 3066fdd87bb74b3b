#pragma once
#include "core/EventListner.h"
#include "gamedata/Types.h"
#include "protocol/record_item.h"

// What quests tell. Name plates, units and the HUD hear most of it.
namespace events {

inline const Event<eQuestType> QuestNetRecordUpdate{"QuestNetRecordUpdate"};  // something changed in lines of that type
inline const Event<eQuestType> QuestRoulettePossibleEventUpdate{"QuestRoulettePossibleEventUpdate"};
inline const Event<eQuestType> QuestFreeRouletteUseEventUpdate{"QuestFreeRouletteUseEventUpdate"};  // it was spun
inline const Event<> CheckHudIcons{"CheckHudIcons"};                    // some of the HUD's may have to go or come
inline const Event<uint32_t> OnResQuestAccept{"OnResQuestAccept"};      // the quest
inline const Event<uint32_t> OnResQuestComplete{"OnResQuestComplete"};  // the quest
inline const Event<> OnQuestTalkNPCEvent{"OnQuestTalkNPCEvent"};        // other people have something to say
// A tutorial sends the player to that person, as a tap on them does.
inline const Event<uint32_t> OnTutorialNPCTalkEvent{"OnTutorialNPCTalkEvent"};
inline const Event<> OnQuestMonsterRefresh{"OnQuestMonsterRefresh"};  // other monsters are hunted
inline const Event<> OnQuestBossFirstRefresh{"OnQuestBossFirstRefresh"};
inline const Event<> OnRefreshCurrentQuestEffect{"OnRefreshCurrentQuestEffect"};  // another quest is followed
inline const Event<> QuestHudRefreshAllEvent{"QuestHudRefreshAllEvent"};        // a tutorial wants the tracker's start
inline const Event<> OnQuestNormalTabClickEvent{"OnQuestNormalTabClickEvent"};  // or its list of quests
inline const Event<protocol::Shared<razevazurov_urediv::ResultGetItem>> NotiChangeClassItem{"NotiChangeClassItem"};

}  // namespace events
