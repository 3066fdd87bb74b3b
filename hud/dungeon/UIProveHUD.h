/*
 * A HUD panel whose two headings get their text keys right here, while name, mission and hint wait
 * for LateInit to fill them.
 */
#pragma once
#include "ui/doors/DungeonClocks.h"
#include "ui/panel/UIBasePanel.h"

// What a tower's floor asks for.
class UIProveHUD : public UIBasePanel {
public:
    UIProveHUD() : UIBasePanel({.form = Form::Hud}) {}
    void AwakeInit() override;
    void LateInit();

    ui::Text txtDungeonName{this, "nameText"};
    ui::Text txtMissionTitle{this, "missionTitle", "TowerUI_021"}, txtMission{this, "missionText"};
    ui::Text txtHintTitle{this, "hintTitle", "CommonUI_1644"}, txtHint{this, "hintText"};
};
