// What one wears, and what makes it better: scrolls, stones, accessories and runes.
#include <algorithm>

#include "client/model/items/Gear.h"
#include "client/model/items/ItemHelper.h"
#include "client/model/items/Items.h"
#include "client/model/presets/Presets.h"
#include "features/quest/tutorial/Steps.h"
#include "gamedata/lookups/Item.h"
#include "gamedata/rows/Item_InfoTable.h"
#include "gamedata/rows/Quest_TutorialTable.h"
#include "platform/ui/Button.h"
#include "rules/items/EquipEnchant.h"
#include "ui/doors/Enhancement.h"
#include "ui/kit/TutorialMark.h"

using enum eTutorialReadyEventType;
using namespace tutorial;
using NetData::EquipmentData;

namespace {

// Lays out the tours for enchanting equipment, for accessories and for runes. The checks choose
// the material or item and, for enchanting, a fitting piece whose serial goes into run.second.
// Time passes before the steps run, so the routines look the piece and material up again and set
// run.isLost when something is gone. They then send events that bring the thing to the front of a
// list, and wait for the list to follow. Only then may a step point at the first slot.
constexpr double kSettles = 0.1;  // seconds for a list to follow
// Used in two ways: as the tag that steps point at, and in PutInScroll to find the button and
// press it from code. Both rely on the wanted thing having been moved to this slot beforehand.
constexpr std::string_view kFirstThing = "EquipEnchantPanelNew_InvenObjectSlot1";

// ---- enchanting equipment: `item` is what is picked, `second` the piece's serial

constexpr TutorialStep kEnchanting{1, ButtonClk, "HudPanel_Btn_EquipmentEnchant", "hudpanel_equipmentenchant"};

// Stores the serial of the first unlocked piece that fits, in the order of the list, or 0 if there
// is none. The serial is also the result, so 0 reads as false. Locked pieces are never handed to
// fits, so callers need not test for them.
template <class Fits>
bool TakePiece(TutorialRun& run, Fits fits) {
    // Held in a local so that the iterator found below and the end it is compared with belong to
    // the same list.
    const auto pieces = NetData::GetEquipmentInfos();
    const auto found = std::ranges::find_if(pieces, [&](const auto& piece) { return !piece->IsLock && fits(*piece); });
    run.second = found == pieces.end() ? 0 : (*found)->Gsn;
    return run.second;
}

// Sends the serial and not the kind, so that out of several equal pieces the chosen one is shown.
// The event goes out even when the piece is lost.
Routine ShowPiece(TutorialRun& run) {
    run.isLost = !NetData::GetEquipmentInfo(run.second);
    EventListner::TriggerEvent(events::ShowFirstForTutorial, run.second);
    co_await platform::Seconds(kSettles);
}

Routine PutInScroll(TutorialRun& run) {
    // Looked up afresh, because the scroll has to suit the grade that the piece has now, not the
    // one it had when the check ran.
    const EquipmentData* piece = NetData::GetEquipmentInfo(run.second);
    // Wants a stack that is not empty, not locked, holds a normal scroll and suits this piece at
    // its grade. The lambda reads through piece, so it must not be called while that is null.
    const auto fits = [&](const auto& stack) {
        return stack->Cnt && !ItemHelper::GetLock(stack->Tid, 0) &&
               ItemHelper::ScrollOf(stack->Tid) == ItemHelper::Scroll::Normal &&
               ItemHelper::FitsEquipment(stack->Tid, piece->Tid, piece->EnchantGrade);
    };
    const auto stacks = NetData::GetItemDatas();
    // Without a piece the search is skipped and the end is used, so a missing piece and a missing
    // scroll both end up as isLost in the next line.
    const auto scroll = piece ? std::ranges::find_if(stacks, fits) : stacks.end();
    run.isLost = scroll == stacks.end();
    if (run.isLost) co_return;
    // The order from here on is fixed: bring the scroll to the front, wait 0.1 seconds for the
    // list, press the first slot, then have the pick taken. Pressed before the wait, the slot
    // could still hold another scroll.
    EventListner::TriggerEvent(events::ShowFirstForTutorial, uint64_t((*scroll)->Tid));
    co_await platform::Seconds(kSettles);
    // The cast gives null both when the slot is not found and when it is not a button; the press
    // is then left out and the routine goes on.
    if (auto* first = dynamic_cast<ui::Button*>(ui::FindForTutorial(kFirstThing))) first->Click();
    EventListner::TriggerEvent(events::TakePickedForTutorial);
    co_await platform::Seconds(kSettles);
}

// The player picks the piece himself in steps 2 and 3, while the scroll is put in by PutInScroll.
// It stands after them because the panel must hold the piece before a scroll for it can be chosen.
constexpr TutorialStep kGrades[] = {
    OpenMenu(),
    kEnchanting,
    Do(ShowPiece),
    {2, SelectItem, "", kFirstThing, TextSide::Left},
    PressItemButton(3),
    Do(PutInScroll),
    {4, EmptyClk, "", "EquipEnchantPanelNewEnchantGroup_Btn_Enchant", TextSide::Right},
    Do(PressAtEnd),
};
// TakeItem sets the kind that the lambda compares with, so it has to come first. Of that kind, a
// piece is taken only if it is unlocked and IsSafeToEnchant holds for its present grade.
const TutorialScript grades{207000, 6, kGrades, [](TutorialRun& run) {
                                return run.TakeItem(2070003, 61) && TakePiece(run, [&](const EquipmentData& piece) {
                                           return piece.Tid == run.item &&
                                                  ItemHelper::IsSafeToEnchant(piece.Tid, piece.EnchantGrade);
                                       });
                            }};

// The tab is a template argument, so each use is a plain routine that fits into a constant step
// table; attributes and magic differ only in that.
template <eEnchantContentsType tab>
Routine PutInPiece(TutorialRun& run) {
    run.isLost = !NetData::GetEquipmentInfo(run.second) || !OwnsItem(run);
    if (run.isLost) co_return;
    // Opens the panel again, now with the piece already in it. The material is brought to the
    // front only after a wait, and a second wait follows, so the routine takes about 0.2 seconds
    // in all.
    UIMgr::OpenPanel<EquipEnchantPanelNew>(tab, 0u, run.second, EnchantForCollection());
    co_await platform::Seconds(kSettles);
    EventListner::TriggerEvent(events::ShowFirstForTutorial, run.item);
    co_await platform::Seconds(kSettles);
}

// Reads the material from the row's first value, not through TakeItem. A missing row gives 0 and
// fails, and so does a material of which the player has none; in that last case run.item stays
// set.
bool TakeMaterial(TutorialRun& run, uint32_t tid, uint32_t actionType) {
    const Quest_TutorialTable* row = run.Row(tid, actionType);
    run.item = row ? row->FunctionValue1.Get(0) : 0;
    return run.item && NetData::GetStackableItemCount(uint32_t(run.item));
}

constexpr TutorialStep kAttributes[] = {
    OpenMenu(),
    kEnchanting,
    {2, ButtonClk, "EquipEnchantPanelNew_Btn_TabAttr", "EquipEnchantPanelNew_BtnTap_ElementEnchant"},
    Do(PutInPiece<eEnchantContentsType::Attr>),
    {3, EmptyClk, "", "EquipEnchantPanelNewElementEnchantGroup_info"},
    {4, SelectItem, "", kFirstThing, TextSide::Left},
    PressItemButton(5),
    {6, EmptyClk, "", "EquipEnchantPanelNewElementEnchantGroup_Btn_Enchant", TextSide::Right},
    Do(PressAtEnd),
};
// Wants an unlocked weapon that belongs to the preset now in use. An item without a table row is
// passed over, since its type could not be read.
const TutorialScript attributes{
    207010, 7, kAttributes, [](TutorialRun& run) {
        return TakeMaterial(run, 2070105, 66) && TakePiece(run, [](const EquipmentData& piece) {
                   const Item_InfoTable* row = GameCoreGroupLowData::GetItemInfoByTid(piece.Tid);
                   return row && row->ItemType == projectvosk_enum::eItemType::ItemType_Weapon &&
                          NetData::HasMatchedPresetByTidNGsn(NetData::GetPresetIndex(), piece.Tid, piece.Gsn);
               });
    }};

constexpr TutorialStep kMagic[] = {
    OpenMenu(),
    kEnchanting,
    {2, ButtonClk, "EquipEnchantPanelNew_Btn_TabMagic", "EquipEnchantPanelNew_BtnTap_SpellEnchant"},
    Do(PutInPiece<eEnchantContentsType::Magic>),
    {3, EmptyClk, "", "EquipEnchantPanelNewSpellEnchantGroup_info"},
    {4, SelectItem, "", kFirstThing, TextSide::Left},
    PressItemButton(5),
    {6, EmptyClk, "", "EquipEnchantPanelNewSpellEnchantGroup_Btn_Enchant", TextSide::Right},
    Do(PressAtEnd),
};
const TutorialScript magic{
    207020, 7, kMagic, [](TutorialRun& run) {
        // The wanted piece depends on the character's class. A result of 0 is tested before
        // TakePiece, so that the list is not searched for a kind that does not exist.
        const uint32_t wanted = TutorialRun::GetItemTidByClassType(run.Row(2070204, 68));
        return TakeMaterial(run, 2070205, 69) && wanted && TakePiece(run, [&](const EquipmentData& piece) {
                   // The kind alone does not suffice: the piece must also have the inventory as
                   // its position.
                   return piece.Tid == wanted &&
                          NetData::eItemPosition(piece.ItemPosition) == NetData::eItemPosition::ItemPosition_Inventory;
               });
    }};

// ---- accessories

constexpr TutorialStep kDungeons{1, ButtonClk, "HudPanel_Btn_Dungeon", "hudpanel_dungeon"};

constexpr TutorialStep kAccessoryDungeon[] = {
    OpenMenu(),
    kDungeons,
    {2, EmptyClk, "", "dungeonpanel_card_acc"},
    {3, ButtonClk, "DungeonPanel_Btn_EnterBtnAcc", "dungeonpanel_enter_acc"},
    {4, EmptyClk, "", "dungeonpanel_steps", TextSide::Above},
    {5, EmptyClk, "", "dungeonpanel_steppower", TextSide::Right},
    {6, EmptyClk, "", "accdungeonpanel_list"},
    Do(PressLast),
};
const TutorialScript accessoryDungeon{208000, 7, kAccessoryDungeon};

// Looks into the slot of the current preset where run.item would go. Anything with a serial there
// gives true, whatever its kind; a slot entry with serial 0 counts as empty.
bool WearsSuch(const TutorialRun& run) {
    const NetData::PresetData* worn =
        NetData::GetPresetInfo(NetData::GetPresetIndex(), ItemHelper::GetEquipSlotType(uint32_t(run.item)));
    return worn && worn->Gsn;
}
constexpr TutorialStep kWearAccessory[] = {
    OpenBag(),
    Do(ShowItem),
    PickItem(1),
    {2, ButtonClk, "ItemInfoPanel_Btn_SetLink", "iteminfopanel_btn_equip", TextSide::Below, nullptr, WearsSuch},
};
// Either of the two accessory features is enough, hence the inner brackets: without them && would
// bind tighter, and an open Accessory alone would pass without OwnsItem being asked.
const TutorialScript wearAccessory{
    208010, 3, kWearAccessory, [](TutorialRun& run) {
        return run.TakeItem(2080102, 23) &&
               (IsOpen(eContentsType::Accessory) || IsOpen(eContentsType::AccessoryEnchant)) && OwnsItem(run);
    }};

constexpr TutorialStep kSmelting[] = {
    OpenMenu(),
    {1, ButtonClk, "HudPanel_Btn_Accessory", "hudpanel_accessory"},
    {2, ButtonClk, "AccessoryPanel_Btn_SmeltingTab", "accessorypanel_btn_smeltingtab"},
    {3, ButtonClk, "AccessoryPanel_Btn_EaringSlot", "accessorypanel_smelting_earingslot", TextSide::Right},
    {4, EmptyClk, "", "accessorypanel_smelting_info"},
    {5, EmptyClk, "", "accessorypanel_smelting_materialslot", TextSide::Above},
    {6, ButtonClk, "AccessoryPanel_Btn_Smelting", "accessorypanel_btn_smelting", TextSide::Above},
};
// The tour presses the earring slot itself and needs no item from the run, so the check ignores
// its argument.
const TutorialScript smelting{208040, 7, kSmelting,
                              [](TutorialRun&) { return IsOpen(eContentsType::AccessorySmelting); }};

// ---- runes

constexpr TutorialStep kRuneDungeon[] = {
    OpenMenu(),
    kDungeons,
    {2, EmptyClk, "", "dungeonpanel_card_rune"},
    {3, ButtonClk, "DungeonPanel_Btn_EnterBtnRune", "dungeonpanel_enter_rune"},
    {4, EmptyClk, "", "runedungeonpanel_toptap"},
    {5, EmptyClk, "", "runedungeonpanel_rewardcnt", TextSide::Left},
    {6, EmptyClk, "", "dungeonpanel_steppower", TextSide::Right},
    {7, EmptyClk, "", "runedungeonpanel_list"},
    Do(PressLast),
};
const TutorialScript runeDungeon{209000, 8, kRuneDungeon};

// The rune tab comes before ShowItem, so that the rune is brought to the front in the list where
// step 2 picks it. The extra step is why PickItem has the number 2 here and 1 in wearAccessory.
constexpr TutorialStep kWearRune[] = {
    OpenBag(),
    {1, ButtonClk, "InvenPanel_Btn_TapRune", "inventorypanel_taprune"},
    Do(ShowItem),
    PickItem(2),
    {3, EmptyClk, "", "iteminfopanel_btn_equip"},
    Do(PressAtEnd),
};
const TutorialScript wearRune{209010, 4, kWearRune,
                              [](TutorialRun& run) { return run.TakeItem(2090103, 23) && OwnsItem(run); }};

}  // namespace
