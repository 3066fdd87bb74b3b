/*
 * Shows that a class change is done and offers the reward of the first one. Closing
 * UIClassChangeComplete may open UIClassChangeRewardPopup, which shows the rewards of a class and,
 * if they are the player's own and waiting, lets them be taken. The offer is made once for a
 * character, remembered in wasOffered.
 */
#include "features/classes/ClassNotices.h"

#include <algorithm>

#include "client/model/character/CharInfo.h"
#include "client/settings/OfCharacter.h"
#include "features/classes/ClassQuests.h"
#include "gamedata/lookups/Character.h"
#include "gamedata/lookups/Locale.h"
#include "gamedata/rows/CharacterTable.h"
#include "gamedata/rows/Quest_RewardTable.h"
#include "rules/texts/IconNames.h"
#include "startup/core/GameCoreManager.h"
#include "startup/platform/GameCoreNative.h"
#include "ui/actions/QuestActions.h"
#include "ui/panel/PanelFactory.h"
#include "ui/panel/UIMgr.h"

using GameCoreGroupLowData::GetLocaleByTid;

static PanelFactory<UIClassChangeComplete> completeFactory;
static PanelFactory<UIClassChangeRewardPopup> rewardFactory;
// Kept for each character by its Cuid, so one character's offer does not use up another's.
static OfCharacter<bool> wasOffered{"ClassChange_", NetData::GetCharInfoCuid};

void UIClassChangeComplete::AwakeInit() {
    UIBasePanel::AwakeInit();
    closebtn.OnClick(ui::Sound::Press, [this] { Close(); });
}

void UIClassChangeComplete::LateInit(uint32_t characterTid) {
    shown = characterTid;
    const CharacterTable* row = GameCoreGroupLowData::GetCharacterByTid(characterTid);
    classIcon.SetSprite(ResourcesLoader::GetClassIconName(characterTid));
    classNameText.Set(row ? GetLocaleByTid(row->ClassName) : std::string_view());
}

void UIClassChangeComplete::Close(float delayTime) {
    // Shown is set to 0 in the same step, so a second Close before the next LateInit makes no
    // second offer.
    if (std::exchange(shown, 0)) OfferReward();
    UIBasePanel::Close(delayTime);
}

void UIClassChangeComplete::OfferReward() {
    if (wasOffered.Get() || !ClassQuests::IsRewardOpen()) return;
    // Saved before the popup opens. Closing the popup without taking the reward does not bring the
    // offer back.
    wasOffered.Get() = true;
    wasOffered.Save();
    UIMgr::OpenPanel<UIClassChangeRewardPopup>(NetData::GetMyClassType());
}

void UIClassChangeRewardPopup::AwakeInit() {
    UIBasePanel::AwakeInit();
    canelButton.OnClick(ui::Sound::Close, [this] { Close(); });
    okButton.OnClick(ui::Sound::Press, [this] { QuestReward(); });
}

void UIClassChangeRewardPopup::LateInit(uint32_t of) { classType = of; }

void UIClassChangeRewardPopup::Refresh() {
    const auto rows = ClassQuests::RewardsFor(classType);
    // The popup can also show a class that the player does not have. Then it only informs, and OK
    // stays disabled.
    const bool isMine = classType == NetData::GetMyClassType() && !ClassQuests::IsBeginner();
    mainText.SetKey(isMine ? "ClassUp_0024" : "ClassUp_0025");
    okButton.SetInteractable(isMine && ClassQuests::StateOfReward() == ClassQuests::Reward::Waiting);
    // The lambda keeps its own copy of rows, because cells may be filled after this method
    // returns.
    rewards.SetScrollItems(int(rows.size()), [rows](int at, InvenObject& cell) {
        cell.Explain(rows[size_t(at)]->RewardItem, uint64_t(rows[size_t(at)]->Value));
    });
}

static const char* MilestoneOf(uint32_t classType) {
    constexpr std::pair<uint32_t, const char*> kMilestones[] = {
        {32, "2nd_class_lordk"},  {64, "2nd_class_elemt"},   {128, "2nd_class_gladi"},  {256, "2nd_class_crusa"},
        {512, "2nd_class_scout"}, {1024, "2nd_class_assas"}, {2048, "2nd_class_highw"}, {4096, "2nd_class_sorce"}};
    // The whole value must match, not single bits: 512 gives "2nd_class_scout", while 96 (32 and
    // 64 together) gives nullptr and no event is sent.
    const auto found = std::ranges::find(kMilestones, classType, &std::pair<uint32_t, const char*>::first);
    return found == std::end(kMilestones) ? nullptr : found->second;
}

void UIClassChangeRewardPopup::QuestReward() {
    okButton.SetInteractable(false);  // once
    UIQuestHelper::OnShowQuestRewardPanel(
        ClassQuests::RewardQuest(),
        {this, [this](bool) {
             if (const char* milestone = MilestoneOf(NetData::GetMyClassType()))
                 GameCoreManager::instance()->GetGameCoreNative()->SendTrakkaEvent(milestone);
             Close();
         }});
}
