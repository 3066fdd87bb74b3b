/*
 * Swells the box briefly on a click that ticks it; IsOn() is read before the base class handles
 * the click, hence the negation.
 */
#include "ui/kit/UICheckBox.h"

#include "platform/ui/Motion.h"

void UICheckBox::PlayAni(bool isOn) {
    if (isOn) ui::Sequence(Life()).Add(ui::ScaleTo(this, {1.08f, 1.08f}, 0.07)).Add(ui::ScaleTo(this, {1, 1}, 0.12));
}

void UICheckBox::Clicked() {
    PlayAni(!IsOn());
    Toggle::Clicked();
}
