/*
 * Takes quest rewards from the server, singly or in turn, while a shared list of quests under way
 * keeps two windows from asking for the same one at once. An UnderWay object lists its quest while
 * it lives, so the entry goes on every way out of a routine. TakeQuestReward gives up on a listed
 * quest; TakeQuestRewards waits until it is free.
 */
#include "ui/actions/QuestBatch.h"

#include <algorithm>

#include "client/requests/Contents.h"
#include "rules/quest/QuestRecords.h"

namespace UIQuestHelper {

namespace {
// Of a quest whose reward is being taken, from whichever window.
struct UnderWay {
    explicit UnderWay(uint32_t questTid) : questTid(questTid) { All().push_back(questTid); }
    ~UnderWay() { All().erase(std::ranges::find(All(), questTid)); }
    UnderWay(const UnderWay&) = delete;
    static std::vector<uint32_t>& All() {
        static std::vector<uint32_t> all;
        return all;
    }
    const uint32_t questTid;
};
}  // namespace

bool IsTakingReward(uint32_t questTid) { return std::ranges::find(UnderWay::All(), questTid) != UnderWay::All().end(); }

platform::Task<bool> TakeQuestReward(uint32_t questTid) {
    if (IsTakingReward(questTid)) co_return false;
    const UnderWay underWay(questTid);
    const auto reply = co_await MClient::QuestComplete(questTid);
    co_return bool(reply);
}

// One that repeats isn't done afterwards, but was done once more.
static uint32_t TimesDone(uint32_t questTid) {
    const Record_NetQuestData* line = GetRecordOfQuest(questTid);
    return line ? line->CompleteCount : 0;
}

platform::Task<TakenQuests> TakeQuestRewards(std::vector<uint32_t> questTids, AtRefusal then) {
    TakenQuests taken;
    for (const uint32_t quest : questTids) {
        if (IsTakingReward(quest)) {
            while (IsTakingReward(quest)) co_await platform::NextFrame();
            // The other window got it. That is no refusal, so isAll stays true.
            if (GetQuestState(quest) != eQuestState::RewardReady) continue;
        }
        const UnderWay underWay(quest);
        // Read before the request for comparison: 3 before and 4 afterwards shows that the reward
        // was taken although the answer got lost.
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
