#include "ui/kit/UIBtnCntTrigger.h"

#include <algorithm>

using platform::Seconds;

UIBtnCntTrigger::UIBtnCntTrigger(platform::Component& host, ui::Button& button, platform::Callback<void()> action)
    : host(host), button(button), actionCb(std::move(action)) {
    button.Listen(ui::PointerAct::Down, [this](const ui::PointerEvent&) {
        repeating.Stop();
        repeating = this->host.Run(Repeat());
    });
    button.Listen(ui::PointerAct::Up, [this](const ui::PointerEvent&) { repeating.Stop(); });
}

platform::Routine UIBtnCntTrigger::Repeat() {
    for (int twentieths = 10;; twentieths = std::max(1, twentieths - 1)) {
        co_await Seconds(twentieths * 0.05);
        if (!button.IsInteractable()) co_return;
        actionCb();
    }
}
