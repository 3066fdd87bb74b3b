/*
 * Runs the two windows through which one place of a collection is filled. A collection id and a
 * slot number lead to the place; the first window compares it with the owned pieces and offers the
 * ways to go on: market, search, source, enhancement or registering. The second lets the player
 * choose one fitting piece and sends the request. Both keep the place from LateInit and work out
 * the fitting pieces again in Refresh, since gear can change while they are open.
 */
#include "features/collection/CollectionPopups.h"

#include <algorithm>

#include "client/model/items/ItemEvents.h"
#include "client/model/presets/Presets.h"
#include "client/requests/Trade.h"
#include "features/collection/UIItemCollectionPanel.h"
#include "gamedata/lookups/Item.h"
#include "gamedata/lookups/Locale.h"
#include "gamedata/lookups/Market.h"
#include "gamedata/lookups/Said.h"
#include "gamedata/rows/Item_InfoTable.h"
#include "rules/items/CollectionPieces.h"
#include "rules/items/ItemLimits.h"
#include "ui/actions/OpenContent.h"
#include "ui/actions/Refusals.h"
#include "ui/doors/Collection.h"
#include "ui/doors/Enhancement.h"
#include "ui/doors/Inventory.h"
#include "ui/doors/Market.h"
#include "ui/message/Messages.h"
#include "ui/panel/PanelFactory.h"
#include "ui/panel/UIMgr.h"

using namespace GameCoreGroupLowData;
using UILogic::Ask;

static PanelFactory<UIItemCollectionItemInfo> infoFactory;
static PanelFactory<UIItemCollectionRegisterPopup> registerFactory;

// Goes by slotId, not by the position in the list. The result is null for an unknown collection or
// slot, and both LateInit methods then close their window.
static std::shared_ptr<ItemCollectionItemIconData> PlaceOf(uint32_t tid, uint32_t slot) {
    if (const auto collection = GetItemCollectionSlotDataByTid(tid))
        for (const auto& place : collection->itemIconData)
            if (place->slotId == slot) return place;
    return nullptr;
}

// ---- the item that a place takes

UIItemCollectionItemInfo::UIItemCollectionItemInfo()
    : ItemWindow({.form = Form::Window, .width = 376, .dock = ui::Dock::Right}) {
    isLateInitializingClose = true;
    registerBtn.SetRole(Role::Primary);
}

void UIItemCollectionItemInfo::AwakeInit() {
    UIBasePanel::AwakeInit();
    exchangeBtn.OnClick(ui::Sound::Select, [this] {
        if (!UILogic::Passes(UILogic::MayOpen(eContentsType::ExchangeMarket, {Ask::Content, Ask::FieldStage}))) return;
        // The other windows are closed only once the market has really opened; otherwise the
        // player stays here.
        if (!UIMgr::OpenPanel<UIExchangePanel>(shown.item.tid).Base()) return;
        UIMgr::Close<EquipEnchantPanelNew>();
        UIMgr::Close<UIItemCollectionPanel>();
        Close();
    });
    searchBtn.OnClick(ui::Sound::Select, [this] {
        // A successful search changes the tab, which already closes this window. The Close below
        // also covers a missing collection panel and an item that isn't found.
        if (const auto panel = UIMgr::GetPanel<UIItemCollectionPanel>()) panel->SearchItemAndSaveLog(shown.item.tid);
        Close();
    });
    sourceBtn.OnClick(ui::Sound::Press, [this] {
        if (const Item_InfoTable* row = shown.item.GetItemTableData())
            UIMgr::OpenPanel<SourceInfoPanel>(uint32_t(row->GetLocation));
    });
    enchantBtn.OnClick(ui::Sound::Press, [this] { Enhance(); });
    registerBtn.OnClick(ui::Sound::Press, [this] {
        if (canRegister)
            UIMgr::OpenPanel<UIItemCollectionRegisterPopup>(place->collectionId, place->slotId);
        else
            UIMgr::Refuse(said::NothingToAdd);
    });
    RefreshOn(events::EquipmentUpdate, events::PresetEvent, events::ItemCollectionUpdate);
}

