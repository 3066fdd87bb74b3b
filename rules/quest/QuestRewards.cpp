/*
 * Adds up what quests give and answers two questions about the prize wheel. Both overloads of
 * GetQuestRewards run through Sum, which looks quests up by TID, merges equal lines and puts
 * experience before items and items before dungeon time. They differ in the class filter: one
 * quest is shown as the character would get it, several are summed for all classes. Nothing is
 * kept between calls.
 */
#include "rules/quest/QuestRewards.h"

#include <algorithm>

#include "client/requests/Ports.h"
#include "gamedata/lookups/Item.h"
#include "gamedata/lookups/Quest.h"
#include "gamedata/rows/Item_InfoTable.h"
#include "gamedata/rows/Quest_RewardTable.h"
#include "rules/quest/QuestRecords.h"

using namespace GameCoreGroupLowData;

namespace UIQuestHelper {

static std::vector<InvenSlotData> Sum(std::span<const uint32_t> questTids, bool isForAll) {
    uint64_t exp = 0;
    uint32_t proportion = 0;
    std::vector<InvenSlotData> items, times;
    // Merges by tid: the first line is kept and later ones only raise the field that the caller
    // names. Twice item 5, with counts 2 and 3, becomes one line with cnt 5.
    const auto add = [](std::vector<InvenSlotData>& to, InvenSlotData line, auto InvenSlotData::*amount) {
        const auto held = std::ranges::find(to, line.tid, &InvenSlotData::tid);
        if (held == to.end()) return void(to.push_back(std::move(line)));
        (*held).*amount += line.*amount;
    };
    for (const uint32_t tid : questTids) {
        const Quest_InfoTable* quest = GetQuestInfo(tid);
        // Unknown quests are skipped; a TID that is listed twice counts twice.
        if (!quest) continue;
        exp += quest->Exp;
        proportion += quest->ProportionExp;
        for (const Quest_RewardTable* reward : GetQuestRewardInfos(quest->Reward)) {
            if (!isForAll && !IsForMyClass(reward->ClassType)) continue;
            if (reward->RewardItem) add(items, InvenSlotData(reward->RewardItem, reward->Value), &InvenSlotData::cnt);
            if (reward->RewardDungeon)
                add(times,
                    InvenSlotData::Reward(eInvenItemType::DungeonTime, reward->RewardDungeon,
                                          reward->RewardDungeonTime),
                    &InvenSlotData::TimeValue);
        }
    }
    std::vector<InvenSlotData> all;
    // Experience becomes a single line for all quests, left out when both sums are 0.
    if (exp || proportion) all.push_back(InvenSlotData::Reward(eInvenItemType::ExpPer, proportion, exp));
    all.insert(all.end(), items.begin(), items.end());
    all.insert(all.end(), times.begin(), times.end());
    return all;
}
std::vector<InvenSlotData> GetQuestRewards(const Quest_InfoTable& quest) {
    return Sum(std::span(&quest.TID, 1), false);
}
std::vector<InvenSlotData> GetQuestItems(const Quest_InfoTable& quest) {
    std::vector<InvenSlotData> items = GetQuestRewards(quest);
    // A line without a tid has no item to show in a cell.
    std::erase_if(items, [](const InvenSlotData& reward) { return !reward.tid; });
    return items;
}
std::vector<InvenSlotData> GetQuestRewards(std::span<const uint32_t> questTids) { return Sum(questTids, true); }

bool isRouletteItem(uint32_t itemTid) {
    const Item_InfoTable* item = GetItemInfoByTid(itemTid);
    return item && item->ItemKind == projectvosk_enum::eItemKind::ItemKind_RouletteTicket;
}
bool isQuestRouletteFreePossible(uint32_t questTid) {
    const Quest_InfoTable* quest = GetQuestInfo(questTid);
    // The null check has to come first, as the row is dereferenced right after it.
    return quest && EndsWithWheel(*quest) && quest->RouletReward && GetQuestState(questTid) == eQuestState::RewardReady;
}

}  // namespace UIQuestHelper

static const platform::Bind binds[] = {{ports::IsRouletteItem, UIQuestHelper::isRouletteItem}};
