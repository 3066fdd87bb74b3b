#pragma once
#include "hud/tips/Tips.h"
#include "ui/kit/RondoRect.h"
#include "ui/panel/UIBasePanel.h"

struct HudUseNoticeSlot : ui::View {
    using View::View;
    void Init(eContentsTipType tip);

    ui::Text text{this, "text"};
    ui::Button moveBtn{this, "moveBtn"}, deleteBtn{this, "deleteBtn"};
};

// What can be done right now, and the way to each. Whatever stood here when it closes counts as seen.
class HudUseNoticePanel : public UIBasePanel {
public:
    HudUseNoticePanel() : UIBasePanel({.form = Form::Window, .width = 560}) {}
    void AwakeInit() override;
    void Refresh() override;
    void OnPanelDisable() override;

    ui::Text panelTitleText{this, "panelTitleText", "Option_0007"};
    ui::Button closeBtn{this, "closeBtn"};
    RondoVerticalRect<HudUseNoticeSlot> scrollView{this, "scrollView"};
    ui::Text emptyText{this, "emptyText", "MailUI_005"};
    ui::Toggle viewToggle{this, "viewToggle", "CommonUI_1956"};
    ui::Button deleteBtn{this, "deleteBtn", "CommonUI_1957"};
};
