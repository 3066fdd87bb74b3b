/*
 * Declares an event page that puts a header, with its title and a button for the missions, beside
 * an embedded pass view, fills both for the event row it is given, and keeps a pass id.
 */
#pragma once
#include "features/events/EventContent.h"
#include "views/rewards/PassView.h"

// A pass whose points come from missions.
class UIMissionPassEventContentsNew : public UIEventContentBase {
public:
    UIMissionPassEventContentsNew(ui::Node* parent, const char* name);
    void Open(const Event_InfoTable& event) override;
    void Show(const Event_InfoTable& event) override;

    ui::Group head{this, "head"};
    ui::Text titleText{head, "titleText"};
    ui::Button BtnMissionInfo{head, "BtnMissionInfo", "CommonUI_0206"};
    PassView view{this, "view", "CommonUI_1152", "CommonUI_1150"};

private:
    uint32_t passTid = 0;
};
