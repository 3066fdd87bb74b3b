#pragma once
#include "features/dungeon/Steps.h"
#include "ui/kit/InvenObject.h"
#include "ui/panel/UIBasePanel.h"

// A step that is worth going to now.
struct UICommonUseNoticeSlot : ui::View {
    UICommonUseNoticeSlot();
    void Init(const DungeonStep& of);

    ui::Text txtTopTitle{this, "txtTopTitle"}, txtPower{this, "txtPower"};
    ui::Text txtRewardTitle{this, "txtRewardTitle", "CommonUI_1897"};
    RondoRect<InvenObject> listItemIcons{this, "listItemIcons"};
    ui::Text txtInfo1{this, "txtInfo1"}, txtInfo2{this, "txtInfo2"};
    ui::Button btnClick{this, "btnClick", "CommonUI_0297"};
};

// What suits the player today, as he opens the dungeons. He can have it stay away until the next reset.
class UICommonUseNoticePanel : public UIBasePanel {
public:
    UICommonUseNoticePanel() : UIBasePanel({.form = Form::Dialog, .width = 1000}) {}
    void LateInit();
    void OnPanelDisable() override;

    static void TryOpenPanel();

    ui::Text panelTitleText{this, "title", "CommonUI_1515"};
    ui::Button closeBtn{this, "closeBtn"};
    RondoHorizontalRect<UICommonUseNoticeSlot> scrollRect{this, "scrollRect"};
    ui::Toggle todayIgnoreToggle{this, "todayIgnoreToggle", "CommonUI_2003"};
};
