// The first day: how to walk, to follow a quest, to fight, and what one needs for it.
#include "client/model/character/Skills.h"
#include "features/quest/tutorial/Steps.h"
#include "gamedata/rows/Quest_TutorialTable.h"
#include "gamedata/rows/Skill_EnchantTable.h"
#include "rules/skills/SkillEnchant.h"
#include "ui/doors/Inventory.h"

using enum eTutorialReadyEventType;

namespace {

// Lays out the beginner's tours: moving, quest travel, traits, dismantling, fighting, potions, the
// quick slot and skills. Steps that point at something count up from 0, while entries numbered -1
// run a routine in between, to bring an item into view or close a window. The checks pick what a
// tour is about and leave it in run.item or run.second, and the routines and conditions read it
// from there. A routine therefore has to stand directly before the step whose target it prepares.
constexpr TutorialStep kWalk[] = {
    {0, ButtonClk, "hudpanel_move_action", "hudpanel_move_action"},
    {1, ButtonClk, "HudPanel_Btn_VirtualPad", "hudmenu_virtualpad", TextSide::Right},
    {2, ButtonClk, "Quest_Slot_AutoMove", "Quest_Slot", TextSide::Right},
};
// Needs a row whose first value is something other than ~0u, that is 4294967295. A list starting
// with 0 passes, an empty one does not; the tests run in this order so that neither a null row nor
// an empty list is read.
const TutorialScript walk{101000, 3, kWalk, [](TutorialRun& run) {
                              const Quest_TutorialTable* row = run.Row(1010001, 4);
                              return row && !row->FunctionValue1.empty() && row->FunctionValue1[0] != ~0u;
                          }};

// Steps 1 and 2 both live in the popup that the teleport button of step 0 brings up: first its
// text is shown, then its button has to be pressed.
constexpr TutorialStep kTravel[] = {
    {0, ButtonClk, "Quest_Slot_Teleport", "Quest_Slot_Teleport", TextSide::Right},
    {1, EmptyClk, "", "popupmoney_info"},
    {2, ButtonClk, "Popupmoney_Btn_Ok", "popupmoney_btn_ok"},
};
const TutorialScript travel{102000, 3, kTravel};

// Steps 2 and 3 point at the same slot on purpose: the first only explains it, the second waits
// for the press that brings up what step 4 points at.
constexpr TutorialStep kTraits[] = {
    {0, ButtonClk, "HudPanel_Btn_MenuList", "hudpanel_menulist"},
    {1, ButtonClk, "HudPanel_Btn_Characteristic", "hudpanel_characteristic"},
    {2, EmptyClk, "", "characteristicpanel_characteristicSlot"},
    {3, ButtonClk, "CharacteristicPanel_CharacteristicSlot", "characteristicpanel_characteristicSlot"},
    {4, EmptyClk, "", "characteristicpanel_info", TextSide::Left},
    {5, EmptyClk, "", "characteristicpanel_btn_plus", TextSide::Left},
    {6, EmptyClk, "", "characteristicpanel_btn_save", TextSide::Left},
};
// This tour takes two things, one into run.item and one into run.second. If the first is missing,
// the second is not looked up and the check fails.
const TutorialScript traits{
    103000, 7, kTraits, [](TutorialRun& run) { return run.TakeItem(1030003, 461) && run.TakeSecond(1030004, 461); }};

// Step 5 points at the OK button but waits for no button event, so the settings popup may still be
// open afterwards. The -1 entry closes it before step 6 points at the panel beneath.
constexpr TutorialStep kDismantling[] = {
    {0, ButtonClk, "HudPanel_Btn_Inventory", "hudpanel_inventory"},
    {1, ButtonClk, "InvenPanel_Btn_DecompositionNormal", "inventorypanel_btndecomposition"},
    {2, ButtonClk, "DisassemblePanel_Normal_Btn_Setting", "disassemblepanel_btnsetting"},
    {3, EmptyClk, "", "disassemblesetting_optioncenter"},
    {4, EmptyClk, "", "disassemblesetting_checkcombatpower"},
    {5, EmptyClk, "", "disassemblesetting_btnok"},
    {-1, CustomEventUpdate, "", "", {}, tutorial::Close<UIDisassembleSettintPopup>},
    {6, EmptyClk, "", "disassemblepanel_btnautoreg"},
    {7, EmptyClk, "", "disassemblepanel_btndsmb"},
};
// The step count is given as 0 here because the number of rows may vary; the check accepts 8 or 9
// and refuses anything else. The table has eight numbered steps, 0 to 7, so with 9 rows one text
// is left over, and it is marked as unused: 9 - 1 = 8.
const TutorialScript dismantling{104000, 0, kDismantling, [](TutorialRun& run) {
                                     if (run.rows.size() == 9) run.unusedText = 6;
                                     return run.rows.size() == 8 || run.rows.size() == 9;
                                 }};

constexpr TutorialStep kClassQuests[] = {
    {0, ButtonClk, "HudPanel_Btn_MenuList", "hudpanel_menulist"},
    {1, ButtonClk, "Quest_Btn", "hudmenu_Quest_Btn"},
    {2, ButtonClk, "QuestClassMainTab_Btn", "QuestClassMainTab_Btn"},
    {3, EmptyClk, "", "QuestMainCneter", TextSide::Above},
    {4, ButtonClk, "ChangeJobInfO_btn", "ChangeJobInfO_btn"},
};
const TutorialScript classQuests{201000, 5, kClassQuests};

constexpr TutorialStep kFight[] = {
    {0, ButtonClk, "HudPanel_Btn_Attak", "hudpanem_btn_attack", TextSide::Left},
    {1, ButtonClk, "HudPanel_Btn_AutoAttack", "hudpanem_btn_auto", TextSide::Left},
};
const TutorialScript fight{202000, 2, kFight};

// Steps 0 and 2 point at the same place but wait for different events: opening the choice, then
// picking from it.
constexpr TutorialStep kPotion[] = {
    {0, ButtonClk, "HudPanel_Btn_PotionOpenSlot", "hudpanel_selectpotion", TextSide::Above},
    {1, EmptyClk, "", "hudpanel_potions", TextSide::Above},
    {2, ButtonClk, "HudPanel_Btn_PotionSelectSlot", "hudpanel_selectpotion", TextSide::Left},
};
const TutorialScript potion{202010, 3, kPotion};

// ShowItem has to come between opening the bag and step 1, which points at the first slot whatever
// lies in it. Steps 2 and 3 share a target too, but step 3 waits for a custom message and not for
// a button.
constexpr TutorialStep kQuickSlot[] = {
    {0, ButtonClk, "HudPanel_Btn_Inventory", "hudpanel_inventory"},
    {-1, CustomEventUpdate, "", "", {}, tutorial::ShowItem},
    {1, SelectItem, "", "inventorypanel_invenslot1"},
    {2, ButtonClk, "QuickSlot_RegisterItem", "hudpanel_quickslot1", TextSide::Above},
    {3, CustomEventMsg, "QuickSlot_Auto_Active", "hudpanel_quickslot1", TextSide::Above},
};
// OwnsItem is given the run only after TakeItem has filled in the item; turned round, it would ask
// about an item not yet chosen.
const TutorialScript quickSlot{202020, 4, kQuickSlot,
                               [](TutorialRun& run) { return run.TakeItem(2020202, 23) && tutorial::OwnsItem(run); }};

// The tour goes from the bag to the skill window, so CloseWindows stands before step 3: the menu
// button belongs to the HUD. From step 6 on, the subject is run.second, the skill, and no longer
// run.item, the book.
constexpr TutorialStep kSkillBook[] = {
    {0, ButtonClk, "HudPanel_Btn_Inventory", "hudpanel_inventory"},
    {-1, CustomEventUpdate, "", "", {}, tutorial::ShowItem},
    {1, SelectItem, "", "inventorypanel_invenslot1"},
    {-1, CustomEventUpdate, "", "", {}, tutorial::ShowSources},
    {2, ButtonClk, "ItemInfoPanel_Btn_SetLink", "iteminfopanel_btn_equip"},
    {-1, CustomEventUpdate, "", "", {}, tutorial::CloseWindows},
    {3, ButtonClk, "HudPanel_Btn_MenuList", "hudpanel_menulist"},
    {4, ButtonClk, "HudPanel_Btn_Skill", "hudpanel_skill"},
    {5, EmptyClk, "", "skillpanel_panel", TextSide::Left},
    {-1, CustomEventUpdate, "", "", {}, tutorial::ShowSecond},  // where the next step points
    {6, SelectItem, kSecondPick, "skillpanel_firstslot", TextSide::Left},
    {7, ButtonClk, "QuickSlot_RegisterItem", "hudpanel_quickslot2", TextSide::Above},
};
// All four must hold, and the last keeps out players who know the skill already, for whom the book
// would teach nothing. HasSkill reads run.second, so it has to follow TakeSecond.
const TutorialScript skillBook{202030, 8, kSkillBook, [](TutorialRun& run) {
                                   return tutorial::IsOpen(eContentsType::Skill) && run.TakeItem(2020302, 23) &&
                                          tutorial::OwnsItem(run) && run.TakeSecond(2020307, 72) &&
                                          !NetData::HasSkill(uint32_t(run.second));
                               }};

// Looks up the enchant step for the skill at its present level. An unknown skill, or a level
// without a step, counts as a risk and gives true; otherwise the rate decides: 0 gives false, 30
// gives true.
bool MayLoseLevel(const TutorialRun& run) {
    const auto* skill = NetData::GetSkillInfo(uint32_t(run.second));
    const Skill_EnchantTable* next = skill ? SkillLogic::GetEnchantStep(skill->SkillTid, skill->SkillLevel) : nullptr;
    return !next || next->EnchantFailGradeDownRate;
}
// ShowSecond runs twice because two windows are involved: once in the skill window, so that the
// enchant window takes over the right skill, and once more in the enchant window, so that this
// skill lies in the first slot for step 3.
constexpr TutorialStep kSkillLevels[] = {
    {0, ButtonClk, "HudPanel_Btn_MenuList", "hudpanel_menulist"},
    {1, ButtonClk, "HudPanel_Btn_Skill", "hudpanel_skill"},
    {-1, CustomEventUpdate, "", "", {}, tutorial::ShowSecond},  // the first one is taken by the next window
    {2, ButtonClk, "Skillpanel_Btn_SkillEnchant", "skillpanel_btn_skillenchant", TextSide::Above},
    {-1, CustomEventUpdate, "", "", {}, tutorial::ShowSecond},
    {3, SelectMaskClk, "", "skillpanel_firstslot", TextSide::Left},
    {4, EmptyClk, "", "skillenchantpanel_panel", TextSide::Right},
    {5, SelectMaskClk, "", "skillenchantpanel_btn_enchant", TextSide::Above},
    {-1, CustomEventUpdate, "", "", {}, tutorial::PressAtEnd, MayLoseLevel},
};
// Uses run.second alone, which ShowSecond and MayLoseLevel both read; run.item has no part in this
// tour.
const TutorialScript skillLevels{
    202070, 6, kSkillLevels,
    [](TutorialRun& run) { return tutorial::IsOpen(eContentsType::SkillEnchant) && run.TakeSecond(2020704, 75); }};

}  // namespace
