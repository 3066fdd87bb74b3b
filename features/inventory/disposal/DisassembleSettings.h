/*
 * Declares the two dialogs for automatic dismantling and the double slider they share. Each dialog
 * owns a working copy of its settings, and its sliders are bound to fields of that copy. Sections
 * are declared before the controls placed in them, because members are constructed in the order of
 * declaration and the controls take their section as parent.
 */
#pragma once
#include "client/settings/StoredSets.h"
#include "features/inventory/disposal/Doors.h"
#include "platform/ui/Slider.h"
#include "ui/kit/Section.h"
#include "ui/panel/UIBasePanel.h"

// A range of which the player moves both ends; one pushes the other along.
struct RangeSliders : ui::View {
    // The bounds and the step are in real values; least and most should be multiples of step,
    // because they are divided by it as whole numbers.
    RangeSliders(ui::Node* parent, const char* name, const char* format, int least, int most, int step);
    void Bind(int32_t* from, int32_t* to);  // shows and changes these

    // One end of the range: its title, its slider and the text with the current value.
    struct End : ui::View {
        End(ui::Node* parent, const char* name, const char* textKey)
            : View(parent, name), titleText(this, "titleText", textKey) {}
        ui::Text titleText;
        ui::Slider slider{this, "endSlider"};
        ui::Text endText{this, "endText"};
    };
    // Each end is a view of its own; Show writes both.
    End min, max;

private:
    // Takes the address of the end that moved, which has to be one of the two bound ones, and a
    // slider position in steps.
    void Move(int32_t* end, float value);
    void Show();
    // Only the pointer is kept, so the text must live as long as the view, as a literal does.
    const char* format;
    const int step;
    // Not owned, and null until Bind.
    int32_t *from = nullptr, *to = nullptr;
};

// What automatic dismantling takes. Nothing is stored before the player confirms.
class UIDisassembleSettintPopup : public UIBasePanel {
public:
    UIDisassembleSettintPopup() : UIBasePanel({.form = Form::Dialog, .width = 720}) {}
    void AwakeInit() override;
    void OnTutorialDataSetting(int32_t kind, int32_t grade);

    ui::Text txtTitle{this, "title", "CommonUI_1393"};
    ui::Section kinds{this, "kinds", "CommonUI_1834"};
    ui::Toggle ItemTypeAll{kinds, "ItemTypeAll", "CommonUI_1765"};
    // The position decides the stored number: the first toggle is 1, the fifth is 5. Changing the
    // order would change what saved settings mean.
    ui::Many<ui::Toggle, 5> ItemTypeList{&kinds, "ItemTypeList"};
    ui::Section grades{this, "grades", "CommonUI_1829"};
    ui::Toggle GradeAll{grades, "GradeAll", "CommonUI_1765"};
    // Grades 1 to 6, in order.
    ui::Many<ui::Toggle, 6> GradeList{&grades, "GradeList"};
    ui::Section enchants{this, "enchants", "CommonUI_1830"};
    RangeSliders enchantRange{&enchants, "enchantRange", "+{0}", 0, 30, 1};
    ui::Section levels{this, "levels", "CommonUI_1835"};
    // Nine positions, from "Lv. 20" to "Lv. 100".
    RangeSliders levelRange{&levels, "levelRange", "Lv. {0}", 20, 100, 10};
    ui::Section powers{this, "powers", "CommonUI_0485"};
    ui::Toggle btnEquipSpecCheck{powers, "btnEquipSpecCheck", "CommonUI_1836"},
        btnExeptClassNotSpecCheck{powers, "btnExeptClassNotSpecCheck", "CommonUI_1837"};
    ui::Button cancelBtn{this, "cancelBtn", "CommonUI_0026"}, okBtn{this, "okBtn", "CommonUI_0027"};

private:
    void Show();
    void OnOk();
    // The working copy; toggles and sliders refer into it.
    InGameHelper::DisassembleSettintData SettintData;
};

// The counterpart for runes, with grades, enchant range and one power check, but without kinds or
// levels.
class UIRuneDisassembleSettintPopup : public UIBasePanel {
public:
    UIRuneDisassembleSettintPopup() : UIBasePanel({.form = Form::Dialog, .width = 620}) {}
    void AwakeInit() override;
    void OnTutorialDataSetting(int32_t grade);

    ui::Text txtTitle{this, "title", "CommonUI_1393"};
    ui::Section grades{this, "grades", "CommonUI_1829"};
    ui::Many<ui::Toggle, 6> GradeList{&grades, "GradeList"};
    ui::Section enchants{this, "enchants", "CommonUI_1830"};
    RangeSliders enchantRange{&enchants, "enchantRange", "+{0}", 0, 30, 1};
    ui::Section powers{this, "powers", "CommonUI_0485"};
    ui::Toggle btnEquipSpecCheck{powers, "btnEquipSpecCheck", "CommonUI_1833"};
    ui::Button cancelBtn{this, "cancelBtn", "CommonUI_0026"}, okBtn{this, "okBtn", "CommonUI_0027"};

private:
    void Show();
    void OnOk();
    // The working copy, stored only by OnOk.
    InGameHelper::RuneDisassembleSettintData SettintData;
};
