// What presses on the bag's cells and buttons do.
#include "client/model/items/Inventory.h"
#include "client/model/items/ItemHelper.h"
#include "client/model/presets/Presets.h"
#include "client/model/presets/QuickSlots.h"
#include "client/reddot/ReddotMgr.h"
#include "client/requests/Items.h"
#include "client/requests/Ports.h"
#include "features/inventory/bag/InventoryPanelNew.h"
#include "gamedata/lookups/Contents.h"
#include "gamedata/lookups/Locale.h"
#include "gamedata/lookups/Rune.h"
#include "gamedata/rows/Item_NormalTable.h"
#include "gamedata/rows/Rune_InfoTable.h"
#include "rules/items/ItemUse.h"
#include "ui/actions/OpenContent.h"
#include "ui/actions/Refusals.h"
#include "ui/actions/UseItem.h"
#include "ui/doors/Enhancement.h"
#include "ui/doors/Inventory.h"
#include "ui/kit/TutorialMark.h"
#include "ui/panel/Ports.h"
#include "ui/panel/UIMgr.h"

using GameCoreGroupLowData::GetLocaleByTid;
using enum eInvenItemType;
using enum projectvosk_enum::eQuickSlotItemType;
using projectvosk_enum::eItemCategory;
using projectvosk_enum::eItemType;

// Crests come under the Equip type like things that are worn, so only the category tells them
// apart.
static bool IsCrest(const InvenSlotData& item) {
    return eItemCategory(item.GetItemCategory()) == eItemCategory::ItemCategory_Crest;
}
bool InventoryPanelNew::IsInPreset(const InvenSlotData& item) {
    return NetData::HasMatchedPresetByTidNGsn(NetData::m_PresetIndex, item.tid, item.gsn);
}

// What the quick slots beside the bag can take.
static UIQuickSlotMgr::CurrentSelectItemData ForQuickSlot(const InvenSlotData& item) {
    // An empty result means that the quick slots can't take the item, and passing it on clears
    // what was chosen for them before.
    if (!item.GetQuickSlotUse()) return {};
    switch (item.item_type) {
        case Equip:
            return {true, item.gsn, QuickSlotType_Equipment};
        case Rune:
            return {true, item.gsn, QuickSlotType_Rune};
        case Unique:
        case eInvenItemType::Item: {
            // Stacks and unique items are named by tid, equipment and runes by gsn. Without a
            // table row the first flag is simply false.
            const Item_NormalTable* row = item.GetItem_NormalTableData();
            return {row && row->QuickSlotAutoUse, item.tid, QuickSlotType_Item};
        }
        default:
            return {};
    }
}

void InventoryPanelNew::OnClickSlot(const InvenSlotData& item) {
    // Has to be asked before Choose changes the selection: the first press on a cell chooses, the
    // second acts.
    const bool isAgain = selected && selected->SameCheck(item);
    if (item.item_type == Piece)
        ReddotMgr::RemoveReddotContentsValue(eReddotContentsType::InventoryPieceCompose, item.tid);
    if (!IsOwnMode()) {
        // Outside the bag's own mode the press goes to the window that asked for it, and the
        // effect is read back. Taken before and not after means the press took the item back, so
        // the choice is dropped. In the other cases, also when it was taken and stays so, the item
        // is chosen. The flag is false for a press on a cell and true for the info panel's button.
        const bool wasTaken = IsTaken(item);
        if (view.chosen.IsAlive()) view.chosen(item, false);
        if (!wasTaken || IsTaken(item)) return Choose(item);
        ui::PlaySound(ui::Sound::Erase);
        return DropChoice();
    }
    UIQuickSlotMgr::SetCurrentSelectItem(ForQuickSlot(item));
    if (isAgain) {
        ui::PlaySound(ui::Sound::Press);
        if (item.item_type != Piece) return Act(item);
        // A piece opens its composing window from here, since Act does nothing for that type.
        return void(UIMgr::OpenPanel<UIPieceComposeRegisterPopup>(item.tid));
    }
    Choose(item);
}

void InventoryPanelNew::Choose(const InvenSlotData& item) {
    ui::PlaySound(ui::Sound::Item);
    selected = item;
    scroll.Refresh();
    UIMgr::OpenPanel<UIItemInfoPanel>(ViewOf(item));
    ui::PickedForTutorial(item.tid);
}

