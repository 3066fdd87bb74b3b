/*
 * Gathers the HUD's parts and its few plain widgets as members of one panel. A HudPart enters
 * itself in the panel's list as it is constructed, so the order of declaration is also the order
 * in which parts are wired, refreshed and stopped. The strings given to the members are the names
 * by which the layout in the source file places them, so the two must change together.
 */
#pragma once
#include "hud/battle/UIHUDPanel_ShareTarget.h"
#include "hud/battle/UIHudBattleFieldGroup.h"
#include "hud/character/UICharTendencySlot.h"
#include "hud/character/UIHUDCharacterInfo.h"
#include "hud/character/UIHUDLevelInfo.h"
#include "hud/character/UIHudWealth.h"
#include "hud/control/UIHUDMonsterAttackPanel.h"
#include "hud/control/UIHudCamera.h"
#include "hud/control/UIHudFight.h"
#include "hud/control/UIHudStick.h"
#include "hud/control/UISelectPlayerInfoPanel.h"
#include "hud/menu/UIHudIcons.h"
#include "hud/menu/UIHudMenu.h"
#include "hud/news/UIDropItemGenerater.h"
#include "hud/news/UIHudChat.h"
#include "hud/panel/FreeGround.h"
#include "hud/places/UIHudPlaces.h"
#include "hud/presets/UIHudPreset.h"
#include "hud/quests/UIHUDQuest.h"
#include "hud/quickslots/UIAutoPotionPanel.h"
#include "hud/quickslots/UIQuickSlotPanel.h"
#include "hud/states/HudSkillAlarmBase.h"
#include "hud/states/PotionAlarm.h"
#include "hud/states/UIHudCertification.h"
#include "hud/states/UIHudConditions.h"
#include "hud/states/UIHudNotice.h"
#include "hud/states/UIHudSleep.h"

// The HUD of the field and of dungeons. It opens at the first arrival in a stage and stays; each part does its own.
class UIHUDPanel : public HudPanel {
public:
    UIHudConditions conditions{this, "conditions"};  // lies under all others
    UIHUDCharacterInfo charInfo{this, "charInfo"};
    UIHUDLevelInfo levelInfo{this, "levelInfo"};
    UIHUDQuest quests{this, "quests"};
    // A plain button and no part, so the panel wires it itself, in AwakeInit, to open
    // tendencyInfoSlot.
    ui::Button tendencyInfoBtn{this, "tendencyInfoBtn"};
    UICharTendencySlot tendencyInfoSlot{this, "tendencyInfoSlot"};
    UIHudPreset preset{this, "preset"};
    UIHudPlaces places{this, "places"};
    UIHudCertification certification{this, "certification"};
    UIHudNotice notice{this, "notice"};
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
    UIDropMiniSlotGenerater goldMiniDrop{this, "goldMiniDrop", true}, expMiniDrop{this, "expMiniDrop", false};
    UIHudIcons icons{this, "icons"};
    UIHudMenu menu{this, "menu"};
    // Shown in edit mode only; AwakeInit decides that once.
    ui::Button cheatBtn{this, "cheatBtn", "=GM"};  // for testers

    // No part either: it gets no Refresh, and FindGround alone moves it from this panel.
    FreeGround ground{this, "ground"};

    // Keeps numbers above 3 too, for which currentHudType stays unchanged, so the two can
    // disagree. It is left alone when the stage has no row.
    uint32_t CheckStageInfoHudType = 0;  // as the stage's row says it

    void AwakeInit() override;
    void Refresh() override;
    // Sets the two layout fields from the stage's row without drawing; Refresh calls it before the
    // parts draw.
    void CheckStageIcons();

private:
    // Started by the StartTutorial event, and runs until the tutorial's current group is another.
    Routine FindGround();  // while somebody learns to walk
};
