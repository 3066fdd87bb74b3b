// Events come again every few weeks, and begin anew for everybody: their missions, their passes, and what they sell.
#include <algorithm>

#include "gamedata/lookups/Event.h"
#include "gamedata/lookups/Quest.h"
#include "gamedata/rows/Event_InfoTable.h"
#include "gamedata/rows/Pass_InfoTable.h"
#include "gamedata/rows/Pass_RewardTable.h"
#include "gamedata/rows/Quest_InfoTable.h"
#include "platform/time/DateTime.h"
#include "practice/PracticeServer.h"
#include "practice/game/Hooks.h"
#include "practice/game/events/Attendances.h"
#include "practice/game/shop/Limits.h"
#include "protocol/message_character.h"
#include "rules/events/GameEvents.h"

using namespace GameCoreGroupLowData;
using namespace practice;

namespace {

// Files of before don't tell when what they keep began: it stays until the next time.
void Forget(Player& player, const Event_InfoTable& event, const Pass_InfoTable* pass, int64_t begin) {
    // Clears what the account keeps of an event, once for each time it begins. If 1000 is noted
    // and the event now begins at 2000, the exchange notes 2000 and returns 1000, so everything
    // below runs. At the next login it returns 2000 and nothing happens.
    auto& all = player.account->kept.Get<Attendances>();
    const auto known = all.events.try_emplace(event.TID, begin).first;
    if (std::exchange(known->second, begin) == begin) return;
    for (const uint32_t product : event.Shop) ForgetPurchases(player, product);
    if (!pass) return;
    ForgetPurchases(player, pass->Shop);
    std::erase_if(all.passes, [&](const auto& each) { return each->pass_id == pass->TID; });
    // Taken steps are kept without their pass, so the reward table tells whose they are. Ids that
    // it doesn't know stay.
    std::erase_if(all.rewards, [&](uint32_t tid) {
        const Pass_RewardTable* reward = GetPassRewardByTid(tid);
        return reward && reward->Group == pass->RewardGroup;
    });
}

LoginGain beginAnew{[](Player& player) {
    for (const Event_InfoTable* event : GetEventInfoList()) {
        const auto start = platform::DateTime::Parse(event->EventStartDate);
        const int64_t begin = start ? start->UnixMilliseconds() : 0;
        // Before its start an event keeps what it had from the last time.
        if (begin > Accounts::Now()) continue;
        auto quests = GameEvents::QuestsOf(*event);
        quests.push_back(event->LastRewarQuest);
        const Pass_InfoTable* pass = GetPassInfoTableByTid(event->Pass);
        if (pass) quests.insert(quests.end(), pass->PassQuest.begin(), pass->PassQuest.end());
        Forget(player, *event, pass, begin);
        // Quest lines are judged by their own date, not by what Forget has noted, so old ones also
        // go at a login where Forget finds nothing new. Lines taken up since the start stay. They
        // are matched by group, as a line may have moved on from the quest that the event names.
        std::erase_if(player.State().listQuestNormalInfo, [&](const auto& line) {
            return line->quest_reg_dt < begin && std::ranges::any_of(quests, [&](uint32_t tid) {
                       const Quest_InfoTable* quest = GetQuestInfo(tid);
                       return quest && quest->Group == line->quest_group;
                   });
        });
    }
}};

}  // namespace
