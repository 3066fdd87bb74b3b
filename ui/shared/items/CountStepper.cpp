/*
 * Lets the player choose a count from 1 to a limit; buttons and keypad all go through Set, which
 * clamps, shows and reports it.
 */
#include "ui/shared/items/CountStepper.h"

#include <algorithm>

#include "platform/text/Format.h"
#include "ui/framework/popup/UIPopUp.h"

CountStepper::CountStepper(ui::Node* parent, const char* name) : View(parent, name) {
    plus10Btn.Set("+10");
    // At 1 this passes 0, which Set lifts back to 1.
    minusBtn.OnClick(40003, [this] { Set(count - 1); });
    plusBtn.OnClick(40003, [this] { Set(count + 1); });
    clearBtn.OnClick(40003, [this] { Set(1); });
    plus10Btn.OnClick(40003, [this] { Set(count + 10); });
    maxBtn.OnClick(40003, [this] { Set(most); });
    textkeyPad.OnClick(40003, [this] {
        UIPopUp::SetKeyPadPopup(most, {Life(), [this](uint64_t to) { Set(to); }}, count);
    });
}

void CountStepper::Init(uint64_t atMost, uint64_t to) {
    // A limit below 1 would break clamp, which needs its bounds in order.
    most = std::max<uint64_t>(atMost, 1);
    Set(to);
}

void CountStepper::Set(uint64_t to) {
    count = std::clamp<uint64_t>(to, 1, most);
    curCntText.Set(platform::Format("{0:N0}", count));
    if (changed) changed();
}
