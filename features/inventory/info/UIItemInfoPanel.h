#pragma once
#include "ui/panel/OpenedFrom.h"
#include "views/items/ItemWindow.h"

// The window of an item, for all who show one: what it is, what it can, and what can be done with it from there.
class UIItemInfoPanel : public ItemWindow {
public:
    UIItemInfoPanel();
    void AwakeInit() override;
    void LateInit(ItemView view);
    void Refresh() override;
    void OnPanelDisable() override;
    void OnLate() override;

    void ShowGetItemPath(bool show);

    ui::Button exchangeBtn{this, "exchangeBtn", "ContentsMenu_141"},
        collectionBtn{this, "collectionBtn", "ContentsMenu_132"}, comparisonBtn{this, "comparisonBtn", "CommonUI_1858"},
        enhanceBtn{this, "enhanceBtn", "CommonUI_0077"}, magicGiveBtn{this, "magicGiveBtn", "CommonUI_1418"},
        dismantleBtn{this, "dismantleBtn", "ContentOpenTitle_058"}, deleteBtn{this, "deleteBtn", "CommonUI_0032"};
    ui::Button ItemComponentButton{this, "ItemComponentButton", "CommonUI_1854"},
        SourceInfoButton{this, "SourceInfoButton", "GetUseLocation_0001"};
    ui::Button pieceBtn{this, "pieceBtn", "CommonUI_0705"}, equipBtn{this, "equipBtn"};
    ui::Button closeBtn{this, "closeBtn"};

private:
    void ShowButtons();
    void OnMainButton();
    void OnLock();
    void OnEnhance();
    void OnMagic();
    void OnDismantle();
    void OnDelete();
    void LeaveForDisposal();
    void ShowComparison();
    // Another window takes over what was shown here.
    void LeaveTo(const UIBasePanel* opened);

    OpenedFrom openedFrom;
};
