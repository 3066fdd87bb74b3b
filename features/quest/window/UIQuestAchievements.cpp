/*
 * Draws the achievements in the quest window, one slot for each quest that
 * UIQuestHelper::GetAchievements returns. Refresh gives the scroll list a count and a fill
 * callback, and the callback calls Show on the slot for an index. Show sets the texts, gauge,
 * rewards and button anew from the quest's state and its net record, whatever the slot held
 * before.
 */
#include "features/quest/window/UIQuestAchievements.h"

#include "gamedata/lookups/Locale.h"
#include "platform/text/Format.h"
#include "rules/quest/Episodes.h"
#include "rules/quest/QuestRecords.h"
#include "ui/actions/QuestActions.h"
#include "ui/actions/QuestRewardCells.h"
#include "ui/kit/ReddotObject.h"
#include "ui/layout/LayoutFile.h"

using GameCoreGroupLowData::GetLocaleByTid;

static const ui::LayoutFile layout{"UIQuestAchievementSlot", R"(
    size      0x86    plate
    left      20,-20  TitleText~text.name 420x26
    left      20,5    ContentsText~text.muted 420x22
    left      20,28   GaugeBarImage~gauge.thin 330x8
    left      364,28  ValueText~text.muted
    left      470,0   rewards 420x66
    right     20,0    PlayingText~text.muted
    right     16,0    ButtonRewardGet~button.gold 180x48
)"};

void UIQuestAchievementSlot::Show(const Quest_InfoTable& quest) {
    const eQuestState state = UIQuestHelper::GetQuestState(quest.TID);
    const Record_NetQuestData* line = UIQuestHelper::GetRecordOfQuest(quest.TID);
    TitleText.Set(GetLocaleByTid(quest.Title));
    ContentsText.Set(GetLocaleByTid(quest.Des));
    // The record may be null or have no objectives; text and gauge are then hidden. Otherwise the
    // first objective alone counts: 3 of 10 reads "(3/10)".
    const bool isKnown = line && !line->Objectives.empty();
    ValueText.SetActive(isKnown);
    GaugeBarImage.SetActive(isKnown);
    if (isKnown) {
        const auto& step = line->Objectives[0];
        ValueText.Set(platform::Format("({0}/{1})", step.CurrentValue, step.LowObjective->CompleteValue));
        GaugeBarImage.Set(step.CurrentValue, step.LowObjective->CompleteValue);
    }
    UIQuestHelper::SetRewardObjectItemInfo(rewards, quest);
    // A cleared step with another one after it still counts as going on.
    const bool isOver = line && line->isClear && UIQuestHelper::isLastQuest(&quest);
    PlayingText.SetKey(isOver ? "CommonUI_0194" : "CommonUI_0195");
    PlayingText.SetActive(state != eQuestState::RewardReady);
    ButtonRewardGet.SetActive(state == eQuestState::RewardReady);
    UIMgr::CreateReddotObject(&ButtonRewardGet, {eReddotContentsType::Quest_Achievement}, {quest.Group});
    // Copies the id, since the click comes after this call has ended.
    ButtonRewardGet.OnClick(ui::Sound::Press, [tid = quest.TID] { UIQuestHelper::OnShowQuestRewardPanel(tid); });
}

void UIQuestAchievements::Refresh() {
    const auto quests = UIQuestHelper::GetAchievements();
    // The exchange stores the new count and yields the old one: 12 then 12 gives false, 12 then 13
    // true.
    const bool isOther = std::exchange(listed, int(quests.size())) != int(quests.size());
    achievementScroll.SetScrollItems(
        int(quests.size()), [quests](int index, UIQuestAchievementSlot& slot) { slot.Show(*quests[size_t(index)]); },
        isOther);
}
