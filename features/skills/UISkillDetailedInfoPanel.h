#pragma once
#include "ui/framework/doors/Skills.h"
#include "ui/framework/kit/FontColor.h"
#include "ui/framework/kit/QuickSlotRoom.h"
#include "ui/framework/kit/UISkillIcon.h"
#include "ui/framework/panel/UIBasePanel.h"
#include "ui/shared/items/UICommonCombatPower.h"
#include "ui/shared/skills/SkillTextRows.h"

class UISkillDetailedInfoPanel : public UIBasePanel {
public:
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
    uint32_t getLocation = 0;
};
