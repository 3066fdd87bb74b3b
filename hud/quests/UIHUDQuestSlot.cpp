/*
 * Draws one tracked quest and acts on presses. Show takes the quest's state and derives title,
 * lines, icons and tutorial marks from it; GoOn and GoThere later use the quest that Show stored.
 * Normally the row goes on with the quest and ButtonTeleport travels to its place, but certain
 * tutorial lessons swap these two. Both ways also report the press to the tutorial.
 */
#include "hud/quests/UIHUDQuestSlot.h"

#include "client/requests/Ports.h"
#include "gamedata/lookups/Locale.h"
#include "gamedata/rows/Quest_InfoTable.h"
#include "gamedata/rows/Quest_ObjectiveTable.h"
#include "platform/text/Format.h"
#include "rules/quest/QuestRecords.h"
#include "rules/quest/QuestRewards.h"
#include "rules/texts/IconNames.h"
#include "ui/actions/QuestActions.h"
#include "ui/kit/QuestColours.h"
#include "ui/kit/TutorialMark.h"
#include "ui/layout/LayoutFile.h"
#include "ui/message/Messages.h"
#include "ui/panel/Ports.h"
#include "ui/tutorial/TutorialMgr.h"

using namespace GameCoreGroupLowData;

namespace {

const ui::LayoutFile row{"UIHUDQuestSlot", R"(
    size      0x70
    fill      0,0    ButtonScreen~plate
    fill      0,0    tutorialPlace~none
    fill      0,0    selectFrame~selected
    fill      0,0    completeFrame~selected
    left      10,0   questTypeDecoIcon~medal 30x30
    top-left  50,4   QuestTitleText~text.name 210x20
    top-left  50,24  column 1  lines
    right     10,0   row 4  QuestArrowObj=chevron-right@26 QuestRewerdGetObj=gift@26 LockLevelGroup=lock@20 ButtonTeleport=map-marker@34~button.sign
)"};
const ui::LayoutFile line{"UIHUDQuestSlotItem", R"(
    size   214x15
    left   0,0  ContentsText~none 146x15
    left   0,0  ContentsNotViewValueText~none 214x15
    right  0,0  ContentsValueText~hud.line
)"};

// An acceptable main or sub quest shows a fixed title instead of its own, and so does a finished
// quest that doesn't end with a wheel. The rest show quest.Title.
std::string_view TitleKey(const Quest_InfoTable& quest, eQuestState state) {
    const auto type = eQuestType(quest.QuestType);
    if (state == eQuestState::Acceptable && type == eQuestType::Main) return "Quest_014";
    if (state == eQuestState::Acceptable && type == eQuestType::Sub) return "Quest_016";
    return state == eQuestState::Done && !UIQuestHelper::EndsWithWheel(quest) ? "CommonUI_0213" : quest.Title;
}
// Gives the single line for a quest that isn't running. Running returns an empty text, because
// Show lists the steps of such a quest instead. Done leaves the switch and gets its text from the
// last line.
std::string StateText(const Quest_InfoTable& quest, eQuestState state) {
    const auto type = eQuestType(quest.QuestType);
    switch (state) {
        case eQuestState::Running:
            return {};
        case eQuestState::RewardReady:
            return std::string(GetLocaleByTid(UIQuestHelper::isQuestRouletteFreePossible(quest.TID) ? "CommonUI_1548"
                                                                                                    : "CommonUI_1545"));
        case eQuestState::Acceptable:
            return std::string(GetLocaleByTid(type == eQuestType::Main  ? "Quest_015"
                                              : type == eQuestType::Sub ? "Quest_017"
                                                                        : "CommonUI_1546"));
        case eQuestState::Locked:
            return GetLocaleFormatByTid("CommonUI_1550", quest.OpenLv);
        case eQuestState::Done:
            break;
    }
    return std::string(GetLocaleByTid(UIQuestHelper::EndsWithWheel(quest) ? "CommonUI_1549" : "CommonUI_1547"));
}

// Some lessons are about the way to a quest's place, others about its price.
bool TeachesWalk() {
    const uint32_t lesson = TutorialMgr::instance()->CurrentGroup();
    return lesson == 101000 || lesson == 11200;
}
// During these lessons GoOn turns into GoThere. The numbers differ from those in TeachesWalk, so a
// press that ButtonTeleport hands to GoOn isn't turned back into travel.
bool TeachesTeleport() {
    const uint32_t lesson = TutorialMgr::instance()->CurrentGroup();
    return lesson == 10300 || lesson == 10800;
}

}  // namespace

// Picks between two texts at the same place. With a value such as (3/10) the narrow one, 146 wide,
// leaves room at the right; without one the text gets the full 214.
void UIHUDQuestSlotItem::Show(std::string_view text, std::string_view value) {
    ContentsText.SetActive(!value.empty());
    ContentsNotViewValueText.SetActive(value.empty());
    (value.empty() ? ContentsNotViewValueText : ContentsText).Set(text);
    ContentsValueText.Set(value);
}

