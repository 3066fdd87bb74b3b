#pragma once
#include "features/skills/UISkillListSlot.h"
#include "protocol/enum.h"
#include "ui/doors/Skills.h"
#include "ui/kit/HudMenuButton.h"
#include "ui/panel/UIBasePanel.h"
#include "views/items/UICommonCombatPower.h"

// The skills of the player's class and of its souls. The one that is chosen can be put on a quick slot, enhanced, or
// given a pause of its own. As a preview it lists what another class could do.
class UISkillPanel : public UIBasePanel {
public:
    UISkillPanel();
    void AwakeInit() override;
    void LateInit(SkillView view);
    void Refresh() override;
    void Close(float delayTime = 0) override;
    void OnPanelEnable() override;
    void OnPanelDisable() override;

    void SetFirstSkill(uint32_t skillId);

    ui::Text skillClassTitleText{this, "title"};
    ui::Tabs classTab{this, "classTab"};
    ui::Button closeBtn{this, "closeBtn"};
    UICommonCombatPower combatPower{this, "combatPower"};
    RondoVerticalRect<UISkillListSlot> skillScroll{this, "skillScroll"};
    ui::Button commonSkillInfoHelpBtn{this, "commonSkillInfoHelpBtn", "CommonUI_0197"};
    ui::Button classTransferInfo{this, "classTransferInfo", "CommonUI_1717"};
    HudMenuButton characteristicBtn, skillEnchant;

private:
    void ShowTabs();
    void SelectTab(int to);
    void ShowSkills();
    void ShowCombatPower(bool withEffect);
    void Select(int index);
    void Choose(int index);  // for a quick slot
    void Unselect();
    void OpenTimer(int index);
    void OpenEnchant();
    static bool EndEnchant();  // not while an attempt runs
    void SoulsChanged(projectvosk_enum::ePresetType kind);

    uint32_t Tab() const { return tabs.at(size_t(tab)); }
    bool IsOfSouls() const { return Tab() >= SkillList::kPolymorphSouls; }
    const SkillList::SkillSlotData* Selected() const;

    SkillView view;
    SkillList::Group group;
    std::vector<uint32_t> tabs;
    int tab = 0;
    SkillList::Rows rows;
    uint32_t selectSkillID = 0;
};
