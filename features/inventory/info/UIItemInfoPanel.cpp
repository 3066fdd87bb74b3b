/*
 * Runs the window that shows one item with everything that can be done to it. LateInit takes over
 * a view, Refresh draws the item and its buttons from it, and the handlers open the panel for the
 * chosen action and then mostly close this one. At most one of two side windows stands beside it:
 * the worn item for comparison, or the places where the item is found. The window is reused for
 * the next item, so nothing of the last view may linger in shown, and events about the shown item
 * lead to a later refresh or to closing.
 */
#include "features/inventory/info/UIItemInfoPanel.h"

#include <utility>

#include "client/model/items/ItemEvents.h"
#include "client/model/items/ItemHelper.h"
#include "client/model/items/ItemViews.h"
#include "client/model/items/Items.h"
#include "client/model/presets/QuickSlots.h"
#include "features/inventory/info/ItemActions.h"
#include "features/inventory/info/UIItemInfoSubPanel.h"
#include "features/inventory/sources/SourceInfoPanel.h"
#include "gamedata/lookups/Contents.h"
#include "gamedata/lookups/Locale.h"
#include "gamedata/rows/Item_InfoTable.h"
#include "gamedata/rows/Item_NormalTable.h"
#include "platform/text/Format.h"
#include "rules/guild/GuildShelves.h"
#include "rules/items/CombatPower.h"
#include "rules/items/GearRules.h"
#include "rules/items/ItemLimits.h"
#include "ui/actions/OpenContent.h"
#include "ui/actions/Refusals.h"
#include "ui/doors/Character.h"
#include "ui/doors/Collection.h"
#include "ui/doors/Enhancement.h"
#include "ui/doors/Guild.h"
#include "ui/doors/Inventory.h"
#include "ui/doors/Market.h"
#include "ui/doors/Runes.h"
#include "ui/doors/Shop.h"
#include "ui/kit/QuickSlotRoom.h"
#include "ui/kit/TutorialMark.h"
#include "ui/panel/PanelFactory.h"
#include "ui/panel/Ports.h"
#include "ui/panel/UIMgr.h"

using GameCoreGroupLowData::GetEquipSlotStateBySlotType;
using GameCoreGroupLowData::GetLocaleByTid;
using enum OpenInfoPanelType;
using enum projectvosk_enum::eItemCategory;
using projectvosk_enum::eItemCategory;
using projectvosk_enum::eItemType;
using UILogic::Ask;

class UICharacterInfoPanel;
class NpcSellPanelNew;

static PanelFactory<UIItemInfoPanel> factory;

// Lets code that knows only the port show where an item is found. The view is filled with the
// count in the bag, which may be 0, and opens with its sources.
static platform::Bind wayToGet{
    ports::ShowGetItemContentsLinkPanel, [](uint32_t tid) {
        UIMgr::OpenPanel<UIItemInfoPanel>(
            ItemView{.item = InvenSlotData(tid, NetData::GetStackableItemCount(tid)), .showSources = true});
    }};

static eItemCategory CategoryOf(const InvenSlotData& item) { return eItemCategory(item.GetItemCategory()); }
static bool IsPiece(const InvenSlotData& item) { return item.item_type == eInvenItemType::Piece; }

UIItemInfoPanel::UIItemInfoPanel()
    : ItemWindow({.form = Form::Window, .width = 376, .height = ui::kAboveQuickSlots, .dock = ui::Dock::Centre}) {
    isLateInitializingClose = true;
    equipBtn.SetRole(Role::Primary);
    pieceBtn.SetRole(Role::Primary);
}

