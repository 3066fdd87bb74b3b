#pragma once
#include "ui/doors/DungeonClocks.h"
#include "ui/panel/UIBasePanel.h"

// What is being played, and how long one still has for it.
class UIDungeonHUDTime : public UIBasePanel {
public:
    UIDungeonHUDTime() : UIBasePanel({.form = Form::Hud}) {}
    void AwakeInit() override;
    void LateInit();
    void OnPanelDisable() override;

    ui::Text DungeonInfoNameText{this, "nameText"}, DungeonLimitTimeText{this, "timeText"};

private:
    void ShowTime();
    uint32_t limitTime = 0;  // seconds, before it runs
    bool countsDown = false;
};
