/*
 * Declares the dialog that composes pieces of one item on top of BatchPanel; LateInit has to run
 * before the count or the compose button mean anything, since it sets the two private numbers that
 * both work with.
 */
#pragma once
#include "ui/doors/Inventory.h"
#include "ui/kit/InvenObject.h"
#include "views/items/BatchPanel.h"
#include "views/items/CountStepper.h"

// Composes pieces of one kind, as often as the player likes.
class UIPieceComposeRegisterPopup : public BatchPanel {
public:
    UIPieceComposeRegisterPopup() : BatchPanel({.form = Form::Dialog, .width = 600}) {}
    void AwakeInit() override;
    void LateInit(uint32_t pieceTid);
    void OnPanelDisable() override;

    ui::Text panelTitleText{this, "title", "CommonUI_0707"};
    InvenObject pieceObj{this, "pieceObj"};
    ui::Text itemNameText{this, "itemNameText"}, itemDescText{this, "itemDesc"}, cntText{this, "needText"};
    CountStepper count{this, "count"};
    ui::Button cancelBtn{this, "cancelBtn", "CommonUI_0026"}, positiveBtn{this, "composeBtn", "CommonUI_0705"};

private:
    void ShowNeed();
    void OnCompose();
    // The base class's hook for the end of a batch: nothing is left to choose then.
    void BatchEnded() override { Close(); }
    uint32_t targetTid = 0;
    // Pieces for one whole. LateInit closes the popup if this is zero, as it divides by it.
    uint64_t needPieceCntAtOnce = 0;
};
