/*
 * Turns the rows of the contents-open table into reward cards, each in a state worked out from the
 * player's quest record and highest achieved level. RewardOf is the one place that decides this
 * state: the badge, the order of the cards, the button on a card and the public checks ask it anew
 * whenever they need it, and nothing here keeps the answer. The popup lists the cards again on
 * quest updates and level ups. Quest ids from ConditionQuestID tie a row, its record and its badge
 * together.
 */
#include <algorithm>

#include "client/model/character/CharInfo.h"
#include "client/reddot/ReddotMgr.h"
#include "gamedata/lookups/Contents.h"
#include "gamedata/lookups/Locale.h"
#include "gamedata/lookups/Quest.h"
#include "gamedata/rows/ContetnsOpenRewardTable.h"
#include "gamedata/rows/Quest_RewardTable.h"
#include "hud/news/ContentRewards.h"
#include "rules/quest/QuestEvents.h"
#include "rules/quest/QuestRecords.h"
#include "ui/actions/QuestActions.h"
#include "ui/doors/Inventory.h"
#include "ui/kit/InvenObject.h"
#include "ui/kit/ReddotObject.h"
#include "ui/layout/LayoutFile.h"
#include "ui/panel/PanelFactory.h"
#include "ui/panel/UIMgr.h"

using namespace GameCoreGroupLowData;
using enum eEventType;

namespace {

// The higher goes first in the list.
enum class Reward : int8_t { Unknown = -2, Claimed = -1, Pending = 0, Claimable = 1 };

// Gives the first objective of the quest's record, or null when there is no record, no objective
// or no LowObjective. A caller that gets a result may therefore read LowObjective without a
// further check. The pointer leads into the record itself, so it is used at once and not stored.
const Record_NetQuestData::ObjectiveInfo* LevelOf(uint32_t questTid) {
    const Record_NetQuestData* line = UIQuestHelper::GetRecordOfQuest(questTid);
    return line && !line->Objectives.empty() && line->Objectives[0].LowObjective ? &line->Objectives[0] : nullptr;
}
// The order of the checks matters. A quest without a usable objective is Unknown even before
// completion is looked at, and Claimed is decided before the level, because the level stays
// reached after the reward is taken. With CompleteValue 4, level 3 gives Pending and level 4 gives
// Claimable.
Reward RewardOf(uint32_t questTid) {
    const auto* level = LevelOf(questTid);
    if (!level) return Reward::Unknown;
    if (UIQuestHelper::isComplete(questTid)) return Reward::Claimed;
    return NetData::GetCharInfoMaxAchieveLevel() >= level->LowObjective->CompleteValue ? Reward::Claimable
                                                                                       : Reward::Pending;
}

// Lists the quest ids that can be claimed now. The button on a card asks for its red dot with the
// same id, so both sides must keep using ConditionQuestID as the key.
ReddotMgr::Rule badge{eReddotContentsType::ContentsOpenReward, {LevelUp, QuestUpdate}, [] {
                          ReddotMgr::Values values;
                          for (const ContetnsOpenRewardTable* row : GetContentsOpenRewardSortNumList())
                              if (RewardOf(row->ConditionQuestID) == Reward::Claimable)
                                  values.main.push_back(row->ConditionQuestID);
                          return values;
                      }};

// The names here must match those the members of UIContentRewardSlot pass to their constructors.
// The button's upper edge lies at 262 - 12 - 42 = 208, which leaves 76 units below 132 for the
// rewards.
const ui::LayoutFile card{"UIContentRewardSlot", R"(
    size    248x262  plate
    top     0,12     contentsIcon@44
    top     0,60     contentsTitleText 228x26
    top     0,86     contentsOpenLevelText~text.small 228x18
    top     0,110    rewardLocaleText~text.caption
    top     0,132    rewardScroll~none
    bottom  0,12     rewardReciveBtn~button.blue 200x42
)"};

struct UIContentRewardSlot : ui::View {
    ui::Icon contentsIcon{this, "contentsIcon"};
    ui::Text contentsTitleText{this, "contentsTitleText"}, contentsOpenLevelText{this, "contentsOpenLevelText"};
    ui::Text rewardLocaleText{this, "rewardLocaleText", "CommonUI_1368"};
    RondoHorizontalRect<InvenObject> rewardScroll{this, "rewardScroll"};
    ui::Button rewardReciveBtn{this, "rewardReciveBtn"};

