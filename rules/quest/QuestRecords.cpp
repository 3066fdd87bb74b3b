/*
 * Holds one record for each quest line, built from what the server tells, and answers questions
 * about quest state from it. SetMyNetRecordDataInfo is the way in: it rebuilds the line's record,
 * passes the current objective on to the monster list and to QuestPeople, and then tells the
 * listeners. Between two such records FollowCharacter adjusts only objectives of level and combat
 * power. The functions of UIQuestHelper read the result, and the bindings at the end offer part of
 * them through ports.
 */
#include "rules/quest/QuestRecords.h"

#include <algorithm>

#include "client/model/character/CharInfo.h"
#include "client/model/contents/Quests.h"
#include "client/reddot/BadgeEvents.h"
#include "client/requests/Ports.h"
#include "client/time/QuestReset.h"
#include "client/time/ServerTime.h"
#include "client/time/TimeEventAlarm.h"
#include "core/Immortal.h"
#include "gamedata/lookups/Character.h"
#include "gamedata/lookups/Config.h"
#include "gamedata/lookups/PlayerPorts.h"
#include "gamedata/lookups/Quest.h"
#include "gamedata/rows/CharacterTable.h"
#include "rules/quest/QuestEvents.h"
#include "rules/quest/QuestMonsters.h"
#include "rules/quest/QuestPeople.h"

using namespace GameCoreGroupLowData;
using platform::DateTime;
using ObjectiveType = projectvosk_enum::eQuestObjectiveType;
using enum ObjectiveType;

