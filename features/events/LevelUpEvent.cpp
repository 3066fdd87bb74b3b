/*
 * Lists the rewards of a level event and keeps their red dots. LevelOf and IsReached judge a quest
 * for the list, for the dot rule and for Hide alike, so the three agree on what waits. Show
 * filters and sorts the quests, and a row's button goes through Take. Hide records the reached
 * quests in seen, which the rule consults, so a dot goes out once its reward was looked at, even
 * if it wasn't taken.
 */
#include "features/events/LevelUpEvent.h"

#include <algorithm>

#include "client/model/character/CharInfo.h"
#include "client/reddot/ReddotMgr.h"
#include "client/reddot/Seen.h"
#include "gamedata/lookups/Locale.h"
#include "gamedata/lookups/Quest.h"
#include "rules/events/GameEvents.h"
#include "rules/quest/QuestRecords.h"
#include "ui/actions/QuestActions.h"
#include "ui/layout/LayoutFile.h"
#include "ui/message/Messages.h"

using namespace GameCoreGroupLowData;
using enum eEventType;

namespace {

SeenToday seen{"EventLevelUp_"};

// The level is the complete value of the quest's first objective; 0 means that the quest or its
// objective is missing.
uint32_t LevelOf(uint32_t questTid) {
    const Quest_InfoTable* quest = GetQuestInfo(questTid);
    const auto* objective = quest ? GetQuestObjectiveInfosByGroup(quest->Objective).First() : nullptr;
    return objective ? uint32_t(objective->CompleteValue) : 0;
}
// Also while an earlier one hasn't been taken.
bool IsReached(uint32_t questTid) {
    // With a highest level of 42, quests for 30 and 40 are reached and one for 50 isn't. A level
    // of 0 must fail here, or it would count as reached by everyone.
    const uint32_t level = LevelOf(questTid);
    return level && NetData::GetCharInfoMaxAchieveLevel() >= level && UIQuestHelper::GetRecordOfQuest(questTid) &&
           !UIQuestHelper::isComplete(questTid);
}

ReddotMgr::Rule reached{eReddotContentsType::Event_LevelComplete, {TimeUpdate, LevelUp, QuestUpdate}, [] {
                            ReddotMgr::Values values;
                            for (const Event_InfoTable* event : GameEvents::Listed(GameEvents::Kind::LevelUp))
                                for (const uint32_t quest : GameEvents::QuestsOf(*event))
                                    if (IsReached(quest) && !seen.IsSeen(quest)) {
                                        if (values.main.empty()) values.main.push_back(GameEvents::BadgeOf(*event));
                                        values.main.push_back(quest);
                                    }
                            return values;
                        }};

const ui::LayoutFile layout{"UILevelUpEventContent", R"(
    fill      0,0     column 8  txtTitle~heading txtGuideDes~text.body scrollRect
)"};

}  // namespace

// One after another, although several levels may wait.
static void Take(uint32_t questTid) {
    // IsReached doesn't ask for this state, so a row may show as reached while its quest isn't
    // ready; pressing it then only brings the message.
    if (UIQuestHelper::GetQuestState(questTid) != eQuestState::RewardReady) return UIMgr::Say("CommonUI_1144");
    UIQuestHelper::OnShowQuestRewardPanel(questTid, {}, RewardType::EventReward,
                                          std::string(GetLocaleByTid("CommonUI_1142")),
                                          std::string(GetLocaleByTid("CommonUI_1143")));
}

void UILevelUpEventContent::Show(const Event_InfoTable& event) {
    auto quests = GameEvents::QuestsOf(event);
    std::erase_if(quests, [](uint32_t quest) { return !LevelOf(quest); });
    // Being stable, it keeps the event's order within each group: levels 10 (taken), 20 and 30
    // (reached) and 40 become 20, 30, 40, 10.
    std::ranges::stable_sort(quests, {}, [](uint32_t quest) {
        return UIQuestHelper::isComplete(quest) ? 2 : IsReached(quest) ? 0 : 1;
    });
    // Counted before quests is moved into the row function, which owns the list because the local
    // one ends with Show.
    const int count = int(quests.size());
    scrollRect.SetScrollItems(
        count,
        [quests = std::move(quests)](int at, RewardLine& line) {
            const uint32_t quest = quests[size_t(at)];
            line.Show(quest, GetLocaleFormatByTid("CommonUI_0013", LevelOf(quest)), IsReached(quest),
                      eReddotContentsType::Event_LevelComplete);
            line.takeBtn.OnClick(ui::Sound::Press, [quest] { Take(quest); });
        },
        false);
}

void UILevelUpEventContent::Hide(const Event_InfoTable& event) {
    // Quests not reached yet stay unmarked, so their dots can still appear later.
    for (const uint32_t quest : GameEvents::QuestsOf(event))
        if (IsReached(quest)) seen.Look(quest);
    ReddotMgr::SendEvent(eReddotContentsType::Event_LevelComplete, {CachingData});
}
