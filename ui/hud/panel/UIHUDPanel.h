/*
 * Puts the HUD of the field and of dungeons together from its parts, which are members built with
 * this panel and a name. The parts draw and listen for themselves through the HudPart interface,
 * and FindHudPart finds them by type, so code such as the popup functions needs no knowledge of
 * this class. What remains here are a few plain widgets, the stage's own HUD value and the
 * overrides that run the panel as a whole.
 */
#pragma once
#include "ui/hud/battle/UIHUDPanel_ShareTarget.h"
#include "ui/hud/battle/UIHudBattleFieldGroup.h"
#include "ui/hud/character/UICharTendencySlot.h"
#include "ui/hud/character/UIHUDCharacterInfo.h"
#include "ui/hud/character/UIHUDLevelInfo.h"
#include "ui/hud/character/UIHudWealth.h"
#include "ui/hud/control/UIHUDMonsterAttackPanel.h"
#include "ui/hud/control/UIHudCamera.h"
#include "ui/hud/control/UIHudFight.h"
#include "ui/hud/control/UIHudStick.h"
#include "ui/hud/control/UISelectPlayerInfoPanel.h"
#include "ui/hud/menu/UIHudIcons.h"
#include "ui/hud/menu/UIHudMenu.h"
#include "ui/hud/news/UIDropItemGenerater.h"
#include "ui/hud/news/UIHudChat.h"
#include "ui/hud/places/UIHudPlaces.h"
#include "ui/hud/presets/UIHudPreset.h"
#include "ui/hud/quests/UIHUDQuest.h"
#include "ui/hud/quickslots/UIAutoPotionPanel.h"
#include "ui/hud/quickslots/UIQuickSlotPanel.h"
#include "ui/hud/states/HudSkillAlarmBase.h"
#include "ui/hud/states/PotionAlarm.h"
#include "ui/hud/states/UIHudCertification.h"
#include "ui/hud/states/UIHudConditions.h"
#include "ui/hud/states/UIHudSleep.h"

// The HUD of the field and of dungeons. It opens at the first arrival in a stage and stays; each part does its own.
class UIHUDPanel : public HudPanel {
public:
    // Members are built in the order of their declaration, so this one has to stay first.
    UIHudConditions conditions{this, "conditions"};  // lies under all others
    UIHUDCharacterInfo charInfo{this, "charInfo"};
    UIHUDLevelInfo levelInfo{this, "levelInfo"};
    UIHUDQuest quests{this, "quests"};
    ui::Button tendencyInfoBtn{this, "tendencyInfoBtn"};
    // CloseLeftPanels finds this part by its type and hides it together with the left windows.
    UICharTendencySlot tendencyInfoSlot{this, "tendencyInfoSlot"};
    UIHudPreset preset{this, "preset"};
    UIHudPlaces places{this, "places"};
    UIHudCertification certification{this, "certification"};
    HudSkillAlarmBase HudSkillAlarm{this, "HudSkillAlarm"};
    UIHudSleep sleep{this, "sleep"};
    UIHudWealth wealth{this, "wealth"};
    UIHudStick stick{this, "stick"};
    UIHudCamera camera{this, "camera"};
    UIHudFight fight{this, "fight"};
    UISelectPlayerInfoPanel selectPlayerInfoPanel{this, "selectPlayerInfoPanel"};
    UIHUDMonsterAttackPanel MonsterAttackPopup{this, "MonsterAttackPopup"};
    UIQuickSlotPanel quickSlotPanel{this, "quickSlotPanel"};
    UIAutoPotionPanel autoPotionPanel{this, "autoPotionPanel"};
    PotionAlarm potionAlarm{this, "potionAlarm"};
    UIHUDPanel_ShareTarget hudShareTarget{this, "hudShareTarget"};
    UIHudBattleFieldGroup battleFieldGroup{this, "battleFieldGroup"};
    UIHudChat chat{this, "chat"};
    UIDropItemGenerater itemDrop{this, "itemDrop"};
    // Two members of one type, told apart by the flag. FindHudPart stops at the first match of a
    // type, so it can't be used to choose between them.
    UIDropMiniSlotGenerater goldMiniDrop{this, "goldMiniDrop", true}, expMiniDrop{this, "expMiniDrop", false};
    // DisableHudPopup switches off the registerList of this part.
    UIHudIcons icons{this, "icons"};
    UIHudMenu menu{this, "menu"};
    ui::Button cheatBtn{this, "cheatBtn", "=GM"};  // for testers

    ui::Picture ground{this, "ground"};  // where tutorials tell to tap

    // A plain number kept beside currentHudType; the latter is what HudPart hands to Refresh when
    // a part redraws itself.
    uint32_t CheckStageInfoHudType = 0;  // as the stage's row says it

    // This and Refresh override the versions of HudPanel, which then run only if the overrides
    // call them.
    void AwakeInit() override;
    void Refresh() override;
    void CheckStageIcons();
};
