#pragma once
#include "ui/hud/battle/UIHUDPanel_ShareTarget.h"
#include "ui/hud/control/UIHudCamera.h"
#include "ui/hud/control/UIHudFight.h"
#include "ui/hud/control/UIHudStick.h"
#include "ui/hud/quickslots/UIQuickSlotPanel.h"
#include "ui/hud/states/HudSkillAlarmBase.h"
#include "ui/hud/states/UIHudConditions.h"

// What the HUDs of contests between players have in common with the field's. The contest's own derives from it and
// places the parts in a LayoutFile of its name.
class UIInGameHudPanel : public HudPanel {
public:
    UIInGameHudPanel() { isContest = true; }

    UIHudConditions conditions{this, "conditions"};
    UIHudStick stick{this, "stick"};
    UIHudCamera camera{this, "camera"};
    UIHudFight fight{this, "fight"};
    UIQuickSlotPanel quickSlotPanel{this, "quickSlotPanel"};
    UIHUDPanel_ShareTarget hudShareTarget{this, "hudShareTarget"};
    HudSkillAlarmBase HudSkillAlarm{this, "HudSkillAlarm"};
};