namespace {

using Line = std::pair<uint8_t, uint32_t>;  // quest type, group
// The server's record has three progress fields, so further objective rows of a quest are left
// out.
constexpr size_t kMostObjectives = 3;

struct State {
    platform::OrderedMap<Line, Record_NetQuestData> records;
    uint32_t followed = 0;
};
ModelPart<State> model;
ModelPart<Record_QuestMonsterInfo> monsters;

Line LineOf(const Quest_InfoTable& quest) { return {quest.QuestType, quest.Group}; }
// Lines of other types never reach the monster list, even if their objective is a kill.
bool IsHunt(uint8_t questType) { return (questType >= 1 && questType <= 3) || UIQuestHelper::IsSummonQuest(questType); }

// From when on the line's day, week or month counts.
int64_t CountsFrom(const Quest_InfoTable& quest, const NetData::QuestNormalData& told) {
    // AcceptType 0 counts from the last progress, 1 and 2 from the registration. Any other gives
    // 0, which GetRepeatQuestRecord reads as not done.
    return quest.AcceptType == 0 ? told.progress_upd_dt : quest.AcceptType <= 2 ? told.quest_reg_dt : 0;
}
// Types outside Day to Month don't expire. The others are past once the reset time worked out from
// since is reached, that very moment included.
bool IsPast(uint8_t resetType, int64_t since) {
    const auto period = eResetTimeType(resetType);
    if (period < eResetTimeType::Day || period > eResetTimeType::Month) return false;
    return TimeEventAlarm::instance()->GetResetDay(period, ServerTime::ToDatatime(since)) <= ServerTime::Now();
}

// What only the client counts between two records of the server.
uint64_t OwnValue(uint32_t objectiveType) {
    // Any type but Level yields combat power, so callers must pass one of these two. A negative
    // power becomes 0, as it would turn into a huge number when made unsigned.
    return objectiveType == uint32_t(QuestObjectiveType_Level)
               ? NetData::GetPlayerLevel()
               : uint64_t(std::max<int64_t>(0, NetData::m_totalCombatPower));
}

// CurrentQuestInfo must be set and isResetQuest decided before this is called.
void Fill(Record_NetQuestData& record, const NetData::QuestNormalData& told) {
    const uint32_t progress[kMostObjectives] = {told.quest_progress_1, told.quest_progress_2, told.quest_progress_3};
    record.Objectives.clear();
    for (const Quest_ObjectiveTable* row : GetQuestObjectiveInfosByGroup(record.CurrentQuestInfo->Objective)) {
        if (record.Objectives.size() == kMostObjectives) break;
        // The count of objectives so far picks the field: the second row finds size 1 and takes
        // quest_progress_2. After a reset the told progress belongs to the old round, so it starts
        // at 0.
        uint32_t value = record.isResetQuest ? 0 : progress[record.Objectives.size()];
        // The client's own level replaces the server's number, capped at the goal: level 45
        // against a goal of 30 gives 30, which is complete.
        if (row->ObjectiveType == uint32_t(QuestObjectiveType_Level))
            value = uint32_t(std::min<uint64_t>(row->CompleteValue, OwnValue(row->ObjectiveType)));
        record.Objectives.push_back({value, value >= row->CompleteValue, row});
    }
}

void TellChange(const Record_NetQuestData& record) {
    const Quest_InfoTable& quest = *record.CurrentQuestInfo;
    if (UIQuestHelper::IsSummonQuest(quest.QuestType)) ports::CacheRepeatQuestNpcs();  // it isn't offered any more
    // The wheel is announced only when the last quest of the line has its reward ready, not at
    // each step before it.
    if (UIQuestHelper::EndsWithWheel(quest) && record.isRewardPossible() && UIQuestHelper::isLastQuest(&quest))
        Tell(events::QuestRoulettePossibleEventUpdate, eQuestType(quest.QuestType));
    Tell(events::QuestNetRecordUpdate, eQuestType(quest.QuestType));
    Tell(events::QuestUpdateByRedDot, eRedDotContentsUpdateType::Update, quest.QuestType, quest.Group);
    Tell(events::ClassChange, eRedDotContentsUpdateType::Update, 0);  // a change of class may wait for it
}

void SetMyNetRecordDataInfo(const protocol::Shared<NetData::QuestNormalData>& told, bool tell) {
    // A null record, or one whose quest the tables don't know, changes nothing.
    const Quest_InfoTable* quest = told ? GetQuestInfo(told->quest_tid) : nullptr;
    if (!quest) return;
    const Line line = LineOf(*quest);
    // A line for another class group is taken out of all three stores, so that no monster or
    // person still refers to it.
    if (!UIQuestHelper::IsForMyClassGroup(quest->ClassType)) {
        model->records.Remove(line);
        monsters->Remove(*quest);
        QuestPeople::Forget(*quest);
        return;
    }
    Record_NetQuestData* held = &model->records[line];
    // Read before the record is wiped, to see whether the count changed. A new line starts from 0,
    // so a first count of 3 marks it dirty and a first count of 0 doesn't.
    const uint32_t counted = held->CompleteCount;
    *held = {};
    held->LastQuestCheckDT = quest->ResetType ? CountsFrom(*quest, *told) : 0;
    // This must come before the count, the current quest, isClear and the progress, which all
    // depend on it: after a reset the told values belong to the round that is over.
    held->isResetQuest = IsPast(quest->ResetType, held->LastQuestCheckDT);
    held->CompleteCount = held->isResetQuest ? 0 : uint32_t(told->complete_cnt);
    held->isCompleteCountDirty = held->CompleteCount != counted;
    // The first quest may be missing after a reset; the record then stays without objectives and
    // no listener is told.
    held->CurrentQuestInfo = held->isResetQuest ? GetFirstQuestInfo(quest->TID) : quest;
    if (held->CurrentQuestInfo) {
        // A completion time in 1970 means that the quest wasn't completed.
        held->isClear = !held->isResetQuest && ServerTime::ToDatatime(told->quest_complete_dt).Year() != 1970;
        held->NextQuestInfo = GetNextQuestInfo(held->CurrentQuestTid());
        Fill(*held, *told);
    }
    // When every objective is complete there is no current one, and the null makes AddInfo take
    // the line off the hunts while its reward waits.
    if (IsHunt(quest->QuestType)) monsters->AddInfo(*quest, held->GetCurrentLowObjective());
    QuestPeople::Set(*quest, *held);
    // Without tell the stores change silently; AllNetQuestRecordUpdateEvent can then announce all
    // lines at once.
    if (tell && held->CurrentQuestInfo) TellChange(*held);
}

// The character grew: objectives that ask for it follow at once.
void FollowCharacter(ObjectiveType type) {
    std::vector<uint8_t> changed;
    for (auto& [line, record] : model->records) {
        bool isOther = false;
        for (auto& objective : record.Objectives) {
            if (objective.LowObjective->ObjectiveType != uint32_t(type)) continue;
            const uint32_t most = objective.LowObjective->CompleteValue;
            const auto value = uint32_t(std::min<uint64_t>(most, OwnValue(uint32_t(type))));
            // Compares capped values, so growth beyond the goal is no change: with a goal of 30,
            // going from 29 to 30 counts, and from 30 to 31 doesn't.
            isOther |= std::exchange(objective.CurrentValue, value) != value;
            // Completion sticks: if combat power falls again, the shown value drops but the
            // objective stays complete until the server's next record.
            objective.isComplete |= value >= most;
        }
        if (!isOther) continue;
        // Each type is noted once, so ten changed lines of one type lead to a single
        // QuestNetRecordUpdate after the loop.
        if (std::ranges::find(changed, line.first) == changed.end()) changed.push_back(line.first);
        if (record.isRewardPossible())
            Tell(events::QuestUpdateByRedDot, eRedDotContentsUpdateType::Update, line.first, line.second);
    }
    for (uint8_t questType : changed) Tell(events::QuestNetRecordUpdate, eQuestType(questType));
}

class QuestWatch : public Immortal<QuestWatch> {
    void Listen() override {
        EventListner::RegisterListner(events::OnNotiLevelUp, {this, [] {
                                                                  FollowCharacter(QuestObjectiveType_Level);
                                                                  QuestPeople::OfferNewLevels();
                                                                  // Repeated quests have level sections, so a new
                                                                  // level can open or close some of them.
                                                                  ports::CacheRepeatQuestNpcs();
                                                              }});
        EventListner::RegisterListner(events::NotiCombatPower,
                                      {this, [] { FollowCharacter(QuestObjectiveType_CharacterCombatPower); }});
    }
};

}  // namespace

