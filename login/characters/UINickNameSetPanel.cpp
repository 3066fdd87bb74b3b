/*
 * Lets the player type or roll a nickname and hands it on once it has passed the checks. Changes
 * in the field lead to Refresh, which looks at the length alone; the full check waits for the OK
 * button, which submitting the field clicks too. A name that fails brings a toast and the focus
 * back to the field.
 */
#include "login/characters/UINickNameSetPanel.h"

#include "gamedata/lookups/Locale.h"
#include "login/characters/Nickname.h"
#include "ui/layout/LayoutFile.h"
#include "ui/message/Messages.h"
#include "ui/panel/PanelFactory.h"

static PanelFactory<UINickNameSetPanel> factory;

static ui::LayoutFile layout{"UINickNameSetPanel.nameGroup", R"(
    size   0x46
    left   0,0  inputField 366x46
    right  0,0  diceBtn 46x46
)"};

UINickNameSetPanel::UINickNameSetPanel() : UIBasePanel({.form = Form::Dialog, .width = 480}) {
    cancleButton.SetRole(Role::Secondary);
    descriptionText.SetRole(Role::Title);
}

void UINickNameSetPanel::AwakeInit() {
    UIBasePanel::AwakeInit();
    diceBtn.OnClick(ui::Sound::Select, [this] {
        inputField.Set(nickname::Random());
        inputField.Focus();
        inputField.Press(ui::EditKey::SelectAll);  // whoever knows better just types
    });
    okButton.OnClick(ui::Sound::Press, [this] { NickNameCreate(); });
    cancleButton.OnClick(ui::Sound::Close, [this] { Close(); });
    inputField.OnChange([this] { Refresh(); });
    inputField.OnSubmit([this] { okButton.Click(); });
}

void UINickNameSetPanel::LateInit() {
    inputField.SetSilent("");
    inputField.Focus();
}

void UINickNameSetPanel::Refresh() {
    const bool isTooLong = nickname::IsTooLong(inputField.Value());
    cautionText.SetActive(isTooLong);
    if (isTooLong) cautionText.Set(GameCoreGroupLowData::GetLocaleByTid("CommonUI_1023"));
    // Of all the faults, just the length blocks the button; the others come to light in
    // NickNameCreate.
    okButton.SetInteractable(!isTooLong);
}

void UINickNameSetPanel::NickNameCreate() {
    const std::string name = inputField.Value();
    const nickname::Fault fault = nickname::Check(name);
    // Without an okAction a good name has no effect. The panel doesn't close itself here, so that
    // is up to the receiver.
    if (fault == nickname::Fault::None) return okAction ? okAction(name) : void();
    const bool isWord = fault == nickname::Fault::Word;
    UIMgr::ShowToastMessage(isWord ? eToastType::Type_Normal : eToastType::Type_Error,
                            GameCoreGroupLowData::GetLocaleByTid(nickname::TextOf(fault)));
    // Only a name with Fault::Word is wiped; after another fault the text stays, to be corrected.
    if (isWord) inputField.Set("");
    inputField.Focus();  // for another try
}