void UIItemInfoPanel::AwakeInit() {
    UIBasePanel::AwakeInit();
    equipBtn.OnClick(ui::Sound::Press, [this] { OnMainButton(); });
    lockBtn.OnClick([this] { OnLock(); });
    comparisonBtn.OnClick(ui::Sound::Press, [this] {
        // Looked up anew at each press, because the preset may have changed since the button was
        // drawn.
        const auto worn = WornInstead(shown.item);
        if (!worn) return;
        UIMgr::Close<SourceInfoPanel>();
        const bool isAtLeft = shown.position == PanelOpenPosition::LEFT_MAIN;
        // The other window takes the place this one doesn't have: centre if this one is at the
        // left, otherwise left.
        ItemView view = ItemView::Owned(*worn, shown.opener,
                                        isAtLeft ? PanelOpenPosition::CENTER_MAIN : PanelOpenPosition::LEFT_MAIN);
        // When the comparison closes, a refresh brings back the plain options without arrows and
        // differences.
        view.closed = {this, [this] { RefreshLater(); }};
        UIMgr::OpenPanel<UIItemInfoSubPanel>(std::move(view));
        // Must follow the opening: Refresh draws the comparison only if it finds the second window
        // open.
        Refresh();
    });
    enhanceBtn.OnClick(ui::Sound::Press, [this] { OnEnhance(); });
    magicGiveBtn.OnClick(ui::Sound::Press, [this] { OnMagic(); });
    dismantleBtn.OnClick(ui::Sound::Press, [this] { OnDismantle(); });
    deleteBtn.OnClick(ui::Sound::Press, [this] { OnDelete(); });
    exchangeBtn.OnClick(ui::Sound::Press, [this] {
        if (UILogic::Passes(UILogic::MayOpen(eContentsType::ExchangeMarket, {Ask::Content, Ask::FieldStage})))
            LeaveTo(UIMgr::OpenPanel<UIExchangePanel>(shown.item.tid).Base());
    });
    collectionBtn.OnClick(ui::Sound::Press, [this] {
        if (UILogic::Passes(UILogic::MayOpen(eContentsType::ItemCollection, {Ask::Content, Ask::FieldStage})))
            LeaveTo(UIMgr::OpenPanel<UIItemCollectionPanel>(shown.item.tid).Base());
    });
    SourceInfoButton.OnClick(ui::Sound::Press, [this] {
        if (UILogic::Passes(UILogic::MayOpen(0, {Ask::FieldStage})))
            ShowGetItemPath(!UIMgr::isOpenPanel<SourceInfoPanel>());
    });
    ItemComponentButton.OnClick([this] { UIMgr::OpenPanel<UIGetShopItemPopUp>(shown.item.tid); });
    pieceBtn.OnClick(ui::Sound::Press, [this] { UIMgr::OpenPanel<UIPieceComposeRegisterPopup>(shown.item.tid); });
    ui::MarkForTutorial(SourceInfoButton, {.tag = "iteminfopanel_btn_source"});
    ui::MarkForTutorial(pieceBtn, {.button = "ItemInfoPanel_Btn_Piece", .tag = "iteminfopanel_btn_piece"});
    ui::MarkForTutorial(equipBtn, {.button = "ItemInfoPanel_Btn_SetLink", .tag = "iteminfopanel_btn_equip"});
    Listen(events::InventoryPanelClose, [this] { Close(); });
    // Pieces are matched by serial number, as several can share one item id; the stacks below are
    // matched by the id.
    Listen(events::EquipmentUpdate, [this](uint64_t gsn, uint32_t) {
        if (gsn == shown.item.gsn) RefreshLater();
    });
    Listen(events::ItemUpdate, [this](uint32_t tid) {
        if (tid == shown.item.tid) RefreshLater();
    });
    Listen(events::BoxOpened, [this](uint32_t tid) {
        if (tid == shown.item.tid) Close();
    });
    AddDeleteItemEventCB([this](const InvenSlotData& gone) {
        const bool isLocked = ItemHelper::GetLock(gone.tid, gone.gsn);  // that takes it from choices, not from here
        if (shown.isOwned && gone.SameCheck(shown.item) && !isLocked) Close();
    });
}

// Also runs when the window is already open and only changes its item.
void UIItemInfoPanel::LateInit(ItemView view) {
    const UIBasePanel* pressed = OpenedFrom::Pressed();
    // A press inside this window or one of its side windows doesn't count as a new opener; the one
    // noted before stays.
    const bool isOwn = pressed && (pressed == this || pressed == UIMgr::GetPanel<UIItemInfoSubPanel>().Base() ||
                                   pressed == UIMgr::GetPanel<SourceInfoPanel>().Base());
    shown.showSources = false;  // otherwise this window would go with the sources of the last item
    UIMgr::Close<UIItemInfoSubPanel>();
    UIMgr::Close<SourceInfoPanel>();
    // Moved out of the old view, so it is kept when shown is replaced and can't be called twice.
    const auto leave = std::exchange(shown.closed, {});  // whoever asked before hears that it is over
    shown = std::move(view);
    if (!isOwn) openedFrom.Note(*this, shown.showSources);
    // Called only after the new view is in place, so a callback that looks at this window finds
    // the new item.
    leave();
    TakePlace();
    // Last, because the side window takes its place from the new position.
    if (shown.showSources) ShowGetItemPath(true);
}

