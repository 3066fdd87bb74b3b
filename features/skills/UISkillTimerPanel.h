/*
 * Declares the dialog for a skill's timer together with the wiring that its keypad shares. Buttons
 * wired through OnKey change the one TimerInput and are collected in a list, by which Refresh
 * locks or frees them together.
 */
#pragma once
#include "features/skills/SkillList.h"
#include "features/skills/TimerInput.h"
#include "ui/kit/FontColor.h"
#include "ui/kit/UISkillIcon.h"
#include "ui/panel/UIBasePanel.h"

// How often the quick slots may use a skill by themselves. What is set holds once the window closes.
class UISkillTimerPanel : public UIBasePanel {
public:
    UISkillTimerPanel() : UIBasePanel({.form = Form::Dialog, .width = 560}) {}
    void AwakeInit() override;
    void LateInit(SkillList::SkillSlotData skill);
    void Refresh() override;
    void Close(float delayTime = 0) override;

    ui::Text timerTitleText{this, "title", "CommonUI_1754"};
    UISkillIcon skillIcon{this, "skillIcon"};
    FontColor skillNameText{this, "nameText"};
    ui::Text enchantCountText{this, "levelText"};
    // The second toggle can be pressed only while the first one is on.
    ui::Toggle useCycleTimer{this, "useCycleToggle"}, useCyclePVP{this, "usePvpToggle", "CommonUI_1755"};
    ui::Choice fields{this, "fields"};
    ui::Text limitTimeText{this, "limitText"};
    ui::Text showText{this, "keyPadNumText"};
    ui::Button minusBtn{this, "btnMinus"}, plusBtn{this, "btnPlus"};
    ui::Many<ui::Button, 9> digits{this, "digits"};  // 1 to 9
    ui::Button deleteBtn{this, "eraseDigit"}, zeroBtn{this, "zeroDigit"}, maxBtn{this, "allDigits"};
    ui::Button closeBtn{this, "closeBtn"};

private:
    // The change gets the input by reference. It is copied into the handler, so what it captured,
    // such as the digit of a loop, still holds when the button is pressed later.
    template <class Change>
    void OnKey(ui::Button& button, uint32_t sound, Change change) {
        button.OnClick(sound, [this, change] {
            change(input);
            Refresh();
        });
        // Only buttons listed here are locked with the timer off. The pointers lead to members of
        // this panel and so live as long as the list.
        keys.push_back(&button);
    }
    std::vector<ui::Button*> keys;
    // The tid finds the skill's row again on closing, and the ID is what the timer is stored
    // under; an ID of 0 means there is nothing to save.
    uint32_t skillTid = 0, skillID = 0;
    TimerInput input;
};
template <>
struct OpenArgs<UISkillTimerPanel> : Takes<SkillList::SkillSlotData> {};
