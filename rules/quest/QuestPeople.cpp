/*
 * Answers what a person has to say about quests, and queues the quests that a new level offers.
 * One list holds both running talk steps and offers of lines not begun: Set puts steps at the
 * front, CacheQuestGivers appends offers, and the lookup takes the first fit, so a step wins over
 * an offer. Repeated quests have a list of their own, rebuilt whole by CacheRepeated, which Clear
 * leaves alone.
 */
#include "rules/quest/QuestPeople.h"

#include <algorithm>
#include <deque>

#include "client/model/Login.h"
#include "client/model/character/CharInfo.h"
#include "client/time/QuestReset.h"
#include "client/time/ServerTime.h"
#include "client/time/TimeEventAlarm.h"
#include "gamedata/lookups/Quest.h"
#include "gamedata/rows/Npc_InfoTable.h"
#include "gamedata/rows/Quest_IssueTable.h"
#include "gamedata/table/Table.h"
#include "rules/quest/QuestRecords.h"

using namespace GameCoreGroupLowData;
using enum projectvosk_enum::eQuestObjectiveType;

namespace {

constexpr uint32_t kQuestGiver = 15;  // an NpcType

struct State {
    std::vector<Record_QuestTalkNPCInfo> talks;
    std::vector<std::pair<uint32_t, uint32_t>> repeated;  // person, quest
    std::deque<const Quest_InfoTable*> offered;
    uint32_t lastLevel = 0;
};
ModelPart<State> model;

// value1 and value2 stay 0 here, which marks an offer; Set fills them in for a running step.
Record_QuestTalkNPCInfo Talk(uint32_t npcTid, const Quest_InfoTable& quest) {
    return {.NpcTid = npcTid,
            .QuestTid = quest.TID,
            .QuestGroup = quest.Group,
            .ClassType = quest.ClassType,
            .QuestType = quest.QuestType,
            .OpenLevel = quest.OpenLv};
}

// Those with whom a line begins that the character hasn't begun.
void CacheQuestGivers() {
    for (const Npc_InfoTable* npc : gamedata::Group<&Npc_InfoTable::NpcType>(kQuestGiver))
        for (uint32_t tid : npc->NpcFunctionValue) {
            const Quest_InfoTable* quest = GetQuestInfo(tid);
            // Only the first quest of a line can be offered, and only while the line has no
            // record, so the records must be in place before this runs.
            if (!quest || quest->Order != 1 || UIQuestHelper::GetRecordOfQuest(tid)) continue;
            model->talks.push_back(Talk(npc->TID, *quest));
        }
}

void CacheRepeated() {
    model->repeated.clear();
    for (const auto& repeated : UIQuestHelper::GetRepeatQuestRecord()) {
        // A line already done in this round gets no quest here and so no entry; nor does one whose
        // first objective isn't a talk.
        const Quest_InfoTable* quest = repeated.isAcceptQuest ? GetQuestInfo(repeated.FirstQuestTid) : nullptr;
        const auto* step =
            quest && quest->Order == 1 ? GetQuestObjectiveInfosByGroup(quest->Objective).First() : nullptr;
        if (step && step->ObjectiveType == uint32_t(QuestObjectiveType_NpcTalk) && step->Value1.Get(0))
            model->repeated.emplace_back(step->Value1.Get(0), quest->TID);
    }
}

const platform::Bind binds[] = {{ports::CacheQuestNpcs, CacheQuestGivers},
                                {ports::CacheRepeatQuestNpcs, CacheRepeated}};
// The level at login counts as handled, so only levels gained afterwards queue offers.
LoginHook level{LoginHook::After, [](auto&) { model->lastLevel = NetData::GetCharInfoCurrentLevel(); }};

}  // namespace

