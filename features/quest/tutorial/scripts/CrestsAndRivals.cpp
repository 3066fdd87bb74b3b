// Crests, from the dungeon where they are found to their awakening; and whom one can beat: other players, and bosses.
#include <algorithm>

#include "client/model/items/Gear.h"
#include "client/model/items/Inventory.h"
#include "features/quest/tutorial/Steps.h"
#include "gamedata/Types.h"
#include "gamedata/lookups/Accessory.h"
#include "gamedata/rows/Item_CrestTable.h"
#include "gamedata/rows/Quest_TutorialTable.h"
#include "platform/ui/Button.h"
#include "ui/kit/TutorialMark.h"

using enum eTutorialReadyEventType;

namespace {

// Lays out the guided tours of the crest windows, the proving tower, the five contests and the
// boss lists as constant step tables, each wrapped in a script with its number. Every table begins
// by opening the menu, then goes on to a HUD button and into one panel. Where a tour needs a
// certain crest, the script's check stores it in run.item before the steps run; ShowCrest and the
// conditions read it from there. run.second serves wearCrest alone, as a count of open slots. The
// contests and the boss lists share numbered steps, so those keep their place in each table that
// uses them.
constexpr TutorialStep kMenu = tutorial::OpenMenu();
// Carries the number 1, so it fits only straight after kMenu; crestDungeon and provingTower both
// use it that way.
constexpr TutorialStep kDungeons{1, ButtonClk, "HudPanel_Btn_Dungeon", "hudpanel_dungeon"};
constexpr TutorialStep kCrests{1, ButtonClk, "HudPanel_Btn_Crest", "hudpanel_crest"};

constexpr TutorialStep kCrestDungeon[] = {
    kMenu,
    kDungeons,
    {2, EmptyClk, "", "dungeonpanel_card_crest"},
    {3, ButtonClk, "DungeonPanel_Btn_EnterBtnCrest", "dungeonpanel_enter_crest"},
    {4, EmptyClk, "", "crestdungeonpanel_rewardcnt", TextSide::Left},
    {5, EmptyClk, "", "dungeonpanel_steppower", TextSide::Right},
    {6, EmptyClk, "", "crestdungeonpanel_list"},
    tutorial::Do(tutorial::PressLast),
};
// The 7 is one above the highest step number, 6. The Do entry at the end adds nothing to it, so it
// changes when a numbered step is added, not when a routine is.
const TutorialScript crestDungeon{210000, 7, kCrestDungeon};

// Compares the kind (Tid), not a single crest, so one copy out of several is enough; an empty list
// gives false. run.item must be filled in before this is called.
bool OwnsCrest(const TutorialRun& run) {
    for (const auto& crest : NetData::GetCrestInfos())
        if (crest->Tid == run.item) return true;
    return false;
}
platform::Routine ShowCrest(TutorialRun& run) {
    // Asked again here although the checks of enhanceCrest and refineCrest asked already, because
    // the crest may have gone since then. The routine does not stop on a loss: the event is still
    // sent and the frame still awaited.
    run.isLost = !OwnsCrest(run);
    co_await platform::NextFrame();  // the window is there by then
    // Brings the crest to the front of the list. Later steps point at pickingwindow_invenslot1, a
    // fixed place, so without this they would point at whatever happens to lie first.
    EventListner::TriggerEvent(events::ShowFirstForTutorial, run.item);
    co_await platform::EndOfFrame();
}

// Reads the count that the check of wearCrest put into run.second: 0 gives false, 1 or more gives
// true. In this script run.second is neither an item nor a serial.
bool HasOpenSlot(const TutorialRun& run) { return run.second != 0; }
// Steps 3 and 4 belong together: the first presses the slot, the second confirms the popup for
// opening it. Both carry HasOpenSlot so that they are decided alike; with the condition on one
// alone, the tour could wait for a popup that nobody opened.
constexpr TutorialStep kWearCrest[] = {
    kMenu,
    kCrests,
    tutorial::Do(ShowCrest),
    {2, EmptyClk, "", "crestpanel_mainpos", TextSide::Right},
    {3, ButtonClk, "Crestpanel_Btn_FirstAttackSlot", "crestpanel_firstattackslot", TextSide::Right, {}, HasOpenSlot},
    {4, ButtonClk, "Crestpanel_Btn_AttackSlotOpen", "popupmoney_btn_ok", TextSide::Above, {}, HasOpenSlot},
    {5, SelectItem, "", "pickingwindow_invenslot1"},
    tutorial::Do(tutorial::ShowSources),
    {6, EmptyClk, "", "iteminfopanel_btn_equip"},
    tutorial::Do(tutorial::PressAtEnd),
};
const TutorialScript wearCrest{
    210010, 7, kWearCrest, [](TutorialRun& run) {
        // Fetched first but tested last; the row has to exist and its first value must not be 0,
        // since that value is used as the slot type below.
        const Quest_TutorialTable* slot = run.Row(2100104, 244);
        // The order matters: HasSpareCrest is handed the run after TakeItem has put the crest into
        // it, and slot is tested for null before it is read.
        if (!tutorial::IsOpen(eContentsType::Crest) || !run.TakeItem(2100106, 245) || !tutorial::HasSpareCrest(run) ||
            !slot || !slot->FunctionValue1.Get(0))
            return false;
        // Counted once, when the check runs. HasOpenSlot sees this number and not the state at the
        // time of the step.
        run.second = NetData::GetCrestOpenSlotCnt(projectvosk_enum::eEquipSlotType(slot->FunctionValue1.Get(0)));
        return true;
    }};

// Takes the grade at which the warning begins for this crest's enchant group, and looks for an
// owned crest of the same kind at or above it. With a limit of 5, crests of grades 2 and 4 give
// false, grades 2 and 5 give true.
bool MayBeLost(const TutorialRun& run) {  // any of them: the window may show each
    const Item_CrestTable* row = GameCoreGroupLowData::GetCrestInfoByTid(uint32_t(run.item));
    // Without a table row the limit is 0, which every grade reaches, so an unknown crest counts as
    // one that may be lost. The result is then false only if no such crest is owned.
    const uint32_t risky =
        row ? GameCoreGroupLowData::GetCrestMinWarningEnchantGradeByEnchantGroup(row->CrestEnchantGroup) : 0;
    return std::ranges::any_of(NetData::GetCrestInfos(), [&](const auto& crest) {
        return crest->Tid == run.item && crest->EnchantGrade >= risky;
    });
}
// ShowCrest stands after the tab is pressed, so that the enchant tab is the one to put the crest
// first, and before step 3, which points at the first slot.
constexpr TutorialStep kEnhanceCrest[] = {
    kMenu,
    kCrests,
    {2, ButtonClk, "CrestPanel_Btn_EnchantTap", "CrestPanel_Btn_EnchantTap"},
    tutorial::Do(ShowCrest),
    {3, SelectItem, "", "pickingwindow_invenslot1"},
    {4, ButtonClk, "ItemInfoPanel_Btn_SetLink", "iteminfopanel_btn_equip"},
    {5, EmptyClk, "", "CrestPanel_TargetEnchantInfo", TextSide::Right},
    {6, SelectMaskClk, "", "CrestPanel_Btn_Enchant", TextSide::Above},
    tutorial::Do(tutorial::PressAtEnd, MayBeLost),
};
// TakeItem comes first because OwnsCrest compares against run.item; if it fails, && leaves the
// rest unasked.
const TutorialScript enhanceCrest{210020, 7, kEnhanceCrest, [](TutorialRun& run) {
                                      return run.TakeItem(2100204, 241) &&
                                             tutorial::IsOpen(eContentsType::CrestEnchant) && OwnsCrest(run);
                                  }};

constexpr TutorialStep kRefineCrest[] = {
    kMenu,
    kCrests,
    {2, ButtonClk, "CrestPanel_Btn_RefineTap", "CrestPanel_Btn_RefineTap"},
    tutorial::Do(ShowCrest),
    {3, SelectItem, "", "pickingwindow_invenslot1"},
    {4, ButtonClk, "ItemInfoPanel_Btn_Use", "iteminfopanel_btn_equip"},
    {5, EmptyClk, "", "crestpanel_refineinfo", TextSide::Above},
    {6, EmptyClk, "", "crestpanel_btnrefine", TextSide::Above},
};
const TutorialScript refineCrest{210040, 7, kRefineCrest,
                                 [](TutorialRun& run) { return run.TakeItem(2100404, 250) && OwnsCrest(run); }};

constexpr TutorialStep kAwakenCrest[] = {
    kMenu,
    kCrests,
    {2, ButtonClk, "CrestPanel_Btn_AwakeTap", "CrestPanel_Btn_AwakeTap"},
    {3, EmptyClk, "", "crestpanel_invenlist", TextSide::Left},
    {4, EmptyClk, "", "CrestPanel_CrestAwakeInfo", TextSide::Right},
    {5, SelectMaskClk, "", "CrestPanel_Btn_CrestAwake", TextSide::Above},
    tutorial::Do(tutorial::PressAtEnd),
};
// The steps point at the whole list and not at one crest, so the check leaves the run alone and
// asks only whether awakening is open.
const TutorialScript awakenCrest{210110, 6, kAwakenCrest,
                                 [](TutorialRun&) { return tutorial::IsOpen(eContentsType::CrestAwaken); }};

constexpr TutorialStep kProvingTower[] = {
    kMenu,
    kDungeons,
    {2, ButtonClk, "DungeonPanel_Btn_Prove", "dungeonpanel_toptap"},
    {3, EmptyClk, "", "dungeonpanel_prove_info"},
    {4, EmptyClk, "", "dungeonpanel_prove_rewardinfo", TextSide::Left},
    {5, ButtonClk, "DungeonPanel_Btn_ProveParty", "dungeonpanel_prove_btnParty", TextSide::Above},
};
const TutorialScript provingTower{210140, 6, kProvingTower};

// The five contests differ in their tab.
constexpr TutorialStep kContests{1, ButtonClk, "HudPanel_Btn_PreCompetition", "HudPanel_Btn_PreCompetition"};
// This and the next two have the fixed numbers 3 to 5, following the menu, the contest button and
// a tab at 2. A contest with an extra step in between could not reuse them.
constexpr TutorialStep kOpponents{3, EmptyClk, "", "SlotList", TextSide::Above};
constexpr TutorialStep kTickets{4, EmptyClk, "", "TicketInfo", TextSide::Right};
constexpr TutorialStep kStanding{5, EmptyClk, "", "BattleFieldPlayerInfoSlot", TextSide::Above};
// One name serves both as the event waited for and as the tag pointed at. It is kept as a view, so
// pass a literal or something else that lives as long as the table.
constexpr TutorialStep Tab(std::string_view name) { return {2, ButtonClk, name, name}; }

// The only contest that does not use Tab(): its step 2 waits for no named button and merely points
// at the tab.
constexpr TutorialStep kDuel[] = {kMenu,      kContests, {2, EmptyClk, "", "duelPit_btn_tab"},
                                  kOpponents, kTickets,  kStanding};
const TutorialScript duel{211000, 6, kDuel};
constexpr TutorialStep kArena[] = {kMenu, kContests, Tab("battleArena_btn_tab"), kOpponents, kTickets, kStanding};
const TutorialScript arena{211050, 6, kArena};
constexpr TutorialStep kClassDuel[] = {kMenu, kContests, Tab("classDuelPit_btn_tab"), kOpponents, kTickets, kStanding};
const TutorialScript classDuel{211100, 6, kClassDuel};
constexpr TutorialStep kHeroes[] = {kMenu,      kContests, Tab("battlefieldOfHero_btn_tab"),
                                    kOpponents, kTickets,  kStanding};
const TutorialScript heroes{211150, 6, kHeroes};
constexpr TutorialStep kHonour[] = {kMenu,      kContests, Tab("battlefieldOfHonor_btn_tab"),
                                    kOpponents, kTickets,  kStanding};
const TutorialScript honour{211200, 6, kHonour};

// Shared by bosses and demons, which part ways at step 2; its number 1 ties it to the place after
// kMenu.
constexpr TutorialStep kBossList{1, ButtonClk, "HudPanel_Btn_Boss", "hudpanel_boss"};
constexpr TutorialStep kBosses[] = {
    kMenu,
    kBossList,
    {2, EmptyClk, "", "bosspanel_maintabpostion"},
    {3, EmptyClk, "", "bosspanel_subtabpostion", TextSide::Right},
    {4, EmptyClk, "", "bosspanel_contentspostion", TextSide::Right},
};
const TutorialScript bosses{212000, 5, kBosses};

constexpr TutorialStep kDemons[] = {
    kMenu,
    kBossList,
    {2, ButtonClk, "BossPanel_Btn_Verazidedoru", "bosspanel_btn_verazidedoru"},
    {3, EmptyClk, "", "bosspanel_btn_subtab", TextSide::Right},
    {4, EmptyClk, "", "pandemouniumcontents_bossinfo", TextSide::Right},
    {5, EmptyClk, "", "pandemouniumcontents_targetInfo", TextSide::Left},
    {6, EmptyClk, "", "pandemouniumcontents_canreward", TextSide::Left},
    {7, ButtonClk, "VerazidedoruContents_Btn_Party", "pandemouniumcontents_btn_party", TextSide::Above},
};
const TutorialScript demons{212020, 8, kDemons};

}  // namespace
