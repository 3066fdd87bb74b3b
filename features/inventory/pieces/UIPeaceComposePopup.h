/*
 * Declares the dialog for composing everything at once. The list given to LateInit is kept because
 * the compose button needs it after the cells are set up, and the dialog closes itself when the
 * batch has ended.
 */
#pragma once
#include "ui/doors/Inventory.h"
#include "ui/kit/InvenObject.h"
#include "views/items/BatchPanel.h"

// Composes all pieces of which there are enough, kind after kind.
class UIPeaceComposePopup : public BatchPanel {
public:
    UIPeaceComposePopup() : BatchPanel({.form = Form::Dialog, .width = 560}) {}
    void AwakeInit() override;
    void LateInit(std::vector<InvenSlotData> pieces);

    ui::Text txtTopTitle{this, "title", "CommonUI_0706"}, txtTopDes{this, "descText", "CommonUI_0708"};
    RondoRect<InvenObject> scrollRect{this, "scrollRect"};
    ui::Button btnCancle{this, "cancelBtn", "CommonUI_0026"}, btnLumpCompose{this, "composeBtn", "CommonUI_0706"};

private:
    void BatchEnded() override { Close(); }
    std::vector<InvenSlotData> listItems;
};