void UIItemInfoPanel::Refresh() {
    // The count in the view was taken at opening and may be out of date. Stacks from the storage
    // keep theirs, because the lookup is for the player's own stackable items.
    if (shown.isOwned && !shown.item.gsn && shown.item.cnt && shown.opener != OpenInfoPanelType::Storage)
        shown.item.cnt = NetData::GetStackableItemCount(shown.item.tid);
    ShowItem();
    ShowButtons();
    // After ShowItem, whose plain options the comparison writes over.
    if (UIMgr::isOpenPanel<UIItemInfoSubPanel>()) ShowComparison();
}

// Most buttons of the bag stay visible but can't be pressed while their action is barred; exchange
// and collection disappear altogether.
void UIItemInfoPanel::ShowButtons() {
    const ItemActions may = ActionsFor(shown);
    const bool isInBag = shown.opener == INVENTORY && shown.isOwned, isInGuild = shown.opener == GuildStorage;
    const auto show = [](ui::Button& button, bool isThere, bool isOn) {
        button.SetActive(isThere);
        button.SetInteractable(isOn);
    };
    const eItemCategory category = CategoryOf(shown.item);
    // Relies on the order of the categories: all from equipment to accessory count as worn.
    const bool isWorn = category >= ItemCategory_Equip && category <= ItemCategory_Accessory;
    show(enhanceBtn, isInBag && isWorn, may.enhance);
    show(magicGiveBtn, isInBag && category == ItemCategory_Equip, may.magic);
    show(dismantleBtn, isInBag, may.dismantle);
    show(deleteBtn, isInBag, may.remove);
    show(exchangeBtn, may.exchange && UILogic::HasContent(eContentsType::ExchangeMarket), true);
    show(collectionBtn, may.collect && UILogic::HasContent(eContentsType::ItemCollection), true);
    // For worn kinds in the bag the button stays in place even without a rival, but can't be
    // pressed.
    show(comparisonBtn, may.compare || (isInBag && isWorn), may.compare);

    // The guild's storage has other uses for the same places.
    magicGiveBtn.SetKey(isInGuild ? "CommonUI_0090" : "CommonUI_1418");
    // Both labels are set every time, as the window may last have been opened from the other
    // place.
    dismantleBtn.SetKey(isInGuild ? "CommonUI_0091" : "ContentOpenTitle_058");
    // Comes after the general rules and overrides them for three buttons. OnMagic, OnDismantle and
    // OnDelete check the same opener, so labels and deeds must be changed together.
    if (isInGuild) {
        using enum GuildStorageUse;
        // The lock is given as false: the player's own locks don't bar anything in the guild's
        // storage.
        const uint32_t barred = ItemHelper::ReturnLimitUseType(shown.item.tid, category, shown.item.enchant, false);
        const auto may = [&](GuildStorageUse use, eLimitedUseType barredBy) {
            return UIGuildManager::MayUseGuildStorage(use, shown.item.tid) && !(barred & uint32_t(barredBy));
        };
        show(magicGiveBtn, true, may(Distribute, eLimitedUseType::LimitedUseType_None));
        show(dismantleBtn, true, may(Sell, eLimitedUseType::LimitedUseType_Sell));
        show(deleteBtn, true, may(GuildStorageUse::Delete, eLimitedUseType::LimitedUseType_Delete));
    }

    const Item_InfoTable* row = shown.item.GetItemTableData();
    const Item_NormalTable* normal = shown.item.GetItem_NormalTableData();
    // Shown only when the table names somewhere to get the item; ShowGetItemPath passes on the
    // same field.
    SourceInfoButton.SetActive(row && row->GetLocation);
    ItemComponentButton.SetActive(normal && normal->ComponentType);
    show(pieceBtn, IsPiece(shown.item) && isInBag, true);
    // The opener supplies both text and action. Without a text there is no button; once the
    // action's owner is gone it can't be pressed. Pieces have their own button instead.
    show(equipBtn, !IsPiece(shown.item) && !shown.buttonText.empty(), shown.button.IsAlive());
    equipBtn.Set(shown.buttonText);
}

