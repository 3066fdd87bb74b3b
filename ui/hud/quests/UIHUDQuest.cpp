/*
 * Draws the HUD's quest tracker: the main quest in a slot of its own and, below it, the other
 * tracked quests or the hunts, with further tabs for a scan and a damage report. Refresh decides
 * which tabs the stage allows and which view to show, InitGroup switches the widgets to that view,
 * and ShowQuests fills the slots. A slot draws itself from its quest's state and keeps the quest
 * for later presses, which follow it or travel to it.
 */
#include "ui/hud/quests/UIHUDQuest.h"

#include <ranges>

#include "client/model/character/CharInfo.h"
#include "client/model/contents/ContentsMode.h"
#include "client/time/QuestReset.h"
#include "gamedata/lookups/Contents.h"
#include "gamedata/lookups/Locale.h"
#include "gamedata/lookups/Quest.h"
#include "platform/text/Format.h"
#include "rules/quest/QuestEvents.h"
#include "rules/quest/QuestRecords.h"
#include "rules/quest/QuestRewards.h"
#include "rules/quest/TrackedQuests.h"
#include "ui/framework/actions/QuestActions.h"
#include "ui/framework/kit/TutorialMark.h"
#include "ui/framework/layout/LayoutFile.h"
#include "ui/framework/message/Messages.h"
#include "ui/framework/tutorial/TutorialMgr.h"

using namespace GameCoreGroupLowData;

namespace {

// HudScan and HudDamageReport lie over the place of the quest slots, so InitGroup has to hide the
// ones that aren't in view.
const ui::LayoutFile layout{"UIHUDQuest", R"(
    size      330x274
    top-left  0,0     tabs~none 330x30
    top-left  0,36    MainQuestSlot 330x70
    top-left  0,112   SubQuestScrollRect 330x136
    top-left  0,34    HudScan
    top-left  0,36    HudDamageReport
)"};

// The steps that are open, as many as a row has room for, with how much of each is done.
std::string StepText(const Quest_InfoTable& quest) {
    std::string text;
    // Finished steps are skipped before two are taken: with the first of four done, the second and
    // third show. A step at 3 of 10 ends in (3/10), and a line break goes before the second only.
    // A quest without a record gives an empty text.
    if (const Record_NetQuestData* line = UIQuestHelper::GetRecordOfQuest(quest.TID))
        for (const auto& step : line->Objectives | std::views::filter([](auto& each) { return !each.isComplete; }) |
                                    std::views::take(2))
            text += platform::Format("{0}{1} ({2:N0}/{3:N0})", text.empty() ? "" : "\n",
                                     GetLocaleByTid(step.LowObjective->ObjectiveTitle), step.CurrentValue,
                                     step.LowObjective->CompleteValue);
    return text;
}

// Summons are drawn, not only taken.
bool IsSummon(const Quest_InfoTable& quest) {
    return quest.QuestType == uint8_t(eQuestType::PolymorphSummonQuest) || quest.QuestType == uint8_t(eQuestType::PetSummonQuest);
}

// Gives a text key. Main and sub quests that can be accepted show a fixed caption, and a done
// quest shows a shared one, except a summon, which keeps its own title. In all other cases the
// quest's title is used, also for an acceptable quest of another type.
std::string_view TitleKey(const Quest_InfoTable& quest, eQuestState state) {
    const auto type = eQuestType(quest.QuestType);
    if (state == eQuestState::Acceptable && type == eQuestType::Main) return "Quest_014";
    if (state == eQuestState::Acceptable && type == eQuestType::Sub) return "Quest_016";
    return state == eQuestState::Done && !IsSummon(quest) ? "CommonUI_0213" : quest.Title;
}
std::string StateText(const Quest_InfoTable& quest, eQuestState state) {
    const auto type = eQuestType(quest.QuestType);
    switch (state) {
        case eQuestState::Running:
            return StepText(quest);
        case eQuestState::RewardReady:
            return std::string(GetLocaleByTid(UIQuestHelper::isQuestRouletteFreePossible(quest.TID) ? "CommonUI_1548"
                                                                                                    : "CommonUI_1545"));
        case eQuestState::Acceptable:
            return std::string(GetLocaleByTid(type == eQuestType::Main  ? "Quest_015"
                                              : type == eQuestType::Sub ? "Quest_017"
                                                                        : "CommonUI_1546"));
        case eQuestState::Locked:
            return GetLocaleFormatByTid("CommonUI_1550", quest.OpenLv);
        // Done leaves the switch and shares the text below with any state that isn't listed;
        // summons get a different one there.
        case eQuestState::Done:
            break;
    }
    return std::string(GetLocaleByTid(IsSummon(quest) ? "CommonUI_1549" : "CommonUI_1547"));
}

}  // namespace

