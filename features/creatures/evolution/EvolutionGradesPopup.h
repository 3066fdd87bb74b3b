/*
 * Declares the dialog that explains the star grades of a species, opened with a species and the
 * grade to show first. Its two views lie in separate branches: the steps hang on the panel itself
 * and everything about a single grade on the sheet group, so that switching means hiding one and
 * showing the other. Grade cells and sheet share starGrade as their only link.
 */
#pragma once
#include "features/creatures/evolution/UIEvolutionPopupSlot.h"
#include "features/creatures/info/SkillIcons.h"
#include "features/creatures/info/StatLines.h"
#include "features/creatures/info/UIItemKindTab.h"
#include "ui/kit/FontColor.h"
#include "ui/kit/Stars.h"
#include "ui/kit/Tabs.h"
#include "ui/panel/UIBasePanel.h"
#include "views/creatures/UIPortraitCard.h"

struct UIStarGradeSlot : ui::View {
    ui::Stars stars{this, "stars"};
    ui::Text gradeText{this, "gradeText"};
    // Visible on the cell of the selected grade alone.
    ui::Effect selectObj{this, "selectObj"};
    ui::Button btn{this, "btn"};
};

// What a species is like at each star grade, and what the next one takes; or the whole way at a glance.
template <class Kind>
class EvolutionGradesPopup : public UIBasePanel {
public:
    EvolutionGradesPopup() : UIBasePanel({.form = Form::Dialog, .width = 760}) {}
    void AwakeInit() override;
    void LateInit(uint32_t tid, uint32_t starGrade);
    void Refresh() override;

    ui::Text popupNameLocaleText{this, "title", "CommonUI_1235"};
    ui::Button closeBtn{this, "closeBtn"};

    ui::Tabs viewTabs{this, "viewTabs"};  // one star grade, or all steps
    RondoRect<UIEvolutionPopupSlot> steps{this, "steps"};
    // Must stay above the fields made with it, since members are constructed in the order of their
    // declaration.
    ui::Group sheet{this, "sheet"};
    RondoRect<UIStarGradeSlot> starGradeScroll{sheet, "starGrades"};
    UIPortraitCard portraitImg{sheet, "portraitCard"};
    FontColor nameText{sheet, "nameText"};
    SkillIcons skillIconList{sheet, "skillList", 48};
    ui::Text statInfoLocaleText{sheet, "statTitle", "CommonUI_0552"};
    // Used for polymorphs, hidden for pets.
    UIItemKindTab itemKindTab{sheet, "itemKindTab"};
    StatLines statInfoScroll{sheet, "statList"};
    ui::Text evolutionMaterialLocaleText{sheet, "materialTitle", "CommonUI_1256"};
    ui::List<UIPortraitCard> evolutionMaterialCardList{sheet, "materials"};
    // Shown only at the highest grade, where the material list is empty.
    ui::Text matEmptyNotiText{sheet, "emptyText", "CommonUI_1257"};

private:
    using Tables = creatures::TablesOf<Kind>;
    void ShowView();
    void ShowGrades();
    // Takes the row of the grade on show; the materials are those for leaving that grade, not for
    // reaching it.
    void ShowMaterials(const typename Kind::StarGrade& row);
    // The species stays as LateInit set it, while the grade follows the presses in the list.
    uint32_t tid = 0, starGrade = 0;
};

// Each kind needs a type of its own, because the factories and OpenArgs go by the panel type.
class UIPetEvolutionInfoPopup : public EvolutionGradesPopup<creatures::Pets> {};
class UIPolymorphEvolutionInfoPopup : public EvolutionGradesPopup<creatures::Polymorphs> {};
// The species, and the star grade that shows first.
template <>
struct OpenArgs<UIPetEvolutionInfoPopup> : Takes<uint32_t, uint32_t> {};
template <>
struct OpenArgs<UIPolymorphEvolutionInfoPopup> : Takes<uint32_t, uint32_t> {};