// The action runs first, while shown still holds it.
void UIItemInfoPanel::OnMainButton() {
    shown.button();
    Close();
}

void UIItemInfoPanel::OnLock() {
    if (shown.opener != INVENTORY) return;
    // Before SetLock, since the button must still show the old state: selected means it was
    // locked, so the sound is that of unlocking.
    ui::PlaySound(lockBtn.State().selected ? ui::Sound::Unlock : ui::Sound::Lock);
    ItemHelper::SetLock(CategoryOf(shown.item), shown.item.tid, shown.item.gsn);
}

// Being alive and in the field is asked once for all categories; then each asks for its own
// content, and a refusal leaves this window open.
void UIItemInfoPanel::OnEnhance() {
    if (!UILogic::Passes(UILogic::MayOpen(0, {Ask::Alive, Ask::FieldStage}))) return;
    const auto mayOpen = [](eContentsType content) {
        return UILogic::Passes(UILogic::MayOpen(content, {Ask::Content}));
    };
    const uint64_t gsn = shown.item.gsn;
    switch (CategoryOf(shown.item)) {
        case ItemCategory_Rune:
            if (mayOpen(eContentsType::RuneEnchant)) LeaveTo(UIMgr::OpenPanel<UIRuneEnchant>(gsn).Base());
            return;
        case ItemCategory_Crest:
            if (mayOpen(eContentsType::Crest))
                LeaveTo(UIMgr::OpenPanel<UICrestPanel>(CrestContentType::Enchant, gsn).Base());
            return;
        case ItemCategory_Accessory:
            // The slot for this accessory has to be open as well; if it isn't, nothing happens.
            if (mayOpen(eContentsType::AccessoryEnchant) &&
                GetEquipSlotStateBySlotType(ItemHelper::GetEquipSlotType(shown.item.tid)).EquipSlotOpen)
                LeaveTo(UIMgr::OpenPanel<UIAccessoryEnchantPanel>(AccessoryEnchantContentType::Enchant, gsn).Base());
            return;
        default: {
            // Artefacts and ordinary gear share one panel and differ in the mode it opens with.
            // Only artefacts have their content checked here; for gear, CanEnhance has already
            // done so before the button could be pressed.
            const bool isArtefact = eItemType(shown.item.GetItemType()) == eItemType::ItemType_Artifact;
            if (isArtefact && !mayOpen(eContentsType::ArtefactEnchant)) return;
            LeaveTo(UIMgr::OpenPanel<EquipEnchantPanelNew>(
                        isArtefact ? eEnchantContentsType::Arte : eEnchantContentsType::Single, shown.item.tid, gsn)
                        .Base());
        }
    }
}

void UIItemInfoPanel::OnMagic() {
    // In the guild's storage this button hands the item out, so the check for magic enchanting
    // doesn't apply.
    if (shown.opener == GuildStorage) {
        UIMgr::OpenPanel<UIGuild_DistributionPopup>(shown.item.tid);
        return Close();
    }
    if (UILogic::Passes(UILogic::MayOpen(eContentsType::EquipMagicEnchant, {Ask::FieldStage, Ask::Content})))
        LeaveTo(
            UIMgr::OpenPanel<EquipEnchantPanelNew>(eEnchantContentsType::Magic, shown.item.tid, shown.item.gsn).Base());
}

// Only the kind of bag is passed on, not the item: the player picks in the panel that opens.
void UIItemInfoPanel::OnDismantle() {
    const bool isRune = CategoryOf(shown.item) == ItemCategory_Rune;
    if (shown.opener == GuildStorage)
        UIMgr::OpenPanel<UIGuild_SellSignUpPopup>(shown.item.gsn, shown.item.tid);
    else
        UIMgr::OpenPanel<DisassemblePanelNew>(isRune ? eInvenMenuType::Rune : eInvenMenuType::Normal);
    LeaveForDisposal();
}

// Runes have a panel of their own, because they are deleted in one request and picked by grade.
void UIItemInfoPanel::OnDelete() {
    if (shown.opener == GuildStorage)
        UIMgr::OpenPanel<UIGuildItemDeletePanel>();
    else if (CategoryOf(shown.item) == ItemCategory_Rune)
        UIMgr::OpenPanel<RuneDeletePanel>();
    else
        UIMgr::OpenPanel<ItemDeletePanelNew>();
    LeaveForDisposal();
}

