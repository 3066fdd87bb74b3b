/*
 * Offers the requests about dungeons, quests and rewards as things to call. The constants take the
 * values of the listed fields in that order, and Blocking, Queued, Owning or Indicated sets how
 * they are sent. The functions at the end take something from elsewhere or do more around the
 * sending, such as clearing old votes or starting a quest's dialog.
 */
#pragma once
#include "client/requests/Sender.h"
#include "protocol/message_contents.h"
#include "protocol/message_social.h"

// Dungeons, towers, bosses, exploration, quests, attendance and passes.
namespace MClient {

using namespace projectvosk_messages;

// Takes the mode from the caller, unlike SoloEnterMode below, which has a fixed one.
inline constexpr auto OnReqSoloEnterMode = Blocking(&ReqSoloEnterMode::mode_type);
// The constant bears the name of its message and hides it from here on, even in its own
// initializer. So the type needs its namespace in front; the same goes for the others below that
// are written this way.
inline constexpr auto ReqPartyEnterModeAgreeAck = Blocking(&projectvosk_messages::ReqPartyEnterModeAgreeAck::is_agree);
inline constexpr auto ReqPartyEnterModeAgreeCancel = Blocking<projectvosk_messages::ReqPartyEnterModeAgreeCancel>();
inline constexpr auto ReqPartyEnterMode = Blocking<projectvosk_messages::ReqPartyEnterMode>();
inline constexpr auto TowerInfinityHarvest = Owning(&ReqTowerInfinityHarvest::IsInstant);
inline constexpr auto ReqAbyssExploreList = Queued<projectvosk_messages::ReqAbyssExploreList>();
inline constexpr auto AbyssExploreListRefresh = Owning<ReqAbyssExploreListRefresh>();
inline constexpr auto AbyssExploreStart = Owning(&ReqAbyssExploreStart::AbyssExploreId, &ReqAbyssExploreStart::PetGsns);
inline constexpr auto AbyssExploreComplete =
    Owning(&ReqAbyssExploreComplete::AbyssExploreId, &ReqAbyssExploreComplete::IsInstant);
inline constexpr auto OnReqVerazidedoru = Queued(&ReqVerazidedoru::dungeon_stage);
inline constexpr auto ReqGetBossDeathDT = Indicated(&projectvosk_messages::ReqGetBossDeathDT::BossInfoTid);
inline constexpr auto QuestComplete = Owning(&ReqQuestComplete::quest_tid);
// The two values belong to the type before them, so a caller has to give all three in this order.
inline constexpr auto QuestObjectiveDone = Queued(
    &ReqQuestObjectiveDone::objective_type, &ReqQuestObjectiveDone::type_value1, &ReqQuestObjectiveDone::type_value2);
inline constexpr auto OnReqAccountAttendance = Owning(&ReqAccountAttendance::attendance_tid);
inline constexpr auto OnReq_PassReward = Owning(&ReqPassReward::PassTid, &ReqPassReward::PassRewardTid);

Sent<ResSoloEnterMode> SoloEnterMode();  // into the endless tower
// Asks the party's members; what they answered before is forgotten.
Sent<ResPartyEnterModeAgree> ReqPartyEnterModeAgree(projectvosk_enum::eContentsType type, uint32_t tid, uint32_t subTid,
                                                    OnReply<ResPartyEnterModeAgree> callBack = {});
// Takes no mode: it reads the current one from NetData at the moment of the call, so it has to be
// called before that changes.
Sent<ResExitPveMode> ReqExitPveMode(OnReply<ResExitPveMode> callBack = {});
Sent<ResDungeonLimitRewardInfo> OnReqDungeonLimitRewardInfo(uint32_t dungeonId, uint32_t dungeonSubId,
                                                            OnReply<ResDungeonLimitRewardInfo> callBack = {},
                                                            bool showIndicator = false);
Sent<ResGetDungeonTime> OnReqGetDungeonTime(uint32_t dungeonGroup, OnReply<ResGetDungeonTime> callBack = {},
                                            bool showIndicator = false);
// Then shows what the quest begins with: its dialog or its tutorial.
Sent<ResQuestAccept> QuestAccept(uint32_t questTid, OnReply<ResQuestAccept> callBack = {});

}  // namespace MClient
