/*
 * Shows the clause text with a single button that closes the panel and reports nothing back.
 * UICertifyPanel opens it when its box is ticked, and closing it leaves the box as it is.
 */
#include "login/Doors.h"
#include "ui/panel/PanelFactory.h"
#include "ui/panel/UIBasePanel.h"

// What the player agrees to with the proof of identity.
class UICertifyClausePanel : public UIBasePanel {
public:
    UICertifyClausePanel() : UIBasePanel({.form = Form::Dialog, .width = 560}) { contentsText.SetRole(Role::Message); }
    void AwakeInit() override {
        UIBasePanel::AwakeInit();
        ConfirmButton.OnClick(ui::Sound::Close, [this] { Close(); });
    }

private:
    ui::Text txtTopTitle{this, "txtTopTitle", "CommonUI_1029"};
    ui::Text contentsText{this, "contentsText", "Certify_Clause"};
    ui::Button ConfirmButton{this, "ConfirmButton", "CommonUI_0027"};
};
static PanelFactory<UICertifyClausePanel> factory;
