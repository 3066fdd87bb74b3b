#pragma once
#include "features/creatures/KindViews.h"
#include "ui/panel/UIBasePanel.h"

// The model of a species in a panel that shows one, with the aura of its star grade. A form holds a weapon, and stands
// as one does with it.
//
//     CreatureModel<Kind> model{*this};
//     model.Show(row, itemKindTab.ItemKind());
template <class Kind>
class CreatureModel {
public:
    using StarGrade = typename Kind::StarGrade;
    explicit CreatureModel(UIBasePanel& panel, float scale = 1) : panel(panel), scale(scale) {}

    void Show(const StarGrade* row, uint32_t itemKind = 0);  // null takes it away

private:
    Routine Bring();
    void Dress();

    UIBasePanel& panel;
    const float scale;
    const StarGrade* shown = nullptr;
    uint32_t itemKind = 0, weapon = 0;  // what was chosen, and what is in its hands
    platform::Ref<platform::Object> body;
};