UIHUDQuestSlot::UIHUDQuestSlot() {
    ButtonScreen.OnClick([this] { GoOn(); });
    ButtonTeleport.OnClick(ui::Sound::Select, [this] {
        // The lesson is looked up at each press, since it can change while the slot stays on
        // screen.
        if (!TeachesWalk()) return GoThere();
        GoOn();
        // Reported under the row's own name, as the press did what the row does.
        ports::CallTutorialInputData(ports::kTutorialButton, "Quest_Slot_AutoMove");
    });
    // The names given here match those that the two press handlers report to the tutorial.
    ui::MarkForTutorial(ButtonScreen, {.button = "Quest_Slot_AutoMove"});
    ui::MarkForTutorial(ButtonTeleport, {.button = "Quest_Slot_Teleport"});
    ui::MarkForTutorial(tutorialPlace, {.tag = "Quest_Slot"});
    ui::MarkForTutorial(TutorialTeleportPosObj, {.tag = "hudquestlot_btn_teleport"});
    ui::WhileShown(&completeFrame, [this] { return ui::FadeTo(&completeFrame, 0.1f, 0.7).PingPong(); });
    ui::WhileShown(&QuestRewerdGetObj, [this] {
        return ui::ScaleTo(&QuestRewerdGetObj, {1.25f, 1.25f}, 0.7).PingPong();
    });
    ui::WhileShown(&QuestArrowObj, [this] { return ui::FadeTo(&QuestArrowObj, 0.2f, 0.6).PingPong(); });
}

void UIHUDQuestSlot::GoThere() {
    if (quest) UIQuestHelper::TravelToQuest(quest->TID);
}

void UIHUDQuestSlot::GoOn() {
    // Before the first Show there is no quest, and a press does nothing.
    if (!quest) return;
    if (TeachesTeleport()) {
        GoThere();
        return ports::CallTutorialInputData(ports::kTutorialButton, "Quest_Slot_Teleport");
    }
    ports::CallTutorialInputData(ports::kTutorialButton, "SubQuest_Tab_Btn");
    const eQuestState state = UIQuestHelper::GetQuestState(quest->TID);
    // ButtonTeleport is on when Show found a place for the quest, so this means a quest that is
    // accepted somewhere else. Such a press plays no sound here, and neither does one on a
    // finished quest.
    const bool isWithSomebody = state == eQuestState::Acceptable && ButtonTeleport.IsSwitchedOn();
    if (state != eQuestState::Done && !isWithSomebody)
        ui::PlaySound(state == eQuestState::Acceptable ? ui::Sound::QuestAccept : ui::Sound::Press);
    // A finished quest with a wheel gets a message and isn't followed; other finished quests go on
    // to FollowQuest.
    if (state == eQuestState::Done && UIQuestHelper::EndsWithWheel(*quest)) return UIMgr::Refuse("CommonUI_1544");
    UIQuestHelper::FollowQuest(quest->TID);
}

// Needs a quest, as the pointer is read at once. Slots are filled again for other quests, so each
// part is set both ways, on or off, and nothing of the former quest remains.
void UIHUDQuestSlot::Show(const Quest_InfoTable* to) {
    quest = to;
    const eQuestState state = UIQuestHelper::GetQuestState(quest->TID);
    const bool isRunning = state == eQuestState::Running;
    questTypeDecoIcon.SetSprite(ResourcesLoader::GetQuestSlotDecoIconSprite(quest->QuestType));
    QuestTitleText.Set(GetLocaleByTid(TitleKey(*quest, state)));
    QuestTitleText.SetColor(ui::ColourOfQuest(quest->QuestType));

    size_t shown = 0;
    // A running quest gets a line per step: 3 done of 10 reads (3/10). Other states fill one line
    // with StateText.
    if (isRunning)
        for (const auto& step : UIQuestHelper::GetRecordOfQuest(quest->TID)->Objectives)
            lines[int(shown++)].Show(
                GetLocaleByTid(step.LowObjective->ObjectiveTitle),
                platform::Format("({0:N0}/{1:N0})", step.CurrentValue, step.LowObjective->CompleteValue));
    else
        lines[int(shown++)].Show(StateText(*quest, state));
    for (int at = 0; at < lines.size(); ++at) lines[at].SetActive(size_t(at) < shown);

    QuestRewerdGetObj.SetActive(state == eQuestState::RewardReady);
    completeFrame.SetActive(state == eQuestState::RewardReady);
    LockLevelGroup.SetActive(state == eQuestState::Locked);
    // A teleport id of 0 means that the quest has no place to travel to.
    const bool hasPlace = UIQuestHelper::GetQuestTeleportTid(quest->TID);
    ButtonTeleport.SetActive(hasPlace);
    // The arrow stands in for the teleport button on acceptable quests, so the two don't show
    // together.
    QuestArrowObj.SetActive(state == eQuestState::Acceptable && !hasPlace);
    const uint32_t lesson = TutorialMgr::instance()->CurrentGroup();
    // Lesson 0 means that none is running; without the first test, quests whose LinkTutorial is 0
    // would be marked.
    const bool isOfLesson = lesson && quest->LinkTutorial == lesson;
    // For the main quest UIHUDQuest::ShowQuests sets this again afterwards; TutorialTeleportPosObj
    // keeps the value from here.
    tutorialPlace.SetActive(isOfLesson);
    TutorialTeleportPosObj.SetActive(isOfLesson);
    // Compared when the row is filled, so the frame moves to another quest once the rows are shown
    // again.
    selectFrame.SetActive(quest->TID == UIQuestHelper::GetCurrentSelectQuestTid());
}
