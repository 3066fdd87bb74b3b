/*
 * A popup that takes the list of gained items when it opens and shows them in a scrolling grid.
 */
#pragma once
#include "features/inventory/disposal/Doors.h"
#include "ui/kit/InvenObject.h"
#include "ui/panel/UIBasePanel.h"

// What came of dismantling.
class UIDisassembleResultPopup : public UIBasePanel {
public:
    void AwakeInit() override;
    void LateInit(std::vector<InvenSlotData> gained);

    ui::Text txtTitle{this, "title", "CommonUI_1394"};
    RondoRect<InvenObject> slotList{this, "slotList"};
    ui::Button btnClose{this, "okBtn", "CommonUI_0027"};
};
