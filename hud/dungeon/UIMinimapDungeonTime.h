#pragma once
#include "ui/doors/DungeonClocks.h"
#include "ui/panel/UIBasePanel.h"

// Below the minimap: how long the player may still stay in a dungeon with a time limit, or a guild's raid goes on.
class UIMinimapDungeonTime : public UIBasePanel {
public:
    UIMinimapDungeonTime() : UIBasePanel({.form = Form::Hud}) {}
    void AwakeInit() override;
    void LateInit(uint32_t stage);

    ui::Text TitleLimitTimeText{this, "titleText", "CommonUI_0107"}, DungeonLimitTimeText{this, "timeText"};

private:
    void ShowTime();
    void FollowRaid(uint32_t stage);
};
