/*
 * Declares the creation screen as a tree of widgets, with the class list on one side and the
 * chosen class's details on the other. The private state is small: a class index, a distribution
 * and its points. The setters change that state and ask for a refresh, so the widgets needn't be
 * updated one by one.
 */
#pragma once
#include "login/characters/ClassChoice.h"
#include "ui/kit/ButtonComponent.h"
#include "ui/kit/FontColor.h"
#include "ui/kit/UICharacterDrag.h"
#include "ui/panel/UIBasePanel.h"

// Makes a new character: its class, its stat points, its name.
class UICharacterCreatePanel : public UIBasePanel {
public:
    UICharacterCreatePanel();
    void AwakeInit() override;
    void Refresh() override;
    // Goes back to the character list, or to the title if the player has no characters.
    void Close(float delayTime = 0) override;
    void OnPanelEnable() override;

    UICharacterDrag characterDragBox{this, "characterDragBox"};
    ui::Button backBtn{this, "backBtn", "PCCreationUI_0001"};

    ui::Group classes{this, "classes"};
    ui::Text classSelectLocaleText{classes, "classSelectLocaleText", "PCCreationUI_0016"};
    ui::List<UIClassSelectSlot> classSelectSlotList{classes, "classSelectSlotList"};

    ui::Group classInfo{this, "classInfo"};
    ui::Group classHead{classInfo, "classHead"};
    ui::Icon classEmblem{classHead, "classEmblem"};
    ui::Text classNameText{classHead, "classNameText"};
    ui::Text classTitleText{classHead, "classTitleText"};
    ui::Button changeClassInfoButton{classHead, "changeClassInfoButton", "PCCreationUI_0021"};
    ui::Text classDetailText{classInfo, "classDetailText"};
    ui::Group laterClasses{classInfo, "laterClasses"};
    ui::Text classLocaleText{laterClasses, "classLocaleText", "PCCreationUI_0020"};
    ui::Icon classAEmblem{laterClasses, "classAEmblem"};
    ui::Text classANameText{laterClasses, "classANameText"};
    ui::Icon classBEmblem{laterClasses, "classBEmblem"};
    ui::Text classBNameText{laterClasses, "classBNameText"};
    ui::Tabs distribution{classInfo, "distribution"};
    ui::Text remainPointLocaleText{classInfo, "remainPointLocaleText", "PCCreationUI_0017"};
    FontColor remainStatPointText{classInfo, "remainStatPointText"};
    // One row per stat, indexed by StatPoints::Stat.
    ui::Many<UIStatSettingButtons, StatPoints::kStats> statButtons{&classInfo, "statButtons"};

    ButtonComponent decisionButton{this, "decisionButton", "PCCreationUI_0024"};

private:
    void SetClassType(int index);
    void SetDistribution(bool isOwn);
    void Spend(int stat, bool isPlus);
    void SetClassInfo(const CharacterTable& row);
    // Null when no class is open for creation, so callers have to test it.
    const CharacterTable* Chosen() const { return openClasses.empty() ? nullptr : openClasses[size_t(chosenClass)]; }
    void SendCreateInfo();
    Routine CreateCharacter(std::string name);

    // Points at table rows that the panel doesn't own; AwakeInit fills it.
    std::vector<const CharacterTable*> openClasses;
    // An index into openClasses, not a class type.
    int chosenClass = 0;
    bool isOwnSetting = false;
    // Belongs to the chosen class and is replaced whenever the class or the distribution changes.
    StatPoints points;
};