UIHUDQuestSlot::UIHUDQuestSlot() {
    ButtonScreen.SetRole(ui::Role::WholeRow);
    ContentsText.SetRole(ui::Role::Message);
    ButtonScreen.OnClick([this] { GoOn(); });
    ButtonTeleport.OnClick(40024, [this] {
        // The quest is null until Show has run, so this press and GoOn both check it.
        if (quest) UIQuestHelper::TravelToQuest(quest->TID);
    });
    ui::MarkForTutorial(ButtonScreen, {.button = "Quest_Slot_AutoMove"});
    ui::MarkForTutorial(ButtonTeleport, {.button = "Quest_Slot_Teleport"});
}

void UIHUDQuestSlot::GoOn() {
    if (!quest) return;
    // Asked again at the press, because the state may have changed since the slot was drawn.
    const eQuestState state = UIQuestHelper::GetQuestState(quest->TID);
    // A done quest makes no sound here; one to accept plays 40013, the others 40003.
    if (state != eQuestState::Done) ui::PlaySound(state == eQuestState::Acceptable ? 40013 : 40003);
    // A done summon ends in a toast, while other done quests still go on to FollowQuest.
    if (state == eQuestState::Done && IsSummon(*quest))
        return UIMgr::ShowToastMessage(eToastType::Type_Error, GetLocaleByTid("CommonUI_1544"));
    UIQuestHelper::FollowQuest(quest->TID);
}

// The quest must not be null, as it is read at once. The slot keeps the pointer, not a copy, so
// the table row has to live as long as the slot can be pressed.
void UIHUDQuestSlot::Show(const Quest_InfoTable* to) {
    quest = to;
    const eQuestState state = UIQuestHelper::GetQuestState(quest->TID);
    const auto type = eQuestType(quest->QuestType);
    questTypeDecoIcon.SetSprite(type == eQuestType::Main          ? "icon_quest_type_main"
                                : type == eQuestType::ClassChange ? "icon_quest_type_class"
                                                                  : "icon_quest_type_sub");
    QuestTitleText.Set(GetLocaleByTid(TitleKey(*quest, state)));
    ContentsText.Set(StateText(*quest, state));
    QuestRewerdGetObj.SetActive(state == eQuestState::RewardReady);
    // The TID serves as the condition: a quest whose teleport TID is 0 shows no button.
    ButtonTeleport.SetActive(UIQuestHelper::GetQuestTeleportTid(quest->TID));
    // Compared only while drawing, so a change of the followed quest appears with the next redraw.
    selectFrame.SetActive(quest->TID == UIQuestHelper::GetCurrentSelectQuestTid());
}

void UIHUDQuest::Wire() {
    // The keys stand in the order of eHudQuestSelectType, since the index of a tab is cast to it.
    // Setting listed to -1, which no list size equals, makes the next list count as another one
    // even if it has as many rows as the last.
    tabs.SetKeys({"CommonUI_0192", "CommonUI_0609", "Option_0647", "Pvp_Record_0013"}, [this](int view) {
        listed = -1;
        InitGroup(eHudQuestSelectType(view));
    });
    constexpr float kRow = 64;  // a title and two steps
    MainQuestSlot.SetCell({0, kRow});
    SubQuestScrollRect.SetCell({0, kRow});
    RedrawOn(events::QuestNetRecordUpdate, events::OnNotiLevelUp, events::OnRefreshCurrentQuestEffect,
             events::RepeatQuestRecordDayResetEvent, events::StartTutorial);
}

