#pragma once
#include "login/Doors.h"
#include "login/server/Records.h"
#include "ui/kit/ButtonComponent.h"
#include "ui/panel/UIBasePanel.h"

// Asks who the player is, and lets an outside service confirm it: its page opens in the browser, and when the player
// comes back the game asks how it went.
class UICertifyPanel : public UIBasePanel {
public:
    UICertifyPanel();
    void AwakeInit() override;
    void LateInit(bool signsOutOnCancel);
    void Refresh() override;
    void OnFrame() override;
    void OnFocus(bool focused) override;
    void OnPanelDisable() override;

private:
    void CheckName(bool isFinished);
    void CheckBirthday(bool isFinished);
    void CheckPhone(bool isFinished);
    bool CheckConfirmBtn_State(bool isShowMessage);
    void Confirm();
    Routine NaverSign();
    void CheckNaverSchemeOpen();
    Routine NaverSignResult();
    void Cancel();

    ui::Text txtTopTitle{this, "txtTopTitle", "CommonUI_0766"};
    ui::Text NameInputTitle{this, "NameInputTitle", "CommonUI_0767"};
    ui::InputField NameInput{this, "NameInput", "CommonUI_0768"};
    ui::Text BirthInputTitle{this, "BirthInputTitle", "CommonUI_0769"};
    ui::InputField BirthInput{this, "BirthInput", "CommonUI_0770"};
    ui::Text PhoneInputTitle{this, "PhoneInputTitle", "CommonUI_0771"};
    ui::InputField PhoneInput{this, "PhoneInput", "CommonUI_0772"};
    ui::Toggle checkBox{this, "checkBox", "CommonUI_1029"};
    ButtonComponent CancelButton{this, "CancelButton", "CommonUI_0773"};
    ButtonComponent ConfirmButton{this, "ConfirmButton", "CommonUI_0774"};

    std::string CurrentName, CurrentBirthday, CurrentPhoneNum;  // empty while they aren't accepted
    bool isLogout = false;
    std::string transaction;  // the player is to confirm it in the browser
    bool hasLeft = false;     // for the browser, after it was opened
};
