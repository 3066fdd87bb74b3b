#pragma once
#include "platform/ui/Button.h"

namespace ui {
class Icon;
}
enum class CallbackButtonState : uint8_t { NONE, ONSTATE, OFFSTATE, INERTSTATE, MAX };

// A button that may look off and still answer, to say why. Beside its caption it may show what pressing it costs.
class ButtonComponent : public ui::Button {
public:
    ButtonComponent(Node* parent, const char* name, const char* textKey = nullptr) : Button(parent, name, textKey) {}
    ButtonComponent(Node& parent, const char* name, const char* textKey = nullptr) : Button(parent, name, textKey) {}

    // With `change` a press also turns it on.
    void SetButton(std::string_view caption, platform::Callback<void()> action, bool change = false);
    // The action hears in which state the button was.
    void SetButton(std::string_view caption, platform::Callback<void(CallbackButtonState)> action, bool change = false);
    void SetNameText(std::string_view text);

    void SetCountText(std::string_view text);
    void SetCountText(uint64_t count);
    void SetCountTextColor(int preset) { Refresh_CountTextFontColor(preset); }
    void Refresh_NameTextFontColor(int preset);  // as of a FontColor
    void Refresh_CountTextFontColor(int preset);
    void Refresh_TextFontColor(int preset);  // both
    void SetImage(uint32_t itemTid);         // before the caption; 0 for none
    void SetImage(std::string_view sprite);
    void EnableImage(bool on);

    void ExternalEvent_SetOn() { SetState(CallbackButtonState::ONSTATE); }
    void ExternalEvent_SetOff() { SetState(CallbackButtonState::OFFSTATE); }
    void ExternalEvent_SetOnOff(bool isOn) { isOn ? ExternalEvent_SetOn() : ExternalEvent_SetOff(); }
    void ExternalEvent_SetInert() { SetState(CallbackButtonState::INERTSTATE); }  // answers nothing
    void OnBtnInteractable(bool on) { SetInteractable(on); }
    bool IsOn() const { return state == CallbackButtonState::ONSTATE; }
    ui::LookState State() const override;

protected:
    void OnLaidOut() override;

private:
    void SetState(CallbackButtonState to);
    void ShowTexts();
    ui::Icon& Image();

    CallbackButtonState state = CallbackButtonState::ONSTATE;
    std::string caption, count;
    int namePreset = 0, countPreset = 0;
    ui::Icon* image = nullptr;
};
