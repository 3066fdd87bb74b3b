#include "gamedata/lookups/Locale.h"
#include "login/Doors.h"
#include "login/flow/GameServerLogin.h"
#include "ui/framework/panel/PanelFactory.h"

// Our place in the queue of a full server. Closing it leaves the queue.
class UIStandByPopup : public UIBasePanel {
public:
    UIStandByPopup() : UIBasePanel({.form = Form::Dialog, .width = 520}) {}

    void AwakeInit() override {
        UIBasePanel::AwakeInit();
        numberText.SetRole(Role::Message);
        closeBtn.OnClick([this] {
            NetworkLogic::LeaveQueue();
            Close();
        });
        Listen(events::StandByCount, [this](const std::string& waiting) { SetWaitCount(waiting); });
    }
    void LateInit(std::string waiting) { SetWaitCount(waiting); }
    void SetWaitCount(std::string_view waiting) {
        numberText.Set(GameCoreGroupLowData::GetLocaleFormatByTid("CommonUI_1888", waiting));
    }

private:
    ui::Text mainText{this, "mainText", "CommonUI_1886"};
    ui::Text numberText{this, "numberText"};
    ui::Text noticText1{this, "noticText1", "CommonUI_1887"};
    ui::Text DecoText{this, "DecoText", "CommonUI_1889"};
    ui::Button closeBtn{this, "closeBtn", "CommonUI_1958"};
};
static PanelFactory<UIStandByPopup> factory;
