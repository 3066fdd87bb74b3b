/*
 * Answers questions about the quests and costs around a class change, for the class windows and
 * the badge. Little is stored here: each answer is worked out from the character, the quest
 * records and the config numbers when asked. The badge rule at the end puts the same answers
 * together, so that it agrees with what the windows show.
 */
#include "features/classes/ClassQuests.h"

#include "client/model/character/CharInfo.h"
#include "client/model/items/Items.h"
#include "client/reddot/ReddotMgr.h"
#include "gamedata/lookups/Character.h"
#include "gamedata/lookups/Config.h"
#include "gamedata/lookups/Quest.h"
#include "gamedata/rows/CharacterTable.h"
#include "gamedata/rows/Quest_InfoTable.h"
#include "gamedata/rows/Quest_RewardTable.h"
#include "gamedata/rows/Quest_UITable.h"
#include "gamedata/table/Table.h"
#include "rules/quest/QuestRecords.h"

using namespace GameCoreGroupLowData;
using enum eEventType;

namespace ClassQuests {

const CharacterTable* MyClass() { return GetCharacterByTid(NetData::GetCharInfoCharacterTid()); }
// Without a row for the character's class this is false, as it is for a second class.
bool IsBeginner() { return MyClass() && MyClass()->ClassGrade == 1; }

bool MayChoose() {
    // A config number of 0 means that there is no such quest, and then nobody may choose. The
    // record must be clear and also stand at the last quest of its line.
    const uint32_t quest = ConfigNumber("ClassChange_Quest");
    const auto* record = quest ? UIQuestHelper::GetRecordOfQuest(quest) : nullptr;
    return record && record->isClear && UIQuestHelper::isLastQuest(record->CurrentQuestInfo);
}

uint32_t RewardQuest() { return ConfigNumber("ClassChange_FirstRewardQuest"); }
Reward StateOfReward() {
    const auto* record = RewardQuest() ? UIQuestHelper::GetRecordOfQuest(RewardQuest()) : nullptr;
    // A beginner gets None even if the record says otherwise, because this check comes before the
    // others.
    if (!record || IsBeginner()) return Reward::None;
    return record->isClear ? Reward::Received : record->isRewardPossible() ? Reward::Waiting : Reward::None;
}
bool IsRewardOpen() {
    const auto* record = RewardQuest() ? UIQuestHelper::GetRecordOfQuest(RewardQuest()) : nullptr;
    return record && !record->isClear;
}
std::vector<const Quest_RewardTable*> RewardsFor(uint32_t classType) {
    std::vector<const Quest_RewardTable*> rewards;
    if (const Quest_InfoTable* quest = GetQuestInfo(RewardQuest()))
        for (const Quest_RewardTable* row : GetQuestRewardInfos(quest->Reward))
            if (row->ClassType & classType) rewards.push_back(row);
    return rewards;
}

Price PriceOfChange() { return {ConfigNumber("ClassChange_CostItem"), ConfigNumber("ClassChange_CostItemCnt")}; }

bool CanPay() {
    const Price price = PriceOfChange();
    return NetData::GetStackableItemCount(price.itemTid) > price.count;
}

uint32_t LevelOfQuests() {
    constexpr uint32_t kClassTab = 3;
    // The first row of the tab that fits the player's class decides. Without one the level is 0,
    // which keeps nobody out.
    for (const Quest_UITable* row : gamedata::All<Quest_UITable>())
        if (row->TabType == kClassTab && UIQuestHelper::IsForMyClass(row->ClassType)) return row->LevelLimit;
    return 0;
}

// The values are worked out anew on the listed events. A change of the answers that comes with
// none of them would not reach the badge.
static ReddotMgr::Rule badge{eReddotContentsType::ChangeClass,
                             {TimeUpdate, LevelUp, ChangeClassAdd, ChangeClassUpdate, ChangeClassDelete, QuestUpdate},
                             [] {
                                 ReddotMgr::Values values;
                                 // A waiting reward needs a second class and kMayChoose a first
                                 // one, so the two never show together.
                                 if (StateOfReward() == Reward::Waiting) values.main = {kRewardWaits, kRewardWaitsToo};
                                 if (IsBeginner() && MayChoose()) values.main.push_back(kMayChoose);
                                 return values;
                             }};

}  // namespace ClassQuests
