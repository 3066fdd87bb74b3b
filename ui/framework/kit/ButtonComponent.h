#pragma once
#include "platform/ui/Button.h"

enum class CallbackButtonState : uint8_t { NONE, ONSTATE, OFFSTATE, INERTSTATE, MAX };

// A button that may look off and still answer, to say why.
class ButtonComponent : public ui::Button {
public:
    using Button::Button;

    void SetButton(std::string_view caption, platform::Callback<void()> action);
    // The action hears in which state the button was.
    void SetButton(std::string_view caption, platform::Callback<void(CallbackButtonState)> action);
    void SetNameText(std::string_view text) { Set(text); }

    void ExternalEvent_SetOn() { SetState(CallbackButtonState::ONSTATE); }
    void ExternalEvent_SetOff() { SetState(CallbackButtonState::OFFSTATE); }
    void ExternalEvent_SetOnOff(bool isOn) { isOn ? ExternalEvent_SetOn() : ExternalEvent_SetOff(); }
    void ExternalEvent_SetInert() { SetState(CallbackButtonState::INERTSTATE); }  // answers nothing
    void OnBtnInteractable(bool on) { SetInteractable(on); }
    bool IsOn() const { return state == CallbackButtonState::ONSTATE; }

private:
    void SetState(CallbackButtonState to);
    CallbackButtonState state = CallbackButtonState::ONSTATE;
};
