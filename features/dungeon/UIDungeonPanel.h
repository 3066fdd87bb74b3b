/*
 * Lays out a full-form window that holds its three contents as members at once: a horizontal list
 * of dungeon cards, the endless tower and the proving tower. One tab bar picks among them, and the
 * private state remembers which tab is up.
 */
#pragma once
#include "features/dungeon/DungeonCard.h"
#include "features/dungeon/tower/EndlessContent.h"
#include "features/dungeon/tower/Proving.h"
#include "ui/doors/Dungeon.h"
#include "ui/kit/UIDynamicTab.h"
#include "ui/panel/UIBasePanel.h"

// The dungeons and the two towers, a tab each.
class UIDungeonPanel : public UIBasePanel {
public:
    UIDungeonPanel() : UIBasePanel({.form = Form::Full}) {}
    void AwakeInit() override;
    void LateInit(eDungeonTab tab, uint32_t kind);
    void Refresh() override;
    void OnPanelEnable() override;
    void OnPanelDisable() override;

    ui::Text txtTitle{this, "title", "ContentsMenu_137"};
    ui::Text goldText{this, "goldText"};
    ui::Button btnClose{this, "btnClose"};
    UIDynamicTab contentMenuTab{this, "contentMenuTab"};
    RondoHorizontalRect<UIDungeonListSlot> scrollDungeon{this, "scrollDungeon"};
    ui::Text txtInfo{this, "txtInfo", "CommonUI_1655"};
    UIEndlessTowerContent endless{this, "endless"};
    UIProveTowerContent proving{this, "proving"};

private:
    void ShowContent(eDungeonTab content);

    eDungeonTab shown = eDungeonTab::Time;
    bool isLedOn = false;  // to an entry, so nothing else is suggested
    // Points at table rows without owning them, so the rows must outlive the panel.
    std::vector<const Stage_DungeonTable*> dungeons;
};
