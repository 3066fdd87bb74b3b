#pragma once
#include "client/model/Model.h"
#include "client/model/Records.h"
#include "gamedata/Types.h"
#include "protocol/record_contents.h"

enum class eQuestAutoType : int32_t { None, AutoAttackMove, AutoMove, AutoAttackTeleport };

// How far the character's quests are: of each line of quests the step that was reached last.
namespace NetData {

using QuestNormalData = razevazurov_urediv::QuestNormalInfo;

void AddQuestNormalInfoData(const protocol::Shared<QuestNormalData>& record);
// The same for a quest that was just accepted: its line begins a new day or week with it.
void AddAcceptedQuestInfoData(const protocol::Shared<QuestNormalData>& record);
RecordList<QuestNormalData> GetQuestNormalInfos(eQuestType type);
void ClearQuestNormalInfos();
void AllQuestNetRecordUpdate();

// Where automatic play is going for a quest.
inline ModelValue<eQuestAutoType> QuestAutoType;
inline ModelValue<uint32_t> AutoMoveQuestTalkNpcTid, TeleportQuestTalkNpcTid;

}  // namespace NetData

namespace ports {
inline platform::Port<void(const protocol::Shared<NetData::QuestNormalData>&, bool tell)> SetMyNetRecordDataInfo{
    "SetMyNetRecordDataInfo"};
inline platform::Port<void()> AllNetQuestRecordUpdateEvent{"AllNetQuestRecordUpdateEvent"};
}  // namespace ports
