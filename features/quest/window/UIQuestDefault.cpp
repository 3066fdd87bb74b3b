#include "features/quest/window/UIQuestDefault.h"

#include <algorithm>

#include "client/model/character/CharInfo.h"
#include "client/requests/Contents.h"
#include "gamedata/lookups/Locale.h"
#include "gamedata/lookups/Quest.h"
#include "gamedata/rows/Quest_UITable.h"
#include "platform/text/Format.h"
#include "rules/quest/QuestRecords.h"
#include "rules/quest/QuestRewards.h"
#include "ui/framework/actions/OpenContent.h"
#include "ui/framework/actions/QuestActions.h"
#include "ui/framework/actions/QuestRewardCells.h"
#include "ui/framework/actions/Refusals.h"
#include "ui/framework/doors/Character.h"
#include "ui/framework/doors/Inventory.h"
#include "ui/framework/kit/ReddotObject.h"
#include "ui/framework/kit/TutorialMark.h"
#include "ui/framework/message/Messages.h"
#include "ui/framework/panel/PanelFactory.h"
#include "ui/framework/panel/UIMgr.h"

using namespace GameCoreGroupLowData;
using platform::Format;
using UIQuestHelper::GetQuestState;

UIQuestDefault::UIQuestDefault(ui::Node* parent, const char* name) : View(parent, name) {
    const auto go = [this](void (*way)(uint32_t, platform::Bound<void()>)) {
        return [this, way] {
            way(chosen, {Life(), [this] {
                             if (leave) leave();
                         }});
        };
    };
    AutoMoveButtonCpnt.OnClick(40003, go(UIQuestHelper::FollowQuest));
    TeleportButtonCpnt.OnClick(40003, go(UIQuestHelper::TravelToQuest));
    AcceptButton.OnClick(40003, [this] { Accept(); });
    RewardButtonCpnt.OnClick(40003, [this] { UIQuestHelper::OnShowQuestRewardPanel(chosen); });
    CompleteButtonCpnt.SetInteractable(false);
    StoryChangeClassCautionText.SetRole(ui::Role::Note);
    ChangeClassButtonCpnt.OnClick(40003, [] {
        if (UILogic::Passes(UILogic::MayOpen(0, {UILogic::Ask::Alive}))) UIMgr::OpenPanel<UIChangeClassInfoPanel_Last>(NetData::GetCharInfoCharacterTid());
    });
    ui::MarkForTutorial(ChangeClassButtonCpnt, {.button = "ChangeJobInfO_btn", .tag = "ChangeJobInfO_btn"});
    ui::MarkForTutorial(RewardInfoTrans, {.tag = "QuestMainCneter"});
    constexpr uint64_t kClassChangeDue = ~0ull;
    UIMgr::CreateReddotObject(&ChangeClassButtonCpnt, {eReddotContentsType::Quest_Hud}, {kClassChangeDue});
}

void UIQuestDefault::Accept() {
    const Quest_InfoTable* quest = GetQuestInfo(chosen);
    if (GetQuestState(chosen) == eQuestState::Acceptable) {
        MClient::QuestAccept(chosen);
        if (leave) leave();
    } else if (quest && NetData::GetPlayerLevel() < quest->OpenLv)
        UIMgr::ShowToastMessage(eToastType::Type_Error, GetLocaleFormatByTid("CommonUI_1124", quest->OpenLv));
}

void UIQuestDefault::Show(eQuestType type, uint32_t questTid) {
    questType = type;
    chapters.heading.SetKey(type == eQuestType::Main  ? "CommonUI_0600"
                            : type == eQuestType::Sub ? "CommonUI_0601"
                                                      : "CommonUI_0607");
    chosen = questTid;
    openChapter = 0;
    Refresh();
    questScroll.ScrollToStart();
}

void UIQuestDefault::Refresh() {
    episodes = UIQuestHelper::GetEpisodes(uint8_t(questType));
    const auto holds = [](const Record_QuestEpisode& episode, uint32_t tid) {
        return std::ranges::find(episode.quests, tid, &Quest_InfoTable::TID) != episode.quests.end();
    };
    // What was chosen may have gone on to the next quest meanwhile.
    auto open = std::ranges::find_if(episodes, [&](const auto& episode) { return holds(episode, chosen); });
    if (open == episodes.end()) {
        open = std::ranges::find(episodes, true, &Record_QuestEpisode::isCurrentEpisodePlaying);
        if (open == episodes.end()) open = episodes.begin();
        chosen = 0;
        if (open != episodes.end() && !open->quests.empty()) {
            const auto runs = std::ranges::find_if(open->quests, [](const Quest_InfoTable* quest) {
                const eQuestState state = GetQuestState(quest->TID);
                return state == eQuestState::Running || state == eQuestState::RewardReady;
            });
            chosen = (runs == open->quests.end() ? open->quests.front() : *runs)->TID;
        }
        openChapter = 0;
    }
    if (!openChapter && open != episodes.end()) openChapter = open->row->TID;
    ShowList();
    ShowQuest();
}

