#pragma once
#include "platform/scene/Component.h"
#include "platform/ui/Button.h"

// Repeats an action while its button is held: first after half a second, then faster and faster. As a member of the
// panel that declares the button: UIBtnCntTrigger triggerPlus{this, btnPlus, [this] { Add(1); }};
class UIBtnCntTrigger {
public:
    template <class Panel>
    UIBtnCntTrigger(Panel* panel, ui::Button& button, platform::Callback<void()> action)
        : UIBtnCntTrigger(static_cast<platform::Component&>(*panel), button, std::move(action)) {}
    UIBtnCntTrigger(const UIBtnCntTrigger&) = delete;

private:
    UIBtnCntTrigger(platform::Component& host, ui::Button& button, platform::Callback<void()> action);
    platform::Routine Repeat();

    platform::Component& host;
    ui::Button& button;
    platform::Callback<void()> actionCb;
    platform::RoutineHandle repeating;
};