// Selling to a merchant and a selected quick slot item would both stay active beside the disposal
// panel, so they are ended first.
void UIItemInfoPanel::LeaveForDisposal() {
    UIMgr::Close<NpcSellPanelNew>();
    UIQuickSlotMgr::SetCurrentSelectItem({});
    Close();
}

// Closes what would stand in the way of the panel just opened, this window included. With null,
// when nothing was opened, all stays as it is.
void UIItemInfoPanel::LeaveTo(const UIBasePanel* opened) {
    if (!opened) return;
    // The enchant and collection panels are in this list but can also be the one just opened,
    // hence the comparison with it.
    for (UIBasePanel* panel :
         {UIMgr::GetPanel<NpcSellPanelNew>().Base(), UIMgr::GetPanel<UICharacterInfoPanel>().Base(),
          UIMgr::GetPanel<EquipEnchantPanelNew>().Base(), UIMgr::GetPanel<UIItemCollectionPanel>().Base(),
          UIMgr::GetPanel<InventoryPanelNew>().Base()})
        if (panel && panel != opened) panel->Close();
    Close();
}

// Writes over the options with those compared against the worn item, and shows the difference in
// power. If the rival is gone meanwhile, the second window closes and the plain view stays.
void UIItemInfoPanel::ShowComparison() {
    const auto worn = WornInstead(shown.item);
    if (!worn) return UIMgr::Close<UIItemInfoSubPanel>();
    const ItemOptions compared = ItemHelper::GetMainSubOptionDataList(shown.item, &*worn);
    mainOption.Show(compared.main);
    subOption.Show(compared.sub);
    remainTimeLocaleText.SetActive(false);

    const eItemCategory category = CategoryOf(shown.item);
    // Accessories are measured by their base stats alone. Each power is rounded down before
    // subtracting, so 100.9 against 100.1 counts as equal.
    const auto powerOf = [&](uint64_t gsn) {
        return (category == ItemCategory_Accessory ? ItemHelper::GetAccessoryBaseStatCombatPower(gsn)
                                                   : ItemHelper::GetItemCombatPower(category, gsn))
            .Floor();
    };
    const int64_t more = powerOf(shown.item.gsn) - powerOf(worn->gsn);
    combatPowerComparsionText.SetActive(true);
    // 900 against 1000 gives "▼ 100" in the bad colour, 1250 against 1000 "▲ 250" in the good one,
    // and no difference a plain "-".
    combatPowerComparsionText.Set(more ? platform::Format("{0} {1:N0}", more > 0 ? "▲" : "▼", std::abs(more)) : "-");
    combatPowerComparsionText.SetColor(more > 0 ? ui::colour::kGood : more ? ui::colour::kBad : ui::colour::kSoft);
}

// Opens or closes the sources beside this window and keeps the button's mark in step. An item
// without a table row is treated like a wish to close.
void UIItemInfoPanel::ShowGetItemPath(bool show) {
    const Item_InfoTable* row = shown.item.GetItemTableData();
    SourceInfoButton.SetSelected(show && row);
    if (!show || !row) return UIMgr::Close<SourceInfoPanel>();
    UIMgr::Close<UIItemInfoSubPanel>();  // they stand in the same place
    // Runs when the sources close, whoever closes them. If the window was opened just for the
    // sources it goes with them, which is why LateInit clears showSources before closing the old
    // ones.
    platform::Bound<void()> closed{this, [this] {
                                       SourceInfoButton.SetSelected(false);
                                       if (shown.showSources) Close();
                                   }};
    // Beside this window.
    if (auto sources = UIMgr::OpenPanel<SourceInfoPanel>(row->GetLocation, std::move(closed)))
        sources->SetDock(shown.position == PanelOpenPosition::LEFT_MAIN ? ui::Dock::Centre : ui::Dock::Left);
    ports::CallTutorialInputData(ports::kTutorialButton, "ItemInfoPanel_Btn_GetPlace");
}

// The window doesn't outlive the place it was opened from.
void UIItemInfoPanel::OnLate() {
    ItemWindow::OnLate();
    if (openedFrom.IsGone()) Close();
}

// The side windows make no sense alone, so they go however this one is closed.
void UIItemInfoPanel::OnPanelDisable() {
    UIMgr::Close<UIItemInfoSubPanel>();
    UIMgr::Close<SourceInfoPanel>();
    UIBasePanel::OnPanelDisable();
}
