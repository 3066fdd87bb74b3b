/*
 * Switches the button off whenever it comes into view and back on when a tween of delayTime ends.
 */
#include "ui/kit/older/DelayActiveButton.h"

#include "platform/ui/Motion.h"

DelayActiveButton::DelayActiveButton(Node* parent, const char* name, const char* textKey)
    : Button(parent, name, textKey) {
    SetInteractable(false);
    ui::WhileShown(this, [this] {
        SetInteractable(false);
        return ui::Tween::Start(Life(), delayTime, {}).Then([this] { ActiveButton(); });
    });
}