// Decides what the info panel's one button says and does. A window that chooses from the bag sets
// both first; in the bag's own mode they are then set anew, except for pieces, which return early
// with what they have.
ItemView InventoryPanelNew::ViewOf(const InvenSlotData& item) {
    ItemView shown = ItemView::Owned(item, IsOwnMode()                            ? OpenInfoPanelType::INVENTORY
                                           : view.mode == eInvenOpenType::Storage ? OpenInfoPanelType::Storage
                                                                                  : OpenInfoPanelType::SHOP);
    if (view.mode == eInvenOpenType::Storage) shown.position = PanelOpenPosition::LEFT_MAIN;  // beside what is chosen
    if (view.chosen.IsAlive()) {
        // Only in the storage, and only for an item with a gsn. One without a gsn keeps the other
        // caption even when it is taken.
        const bool isTakenBack = view.mode == eInvenOpenType::Storage && item.gsn && IsTaken(item);
        shown.buttonText = GetLocaleByTid(isTakenBack ? "CommonUI_1179" : "CommonUI_1339");
        // The item is captured by value, so the button keeps acting on the one it was shown for,
        // whatever is chosen later.
        shown.button = {this, [this, item] { view.chosen(item, true); }};
    }
    if (!IsOwnMode() || item.item_type == Piece) return shown;
    const bool isWorn = ItemHelper::IsWorn(item.item_type);
    // CommonUI_1179 is for what a press would take off. A crest doesn't get it even when it is in
    // the preset, because its press opens the crest panel.
    shown.buttonText = GetLocaleByTid(!isWorn                              ? "CommonUI_1390"
                                      : IsInPreset(item) && !IsCrest(item) ? "CommonUI_1179"
                                                                           : "CommonUI_1180");
    const bool isArtefact = eItemType(item.GetItemType()) == eItemType::ItemType_Artifact;
    const Item_NormalTable* row = item.GetItem_NormalTableData();
    const bool opensWindow = row && row->ItemUseActionType;  // in which it is used up
    // Decides whether the button gets an action; the caption is set either way. Things that are
    // worn must not be artefacts or refused at present. The rest must not be refused either, and
    // need a function of their own or a window in which they are used.
    const bool isPossible = IsCrest(item) ? true             // while they are closed, a press says until when
                            : isWorn      ? !isArtefact && !ItemHelper::ReturnItemUseable(item.tid).IsRefused()
                                          : !ItemHelper::ReturnItemUseable(item.tid).IsRefused() &&
                                           (ItemHelper::GetItemFunctionTypeByTid(item.tid) || opensWindow);
    if (isPossible)
        shown.button = {this, [this, item, isWorn] {
                            Act(item);
                            if (!isWorn) ports::CallTutorialInputData(ports::kTutorialButton, "ItemInfoPanel_Btn_Use");
                        }};
    return shown;
}

void InventoryPanelNew::Act(const InvenSlotData& item) {
    if (!ports::GetMainPlayer().cuid) return;
    // Makes a new callback for each request. The inner lambda is generic, so it fits whichever
    // reply type a request has, as long as that has an error field.
    const auto done = [this] {
        return [this](const auto& reply) { Done(!reply.error); };
    };  // some uses are never answered
    const auto slot = ItemHelper::GetEquipSlotType(item.tid);
    switch (item.item_type) {
        case Equip:
            if (IsCrest(item)) return OpenCrests();
            // The same press takes off what the current preset holds and puts on what it doesn't.
            // Only putting on has to pass a check first.
            if (IsInPreset(item))
                UILogic::OnUnEquipment(item.gsn, slot, {this, done()});
            else if (UILogic::Passes(UILogic::OnTryUseEquipmentItem(item.tid, item.gsn)))
                UILogic::OnEquipment(item.gsn, slot, 0, {this, done()});
            return;
        case Rune: {
            const Rune_InfoTable* rune = GameCoreGroupLowData::GetRuneInfoByTid(item.tid);
            // Slot types count from 1 in the table and from 0 in the request, so type 3 is sent as
            // 2. A type of 0 has to stop here, or the unsigned subtraction would wrap round.
            if (!rune || !rune->RuneSlotType) return;
            if (IsInPreset(item))
                MClient::OnReqUnEquipment(item.gsn, slot, {this, done()});
            else
                MClient::OnReqEquipment(item.gsn, slot, rune->RuneSlotType - 1u, {this, done()});
            return;
        }
        case eInvenItemType::Item:
        case Unique: {
            uint64_t target = 0;
            // The target goes through the check first and is then sent with the request. One press
            // uses one item.
            if (UILogic::Passes(UILogic::OnTryUseStackItem(item.tid, target, false)))
                UILogic::UseStackItem(item.tid, 1, target, {this, done()});
            return;
        }
        default:
            return;
    }
}

void InventoryPanelNew::Done(bool isOk) {
    // After a failure the choice and its panel stay, so the player can press again. A reply may
    // also come when this panel is no longer live, and then nothing is touched.
    if (!isOk || !IsLive()) return;
    DropChoice();
    scroll.Refresh();
}

void InventoryPanelNew::DropChoice() {
    // The choice lives in three places, here, in the info panel and in the quick slots, and they
    // have to be cleared together. The cells are not refreshed here; Done does that itself.
    selected.reset();
    UIMgr::Close<UIItemInfoPanel>();
    UIQuickSlotMgr::SetCurrentSelectItem({});
}

void InventoryPanelNew::OpenCrests() {
    // Asked before anything is closed, so a refusal leaves the HUD's menu and popups as they were.
    if (!UILogic::Passes(UILogic::MayOpen(eContentsType::Crest, {UILogic::Ask::FieldStage, UILogic::Ask::Content})))
        return;
    ports::CloseHudMenu();
    ports::CloseHudPopups();
    UIMgr::OpenPanel<UICrestPanel>(CrestContentType::Main);
}

void InventoryPanelNew::OnDecomposition() {
    // Whatever the bag shows other than runes opens the window on its normal page. The tutorial is
    // told after the window has been opened.
    const bool isRune = view.menu == eInvenMenuType::Rune;
    UIMgr::OpenPanel<DisassemblePanelNew>(isRune ? eInvenMenuType::Rune : eInvenMenuType::Normal);
    ports::CallTutorialInputData(ports::kTutorialButton,
                                 isRune ? "InvenPanel_Btn_DecompositionRune" : "InvenPanel_Btn_DecompositionNormal");
}
