/*
 * Declares the card for a class in a list of choices, shared by the window for changing with an
 * item and the one that shows the second classes.
 */
#pragma once
#include "ui/kit/Icon.h"
#include "ui/panel/UIBasePanel.h"

struct CharacterTable;

// A class among those that one can become.
struct UIClassChangeTabSlot : ui::View {
    void SetData(const CharacterTable& row, bool isSelected, bool isPresent);

    ui::Item classImage{this, "item"};
    ui::Text classNameText{this, "nameText"}, classpresentText{this, "stateText", "ClassUp_0002"};
    ui::Button skillInfoBtn{this, "skillInfoBtn", "ClassTypeChange_0005"};
    ui::Button button{this, "selectBtn"};
    ui::Picture classSelect{this, "selectFrame"};
};
