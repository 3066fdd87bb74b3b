/*
 * Holds a button back for a while after it appears, and gives the check box a short bounce.
 */
#include "ui/framework/kit/DelayActiveButton.h"

#include "platform/ui/Motion.h"

DelayActiveButton::DelayActiveButton(Node* parent, const char* name, const char* textKey)
    : Button(parent, name, textKey) {
    SetInteractable(false);
    ui::WhileShown(this, [this] {
        // Runs at every showing, so a button activated earlier has to wait again.
        SetInteractable(false);
        return ui::Tween::Start(Life(), delayTime, {}).Then([this] { ActiveButton(); });
    });
}

void UICheckBox::PlayAni(bool isOn) {
    if (isOn) ui::Sequence(Life()).Add(ui::ScaleTo(this, {1.08f, 1.08f}, 0.07)).Add(ui::ScaleTo(this, {1, 1}, 0.12));
}

void UICheckBox::Clicked() {
    // Comes before the toggle changes, hence the negation.
    PlayAni(!IsOn());
    Toggle::Clicked();
}
