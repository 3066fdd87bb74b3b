/*
 * Draws the map in the corner of the screen and keeps it centred on the player. Listeners set up
 * in AwakeInit feed it: a change of area goes through ShowArea, which first lets ShowStage swap
 * the map if the stage is another one, while added, removed and moving actors go straight to the
 * marks. OnFrame turns the arrow and slides the map beneath it. The remembered stage row ties
 * these together, since it decides whether the map is drawn anew and whether OnFrame works at all.
 */
#include "views/map/UIMinimapPanel.h"

#include "client/model/character/CharInfo.h"
#include "client/requests/Ports.h"
#include "gamedata/lookups/Locale.h"
#include "gamedata/lookups/Quest.h"
#include "gamedata/lookups/Stage.h"
#include "gamedata/rows/Quest_TutorialTable.h"
#include "gamedata/rows/Stage_AreaTable.h"
#include "gamedata/rows/Stage_InfoTable.h"
#include "platform/time/Clock.h"
#include "ui/doors/WorldMap.h"
#include "ui/kit/TutorialMark.h"
#include "ui/layout/LayoutFile.h"
#include "ui/panel/PanelFactory.h"
#include "ui/panel/Ports.h"
#include "ui/panel/UIMgr.h"
#include "ui/tutorial/TutorialMgr.h"

using namespace GameCoreGroupLowData;

static PanelFactory<UIMinimapPanel> factory;

static ui::LayoutFile layout{"UIMinimapPanel", R"(
    size       0x0
    top-right  12,78  frame~none
)"};
static ui::LayoutFile frameLayout{"UIMinimapPanel.frame", R"(
    size         188x170  hud.plate
    top          0,6      map~none 176x116
    top          0,48     playerArrow~none @32
    top          0,6      btn~dim.clear 176x116
    bottom-left  8,25     row 6  areaImage~none 8x14 areaNameText~hud.text 158x18
    bottom-left  22,7     areaAttrText~hud.text 158x18
)"};

// The tutorial of the world map begins at a land of its own.
static uint32_t AreaToShow() {
    // Gives 0 unless this group is running and holds a row with both this TID and this action
    // type. The world map then falls back to the player's own area if 0 finds it none.
    constexpr uint32_t kGroup = 11200, kStep = 11202, kShowsArea = 512;
    if (TutorialMgr::instance()->CurrentGroup() != kGroup) return 0;
    for (const Quest_TutorialTable* row : GetQuest_TutorialTable(kGroup))
        if (row->TID == kStep && row->ActionType == kShowsArea) return row->FunctionValue1.Get(0);
    return 0;
}

void UIMinimapPanel::AwakeInit() {
    isDefaultOpenPanel = isMutePrevButton = true;
    playerArrow.SetSprite("player");
    playerArrow.SetColor(ui::colour::kGlow);
    map.SetZoom(0.7f);
    btn.OnClick(ui::Sound::Map, [] { UIMgr::OpenPanel<UIWorldMapPanel>(AreaToShow()); });
    ui::MarkForTutorial(btn, {.button = "HudPanel_Btn_Minimap", .tag = "hudpanel_minimap"});
    Listen(events::StageAreaUpdateCheck, [this](uint32_t areaTid) { ShowArea(areaTid); });
    Listen(events::OnMinimapItemAddEvent, [this](uint64_t key) { marks.Update(key); });
    Listen(events::OnMinimapItemRemoveEvent, [this](uint64_t key) { marks.Update(key); });
    Listen(events::ActorMove, [this](const Record_MiniMapInfo& record) { marks.Move(record); });
}

// The records may be of another stage than when it showed last, or of another part of it.
void UIMinimapPanel::Refresh() {
    SetFirstSibling();
    // Forgetting the stage makes ShowStage take the next row as new. Without this, a panel shown
    // again on the same stage would keep its old marks.
    stage = nullptr;
    ShowArea(ports::GetMainPlayer().areaTid);
}

void UIMinimapPanel::ShowArea(uint32_t areaTid) {
    static constexpr ui::Color kTypes[] = {ui::colour::kInk4, ui::colour::kGood, ui::colour::kMana, ui::colour::kWarn,
                                           ui::colour::kBad};
    // Comes first because the name below falls back to the stage's own when the area has no row.
    ShowStage();
    const Stage_AreaTable* area = GetStageAreaInfo(areaTid);
    areaNameText.Set(GetLocaleByTid(area ? area->AreaName : stage ? stage->Name : std::string_view()));
    areaAttrText.Set(area ? GetLocaleByTid(area->AreaTypeName) : std::string_view());
    // A type outside the table takes the first colour: type 2 gives kMana, while type 5 or a
    // missing area gives kInk4.
    areaImage.SetColor(kTypes[area && area->AreaType < std::size(kTypes) ? area->AreaType : 0]);
    portals.Show(map, area ? area->PortalIconPoint : gamedata::List<uint32_t>());
}
void UIMinimapPanel::ShowStage() {
    const Stage_InfoTable* now = GetStageInfoByTid(NetData::GetCharInfoLastStageId());
    // Rows are compared by address, so walking between areas of one stage leaves map and marks
    // alone.
    if (now == stage) return;
    stage = now;
    if (!stage) return Close();
    map.Show(MapProjection::OfMinimap(*stage), stage->MiniMapResource);
    marks.Rebuild(true);
}

void UIMinimapPanel::OnFrame() {
    constexpr double kInterval = 0.05;
    // Looks at most 20 times a second, however fast the frames come.
    if (!stage || platform::Clock::Time() < nextLook) return;
    nextLook = platform::Clock::Time() + kInterval;
    const auto pose = MapArrow::PoseOfMainPlayer();
    playerArrow.SetActive(bool(pose));
    // Without a pose the arrow is hidden and the map stays where it was last.
    if (!pose) return;
    playerArrow.SetRotation(-pose->yaw);
    map.LookAt(map.Projection()(pose->place));
}
