#pragma once
#include "platform/base/Ref.h"
#include "platform/ui/Screen.h"
#include "ui/panel/UIBasePanel.h"

// Under it hangs the whole user interface. Its frames lie above one another in this order.
class UIHierarchyRoot : public ui::View {
public:
    explicit UIHierarchyRoot(ui::Screen& screen);

    ui::Group UIUnitNameFrame{this, "UIUnitNameFrame"};
    ui::Group UIUnitTargetShareFrame{this, "UIUnitTargetShareFrame"};
    ui::Group UIUnitChatFrame{this, "UIUnitChatFrame"};
    ui::Group UIStructFrameHud{this, "UIStructFrameHud"};
    ui::Group UIStructFrameMain{this, "UIStructFrameMain"};
    ui::Group UILoadingFrame{this, "UILoadingFrame"};  // below the popups, which start-up shows over it
    ui::Group UIStructFramePopup{this, "UIStructFramePopup"};
    ui::Group UISystemPopupFrame{this, "UISystemPopupFrame"};
    ui::Group UIMessageFrame{this, "UIMessageFrame"};
    ui::Group UIIndicatorFrame{this, "UIIndicatorFrame"};

    void ConnectPanel(UIBasePanel& panel, const UIPathBase& record);
    // The topmost panel that shows: a popup, else a main one.
    UIBasePanel* GetLastEnablePanel() const;

private:
    void OnLaidOut() override;
};