void UIQuestDefault::ShowList() {
    struct Row {
        const Record_QuestEpisode* episode;
        const Quest_InfoTable* quest;  // none for the chapter itself
    };
    std::vector<Row> rows;
    for (const Record_QuestEpisode& episode : episodes) {
        const bool isNamed = episode.row->EpisodeName != "0";
        if (isNamed || episodes.size() > 1) rows.push_back({&episode, nullptr});
        if (episode.row->TID == openChapter)
            for (const Quest_InfoTable* quest : episode.quests) rows.push_back({&episode, quest});
    }
    const auto fill = [this, rows](int index, UIQuestActItem& item) {
        const auto [episode, quest] = rows[size_t(index)];
        item.select.SetActive(quest && quest->TID == chosen);
        if (!quest) {
            item.icon.SetSprite(episode->hasReward              ? "icon_reward"
                                : episode->isAllQuestLevelLimit ? "icon_lock"
                                : episode->isAllClear()         ? "icon_check"
                                                                : "icon_book");
            item.QuestNameText.Set(Format("<b>{0}</b>", GetLocaleByTid(episode->row->EpisodeName)));
            item.QuestValueText.Set(Format("{0}/{1}", episode->ClearCount, episode->quests.size()));
        } else {
            const eQuestState state = GetQuestState(quest->TID);
            item.icon.SetSprite(state == eQuestState::Done          ? "icon_check"
                                : state == eQuestState::RewardReady ? "icon_reward"
                                : state == eQuestState::Locked      ? "icon_lock"
                                                                    : "icon_quest");
            item.QuestNameText.Set(GetLocaleByTid(quest->Title));
            const bool isTooEarly = state == eQuestState::Locked && NetData::GetPlayerLevel() < quest->OpenLv;
            item.QuestValueText.Set(state == eQuestState::Running ? std::string(GetLocaleByTid("CommonUI_0195"))
                                    : isTooEarly                  ? Format("Lv.{0}", quest->OpenLv)
                                                                  : std::string());
        }
        item.CurrentButton.OnClick(40018, [this, chapter = episode->row->TID, tid = quest ? quest->TID : 0] {
            if (tid) chosen = tid;
            if (!tid) openChapter = openChapter == chapter ? ~0u : chapter;
            ShowList();
            if (tid) ShowQuest();
            UIMgr::Close<UIItemInfoPanel>();
        });
    };
    questScroll.SetScrollItems(int(rows.size()), fill, false);
}

void UIQuestDefault::ShowQuest() {
    const Quest_InfoTable* quest = GetQuestInfo(chosen);
    story.SetActive(quest);
    if (!quest) return;
    const eQuestState state = GetQuestState(chosen);
    const bool isRunning = state == eQuestState::Running, isDone = state == eQuestState::Done;
    story.heading.Set(GetLocaleByTid(quest->Title));
    StoryContentsText.Set(GetLocaleByTid(quest->Des));

    const auto objectives = GetQuestObjectiveInfosByGroup(quest->Objective);
    QuestObjectiveGrid.Fill(int(objectives.size()), [=, tid = chosen](int index, UIQuestObjectiveItem& row) {
        const Quest_ObjectiveTable& objective = *objectives[size_t(index)];
        const auto* line = isRunning ? UIQuestHelper::GetRecordOfQuest(tid) : nullptr;
        const bool isKnown = line && size_t(index) < line->Objectives.size();
        const bool isWhole = isDone || state == eQuestState::RewardReady;
        row.Show(objective, isKnown   ? line->Objectives[size_t(index)].CurrentValue
                            : isWhole ? objective.CompleteValue
                                      : 0);
    });
    rewardTitle.SetActive(!UIQuestHelper::GetQuestRewards(*quest).empty());
    UIQuestHelper::SetRewardObjectItemInfo(RewardInfoTrans, *quest);

    const bool isClassChange = questType == eQuestType::ClassChange;
    const bool isTooEarly = isClassChange && NetData::GetPlayerLevel() < quest->OpenLv;
    StoryChangeClassCautionText.SetActive(isTooEarly);
    if (isTooEarly) StoryChangeClassCautionText.Set(GetLocaleFormatByTid("CommonUI_1125", quest->OpenLv));
    ChangeClassButtonCpnt.SetActive(isClassChange && PanelFactoryBase::Find("UIChangeClassInfoPanel_Last"));

    const bool hasPlace = isRunning && UIQuestHelper::GetQuestTeleportTid(chosen);
    const auto* step = isRunning ? UIQuestHelper::GetRecordOfQuest(chosen)->GetCurrentLowObjective() : nullptr;
    AutoMoveButtonCpnt.SetActive(hasPlace || (step && step->OpenUIPanelType));
    TeleportButtonCpnt.SetActive(hasPlace);
    AcceptButton.SetActive(state == eQuestState::Acceptable || state == eQuestState::Locked);
    AcceptButton.ExternalEvent_SetOnOff(state == eQuestState::Acceptable);
    CompleteButtonCpnt.SetActive(isDone);
    RewardButtonCpnt.SetActive(state == eQuestState::RewardReady);
}
