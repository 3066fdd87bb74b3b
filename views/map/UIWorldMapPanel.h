#pragma once
#include <memory>
#include <optional>

#include "ui/doors/WorldMap.h"
#include "ui/panel/UIBasePanel.h"
#include "views/map/LandCard.h"
#include "views/map/MapMarkers.h"
#include "views/map/MapView.h"

// A part of the world in the list of them.
struct UIWorldMapTabButton : ui::View {
    ui::Icon lockIcon{this, "lockIcon"};
    ui::Text tabName{this, "tabName"};
    ui::Group selectFrame{this, "selectFrame"};
    ui::Button tabButton{this, "tabButton"};
};

// A land in the list of those that the map shows.
struct UIWorldMapLandSlot : ui::View {
    UIWorldMapLandSlot();
    ui::Icon placeIcon{this, "placeIcon"};
    ui::Text placeNameText{this, "placeNameText"};
    ui::Group selectFrame{this, "selectFrame"};
    ui::Button bookmarkBtn{this, "bookmarkBtn"};
    ui::Button slotButton{this, "slotButton"};
};

// A land on the map.
struct UIMapIconPlace : ui::View, MapMark {
    UIMapIconPlace();
    void Select(bool on);
    ui::Icon placeIcon{this, "placeIcon"};
    ui::Text txtPlaceName{this, "txtPlaceName"};
    ui::Button btnPlace{this, "btnPlace"};
};

// The world, one part of it at a time: its lands, where the player and the party are, and the ways to a land.
class UIWorldMapPanel : public UIBasePanel {
public:
    UIWorldMapPanel();
    void AwakeInit() override;
    void LateInit(uint32_t areaOrStage, uint32_t npcTid);

    void SelectMonster(uint32_t areaTid, bool isBoss);  // marks where it lives
    const LandSlotInfo* SelectedLand() const { return tab ? tab->Land(land) : nullptr; }

    ui::Picture backdrop{this, "backdrop"};
    MapView map{this, "map"};
    ui::Button closeBtn{this, "closeBtn"};

    ui::Group landPanel{this, "landPanel"};
    ui::Text titleText{landPanel, "titleText", "Option_0645"};
    RondoVerticalRect<UIWorldMapTabButton> mainScroll{landPanel, "mainScroll"};
    ui::Text mapName{landPanel, "mapName"};
    ui::Button bookmarkBtn{landPanel, "bookmarkBtn"};
    RondoVerticalRect<UIWorldMapLandSlot> subScroll{landPanel, "subScroll"};
    ui::Button worldmapButton{landPanel, "worldmapButton"};

    ui::Group controls{this, "controls"};
    ui::Button myPositionButton{controls, "myPositionButton"}, minusButton{controls, "minusButton"},
        plusButton{controls, "plusButton"};
    UIPopUPWorldMapMonster card{this, "card"};
    struct WorldRegionInfo : ui::View {
        using View::View;
        ui::Text txtWorldRegionName{this, "txtWorldRegionName"}, txtWorldRegionName1{this, "txtWorldRegionName1"};
        ui::Button btnWorldRegion{this, "btnWorldRegion"};
    };
    ui::Group worldMap{this, "worldMap"};
    ui::Many<WorldRegionInfo, WorldLands::kRegions> listWorldRegionInfo{worldMap, "listWorldRegionInfo"};

private:
    void Refresh() override;
    void OnPanelDisable() override;
    void OnFrame() override;

    // ---- which part and which land
    void ChooseTab(const MapTabButtonInfo& to);
    void ShowTab(const MapTabButtonInfo& to, uint32_t areaTid, bool showCard);
    void ChooseLand(const LandSlotInfo& to);
    void ToggleLand(uint32_t areaTid);
    void SelectLand(uint32_t areaTid, bool showCard = true);
    const MapTabButtonInfo* TabOf(uint32_t stageTid) const;
    void ToggleBookmark(uint32_t areaTid);
    void ShowOverview(bool on);
    void GoToOwnPlace();

    // ---- drawing
    void FillLists();
    void PlaceIcons();
    void SetZoomStep(int to);

    std::vector<MapTabButtonInfo> tabs;
    const MapTabButtonInfo* tab = nullptr;
    std::vector<const LandSlotInfo*> listed;
    uint32_t land = 0;
    bool showsCard = false, bookmarksOnly = false, overview = false;
    int zoomStep = 0, zoomSteps = 7;  // 0 shows the picture as large as it is
    float smallest = 1;               // the whole part fits

    std::vector<std::unique_ptr<UIMapIconPlace>> icons;
    MapArrow arrow;
    MapIcon monsterIcon;
    MapMarkers members{map};
};
