/*
 * Shows the quests of one type as foldable chapters, next to the details and buttons of the chosen
 * quest. Show sets the type and the wanted quest, then Refresh fetches the episodes, settles which
 * quest is chosen and which chapter is open, and redraws both sides through ShowList and
 * ShowQuest. Clicks in the list change only that choice and redraw from the episodes already held.
 * The buttons act on the quest chosen at the moment of the click, and some of them then call the
 * leave action, if one was set.
 */
#include "features/quest/window/UIQuestDefault.h"

#include <algorithm>

#include "client/model/character/CharInfo.h"
#include "client/requests/Contents.h"
#include "features/quest/QuestBadges.h"
#include "gamedata/lookups/Locale.h"
#include "gamedata/lookups/Quest.h"
#include "gamedata/lookups/Said.h"
#include "gamedata/rows/Quest_UITable.h"
#include "platform/text/Format.h"
#include "rules/quest/QuestRecords.h"
#include "rules/quest/QuestRewards.h"
#include "ui/actions/OpenContent.h"
#include "ui/actions/QuestActions.h"
#include "ui/actions/QuestRewardCells.h"
#include "ui/actions/Refusals.h"
#include "ui/doors/Classes.h"
#include "ui/doors/Inventory.h"
#include "ui/kit/QuestColours.h"
#include "ui/kit/ReddotObject.h"
#include "ui/kit/TutorialMark.h"
#include "ui/layout/LayoutFile.h"
#include "ui/message/Messages.h"
#include "ui/panel/UIMgr.h"

using namespace GameCoreGroupLowData;
using platform::Format;
using UIQuestHelper::GetQuestState;

static const ui::LayoutFile row{"UIQuestActItem", R"(
    size  0x52
    fill  0,0  MainItem
    fill  24,0  row  ContentsItem
)"};
static const ui::LayoutFile chapterRow{"UIQuestTabActItem", R"(
    fill   0,0   CurrentButton~plate
    left   14,0  icon@32~medal
    left   58,0  QuestNameText~text.thing 380x30
    right  14,0  row 10  QuestValueText~text.value ArrowTrans@20
)"};
static const ui::LayoutFile questRow{"UIQuestTabActContentsItem", R"(
    fill   0,0   CurrentButton~plate
    fill   0,0   SelectObj~selected
    left   14,0  icon@22
    left   48,0  QuestNameText~text.line 340x24
    right  14,0  QuestValueText~text.muted
)"};

// Finds the lowest opening level among a chapter's quests: 30, 25 and 40 give 25. Ids without a
// quest are skipped, and if none is found the result stays UINT32_MAX.
static uint32_t FirstLevel(const Quest_UITable& row) {
    uint32_t level = UINT32_MAX;
    for (const uint32_t tid : row.Quest)
        if (const Quest_InfoTable* quest = GetQuestInfo(tid)) level = std::min(level, uint32_t(quest->OpenLv));
    return level;
}

void UIQuestTabActItem::Show(const Record_QuestEpisode& episode, bool isOpen) {
    const bool isPlaying = episode.isCurrentEpisodePlaying, isOver = episode.isAllClear();
    // The order of the tests is the order of importance: a lock hides a reward, a reward hides the
    // playing mark, and that hides the tick of a cleared chapter.
    icon.SetSprite(episode.isAllQuestLevelLimit ? "icon_lock"
                   : episode.hasReward          ? "icon_reward"
                   : isPlaying                  ? "icon_quest"
                   : isOver                     ? "u:2713"
                                                : "icon_book");
    QuestNameText.Set(GetLocaleByTid(episode.row->EpisodeName));
    QuestNameText.SetColor(episode.isAllQuestLevelLimit || (isOver && !isPlaying) ? ui::colour::kMute
                           : isPlaying ? ui::ColourOfQuest(episode.row->TabType)
                                       : ui::colour::kText);
    const bool isToCome = episode.isAllQuestLevelLimit && episode.quests.empty();  // it has nothing to unfold yet
    // Reads "Lv.25" for a chapter still to come and "(3/8)" for others. A level-locked chapter
    // that already has quests keeps its count and its arrow.
    QuestValueText.Set(isToCome ? Format("Lv.{0}", FirstLevel(*episode.row))
                                : Format("({0}/{1})", episode.ClearCount, episode.quests.size()));
    ArrowTrans.SetActive(!isToCome);
    ArrowTrans.SetSprite(isOpen ? "chevron-down" : "chevron-right");
}

