/*
 * Turns typed digits and Backspace into clicks on a pad's buttons. The listener is tied to the
 * life of zero but holds all the buttons by reference, so the others must live as long.
 */
#include "ui/kit/TypedDigits.h"

#include "platform/ui/Screen.h"
#include "platform/window/Input.h"

using platform::Input;
using platform::InputEvent;
using platform::Key;

static int DigitOf(Key key) {
    // Each run of ten keys is consecutive, so Keypad7 gives 7.
    for (const Key zero : {Key::Alpha0, Key::Keypad0})
        if (key >= zero && int(key) < int(zero) + 10) return int(key) - int(zero);
    return -1;
}

static bool IsWithinReach(const ui::Button& button) {
    const ui::Screen* screen = button.GetScreen();
    // While something has the focus, the keys are left to it.
    if (!screen || screen->Focused() || !button.IsVisible()) return false;
    // Whatever covers the button's middle blocks it; its own children don't.
    const ui::Node* hit = screen->Hit(button.ToCanvas(button.Size() / 2));
    return hit && (hit == &button || hit->IsBelow(&button));
}

void ui::HearDigits(Many<Button, 9>& digits, Button& zero, Button& erase) {
    Input::Listen({zero.Life(), [&](const InputEvent& event) {
                       if (event.kind != InputEvent::Kind::KeyDown || event.control || event.alt) return;
                       const int digit = DigitOf(event.key);
                       if (digit < 0 && event.key != Key::Backspace) return;
                       // 5 presses digits[4], since the array starts at 1 and zero stands apart.
                       Button& button = digit < 0 ? erase : digit ? digits[digit - 1] : zero;
                       if (!IsWithinReach(button)) return;
                       Input::UseUp(event.key);  // no quick slot hears it
                       button.Click();
                   }});
}
