#include "ui/popup/UIKeyPadPopup.h"

#include <algorithm>

#include "platform/text/Format.h"
#include "ui/panel/PanelFactory.h"

static PanelFactory<UIKeyPadPopup> factory;

UIKeyPadPopup::UIKeyPadPopup() : UIBasePanel({.form = Form::Message, .width = 360}) {}

void UIKeyPadPopup::AwakeInit() {
    UIBasePanel::AwakeInit();
    DimmedType = eDimmedType::Normal;
    for (int digit = 0; digit < 10; ++digit) {
        ui::Button& key = digit ? digits[digit - 1] : zeroBtn;
        key.Set(std::to_string(digit));
        key.OnClick(ui::Sound::Press, [this, digit] { PressKeyPad(digit); });
    }
    maxBtn.Set("MAX");
    deleteBtn.Set("←");
    btnPlus.OnClick([this] { Step(1); });
    btnMinus.OnClick([this] { Step(-1); });
    maxBtn.OnClick(ui::Sound::Press, [this] { Show(maxCount, false); });
    deleteBtn.OnClick(ui::Sound::Press, [this] { DeleteBtn(); });
    cancelBtn.OnClick(ui::Sound::Close, [this] { Close(); });
    okBtn.OnClick(ui::Sound::Press, [this] { OnCallbackAction(); });
}

void UIKeyPadPopup::Init(uint64_t most, UIPopUp::CountAction confirm, uint64_t current, uint64_t least) {
    maxCount = most;
    minValue = least;
    possitiveCb = std::move(confirm);
    Show(current, false);
}

void UIKeyPadPopup::Show(uint64_t count, bool typing) {
    currentCount = count;
    isTyping = typing;
    keyPadText.Set(platform::Format("{0:N0}", count));
}

void UIKeyPadPopup::PressKeyPad(int digit) {
    uint64_t typed = isTyping ? currentCount : 0;
    // The number that the digits now spell, but never more than allowed.
    bool tooLarge = __builtin_mul_overflow(typed, 10, &typed) || __builtin_add_overflow(typed, uint64_t(digit), &typed);
    Show(tooLarge ? maxCount : std::min(typed, maxCount), true);
}

void UIKeyPadPopup::DeleteBtn() {
    if (currentCount < 10)
        Show(minValue, false);
    else
        Show(currentCount / 10, true);
}

void UIKeyPadPopup::Step(int by) {
    ui::PlaySound(by > 0 ? ui::Sound::Up : ui::Sound::Down);
    if (by > 0 ? currentCount < maxCount : currentCount > minValue) Show(currentCount + uint64_t(int64_t(by)), false);
}

// Told also of a number that is too small; the keypad then waits for another.
void UIKeyPadPopup::OnCallbackAction() {
    uint64_t count = currentCount;
    if (count < minValue) {
        possitiveCb(count);
        return;
    }
    auto confirm = std::move(possitiveCb);
    Close();
    confirm(count);
}
