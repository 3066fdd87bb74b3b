// What lies in the bag, and what becomes of it: worn, enhanced, taken apart, put together.
#include <algorithm>

#include "client/model/items/AccessorySlots.h"
#include "client/model/items/Gear.h"
#include "client/model/items/Inventory.h"
#include "client/model/presets/Presets.h"
#include "client/settings/StoredSets.h"
#include "features/quest/tutorial/Steps.h"
#include "gamedata/lookups/Accessory.h"
#include "gamedata/rows/Item_AccessoryEnchantTable.h"
#include "ui/doors/Inventory.h"
#include "ui/kit/TutorialMark.h"

using enum eTutorialReadyEventType;
using namespace tutorial;
using projectvosk_enum::eEquipSlotType;

// The name alone is enough here, since the start condition below only asks whether this panel is
// open.
class NewEquipmentAlarm;

namespace {

constexpr TutorialStep kWearNew[] = {{0, ButtonClk, "NewEquipAlarm_Equip", "newequipalarm_equip_btn"}};
// The number after the group covers the rows of text, counted from 0: one row here, three in the
// next script, whose last row is 2. Steps made with Do have row -1 and don't count.
const TutorialScript wearNew{10000, 1, kWearNew, [](TutorialRun&) { return UIMgr::isOpenPanel<NewEquipmentAlarm>(); }};

constexpr TutorialStep kUnpack[] = {
    OpenBag(), Do(ShowItem), PickItem(1), Do(ShowSources), PressItemButton(2),
};
// The order matters: OwnsItem reads `run.item`, so TakeItem has to come first.
const TutorialScript unpack{10100, 3, kUnpack,
                            [](TutorialRun& run) { return run.TakeItem(10102, 23) && OwnsItem(run); }};

// ---- enhancing

Routine ShowPick(TutorialRun& run) {  // in the window that opens now
    // Unlike ShowItem this opens no bag and doesn't check that the item is still there. The step
    // before has opened the window, which gets one frame before the event is sent to it.
    co_await platform::NextFrame();
    EventListner::TriggerEvent(events::ShowFirstForTutorial, run.item);
    co_await platform::EndOfFrame();
}

constexpr TutorialStep kAccessories[] = {
    OpenMenu(),
    {1, ButtonClk, "HudPanel_Btn_Accessory", "hudpanel_accessory"},
    {2, ButtonClk, "AccessoryEncahnt_Btn_Necklace", "AccessoryEncahnt_Btn_Necklace", TextSide::Left},
    {3, EmptyClk, "", "AccessoryPanel_TargetEnchantInfo", TextSide::Right},
    Do(ShowSecond),  // the list of grades from its start
    {4, ButtonClk, "AccessoryPanel_EnchantInfo_Grade1", "AccessoryPanel_EnchantInfo_Grade1", TextSide::Left},
    {5, EmptyClk, "", "AccessoryPanel_Enchant", TextSide::Above},
    Do(PressAtEnd),
};
const TutorialScript accessories{
    10400, 6, kAccessories, [](TutorialRun&) {
        constexpr auto kSlot = eEquipSlotType::EquipSlotType_Earrings;
        const auto* row = GameCoreGroupLowData::GetAccessoryEnchantByEquipSlotTypeAndEnchantGrade(kSlot, 1);
        const auto* now = NetData::GetAccessorySlotInfoBySlotTypeAndEnchantGrade(kSlot, 1);
        // Either of the two contents is enough. Without a row there is nothing to enhance, and
        // without slot info nothing has been done yet, so the lesson may start. With a maximum of
        // 10, a slot completed to 9 still starts it and one at 10 doesn't.
        return (IsOpen(eContentsType::Accessory) || IsOpen(eContentsType::AccessoryEnchant)) && row &&
               (!now || now->CompletionGrade < row->MAXCompletionGrade);
    }};

constexpr TutorialStep kArtefacts[] = {
    OpenMenu(),
    {1, ButtonClk, "HudPanel_Btn_EquipmentEnchant", "hudpanel_equipmentenchant"},
    {2, ButtonClk, "EquipEnchantPanelNew_Btn_TabArte", "EquipEnchantPanelNew_BtnTap_ArtefactEnchant"},
    {3, EmptyClk, "", "EquipEnchantPanelNewArteEnchantGroup_info"},
    {4, EmptyClk, "", "EquipEnchantPanelNewArteEnchantGroup_Btn_Enchant", TextSide::Right},
    Do(PressAtEnd),
};
const TutorialScript artefacts{10900, 5, kArtefacts};

// True as soon as one sub slot is open. Both steps that open one are then left out together, and
// the tour goes from row 2 straight to row 5.
bool HasSubSlot(const TutorialRun&) { return NetData::GetCrestOpenSlotCnt(eEquipSlotType::EquipSlotType_CrestSub); }
constexpr TutorialStep kSubCrest[] = {
    OpenMenu(),
    {1, ButtonClk, "HudPanel_Btn_Crest", "hudpanel_crest"},
    {2, ButtonClk, "CrestPanel_Btn_SubTab", "crestpanel_btn_subtab"},
    Do(ShowPick),
    {3, ButtonClk, "Crestpanel_Btn_SubSlot", "crestpanel_subslotpos", TextSide::Right, nullptr, HasSubSlot},
    {4, ButtonClk, "Crestpanel_Btn_SubSlotOpen", "popupmoney_btn_ok", TextSide::Below, nullptr, HasSubSlot},
    {5, SelectItem, "", "pickingwindow_invenslot1"},
    Do(ShowSources),
    {6, EmptyClk, "", "iteminfopanel_btn_equip"},
    Do(PressAtEnd),
};
// HasSpareCrest stands here instead of OwnsItem, because a crest that some preset uses can't be
// the one to pick. It needs `run.item`, so it comes after TakeItem.
const TutorialScript subCrest{11100, 7, kSubCrest, [](TutorialRun& run) {
                                  return IsOpen(eContentsType::Crest) && run.TakeItem(11106, 245) && HasSpareCrest(run);
                              }};

// Row 1 suits both scripts that use it, as each opens the bag in row 0.
constexpr TutorialStep kRuneTab{1, ButtonClk, "InvenPanel_Btn_TapRune", "inventorypanel_taprune"};
Routine TakePicked(TutorialRun&) {
    EventListner::TriggerEvent(events::TakePickedForTutorial);
    co_await platform::EndOfFrame();
}
// Whoever wears it already sees at once what can be made of it.
bool WearsRune(const TutorialRun& run) {
    // The opposite of the crest check above: the rune has to be in at least one preset. One worn
    // copy is enough, even if others lie in the bag.
    return std::ranges::any_of(NetData::GetRuneInfoList(), [&](const auto& rune) {
        return rune->Tid == run.item && !NetData::GetPresetInfosByGsn(rune->Gsn).empty();
    });
}
// Works on a copy, so the shared kRuneTab keeps no condition and is still shown in the script for
// taking runes apart.
constexpr TutorialStep UnlessWorn(TutorialStep step) {
    step.isLeftOut = WearsRune;
    return step;
}
// For a player who wears the rune the first five steps fall away, and the tour begins by closing
// windows and showing row 4. The rows are fixed numbers, so leaving steps out doesn't shift the
// texts of the later ones.
constexpr TutorialStep kRunes[] = {
    UnlessWorn(OpenBag()),
    UnlessWorn(kRuneTab),
    UnlessWorn(Do(ShowItem)),
    UnlessWorn(PickItem(2)),
    UnlessWorn(PressItemButton(3)),
    Do(CloseWindows),
    OpenMenu(4),
    {5, ButtonClk, "HudPanel_Btn_RuneEnchant", "hudpanel_runeenchant"},
    Do(ShowPick),
    {6, SelectItem, "", "runeenchantpanel_invenlist"},
    Do(TakePicked),
    {7, EmptyClk, "", "runeenchantpanel_infoprice", TextSide::Above},
    {8, EmptyClk, "", "runeenchantpanel_infooption", TextSide::Right},
    {9, EmptyClk, "", "runeenchantpanel_btnenchant", TextSide::Above},
    Do(PressAtEnd),
};
// WearsRune is asked first, so OwnsItem, which logs an error when it finds nothing, is only
// reached by players who don't wear the rune.
const TutorialScript runes{
    11400, 10, kRunes, [](TutorialRun& run) { return run.TakeItem(11403, 23) && (WearsRune(run) || OwnsItem(run)); }};

// ---- taking apart by rules, which replace the player's own

constexpr int32_t kAccessoryRules = 3, kCrestRules = 4;  // kinds of items; 0 for runes

template <int32_t kind>
Routine ForgetRules(TutorialRun&) {
    // Kind 0 clears the rune rules; 3 and 4 both clear the other set. Accessories and crests share
    // that set, so the lesson for one also forgets the rules for the other.
    if (kind)
        InGameHelper::DisassembleSettintDataSet::SetData({});
    else
        InGameHelper::RuneDisassembleSettintDataSet::SetData({});
    // Nothing is awaited here, and it is this statement that makes the function a coroutine.
    co_return;
}
template <int32_t kind, class Popup>
Routine SetRules(TutorialRun&) {
    // Waits for as many frames as the popup takes to open, without a limit. The event has to come
    // after that, since it is meant for the open popup.
    constexpr int32_t kCommon = 1;
    while (!UIMgr::isOpenPanel<Popup>()) co_await platform::NextFrame();
    EventListner::TriggerEvent(events::OnTutorialDataSetting, kind, kCommon);
}
// These two rows fit accessories and crests. The rune script has one step with text more, for the
// tab, and moves them to 6 and 7.
constexpr TutorialStep kAutoRegister{5, ButtonClk, "DisassemblePanel_Btn_AutoReg", "disassemblepanel_btnautoreg"};
constexpr TutorialStep kTakeApart{6, EmptyClk, "", "disassemblepanel_btndsmb", TextSide::Above};

// One list for two kinds, which differ in the rules set and in the checkbox shown: kind 4 points
// at the one for crests, and any other kind would get the one for accessories. The old rules are
// cleared before the window for taking apart is opened.
template <int32_t kind>
constexpr TutorialStep kDismantling[] = {
    OpenBag(),
    Do(ForgetRules<kind>),
    {1, ButtonClk, "InvenPanel_Btn_DecompositionNormal", "inventorypanel_btndecomposition"},
    {2, ButtonClk, "DisassemblePanel_Normal_Btn_Setting", "disassemblepanel_btnsetting"},
    Do(SetRules<kind, UIDisassembleSettintPopup>),
    {3, EmptyClk, "", kind == kCrestRules ? "disassemblesetting_checkboxcrest" : "disassemblesetting_checkboxacc"},
    {4, ButtonClk, "DisassembleSetting_BtnOk", "disassemblesetting_btnok"},
    kAutoRegister,
    kTakeApart,
};
const TutorialScript dismantleAccessories{10500, 7, kDismantling<kAccessoryRules>};
const TutorialScript dismantleCrests{11000, 7, kDismantling<kCrestRules>};

// Separate from the list above because runes have their own tab, set of rules and popup, which
// puts each later text one row further down.
constexpr TutorialStep kDismantleRunes[] = {
    OpenBag(),
    kRuneTab,
    Do(ForgetRules<0>),
    {2, ButtonClk, "InvenPanel_Btn_DecompositionRune", "inventorypanel_btndecomposition"},
    {3, ButtonClk, "DisassemblePanel_Rune_Btn_Setting", "disassemblepanel_btnsetting"},
    Do(SetRules<0, UIRuneDisassembleSettintPopup>),
    {4, EmptyClk, "", "disassemblerunesetting_normalcheckbox"},
    {5, ButtonClk, "DisassembleSetting_BtnOk", "disassemblerunesetting_btnok"},
    At(6, kAutoRegister),
    At(7, kTakeApart),
};
const TutorialScript dismantleRunes{11300, 8, kDismantleRunes};

// ---- pieces

constexpr TutorialStep kPieces[] = {
    OpenBag(),
    {1, ButtonClk, "InvenPanel_Btn_TapPiece", "inventorypanel_tappiece"},
    Do(ShowItem),
    PickItem(2),
    {3, ButtonClk, "ItemInfoPanel_Btn_Piece", "iteminfopanel_btn_piece"},
    {4, EmptyClk, "", "pieceRegisterPopup_info"},
    {5, ButtonClk, "PieceRegisterPopup_Btn_Regist", "pieceRegisterPopup_btnRegist"},
};
// The same check as for unpacking: ShowItem and PickItem need something in the bag that can be
// brought to its first slot.
const TutorialScript pieces{11800, 6, kPieces,
                            [](TutorialRun& run) { return run.TakeItem(11803, 23) && OwnsItem(run); }};

}  // namespace