    // Reads the state once, so that title, greying and button agree. Grey and interactable are set
    // both ways, on and off, so that nothing of an earlier row remains if the slot is filled
    // again.
    void Init(const ContetnsOpenRewardTable& row) {
        const Reward state = RewardOf(row.ConditionQuestID);
        const auto* level = LevelOf(row.ConditionQuestID);
        const bool isReached = state == Reward::Claimable || state == Reward::Claimed;
        contentsIcon.SetSprite(row.ContentIcon);
        for (ui::Text* text : {&contentsTitleText, &contentsOpenLevelText}) text->SetAlign(ui::Along::Centre);
        std::string title(GetLocaleByTid(row.ContentOpenTitle));
        if (isReached) title.append(" ").append(GetLocaleByTid("ContentOpenText_001"));
        contentsTitleText.Set(title);
        contentsOpenLevelText.Set(
            level ? GetLocaleFormatByTid(level->LowObjective->ObjectiveTitle, level->LowObjective->CompleteValue) : "");
        const Quest_InfoTable* quest = GetQuestInfo(row.ConditionQuestID);
        const auto rewards = GetQuestRewardInfos(quest ? quest->Reward : 0);
        // The callback holds its own copy of the list, because it may still be needed after the
        // local one is gone.
        rewardScroll.SetScrollItems(int(rewards.size()), [rewards](int at, InvenObject& cell) {
            cell.Explain(rewards[size_t(at)]->RewardItem, rewards[size_t(at)]->Value);
        });
        SetGrey(state == Reward::Claimed);
        // Pending, Claimable and Unknown share one label; only Claimable makes the button respond.
        rewardReciveBtn.SetKey(state == Reward::Claimed ? "ContentOpenText_004" : "ContentOpenText_002");
        rewardReciveBtn.SetInteractable(state == Reward::Claimable);
        rewardReciveBtn.OnClick(ui::Sound::Press, [quest = row.ConditionQuestID] {
            UIQuestHelper::OnShowQuestRewardPanel(quest, {}, RewardType::ContentOpenReward,
                                                  std::string(GetLocaleByTid("ContentOpenText_000")));
        });
        UIMgr::CreateReddotObject(&rewardReciveBtn, {eReddotContentsType::ContentsOpenReward}, {row.ConditionQuestID});
    }
};

}  // namespace

bool ContentRewards::CanGetRewardCheck(uint32_t questTid) { return RewardOf(questTid) == Reward::Claimable; }
// Leans on the numeric order of Reward: Pending (0) and Claimable (1) pass, Claimed (-1) and
// Unknown (-2) don't. An empty table gives false.
bool ContentRewards::EnableReward() {
    return std::ranges::any_of(GetContentsOpenRewardSortNumList(), [](const ContetnsOpenRewardTable* row) {
        return RewardOf(row->ConditionQuestID) >= Reward::Pending;
    });
}

// Sorts a vector of its own from the highest state to the lowest. The sort is stable, so rows in
// the same state keep the order they had in the source list.
std::vector<const ContetnsOpenRewardTable*> ContentRewards::InOrder() {
    const auto sorted = GetContentsOpenRewardSortNumList();
    std::vector<const ContetnsOpenRewardTable*> rows(sorted.begin(), sorted.end());
    std::ranges::stable_sort(rows, std::greater(), [](const auto* row) { return RewardOf(row->ConditionQuestID); });
    return rows;
}

// The rewards for new contents as cards; those that can be taken first.
class UIContentRewardPopup : public UIBasePanel {
public:
    UIContentRewardPopup() : UIBasePanel({.form = Form::Dialog, .width = 820}) {}

    void AwakeInit() override {
        UIBasePanel::AwakeInit();
        RefreshOn(events::QuestNetRecordUpdate, events::LevelUp);
    }
    void Refresh() override {
        std::vector<const ContetnsOpenRewardTable*> rows = ContentRewards::InOrder();
        // Taken before the call below, because the order in which arguments are evaluated is not
        // fixed and the move could empty rows before its size is read.
        const int count = int(rows.size());
        rondoHorizontalRect.SetScrollItems(
            count, [rows = std::move(rows)](int at, UIContentRewardSlot& slot) { slot.Init(*rows[size_t(at)]); },
            false);
    }
    // When no reward is pending or claimable any more, the HUD is told to check its icons before
    // the panel closes.
    void Close(float delayTime = 0) override {
        if (!ContentRewards::EnableReward()) EventListner::TriggerEvent(events::CheckHudIcons);
        UIBasePanel::Close(delayTime);
    }

private:
    ui::Text titleText{this, "titleText", "GetInfoTitle_0040"};
    RondoHorizontalRect<UIContentRewardSlot> rondoHorizontalRect{this, "rondoHorizontalRect"};
    ui::Button closeBtn{this, "closeBtn"};
};
static PanelFactory<UIContentRewardPopup> factory;
