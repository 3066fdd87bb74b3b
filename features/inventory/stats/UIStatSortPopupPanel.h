/*
 * Declares the dialog for choosing a sort stat. AwakeInit makes the tabs, LateInit takes the
 * callback and the current choice, and the two private methods handle a change of tab and a press
 * on a row.
 */
#pragma once
#include "ui/doors/Inventory.h"
#include "ui/kit/UIDynamicTab.h"
#include "ui/panel/UIBasePanel.h"

// Chooses a stat by which a list is sorted; the list keeps the choice.
class UIStatSortPopupPanel : public UIBasePanel {
public:
    using eActorStat = projectvosk_enum::eActorStat;
    struct UIStatSortCheckBox : ui::View {
        ui::Text statNameText{this, "statNameText"};
        ui::Group selectFrame{this, "selectFrame"};
        ui::Button slotToggle{this, "slotToggle"};
    };

    UIStatSortPopupPanel() : UIBasePanel({.form = Form::Dialog, .width = 520}) {}
    void AwakeInit() override;
    void LateInit(platform::Bound<void(eActorStat)> chosen, eActorStat current);

    ui::Text title{this, "title", "CommonUI_0486"};
    ui::Button closeBtn{this, "closeBtn"};
    UIDynamicTab topStatTypeTab{this, "topStatTypeTab"};
    RondoVerticalRect<UIStatSortCheckBox> slotGrid{this, "slotGrid"};

private:
    void ShowSelectTabType(uint32_t group);  // 0 for all stats
    void SlotCallbackAction(eActorStat stat);

    // The callback's type returns void, so the result that SlotCallbackAction tests comes from
    // Bound itself.
    platform::Bound<void(eActorStat)> slotActionCallBack;
    // The value 0 belongs to the row for all stats.
    eActorStat statType{};
};
