// The missions of a pass, each with what it brings.
#include <algorithm>

#include "features/events/pass/PassMissions.h"
#include "gamedata/lookups/Event.h"
#include "gamedata/lookups/Locale.h"
#include "gamedata/lookups/Quest.h"
#include "gamedata/rows/Pass_InfoTable.h"
#include "platform/text/Format.h"
#include "platform/ui/Slider.h"
#include "rules/quest/QuestEvents.h"
#include "rules/quest/QuestRecords.h"
#include "rules/quest/QuestRewards.h"
#include "ui/actions/QuestActions.h"
#include "ui/actions/QuestBatch.h"
#include "ui/actions/QuestRewardCells.h"
#include "ui/kit/ReddotObject.h"
#include "ui/kit/RondoRect.h"
#include "ui/layout/LayoutFile.h"
#include "ui/panel/PanelFactory.h"
#include "views/items/BatchPanel.h"

using namespace GameCoreGroupLowData;
using platform::Format;

namespace {

// TextIng and BtnRewardGet share one place at the right edge. That works because Show turns on
// just one of them at a time. The names here are the ones that the members of the slot are bound
// by, so both have to change together.
const ui::LayoutFile row{"UIEventMissionPassSlotLast", R"(
    size      0x78    plate
    left      12,0    reward@60
    left      88,-21  TextTitle~text.name 340x26
    left      88,2    aboutText~text.muted 340x22
    left      88,24   ImageProgress~gauge.thin 260x8
    left      362,24  TextProgressCount~text.muted
    right     160,0   TextRepeatCount~text.muted 130x40
    right     16,0    TextIng~text.muted
    right     16,0    BtnRewardGet~button.small 126x42
)"};

// With RepeatType 1, two completions out of a RepeatCnt of 5 read as the period followed by "2/5".
// A RepeatCnt of 0 has no limit to show, so a fixed text takes the place of the numbers. Other
// repeat types give the period alone.
std::string RepeatText(const Quest_InfoTable& quest, uint32_t times) {
    constexpr const char* kPeriods[] = {"", "CommonUI_0609", "CommonUI_0610", "CommonUI_0611"};
    // The size check comes before the array is read: a ResetType of 0, or of 4 and more, gives an
    // empty period.
    const std::string period(
        quest.ResetType && quest.ResetType < std::size(kPeriods) ? GetLocaleByTid(kPeriods[quest.ResetType]) : "");
    if (quest.RepeatType != 1) return period;
    return quest.RepeatCnt ? Format("{0} {1}/{2}", period, times, quest.RepeatCnt)
                           : Format("{0} {1}", period, GetLocaleByTid("CommonUI_0121"));
}

struct UIEventMissionPassSlotLast : ui::View {
    UIEventMissionPassSlotLast() { BtnRewardGet.SetActive(false); }
    void Show(const Record_MissinPassInfo& mission) {
        // As long as the next one isn't open, the last one shows with its full gauge.
        const Record_NetQuestData* line = UIQuestHelper::GetRecordOfQuest(mission.FirstQuestTid);
        // Without a record the first quest of the mission is shown from the game data, so a
        // mission that hasn't begun still has its title and goal.
        const Quest_InfoTable* quest = line ? line->CurrentQuestInfo : GetQuestInfo(mission.FirstQuestTid);
        const auto* objective = quest ? GetQuestObjectiveInfosByGroup(quest->Objective).First() : nullptr;
        // No quest or no objective hides the slot. Past the return below, quest can't be null,
        // since objective was found through it.
        SetActive(objective);
        if (!objective) return;
        const eQuestState state = UIQuestHelper::GetQuestState(quest->TID);
        const bool isDone = state == eQuestState::Done, isWaiting = state == eQuestState::RewardReady;
        // Only the first objective counts. With a goal of 10 and a current value of 4 the slot
        // reads "4/10", a finished quest reads "10/10" whatever its record holds, and one without
        // a record reads "0/10".
        const uint32_t goal = objective->CompleteValue, now = isDone ? goal
                                                              : line && !line->Objectives.empty()
                                                                  ? line->Objectives[0].CurrentValue
                                                                  : 0;
        TextTitle.Set(GetLocaleByTid(quest->Title));
        aboutText.Set(GetLocaleByTid(quest->Des));
        TextRepeatCount.Set(RepeatText(*quest, line ? line->CompleteCount : 0));
        TextProgressCount.Set(Format("{0}/{1}", now, goal));
        ImageProgress.Set(now, goal);
        const auto gives = UIQuestHelper::GetQuestItems(*quest);
        reward.SetActive(!gives.empty());
        // The slot has room for one item, so further rewards of the quest don't appear here.
        if (!gives.empty()) UIQuestHelper::SetRewardObjectItemInfo(reward, gives[0]);
        TextIng.SetActive(!isWaiting);
        TextIng.SetKey(isDone ? "CommonUI_0194" : "CommonUI_0195");
        BtnRewardGet.SetActive(isWaiting);
        UIMgr::CreateReddotObject(&BtnRewardGet, {eReddotContentsType::Event_MissionPass}, {quest->Group});
        BtnRewardGet.OnClick(ui::Sound::Press, [tid = quest->TID] { UIQuestHelper::OnShowQuestRewardPanel(tid); });
    }

