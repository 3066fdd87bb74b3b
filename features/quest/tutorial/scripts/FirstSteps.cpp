// The first day: how to walk, to follow a quest and to fight.
#include "gamedata/rows/Quest_TutorialTable.h"
#include "ui/tutorial/TutorialScript.h"

using enum eTutorialReadyEventType;

namespace {

constexpr TutorialStep kWalk[] = {
    {0, ButtonClk, "hudpanel_move_action", "hudpanel_move_action"},
    {1, ButtonClk, "HudPanel_Btn_VirtualPad", "hudmenu_virtualpad", TextSide::Right},
    {2, ButtonClk, "Quest_Slot_AutoMove", "Quest_Slot", TextSide::Right},
};
const TutorialScript walk{101000, 3, kWalk, [](TutorialRun& run) {
                              const Quest_TutorialTable* row = run.Row(1010001, 4);
                              return row && !row->FunctionValue1.empty() && row->FunctionValue1[0] != ~0u;
                          }};

constexpr TutorialStep kFight[] = {
    {0, ButtonClk, "HudPanel_Btn_Attak", "hudpanem_btn_attack", TextSide::Left},
    {1, ButtonClk, "HudPanel_Btn_AutoAttack", "hudpanem_btn_auto", TextSide::Left},
};
const TutorialScript fight{202000, 2, kFight};

}  // namespace
