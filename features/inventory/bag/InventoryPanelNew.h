#pragma once
#include "rules/items/BagItems.h"
#include "ui/doors/Inventory.h"
#include "ui/kit/InvenObject.h"
#include "ui/kit/TutorialMark.h"
#include "ui/kit/UIDynamicTab.h"
#include "ui/panel/UIBasePanel.h"
#include "views/items/UIRuneSetFilter.h"

// How heavy the bag is, and what follows from it.
struct UIWeightInfoPopup : ui::View {
    using View::View;
    void SetText(double percent);

    ui::Text titleText{this, "titleText", "CommonUI_1850"}, weightText{this, "weightText"},
        notiText{this, "notiText", "CommonUI_1851"};
};

// The first one is what tutorials point at.
struct BagCell : InvenObject {
    BagCell() { ui::MarkForTutorial(*this, {.tag = "inventorypanel_invenslot1"}); }
};

// What the player owns: things, runes and pieces. A press on one shows it, a second one uses or wears it. Beside a shop
// or a storage the presses choose for that.
class InventoryPanelNew : public UIBasePanel {
public:
    InventoryPanelNew();
    void AwakeInit() override;
    void LateInit(BagView view);
    void Refresh() override;
    void Close(float delayTime = 0) override;
    void OnPanelEnable() override;
    void OnPanelDisable() override;

    void MainMenuTabClk(eInvenMenuType menu);
    void ReleaseSelect();  // nothing is chosen
    void SetItemFirstSort(uint32_t tid);
    const std::vector<InvenSlotData>& GetCurrentInven() const { return items; }
    std::vector<InvenSlotData> ListedInBag() const;  // things and runes

    ui::Text title{this, "title", "CommonUI_1567"};
    UIDynamicTab mainTab{this, "mainTab"};
    ui::Button closeBtn{this, "closeBtn"};
    UIDynamicTab normalSubMenu{this, "normalSubMenu"}, runeSubMenu{this, "runeSubMenu"};
    UIRuneSetFilter runeSetFilter{this, "runeSetFilter"};
    RondoRect<BagCell> scroll{this, "scroll"};
    UIWeightInfoPopup weightInfo{this, "weightInfo"};
    ui::Button weightBtn{this, "weightBtn", "CommonUI_1856"},
        decompositionBtn{this, "decompositionBtn", "ContentOpenTitle_058"},
        deleteBtn{this, "deleteBtn", "CommonUI_0032"}, rangeBtn{this, "rangeBtn"},
        lumpComposeBtn{this, "lumpComposeBtn", "CommonUI_0705"};

private:
    static bool IsInPreset(const InvenSlotData& item);
    bool IsOwnMode() const { return view.mode == eInvenOpenType::MyInven; }
    bool IsToChooseFrom() const { return view.mode == eInvenOpenType::Shop || view.mode == eInvenOpenType::Storage; }
    bool IsTaken(const InvenSlotData& item) const;  // by the sale or storage beside it
    std::vector<eInvenMenuType> Menus() const;
    BagFilter FilterOf(eInvenMenuType menu) const;
    void UpdateData();  // the whole list
    void ShowCounts();
    void ShowCell(int index, BagCell& cell);
    void ItemChanged(uint32_t tid, uint64_t gsn);

    void OnClickSlot(const InvenSlotData& item);
    void Choose(const InvenSlotData& item);
    void Act(const InvenSlotData& item);
    void Done(bool isOk);
    void DropChoice();  // with its window
    ItemView ViewOf(const InvenSlotData& item);
    void OpenCrests();
    void OnDecomposition();

    BagView view;
    std::vector<InvenSlotData> items, selection;  // the latter by the shop or storage beside it
    std::optional<InvenSlotData> selected;
    int openSlots = 0;
    uint8_t sortType = 0, runeSlot = 0;
};
