/*
 * Builds two sorted lists from the quest tables and the player's records: episodes with their
 * quests and totals, and the steps reached in achievements. Several quests can lead to the same
 * step of a line, so repeats are dropped before they are listed or counted. States are asked for
 * again while sorting, which puts finished entries last. The lists refer to table rows and don't
 * own them.
 */
#include "rules/quest/Episodes.h"

#include <algorithm>
#include <tuple>

#include "client/model/character/CharInfo.h"
#include "gamedata/lookups/Quest.h"
#include "gamedata/rows/Quest_UITable.h"
#include "gamedata/table/Table.h"
#include "rules/quest/QuestRecords.h"

using namespace GameCoreGroupLowData;
using UIQuestHelper::GetQuestState;

namespace {

// Finds the step at which a line stands. A line not yet begun is represented by its first quest,
// and its others give null. A cleared step gives way to the next one, or stays if it was the last.
const Quest_InfoTable* StepOfLine(const Quest_InfoTable& quest) {
    const Record_NetQuestData* line = UIQuestHelper::GetRecordOfQuest(quest.TID);
    if (!line || !line->CurrentQuestInfo) return quest.Order == 1 ? &quest : nullptr;
    return line->isClear && line->NextQuestInfo ? line->NextQuestInfo : line->CurrentQuestInfo;
}

}  // namespace

namespace UIQuestHelper {

std::vector<Record_QuestEpisode> GetEpisodes(gamedata::Number questType) {
    std::vector<Record_QuestEpisode> episodes;
    for (const Quest_UITable* row : gamedata::All<Quest_UITable>()) {
        if (row->TabType != questType || !IsForMyClass(row->ClassType)) continue;
        Record_QuestEpisode& episode = episodes.emplace_back();
        episode.row = row;
        for (const uint32_t tid : row->Quest) {
            const Quest_InfoTable* quest = GetQuestInfo(tid);
            if (!quest || !IsForMyClass(quest->ClassType)) continue;
            // One quest within the player's level clears this for the whole episode. It is asked
            // of the quest named in the table, before StepOfLine may replace or drop it.
            episode.isAllQuestLevelLimit &= NetData::GetPlayerLevel() < quest->OpenLv;
            if (questType == uint8_t(eQuestType::Sub)) quest = StepOfLine(*quest);
            if (!quest) continue;
            // If an episode names three quests of one line, all may lead to the same step; without
            // this it would be counted three times.
            const bool isListed = std::ranges::find(episode.quests, quest) != episode.quests.end();
            // Judged on the step, not on the quest named in the table. Only side quests are left
            // out for it, other types stay listed.
            const bool isTooEarly = quest->Order == 1 && NetData::GetPlayerLevel() < quest->OpenLv;
            if (isListed || (isTooEarly && questType == uint8_t(eQuestType::Sub))) continue;
            episode.quests.push_back(quest);
            const eQuestState state = GetQuestState(quest->TID);
            episode.ClearCount += state == eQuestState::Done;
            episode.hasReward |= state == eQuestState::RewardReady;
            // A quest whose reward is waiting still counts as being played.
            episode.isCurrentEpisodePlaying |= state == eQuestState::Running || state == eQuestState::RewardReady;
        }
        std::ranges::sort(episode.quests, {}, [](const Quest_InfoTable* quest) {
            // False sorts before true, so finished quests go to the end; Order and then TID settle
            // the rest.
            return std::tuple(GetQuestState(quest->TID) == eQuestState::Done, quest->Order, quest->TID);
        });
    }
    std::ranges::sort(episodes, {}, [](const Record_QuestEpisode& episode) {
        return std::pair(episode.isAllClear(), episode.row->TID);
    });
    return episodes;
}

std::vector<const Quest_InfoTable*> GetAchievements() {
    std::vector<const Quest_InfoTable*> steps;
    for (const Quest_InfoTable* quest : GetQuestUIQuestList(uint8_t(eQuestType::Achivement))) {
        const Record_NetQuestData* line = GetRecordOfQuest(quest->TID);
        const bool isTooEarly = quest->Order == 1 && NetData::GetPlayerLevel() < quest->OpenLv;
        // Unlike in StepOfLine, a line without a record is left out, even at its first quest.
        if (isTooEarly || !line || !line->CurrentQuestInfo) continue;
        if (std::ranges::find(steps, line->CurrentQuestInfo) == steps.end()) steps.push_back(line->CurrentQuestInfo);
    }
    const auto order = [](const Quest_InfoTable* quest) {
        const eQuestState state = GetQuestState(quest->TID);
        // Waiting rewards come first as 0, finished steps last as 2, and the rest between them as
        // 1; the TID settles ties.
        return std::pair(state == eQuestState::RewardReady ? 0 : state == eQuestState::Done ? 2 : 1, quest->TID);
    };
    std::ranges::sort(steps, {}, order);
    return steps;
}

}  // namespace UIQuestHelper
