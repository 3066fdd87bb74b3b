/*
 * Declares the windows for changing class with an item and the data that passes between them. The
 * item's tid enters with UIClassChangePanel and stays there while UISkillExtractPanel reports the
 * chosen skills through its Bound callback. Then everything goes into one Choice for
 * UIClassChangeLast, which needs nothing more from the earlier windows.
 */
#pragma once
#include "features/classes/ClassCard.h"
#include "platform/base/Bound.h"
#include "ui/doors/Classes.h"
#include "ui/kit/InvenObject.h"
#include "ui/kit/UISkillIcon.h"

// A class change for an item: choose the class, then which learned skills to give up, then confirm. Afterwards the
// character comes back from the lobby.
class UIClassChangePanel : public UIBasePanel {
public:
    UIClassChangePanel() : UIBasePanel({.form = Form::Dialog, .width = 640}) {}
    void AwakeInit() override;
    // Takes the class the character has now and the item that pays for the change.
    void LateInit(uint32_t characterTid, uint32_t itemTid);
    void Refresh() override;

    ui::Text titleText{this, "title", "ClassTypeChange_0000"};
    ui::Text currentClassText{this, "currentText", "ClassTypeChange_0001"}, currentClass{this, "currentValue"};
    ui::Text changeClassNotiText{this, "mainText", "ClassTypeChange_0002"};
    RondoRect<UIClassChangeTabSlot> classes{this, "classScroll"};
    ui::Button cautionBtn{this, "cautionBtn", "ClassTypeChange_0006"};
    ui::Button cancelBtn{this, "cancelBtn", "CommonUI_0026"}, okBtn{this, "okBtn", "CommonUI_0027"};

private:
    void OnOk();
    // A changeTargetCharacterTid of 0 means that no class is chosen yet.
    uint32_t currentTid = 0, changeTargetCharacterTid = 0, useItemTid = 0;
    // Rows of the classes on offer, filled by LateInit without nulls. The cards index into it, so
    // it must not change without a Refresh.
    std::vector<const CharacterTable*> candidates;
};

// What comes of a class change for an item.
class UIClassChangeNoticePanel : public UIBasePanel {
public:
    UIClassChangeNoticePanel() : UIBasePanel({.form = Form::Dialog, .width = 520}) {}
    void AwakeInit() override;

    ui::Text titleText{this, "title", "ClassTypeChange_0000"};
    ui::Text cautionTitleText{this, "cautionTitle", "ClassTypeChange_0003"};
    ui::Text cautionText{this, "mainText", "ClassTypeChange_0004"};
    ui::Button closeBtn{this, "closeBtn"};
};

// All learned skills of the class group's second classes, or none.
class UISkillExtractPanel : public UIBasePanel {
public:
    using Skills = std::vector<const Skill_InfoTable*>;
    UISkillExtractPanel() : UIBasePanel({.form = Form::Dialog, .width = 560}) {}
    void AwakeInit() override;
    // The callback is called on OK only, with the learned skills or an empty list. Cancelling
    // never calls it.
    void LateInit(uint32_t characterTid, platform::Bound<void(const Skills& chosen)> done);
    void Refresh() override;

    ui::Text titleText{this, "title", "ClassTypeChange_0007"};
    ui::Text offerText{this, "offerDesc", "ClassTypeChange_0009"};
    ui::Text extractClassSkillText{this, "classText"}, extractSkillNoti{this, "mainText"};
    RondoRect<UISkillIcon> skillList{this, "skillScroll"};
    ui::Toggle selectAllToggle{this, "selectAllToggle", "ClassTypeChange_0010"};
    ui::Text rewardText{this, "rewardText"};
    RondoRect<InvenObject> rewardList{this, "rewardScroll"};
    ui::Text cautionText{this, "noticeText", "ClassTypeChange_0017"};
    ui::Button cancelBtn{this, "cancelBtn", "CommonUI_0026"}, okBtn{this, "okBtn", "CommonUI_0027"};

private:
    // What is learned is a subset of what is listed, and holds the same row pointers. Refresh
    // relies on that when it looks an icon's row up in learned.
    Skills listed, learned;
    platform::Bound<void(const Skills&)> done;
};
// The types match the parameters of LateInit in number and order, and have to change along with
// them.
template <>
struct OpenArgs<UISkillExtractPanel> : Takes<uint32_t, platform::Bound<void(const UISkillExtractPanel::Skills&)>> {};

// Shows the old and the new class with the rewards of the skills, and sends the change on OK.
class UIClassChangeLast : public UIBasePanel {
public:
    // Everything the request and the text need, held by value. The skills are pointers to table
    // rows, not copies of them.
    struct Choice {
        uint32_t itemTid = 0, currentTid = 0, targetTid = 0;
        UISkillExtractPanel::Skills skills;
    };
    UIClassChangeLast() : UIBasePanel({.form = Form::Dialog, .width = 520}) {}
    void AwakeInit() override;
    void LateInit(Choice choice);

    ui::Text titleText{this, "title", "ClassTypeChange_0000"};
    ui::Text currentClassText{this, "mainText"};
    ui::Text rewardText{this, "rewardText"};
    RondoRect<InvenObject> rewardList{this, "rewardScroll"};
    ui::Text cautionText{this, "noticeText", "ClassTypeChange_0004"};
    ui::Button cancelBtn{this, "cancelBtn", "CommonUI_0026"}, okBtn{this, "okBtn", "CommonUI_0027"};

private:
    void OnOk();
    Choice choice;
};
// The choice travels as one value, so a new field in it needs no change here.
template <>
struct OpenArgs<UIClassChangeLast> : Takes<UIClassChangeLast::Choice> {};
