#pragma once
#include "platform/base/Bound.h"
#include "ui/panel/UIBasePanel.h"

// Asks who plays on this machine, and lets testers say whose account to sign in to.
class UIAccountName : public UIBasePanel {
public:
    UIAccountName();
    void AwakeInit() override;
    void LateInit();

    void SetNickNamePopupOKAction(platform::Bound<void(const std::string& account)> action) {
        okAction = std::move(action);
    }
    // Closing it gives an empty name.
    void AskWhoPlays(std::string_view lastName, platform::Bound<void(std::string_view name)> answer);

private:
    void OnDestroy() override;
    void NickNameCheck();
    void NickNameCreate();

    ui::Text descriptionText{this, "descriptionText", "AccountName_Title"};
    ui::InputField inputField{this, "inputField", "AccountName_Field"};
    ui::Button cancleButton{this, "cancleButton", "CommonUI_0026"};
    ui::Button okButton{this, "okButton", "CommonUI_0027"};
    platform::Bound<void(const std::string& account)> okAction;
    platform::Bound<void(std::string_view name)> answered;
};
