/*
 * Keeps a button's look and its answer to clicks in step with one state. OFFSTATE is grey but
 * still clickable; INERTSTATE is grey and dead.
 */
#include "ui/framework/kit/ButtonComponent.h"

void ButtonComponent::SetState(CallbackButtonState to) {
    state = to;
    SetGrey(to != CallbackButtonState::ONSTATE);
    SetInteractable(to != CallbackButtonState::INERTSTATE);
}

void ButtonComponent::SetButton(std::string_view caption, platform::Callback<void()> action) {
    if (!caption.empty()) Set(caption);
    OnClick(std::move(action));
}

void ButtonComponent::SetButton(std::string_view caption, platform::Callback<void(CallbackButtonState)> action) {
    if (!caption.empty()) Set(caption);
    // Reads the state at the click, so later changes count.
    OnClick([this, action = std::move(action)] { action(state); });
}
