/*
 * Lets testers search the items and open the popup that makes one. A search text or a category tab
 * yields a list of items, ShowItems hands it to the scroll list, and each slot shows one item and
 * opens the popup with its id. Searched texts are remembered in ItemSearch and offered again when
 * the input gets the focus. The main tabs switch between the item list and the page of functions.
 */
#include "tools/gm/GMTool.h"

#include "client/model/guild/Guild.h"
#include "gamedata/lookups/Locale.h"
#include "gamedata/rows/Item_InfoTable.h"
#include "tools/gm/GMTool_ItemCreatePopup.h"
#include "ui/doors/Inventory.h"
#include "ui/kit/ItemLook.h"
#include "ui/message/Messages.h"
#include "ui/panel/PanelFactory.h"
#include "ui/panel/UIMgr.h"
#include "ui/popup/SmallPopups.h"

using GameCoreGroupLowData::GetLocaleByTid;

static PanelFactory<GMTool> factory;

// The handlers read data at the time of the press, so they can be wired here before the slot has
// an item, and they follow it when the slot gets another.
GMTool_CreateItemSlot::GMTool_CreateItemSlot() {
    selectBtn.SetRole(ui::Role::WholeRow);
    invenObj.OnClick(ui::Sound::Press,
                     [this] { UIMgr::OpenPanel<UIItemInfoPanel>(ItemView{.item = InvenSlotData(data->TID, 1)}); });
    selectBtn.OnClick(ui::Sound::Press, [this] {
        UIMgr::Close<UIItemInfoPanel>();
        if (GMTool_ItemCreatePopup* popup = UIMgr::OpenPanel<GMTool_ItemCreatePopup>()) popup->InitPanel(data->TID);
    });
    selectBtn.Listen(ui::PointerAct::Click, [this](const ui::PointerEvent& event) {
        // Button 0 belongs to the handler above; any other copies the id.
        if (event.button == 0) return;
        ui::WriteClipboard(std::to_string(data->TID));
        UIMgr::ShowToastMessage(eToastType::Type_Normal, "The id is copied.", eMsgPriority::Immediately, 1.5f);
    });
}

void GMTool_CreateItemSlot::ScrollCellContent(int, const Item_InfoTable* item) {
    data = item;
    invenObj.Set(ui::FaceOfItem(item->TID));
    itemNameText.Set(platform::Format("{0} ({1})", GetLocaleByTid(item->ItemName), item->TID));
    itemNameText.OnColorChangerByGrade(item->ItemGrade);
    itemDescText.Set(GetLocaleByTid(item->ItemDes));
    std::string levels;
    // A second level other than 0 makes a range: {20, 40} reads "20 ~ 40", {20, 0} reads "20", and
    // an empty list leaves the text empty.
    const bool isRange = item->UseLevel.size() > 1 && item->UseLevel[1] != 0;
    for (size_t at = 0; at < (isRange ? item->UseLevel.size() : std::min<size_t>(1, item->UseLevel.size())); ++at)
        levels += (at ? " ~ " : "") + std::to_string(item->UseLevel[at]);
    equipLvText.Set(levels);
}

GMTool::GMTool() : UIBasePanel({.form = Form::Window, .width = 880}) {}

void GMTool::AwakeInit() {
    UIBasePanel::AwakeInit();
    searchInfoBtn.OnClick(ui::Sound::Press, [] {
        if (UIHelpPanel* help = UIMgr::OpenPanel<UIHelpPanel>())
            help->SetContentsText("Help",
                                  "Combine -, tid: and grade: as you like.\n\"grade:2, sword\" finds items of grade 2 "
                                  "with \"sword\" in their names.\n\nA right click on a slot copies its id.");
    });
    searchInput.OnFocus([this] { ShowHistory(true); });
    searchInput.OnSubmit([this] { Search(searchInput.Value()); });
    searchBtn.OnClick(ui::Sound::Press, [this] { Search(searchInput.Value()); });
    // Shared by the clear button and the category tabs, which keep copies, as this local is gone
    // after AwakeInit.
    const auto showAll = [this] {
        searchInput.Set("");
        ShowHistory(false);
        ShowItems(ItemSearch::Everything(createItemDynamicTab.PrevIndex()));
    };
    clearBtn.OnClick(ui::Sound::Press, showAll);
    ShowHistory(false);
    WireFunctions();

    // The index is cast straight to GMPanelState, so the labels must keep the order of that enum.
    mainDynamicTab.OnInit(UIDynamicTab::CreateDynamicTapInfoList({"Items", "Guild storage", "More"}),
                          [this](int index) { SelectPage(GMPanelState(index)); });
    createItemDynamicTab.SetSpread(false);
    createItemDynamicTab.OnInit(
        UIDynamicTab::CreateDynamicTapInfoList(
            {"All", "Account", "Stacks", "Unique", "Gear", "Runes", "Crests", "Jewels", "Artefacts"}),
        [showAll](int) { showAll(); }, -1, true);
}

// Both item pages share one group; only the page of functions hides it.
void GMTool::Refresh() {
    create.SetActive(panelState != GMPanelState::FuncBtn);
    functions.SetActive(panelState == GMPanelState::FuncBtn);
}

void GMTool::SelectPage(GMPanelState to) {
    if (to == GMPanelState::CreateGuildStorageItem && !NetData::GetGuildDataGsn()) {
        UIMgr::ShowToastMessage(eToastType::Type_Error, "This character is in no guild.");
        // Puts the tab's mark back on the page that stays, since panelState is left unchanged.
        mainDynamicTab.OnTabImageEnable(int(panelState));
    } else {
        panelState = to;
    }
    searchInput.Set("");
    ShowHistory(false);
    Refresh();
}

void GMTool::Search(const std::string& text) {
    ItemSearch::Remember(text);
    ShowHistory(false);
    ShowItems(ItemSearch::Find(text, createItemDynamicTab.PrevIndex()));
}

void GMTool::ShowItems(ItemSearch::Items items) { createItemRondo.SetScrollItems(std::move(items)); }

void GMTool::ShowHistory(bool on) {
    const auto& history = ItemSearch::History();
    searchHistoryScroll.SetActive(on && !history.empty());
    // A hidden list is not filled, and an empty history keeps it hidden even when it was asked
    // for.
    if (!searchHistoryScroll.IsSwitchedOn()) return;
    searchHistoryScroll.SetScrollItems(int(history.size()), [this](int index, GMTool_SearchHistorySlot& slot) {
        // Copied, because the handlers below still need the text after the history has changed.
        const std::string text = ItemSearch::History()[size_t(index)];
        slot.btn.SetPlain(text);
        slot.btn.OnClick(ui::Sound::Press, [this, text] {
            searchInput.Set(text);
            Search(text);
        });
        slot.deleteBtn.OnClick(ui::Sound::Press, [this, text] {
            ItemSearch::Forget(text);
            // Fills the list anew, or hides it once the last entry is gone.
            ShowHistory(true);
        });
    });
}
