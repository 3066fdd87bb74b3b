/*
 * A left-docked window for one skill, whose parts are each given this panel and a name, and are
 * filled when LateInit gets the skill's table id.
 */
#pragma once
#include "ui/doors/Skills.h"
#include "ui/kit/FontColor.h"
#include "ui/kit/QuickSlotRoom.h"
#include "ui/kit/UISkillIcon.h"
#include "ui/panel/OpenedFrom.h"
#include "ui/panel/UIBasePanel.h"
#include "views/items/UICommonCombatPower.h"
#include "views/skills/SkillTextRows.h"

class UISkillDetailedInfoPanel : public UIBasePanel {
public:
    /* Width, height and dock equal those of UISkillEnchantPanel, so the two would cover each other
       if both were open. */
    UISkillDetailedInfoPanel()
        : UIBasePanel({.form = Form::Window, .width = 332, .height = ui::kAboveQuickSlots, .dock = ui::Dock::Left}) {}
    void AwakeInit() override;
    void LateInit(uint32_t skillTid);
    void Close(float delayTime = 0) override;

    UISkillIcon skillIcon{this, "skillIcon"};
    FontColor skillNameText{this, "title"};
    ui::Text skillLevelText{this, "levelText"}, skillType{this, "typeText"};
    UICommonCombatPower combatPower{this, "combatPower"};
    SkillTextRows infoScroll{this, "infoScroll"};
    ui::Text effectText{this, "skillDesc"};
    ui::Button getPlaceBtn{this, "getPlaceBtn", "CommonUI_0179"};
    ui::Button closeBtn{this, "closeBtn"};

private:
    void ShowGetItemPath();
    void OnLate() override;
    /* Taken from the table row by LateInit; 0 when there is no place to show. */
    uint32_t getLocation = 0;
    OpenedFrom openedFrom;
};
