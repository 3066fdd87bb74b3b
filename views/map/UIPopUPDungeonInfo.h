/*
 * Declares a dialog that opens on a stage and a floor number and keeps the floors it found for as
 * long as its tabs need them.
 */
#pragma once
#include "rules/dungeons/Floors.h"
#include "ui/doors/WorldMap.h"
#include "views/map/MonsterInfoPopup.h"

// The monsters of a dungeon, floor by floor.
class UIPopUPDungeonInfo : public UIBasePanel {
public:
    UIPopUPDungeonInfo() : UIBasePanel({.form = Form::Dialog, .width = 720}) {}
    void AwakeInit() override;
    void LateInit(uint32_t stageTid, uint32_t floor);

    ui::Text placeNameText{this, "placeNameText"};
    ui::Button exitButton{this, "exitButton"};
    ui::Tabs floorTab{this, "floorTab"};
    MonsterList monsters{this, "monsters"};
    ui::Button locationButton{this, "locationButton", "CommonUI_1842"};

protected:
    void ShowFloors(uint32_t dungeonGroup, uint32_t floor);  // closes without any

private:
    // Filled anew by ShowFloors; the tabs' callback reads it later, so it can't be a local.
    std::vector<WorldMapDungeonInfo> floors;
};
