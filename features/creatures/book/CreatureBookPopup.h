/*
 * Declares the book window of one species as a template, with a named class for pets and one for
 * polymorphs. Its widgets are bound by name to the entries of a layout, and apart from the title
 * and the close button they sit in one group that can be hidden as a whole. The window is opened
 * with a species id and a star grade, which LateInit takes in before Refresh draws them.
 */
#pragma once
#include "features/creatures/info/CreatureModel.h"
#include "features/creatures/info/GradeStepper.h"
#include "features/creatures/info/SkillIcons.h"
#include "features/creatures/info/StatLines.h"
#include "features/creatures/info/UIItemKindTab.h"
#include "platform/ui/Picture.h"
#include "platform/ui/Slider.h"
#include "ui/kit/FontColor.h"
#include "ui/kit/UICharacterDrag.h"

// A species of the book: its model, what the player has from having had it, and what it is like at each star grade.
template <class Kind>
class CreatureBookPopup : public UIBasePanel {
public:
    CreatureBookPopup() : UIBasePanel({.form = Form::Dialog, .width = 820}) {}
    void AwakeInit() override;
    // Must run before Refresh is of use: until then tid is 0 and the stepper has no range. The
    // arguments match those listed in OpenArgs below.
    void LateInit(uint32_t tid, uint32_t starGrade);
    void Refresh() override;
    void OnPanelDisable() override;

    ui::Text txtTitle{this, "title", "CommonUI_1261"};
    ui::Button closeBtn{this, "closeBtn"};

    // Parent of the widgets below. Refresh switches it off when the species isn't found.
    ui::Group sheet{this, "sheet"};
    ui::Picture characterRawImg{sheet, "characterRawImg"};
    UICharacterDrag dragBox{&sheet, "dragBox"};
    ui::Icon kindImg{sheet, "kindIcon"};
    FontColor nameText{sheet, "nameText"}, birthGradeText{sheet, "gradeText"};
    ui::Text completionLocaleText{sheet, "completionTitle", "CommonUI_1260"};
    ui::Gauge completionGauge{sheet, "completionGauge"};
    ui::Text completionValueText{sheet, "completionText"};
    ui::Button completionInfoBtn{sheet, "completionInfoBtn", "CommonUI_0552"};
    StatLines bookCompletionStatScroll{sheet, "bonusList"};
    ui::Text emptyText{sheet, "emptyText", "CommonUI_0577"};

    ui::Text statInfoLocaleText{sheet, "gradesTitle", "CommonUI_1262"};
    GradeStepper stepper{sheet, "stepper"};
    // Hidden for pets, yet ShowGrade still asks it for its condition and item kind, so it exists
    // for both.
    UIItemKindTab itemKindTab{sheet, "itemKindTab"};
    ui::Text statLocaleText{sheet, "statTitle", "CommonUI_0486"};
    StatLines statInfoScroll{sheet, "statList"};
    ui::Text potentialLocaleText{sheet, "potentialTitle", "CommonUI_0473"};
    ui::Text totalPotentialLocaleText{sheet, "totalTitle", "CommonUI_0651"},
        totalPotentialValueText{sheet, "totalText"};
    StatLines potentialScroll{sheet, "potentialList"};
    ui::Text skillLocaleText{sheet, "skillTitle", "CommonUI_1198"};
    SkillIcons skillslots{sheet, "skillList", 48};

private:
    using Tables = creatures::TablesOf<Kind>;
    // Redraws stats, potentials, skills and model for the stepper's current grade.
    void ShowGrade();

    uint32_t tid = 0;
    // Declared last, so it is built after the widgets and destroyed before them.
    CreatureModel<Kind> model{*this, 1.5f};
};

// Real classes instead of aliases, so that the OpenArgs specialisations and the panel factories
// each have a type of their own to name.
class UIPetBookPopup : public CreatureBookPopup<creatures::Pets> {};
class UIPolymorphBookPopup : public CreatureBookPopup<creatures::Polymorphs> {};
// The species, and the star grade that shows first.
template <>
struct OpenArgs<UIPetBookPopup> : Takes<uint32_t, uint32_t> {};
template <>
struct OpenArgs<UIPolymorphBookPopup> : Takes<uint32_t, uint32_t> {};
