#pragma once
#include "login/characters/StatPoints.h"
#include "platform/ui/Button.h"
#include "platform/ui/Motion.h"
#include "platform/ui/Slider.h"
#include "ui/kit/Icon.h"

struct CharacterTable;

// One of the classes that a new character can have.
struct UIClassSelectSlot : ui::View {
    void InitSlot(const CharacterTable& row, bool isSelected);

    ui::Icon defaultClassIcon{this, "defaultClassIcon"};
    ui::Text classNameText{this, "classNameText"};
    ui::Group selectFrame{this, "selectFrame"};
    ui::Button btn{this, "btn"};
};

// One stat of a new character, with the buttons that spend points on it and take them back.
struct UIStatSettingButtons : ui::View {
    using View::View;
    void Show(const StatPoints& points, int stat, bool isOwn);
    void Flash();  // its value was changed by hand

    ui::Text statText{this, "statText"};
    ui::Button minusBtn{this, "minusBtn"};
    ui::Gauge gaugeBar{this, "gaugeBar"};
    ui::Text valueText{this, "valueText"};
    ui::Button plusBtn{this, "plusBtn"};

private:
    ui::Tween flash;
};
