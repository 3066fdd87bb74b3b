/*
 * Turns pointer events into looks, sounds and actions for buttons and toggles. OnPointer keeps the
 * hover and pressed marks and ends in Click, which plays the sound and calls the virtual Clicked;
 * a toggle changes itself there before the button's listeners run. Listeners may destroy the
 * widget that calls them, so a NodeRef is checked before it is touched again.
 */
#include "platform/ui/Button.h"

#include <algorithm>

namespace ui {

Button::Button(Node* parent, const char* name, Kind kind, const char* textKey) : Text(parent, name, kind, textKey) {
    SetCatchesPointer(true);
}

void Button::OnClick(uint32_t withSound, Callback<void()> action) {
    sound = withSound;
    clicked.Set(std::move(action));
}

void Button::Click() {
    if (!interactable) return;
    if (sound) PlaySound(sound);
    Clicked();
}

void Button::Clicked() { clicked(); }

void Button::SetInteractable(bool on) {
    if (std::exchange(interactable, on) != on) StateChanged();
}

void Button::SetSelected(bool on) {
    if (std::exchange(selected, on) != on) StateChanged();
}

LookState Button::State() const {
    return {.hover = hover && interactable,
            .pressed = pressed && hover && interactable,
            .disabled = !interactable,
            .selected = selected};
}

bool Button::Hears(PointerAct act) const {
    switch (act) {
        case PointerAct::Down:
        case PointerAct::Up:
        case PointerAct::Click:
        case PointerAct::Enter:
        case PointerAct::Leave:
            return true;
        default:
            return Node::Hears(act);
    }
}

void Button::OnPointer(PointerAct act, const PointerEvent& event) {
    LookState before = State();
    // The marks are kept up even while the button is off; State hides them.
    if (act == PointerAct::Enter || act == PointerAct::Leave) hover = act == PointerAct::Enter;
    if (act == PointerAct::Down || act == PointerAct::Up) pressed = act == PointerAct::Down && event.button == 0;
    if (!(State() == before)) StateChanged();
    NodeRef self(this);
    if (interactable) Node::OnPointer(act, event);
    if (act == PointerAct::Click && event.button == 0 && self) Click();
}

// ---- toggles

Toggle::~Toggle() {
    if (group) group->Remove(*this);
}

void Toggle::OnChange(uint32_t sound, Callback<void(bool on)> action) {
    changeSound = sound;
    changed.Set(std::move(action));
}

void Toggle::SetOn(bool on) { Change(on, true); }

void Toggle::SetOnSilent(bool on) { Change(on, false); }

void Toggle::Change(bool on, bool tell) {
    if (selected == on) return;
    // The group's last toggle refuses to go off unless none is allowed.
    if (group && !on && !group->mayBeOff && group->On() == this) return;
    SetSelected(on);
    NodeRef self(this);
    // Others go off before this one reports, so listeners hear "-0+2". Any listener may destroy
    // this toggle or its group, or change the list, hence the index and the checks each time
    // round.
    if (group && on)
        for (size_t i = 0; self && group && i < group->toggles.size(); ++i)
            if (Toggle* other = group->toggles[i]; other != this && other->selected) {
                other->SetSelected(false);
                if (tell) other->changed(false);
            }
    // Silent if a listener has already switched it back.
    if (tell && self && selected == on) changed(on);
}

void Toggle::Clicked() {
    // Heard even when the group refuses the change.
    if (changeSound) PlaySound(changeSound);
    NodeRef self(this);
    Change(!selected, true);
    if (self) Button::Clicked();
}

ToggleGroup::~ToggleGroup() {
    for (Toggle* toggle : toggles) toggle->group = nullptr;
}

void ToggleGroup::Add(Toggle& toggle) {
    if (toggle.group == this) return;
    if (toggle.group) toggle.group->Remove(toggle);
    // Done while the toggle has no group, so nothing refuses it; the one already on stays on.
    if (On()) toggle.SetOnSilent(false);
    toggle.group = this;
    toggles.push_back(&toggle);
}

void ToggleGroup::Remove(Toggle& toggle) {
    std::erase(toggles, &toggle);
    toggle.group = nullptr;
}

Toggle* ToggleGroup::On() const {
    for (Toggle* toggle : toggles)
        if (toggle->IsOn()) return toggle;
    return nullptr;
}

}  // namespace ui
