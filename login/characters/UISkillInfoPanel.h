#pragma once
#include "login/Doors.h"
#include "ui/panel/UIBasePanel.h"

struct CharacterTable;
struct Skill_InfoTable;

// A class with the two that it can become; none when the tables don't have all three.
struct ClassFamily {
    const CharacterTable* classes[3] = {};
    explicit ClassFamily(uint32_t classType);
};
// What a class learns, each skill once and in its first form. Tab 0 is of the base class, 1 and 2 of the later ones.
std::vector<const Skill_InfoTable*> SkillsOf(const CharacterTable& row, int tab);

struct UICharSkillInfoSlot : ui::View {
    void SetData(const Skill_InfoTable& skill);

    ui::Icon skillInfoIcon{this, "skillInfoIcon"};
    ui::Text skillNameText{this, "skillNameText"};
    ui::Text skillDescriptionText{this, "skillDescriptionText"};
};

// A class whose skills can be looked at.
struct UIClassTab : ui::View {
    using View::View;
    void Show(const CharacterTable* row, bool isLater, bool isSelected);

    ui::Button btn{this, "btn"};
    ui::Effect selectFrame{this, "selectFrame"};
    ui::Icon classIcon{this, "classIcon"};
    ui::Text className{this, "className"};
    ui::Text classText{this, "classText"};
};

// The skills of a class and of the two that it can become.
class UISkillInfoPanel : public UIBasePanel {
public:
    UISkillInfoPanel() : UIBasePanel({.form = Form::Dialog, .width = 820, .height = 580}) {}
    void AwakeInit() override;
    void LateInit(std::optional<int> tab, uint32_t classType);
    void Refresh() override;

    ui::Text skillInfoTitleText{this, "skillInfoTitleText", "PCCreationUI_0021"};
    ui::Group classes{this, "classes"};
    ui::Many<UIClassTab, 3> classTabs{&classes, "classTabs"};
    RondoVerticalRect<UICharSkillInfoSlot> rondo{this, "rondo"};
    ui::Button closeBtn{this, "closeBtn"};

private:
    ClassFamily family{0};
    int currentTab = 0;
};
