#pragma once
#include "features/inventory/pieces/Composing.h"
#include "ui/framework/kit/Item.h"
#include "ui/framework/panel/UIBasePanel.h"

// Shows what came of composing: creatures first, then things.
class UIPeaceComposeResultPanel : public UIBasePanel {
public:
    void AwakeInit() override;
    void LateInit(Composed all);
    void OnPanelDisable() override;

    ui::Text panelTitleText{this, "title", "ItemPieceUI_0001"};
    ui::Button closeBtn{this, "closeBtn"};
    RondoRect<ui::Item> itemSlotList{this, "itemSlotList"};

private:
    void Show(size_t index, ui::Item& cell);
    Composed shown;
};
