#include "client/model/contents/Quests.h"

#include "gamedata/lookups/Quest.h"
#include "gamedata/rows/Quest_InfoTable.h"

using NetData::QuestNormalData;

static ModelPart<platform::OrderedMap<eQuestType, Records<&QuestNormalData::quest_group>>> model;

static void Add(const protocol::Shared<QuestNormalData>& record, bool isAccepted) {
    const Quest_InfoTable* row = record ? GameCoreGroupLowData::GetQuestInfo(record->quest_tid) : nullptr;
    if (!row) return;
    auto& quests = (*model)[eQuestType(row->QuestType)];
    // The line keeps the day on which it began.
    const QuestNormalData* held = quests.Find(record->quest_group);
    if (held && !isAccepted) record->quest_reg_dt = held->quest_reg_dt;
    Tell(ports::SetMyNetRecordDataInfo, quests.Keep(record).record, true);
}
void NetData::AddQuestNormalInfoData(const protocol::Shared<QuestNormalData>& record) { Add(record, false); }
void NetData::AddAcceptedQuestInfoData(const protocol::Shared<QuestNormalData>& record) { Add(record, true); }
RecordList<QuestNormalData> NetData::GetQuestNormalInfos(eQuestType type) {
    const auto* quests = model->Find(type);
    return quests ? quests->All() : RecordList<QuestNormalData>();
}
void NetData::ClearQuestNormalInfos() { model->Clear(); }
void NetData::AllQuestNetRecordUpdate() {
    for (const auto& [type, quests] : *model)
        for (const auto& quest : quests.All()) Tell(ports::SetMyNetRecordDataInfo, quest, false);
    Tell(ports::AllNetQuestRecordUpdateEvent);
}