void UIHUDQuest::Refresh(HUDType type) {
    using enum eHudQuestSelectType;
    // The damage report is offered outside the field and only when the mode isn't solo; the two
    // quest tabs are offered in the field, hunts only if their content isn't hidden.
    const bool isField = type == HUDType::InField, hasReport = !isField && !NetData::isSoloMode();
    tabs[int(QuestNormal)].SetActive(isField);
    const bool hasHunts = GetContentsStateByContentsType(eContentsType::RepeatQuest) != eContentsOpenState::Hide;
    tabs[int(QuestRepeat)].SetActive(isField && hasHunts);
    tabs[int(DamageReport)].SetActive(hasReport);
    // In the field each refresh returns to the view last chosen there. Elsewhere a view is picked
    // only when the HUD type changes, so a redraw after an event leaves the player's tab alone:
    // who enters a dungeon in a party starts with the damage report, and after a switch to the
    // scan stays there.
    if (isField)
        InitGroup(inField);
    else if (shownFor != type)
        InitGroup(hasReport && NetData::isDungeonMode() ? DamageReport : UnitScan);
    // Stored after the comparison above. A visit to the field changes it too, so the next dungeon
    // starts with a fresh choice.
    shownFor = type;
}

void UIHUDQuest::InitGroup(eHudQuestSelectType view) {
    using enum eHudQuestSelectType;
    // Only a view chosen in the field is remembered; what is looked at in a dungeon doesn't
    // replace it.
    if (panel.currentHudType == HUDType::InField) inField = view;
    // Selected silently, because the handler of the tabs calls InitGroup itself and resets listed,
    // which would cost the player the place in the list.
    tabs.SelectSilent(int(view));
    HudScan.SetActive(view == UnitScan);
    HudDamageReport.SetActive(view == DamageReport);
    if (view == QuestNormal || view == QuestRepeat) return ShowQuests();
    MainQuestSlot.SetActive(false);
    SubQuestScrollRect.SetActive(false);
}

void UIHUDQuest::ShowQuests() {
    const Quest_InfoTable* main = UIQuestHelper::GetTrackedMainQuest();
    MainQuestSlot.SetActive(main);
    // One row or none: without a main quest the function isn't needed for any slot, so Show gets
    // no null.
    MainQuestSlot.Fill(main ? 1 : 0, [this, main](int, UIHUDQuestSlot& slot) {
        slot.Show(main);
        // The exchange returns false the first time only, so the two tags are set once, however
        // often the slot is filled.
        if (std::exchange(isMarked, true)) return;
        ui::MarkForTutorial(slot.ButtonScreen, {.tag = "Quest_Slot"});
        ui::MarkForTutorial(slot.ButtonTeleport, {.tag = "Quest_Slot_Teleport"});
    });
    // Tab 1 is QuestRepeat. The choice is read from the tabs, so InitGroup must have selected the
    // view before it calls this.
    const auto quests = tabs.Selected() == 1 ? UIQuestHelper::GetTrackedHunts()
                                             : UIQuestHelper::GetTrackedQuests(TutorialMgr::instance()->CurrentGroup());
    // The player keeps the place in a list that is as long as before.
    const bool isOther = std::exchange(listed, int(quests.size())) != listed;
    SubQuestScrollRect.SetActive(!quests.empty());
    // With five rows after five, isOther is false, even if the quests differ; six after five, or
    // any number after the -1 of a tab switch, makes it true. The function holds its own copy of
    // the quests, so it can fill rows after this method has returned.
    SubQuestScrollRect.SetScrollItems(
        listed, [quests](int index, UIHUDQuestSlot& slot) { slot.Show(quests[size_t(index)]); }, isOther);
}
