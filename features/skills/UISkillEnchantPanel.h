/*
 * A left-docked window that the skill list can steer while it is open, through SetData, ResetPanel
 * and IsBusy. MayTry and Attempt are its own part in the enhancing of EnhancePanel. Only the
 * skill's id is kept; Level and Step look the rest up at each call, so they follow what the server
 * changes.
 */
#pragma once
#include "ui/kit/CostGroup.h"
#include "ui/kit/FontColor.h"
#include "ui/kit/UISkillIcon.h"
#include "views/enhance/EnhancePanel.h"
#include "views/enhance/UIEnchantSet.h"
#include "views/enhance/UIMaterialItemSlot.h"
#include "views/items/UICommonCombatPower.h"

// Only pointers to these rows appear here, so their full definitions aren't needed.
struct Skill_EnchantTable;
struct Skill_InfoTable;

// Raises a learned skill's level for stones and money: once, or until it has reached a level. An attempt may fail and
// even cost a level; the server decides.
class UISkillEnchantPanel : public EnhancePanel {
public:
    UISkillEnchantPanel();
    void AwakeInit() override;
    void LateInit(uint32_t skillId);
    void Refresh() override;

    void SetData(uint32_t skillId);  // 0: none
    // Like SetData it does nothing while an attempt is running.
    void ResetPanel() { SetData(0); }
    using EnhancePanel::IsBusy;

    ui::Text skillEnchantTitleText{this, "title", "ContentsMenu_110"};
    ui::Button closeBtn{this, "closeBtn"};
    UISkillIcon skillIcon{this, "skillIcon"};
    FontColor skillNameText{this, "nameText"};
    ui::Text levelText{this, "levelText"};
    UICommonCombatPower combatPower{this, "combatPower"};
    ui::Text nowText{this, "nowText", "CommonUI_0593"}, beforeDesc{this, "beforeDesc"};
    ui::Text nextText{this, "nextText", "CommonUI_2007"}, afterDesc{this, "afterDesc"};
    UIEnchantSet enchantSet{this, "enchantSet"};
    UISimpleCostGroup costGold{this, "costGroup"};
    UIMaterialItemSlot costSkillStone{this, "materialSlot"};
    FontColor resultText{this, "resultText"};
    ui::Text noticeText{this, "noticeText", "SkillEnchant_MayFall"};
    ui::Button autoEnchantBtn{this, "autoEnchantBtn", "CommonUI_0078"},
        autoEnchantStopBtn{this, "autoStopBtn", "CommonUI_0079"}, enchantBtn{this, "enchantBtn", "CommonUI_0077"};

private:
    uint32_t Level() const;  // 0: not learned
    const Skill_EnchantTable* Step() const;
    void ShowPrice(const Skill_EnchantTable* step);
    void ShowButtons();
    void Begin(bool again);
    bool MayTry() override;
    platform::Task<bool> Attempt() override;

    // targetSkillLevel is the level picked in enchantSet, 0 without a pick; goal is what Begin
    // makes of it, at least one above the level at that moment.
    uint32_t skillID = 0, targetSkillLevel = 0, goal = 0;
    bool hasGrown = false;  // the new power shines once
};
// The one argument for opening this panel is the skill id that LateInit takes.
template <>
struct OpenArgs<UISkillEnchantPanel> : Takes<uint32_t> {};
