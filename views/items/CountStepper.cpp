/*
 * Leads the buttons and the key pad through Set, which alone clamps the count, updates the display
 * and tells the listener.
 */
#include "views/items/CountStepper.h"

#include <algorithm>

#include "platform/text/Format.h"
#include "ui/popup/UIPopUp.h"

CountStepper::CountStepper(ui::Node* parent, const char* name) : View(parent, name) {
    plus10Btn.Set("+10");
    plus100Btn.Set("+100");
    // The count is at least 1, so this can't wrap below zero; 0 is clamped back to 1.
    minusBtn.OnClick(ui::Sound::Down, [this] { Set(count - 1); });
    plusBtn.OnClick(ui::Sound::Up, [this] { Set(count + 1); });
    clearBtn.OnClick(ui::Sound::Down, [this] { Set(1); });
    plus10Btn.OnClick(ui::Sound::Up, [this] { Set(count + 10); });
    plus100Btn.OnClick(ui::Sound::Up, [this] { Set(count + 100); });
    maxBtn.OnClick(ui::Sound::Up, [this] { Set(most); });
    textkeyPad.OnClick(ui::Sound::Press, [this] {
        UIPopUp::SetKeyPadPopup(most, {Life(), [this](uint64_t to) { Set(to); }}, count);
    });
}

void CountStepper::Init(uint64_t atMost, uint64_t to) {
    // std::clamp needs a lower bound that isn't above the upper one, so even with 0 available the
    // count is 1.
    most = std::max<uint64_t>(atMost, 1);
    // With at most 10, adding 10 to any count would only reach the maximum.
    plus10Btn.SetActive(most > 10);
    plus100Btn.SetActive(most > 100);
    Set(to);
}

void CountStepper::Set(uint64_t to) {
    count = std::clamp<uint64_t>(to, 1, most);
    minusBtn.SetInteractable(count > 1);
    plusBtn.SetInteractable(count < most);
    curCntText.Set(platform::Format("{0:N0}", count));
    // Also called from Init, and when clamping left the count as it was.
    if (changed) changed();
}
