#include "features/quest/window/UIQuestDefault.h"

#include <algorithm>

#include "client/requests/Contents.h"
#include "gamedata/lookups/Locale.h"
#include "gamedata/lookups/Quest.h"
#include "gamedata/rows/Quest_UITable.h"
#include "platform/text/Format.h"
#include "rules/quest/QuestRecords.h"
#include "rules/quest/QuestRewards.h"
#include "ui/framework/actions/QuestActions.h"
#include "ui/framework/kit/ItemLook.h"

using namespace GameCoreGroupLowData;
using platform::Format;
using UIQuestHelper::GetQuestState;

UIQuestDefault::UIQuestDefault(ui::Node* parent, const char* name) : View(parent, name) {
    const auto go = [this](void (*way)(uint32_t)) {
        return [this, way] {
            way(chosen);
            if (leave) leave();
        };
    };
    AutoMoveButtonCpnt.OnClick(40003, go(UIQuestHelper::FollowQuest));
    TeleportButtonCpnt.OnClick(40003, go(UIQuestHelper::TravelToQuest));
    AcceptButton.OnClick(40003, go([](uint32_t questTid) { MClient::QuestAccept(questTid); }));
    RewardButtonCpnt.OnClick(40003, [this] { UIQuestHelper::OnShowQuestRewardPanel(chosen); });
}

void UIQuestDefault::Show(uint8_t type, uint32_t questTid) {
    questType = type;
    chosen = questTid;
    openChapter = 0;
    Refresh();
    questScroll.ScrollToStart();
}

void UIQuestDefault::Refresh() {
    episodes = UIQuestHelper::GetEpisodes(questType);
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
        rows.push_back({&episode, nullptr});
        if (episode.row->TID == openChapter)
            for (const Quest_InfoTable* quest : episode.quests) rows.push_back({&episode, quest});
    }
    const auto fill = [this, rows](int index, UIQuestActItem& item) {
        const auto [episode, quest] = rows[size_t(index)];
        item.select.SetActive(quest && quest->TID == chosen);
        if (!quest) {
            item.icon.SetSprite("icon_book");
            item.QuestNameText.Set(Format("<b>{0}</b>", GetLocaleByTid(episode->row->EpisodeName)));
            item.QuestValueText.Set(Format("{0}/{1}", episode->ClearCount, episode->quests.size()));
        } else {
            const eQuestState state = GetQuestState(quest->TID);
            item.icon.SetSprite(state == eQuestState::Done          ? "icon_check"
                                : state == eQuestState::RewardReady ? "icon_reward"
                                : state == eQuestState::Locked      ? "icon_lock"
                                                                    : "icon_quest");
            item.QuestNameText.Set(GetLocaleByTid(quest->Title));
            item.QuestValueText.Set(state == eQuestState::Running ? GetLocaleByTid("CommonUI_0195")
                                                                  : std::string_view());
        }
        item.CurrentButton.OnClick(40003, [this, chapter = episode->row->TID, tid = quest ? quest->TID : 0] {
            if (tid) chosen = tid;
            if (!tid) openChapter = openChapter == chapter ? ~0u : chapter;
            ShowList();
            if (tid) ShowQuest();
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
    const auto rewards = UIQuestHelper::GetQuestRewards(*quest);
    rewardTitle.SetActive(!rewards.empty());
    RewardInfoTrans.Fill(int(rewards.size()),
                         [rewards](int index, ui::Item& item) { item.Set(ui::FaceOfItem(rewards[size_t(index)])); });

    const bool hasPlace = isRunning && UIQuestHelper::GetQuestTeleportTid(chosen);
    const auto* step = isRunning ? UIQuestHelper::GetRecordOfQuest(chosen)->GetCurrentLowObjective() : nullptr;
    AutoMoveButtonCpnt.SetActive(hasPlace || (step && step->OpenUIPanelType));
    TeleportButtonCpnt.SetActive(hasPlace);
    AcceptButton.SetActive(state == eQuestState::Acceptable);
    RewardButtonCpnt.SetActive(state == eQuestState::RewardReady);
}
