/*
 * Declares the character window, which owns its pages as members and switches between them by
 * visibility. They exist as long as the panel does, so a page keeps its state while hidden.
 */
#pragma once
#include "features/character/GearPage.h"
#include "features/character/RunePage.h"
#include "features/character/StatPage.h"
#include "ui/doors/Character.h"
#include "ui/kit/UICommonPreset.h"
#include "ui/kit/UIDynamicTab.h"
#include "ui/panel/UIBasePanel.h"

// The character: what it wears, its runes and its stats.
class UICharacterInfoPanel : public UIBasePanel {
public:
    UICharacterInfoPanel() : UIBasePanel({.form = Form::Window, .width = 440, .dock = ui::Dock::Left}) {}
    void AwakeInit() override;
    // Runs after AwakeInit and expects its wiring to be there; it chooses the page to start on.
    void LateInit(CharInfoPanelShortCutType to);
    void Refresh() override;
    void Close(float delayTime = 0) override;
    void OnPanelDisable() override;

    // The values double as tab indexes, so a change of order must be made in LateInit's arrays
    // too.
    enum Page { Equipment, Rune, Stat };
    void ShowPage(Page to);

    ui::Text titleText{this, "title"};
    ui::Button closeBtn{this, "closeBtn"};
    UIDynamicTab mainTab{this, "mainTab"};
    ui::Button Btn_Change{this, "nameChangeBtn"}, classInfoBtn{this, "classInfoBtn", "CommonUI_1717"};
    UICommonPreset commonPreset{this, "commonPreset"};
    ui::Choice equipPages{this, "equipPages"};
    GearPage gear{this, "gearPage"};
    CreaturePage creatures{this, "creaturePage"};
    RunePage runes{this, "runePage"};
    StatPage stats{this, "statPage"};

private:
    Routine RefreshOnceTold();
    void ShowEquipPage(int to);
    Page page = Equipment;
    int equipPage = 0;  // 1: the creatures
};
