/*
 * Lists the monsters of a dungeon with one tab for each floor. LateInit turns a stage into its
 * dungeon group, ShowFloors reads the floors of that group, and a chosen tab hands its floor's
 * monsters to the list.
 */
#include "views/map/UIPopUPDungeonInfo.h"

#include "gamedata/lookups/Stage.h"
#include "gamedata/rows/Stage_InfoTable.h"
#include "ui/panel/PanelFactory.h"
#include "ui/panel/UIMgr.h"
#include "views/map/UIWorldMapPanel.h"

static PanelFactory<UIPopUPDungeonInfo> factory;

void UIPopUPDungeonInfo::AwakeInit() {
    UIBasePanel::AwakeInit();
    DimmedType = eDimmedType::None;
    isLateInitializingClose = true;  // when there is nothing to show
    placeNameText.SetRole(Role::Title);
    monsters.stand = [this](ui::Dock to) { SetDock(to); };
    floorTab.SetSound(ui::Sound::Tab);
    exitButton.OnClick(ui::Sound::Close, [this] { Close(); });
    locationButton.OnClick(ui::Sound::Select, [this] {
        monsters.ShowOnMap();
        Close();
    });
}

void UIPopUPDungeonInfo::LateInit(uint32_t stageTid, uint32_t floor) {
    const Stage_InfoTable* stage = GameCoreGroupLowData::GetStageInfoByTid(stageTid);
    stage ? ShowFloors(stage->UseDungeonGroup, floor) : Close();
}
void UIPopUPDungeonInfo::ShowFloors(uint32_t dungeonGroup, uint32_t floor) {
    floors = DungeonFloors::OfGroup(dungeonGroup);
    // Must come before the title, which is taken from the first floor.
    if (floors.empty()) return Close();
    placeNameText.Set(floors.front().dungeonName);
    std::vector<std::string> names;
    for (const WorldMapDungeonInfo& one : floors) names.push_back(one.currentFloor);
    // The tab's number is used as an index into floors, so names and floors have to keep the same
    // order and length.
    floorTab.SetNames(names, [this](int chosen) { monsters.Show(floors[size_t(chosen)].Monsters(), true); });
    // Floors count from 0: with three of them, 2 opens the last and 3 falls back to the first.
    floorTab.Select(floor < floors.size() ? int(floor) : 0);
    locationButton.SetActive(UIMgr::isOpenPanel<UIWorldMapPanel>());
}