void UIItemCollectionItemInfo::LateInit(uint32_t collection, uint32_t slot) {
    // It would still show the source of the item that was here before.
    UIMgr::Close<SourceInfoPanel>();
    place = PlaceOf(collection, slot);
    if (!place) return Close();
    // A stand-alone item, not an owned one: one of it, serial 0, with the grade that the place
    // demands.
    shown = {.item = InvenSlotData(place->conditionItemID, 1, 0, place->enchantCondition),
             .opener = OpenInfoPanelType::NONE,
             .position = PanelOpenPosition::RIGHT_SUB};
    if (const auto panel = UIMgr::GetPanel<UIItemCollectionPanel>()) panel->RefreshLater();
}

// Compares ids instead of pointers, so it also holds for a place object that was made anew. A
// hidden window shows nothing, even though it still keeps its place.
bool UIItemCollectionItemInfo::Shows(const ItemCollectionItemIconData& of) const {
    return isActiveObj() && place && place->collectionId == of.collectionId && place->slotId == of.slotId;
}

void UIItemCollectionItemInfo::Refresh() {
    const Item_InfoTable* row = shown.item.GetItemTableData();
    if (!place || !row) return;
    // Has to come before the lines that hide or empty parts, or it could fill them again.
    ShowItem();
    if (!row->ItemCollectionUse) collectionSlot.SetActive(false);
    combatPower.SetActive(false);  // that and the next ones depend on the piece
    for (Fact* fact : {&volume, &safeEnchant, &price, &limit}) fact->Set({});
    // The table writes "0" where there is no text.
    found.Set(row->GetInfoLocale == "0" ? std::string_view() : GetLocaleByTid(row->GetInfoLocale));
    const CollectionPieces pieces;
    canRegister = !pieces.For(*place).empty();
    // Enhancing helps only an open place that demands a grade, and only if a spare piece below
    // that grade is there. With an enchantCondition of 0 it is always false.
    canEnhance = !place->isRegiste && place->enchantCondition && pieces.HasLower(*place);
    // Grey buttons still take clicks: their handlers then tell the player why nothing happens.
    enchantBtn.SetGrey(!canEnhance);
    registerBtn.SetGrey(!canRegister);
    // A filled place keeps the ordinary label; only an open one that nothing fits gets the other.
    registerBtn.SetKey(canRegister || place->isRegiste ? "CommonUI_1339" : "CommonUI_1434");
    sourceBtn.SetActive(row->GetLocation);
    // Stands out when the place is open and the player can neither register nor enhance anything,
    // so that finding the item is what remains.
    sourceBtn.SetSelected(!place->isRegiste && !canRegister && !canEnhance);
    const auto kinds = GetExchangeMarketAllItemKindList();
    const uint32_t barred = ItemHelper::ReturnLimitUseType(row->TID, row->ItemCategory, 0, false);
    // Three conditions must hold: the market exists as content, it deals in this kind of item, and
    // the trade bit isn't set in the mask of limits, whatever other bits are.
    exchangeBtn.SetActive(UILogic::HasContent(eContentsType::ExchangeMarket) &&
                          std::ranges::count(kinds, row->ItemKind) &&
                          !(barred & uint32_t(eLimitedUseType::LimitedUseType_Trade)));
}

void UIItemCollectionItemInfo::Enhance() {
    if (!canEnhance) return UIMgr::Refuse("CommonUI_1435");
    constexpr uint32_t kArtefact = 400;
    const bool isArtefact = place->ItemType == kArtefact;
    if (!UILogic::Passes(UILogic::MayOpen(isArtefact ? eContentsType::ArtefactEnchant : eContentsType::EquipEnchant,
                                          {Ask::Alive, Ask::Content, Ask::FieldStage})))
        return;
    // Everything the place accepts goes along, the main item first. Item 10 with the alternatives
    // 11 and 12 gives the list 10, 11, 12.
    EnchantForCollection wanted{{place->conditionItemID}, place->enchantCondition};
    wanted.items.insert(wanted.items.end(), place->subConditionItemID.begin(), place->subConditionItemID.end());
    UIMgr::OpenPanel<EquipEnchantPanelNew>(isArtefact ? eEnchantContentsType::Arte : eEnchantContentsType::Single, 0u,
                                           uint64_t(0), std::move(wanted));
    Close();
}

