/*
 * Fills one dialog from the quest tables and the player's quest record, and shows either an offer
 * or the progress of a quest under way. Refresh does the work: it finds the quest at which the
 * line stands, stores it in questTid and sets texts, buttons, objectives and rewards from it. It
 * runs on opening and again when quest records change. Accept and the reward button then act on
 * the stored questTid, so they concern the quest on view.
 */
#include "features/quest/popups/UIQuestAcceptPopUp.h"

#include "client/model/character/CharInfo.h"
#include "client/requests/Contents.h"
#include "gamedata/lookups/Locale.h"
#include "gamedata/lookups/Quest.h"
#include "gamedata/lookups/Said.h"
#include "rules/quest/QuestEvents.h"
#include "rules/quest/QuestRecords.h"
#include "rules/quest/QuestRewards.h"
#include "ui/actions/QuestActions.h"
#include "ui/actions/QuestRewardCells.h"
#include "ui/kit/TutorialMark.h"
#include "ui/layout/LayoutFile.h"
#include "ui/message/Messages.h"
#include "ui/panel/PanelFactory.h"
#include "ui/panel/Ports.h"

using namespace GameCoreGroupLowData;

static PanelFactory<UIQuestAcceptPopUp> factory;

static const ui::LayoutFile objectiveRow{"UIQuestObjectiveItem", R"(
    size   0x25
    left   0,0   CheckBoxObj@16
    left   24,0  ObjectiveText~text.line 320x22
    right  2,0   ValueText~text.value
)"};
// For a level objective the passed value is replaced by the player's level, cut off at the goal:
// level 40 against a goal of 30 reads (30/30), not (40/30). Other objectives show the value as
// given.
void UIQuestObjectiveItem::Show(const Quest_ObjectiveTable& objective, uint32_t value) {
    // A level counts before the quest is accepted, too.
    if (objective.ObjectiveType == uint32_t(projectvosk_enum::eQuestObjectiveType::QuestObjectiveType_Level))
        value = std::min<uint32_t>(objective.CompleteValue, NetData::GetPlayerLevel());
    CheckBoxObj.SetSprite(value >= objective.CompleteValue ? "u:2713" : "u:2022");
    ObjectiveText.Set(GetLocaleByTid(objective.ObjectiveTitle));
    ValueText.Set(platform::Format("({0}/{1})", value, objective.CompleteValue));
}

void UIQuestAcceptPopUp::AwakeInit() {
    UIBasePanel::AwakeInit();
    isLateInitializingClose = true;
    TitleText.SetRole(Role::Title);
    SubTitleText.SetRole(Role::Message);
    CancelButton.OnClick(ui::Sound::Close, [this] { Close(); });
    AcceptButton.OnClick(ui::Sound::QuestReward, [this] { Accept(); });
    // The popup stays open behind the reward panel and closes only when the callback reports that
    // the reward was taken.
    RewardButton.OnClick(ui::Sound::QuestReward, [this] {
        UIQuestHelper::OnShowQuestRewardPanel(questTid, {this, [this](bool isTaken) {
                                                             if (isTaken) Close();
                                                         }});
    });
    ui::MarkForTutorial(AcceptButton, {.button = "QuestAcceptComplete", .tag = "questaccept_btn_ok"});
    ui::MarkForTutorial(*this, {.tag = "questaccept_popup_center"});
    RefreshOn(events::QuestNetRecordUpdate);
}

void UIQuestAcceptPopUp::Refresh() {
    using UIQuestHelper::GetRecordOfQuest;
    const Record_NetQuestData* line = GetRecordOfQuest(questTid);
    // Without a record the quest asked for is shown itself. With one, a cleared quest gives way to
    // its successor, which is null at the end of the line, and otherwise the current quest is
    // shown.
    const Quest_InfoTable* quest = !line           ? GetQuestInfo(questTid)
                                   : line->isClear ? line->NextQuestInfo
                                                   : line->CurrentQuestInfo;
    if (!quest) {
        // What it showed may be over since, such as when only a new connection told of the reward.
        if (!isShown) UIMgr::Refuse("CommonUI_1123");
        return Close();
    }
    isShown = true;
    // Keeps the quest found, not the one asked for. If 101 was asked for and the line stands at
    // 103, then later refreshes, Accept and the reward button all use 103.
    questTid = quest->TID;
    const eQuestState state = UIQuestHelper::GetQuestState(questTid);
    const bool isUnderWay = state == eQuestState::Running || state == eQuestState::RewardReady;
    TitleText.Set(GetLocaleByTid(quest->Title));
    SubTitleText.Set(GetLocaleByTid(quest->SubTitle));
    AcceptButton.SetActive(!isUnderWay);
    RewardButton.SetActive(state == eQuestState::RewardReady);

    const auto objectives = GetQuestObjectiveInfosByGroup(quest->Objective);
    ObjectiveTrans.Fill(int(objectives.size()), [=](int index, UIQuestObjectiveItem& row) {
        // Before acceptance the steps start from 0. A record may also hold fewer objectives than
        // the table, and the size check gives those rows 0 instead of reading past its end.
        const Record_NetQuestData* now = isUnderWay ? GetRecordOfQuest(quest->TID) : nullptr;
        const bool isKnown = now && size_t(index) < now->Objectives.size();
        row.Show(*objectives[size_t(index)], isKnown ? now->Objectives[size_t(index)].CurrentValue : 0);
    });
    CompleteRewartText.SetActive(!UIQuestHelper::GetQuestRewards(*quest).empty());
    UIQuestHelper::SetRewardObjectItemInfo(RewardTrans, *quest);
}

// The level is checked here before anything is sent. A player below OpenLv gets a toast and the
// popup stays open, so the offer isn't lost.
void UIQuestAcceptPopUp::Accept() {
    const Quest_InfoTable* quest = GetQuestInfo(questTid);
    if (!quest) return;
    if (NetData::GetPlayerLevel() < quest->OpenLv)
        return UIMgr::ShowToastMessage(eToastType::Type_Error,
                                       GetLocaleFormatByTid(said::QuestNeedsLevel, quest->OpenLv));
    ports::CallTutorialInputData(ports::kTutorialButton, "SubQuest_OkBtn");
    MClient::QuestAccept(questTid);
    Close();
}
