#include "login/title/UIAccountName.h"

#include "login/flow/Account.h"
#include "platform/text/Pattern.h"
#include "platform/text/Text.h"
#include "ui/framework/panel/PanelFactory.h"

static PanelFactory<UIAccountName> factory;

UIAccountName::UIAccountName() : UIBasePanel({.form = Form::Dialog, .width = 480}) {
    descriptionText.SetRole(Role::Title);
    cancleButton.SetRole(Role::Secondary);
}

void UIAccountName::AwakeInit() {
    UIBasePanel::AwakeInit();
    DimmedType = eDimmedType::Normal;
    isMutePrevButton = true;
    inputField.SetSilent(NetworkLogic::LastLoginAccountID());
    inputField.OnChange([this] { NickNameCheck(); });
    inputField.OnSubmit([this] { okButton.Click(); });
    okButton.OnClick(40003, [this] { NickNameCreate(); });
    cancleButton.OnClick(40002, [this] { Close(); });
}

void UIAccountName::NickNameCheck() {
    static const platform::Pattern others("[^0-9a-zA-Z가-힣_]");
    inputField.SetSilent(others.Replace(inputField.Value(), ""));
}

void UIAccountName::NickNameCreate() {
    const std::string account = inputField.Value();
    if (platform::Trimmed(account).empty()) return;
    okAction(account);
    Close();
}
