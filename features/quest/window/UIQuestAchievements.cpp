#include "features/quest/window/UIQuestAchievements.h"

#include "gamedata/lookups/Locale.h"
#include "platform/text/Format.h"
#include "rules/quest/Episodes.h"
#include "rules/quest/QuestRecords.h"
#include "ui/actions/QuestActions.h"
#include "ui/actions/QuestRewardCells.h"
#include "ui/kit/ReddotObject.h"

using GameCoreGroupLowData::GetLocaleByTid;

void UIQuestAchievementSlot::Show(const Quest_InfoTable& quest) {
    const eQuestState state = UIQuestHelper::GetQuestState(quest.TID);
    const Record_NetQuestData* line = UIQuestHelper::GetRecordOfQuest(quest.TID);
    TitleText.Set(GetLocaleByTid(quest.Title));
    ContentsText.Set(GetLocaleByTid(quest.Des));
    const bool isKnown = line && !line->Objectives.empty();
    ValueText.SetActive(isKnown);
    GaugeBarImage.SetActive(isKnown);
    if (isKnown) {
        const auto& step = line->Objectives[0];
        ValueText.Set(platform::Format("({0}/{1})", step.CurrentValue, step.LowObjective->CompleteValue));
        GaugeBarImage.Set(step.CurrentValue, step.LowObjective->CompleteValue);
    }
    UIQuestHelper::SetRewardObjectItemInfo(rewards, quest);
    const bool isOver = line && line->isClear && UIQuestHelper::isLastQuest(&quest);
    PlayingText.SetKey(isOver ? "CommonUI_0194" : "CommonUI_0195");
    PlayingText.SetActive(state != eQuestState::RewardReady);
    ButtonRewardGet.SetActive(state == eQuestState::RewardReady);
    UIMgr::CreateReddotObject(&ButtonRewardGet, {eReddotContentsType::Quest_Achievement}, {quest.Group});
    ButtonRewardGet.OnClick(ui::Sound::Press, [tid = quest.TID] { UIQuestHelper::OnShowQuestRewardPanel(tid); });
}

void UIQuestAchievements::Refresh() {
    const auto quests = UIQuestHelper::GetAchievements();
    const bool isOther = std::exchange(listed, int(quests.size())) != int(quests.size());
    achievementScroll.SetScrollItems(
        int(quests.size()), [quests](int index, UIQuestAchievementSlot& slot) { slot.Show(*quests[size_t(index)]); },
        isOther);
}