const Record_NetQuestData::ObjectiveInfo* Record_NetQuestData::CurrentObjective() const {
    // Objectives count in table order, whatever progress later ones have. An empty list gives null
    // too, so a quest without objectives counts as all complete.
    const auto found = std::ranges::find(Objectives, false, &ObjectiveInfo::isComplete);
    return found != Objectives.end() ? &*found : nullptr;
}
const Quest_ObjectiveTable* Record_NetQuestData::GetCurrentLowObjective() const {
    const ObjectiveInfo* current = CurrentObjective();
    return current ? current->LowObjective : nullptr;
}
uint32_t Record_NetQuestData::GetCurrentTeleportTid() const {
    const Quest_ObjectiveTable* row = GetCurrentLowObjective();
    return row ? row->Teleport : 0;
}
uint32_t Record_NetQuestData::GetCurrentTalkQuestNpcTid() const {
    const Quest_ObjectiveTable* row = GetCurrentLowObjective();
    // Only a talk step names a person here; a teleport step gives 0, although QuestPeople::Set
    // lists its person.
    return row && row->ObjectiveType == uint32_t(QuestObjectiveType_NpcTalk) ? row->Value1.Get(0) : 0;
}

namespace UIQuestHelper {

// Places the quest by its order against the line's current one. With the line at order 3, order 2
// is Done, order 4 is Acceptable if 3 is clear and the level suffices, and order 5 is Locked.
eQuestState GetQuestState(uint32_t questTid) {
    const Quest_InfoTable* quest = GetQuestInfo(questTid);
    if (!quest || !IsForMyClass(quest->ClassType)) return eQuestState::Locked;
    const eQuestState notYet =
        NetData::GetPlayerLevel() >= quest->OpenLv ? eQuestState::Acceptable : eQuestState::Locked;
    const Record_NetQuestData* line = GetRecordOfQuest(questTid);
    // A line without a record hasn't begun, so only its first quest can be taken.
    if (!line || !line->CurrentQuestInfo) return quest->Order == 1 ? notYet : eQuestState::Locked;
    const uint32_t at = line->CurrentQuestInfo->Order;
    if (quest->Order < at) return eQuestState::Done;
    if (quest->Order > at) return quest->Order == at + 1 && line->isClear ? notYet : eQuestState::Locked;
    // After a reset the player takes the quest anew, unless it begins by itself.
    if (line->isResetQuest && quest->AcceptType) return notYet;
    return line->isClear              ? eQuestState::Done
           : line->isRewardPossible() ? eQuestState::RewardReady
                                      : eQuestState::Running;
}

bool isComplete(uint32_t questTid) {
    const Quest_InfoTable* quest = GetQuestInfo(questTid);
    const Record_NetQuestData* line = GetRecordOfQuest(questTid);
    if (!line || !line->CurrentQuestInfo) return false;
    // A found record implies that the quest exists, so quest needs no null check of its own.
    return questTid == line->CurrentQuestTid() ? line->isClear : quest->Order < line->CurrentQuestInfo->Order;
}
bool IsAccept(uint32_t questTid) {
    const Quest_InfoTable* quest = GetQuestInfo(questTid);
    const Record_NetQuestData* line = GetRecordOfQuest(questTid);
    return line && line->CurrentQuestInfo && quest->Order <= line->CurrentQuestInfo->Order;
}

const Record_NetQuestData* GetMyNetRecordDataInfo(gamedata::Number questType, uint32_t group) {
    return model->records.Find({uint8_t(questType), group});
}
const Record_NetQuestData* GetRecordOfQuest(uint32_t questTid) {
    const Quest_InfoTable* quest = GetQuestInfo(questTid);
    return quest ? model->records.Find(LineOf(*quest)) : nullptr;
}
std::vector<const Record_NetQuestData*> GetMyNetRecordDataInfos(gamedata::Number questType) {
    std::vector<const Record_NetQuestData*> lines;
    for (const auto& [line, record] : model->records)
        if (line.first == questType) lines.push_back(&record);
    return lines;
}

bool IsSummonQuest(uint32_t questType) { return questType >= 51 && questType <= 53; }
bool isFirstQuest(const Quest_InfoTable* quest) { return quest && quest == GetFirstQuestInfo(quest->TID); }
bool isLastQuest(const Quest_InfoTable* quest) { return quest && !GetNextQuestInfo(quest->TID); }
bool EndsWithWheel(const Quest_InfoTable& quest) {
    const auto type = eQuestType(quest.QuestType);
    return type == eQuestType::PolymorphSummonQuest || type == eQuestType::PetSummonQuest;
}
bool isContainsQuestGroup(uint32_t questTid, uint32_t otherTid) {
    const Quest_InfoTable *quest = GetQuestInfo(questTid), *other = GetQuestInfo(otherTid);
    return quest && other && LineOf(*quest) == LineOf(*other);
}
uint32_t GetMissionPassCurrentQuestTid(uint32_t firstQuestTid) {
    if (!GetQuestInfo(firstQuestTid)) return 0;
    const Record_NetQuestData* line = GetRecordOfQuest(firstQuestTid);
    if (!line) return firstQuestTid;
    // The pass moves on only when the current quest is clear and has a successor; a cleared last
    // quest remains the answer.
    return line->isClear && line->NextQuestInfo ? line->NextQuestInfo->TID : line->CurrentQuestTid();
}

std::vector<const Quest_InfoTable*> GetQuestUIQuestList(gamedata::Number questType) {
    std::vector<const Quest_InfoTable*> quests;
    for (uint32_t tid : GetQuestTidListByQuestUI(questType))
        if (const Quest_InfoTable* quest = GetQuestInfo(tid); quest && IsForMyClass(quest->ClassType))
            quests.push_back(quest);
    return quests;
}
bool isContainsQuestUIGroup(uint32_t group) {
    const auto groups = GetQuestUIGroupDic();
    // Group 0 is never contained, even if the list holds a 0.
    return group && std::ranges::find(groups, group) != groups.end();
}

bool IsCertificationPassQuestClear(uint32_t questTid) {
    return questTid && questTid == ConfigNumber(config::CertificationQuest);
}
uint32_t GetClassUpPossibleLevel() { return GetQuestLevelClassUpValue(); }
const Quest_InfoTable* GetLowClassUpClearQuestInfo() { return GetQuestInfo(ConfigNumber(config::ClassUpQuest)); }
bool isContainsClassUpClearQuestTid(uint32_t questTid) {
    const Quest_InfoTable* quest = GetLowClassUpClearQuestInfo();
    return quest && quest->TID == questTid;
}
bool isConfigClassUpQuestClear() {
    const Quest_InfoTable* quest = GetLowClassUpClearQuestInfo();
    return quest && isComplete(quest->TID);
}

// Both are bit sets: class 4 is in the set 6, as 6 & 4 is 4, but not in the set 3, where the
// result is 0.
bool IsForMyClass(uint32_t classTypes) { return classTypes & NetData::GetMyClassType(); }
bool IsForMyClassGroup(uint32_t classTypes) {
    const CharacterTable* mine = GetCharacterByClassType(NetData::GetMyClassType());
    if (!mine) return false;
    const auto group = GetCharacterByClassGroup(mine->ClassGroup);
    // One class of the group inside the set is enough, so a line for a sibling class keeps its
    // record although IsForMyClass rejects it.
    return std::ranges::any_of(group, [=](const CharacterTable* row) { return row->ClassType & classTypes; });
}

const Record_QuestMonsterInfo& GetQuestMonsterRecord() { return *monsters; }

uint32_t GetCurrentSelectQuestTid() { return model->followed; }
void OnSetCurrentQuestEffect(uint32_t questTid) {
    // Choosing the quest already followed tells nothing.
    if (std::exchange(model->followed, questTid) != questTid) Tell(events::OnRefreshCurrentQuestEffect);
}

}  // namespace UIQuestHelper

