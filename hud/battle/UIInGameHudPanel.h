#pragma once
#include "hud/battle/UIHUDPanel_ShareTarget.h"
#include "hud/control/UIHudCamera.h"
#include "hud/control/UIHudFight.h"
#include "hud/control/UIHudStick.h"
#include "hud/quickslots/UIQuickSlotPanel.h"
#include "hud/states/HudSkillAlarmBase.h"
#include "hud/states/UIHudConditions.h"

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
