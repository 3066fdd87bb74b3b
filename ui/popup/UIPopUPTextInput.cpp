/*
 * Asks for a line of text and hands it to a callback once, after the panel has closed. AwakeInit
 * wires the widgets, SetData then fills in one question, and both the button and submitting the
 * field end in OnClickNoti. The teleport variant reuses all of this.
 */
#include "ui/popup/UIPopUPTextInput.h"

#include "ui/panel/PanelFactory.h"

static PanelFactory<UIPopUPTextInput> factory;
static PanelFactory<UIPopUpTeleportPanel> teleportFactory;

UIPopUPTextInput::UIPopUPTextInput() : UIBasePanel({.form = Form::Message, .width = 500}) {
    notiText.SetRole(Role::Message);
    notiButton.SetRole(Role::Primary);
}

void UIPopUPTextInput::AwakeInit() {
    UIBasePanel::AwakeInit();
    notiButton.SetInteractable(false);
    notiButton.OnClick(ui::Sound::Press, [this] { OnClickNoti(); });
    cancelButton.OnClick(ui::Sound::Close, [this] { Close(); });
    inputText.OnFocus([] { ui::PlaySound(ui::Sound::Select); });
    inputText.OnChange([this] { notiButton.SetInteractable(defaultUsePlaceHolderText || !inputText.Value().empty()); });
    inputText.OnSubmit([this] { notiButton.Click(); });
}

void UIPopUPTextInput::SetData(std::string_view question, std::string_view placeholder,
                               UIPopUp::Bound<void(std::string)> callback, bool defaultUsePlaceHolder) {
    notiText.Set(question);
    placeholderText = placeholder;
    inputText.SetPlaceholder(placeholder);
    callbackFunc = std::move(callback);
    inputText.Focus();
    defaultUsePlaceHolderText = defaultUsePlaceHolder;
    // OnChange reports edits, not a new question, so the button is settled here by the same rule.
    notiButton.SetInteractable(defaultUsePlaceHolder || !inputText.Value().empty());
}

void UIPopUPTextInput::SetPopupBtn(std::string_view notiBtn, std::string_view cancelBtn) {
    notiButton.Set(notiBtn);
    cancelButton.Set(cancelBtn);
}

void UIPopUPTextInput::OnClickNoti() {
    std::string text(inputText.Value());
    // With the flag set and a placeholder of "abc", an empty field answers "abc".
    if (text.empty() && defaultUsePlaceHolderText) text = placeholderText;
    auto callback = std::move(callbackFunc);
    Close();
    callback(text);
}

void UIPopUpTeleportPanel::SetDataTeleport(std::string_view question, std::string_view placeholder,
                                           UIPopUp::Bound<void(std::string)> callback) {
    SetData(question, placeholder, std::move(callback), false);
    // The proposal becomes real text in the field, so confirming it unchanged returns it although
    // the placeholder flag is false.
    inputText.Set(placeholder);
}
