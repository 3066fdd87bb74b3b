/*
 * Declares the dialog that evolves many creatures at once, and the row that shows one of them. All
 * rows draw on a single MaterialPlan, and the targets are kept as serials, so the creatures are
 * looked up anew whenever they are needed. The two classes at the end bind the dialog to pets and
 * polymorphs.
 */
#pragma once
#include "features/creatures/KindViews.h"
#include "rules/creatures/MaterialPlan.h"
#include "ui/kit/CostGroup.h"
#include "ui/panel/UIBasePanel.h"
#include "views/creatures/UIPortraitCard.h"

// One that could evolve, what it takes, and what it becomes.
struct EvolutionOnceSlot : ui::View {
    ui::Toggle check{this, "check"};
    UIPortraitCard targetCard{this, "targetCard"};
    ui::List<UIPortraitCard> matCards{this, "matCards"};
    ui::Icon arrow{this, "arrow"};
    UIPortraitCard resultCard{this, "resultCard"};
    // Fills the whole row, so that a press beside the check box ticks as well.
    ui::Button rowBtn{this, "rowBtn"};
};

// Several evolve with one request. Nothing is spent twice: what one row takes, the others lack.
template <class Kind>
class EvolutionBatchPopup : public UIBasePanel {
public:
    EvolutionBatchPopup() : UIBasePanel({.form = Form::Dialog, .width = 680, .height = 620}) {}
    void AwakeInit() override;
    void LateInit();
    void Refresh() override;
    // Can decline to close while an answer is still awaited.
    void Close(float delayTime = 0) override;

    ui::Text txtTitle{this, "title", "CommonUI_0508"};
    ui::Button closeBtn{this, "closeBtn"};
    ui::Text curEvolutionTargetStarGradeText{this, "gradeText"};
    ui::Toggle checkAllToggle{this, "checkAllToggle", "CommonUI_1765"};
    ui::List<EvolutionOnceSlot> rondo{this, "rondo"};
    UISimpleCostGroup costGroup{this, "costGroup"};
    ui::Text helpNoticeText{this, "helpNoticeText", creatures::ViewOf<Kind>::neverSpent};
    ui::Button cancelBtn{this, "cancelBtn", "CommonUI_0026"}, okBtn{this, "okBtn", "CommonUI_0027"};

private:
    using View = creatures::ViewOf<Kind>;
    using Tables = creatures::TablesOf<Kind>;
    void TickAll(bool on);
    // Turns the row over: in if it was out, out if it was in.
    void Tick(uint64_t gsn);
    void ShowRow(uint64_t gsn, EvolutionOnceSlot& row);
    void ShowPrice();
    Routine Evolve();

    // Holds both the ticks and the materials; a row is ticked exactly when the plan has a part for
    // its serial.
    MaterialPlan<Kind> plan;
    // The order is set in LateInit and stays while ticks change, so no row jumps under the
    // pointer.
    std::vector<uint64_t> targets;  // serials, as they stand
    // True from sending the request until its answer; the plan cannot be changed by ticks
    // meanwhile.
    bool isAsking = false;
};

class UIPetEvolutionOnceInfoPopup : public EvolutionBatchPopup<creatures::Pets> {};
class UIPolymorphEvolutionOnceInfoPopup : public EvolutionBatchPopup<creatures::Polymorphs> {};
