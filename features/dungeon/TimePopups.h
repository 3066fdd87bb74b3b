/*
 * Declares the windows for dungeons with a time limit: the list of floors, the use of an item for
 * more time, the note on what such an item gives, and the view of the monsters. They are opened
 * with ids through LateInit, which looks up the rows, and the first two keep what Refresh later
 * draws from.
 */
#pragma once
#include "features/dungeon/Doors.h"
#include "rules/dungeons/Floors.h"
#include "ui/kit/InvenObject.h"
#include "ui/panel/UIBasePanel.h"
#include "views/map/UIPopUPDungeonInfo.h"

struct Stage_DungeonTable;

// A floor of a dungeon with a time limit, and what the way there costs.
struct UIDungeonEntrySlot : ui::View {
    void SetData(const WorldMapDungeonInfo& floor);

    ui::Text txtName{this, "txtName"}, txtPower{this, "txtPower"}, txtLock{this, "txtLock"}, txtCost{this, "txtCost"};
    ui::Button btnEntry{this, "btnEntry", "CommonUI_0297"};
};

class UIDungeonEntryPopUp : public UIBasePanel {
public:
    UIDungeonEntryPopUp() : UIBasePanel({.form = Form::Dialog, .width = 720}) {}
    void AwakeInit() override;
    void LateInit(uint32_t dungeonTid);
    void Refresh() override;

    ui::Text txtTitle{this, "title"};
    ui::Button btnClose{this, "btnClose"};
    RondoVerticalRect<UIDungeonEntrySlot> scrollList{this, "scrollList"};

private:
    // Filled by LateInit and read by index while the slots are drawn. The slots ask this member
    // and not a copy, so its size must not change without a refresh after it.
    std::vector<WorldMapDungeonInfo> floors;
};

// More time for a dungeon, from an item.
class UIDungeonChargePopUp : public UIBasePanel {
public:
    UIDungeonChargePopUp() : UIBasePanel({.form = Form::Dialog, .width = 520}) {}
    void AwakeInit() override;
    void LateInit(uint32_t dungeonTid);
    void Refresh() override;

    ui::Text txtTitle{this, "title", "CommonUI_1638"}, txtInfo{this, "txtMessage", "CommonUI_1639"};
    RondoRect<InvenObject> scrollCharge{this, "scrollCharge"};
    ui::Button cancelBtn{this, "cancelBtn", "CommonUI_0026"}, okBtn{this, "okBtn", "CommonUI_1638"};

private:
    void Charge();
    // Stays null if the TID is not found; Refresh then shows no items and turns the button off.
    const Stage_DungeonTable* dungeon = nullptr;
    // The TID of the item to use, or 0 for none. Refresh replaces it once the item is no longer
    // owned.
    uint32_t chosen = 0;
    // True from the sending of a request until its reply; okBtn is off for as long.
    bool isAsking = false;
};

// What an item is worth that gives time to a dungeon.
class UIDungeonTimeChargePopup : public UIBasePanel {
public:
    UIDungeonTimeChargePopup() : UIBasePanel({.form = Form::Dialog, .width = 520}) {}
    void AwakeInit() override;
    // The first id is a group and not a TID, unlike in the other windows here.
    void LateInit(uint32_t dungeonGroup, uint32_t seconds);

    ui::Text TitleText{this, "title"}, DungeonNameText{this, "nameText"}, ChargeTimeText{this, "messageText"};
    ui::Button MoveDungeonButton{this, "moveBtn", "CommonUI_1511"}, ConfirmButton{this, "okBtn", "CommonUI_0027"};
};

// The monsters of a dungeon, floor by floor.
class UIDungeonInfoPopUp : public UIPopUPDungeonInfo {
public:
    void LateInit(uint32_t dungeonTid, uint32_t floor);
};
