/*
 * Picks the quests that the player sees as his next steps. Each list walks over the first quests
 * of lines, moves from there to the quest where the line stands, gives it a number for its urgency
 * and sorts by that. The main line needs no sorting, as only one quest is shown. Nothing is stored
 * here: the results point into the tables and follow the records at the time of the call.
 */
#include "rules/quest/TrackedQuests.h"

#include <algorithm>

#include "client/model/character/CharInfo.h"
#include "gamedata/lookups/Quest.h"
#include "gamedata/table/Table.h"
#include "rules/quest/QuestPeople.h"
#include "rules/quest/QuestRecords.h"

using namespace GameCoreGroupLowData;

namespace {

using Entry = std::pair<uint32_t, const Quest_InfoTable*>;  // how pressing it is

// Null when the line is over.
const Quest_InfoTable* StandingQuest(const Quest_InfoTable& first) {
    const Record_NetQuestData* line = UIQuestHelper::GetMyNetRecordDataInfo(first.QuestType, first.Group);
    // A line without a record has not been begun, so it stands at its first quest.
    if (!line || !line->CurrentQuestInfo) return &first;
    return line->isClear ? line->NextQuestInfo : line->CurrentQuestInfo;
}

// The states lie 100'000 apart, so that no level can lift a locked quest above one that can be
// accepted. Among locked ones the lower level wins: OpenLv 20 gives 980, OpenLv 35 gives 965. This
// counts on levels of at most 1000.
uint32_t PriorityOf(const Quest_InfoTable& quest) {
    switch (UIQuestHelper::GetQuestState(quest.TID)) {
        case eQuestState::RewardReady:
            return 300'000;
        case eQuestState::Running:
            return 200'000;
        case eQuestState::Acceptable:
            return 100'000;
        case eQuestState::Locked:
            return 1000u - quest.OpenLv;
        case eQuestState::Done:
            break;
    }
    return 0;
}

std::vector<const Quest_InfoTable*> Sorted(std::vector<Entry> entries) {
    std::ranges::sort(entries, [](const Entry& a, const Entry& b) {
        // Equal urgency falls back to the TID; the sort is not stable, and the list would
        // otherwise have no fixed order.
        return a.first != b.first ? a.first > b.first : a.second->TID < b.second->TID;
    });
    std::vector<const Quest_InfoTable*> quests;
    for (const Entry& entry : entries) quests.push_back(entry.second);
    return quests;
}

}  // namespace

namespace UIQuestHelper {

const Quest_InfoTable* GetTrackedMainQuest() {
    const auto lines = GetMyNetRecordDataInfos(uint8_t(eQuestType::Main));
    const Quest_InfoTable* at = lines.empty() ? nullptr : lines.front()->CurrentQuestInfo;
    const Quest_InfoTable* standing = at ? StandingQuest(*at) : nullptr;
    // A finished line has no standing quest, so its last one stays.
    return standing ? standing : at;
}

std::vector<const Quest_InfoTable*> GetTrackedQuests(uint32_t tutorialGroup) {
    const uint32_t level = NetData::GetPlayerLevel();
    std::vector<Entry> entries;
    bool hasClassChange = false;
    for (const Quest_InfoTable* first : gamedata::All<Quest_InfoTable>()) {
        const bool isClassChange = first->QuestType == uint8_t(eQuestType::ClassChange);
        if (first->QuestType != uint8_t(eQuestType::Sub) && !isClassChange) continue;
        // Only the head of a line passes, which lists every line once.
        if (first->Order != 1 || first->Hide == 1 || !IsForMyClass(first->ClassType)) continue;
        const Quest_InfoTable* quest = StandingQuest(*first);
        // A side quest waits for its level. A change of class waits only at its first step; once
        // begun, it stays listed even when the next step needs a higher level.
        if (!quest || (quest->OpenLv > level && (!isClassChange || quest->Order == 1))) continue;
        // The flag is set by the check itself, so this must come after all other filters: a line
        // that is dropped above must not use up the one place.
        if (isClassChange && std::exchange(hasClassChange, true)) continue;
        const bool isTaught = tutorialGroup && quest->LinkTutorial == tutorialGroup;
        entries.emplace_back(isClassChange ? 400'000 : isTaught ? 390'000 : PriorityOf(*quest), quest);
    }
    return Sorted(std::move(entries));
}

std::vector<const Quest_InfoTable*> GetTrackedHunts() {
    std::vector<Entry> entries;
    for (const Record_RepeatQuestInfo& hunt : GetRepeatQuestRecord()) {
        const Quest_InfoTable* first = GetQuestInfo(hunt.FirstQuestTid);
        if (!first || first->Order != 1) continue;
        const Quest_InfoTable* quest = hunt.isAcceptQuest ? first : StandingQuest(*first);
        // StandingQuest gives null only for a cleared record with a current quest and no next one,
        // so both the record and its quest exist here.
        if (!quest) quest = GetMyNetRecordDataInfo(first->QuestType, first->Group)->CurrentQuestInfo;
        entries.emplace_back(hunt.isAcceptQuest ? 100'000 : PriorityOf(*quest), quest);
    }
    return Sorted(std::move(entries));
}

}  // namespace UIQuestHelper
