#pragma once
#include "features/inventory/pieces/Composing.h"
#include "platform/ui/Motion.h"
#include "ui/panel/UIBasePanel.h"
#include "views/creatures/UIPortraitCard.h"

// Few of them stand in the middle.
class GainList : public RondoRect<UIPortraitCard> {
public:
    using RondoRect::RondoRect;

private:
    void OnLaidOut() override;
    int centredFor = -1;
    float centredIn = 0;
};

// Shows what came of composing: creatures first, then things.
class UIPeaceComposeResultPanel : public UIBasePanel {
public:
    void LateInit(Composed all);
    void OnPanelDisable() override;

    ui::Text panelTitleText{this, "title", "ItemPieceUI_0001"};
    ui::Button closeBtn{this, "closeBtn"};
    ui::Group gains{this, "gains"};
    GainList itemSlotList{gains, "itemSlotList"};
    ui::Text emptyText{gains, "emptyText", "CommonUI_0719"};

private:
    void Show(size_t index, UIPortraitCard& cell);
    Composed shown;
    ui::Tween appearing;
    size_t revealed = 0;  // how many have appeared
};
