#pragma once
#include "gamedata/Types.h"
#include "ui/panel/UIMgr.h"
#include "ui/tutorial/TutorialScript.h"

// What tutorials have in common: what must hold before one starts, and steps that many of them have.
namespace tutorial {

using platform::Routine;

// ---- may it start?
bool IsOpen(gamedata::Number contentsType);
bool OwnsItem(const TutorialRun& run);  // the one to pick, where the bag can show it first

bool HasSpareCrest(const TutorialRun& run);  // the one to pick, which isn't worn

// ---- steps that do something by themselves
Routine ShowItem(TutorialRun& run);     // to the front of the bag, which it opens
Routine ShowSecond(TutorialRun& run);   // to the front of the list that is open
Routine ShowSources(TutorialRun& run);  // where one gets the item whose window is open
Routine PressLast(TutorialRun& run);    // what the step before has pointed at
// The same, if that was what the player tapped, and once the tutorial is over: while one runs, some buttons only show.
Routine PressAtEnd(TutorialRun& run);

Routine CloseWindows(TutorialRun& run);  // that stand before the HUD

template <class Panel>
Routine Close(TutorialRun&) {
    UIMgr::Close<Panel>();
    co_return;
}

// ---- steps with which many begin, under the row of their text
constexpr TutorialStep OpenMenu(int row = 0) {
    return {row, eTutorialReadyEventType::ButtonClk, "HudPanel_Btn_MenuList", "hudpanel_menulist"};
}
constexpr TutorialStep OpenBag(int row = 0) {
    return {row, eTutorialReadyEventType::ButtonClk, "HudPanel_Btn_Inventory", "hudpanel_inventory"};
}
constexpr TutorialStep Do(Routine (*act)(TutorialRun&), bool (*isLeftOut)(const TutorialRun&) = nullptr) {
    return {-1, eTutorialReadyEventType::CustomEventUpdate, "", "", {}, act, isLeftOut};
}
constexpr TutorialStep At(int row, TutorialStep step) {
    step.row = row;
    return step;
}
constexpr TutorialStep PickItem(int row) {
    return {row, eTutorialReadyEventType::SelectItem, "", "inventorypanel_invenslot1"};
}
constexpr TutorialStep PressItemButton(int row, std::string_view button = "ItemInfoPanel_Btn_SetLink") {
    return {row, eTutorialReadyEventType::ButtonClk, button, "iteminfopanel_btn_equip"};
}

}  // namespace tutorial