// The windows opened from here go with it, and the list is drawn again because its place is no
// longer the one shown.
void UIItemCollectionItemInfo::OnPanelDisable() {
    UIMgr::Close<SourceInfoPanel>();
    UIMgr::Close<UIItemCollectionRegisterPopup>();
    if (const auto panel = UIMgr::GetPanel<UIItemCollectionPanel>()) panel->RefreshLater();
    ItemWindow::OnPanelDisable();
}

// ---- the choice of a piece

UIItemCollectionRegisterPopup::Slot::Slot() {
    selectButton.SetRole(ui::Role::WholeRow);
    itemIcon.SetCatchesPointer(false);  // a press on it is one on the row
}

UIItemCollectionRegisterPopup::UIItemCollectionRegisterPopup() : UIBasePanel({.form = Form::Dialog, .width = 520}) {}

void UIItemCollectionRegisterPopup::AwakeInit() {
    UIBasePanel::AwakeInit();
    CloseOnDimClick();
    registerBtn.OnClick(ui::Sound::Press, [this] { Register(); });
    RefreshOn(events::EquipmentUpdate, events::PresetEvent);
}

void UIItemCollectionRegisterPopup::LateInit(uint32_t collection, uint32_t slot) {
    place = PlaceOf(collection, slot);
    if (!place) return Close();
    // The first fitting piece is chosen in advance, so a single press is enough; 0 stays if there
    // is none.
    pieces = CollectionPieces().For(*place);
    selected = pieces.empty() ? 0 : pieces[0].gsn;
}

void UIItemCollectionRegisterPopup::Refresh() {
    if (!place) return;
    pieces = CollectionPieces().For(*place);
    // The choice survives a refresh as long as its piece still fits. One that was equipped or used
    // up meanwhile falls back to none.
    if (!std::ranges::count(pieces, selected, &SpareItems::Piece::gsn)) selected = 0;
    // Stays disabled while a request is under way, so the same piece can't be sent twice.
    registerBtn.SetInteractable(selected && !asking);
    pieceScroll.SetScrollItems(
        int(pieces.size()),
        [this](int at, Slot& slot) {
            // Copied, because the click handlers below are kept beyond this call while Refresh
            // replaces the vector.
            const SpareItems::Piece piece = pieces[size_t(at)];
            const InvenSlotData item(piece.tid, 1, piece.gsn, piece.grade);
            slot.itemIcon.Init(item, eInvenViewType::MyItem);
            ui::ShowItemName(slot.itemNameText, item);
            slot.selectObj.SetActive(piece.gsn == selected);
            slot.selectButton.OnClick(ui::Sound::Tab, [this, piece] {
                // A second press on the chosen row takes the choice back.
                selected = selected == piece.gsn ? 0 : piece.gsn;
                Refresh();
            });
            slot.infoButton.OnClick(ui::Sound::Item, [item] {
                UIMgr::OpenPanel<UIItemInfoPanel>(ItemView::Owned(item, OpenInfoPanelType::INVENTORY));
            });
        },
        false);
}

// Looks the serial up again, which also ends the call when nothing is chosen. The request lambda
// captures the local iterator by reference, so it must be called before this method returns.
void UIItemCollectionRegisterPopup::Register() {
    const auto piece = std::ranges::find(pieces, selected, &SpareItems::Piece::gsn);
    if (piece == pieces.end()) return;
    asking.Run(
        [&] { return MClient::OnReqRegItemCollection(place->collectionId, place->slotId, piece->tid, piece->gsn); },
        [this](const auto& reply) {
            // After a failure both windows stay open, and the player can try again.
            if (!reply) return;
            // That window closes this popup as well when it is disabled; the next line covers the
            // case that it wasn't open.
            UIMgr::Close<UIItemCollectionItemInfo>();
            Close();
        });
}
