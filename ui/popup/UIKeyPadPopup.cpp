/*
 * Asks for a number on a keypad and hands it to the callback from Init. Confirm passes the pad's
 * value on; cancel closes without an answer.
 */
#include "ui/popup/UIKeyPadPopup.h"

#include "ui/panel/PanelFactory.h"

static PanelFactory<UIKeyPadPopup> factory;

UIKeyPadPopup::UIKeyPadPopup() : UIBasePanel({.form = Form::Message, .width = 360}) {}

void UIKeyPadPopup::AwakeInit() {
    UIBasePanel::AwakeInit();
    cancelBtn.OnClick(ui::Sound::Close, [this] { Close(); });
    okBtn.OnClick(ui::Sound::Press, [this] { OnCallbackAction(); });
}

void UIKeyPadPopup::Init(uint64_t most, UIPopUp::CountAction confirm, uint64_t current, uint64_t least) {
    minValue = least;
    possitiveCb = std::move(confirm);
    pad.Edit({.value = current, .least = least, .most = most});
}

// Told also of a number that is too small; the keypad then waits for another.
void UIKeyPadPopup::OnCallbackAction() {
    const uint64_t count = CurrentCount();
    if (count < minValue) {
        possitiveCb(count);
        return;
    }
    // Moved out first, so a callback that fills this popup anew doesn't overwrite itself while it
    // runs.
    auto confirm = std::move(possitiveCb);
    Close();
    confirm(count);
}
