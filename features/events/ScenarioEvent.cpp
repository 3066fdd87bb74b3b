/*
 * Shows the quests of a story event as reward lines and leads to the story quest that is still to
 * be done. GameEvents::QuestsOf gives the quests both to the page and to the red dot rule. Show
 * works out the target of the move button and fills the lines; Hide marks the rewards that are
 * ready as seen, which takes them out of the rule's list.
 */
#include "features/events/ScenarioEvent.h"

#include <algorithm>

#include "client/reddot/ReddotMgr.h"
#include "client/reddot/Seen.h"
#include "gamedata/lookups/Locale.h"
#include "gamedata/lookups/Quest.h"
#include "rules/events/GameEvents.h"
#include "rules/quest/QuestRecords.h"
#include "ui/actions/QuestActions.h"
#include "ui/doors/Quest.h"
#include "ui/layout/LayoutFile.h"
#include "ui/panel/UIMgr.h"

using namespace GameCoreGroupLowData;
using enum eEventType;

namespace {

SeenToday seen{"EventScenario_"};

bool Waits(uint32_t questTid) { return UIQuestHelper::GetQuestState(questTid) == eQuestState::RewardReady; }

ReddotMgr::Rule done{eReddotContentsType::Event_ScenarioClear, {QuestUpdate, LevelUp, TimeUpdate}, [] {
                         ReddotMgr::Values values;
                         for (const Event_InfoTable* event : GameEvents::Listed(GameEvents::Kind::Story))
                             for (const uint32_t quest : GameEvents::QuestsOf(*event))
                                 if (Waits(quest) && !seen.IsSeen(quest)) {
                                     if (values.main.empty()) values.main.push_back(GameEvents::BadgeOf(*event));
                                     // The quest's own id goes in as well, since RewardLine gives
                                     // its button a red dot under that id.
                                     values.main.push_back(quest);
                                 }
                         return values;
                     }};

// The quest of the story that this one asks for.
uint32_t StoryQuestOf(uint32_t questTid) {
    constexpr auto kCompleteQuest = projectvosk_enum::eQuestObjectiveType::QuestObjectiveType_QuestCompleteTarget;
    // Only the first objective of the group counts. The result is 0 for an unknown quest, for one
    // without objectives and for an objective of another type.
    const Quest_InfoTable* quest = GetQuestInfo(questTid);
    const auto* objective = quest ? GetQuestObjectiveInfosByGroup(quest->Objective).First() : nullptr;
    return objective && objective->ObjectiveType == uint32_t(kCompleteQuest) ? objective->Value1.Get(0) : 0;
}

const ui::LayoutFile layouts[] = {{"UIScenarioClearEventContent", R"(
    fill      0,0     column 10  head ScrollRect
)"},
                                  {"UIScenarioClearEventContent.head", R"(
    size      0x46
    left      0,0     TextTitle1~heading 300x40
    right     0,0     QuestMoveBtn~button.blue 200x42
)"}};

}  // namespace

UIScenarioClearEventContent::UIScenarioClearEventContent(ui::Node* parent, const char* name)
    : UIEventContentBase(parent, name) {
    QuestMoveBtn.OnClick(ui::Sound::Press, [this] {
        if (UIMgr::OpenPanel<UIQuestPanel>(uint32_t(moveQuestTid)) && leave) leave();
    });
}

void UIScenarioClearEventContent::Show(const Event_InfoTable& event) {
    auto quests = GameEvents::QuestsOf(event);
    // The title and RewardLine::Show use the quest's row without a check, so quests without one go
    // first.
    std::erase_if(quests, [](uint32_t quest) { return !GetQuestInfo(quest); });
    // With quests that ask for story quests 10, 20 and 30, of which 10 is complete, this finds the
    // second and the button leads to 20. Quests that ask for no story quest are passed over.
    const auto next = std::ranges::find_if(quests, [](uint32_t quest) {
        const uint32_t story = StoryQuestOf(quest);
        return story && !UIQuestHelper::isComplete(story);
    });
    // The first again when all are done.
    moveQuestTid = quests.empty() ? 0 : StoryQuestOf(next == quests.end() ? quests.front() : *next);
    // Zero, from an empty list or a quest without a story quest, turns the button off.
    QuestMoveBtn.SetInteractable(moveQuestTid);
    // Taken before the call, because the list is moved into the callback and the order in which
    // arguments are evaluated is not fixed.
    const int count = int(quests.size());
    ScrollRect.SetScrollItems(
        count,
        [quests = std::move(quests)](int at, RewardLine& line) {
            const uint32_t quest = quests[size_t(at)];
            line.Show(quest, GetLocaleByTid(GetQuestInfo(quest)->Title), Waits(quest),
                      eReddotContentsType::Event_ScenarioClear);
            line.takeBtn.OnClick(ui::Sound::Press, [quest] { UIQuestHelper::OnShowQuestRewardPanel(quest); });
        },
        false);
}

void UIScenarioClearEventContent::Hide(const Event_InfoTable& event) {
    for (const uint32_t quest : GameEvents::QuestsOf(event))
        if (Waits(quest)) seen.Look(quest);
    ReddotMgr::SendEvent(eReddotContentsType::Event_ScenarioClear, {CachingData});
}
