#pragma once
#include "platform/ui/Button.h"
#include "ui/kit/Countdown.h"

// A button that rests after a use and says for how long: "Refresh (12s)".
//
//     CoolTimeButton refreshBtn{this, "refreshBtn", "CommonUI_0254"};
//     refreshBtn.OnClick(ui::Sound::Select, [this] { Ask(); refreshBtn.Rest(30); });
//     refreshBtn.RestUntil(lastRefresh + pause);  // when the window opens again; a moment that is past ends the rest
class CoolTimeButton : public ui::Button {
public:
    CoolTimeButton(Node* parent, const char* name, const char* textKey)
        : Button(parent, name, textKey), caption(textKey) {}
    CoolTimeButton(Node& parent, const char* name, const char* textKey) : CoolTimeButton(&parent, name, textKey) {}

    void Rest(double seconds);
    void RestUntil(platform::DateTime end);
    bool IsResting() const { return rest.IsRunning(); }
    void SetUsable(bool to);  // in place of SetInteractable: whether it can be pressed when it doesn't rest

private:
    void Show(const std::string& left);

    const char* caption;
    bool isUsable = true;
    ui::Countdown rest{*this, [this](float, const std::string& left) { Show(left); }, Wording};
    static std::string Wording(platform::TimeSpan rest);
};
