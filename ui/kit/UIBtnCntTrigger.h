#pragma once
#include "platform/scene/Routine.h"
#include "platform/ui/Button.h"

// Repeats an action while its button is held: first after half a second, then faster and faster. As a member after the
// button: UIBtnCntTrigger triggerPlus{btnPlus, [this] { Add(1); }};
class UIBtnCntTrigger {
public:
    UIBtnCntTrigger(ui::Button& button, platform::Callback<void()> action);
    UIBtnCntTrigger(const UIBtnCntTrigger&) = delete;
    ~UIBtnCntTrigger() { repeating.Stop(); }

private:
    platform::Routine Repeat();

    ui::Button& button;
    platform::Callback<void()> actionCb;
    platform::RoutineHandle repeating;
};
