#pragma once
#include "platform/ui/List.h"
#include "ui/kit/Stars.h"
#include "views/creatures/UIPortraitCard.h"

// A step of a creature's way: its stars, the creatures that it takes, and the button to what it is worth.
class UIEvolutionPopupSlot : public ui::View {
public:
    UIEvolutionPopupSlot();
    void Init(PortraitCardType type, uint32_t tid, uint32_t starGrade);

    ui::Stars stars{this, "stars"};
    ui::Text starGradeText{this, "starGradeText"};
    ui::List<UIPortraitCard> materials{this, "materials"};  // the first star grade takes none
    ui::Button statInfoBtn{this, "statInfoBtn", "CommonUI_0552"};

private:
    template <class Kind>
    void ShowMaterials(uint32_t tid, uint32_t starGrade);
};
