/*
 * Tries to raise one skill's level for a price, once or in a repeated run, and shows how it went.
 * Begin fixes the goal and hands over to Enhance; MayTry decides whether a try can be made, and
 * Attempt makes it. Attempt compares the owned level before and after the server's reply to tell
 * growth from failure. While IsBusy holds, another skill or target isn't taken, since the run
 * works on skillID and goal.
 */
#include "features/skills/UISkillEnchantPanel.h"

#include "client/model/character/CharInfo.h"
#include "client/model/character/Skills.h"
#include "client/model/items/ItemEvents.h"
#include "client/model/items/Items.h"
#include "client/requests/Growth.h"
#include "gamedata/lookups/Locale.h"
#include "gamedata/lookups/Skill.h"
#include "gamedata/rows/Skill_EnchantTable.h"
#include "gamedata/rows/Skill_InfoTable.h"
#include "rules/skills/SkillChecks.h"
#include "rules/skills/SkillEnchant.h"
#include "ui/kit/QuickSlotRoom.h"
#include "ui/kit/TutorialMark.h"
#include "ui/message/Messages.h"
#include "ui/panel/PanelFactory.h"
#include "ui/panel/Ports.h"
#include "views/enhance/Attempted.h"
#include "views/enhance/Staging.h"

using namespace GameCoreGroupLowData;

static PanelFactory<UISkillEnchantPanel> factory;

static constexpr Staging kStagings[] = {{Outcome::Success, Shine, 50101, 1.5}, {Outcome::Failure, Shake, 50102, 1.5}};
// In seconds: the result text stays for 0.75, and a repeated run waits 1 more before Attempt ends.
static constexpr double kResultShows = 0.75, kBetweenAttempts = 1;

UISkillEnchantPanel::UISkillEnchantPanel()
    : EnhancePanel({.form = Form::Window, .width = 332, .height = ui::kAboveQuickSlots, .dock = ui::Dock::Left}) {}

void UISkillEnchantPanel::AwakeInit() {
    EnhancePanel::AwakeInit();
    costGold.Listen(ui::PointerAct::Click,
                    [this](const auto&) { ports::ShowGetItemContentsLinkPanel(costGold.Data().costItemTid); });
    enchantBtn.OnClick(ui::Sound::Press, [this] { Begin(false); });
    autoEnchantBtn.OnClick(ui::Sound::Press, [this] { Begin(true); });
    autoEnchantStopBtn.OnClick(ui::Sound::Press, [this] {
        // ShowButtons reads Repeats and IsBusy, so the run has to be ended first.
        EnhanceNoMore();
        ShowButtons();
    });
    ui::MarkForTutorial(*this, {.tag = "skillenchantpanel_panel"});
    ui::MarkForTutorial(enchantBtn, {.tag = "skillenchantpanel_btn_enchant"});
    Listen(events::UnitDeathByRedDot, [this] {
        EnhanceNoMore();
        ShowButtons();
    });
    Listen(events::ItemUpdate, [this] {
        // An attempt changes the items too; Attempt refreshes by itself after the staging, so the
        // outcome isn't given away early.
        if (!IsBusy()) RefreshLater();
    });
}

void UISkillEnchantPanel::LateInit(uint32_t skillId) {
    targetSkillLevel = 0;
    skillID = skillId;
}

void UISkillEnchantPanel::SetData(uint32_t skillId) {
    if (IsBusy()) return;
    // The chosen target is kept when the same skill is set again, and forgotten for another one.
    if (std::exchange(skillID, skillId) != skillId) targetSkillLevel = 0;
    Refresh();
}

uint32_t UISkillEnchantPanel::Level() const {
    const auto* owned = skillID ? NetData::GetSkillInfo(skillID) : nullptr;
    return owned ? uint32_t(owned->SkillLevel) : 0;
}
const Skill_EnchantTable* UISkillEnchantPanel::Step() const {
    // A skill not learned yet is priced as at level 1; MayTry still refuses it, because Level is
    // 0.
    return SkillLogic::GetEnchantStep(skillID, std::max(1u, Level()));
}

