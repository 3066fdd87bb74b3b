#include "ui/kit/UIBtnCntTrigger.h"

#include <algorithm>

using platform::Seconds;

UIBtnCntTrigger::UIBtnCntTrigger(ui::Button& button, platform::Callback<void()> action)
    : button(button), actionCb(std::move(action)) {
    button.Listen(ui::PointerAct::Down, [this](const ui::PointerEvent&) {
        repeating.Stop();
        repeating = platform::Routines::Start(Repeat());
    });
    button.Listen(ui::PointerAct::Up, [this](const ui::PointerEvent&) { repeating.Stop(); });
}

// Ends with the range, too: a button that is off doesn't hear that it was let go.
platform::Routine UIBtnCntTrigger::Repeat() {
    for (int twentieths = 10; button.IsInteractable(); twentieths = std::max(1, twentieths - 1)) {
        co_await Seconds(twentieths * 0.05);
        if (!button.IsInteractable() || !button.IsVisible()) co_return;
        actionCb();
        if (!button.IsInteractable()) co_return;  // it won't hear that it is let go
    }
}
