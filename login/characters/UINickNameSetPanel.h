#pragma once
#include "ui/panel/UIBasePanel.h"

// Asks for the name of a new character.
class UINickNameSetPanel : public UIBasePanel {
public:
    UINickNameSetPanel();
    void AwakeInit() override;
    void LateInit();
    void Refresh() override;

    platform::Callback<void(const std::string& name)> okAction;  // gets a name that passed all checks here

    ui::Text descriptionText{this, "descriptionText", "PCCreationUI_0025"};
    ui::Group nameGroup{this, "nameGroup"};
    ui::InputField inputField{nameGroup, "inputField", "PCCreationUI_0026"};
    ui::Button diceBtn{nameGroup, "diceBtn"};
    ui::Text cautionText{this, "cautionText"};
    ui::Button cancleButton{this, "cancleButton", "CommonUI_0026"};
    ui::Button okButton{this, "okButton", "CommonUI_0027"};

private:
    void NickNameCreate();
};
