/*
 * Declares the clock of a battle between players, the HUD that holds it beside the levels, teams
 * and emoticons, and the banner for kills. The parts are members of their panel and live as long
 * as it does. The clock keeps no handle to its count, but runs and stops it through the panel by
 * name.
 */
#pragma once
#include "hud/battle/UIEmoticon.h"
#include "hud/battle/UIHudBattleTeams.h"
#include "hud/battle/UIInGameHudPanel.h"
#include "hud/character/UIHUDLevelInfo.h"
#include "platform/time/DateTime.h"

// What is left of the fight, and what comes next.
class UIHudBattleClock : public HudPart {
public:
    using HudPart::HudPart;
    void Wire() override;
    void Refresh(HUDType) override;
    void Stop() override { panel.StopRoutine("BattleClock"); }

    ui::Text timeNameText{this, "timeNameText"}, timeText{this, "timeText"};
    ui::Text noticeText{this, "noticeText", "CommonUI_0301"}, viewModeText{this, "viewModeText", "FieldOfHero_002"};

private:
    void Start();
    // A coroutine that outlives the call to Start. It takes the end by value because it moves it
    // after a sleep.
    Routine Count(platform::DateTime end);
    void ShowRound();
    // Starts at 1, goes up with each PlayerStartOrder and returns to 1 on Refresh.
    int round = 1;
};

// The HUD of a battle between players.
class UIBattleInGameHudPanel : public UIInGameHudPanel {
public:
    void AwakeInit() override;
    void Refresh() override;

    UIHUDLevelInfo levelInfo{this, "levelInfo"};
    UIHudBattleTeams teams{this, "teams"};
    UIHudBattleClock clock{this, "clock"};
    UIEmoticon emoticons{this, "emoticons"};

private:
    void ShowControls();
};

// Who has beaten how many.
class HudKillPanel : public UIBasePanel {
public:
    HudKillPanel() : UIBasePanel({.form = Form::Hud}) {}
    void AwakeInit() override;
    // Reads the killer during the call only and keeps no reference to it. Each call starts the
    // time until closing anew.
    void Init(const NetData::BattleCharacterInfoData& killer, uint32_t count);

    ui::Group banner{this, "banner"};
    ui::Picture portraitImg{banner, "portraitImg"};
    ui::Icon killImg{banner, "icon_skull"};
    ui::Text killUserNameText{banner, "killUserNameText"}, countText{banner, "countText"};
};
