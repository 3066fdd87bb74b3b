/*
 * Declares the panel that lists the rewards, and GainsOf, which makes that list from a table row.
 * The caller builds the list and hands it over, so the panel needs to know nothing of creatures or
 * kinds.
 */
#pragma once
#include "client/model/items/InvenSlotData.h"
#include "ui/kit/InvenObject.h"
#include "ui/panel/UIBasePanel.h"

// What dismantling gave back. Any tap closes it.
class UIDismantleResultPanel : public UIBasePanel {
public:
    UIDismantleResultPanel() : UIBasePanel({.form = Form::Dialog, .width = 480}) {}
    void AwakeInit() override;
    void LateInit(std::vector<InvenSlotData> gains);

    ui::Text titleText{this, "title", "Polymorph_0026"};
    ui::List<InvenObject> gainList{this, "gainList"};
    ui::Text touchScreenText{this, "touchInfoText", "CommonUI_0024"};
    ui::Button touchToCloseBtn{this, "okBtn", "CommonUI_0027"};
};
template <>
struct OpenArgs<UIDismantleResultPanel> : Takes<std::vector<InvenSlotData>> {};

// Needs only the two reward columns, so rows of either kind fit. The item at index 1 goes with the
// count at index 1, and a row without rewards gives an empty list.
template <class Row>
std::vector<InvenSlotData> GainsOf(const Row& row) {
    std::vector<InvenSlotData> gains;
    for (size_t at = 0; at < row.DisassembleRewardItem.size(); ++at)
        gains.emplace_back(row.DisassembleRewardItem[at], row.DisassembleRewardCount.Get(at));
    return gains;
}
