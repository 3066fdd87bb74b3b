/*
 * Keeps one record per line of quests, grouped by quest type, and passes each accepted change to a
 * port. Both ways of adding go through Add, which drops records without a table row and those that
 * IsOld finds outdated. The flag decides how age is judged and whether the line's first day is
 * carried over.
 */
#include "client/model/contents/Quests.h"

#include "client/time/ServerTime.h"
#include "gamedata/lookups/Quest.h"
#include "gamedata/rows/Quest_InfoTable.h"

using NetData::QuestNormalData;

static ModelPart<platform::OrderedMap<eQuestType, Records<&QuestNormalData::quest_group>>> model;

// An answer may come after newer news: of what was done since the quest was accepted, or of the quest after it.
static bool IsOld(const QuestNormalData& told, const Quest_InfoTable& row, const QuestNormalData& held,
                  bool isAccepted) {
    // Only news of the same acceptance can be outdated here; another quest_reg_dt means the quest
    // was accepted anew.
    if (isAccepted)
        return held.quest_tid == told.quest_tid && held.quest_reg_dt == told.quest_reg_dt &&
               held.last_upd_dt > told.last_upd_dt;
    // If the line holds Order 5, a completed quest of Order 3 is late news. Without a completion
    // time, which reads as 1970, it is let in.
    const Quest_InfoTable* at = GameCoreGroupLowData::GetQuestInfo(held.quest_tid);
    return at && at->Order > row.Order && ServerTime::ToDatatime(told.quest_complete_dt).Year() != 1970;
}

static void Add(const protocol::Shared<QuestNormalData>& record, bool isAccepted) {
    const Quest_InfoTable* row = record ? GameCoreGroupLowData::GetQuestInfo(record->quest_tid) : nullptr;
    if (!row) return;
    auto& quests = (*model)[eQuestType(row->QuestType)];
    const QuestNormalData* held = quests.Find(record->quest_group);
    if (held && IsOld(*record, *row, *held, isAccepted)) return;
    // The line keeps the day on which it began.
    if (held && !isAccepted) record->quest_reg_dt = held->quest_reg_dt;
    // The flag is true for a single change; AllQuestNetRecordUpdate passes false for each quest
    // and ends with one common event.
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
