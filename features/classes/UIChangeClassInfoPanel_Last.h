/*
 * Declares a full panel for looking at classes and the smaller dialog that asks for a
 * confirmation. Both receive their subject through LateInit rather than the constructor, so a
 * panel object exists before it knows its character. The dialog knows nothing of the panel: it
 * gets a character id and a callback, which leaves the change itself to whoever opens it.
 */
#pragma once
#include "features/classes/ClassCard.h"
#include "platform/ui/Slider.h"
#include "ui/doors/Classes.h"
#include "ui/kit/ButtonComponent.h"
#include "ui/kit/CostGroup.h"
#include "ui/kit/FontColor.h"
#include "ui/kit/InvenObject.h"
#include "ui/kit/OneRequest.h"
#include "ui/kit/UICharacterDrag.h"
#include "ui/kit/UISkillIcon.h"

// A base stat of a class, beside what the character has now.
struct ClassStatRow : ui::View {
    ui::Text nameText{this, "nameText"};
    ui::Gauge stateGage{this, "gauge"};
    FontColor valueText{this, "valueText"};
};

// The second classes of the character's group: how they look, what they can, and the way to become one of them.
class UIChangeClassInfoPanel_Last : public UIBasePanel {
public:
    UIChangeClassInfoPanel_Last() : UIBasePanel({.form = Form::Hud}) {}
    void AwakeInit() override;
    void LateInit(uint32_t characterTid);
    void Refresh() override;
    void OnPanelEnable() override;
    void OnPanelDisable() override;

    UICharacterDrag characterDragBox{this, "characterDragBox"};
    ui::Button closebtn{this, "closeBtn"};

    // The widgets below name this group as their parent, not the panel, so they are shown and
    // hidden together with it. It has to be declared before them, because members are constructed
    // in the order of declaration.
    ui::Group choice{this, "choice"};
    ui::Text titleText{choice, "titleText", "ClassTypeChange_0002"};
    RondoRect<UIClassChangeTabSlot> classChangeTabs{choice, "classScroll"};
    FontColor questNotiText{choice, "questText"};
    ui::Button classQuestBtn{choice, "classQuestBtn", "CommonUI_0205"};

    ui::Group info{this, "info"};
    ui::Text classNameText{info, "classNameText"}, classDescText{info, "classDescText"};
    ui::Text statInfoTitleText{info, "statTitleText", "ClassUp_0015"};
    ui::List<ClassStatRow> stats{info, "statList"};
    ui::Text skillInfoTitleText{info, "skillTitleText", "CommonUI_0202"};
    RondoHorizontalRect<UISkillIcon> skillIcons{info, "skillList"};
    ui::Text rewardTitleText{info, "rewardTitleText", "ClassUp_0010"}, rewardNotiText{info, "rewardStateText"};
    RondoRect<InvenObject> rewards{info, "rewardList"};

    ButtonComponent classFixBtn{this, "classFixBtn", "CommonUI_0196"};

private:
    const CharacterTable* Chosen() const;
    void ShowModel();
    // Being a Routine, it may still be under way when ShowModel has returned.
    Routine BringModel();
    void ShowStats();
    void ShowRewards();
    void ShowWay();
    void OnClass();
    void ChangeClass();
    void OpenQuests();
    // Rows of the class table; the panel only points at them and doesn't own them.
    std::vector<const CharacterTable*> classes;
    uint32_t characterTid = 0;
    // The callback captures this. As the last member it is destroyed first, while the fields that
    // Refresh reads still exist.
    OneRequest asking{[this] { Refresh(); }};
};

// Is it to be this class? For a change from one second class to another it names the price.
class UIClassChangeConfirm : public UIBasePanel {
public:
    UIClassChangeConfirm() : UIBasePanel({.form = Form::Dialog, .width = 480}) {}
    void AwakeInit() override;
    void LateInit(uint32_t characterTid, platform::Bound<void()> confirmed);

    ui::Text classNameText{this, "title"}, classDescText{this, "classDesc"}, mainText{this, "mainText", "ClassUp_0003"};
    ui::Text traitsText{this, "noticeText", "ClassUp_TraitsBeginAnew"};
    UISimpleCostGroup cost{this, "costGroup"};
    ui::Button canelButton{this, "cancelBtn", "CommonUI_0026"}, Btn_Change{this, "okBtn", "PCCreationUI_0020"};

private:
    platform::Bound<void()> confirmed;
};
// These types must match the parameters of LateInit in number and order, so change both together.
template <>
struct OpenArgs<UIClassChangeConfirm> : Takes<uint32_t, platform::Bound<void()>> {};
