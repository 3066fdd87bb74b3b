/*
 * Declares the HUD part with the two bars and the button that folds the middle one. Middle slots
 * and pages hang below middleQuickSlotGroup, so switching that group shows or hides them together,
 * while the right bar always stays.
 */
#pragma once
#include "hud/panel/HudPart.h"
#include "hud/quickslots/UIQuickSlot.h"

// Both bars of quick slots, a page of each at a time. The middle one folds away.
class UIQuickSlotPanel : public HudPart {
public:
    UIQuickSlotPanel(HudPanel* panel, const char* name);

    ui::Group middleQuickSlotGroup{this, "middleQuickSlotGroup"};
    // The length must match UIQuickSlotMgr::quickSlotCount, by which the constructor places the
    // slots.
    ui::Many<UIQuickSlot, 5> middleQuickSlots{middleQuickSlotGroup, "middleQuickSlots"};
    ui::Many<ui::Button, 3> middleQuickSlotPages{middleQuickSlotGroup, "middleQuickSlotPages"};
    ui::Many<UIQuickSlot, 5> rightQuickSlots{this, "rightQuickSlots"};
    ui::Many<ui::Button, 3> rightQuickslotPages{this, "rightQuickslotPages"};
    ui::Button expansionBtn{this, "expansionBtn"};

    void Wire() override;
    void Refresh(HUDType type) override;

private:
    void RefreshBars();
    void QuickSlotFlickerEffectUpdate();
    void MarkForLessons();
    void SetSlotExpansion(bool on);
    // Reaches the folded slots too.
    template <class F>
    void ForEachSlot(F call) {
        for (UIQuickSlot& slot : middleQuickSlots) call(slot);
        for (UIQuickSlot& slot : rightQuickSlots) call(slot);
    }
};
