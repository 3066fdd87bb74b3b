#pragma once
#include "features/guild/skills/GuildSkills.h"
#include "rules/texts/TimeTexts.h"
#include "ui/kit/CostGroup.h"
#include "ui/kit/Countdown.h"
#include "ui/kit/FontColor.h"
#include "ui/kit/RondoRect.h"
#include "ui/kit/Section.h"
#include "ui/kit/UISkillIcon.h"
#include "ui/panel/UIBasePanel.h"
#include "views/enhance/EnhancePanel.h"
#include "views/enhance/UIEnchantSet.h"
#include "views/items/UINameValuePairSlot.h"

// What something costs the guild, or what it has of it. A press explains the thing.
struct GuildCost : UISimpleCostGroup {
    template <class... A>
    explicit GuildCost(A&&... place) : UISimpleCostGroup(std::forward<A>(place)...) {
        Listen(ui::PointerAct::Click, [this](const auto&) { Explain(); });
    }
    void Explain();
};

// A skill among those of its tier.
struct GuildSkillButton : ui::View {
    using View::View;
    void Show(uint32_t group, bool isSelected);

    ui::Button pressBtn{this, "pressBtn"};
    ui::Effect selectFrame{this, "selectFrame"};
    UISlotSkillIcon icon{this, "skillIcon"};
    ui::Text nameText{this, "nameText"};
    FontColor stateText{this, "stateText"};
};

// Skills that open together, once the guild has the points.
struct GuildSkillTier : ui::View {
    static constexpr int kMost = 4;

    ui::Text tierText{this, "tierText"};
    FontColor needText{this, "needText"};
    ui::Many<GuildSkillButton, kMost> skills{this, "skills"};
};

// The guild's skills, and what can be done with the chosen one.
class GuildSkillPage : public ui::View {
public:
    GuildSkillPage(Node* parent, const char* name);
    void Refresh();
    void FollowTime();  // skills run out by themselves
    void Leave();

    ui::Section all{this, "all", "CommonUI_0050"};
    ui::Text pointInfo{all, "pointText", "GuildUI_053"}, pointText{all, "pointValue"};
    RondoRect<GuildSkillTier> tiers{all, "tierScroll"};

    ui::Section chosen{this, "chosen", "CommonUI_1381"};
    static constexpr int kMostStock = 3;
    ui::Text stockInfo{chosen, "stockText", "GuildUI_055"};
    ui::Many<GuildCost, kMostStock> stock{chosen, "stock"};  // what skills are paid with, in the guild's storage
    UISlotSkillIcon skillIcon{chosen, "skillIcon"};
    FontColor nameText{chosen, "nameText"};
    ui::Text typeInfo{chosen, "typeText", "CommonUI_1846"}, typeText{chosen, "typeValue"};
    ui::Text durationInfo{chosen, "durationText", "CommonUI_0585"}, durationText{chosen, "durationValue"};
    ui::Text restInfo{chosen, "restText", "CommonUI_0107"}, restText{chosen, "restValue"};
    ui::Text costInfo{chosen, "priceText", "CommonUI_0051"};
    GuildCost cost{chosen, "costGroup"};
    ui::List<UISimpleTextGroup> words{chosen, "wordList"};
    ui::Button enchantBtn{chosen, "enchantBtn", "CommonUI_0052"}, activateBtn{chosen, "activateOkBtn", "CommonUI_0053"};

private:
    void ShowChosen();
    uint32_t selected = 0;  // a group of steps
    size_t working = 0;     // skills, when they were drawn
    ui::Countdown rest{
        *this, [this](float, const std::string& text) { restText.Set(text); },
        [](platform::TimeSpan left) { return StringHelper::GetSkillDurationTimeText(left.TotalSeconds(), false); }};
};

// Raises a skill's step out of the guild's storage: once, or until it has reached a level.
class UIGuildSkillEnchantPanel : public EnhancePanel {
public:
    UIGuildSkillEnchantPanel() : EnhancePanel({.form = Form::Dialog, .width = 480}) {}
    void AwakeInit() override;
    void LateInit(uint32_t group);
    void Refresh() override;

    ui::Text titleText{this, "title", "ItemKindName_1000_0049"};
    ui::Button closeBtn{this, "closeBtn"};
    UISlotSkillIcon skillIcon{this, "skillIcon"};
    FontColor nameText{this, "nameText"};
    ui::Text levelText{this, "levelText"};
    ui::List<UINameValuePairSlot> effects{this, "optionList"};
    UIEnchantSet levels{this, "levels"};
    ui::List<GuildCost> costs{this, "costList"};
    FontColor resultText{this, "resultText"};
    ui::Button autoBtn{this, "autoEnchantBtn", "CommonUI_0078"}, stopBtn{this, "autoStopBtn", "CommonUI_0079"},
        enchantBtn{this, "enchantBtn", "CommonUI_0077"};

private:
    bool MayTry() override;
    platform::Task<bool> Attempt() override;
    void ShowButtons();
    void ShowEffects(uint32_t now, uint32_t next);  // 0: there is no next step
    uint32_t group = 0, target = 0, goal = 0;       // the levels chosen, and of this run
};
template <>
struct OpenArgs<UIGuildSkillEnchantPanel> : Takes<uint32_t> {};

class UIGuild_SkillActivatePopup : public UIBasePanel {
public:
    UIGuild_SkillActivatePopup() : UIBasePanel({.form = Form::Dialog, .width = 480}) {
        questionText.SetRole(Role::Message);
    }
    void AwakeInit() override;
    void LateInit(uint32_t group);
    void Refresh() override;

    ui::Text titleText{this, "title"};
    UISlotSkillIcon skillIcon{this, "skillIcon"};
    ui::Text questionText{this, "mainText"};
    ui::List<GuildCost> costs{this, "costList"};
    ui::Button closeBtn{this, "cancelBtn", "CommonUI_0026"}, okBtn{this, "okBtn", "CommonUI_0053"};

private:
    uint32_t group = 0;
};
template <>
struct OpenArgs<UIGuild_SkillActivatePopup> : Takes<uint32_t> {};
