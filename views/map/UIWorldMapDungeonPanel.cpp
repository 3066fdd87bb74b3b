/*
 * Shows the map of one dungeon or tower floor with portals, party members and the player's arrow.
 * LateInit looks up the stage and draws all that stays fixed; the listeners from AwakeInit then
 * keep the members up to date and OnFrame moves the arrow. Members and arrow belong to the
 * player's present stage, so both are tied to that being the one on view.
 */
#include "views/map/UIWorldMapDungeonPanel.h"

#include "client/model/character/CharInfo.h"
#include "client/model/contents/ContentsMode.h"
#include "gamedata/lookups/Stage.h"
#include "gamedata/rows/Stage_AreaTable.h"
#include "gamedata/rows/Stage_InfoTable.h"
#include "rules/dungeons/Floors.h"
#include "rules/dungeons/TimeDungeon.h"
#include "ui/doors/WorldMap.h"
#include "ui/layout/LayoutFile.h"
#include "ui/panel/PanelFactory.h"
#include "ui/panel/UIMgr.h"
#include "views/map/MonsterInfoPopup.h"

using namespace GameCoreGroupLowData;

static PanelFactory<UIWorldMapDungeonPanel> factory;

static ui::LayoutFile layout{"UIWorldMapDungeonPanel", R"(
    fill         0,0    map~frame.full
    topleft      16,12  head~none
    topright     20,16  btnClose~close
    bottomright  20,20  monsterInfoButton~button.blue 200x46
)"};
static ui::LayoutFile headLayout{"UIWorldMapDungeonPanel.head", R"(
    size     560x44
    left     0,0   row 10  btnTopBack~button.sign:chevron-left @40  currentPlaceText~title.window 480x40
)"};

bool UIWorldMapDungeonPanel::IsDungeon(uint32_t stageTid) {
    const Stage_InfoTable* stage = GetStageInfoByTid(stageTid);
    // Either link is enough: a dungeon group or a tower. A stage without a row is no dungeon.
    return stage && (stage->UseDungeonGroup || stage->TowerInfoTID);
}

void UIWorldMapDungeonPanel::AwakeInit() {
    UIBasePanel::AwakeInit();
    isLateInitializingClose = true;
    // Leaves the world map as well, while btnClose leaves just this panel and uncovers the map
    // below.
    btnTopBack.OnClick(ui::Sound::Close, [this] {
        UIMgr::Close<UIWorldMapPanel>();
        Close();
    });
    btnClose.OnClick(ui::Sound::Close, [this] { Close(); });
    monsterInfoButton.OnClick(ui::Sound::Select, [this] {
        using enum projectvosk_enum::eContentsType;
        // Relies on LateInit having found a stage, as it closes the panel otherwise.
        const WorldMapDungeonInfo floor = DungeonFloors::Describe(*stage);
        const bool showsDrops = UILogic::CheckTimeDungeonPlaying() ||
                                NetData::gameModeType == eContentsType_GuildRaid ||
                                NetData::gameModeType == eContentsType_Base;
        if (auto popup = UIMgr::OpenPanel<UIPopUPWorldMapMonsterInfo>())
            popup->SetLandInfo(floor.dungeonName, floor.Monsters(), showsDrops);
    });
    map.SetDraggable(true);
    members.onlyMembers = true;
    Listen(events::OnMinimapItemAddEvent, [this](uint64_t key) { members.Update(key); });
    Listen(events::OnMinimapItemRemoveEvent, [this](uint64_t key) { members.Update(key); });
    Listen(events::ActorMove, [this](const Record_MiniMapInfo& record) { members.Move(record); });
}

void UIWorldMapDungeonPanel::LateInit(uint32_t stageTid) {
    stage = GetStageInfoByTid(stageTid);
    if (!stage) return Close();
    const WorldMapDungeonInfo floor = DungeonFloors::Describe(*stage);
    // Where both names are the same it is written once; "Crypt" and "2F" become "Crypt 2F".
    const bool hasFloor = floor.dungeonName != floor.currentFloor;
    currentPlaceText.Set(hasFloor ? floor.dungeonName + " " + floor.currentFloor : floor.dungeonName);
    map.Show(MapProjection::OfWorldMap(*stage), stage->WorldMapResource);
    // The table counts in millionths, so 500000 gives a zoom of 0.5. A value of 0 means none was
    // set and takes 0.68.
    map.SetZoom(stage->WorldMapMagnification ? float(stage->WorldMapMagnification) / 1e6f : 0.68f);
    // Starts at the origin of the map instead of where it was last dragged to.
    map.LookAt({});
    // On another stage than the player's the rebuild is told so, since the records tell of the
    // stage the player is on.
    members.Rebuild(stageTid == NetData::GetCharInfoLastStageId());
    portals.Show(map, floor.area ? floor.area->PortalIconPoint : gamedata::List<uint32_t>());
}

// Asked on each frame, because the player may change stage while the panel is open.
void UIWorldMapDungeonPanel::OnFrame() { arrow.Follow(map, stage && stage->TID == NetData::GetCharInfoLastStageId()); }
