/*
 * Declares the panel of a floor's map, opened with a stage's number, and the test that tells other
 * panels whether a stage has such a map.
 */
#pragma once
#include "ui/panel/UIBasePanel.h"
#include "views/map/MapMarkers.h"
#include "views/map/MapView.h"

struct Stage_InfoTable;

class UIWorldMapDungeonPanel;
// Must be seen wherever the panel is opened, which is why it stands here, ahead of the class.
template <>
struct OpenArgs<UIWorldMapDungeonPanel> : Takes<uint32_t> {};

// A floor of a dungeon or tower, over the world map.
class UIWorldMapDungeonPanel : public UIBasePanel {
public:
    UIWorldMapDungeonPanel() : UIBasePanel({.form = Form::Hud}) {}
    void AwakeInit() override;
    void LateInit(uint32_t stageTid);
    static bool IsDungeon(uint32_t stageTid);

    MapView map{this, "map"};
    ui::Group head{this, "head"};
    ui::Button btnTopBack{head, "btnTopBack"};
    ui::Text currentPlaceText{head, "currentPlaceText"};
    ui::Button btnClose{this, "btnClose"};
    ui::Button monsterInfoButton{this, "monsterInfoButton", "CommonUI_1620"};

private:
    void OnFrame() override;

    // Set by LateInit and null before; not owned.
    const Stage_InfoTable* stage = nullptr;
    MapPortals portals;
    MapArrow arrow;
    // Needs the map built first, so it stays below it.
    MapMarkers members{map};
};
