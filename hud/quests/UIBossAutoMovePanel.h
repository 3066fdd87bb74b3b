#pragma once
#include "ui/doors/Quest.h"
#include "ui/panel/UIBasePanel.h"

// While the main player walks somewhere by itself: how far it still is. It also ends the walk, and does what the walk
// was for.
class UIBossAutoMovePanel : public UIBasePanel {
public:
    UIBossAutoMovePanel() : UIBasePanel({.form = Form::Hud}) {}
    void AwakeInit() override;
    void LateInit(platform::Vector3 to);
    void Close(float delayTime = 0) override;

    ui::Text txtMessage{this, "txtMessage"}, txtDistance{this, "txtDistance"};

private:
    Routine Watch(platform::Vector3 to);
    void Arrive();
};