// ---- what the player's state and others below ask for

static const platform::Bind binds[] = {
    {ports::IsQuestComplete, UIQuestHelper::isComplete},
    {ports::IsQuestAccepted, UIQuestHelper::IsAccept},
    {ports::BarsItsStage,
     [](uint32_t questTid) { return GetQuestInfo(questTid) && !UIQuestHelper::isComplete(questTid); }},
    {ports::SetMyNetRecordDataInfo, SetMyNetRecordDataInfo},
    {ports::OnSetCurrentQuestEffect, UIQuestHelper::OnSetCurrentQuestEffect},
    {ports::ClearQuestEffect, [] { UIQuestHelper::OnSetCurrentQuestEffect(0); }},
    {ports::ClearQuestRecords,
     [] {
         // The three stores are emptied together, since monsters and talks derive from the
         // records. The followed quest stays; ClearQuestEffect resets that one.
         QuestWatch::instance();
         model->records.Clear();
         monsters->Clear();
         QuestPeople::Clear();
     }},
    {ports::AllNetQuestRecordUpdateEvent,
     [] {
         // Gathers the types first, so that each is told once however many lines it has;
         // ClassChange follows even when there are no records.
         std::vector<uint8_t> told;
         for (const auto& [line, record] : model->records)
             if (std::ranges::find(told, line.first) == told.end()) told.push_back(line.first);
         for (uint8_t questType : told) Tell(events::QuestNetRecordUpdate, eQuestType(questType));
         Tell(events::ClassChange, eRedDotContentsUpdateType::Update, 0);
     }},
};
