/*
 * Holds the parts of the small map and the little state it needs between frames: the stage that is
 * drawn and the time of the next look.
 */
#pragma once
#include "ui/panel/UIBasePanel.h"
#include "views/map/MapMarkers.h"
#include "views/map/MapView.h"

struct Stage_AreaTable;
struct Stage_InfoTable;

// The surroundings in a corner of the screen: the map moves under the player's arrow.
class UIMinimapPanel : public UIBasePanel {
public:
    UIMinimapPanel() : UIBasePanel({.form = Form::Hud}) {}
    void AwakeInit() override;
    void LateInit() { Refresh(); }

    ui::Group frame{this, "frame"};
    MapView map{frame, "map"};
    ui::Icon playerArrow{frame, "playerArrow"};
    ui::Button btn{frame, "btn"};
    ui::Picture areaImage{frame, "areaImage"};
    ui::Text areaNameText{frame, "areaNameText"}, areaAttrText{frame, "areaAttrText"};

private:
    void Refresh() override;
    void OnFrame() override;
    void ShowStage();
    void ShowArea(uint32_t areaTid);

    // Null until a stage is drawn, and OnFrame does nothing as long as it is.
    const Stage_InfoTable* stage = nullptr;
    MapPortals portals;
    // Bound to the map above, which must stay declared before it, as members are built in that
    // order.
    MapMarkers marks{map};
    double nextLook = 0;
};
