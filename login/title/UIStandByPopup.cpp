/*
 * Shows how many are waiting and ties the popup's life to the place in the queue. The opener hands
 * the first count to LateInit, later ones arrive through the StandByCount event, and both end in
 * SetWaitCount. Closing through Close gives up the place.
 */
#include "gamedata/lookups/Locale.h"
#include "login/Doors.h"
#include "login/flow/GameServerLogin.h"
#include "ui/layout/LayoutFile.h"
#include "ui/panel/PanelFactory.h"

// The rows refer to widgets by the name strings given in the class below, so a widget must be
// renamed in both places.
static ui::LayoutFile layout{"UIStandByPopup", R"(
    size    520x290  frame.dialog
    top     0,0      -~header.dialog 520x64
    top     0,0      mainText~title.dialog 460x64
    top     0,86     DecoText~text.muted.centre 460x22
    top     0,110    numberText~text.card 460x36
    top     0,160    noticText1~text.muted.centre 460x22
    bottom  0,26     closeBtn 190x46
)"};

// Our place in the queue of a full server. Closing it leaves the queue.
class UIStandByPopup : public UIBasePanel {
public:
    UIStandByPopup() : UIBasePanel({.form = Form::Dialog, .width = 520}) {}

    void AwakeInit() override {
        UIBasePanel::AwakeInit();
        closeBtn.SetRole(Role::Secondary);
        closeBtn.OnClick([this] { Close(); });
        Listen(events::StandByCount, [this](const std::string& waiting) { SetWaitCount(waiting); });
    }
    void LateInit(std::string waiting) { SetWaitCount(waiting); }
    // Overridden so that leaving the queue belongs to closing itself and not just to the button:
    // whoever calls Close on this panel also gives up the place.
    void Close(float delayTime = 0) override {
        NetworkLogic::LeaveQueue();
        UIBasePanel::Close(delayTime);
    }
    // The count stays text all the way and is put into the localised format unparsed.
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
