#pragma once
#include "ui/kit/ButtonComponent.h"
#include "ui/panel/UIBasePanel.h"

// Asks whether the player has confirmed who they are in the outside service's application.
class NaverConfirmPopup : public UIBasePanel {
public:
    NaverConfirmPopup();
    void AwakeInit() override;
    void SetCB(platform::Bound<void(bool isConfirmed)> callback);

private:
    ui::Text mainText{this, "mainText", "CommonUI_2037"};
    ButtonComponent Btn_Gray{this, "Btn_Gray", "CommonUI_1024"};
    ButtonComponent Btn_Gold{this, "Btn_Gold", "CommonUI_0816"};
    platform::Bound<void(bool isConfirmed)> ResultCB;
    double StartTime = 0;
};
