#pragma once
#include "features/guild/skills/GuildSkills.h"
#include "ui/kit/CostGroup.h"
#include "ui/kit/Countdown.h"
#include "ui/kit/FontColor.h"
#include "ui/kit/RondoRect.h"
#include "ui/kit/Section.h"
#include "ui/kit/UISkillIcon.h"
#include "ui/panel/UIBasePanel.h"
#include "views/enhance/EnhancePanel.h"

struct GuildSkillRow : ui::View {
    void Show(uint32_t group, bool isSelected);

    ui::Button pressBtn{this, "pressBtn"};
    ui::Effect selectFrame{this, "selectFrame"};
    UISlotSkillIcon icon{this, "skillIcon"};
    ui::Text nameText{this, "nameText"}, needText{this, "needText"}, stateText{this, "stateText"};
};

// The guild's skills, and what can be done with the chosen one.
class GuildSkillPage : public ui::View {
public:
    GuildSkillPage(Node* parent, const char* name);
    void Refresh();

    ui::Section all{this, "all", "CommonUI_0050"};
    ui::Text pointInfo{all, "pointText", "GuildUI_053"}, pointText{all, "pointValue"};
    RondoRect<GuildSkillRow> skills{all, "skillScroll"};

    ui::Section chosen{this, "chosen", "CommonUI_1381"};
    UISlotSkillIcon skillIcon{chosen, "skillIcon"};
    FontColor nameText{chosen, "nameText"};
    ui::Text typeInfo{chosen, "effectText", "CommonUI_1846"}, typeText{chosen, "effectValue"};
    ui::Text durationInfo{chosen, "durationText", "CommonUI_0585"}, durationText{chosen, "durationValue"};
    ui::Text restInfo{chosen, "restText", "CommonUI_0107"}, restText{chosen, "restValue"};
    ui::Text costInfo{chosen, "priceText", "CommonUI_0051"};
    UISimpleCostGroup cost{chosen, "costGroup"};
    ui::Button enchantBtn{chosen, "enchantBtn", "CommonUI_0052"}, activateBtn{chosen, "activateOkBtn", "CommonUI_0053"};

private:
    void ShowChosen();
    uint32_t selected = 0;  // a group of steps
    ui::Countdown rest{*this, [this](float, const std::string& text) { restText.Set(text); }};
};

// Raises a skill's step, again and again if wanted, out of the guild's storage.
class UIGuildSkillEnchantPanel : public EnhancePanel {
public:
    UIGuildSkillEnchantPanel() : EnhancePanel({.form = Form::Dialog, .width = 480}) {}
    void AwakeInit() override;
    void LateInit(uint32_t group);
    void Refresh() override;

    ui::Text titleText{this, "title", "CommonUI_0052"};
    ui::Button closeBtn{this, "closeBtn"};
    UISlotSkillIcon skillIcon{this, "skillIcon"};
    FontColor nameText{this, "nameText"};
    ui::Text levelText{this, "levelText"};
    ui::Text nowInfo{this, "nowText", "CommonUI_0593"}, nowText{this, "nowValue"};
    ui::Text nextInfo{this, "nextText", "CommonUI_2007"}, nextText{this, "nextValue"};
    ui::List<UISimpleCostGroup> costs{this, "costList"};
    FontColor resultText{this, "resultText"};
    ui::Button autoBtn{this, "autoEnchantBtn", "CommonUI_0078"}, stopBtn{this, "autoStopBtn", "CommonUI_0079"},
        enchantBtn{this, "enchantBtn", "CommonUI_0077"};

private:
    bool MayTry() override;
    platform::Task<bool> Attempt() override;
    void ShowButtons();
    uint32_t group = 0;
};
template <>
struct OpenArgs<UIGuildSkillEnchantPanel> : Takes<uint32_t> {};

class UIGuild_SkillActivatePopup : public UIBasePanel {
public:
    UIGuild_SkillActivatePopup() : UIBasePanel({.form = Form::Dialog, .width = 480}) {}
    void AwakeInit() override;
    void LateInit(uint32_t group);
    void Refresh() override;

    ui::Text titleText{this, "title"}, questionText{this, "mainText", "GuildUI_054"};
    ui::List<UISimpleCostGroup> costs{this, "costList"};
    ui::Button closeBtn{this, "cancelBtn", "CommonUI_0026"}, okBtn{this, "okBtn", "CommonUI_0053"};

private:
    uint32_t group = 0;
};
template <>
struct OpenArgs<UIGuild_SkillActivatePopup> : Takes<uint32_t> {};
