#include "login/title/UIAccountName.h"

#include "login/flow/Account.h"
#include "platform/text/Pattern.h"
#include "platform/text/Text.h"
#include "startup/platform/Ports.h"
#include "ui/panel/PanelFactory.h"
#include "ui/panel/UIMgr.h"

static PanelFactory<UIAccountName> factory;

static platform::Bind whoPlays{ports::AskWhoPlays,
                               [](std::string_view lastName, platform::Bound<void(std::string_view)> answer) {
                                   if (UIAccountName* panel = UIMgr::OpenPanel<UIAccountName>())
                                       panel->AskWhoPlays(lastName, std::move(answer));
                               }};

UIAccountName::UIAccountName() : UIBasePanel({.form = Form::Dialog, .width = 480}) {
    descriptionText.SetRole(Role::Title);
    cancleButton.SetRole(Role::Secondary);
}

void UIAccountName::AwakeInit() {
    UIBasePanel::AwakeInit();
    isMutePrevButton = true;
    inputField.SetSilent(NetworkLogic::LastLoginAccountID());
    inputField.OnChange([this] { NickNameCheck(); });
    inputField.OnSubmit([this] { okButton.Click(); });
    okButton.OnClick(ui::Sound::Press, [this] { NickNameCreate(); });
    cancleButton.OnClick(ui::Sound::Close, [this] { Close(); });
}

void UIAccountName::LateInit() { inputField.Focus(); }

void UIAccountName::AskWhoPlays(std::string_view lastName, platform::Bound<void(std::string_view name)> answer) {
    descriptionText.SetKey("AccountName_WhoPlays");
    inputField.SetSilent(lastName);
    std::exchange(answered, std::move(answer))({});
}

void UIAccountName::OnDestroy() {
    UIBasePanel::OnDestroy();
    std::exchange(answered, {})({});
}

void UIAccountName::NickNameCheck() {
    static const platform::Pattern others("[^0-9a-zA-Z가-힣_]");
    inputField.SetSilent(others.Replace(inputField.Value(), ""));
}

void UIAccountName::NickNameCreate() {
    const std::string account = inputField.Value();
    if (platform::Trimmed(account).empty()) return;
    const auto answer = std::exchange(answered, {});
    okAction(account);
    Close();
    answer(account);
}