void QuestPeople::Set(const Quest_InfoTable& quest, const Record_NetQuestData& line) {
    // Drops the line's former step, or the offer with which it began, so that no stale entry stays
    // when the new step isn't a talk.
    Forget(quest);
    const Quest_ObjectiveTable* step = line.GetCurrentLowObjective();
    if (!step || (step->ObjectiveType != uint32_t(QuestObjectiveType_NpcTalk) &&
                  step->ObjectiveType != uint32_t(QuestObjectiveType_NpcTeleport)))
        return;
    // A step exists only where the record has a current quest, so CurrentQuestInfo isn't null
    // here. After a reset it may differ from the quest passed in.
    auto talk = Talk(step->Value1.Get(0), *line.CurrentQuestInfo);
    talk.value1 = talk.NpcTid;
    talk.value2 = step->Value2.Get(0);
    model->talks.insert(model->talks.begin(), talk);  // before what they offer, which may never be taken
}
void QuestPeople::Forget(const Quest_InfoTable& quest) {
    std::erase_if(model->talks, [&](const auto& talk) {
        return talk.QuestGroup == quest.Group && talk.QuestType == quest.QuestType;
    });
}
void QuestPeople::Clear() {
    model->talks.clear();
    model->offered.clear();
}
void QuestPeople::OfferNewLevels() {
    const uint32_t now = NetData::GetCharInfoCurrentLevel();
    // Goes through each level passed, so a jump from 10 to 12 queues the quests of 11 and 12. If
    // the level is below the mark, nothing is queued and the mark stays.
    for (uint32_t level = model->lastLevel + 1; level <= now; ++level)
        for (const Quest_InfoTable* quest : GetLevelAutoAcceptQuestList(level))
            if (UIQuestHelper::IsForMyClass(quest->ClassType)) model->offered.push_back(quest);
    model->lastLevel = std::max(model->lastLevel, now);
}

namespace UIQuestHelper {

// An offer must fit the character's own class, while a running step, known by its value1, passes
// without that check. The pointer leads into the list and may dangle after the next Set or Forget.
const Record_QuestTalkNPCInfo* GetCurrentQuestNpcInfo(uint32_t npcTid) {
    const uint32_t level = NetData::GetPlayerLevel();
    const auto found = std::ranges::find_if(model->talks, [=](const auto& talk) {
        return talk.NpcTid == npcTid && talk.OpenLevel <= level && (talk.value1 || IsForMyClass(talk.ClassType));
    });
    return found != model->talks.end() ? &*found : nullptr;
}
uint32_t GetCurrentQuestTalkNpcInfo(uint32_t questTid) {
    const Record_NetQuestData* line = GetRecordOfQuest(questTid);
    return line ? line->GetCurrentTalkQuestNpcTid() : 0;
}
std::string_view GetNpcTalkIconName(gamedata::Number questType) {
    switch (eQuestType(uint8_t(questType))) {
        case eQuestType::Main:
            return "icon_npc_quest_main";
        case eQuestType::ClassChange:
            return "icon_npc_quest_changeclass";
        default:
            return "icon_npc_quest_sub";
    }
}

std::vector<Record_RepeatQuestInfo> GetRepeatQuestRecord() {
    std::vector<Record_RepeatQuestInfo> quests;
    const uint32_t level = NetData::GetPlayerLevel();
    for (uint32_t type : {51, 52, 53})
        for (const Quest_IssueTable* issue : GetQuestIssueListInNowByQuestType(type)) {
            const Quest_InfoTable* first = GetQuestListByGroup(issue->QuestGroup).First();
            if (!first) continue;
            const Record_NetQuestData* line = GetMyNetRecordDataInfo(type, issue->QuestGroup);
            // The check time is 0 for a line that has no reset, so such a line doesn't count as
            // done here.
            const bool isDone =
                line && line->LastQuestCheckDT && ServerTime::IsTodayByResetTime(line->LastQuestCheckDT);
            const auto& levels = issue->LevelSection;
            // A done line is listed at any level; others need a section of two numbers, both ends
            // included: with 10 and 20, level 20 passes and 21 doesn't.
            if (!isDone && (levels.size() != 2 || level < levels[0] || level > levels[1])) continue;
            quests.push_back({first->TID, issue->TID, !isDone});
        }
    return quests;
}
uint32_t GetRepeatQuestNPCQuestTid(uint32_t npcTid) {
    const auto found = std::ranges::find(model->repeated, npcTid, &std::pair<uint32_t, uint32_t>::first);
    return found != model->repeated.end() ? found->second : 0;
}

bool CurrentQuestAutoAttackPossible(uint32_t questTid) {
    const Record_NetQuestData* line = GetRecordOfQuest(questTid);
    const Quest_ObjectiveTable* step = line ? line->GetCurrentLowObjective() : nullptr;
    constexpr projectvosk_enum::eQuestObjectiveType kHunts[] = {
        QuestObjectiveType_MonsterKill, QuestObjectiveType_MonsterKillGrade, QuestObjectiveType_MonsterKillStage,
        QuestObjectiveType_QuestItemGet, QuestObjectiveType_QuestItemGetGrade};
    return step && std::ranges::any_of(kHunts, [=](auto type) { return uint32_t(type) == step->ObjectiveType; });
}

const Quest_InfoTable* GetOfferedQuest() { return model->offered.empty() ? nullptr : model->offered.front(); }
void DropOfferedQuest() {
    if (!model->offered.empty()) model->offered.pop_front();
}

}  // namespace UIQuestHelper
