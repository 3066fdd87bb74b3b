#include "ui/actions/QuestBatch.h"

#include "client/requests/Contents.h"
#include "rules/quest/QuestRecords.h"

namespace UIQuestHelper {

// One that repeats isn't done afterwards, but was done once more.
static uint32_t TimesDone(uint32_t questTid) {
    const Record_NetQuestData* line = GetRecordOfQuest(questTid);
    return line ? line->CompleteCount : 0;
}

platform::Task<TakenQuests> TakeQuestRewards(std::vector<uint32_t> questTids, AtRefusal then) {
    TakenQuests taken;
    for (const uint32_t quest : questTids) {
        const uint32_t before = TimesDone(quest);
        const auto reply = co_await MClient::QuestComplete(quest).Soon();
        // A lost answer doesn't mean that nothing was taken.
        if (reply || (!reply.error && TimesDone(quest) > before)) {
            taken.quests.push_back(quest);
            continue;
        }
        taken.isAll = false;
        if (then == AtRefusal::End) break;
    }
    co_return taken;
}

}  // namespace UIQuestHelper
