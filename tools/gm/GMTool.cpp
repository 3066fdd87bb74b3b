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

GMTool_CreateItemSlot::GMTool_CreateItemSlot() {
    selectBtn.SetRole(ui::Role::WholeRow);
    invenObj.OnClick(ui::Sound::Press,
                     [this] { UIMgr::OpenPanel<UIItemInfoPanel>(ItemView{.item = InvenSlotData(data->TID, 1)}); });
    selectBtn.OnClick(ui::Sound::Press, [this] {
        UIMgr::Close<UIItemInfoPanel>();
        if (GMTool_ItemCreatePopup* popup = UIMgr::OpenPanel<GMTool_ItemCreatePopup>()) popup->InitPanel(data->TID);
    });
    selectBtn.Listen(ui::PointerAct::Click, [this](const ui::PointerEvent& event) {
        if (event.button == 0) return;
        ui::WriteClipboard(std::to_string(data->TID));
        UIMgr::ShowToastMessage(eToastType::Type_Normal, "Tid가 복사되었습니다.", eMsgPriority::Immediately, 1.5f);
    });
}

void GMTool_CreateItemSlot::ScrollCellContent(int, const Item_InfoTable* item) {
    data = item;
    invenObj.Set(ui::FaceOfItem(item->TID));
    itemNameText.Set(platform::Format("{0} ({1})", GetLocaleByTid(item->ItemName), item->TID));
    itemNameText.OnColorChangerByGrade(item->ItemGrade);
    itemDescText.Set(GetLocaleByTid(item->ItemDes));
    std::string levels;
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
            help->SetContentsText(
                "도움말",
                "-, tid:, grade: 등을 조합하여 검색 가능합니다.\nex)\"grade:2, 검\" => 등급이 2, 이름에 "
                "검이 들어간 아이템 검색\n\n슬롯 우클릭시 tid가 복사됩니다.");
    });
    searchInput.OnFocus([this] { ShowHistory(true); });
    searchInput.OnSubmit([this] { Search(searchInput.Value()); });
    searchBtn.OnClick(ui::Sound::Press, [this] { Search(searchInput.Value()); });
    const auto showAll = [this] {
        searchInput.Set("");
        ShowHistory(false);
        ShowItems(ItemSearch::Everything(createItemDynamicTab.PrevIndex()));
    };
    clearBtn.OnClick(ui::Sound::Press, showAll);
    ShowHistory(false);
    WireFunctions();

    mainDynamicTab.OnInit(UIDynamicTab::CreateDynamicTapInfoList({"아이템 생성", "길드 창고 아이탬 생성", "각종 기능"}),
                          [this](int index) { SelectPage(GMPanelState(index)); });
    createItemDynamicTab.SetSpread(false);
    createItemDynamicTab.OnInit(
        UIDynamicTab::CreateDynamicTapInfoList(
            {"전체", "계정 스텍형", "일반 (스텍형)", "일반 (고유)", "장비", "룬", "문장", "악세사리", "아티팩트"}),
        [showAll](int) { showAll(); }, -1, true);
}

void GMTool::Close(float delayTime) {
    UIMgr::Close<UIItemInfoPanel>();
    UIBasePanel::Close(delayTime);
}

void GMTool::Refresh() {
    create.SetActive(panelState != GMPanelState::FuncBtn);
    functions.SetActive(panelState == GMPanelState::FuncBtn);
}

void GMTool::SelectPage(GMPanelState to) {
    if (to == GMPanelState::CreateGuildStorageItem && !NetData::GetGuildDataGsn()) {
        UIMgr::ShowToastMessage(eToastType::Type_Error,
                                "접속중인 캐릭터는 가입된 길드가 없어 해당 탭 사용이 불가능합니다.");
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
    if (!searchHistoryScroll.IsSwitchedOn()) return;
    searchHistoryScroll.SetScrollItems(int(history.size()), [this](int index, GMTool_SearchHistorySlot& slot) {
        const std::string text = ItemSearch::History()[size_t(index)];
        slot.btn.SetPlain(text);
        slot.btn.OnClick(ui::Sound::Press, [this, text] {
            searchInput.Set(text);
            Search(text);
        });
        slot.deleteBtn.OnClick(ui::Sound::Press, [this, text] {
            ItemSearch::Forget(text);
            ShowHistory(true);
        });
    });
}
