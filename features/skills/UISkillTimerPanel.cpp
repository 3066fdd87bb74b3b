/*
 * Edits the timer of one skill in a dialog. LateInit copies the slot's values into the toggles and
 * the TimerInput, each key press changes that input and then calls Refresh to redraw, and Close
 * writes the result back. Nothing is stored before Close, so leaving the window is what saves. The
 * skill ID doubles as the sign that a skill is loaded and still has to be saved.
 */
#include "features/skills/UISkillTimerPanel.h"

#include "client/time/ServerTime.h"
#include "gamedata/lookups/Locale.h"
#include "gamedata/lookups/Skill.h"
#include "gamedata/rows/Skill_InfoTable.h"
#include "startup/core/GameCoreManager.h"
#include "ui/kit/TypedDigits.h"
#include "ui/panel/PanelFactory.h"

using GameCoreGroupLowData::GetLocaleByTid;

static PanelFactory<UISkillTimerPanel> factory;

void UISkillTimerPanel::AwakeInit() {
    UIBasePanel::AwakeInit();
    isLateInitializingClose = true;
    useCycleTimer.OnChange(ui::Sound::Tab, [this](bool) { Refresh(); });
    useCyclePVP.OnChange(ui::Sound::Toggle, [](bool) {});
    // The names stay empty because Refresh writes the numbers into both fields. Field 0 is the
    // minutes and field 1 the seconds, and picking one decides which of them the keys change.
    fields.SetNames({"", ""}, [this](int field) {
        input.Pick(field == 0);
        Refresh();
    });
    fields.SetSound(ui::Sound::Select);
    OnKey(plusBtn, ui::Sound::Up, [](TimerInput& to) { to.Step(1); });
    OnKey(minusBtn, ui::Sound::Down, [](TimerInput& to) { to.Step(-1); });
    OnKey(maxBtn, ui::Sound::Select, [](TimerInput& to) { to.Most(); });
    OnKey(deleteBtn, ui::Sound::Select, [](TimerInput& to) { to.Delete(); });
    // Zero has a button of its own, so the others are shifted by one: digit 7 is wired to
    // digits[6].
    for (int digit = 0; digit < 10; ++digit) {
        ui::Button& key = digit ? digits[digit - 1] : zeroBtn;
        key.Set(std::to_string(digit));
        OnKey(key, ui::Sound::Select, [digit](TimerInput& to) { to.Type(digit); });
    }
    maxBtn.Set("MAX");
    deleteBtn.Set("←");
    ui::HearDigits(digits, zeroBtn, deleteBtn);
    // Argument 1 is used twice, so the same kMost stands before both the minutes and the seconds.
    limitTimeText.Set(platform::Format("{0}: {1}{2} {1}{3}", GetLocaleByTid("CommonUI_1756"), TimerInput::kMost,
                                       GetLocaleByTid("CommonUI_0740"), GetLocaleByTid("ShopLimitTime_0005")));
}

void UISkillTimerPanel::LateInit(SkillList::SkillSlotData skill) {
    // Cleared before the row is checked: the Close below then finds no skill and saves nothing.
    skillID = 0;
    if (!skill.row) return Close();
    skillTid = skill.row->TID;
    skillID = skill.row->SkillID;
    skillIcon.Init_View(skillTid);
    skillNameText.SetText(GetLocaleByTid(skill.row->SkillName));
    skillNameText.OnColorChangerByGrade(skill.row->SkillGrade);
    enchantCountText.Set(skill.level ? "+" + std::to_string(skill.level) : "");
    // Both toggles are set silently, since the handler would call Refresh while the input doesn't
    // hold this skill's time yet.
    useCycleTimer.SetOnSilent(skill.timer.makeTimeSetting);
    useCyclePVP.SetOnSilent(skill.timer.workInPVP);
    // The division drops the rest: a CoolTime of 12500 is passed on as 12.
    input.Begin(skill.timer.timerMinute, skill.timer.timerSecond, int(skill.row->CoolTime / 1000));
}

// Draws from the toggles and the input without changing the time. With the timer off the keys are
// locked, but the minutes and seconds keep their values and come back into use when it is switched
// on again.
void UISkillTimerPanel::Refresh() {
    const bool isOn = useCycleTimer.IsOn();
    useCycleTimer.SetKey(isOn ? "SkillUseSettingDesc_002" : "SkillUseSettingDesc_001");
    useCyclePVP.SetInteractable(isOn);
    for (ui::Button* key : keys) key->SetInteractable(isOn);
    fields[0].Set(std::to_string(input.Minute()) + std::string(GetLocaleByTid("CommonUI_0740")));
    fields[1].Set(std::to_string(input.Second()) + std::string(GetLocaleByTid("ShopLimitTime_0005")));
    showText.Set(std::to_string(input.IsMinute() ? input.Minute() : input.Second()));
    // Silent, because the handler of the fields calls Refresh and would lead back into this
    // method.
    fields.SelectSilent(input.IsMinute() ? 0 : 1);
}

void UISkillTimerPanel::Close(float delayTime) {
    // Takes the ID and leaves 0 behind, so a second Close, or one without a loaded skill, goes
    // straight to the closing below.
    if (const uint32_t id = std::exchange(skillID, 0)) {
        // Stored with the timer off too, so that the time that was set isn't lost.
        SkillTimerDataSet::RefreshSkillTimerData({.skillID = id,
                                                  .timerMinute = input.Minute(),
                                                  .timerSecond = input.Second(),
                                                  .makeTimeSetting = useCycleTimer.IsOn(),
                                                  .workInPVP = useCyclePVP.IsOn()});
        const Skill_InfoTable* row = GameCoreGroupLowData::GetSkillInfoByTid(skillTid);
        if (useCycleTimer.IsOn() && row) {
            // It counts from the last use, as far as that is known.
            const auto last = GameCoreManager::instance()->GetCoolTimeData(row->CoolTimeGroup);
            // Group 0, or an answer that carries another tid, means that no last use is known; the
            // count then starts now.
            const bool isKnown = row->CoolTimeGroup && last.tid == row->CoolTimeGroup;
            GameCoreManager::instance()->AddSkillTimerCoolTime(id, isKnown ? last.StartDT : ServerTime::Now());
        }
        // Told after the data are stored, so whoever reads the timer on this event finds the new
        // values.
        EventListner::TriggerEvent(events::SkillInfoUpdate, id);
    }
    UIBasePanel::Close(delayTime);
}
