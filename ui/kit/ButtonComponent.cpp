/*
 * Gives a button a state, a caption, a count and a picture. Caption, count and colours are kept in
 * fields, and whenever one of them or the picture is set, ShowTexts joins them into one string
 * with a gap for the picture. After the layout, OnLaidOut moves the picture into that gap.
 */
#include "ui/kit/ButtonComponent.h"

#include "platform/text/Format.h"
#include "ui/kit/FontColor.h"
#include "ui/kit/ItemLook.h"
#include "ui/theme/Looks.h"

void ButtonComponent::SetState(CallbackButtonState to) {
    state = to;
    SetInteractable(to != CallbackButtonState::INERTSTATE);
    StateChanged();
}

ui::LookState ButtonComponent::State() const {
    ui::LookState shown = Button::State();
    // Changes the look alone; whether a press is possible is decided in SetState, which blocks it
    // for INERTSTATE.
    shown.disabled |= !IsOn();
    return shown;
}

void ButtonComponent::SetButton(std::string_view text, platform::Callback<void()> action, bool change) {
    // Takes the state and drops it, so that the call below reaches the other overload. The wrapper
    // itself is never empty, so an empty action has to be checked inside it.
    auto press = [action = std::move(action)](CallbackButtonState) {
        if (action) action();
    };
    SetButton(text, std::move(press), change);
}

void ButtonComponent::SetButton(std::string_view text, platform::Callback<void(CallbackButtonState)> action,
                                bool change) {
    // An empty text leaves the caption as it was.
    if (!text.empty()) SetNameText(text);
    OnClick([this, change, action = std::move(action)] {
        // Read before ExternalEvent_SetOn, so the action hears the state in which the button was
        // pressed.
        const CallbackButtonState pressed = state;
        if (change) ExternalEvent_SetOn();
        if (action) action(pressed);
    });
}

// ---- caption and cost stand in one line, with the sign before what it counts

void ButtonComponent::ShowTexts() {
    // Has to happen before the first Set, which replaces the value with the joined string.
    if (caption.empty()) caption = Value();  // that of its text key
    auto coloured = [](const std::string& text, int preset) {
        return preset ? FontColor::Coloured(text, preset) : text;
    };
    // Two wide spaces in a fully transparent colour; OnLaidOut finds the gap by its alpha of 0.
    constexpr const char* kRoomForImage = "<color=#00000000>\u2003\u2003</color>";
    const std::string room = image && image->IsSwitchedOn() ? kRoomForImage : "", name = coloured(caption, namePreset);
    // With the caption Buy, the count 500 and a picture, the gap stands between the two; without a
    // count it stands before Buy.
    Set(count.empty() ? room + name : name + "  " + room + coloured(count, countPreset));
    AskLayout();
}

void ButtonComponent::OnLaidOut() {
    if (!image) return;
    for (const ui::TextRun& run : Laid().runs)
        if (!run.color.a) image->SetPosition({TextBounds().x + run.x, 0});
}

void ButtonComponent::SetNameText(std::string_view text) {
    caption = text;
    ShowTexts();
}

void ButtonComponent::SetCountText(std::string_view text) {
    count = text;
    ShowTexts();
}
void ButtonComponent::SetCountText(uint64_t to) { SetCountText(platform::Format("{0:N0}", to)); }

void ButtonComponent::Refresh_NameTextFontColor(int preset) {
    namePreset = preset;
    ShowTexts();
}
void ButtonComponent::Refresh_CountTextFontColor(int preset) {
    countPreset = preset;
    ShowTexts();
}
void ButtonComponent::Refresh_TextFontColor(int preset) {
    namePreset = countPreset = preset;
    ShowTexts();
}

ui::Icon& ButtonComponent::Image() {
    // Made at first use, so a button that never shows a picture has no node for it.
    if (!image) {
        HearLayout();
        image = Add<ui::Icon>("image");
        image->SetLook(ui::look::kSymbol);
        image->SetAnchors({0, 0.5f});
        image->SetPivot({0, 0.5f});
        image->SetSizeDelta({24, 24});
    }
    return *image;
}

void ButtonComponent::SetImage(uint32_t itemTid) {
    ui::ShowItem(Image(), itemTid);
    // The gap depends on the picture, so the string is built again after it changes.
    ShowTexts();
}
void ButtonComponent::SetImage(std::string_view sprite) {
    Image().SetSprite(sprite);
    ShowTexts();
}
void ButtonComponent::EnableImage(bool on) {
    // Switching off a picture that was never made must not create one.
    if (!on && !image) return;
    Image().SetActive(on);
    ShowTexts();
}
