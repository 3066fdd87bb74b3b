#include "features/quest/window/UIQuestAchievements.h"

#include "gamedata/lookups/Locale.h"
#include "platform/text/Format.h"
#include "rules/quest/Episodes.h"
#include "rules/quest/QuestRecords.h"
#include "rules/quest/QuestRewards.h"
#include "ui/framework/actions/QuestActions.h"
#include "ui/framework/kit/ItemLook.h"

using GameCoreGroupLowData::GetLocaleByTid;

void UIQuestAchievementSlot::Show(const Quest_InfoTable& quest) {
    const eQuestState state = UIQuestHelper::GetQuestState(quest.TID);
    const Record_NetQuestData* line = UIQuestHelper::GetRecordOfQuest(quest.TID);
    TitleText.Set(GetLocaleByTid(quest.Title));
    ContentsText.Set(GetLocaleByTid(quest.Des));
    const bool isKnown = line && !line->Objectives.empty();
    ValueText.SetActive(isKnown);
    if (isKnown)
        ValueText.Set(platform::Format("{0:N0}/{1:N0}", line->Objectives[0].CurrentValue,
                                       line->Objectives[0].LowObjective->CompleteValue));
    const auto rewards = UIQuestHelper::GetQuestRewards(quest);
    reward.Set(rewards.empty() ? ui::ItemFace() : ui::FaceOfItem(rewards[0]));
    PlayingText.SetKey(state == eQuestState::Done ? "CommonUI_0194" : "CommonUI_0195");
    PlayingText.SetActive(state != eQuestState::RewardReady);
    ButtonRewardGet.SetActive(state == eQuestState::RewardReady);
    ButtonRewardGet.OnClick(40003, [tid = quest.TID] { UIQuestHelper::OnShowQuestRewardPanel(tid); });
}

void UIQuestAchievements::Refresh() {
    const auto quests = UIQuestHelper::GetAchievements();
    const bool isOther = std::exchange(listed, int(quests.size())) != int(quests.size());
    achievementScroll.SetScrollItems(
        int(quests.size()), [quests](int index, UIQuestAchievementSlot& slot) { slot.Show(*quests[size_t(index)]); },
        isOther);
}