void UIQuestTabActContentsItem::Show(const Quest_InfoTable& quest, bool isChosen) {
    const eQuestState state = GetQuestState(quest.TID);
    const bool isPlaying = state == eQuestState::Running || state == eQuestState::RewardReady;
    // Locked alone does not mean the level is missing. With an opening level of 40, a player at 35
    // sees the lock and "Lv.40"; at 40 a quest still locked for another reason gets the book icon
    // and the normal colour.
    const bool isTooEarly = state == eQuestState::Locked && NetData::GetPlayerLevel() < quest.OpenLv;
    SelectObj.SetActive(isChosen);
    icon.SetSprite(state == eQuestState::Done          ? "u:2713"
                   : state == eQuestState::RewardReady ? "icon_reward"
                   : isTooEarly                        ? "icon_lock"
                   : isPlaying                         ? "icon_quest"
                                                       : "icon_book");
    QuestNameText.Set(GetLocaleByTid(quest.Title));
    QuestNameText.SetColor(isPlaying                                  ? ui::ColourOfQuest(quest.QuestType)
                           : isTooEarly || state == eQuestState::Done ? ui::colour::kMute
                                                                      : ui::colour::kText);
    // A quest with its reward ready has the colour of a playing one but no text here; its icon
    // tells the difference.
    QuestValueText.Set(isTooEarly                      ? Format("Lv.{0}", quest.OpenLv)
                       : state == eQuestState::Running ? std::string(GetLocaleByTid("CommonUI_0195"))
                                                       : std::string());
}

// Types other than Main and Sub share the last key.
static const char* TabName(eQuestType type) {
    return type == eQuestType::Main ? "CommonUI_0600" : type == eQuestType::Sub ? "CommonUI_0601" : "CommonUI_0607";
}

UIQuestDefault::UIQuestDefault(ui::Node* parent, const char* name) : View(parent, name) {
    StoryContentsText.SetRole(ui::Role::Message);
    StoryContentsText.SetAlign(ui::Along::Left);
    // Builds a click handler around a function that takes a quest id and a callback. The handler
    // reads the chosen quest when clicked, so it need not be set again when the choice changes.
    // Leaving happens in the callback, not straight after the call.
    const auto go = [this](void (*way)(uint32_t, platform::Bound<void()>)) {
        return [this, way] {
            way(chosen, {Life(), [this] {
                             if (leave) leave();
                         }});
        };
    };
    AutoMoveButtonCpnt.OnClick(ui::Sound::Press, go(UIQuestHelper::FollowQuest));
    TeleportButtonCpnt.OnClick(ui::Sound::Press, go(UIQuestHelper::TravelToQuest));
    AcceptButton.OnClick(ui::Sound::Press, [this] { Accept(); });
    RewardButtonCpnt.OnClick(ui::Sound::Press, [this] { UIQuestHelper::OnShowQuestRewardPanel(chosen); });
    // Only shows that the quest is done; it has no click handler.
    CompleteButtonCpnt.SetInteractable(false);
    StoryChangeClassCautionText.SetRole(ui::Role::Note);
    ChangeClassButtonCpnt.OnClick(ui::Sound::Press, [this] {
        // If this check does not pass, no panel opens and the window stays as it is.
        if (!UILogic::Passes(UILogic::MayOpen(0, {UILogic::Ask::Alive}))) return;
        // It shows the class behind it, where this window would stand.
        if (UIMgr::OpenPanel<UIChangeClassInfoPanel_Last>(NetData::GetCharInfoCharacterTid()) && leave) leave();
    });
    ui::MarkForTutorial(ChangeClassButtonCpnt, {.button = "ChangeJobInfO_btn", .tag = "ChangeJobInfO_btn"});
    ui::MarkForTutorial(story, {.tag = "QuestMainCneter"});
    // Has to equal the constant of the same name in UIQuestPanel.cpp: the badge of the class tab
    // uses that one, and the two would no longer share a key if one changed.
    constexpr uint64_t kClassChangeDue = ~0ull;
    UIMgr::CreateReddotObject(&ChangeClassButtonCpnt, {eReddotContentsType::Quest_Hud}, {kClassChangeDue});
}

// Looks the state up again on the click, because the button also stands for locked quests and for
// running ones without a place to go. Only an acceptable quest sends the request, and the window
// is left without waiting for the answer. A player below the opening level gets a message instead;
// in other cases nothing happens.
void UIQuestDefault::Accept() {
    const Quest_InfoTable* quest = GetQuestInfo(chosen);
    if (GetQuestState(chosen) == eQuestState::Acceptable) {
        MClient::QuestAccept(chosen);
        if (leave) leave();
    } else if (quest && NetData::GetPlayerLevel() < quest->OpenLv)
        UIMgr::ShowToastMessage(eToastType::Type_Error, GetLocaleFormatByTid(said::QuestNeedsLevel, quest->OpenLv));
}

