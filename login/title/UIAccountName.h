#pragma once
#include "platform/base/Bound.h"
#include "ui/framework/panel/UIBasePanel.h"

// Lets testers say whose account to sign in to.
class UIAccountName : public UIBasePanel {
public:
    UIAccountName();
    void AwakeInit() override;

    void SetNickNamePopupOKAction(platform::Bound<void(const std::string& account)> action) {
        okAction = std::move(action);
    }

private:
    void NickNameCheck();
    void NickNameCreate();

    ui::Text descriptionText{this, "descriptionText", "AccountName_Title"};
    ui::InputField inputField{this, "inputField", "AccountName_Field"};
    ui::Button cancleButton{this, "cancleButton", "CommonUI_0026"};
    ui::Button okButton{this, "okButton", "CommonUI_0027"};
    platform::Bound<void(const std::string& account)> okAction;
};