void UISkillEnchantPanel::Refresh() {
    const uint32_t level = std::max(1u, Level());
    const Skill_InfoTable* skill = SkillLogic::GetSkillInfoBySkillIDNLevel(skillID, level);
    // Without a row for this very level, another row of the skill still gives its name and icon.
    if (!skill) skill = GetSkillInfoSkillID(skillID);
    const Skill_EnchantTable* step = Step();
    for (ui::Node* part : {(ui::Node*)&skillIcon, (ui::Node*)&levelText, (ui::Node*)&combatPower, (ui::Node*)&nowText,
                           (ui::Node*)&beforeDesc, (ui::Node*)&nextText, (ui::Node*)&afterDesc, (ui::Node*)&enchantSet})
        part->SetActive(skill);
    if (skill) {
        skillIcon.Init_View(skill->TID);
        skillNameText.SetText(GetLocaleByTid(skill->SkillName));
        skillNameText.OnColorChangerByGrade(skill->SkillGrade);
        // At level 3 this reads "+3 > +4", or "+3 > -" when there is no further step.
        levelText.Set(step ? platform::Format("+{0} > +{1}", level, level + 1) : platform::Format("+{0} > -", level));
        // The exchange uses hasGrown up, so a later Refresh shows the power without the effect.
        combatPower.Init(skill->CombatPowerPoint, std::exchange(hasGrown, false));
        beforeDesc.Set(GetLocaleByTid(skill->SkillOptionDescNow));
        afterDesc.Set(GetLocaleByTid(skill->SkillOptionDescNext));
        // A pick made while busy isn't taken, and SetSelect puts the mark back on the old target.
        enchantSet.Init(level, step ? step->SkillMaxLevel : level, [this](uint32_t to) {
            if (!IsBusy()) targetSkillLevel = to;
            enchantSet.SetSelect(targetSkillLevel);
        });
        // A target already reached is no longer marked: at level 5, a target of 5 selects 0.
        enchantSet.SetSelect(targetSkillLevel > level ? targetSkillLevel : 0);
    } else {
        skillNameText.SetText("-");
        skillNameText.OnColorChanger(3);
    }
    ShowPrice(skill ? step : nullptr);
    ShowButtons();
}

void UISkillEnchantPanel::ShowPrice(const Skill_EnchantTable* step) {
    costGold.SetActive(step && step->EnchantCostItemID);
    costSkillStone.SetActive(step && step->EnchantItemID);
    if (!step) return;
    costGold.Init({.costItemTid = step->EnchantCostItemID,
                   .cost = step->EnchantCostItemCount,
                   .haveCnt = NetData::GetStackableItemCount(step->EnchantCostItemID)});
    const uint32_t shown = SkillLogic::GetEnchantStoneToShow(*step);
    if (!shown) return;
    costSkillStone.SetItemInfoByTid(shown, SkillLogic::CountEnchantStones(*step), step->EnchantItemCount);
    // The id is captured by value, so the press asks for the very stone on display.
    costSkillStone.item.OnClick(ui::Sound::Item, [shown] { ports::ShowGetItemContentsLinkPanel(shown); });
}

void UISkillEnchantPanel::ShowButtons() {
    // They look off when something is wanting, and say what when they are pressed.
    const Skill_EnchantTable* step = Step();
    const bool mayGrow = Level() && step && !SkillLogic::FirstMissingForEnchant(*step);
    for (ui::Button* button : {&enchantBtn, &autoEnchantBtn}) {
        button->SetInteractable(skillID && !IsBusy());
        button->SetGrey(!mayGrow);
    }
    autoEnchantBtn.SetActive(!Repeats());
    autoEnchantStopBtn.SetActive(Repeats());
}

// ---- enhancing

void UISkillEnchantPanel::Begin(bool again) {
    if (IsBusy() || !skillID || ports::IsTutorialActive()) return;
    // At level 3 a target of 5 makes the goal 5, and a target of 0 makes it 4. It stays fixed
    // during the run, so a level lost on the way has to be won back.
    goal = std::max(targetSkillLevel, Level() + 1);
    Enhance(again);
}

bool UISkillEnchantPanel::MayTry() {
    const Skill_EnchantTable* step = Step();
    // An unlearned skill has to be told first, as Step gives it the step of level 1. Past this
    // check step isn't null.
    const char* refusal = !Level() ? "CommonUI_1264" : !step ? "CommonUI_1265" : nullptr;
    if (refusal) {
        UIMgr::Say(refusal);
        return false;
    }
    // The goal is tested before the stones, so a finished run ends quietly instead of asking for
    // more.
    if (Repeats() && Level() >= goal) return false;
    const auto missing = SkillLogic::FirstMissingForEnchant(*step);
    if (missing) ports::ShowGetItemContentsLinkPanel(missing->tid);
    return !missing;
}

platform::Task<bool> UISkillEnchantPanel::Attempt() {
    // Read before the request, since the owned level may have changed by the time the reply is in.
    const uint32_t before = Level();
    // Step is used without a null check here, so MayTry must have passed first.
    const Attempted isMade(Step()->EnchantCostItemID);
    const auto reply = co_await MClient::OnReqSkillEnchant(skillID).Soon();
    if (!isMade(reply)) co_return false;
    const uint32_t after = Level();
    hasGrown = after > before;
    // A fallen level is staged like an unchanged one; only the text below tells them apart.
    co_await Play(kStagings, hasGrown ? Outcome::Success : Outcome::Failure, skillIcon);

    const char* word = hasGrown ? "CommonUI_1172" : after == before ? "CommonUI_1173" : "CommonUI_1266";
    resultText.SetText(GetLocaleFormatByTid("CommonUI_1268", skillNameText.Value(), GetLocaleByTid(word)));
    resultText.OnColorChanger(hasGrown ? 2 : 1);
    resultText.SetActive(true);
    EventListner::TriggerEvent(events::RefreshSkillPanel);
    EventListner::TriggerEvent(events::RefreshQuickslots);
    // Has to follow the setting of hasGrown, which lets the new combat power shine.
    Refresh();
    co_await platform::Seconds(kResultShows);
    resultText.SetActive(false);
    if (Repeats()) co_await platform::Seconds(kBetweenAttempts);
    co_return true;
}