    InvenObject reward{this, "reward"};
    ui::Text TextTitle{this, "TextTitle"}, aboutText{this, "aboutText"};
    ui::Gauge ImageProgress{this, "ImageProgress"};
    ui::Text TextProgressCount{this, "TextProgressCount"}, TextRepeatCount{this, "TextRepeatCount"};
    ui::Text TextIng{this, "TextIng", "CommonUI_0195"};
    ui::Button BtnRewardGet{this, "BtnRewardGet", "CommonUI_0276"};
};

// What can be taken first, what is over last.
int PlaceOf(const Record_MissinPassInfo& mission) {
    const Record_NetQuestData* line = UIQuestHelper::GetRecordOfQuest(mission.FirstQuestTid);
    // The smaller number stands higher in the list. Being cleared is asked first, so such a quest
    // gets 2 even if a reward were still possible, and a mission without a record goes to the very
    // end.
    return !line ? 3 : line->isClear ? 2 : line->isRewardPossible() ? 0 : 1;
}

// The list is taken by value so that it lives in the coroutine while the answers are awaited. Only
// what was really taken is shown, and nothing at all if that is empty.
platform::Routine TakeAll(std::vector<uint32_t> quests) {
    const auto taken = co_await UIQuestHelper::TakeQuestRewards(std::move(quests), UIQuestHelper::AtRefusal::GoOn);
    if (!taken.quests.empty())
        UIQuestHelper::OnShowRewardsPanel(std::string(GetLocaleByTid("CommonUI_0194")),
                                          std::string(GetLocaleByTid("CommonUI_1136")), taken.quests);
}

}  // namespace

class UIEventMissionInfoPopup : public BatchPanel {
public:
    UIEventMissionInfoPopup() : BatchPanel({.form = Form::Dialog, .width = 780}) {}

    void AwakeInit() override {
        BatchPanel::AwakeInit();
        CloseOnDimClick();
        // What can be taken is worked out at the press, not when the popup opened, so it fits the
        // records of that moment.
        BtnAllRewardGet.OnClick(ui::Sound::Press, [this] { RunToTheEnd(TakeAll(PassMissions::ToTake(*pass))); });
        RefreshOn(events::QuestNetRecordUpdate);
    }
    void LateInit(uint32_t passTid) {
        pass = GetPassInfoTableByTid(passTid);
        // An unknown id closes the popup and leaves pass null, which Refresh has to check for.
        if (!pass) return Close();
        std::vector<uint64_t> groups;
        // The button for everything gets the groups of all missions, while the button in a slot
        // gets just the group of its own quest.
        for (const Record_MissinPassInfo& mission : PassMissions::Of(*pass)) groups.push_back(mission.QuestGroup);
        UIMgr::CreateReddotObject(&BtnAllRewardGet, {eReddotContentsType::Event_MissionPass}, groups);
    }
    void Refresh() override {
        if (!pass) return;
        auto missions = PassMissions::Of(*pass);
        // Pairs compare by place first and by quest id second, so (0, 105) comes before (1, 101),
        // and equal places keep a fixed order between refreshes.
        std::ranges::stable_sort(
            missions, {}, [](const auto& mission) { return std::pair(PlaceOf(mission), mission.FirstQuestTid); });
        // Counted ahead of the call, because the lambda below moves the list away and the order in
        // which arguments are evaluated isn't fixed.
        const int count = int(missions.size());
        scrollRect.SetScrollItems(
            count,
            [missions = std::move(missions)](int at, UIEventMissionPassSlotLast& slot) {
                slot.Show(missions[size_t(at)]);
            },
            false);
        BtnAllRewardGet.SetInteractable(!PassMissions::ToTake(*pass).empty());
    }

private:
    ui::Text TitleText{this, "TitleText", "CommonUI_0206"};
    ui::Button CloseButton{this, "closeBtn"};
    RondoVerticalRect<UIEventMissionPassSlotLast> scrollRect{this, "scrollRect"};
    ui::Button BtnAllRewardGet{this, "BtnAllRewardGet", "CommonUI_0109"};
    const Pass_InfoTable* pass = nullptr;
};
static PanelFactory<UIEventMissionInfoPopup> factory;