void UIQuestDefault::Show(eQuestType type, uint32_t questTid) {
    questType = type;
    chapters.heading.SetKey(TabName(type));
    chosen = questTid;
    // Zero lets Refresh open the chapter that holds the quest. The reward flag must be cleared
    // before Refresh as well, or a finished quest asked for here could be swapped for its
    // successor because of what was drawn before.
    openChapter = 0;
    hadReward = false;
    Refresh();
    questScroll.ScrollToStart();
}

void UIQuestDefault::Refresh() {
    episodes = UIQuestHelper::GetEpisodes(uint8_t(questType));
    const auto holds = [](const Record_QuestEpisode& episode, uint32_t tid) {
        return std::ranges::find(episode.quests, tid, &Quest_InfoTable::TID) != episode.quests.end();
    };
    // A side line shows only where it stands, and what was chosen may have gone on meanwhile.
    if (questType == eQuestType::Sub) {
        // The search goes on after a match and compares with the new id from then on, so the last
        // match stays chosen.
        for (const Record_QuestEpisode& episode : episodes)
            for (const Quest_InfoTable* quest : episode.quests)
                if (UIQuestHelper::isContainsQuestGroup(chosen, quest->TID)) chosen = quest->TID;
    } else if (hadReward && GetQuestState(chosen) == eQuestState::Done) {
        const Record_NetQuestData& line = *UIQuestHelper::GetRecordOfQuest(chosen);
        // A cleared line with a quest after it moves on to that one; otherwise the line's current
        // quest is chosen.
        chosen = line.isClear && line.NextQuestInfo ? line.NextQuestInfo->TID : line.CurrentQuestTid();
        openChapter = 0;  // the next quest may stand in another one
    }
    auto open = std::ranges::find_if(episodes, [&](const auto& episode) { return holds(episode, chosen); });
    // The chosen quest is in no chapter, as when none was asked for. The chapter being played is
    // taken, else the first one; in it the quest that runs or has its reward ready, else its first
    // quest. With no chapters, or an empty one, the choice stays 0.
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
    // Only 0 is filled in. A chapter folded by the player leaves ~0u here, which is not 0, so it
    // stays folded when the page refreshes.
    if (!openChapter && open != episodes.end()) openChapter = open->row->TID;
    ShowList();
    ShowQuest();
}

// Flattens chapters and quests into one list of rows. Three named chapters, with four quests in
// the open one, make seven rows.
void UIQuestDefault::ShowList() {
    struct Row {
        const Record_QuestEpisode* episode;
        const Quest_InfoTable* quest;  // none for the chapter itself
    };
    std::vector<Row> rows;
    for (const Record_QuestEpisode& episode : episodes) {
        const bool isNamed = episode.row->EpisodeName != "0";
        // A lone chapter named "0" gets no row of its own, so its quests stand in the list without
        // a heading.
        if (isNamed || episodes.size() > 1) rows.push_back({&episode, nullptr});
        if (episode.row->TID == openChapter)
            for (const Quest_InfoTable* quest : episode.quests) rows.push_back({&episode, quest});
    }
    // The rows are copied into the callback, but they point into the episodes member. Whenever
    // that vector is replaced, this method has to run again before the list fills another item.
    const auto fill = [this, rows](int index, UIQuestActItem& item) {
        const auto [episode, quest] = rows[size_t(index)];
        // Each item holds both views, and exactly one of them is switched on for a row.
        item.MainItem.SetActive(!quest);
        item.ContentsItem.SetActive(quest);
        if (quest) {
            item.ContentsItem.Show(*quest, quest->TID == chosen);
            item.ContentsItem.CurrentButton.OnClick(ui::Sound::Tab, [this, tid = quest->TID] { OnClickQuest(tid); });
        } else {
            // 0 stands for a chapter without quests; a click on it then unfolds it without
            // changing the choice.
            const uint32_t chapter = episode->row->TID, first = episode->quests.empty() ? 0 : episode->quests[0]->TID;
            item.MainItem.Show(*episode, chapter == openChapter);
            item.MainItem.CurrentButton.OnClick(ui::Sound::Tab, [=, this] { OnClickChapter(chapter, first); });
        }
    };
    questScroll.SetScrollItems(int(rows.size()), fill, false);
}
void UIQuestDefault::OnClickChapter(uint32_t chapter, uint32_t firstQuest) {
    const bool opens = openChapter != chapter;
    // Folding stores ~0u rather than 0, because Refresh takes 0 as a request to open the chapter
    // of the chosen quest.
    openChapter = opens ? chapter : ~0u;
    // Opening a chapter also chooses its first quest, which redraws list and details. Folding, or
    // opening an empty one, redraws the list alone and leaves the details as they were.
    opens&& firstQuest ? OnClickQuest(firstQuest) : ShowList();
    UIMgr::Close<UIItemInfoPanel>();
}
void UIQuestDefault::OnClickQuest(uint32_t quest) {
    // Must be set before the two calls: the list marks the row with this id, and the details are
    // read from it.
    chosen = quest;
    ShowList();
    ShowQuest();
    UIMgr::Close<UIItemInfoPanel>();
}

