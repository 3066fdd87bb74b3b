/*
 * Switches the quest tracker between normal quests, repeat hunts, the scan and the damage report.
 * Refresh decides which tabs fit the HUD type and picks a view; InitGroup shows that view and
 * hides the rest. ShowQuests and Fill then hand the tracked quests to the slots. A press on a tab
 * goes straight to InitGroup, and quest events come in through a redraw.
 */
#include "hud/quests/UIHUDQuest.h"

#include <algorithm>

#include "client/model/character/CharInfo.h"
#include "client/model/contents/ContentsMode.h"
#include "client/time/QuestReset.h"
#include "gamedata/lookups/Contents.h"
#include "gamedata/rows/Quest_InfoTable.h"
#include "rules/quest/QuestEvents.h"
#include "rules/quest/TrackedQuests.h"
#include "ui/kit/TutorialMark.h"
#include "ui/layout/LayoutFile.h"
#include "ui/tutorial/TutorialMgr.h"

using namespace GameCoreGroupLowData;

namespace {

const ui::LayoutFile layout{"UIHUDQuest", R"(
    size      330x274
    top-left  0,0     tabs~none 330x30
    top-left  0,36    MainQuestSlot 330x72
    top-left  0,114   SubQuestScrollRect 330x148
    top-left  0,36    HudQuestRepeat 330x226
    top-left  0,34    HudScan
    top-left  0,36    HudDamageReport
)"};

}  // namespace

void UIHUDQuest::Wire() {
    tabs.SetKeys({"CommonUI_0192", "CommonUI_0609", "Option_0647", "Pvp_Record_0013"}, [this](int view) {
        listed = -1;
        InitGroup(eHudQuestSelectType(view));
    });
    RedrawOn(events::QuestNetRecordUpdate, events::OnNotiLevelUp, events::OnRefreshCurrentQuestEffect,
             events::RepeatQuestRecordDayResetEvent, events::StartTutorial);
    Listen(events::QuestHudRefreshAllEvent, [this] {
        listed = -1;
        Redraw();
    });
    Listen(events::OnQuestNormalTabClickEvent, [this] {
        // Dungeons hide the normal quest tab, so the event must not open its view there.
        if (panel.currentHudType != HUDType::Dungeon) InitGroup(eHudQuestSelectType::QuestNormal);
    });
}

void UIHUDQuest::Refresh(HUDType type) {
    using enum eHudQuestSelectType;
    // The report needs a party: it is offered outside the field and not in solo mode.
    const bool isField = type == HUDType::InField, hasReport = !isField && !NetData::isSoloMode();
    tabs[int(QuestNormal)].SetActive(isField);
    const bool hasHunts = GetContentsStateByContentsType(eContentsType::RepeatQuest) != eContentsOpenState::Hide;
    tabs[int(QuestRepeat)].SetActive(isField && hasHunts);
    tabs[int(DamageReport)].SetActive(hasReport);
    // In the field each refresh rebuilds the view last looked at. Elsewhere a view is picked just
    // when the HUD type changes, so a redraw doesn't throw the player off a chosen tab.
    if (isField)
        InitGroup(inField);
    else if (shownFor != type)
        InitGroup(hasReport && NetData::isDungeonMode() ? DamageReport : UnitScan);
    shownFor = type;
}

void UIHUDQuest::InitGroup(eHudQuestSelectType view) {
    using enum eHudQuestSelectType;
    // Remembered in the field alone, so the scan or report of a dungeon doesn't replace the
    // player's choice there.
    if (panel.currentHudType == HUDType::InField) inField = view;
    tabs.SelectSilent(int(view));
    HudScan.SetActive(view == UnitScan);
    HudDamageReport.SetActive(view == DamageReport);
    // The three quest lists are hidden first; ShowQuests and Fill then show what the view needs
    // and has rows for.
    MainQuestSlot.SetActive(false);
    SubQuestScrollRect.SetActive(false);
    HudQuestRepeat.SetActive(false);
    if (view == QuestNormal) ShowQuests();
    if (view == QuestRepeat) Fill(HudQuestRepeat, UIQuestHelper::GetTrackedHunts());
}

void UIHUDQuest::ShowQuests() {
    const Quest_InfoTable* main = UIQuestHelper::GetTrackedMainQuest();
    const uint32_t lesson = TutorialMgr::instance()->CurrentGroup();
    const auto others = UIQuestHelper::GetTrackedQuests(lesson);
    // True when a row below the main quest belongs to the running lesson. Lesson 0 means none and
    // gives false.
    const bool isOfAnother =
        lesson && std::ranges::any_of(others, [=](const auto* quest) { return quest->LinkTutorial == lesson; });
    MainQuestSlot.SetActive(main);
    // The main quest is a list of one row or none, so the callback doesn't run with a null quest.
    MainQuestSlot.Fill(main ? 1 : 0, [this, main, isOfAnother](int, UIHUDQuestSlot& slot) {
        slot.Show(main);
        // Comes after slot.Show, which sets tutorialPlace by the slot's own quest. Here the main
        // row takes the place whenever no other row belongs to the lesson.
        slot.tutorialPlace.SetActive(!isOfAnother);
        // The tag is given once, however often the row is filled.
        if (std::exchange(isMarked, true)) return;
        ui::MarkForTutorial(slot.ButtonTeleport, {.tag = "Quest_Slot_Teleport"});
    });
    Fill(SubQuestScrollRect, others);
}

void UIHUDQuest::Fill(RondoVerticalRect<UIHUDQuestSlot>& list, std::vector<const Quest_InfoTable*> quests) {
    // The player keeps the place in a list that is as long as before.
    const bool isOther = std::exchange(listed, int(quests.size())) != listed;
    // An empty list is hidden, as a count of 0 reads as false.
    list.SetActive(listed);
    list.SetScrollItems(
        listed, [quests](int index, UIHUDQuestSlot& slot) { slot.Show(quests[size_t(index)]); }, isOther);
}