void UIQuestDefault::ShowQuest() {
    const Quest_InfoTable* quest = GetQuestInfo(chosen);
    // Without a table row for the chosen id the whole detail side is hidden, and the parts below
    // keep their old contents.
    story.SetActive(quest);
    if (!quest) return;
    const eQuestState state = GetQuestState(chosen);
    const bool isRunning = state == eQuestState::Running, isDone = state == eQuestState::Done;
    hadReward = state == eQuestState::RewardReady;
    story.heading.Set(GetLocaleByTid(quest->Title));
    StoryQuestTypeNameText.SetKey(TabName(questType));
    StoryQuestTypeNameText.SetColor(ui::ColourOfQuest(quest->QuestType));
    StoryContentsText.Set(GetLocaleByTid(quest->Des));

    const auto objectives = GetQuestObjectiveInfosByGroup(quest->Objective);
    // The id is copied as it was at this draw, since the member may change before a row is filled.
    QuestObjectiveGrid.Fill(int(objectives.size()), [=, tid = chosen](int index, UIQuestObjectiveItem& row) {
        const Quest_ObjectiveTable& objective = *objectives[size_t(index)];
        const auto* line = isRunning ? UIQuestHelper::GetRecordOfQuest(tid) : nullptr;
        const bool isKnown = line && size_t(index) < line->Objectives.size();
        const bool isWhole = isDone || state == eQuestState::RewardReady;
        // Only a running quest reads its count from the record. For a target of 10 with 4 reached,
        // it shows 4; once the reward is ready or the quest is done it shows the full 10, and
        // before acceptance 0. A running quest whose record lacks this objective shows 0 too.
        row.Show(objective, isKnown   ? line->Objectives[size_t(index)].CurrentValue
                            : isWhole ? objective.CompleteValue
                                      : 0);
    });
    rewardTitle.SetActive(!UIQuestHelper::GetQuestRewards(*quest).empty());
    UIQuestHelper::SetRewardObjectItemInfo(RewardInfoTrans, *quest);

    // The type of the page decides here, not the type in the quest's row.
    const bool isClassChange = questType == eQuestType::ClassChange;
    const bool isTooEarly = isClassChange && NetData::GetPlayerLevel() < quest->OpenLv;
    StoryChangeClassCautionText.SetActive(isTooEarly);
    if (isTooEarly) StoryChangeClassCautionText.Set(GetLocaleFormatByTid("CommonUI_1125", quest->OpenLv));
    ChangeClassButtonCpnt.SetActive(isClassChange);

    // From here the state picks the buttons. A running quest with a teleport target gets the two
    // travel buttons; without one it gets the accept button, switched off. Locked and acceptable
    // quests get the accept button too, and only the acceptable one has it switched on.
    const bool hasPlace = isRunning && UIQuestHelper::GetQuestTeleportTid(chosen);
    AutoMoveButtonCpnt.SetActive(hasPlace);
    TeleportButtonCpnt.SetActive(hasPlace);
    AcceptButton.SetActive(state == eQuestState::Acceptable || state == eQuestState::Locked ||
                           (isRunning && !hasPlace));
    AcceptButton.ExternalEvent_SetOnOff(state == eQuestState::Acceptable);
    CompleteButtonCpnt.SetActive(isDone);
    RewardButtonCpnt.SetActive(state == eQuestState::RewardReady);
    UIMgr::CreateReddotObject(&RewardButtonCpnt, {UIQuestHelper::GetRedDotContentsType(quest->QuestType)},
                              {quest->Group});
}
