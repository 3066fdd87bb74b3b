/*
 * Runs the world map: parts as tabs, the lands of the chosen part as a list and as icons, a card
 * for the chosen land and an overview of the regions. LateInit works out where to begin and may
 * open a dungeon or village panel on top. Clicks change the shared state (tab, land, overview,
 * bookmarksOnly, showsCard) through ChooseTab, ShowTab and SelectLand, and Refresh then redraws
 * lists, icons and card from it. Tab and land pointers lead into tabs, which is read once in
 * AwakeInit and must not be rearranged afterwards.
 */
#include "views/map/UIWorldMapPanel.h"

#include <algorithm>

#include "client/model/character/CharInfo.h"
#include "client/requests/Ports.h"
#include "client/settings/StoredSets.h"
#include "gamedata/lookups/Config.h"
#include "gamedata/lookups/Locale.h"
#include "gamedata/lookups/Quest.h"
#include "gamedata/lookups/Stage.h"
#include "gamedata/rows/ConfigTable.h"
#include "gamedata/rows/Quest_InfoTable.h"
#include "gamedata/rows/Stage_AreaTable.h"
#include "gamedata/rows/Stage_InfoTable.h"
#include "rules/dungeons/StageGate.h"
#include "ui/kit/TutorialMark.h"
#include "ui/layout/LayoutFile.h"
#include "ui/message/Messages.h"
#include "ui/panel/PanelFactory.h"
#include "ui/panel/Ports.h"
#include "ui/panel/UIMgr.h"
#include "ui/theme/Looks.h"
#include "views/map/MonsterInfoPopup.h"
#include "views/map/UIWorldMapDungeonPanel.h"

using namespace GameCoreGroupLowData;
using InGameHelper::WorldMapBookmarkSettingDataSet::IsBookmark;

static PanelFactory<UIWorldMapPanel> factory;

static ui::LayoutFile layout{"UIWorldMapPanel", R"(
    fill         0,0      backdrop~frame.full
    fill         0,0      map~none
    centre       150,20   worldMap~none
    left         16,0     landPanel
    topright     20,16    closeBtn~close
    bottomright  20,20    controls~none
    right        16,20    card
)"};
static ui::LayoutFile landLayout{"UIWorldMapPanel.landPanel", R"(
    size      316x688  frame.window
    topleft   24,16    titleText~title.window 270x40
    topleft   16,68    mainScroll 284x116
    topleft   20,196   mapName~heading 232x34
    topright  16,196   bookmarkBtn~button.sign @34
    topleft   16,240   subScroll 284x368
    bottom    0,20     worldmapButton~button.blue 284x42
)"};
static ui::LayoutFile controlsLayout{"UIWorldMapPanel.controls", R"(
    size     156x48
    left     0,0   row 6  myPositionButton~hud.round:map minusButton~hud.round:minus plusButton~hud.round:plus @48
)"};
// Four cards above and three below. The upper row takes 4 x 176 + 3 x 14 = 746 of the 760.
static ui::LayoutFile regionsLayout{"UIWorldMapPanel.worldMap", R"(
    size     760x420
    top      0,0    row 14  listWorldRegionInfo:0-3 @176
    bottom   0,0    row 14  listWorldRegionInfo:4-6 @176
)"};
static ui::LayoutFile regionLayout{"UIWorldMapPanel::WorldRegionInfo", R"(
    size     176x190  card
    top      0,60     txtWorldRegionName~text.card 160x34
    top      0,100    txtWorldRegionName1~text.muted.centre 160x24
    centre   0,0      btnWorldRegion~dim.clear 176x190
)"};

namespace {

constexpr double kGlide = 0.5;
// The land panel ends at 16 + 316 = 332, so a change of its width in the layout has to be followed
// here.
constexpr float kList = 340, kCard = 356;  // how much of the map they cover
constexpr ui::TutorialMark kLandMark{.button = "WorldMapPanel_Btn_LandSlot", .tag = "worldmappanel_map"};

// From the picture as large as it is to the whole of it.
int ZoomSteps() {
    const ConfigTable* row = GetConfigByConfigKey("WorldMapFieldSizeControl");
    // The steps are the middle one of exactly three values. Anything else, or a count below 1,
    // gives 7, so SetZoomStep never divides by zero.
    const int steps = row && row->ConfigValue_2.size() == 3 ? int(row->ConfigValue_2[1]) : 0;
    return steps > 0 ? steps : 7;
}

// A cellar below a field: the field's map shows where one enters it.
bool IsEnteredFromField(const Stage_AreaTable& area) {
    const Stage_AreaTable* entrance = GetStageAreaInfo(area.WorldMapPointLinkage);
    // Both ends are tested: the area must be a dungeon and the area it links to a field.
    return AreaKind(area.AreaKind) == AreaKind::Dungeon && entrance && AreaKind(entrance->AreaKind) == AreaKind::Field;
}

// Then it has a map of its own.
bool IsBelowGround(const Stage_AreaTable* area, uint32_t stageTid) {
    // The area alone can settle it; a missing area still leaves the stage to be asked.
    return (area && AreaKind(area->AreaKind) == AreaKind::Dungeon) || UIWorldMapDungeonPanel::IsDungeon(stageTid);
}

const Stage_AreaTable* OwnArea() { return GetStageAreaInfo(ports::GetMainPlayer().areaTid); }
void ShowError(std::string_view text) { UIMgr::ShowToastMessage(eToastType::Type_Error, text); }

// Why a part or a land can't be chosen; empty when it can. Where the player is, it always can.
std::string RefusalOf(const Stage_InfoTable& stage) {
    if (stage.TID == NetData::GetCharInfoLastStageId()) return {};
    return RefusalOfLand(stage.EntranceType, stage.EntranceFightingPower, stage.EntranceLevel).Text();
}
std::string LockOf(const MapTabButtonInfo& tab) {
    const uint32_t quest = tab.stage->OpenQuestLinkage;
    // The quest is looked at first, and its message names the quest that is still to be done. If
    // that quest has no row a general message is given, so the part still counts as locked.
    if (!quest || !ports::BarsItsStage(quest)) return RefusalOf(*tab.stage);
    const Quest_InfoTable* row = GetQuestInfo(quest);
    return row ? GetLocaleFormatByTid("CommonUI_1397", GetLocaleByTid(row->Title))
               : std::string(GetLocaleByTid("CommonSMG_0068"));
}

}  // namespace

UIWorldMapLandSlot::UIWorldMapLandSlot() { ui::MarkForTutorial(slotButton, {.button = kLandMark.button}); }

UIMapIconPlace::UIMapIconPlace() {
    constexpr float kWidth = 140, kIcon = 40;
    SetSizeDelta({kWidth, kIcon + 20});
    placeIcon.SetLook(ui::look::kMedal);
    // The icon is centred over its name: (140 - 40) / 2 leaves 50 on either side.
    placeIcon.Place({(kWidth - kIcon) / 2, 0, kIcon, kIcon});
    txtPlaceName.SetLook(ui::look::kHudText);
    txtPlaceName.SetAlign(ui::Along::Centre);
    txtPlaceName.Place({0, kIcon, kWidth, 20});
    btnPlace.SetLook(ui::look::kClearDim);
    ui::MarkForTutorial(btnPlace, {.button = kLandMark.button});
}

void UIMapIconPlace::Select(bool on) {
    ui::ForgetTutorialMarks(btnPlace);  // they lead to the chosen one
    // Refresh calls this for each icon after every change, so the tag moves along with the choice.
    if (on) ui::MarkForTutorial(btnPlace, {.tag = kLandMark.tag});
    placeIcon.SetLook(on ? ui::look::kEmblem : ui::look::kMedal);
    txtPlaceName.SetColor(on ? ui::colour::kGlow : ui::colour::kText);
}

UIWorldMapPanel::UIWorldMapPanel() : UIBasePanel({.form = Form::Hud}) {}

void UIWorldMapPanel::AwakeInit() {
    UIBasePanel::AwakeInit();
    isLateInitializingClose = true;
    tabs = WorldLands::ReadAll();
    // Read before anything is shown, since ShowTab zooms to this very step.
    zoomSteps = ZoomSteps();
    worldmapButton.SetKey("Option_0645");
    worldmapButton.OnClick(ui::Sound::Select, [this] { ShowOverview(true); });
    bookmarkBtn.OnClick(ui::Sound::Select, [this] {
        bookmarksOnly = !bookmarksOnly;
        overview = false;
        Refresh();
    });
    myPositionButton.OnClick(ui::Sound::Select, [this] { GoToOwnPlace(); });
    // Steps count away from full size, so the plus button goes down and the minus button up.
    plusButton.OnClick(ui::Sound::Down, [this] { SetZoomStep(zoomStep - 1); });
    minusButton.OnClick(ui::Sound::Up, [this] { SetZoomStep(zoomStep + 1); });
    card.bookMarkButton.OnClick(ui::Sound::Select, [this] { ToggleBookmark(land); });
    card.stepped = [this](uint32_t areaTid) { SelectLand(areaTid); };
    card.hasLeft = [this] { Close(); };

    map.SetDraggable(true);
    members.onlyMembers = true;
    Listen(events::OnMinimapItemAddEvent, [this](uint64_t key) { members.Update(key); });
    Listen(events::OnMinimapItemRemoveEvent, [this](uint64_t key) { members.Update(key); });
    Listen(events::ActorMove, [this](const Record_MiniMapInfo& record) { members.Move(record); });
    for (int region = 0; region < WorldLands::kRegions; ++region) {
        const Stage_InfoTable* stage = WorldLands::GetStageInfoByWorldMapRegionIdx(region);
        listWorldRegionInfo[region].btnWorldRegion.OnClick(ui::Sound::Select, [this, stage] {
            // Looked up at the click. A region without a stage, or whose stage isn't on the world
            // map's list, is refused.
            const MapTabButtonInfo* part = stage && stage->WorldMapList ? TabOf(stage->TID) : nullptr;
            part ? ChooseTab(*part) : UIMgr::Refuse("CommonSMG_0085");
        });
    }
}

void UIWorldMapPanel::LateInit(uint32_t areaOrStage, uint32_t npcTid) {
    // As large as it is at the first step, and as a whole at the last.
    smallest = std::min(1.f, (UIMgr::UICanvasWidth - 400) / 4096);
    overview = bookmarksOnly = false;
    const Stage_AreaTable* area = GetStageAreaInfo(areaOrStage);
    uint32_t resident = 0;
    if (npcTid) {
        // With a resident given, the first number is taken as a stage, and the land is searched
        // for in the part that holds it.
        const MapTabButtonInfo* part = TabOf(areaOrStage);
        const auto home = [&](const LandSlotInfo& one) { return one.appearList.Contains(npcTid); };
        const auto found = part ? std::ranges::find_if(part->lands, home) : std::vector<LandSlotInfo>::const_iterator();
        // The part is tested first, as without one there is no list whose end could be compared.
        const bool isKnown = part && found != part->lands.end();
        area = isKnown ? found->table : nullptr;
        // The residents' panel is for villages; a resident found elsewhere just has the land
        // selected.
        resident = isKnown && found->Kind() == AreaKind::Village ? npcTid : 0;
    }
    // Settled before the player's own area steps in below. A cellar that was asked for is shown by
    // its entrance in the field, while a player standing in one gets the cellar's own map.
    const bool isEntrance = area && !npcTid && IsEnteredFromField(*area);
    if (!area) area = OwnArea();
    const uint32_t stage = area ? area->StageTID : NetData::GetCharInfoLastStageId();
    if (const MapTabButtonInfo* part = TabOf(stage)) ShowTab(*part, area ? area->TID : 0, true);
    if (!isEntrance && IsBelowGround(area, stage)) UIMgr::OpenPanel<UIWorldMapDungeonPanel>(stage);
    // Has to follow ShowTab, because that panel reads the selected land from this one as it opens.
    if (resident) UIMgr::OpenPanel<UIPopUpWorldMapLand>(resident);
}

// ---- which part and which land

const MapTabButtonInfo* UIWorldMapPanel::TabOf(uint32_t stageTid) const {
    const auto holds = [](uint32_t stage) {
        return [stage](const MapTabButtonInfo& one) {
            // A part holds a stage if it is the part's own or that of one of its lands.
            return one.stage->TID == stage || std::ranges::any_of(one.lands, [&](const LandSlotInfo& land) {
                       return land.table->StageTID == stage;
                   });
        };
    };
    auto found = std::ranges::find_if(tabs, holds(stageTid));
    // A dungeon is found by the land where it begins.
    const auto areas = GetStageAreaInfoByStageTid(stageTid);
    // Second try: the first area of the stage links to its entrance, and the part holding the
    // entrance's stage is taken.
    if (found == tabs.end() && !areas.empty())
        if (const auto* entrance = GetStageAreaInfo(areas.First()->WorldMapPointLinkage))
            found = std::ranges::find_if(tabs, holds(entrance->StageTID));
    // Falls back to the first part, so null comes back just when there are no parts at all.
    if (found == tabs.end()) found = tabs.begin();
    return found == tabs.end() ? nullptr : &*found;
}

void UIWorldMapPanel::ChooseTab(const MapTabButtonInfo& to) {
    if (const std::string lock = LockOf(to); !lock.empty()) return ShowError(lock);
    // Clicking the present part merely leaves the overview; its land and zoom stay as they were.
    if (&to == tab) {
        overview = false;
        return Refresh();
    }
    const Stage_AreaTable* own = OwnArea();
    ShowTab(to, own ? own->TID : 0, false);
}
void UIWorldMapPanel::ShowTab(const MapTabButtonInfo& to, uint32_t areaTid, bool showCard) {
    tab = &to;
    overview = false;
    map.Show(MapProjection::OfWorldMap(*tab->stage), tab->stage->WorldMapResource);
    const bool isOwn = tab->stage->TID == NetData::GetCharInfoLastStageId();
    // Members are known for the player's own stage, so the rebuild is told whether this is it.
    members.Rebuild(isOwn);
    monsterIcon.SetActive(false);
    // The icons must match the new part before SelectLand, whose Refresh pairs them with its lands
    // by index.
    PlaceIcons();
    SetZoomStep(zoomSteps);
    land = 0;
    // A land that isn't in this part is replaced by the first one, so a foreign part opens on
    // something. In the player's own part nothing is chosen instead, and the map glides to the
    // player below.
    if (!tab->Land(areaTid) && !isOwn && !tab->lands.empty()) areaTid = tab->lands.front().Tid();
    SelectLand(areaTid, showCard);
    if (!land && isOwn) map.LookAt(map.Projection()(ports::GetMainPlayer().position), kGlide);
}

void UIWorldMapPanel::ChooseLand(const LandSlotInfo& to) {
    const Stage_InfoTable* stage = GetStageInfoByTid(to.table->StageTID);
    // A stage without a row has nothing to refuse with, so the land is let through.
    if (const std::string refusal = stage ? RefusalOf(*stage) : ""; !refusal.empty()) return ShowError(refusal);
    ToggleLand(to.Tid());
}
// A tutorial has chosen its land before the player is asked to.
void UIWorldMapPanel::ToggleLand(uint32_t areaTid) {
    // Choosing the same land twice drops it: with 7 chosen, another 7 passes 0 on, which no longer
    // selects it. During a tutorial it stays chosen.
    SelectLand(areaTid == land && !ports::IsTutorialActive() ? 0 : areaTid);
}
// Needs a tab. A number that isn't one of its lands clears the choice and hides the card.
void UIWorldMapPanel::SelectLand(uint32_t areaTid, bool showCard) {
    const LandSlotInfo* chosen = tab->Land(areaTid);
    land = chosen ? areaTid : 0;
    showsCard = chosen && showCard;
    // Told before LookAt, so that the glide is aimed with the card's present share of the map in
    // mind.
    map.SetCovered(kList, showsCard ? kCard : 0);
    if (chosen) map.LookAt(map.Projection()(chosen->place), kGlide);
    // FillLists rebuilds listed in here, so the row can be searched for only afterwards.
    Refresh();
    const auto at = std::ranges::find(listed, chosen);  // not there when it isn't marked and only those are listed
    const int row = int(at - listed.begin());
    // The list moves just when the row is out of sight. With rows 2 to 7 visible the end is 8: row
    // 7 stays put, row 8 scrolls.
    if (at != listed.end() && (row < subScroll.FirstVisible() || row >= subScroll.EndVisible()))
        subScroll.ScrollTo(row);
}

void UIWorldMapPanel::ToggleBookmark(uint32_t areaTid) {
    InGameHelper::WorldMapBookmarkSettingDataSet::SetBookmark(areaTid);
    // Redraws the stars, and with only bookmarks listed it also drops or adds the row.
    Refresh();
}
void UIWorldMapPanel::ShowOverview(bool on) {
    overview = on;
    bookmarksOnly = false;
    // The land itself stays chosen; just its card goes away.
    showsCard = false;
    Refresh();
}
void UIWorldMapPanel::GoToOwnPlace() {
    const uint32_t stage = NetData::GetCharInfoLastStageId();
    // Below ground the player isn't on this map, so the floor's own is opened and this one is left
    // as it is.
    if (IsBelowGround(OwnArea(), stage)) return (void)UIMgr::OpenPanel<UIWorldMapDungeonPanel>(stage);
    const MapTabButtonInfo* own = TabOf(stage);
    // Passes no land on purpose. If the part is already on view it isn't shown again, which keeps
    // the zoom and the chosen land.
    if (own && (overview || own != tab)) ShowTab(*own, 0, false);
    map.LookAt(map.Projection()(ports::GetMainPlayer().position), kGlide);
}

void UIWorldMapPanel::SelectMonster(uint32_t areaTid, bool isBoss) {
    const LandSlotInfo* home = tab ? tab->Land(areaTid) : nullptr;
    monsterIcon.SetActive(home);
    // A land outside the present part only hides the mark; the part isn't switched for it.
    if (!home) return;
    monsterIcon.SetSprite(isBoss ? "boss" : "monster");
    monsterIcon.SetSizeDelta({44, 44});
    // Put goes before LookAt, which reads the icon's point.
    map.Put(monsterIcon, home->place);
    map.LookAt(monsterIcon.point, kGlide);
}

// ---- drawing

void UIWorldMapPanel::Refresh() {
    // Nothing can be drawn before ShowTab has set a part, and FillLists follows the pointer
    // without a test.
    if (!tab) return;
    map.SetActive(!overview);
    minusButton.SetActive(!overview);
    plusButton.SetActive(!overview);
    worldMap.SetActive(overview);
    FillLists();
    // Icon i belongs to land i, an order that PlaceIcons sets up for each part.
    for (size_t i = 0; i < icons.size(); ++i) icons[i]->Select(tab->lands[i].Tid() == land);
    const LandSlotInfo* shown = showsCard ? SelectedLand() : nullptr;
    card.SetActive(shown);
    if (shown) card.Show(*shown, IsBookmark(land));
    // The regions are hidden outside the overview, so the work, with a lock test for each, is
    // skipped then.
    for (int region = 0; overview && region < WorldLands::kRegions; ++region) {
        const Stage_InfoTable* stage = WorldLands::GetStageInfoByWorldMapRegionIdx(region);
        const auto part = std::ranges::find(tabs, stage, &MapTabButtonInfo::stage);
        // The stage is tested before it is followed. A region that has no part counts as closed,
        // just like a locked one.
        const bool isOpen = stage && part != tabs.end() && LockOf(*part).empty();
        auto& info = listWorldRegionInfo[region];
        // The text "0" in the table stands for no title, and the line is hidden.
        info.txtWorldRegionName.SetActive(isOpen && stage->WorldMapBaseTitleAreaName != "0");
        if (isOpen) info.txtWorldRegionName.Set(GetLocaleByTid(stage->WorldMapBaseTitleAreaName));
        // Three outcomes for the second line: the sub-name if there is one, empty for an open
        // region without it, and a fixed text for a closed one.
        const bool hasSub = isOpen && stage->WorldMapBaseSubAreaName != "0" && !stage->WorldMapBaseSubAreaName.empty();
        info.txtWorldRegionName1.Set(hasSub   ? GetLocaleByTid(stage->WorldMapBaseSubAreaName)
                                     : isOpen ? std::string_view()
                                              : GetLocaleByTid("WorldMap_9999"));
    }
}

// Both lists are built from the present state, so it has to be set before this is called.
void UIWorldMapPanel::FillLists() {
    mainScroll.SetScrollItems(
        int(tabs.size()),
        [this](int index, UIWorldMapTabButton& row) {
            const MapTabButtonInfo& part = tabs[size_t(index)];
            row.tabName.Set(GetLocaleByTid(part.stage->Name));
            row.lockIcon.SetActive(!LockOf(part).empty());
            // No part is marked during the overview, though tab still remembers the last one.
            row.selectFrame.SetActive(&part == tab && !overview);
            row.tabButton.OnClick(ui::Sound::Tab, [this, index] { ChooseTab(tabs[size_t(index)]); });
        },
        false);
    // Holds pointers to the lands that pass the filter; a row's index is an index into it, not
    // into the part's lands.
    listed.clear();
    for (const LandSlotInfo& one : tab->lands)
        if (!bookmarksOnly || IsBookmark(one.Tid())) listed.push_back(&one);
    bookmarkBtn.SetSelected(bookmarksOnly);
    mapName.Set(GetLocaleByTid(bookmarksOnly ? "CommonUI_1477" : tab->stage->Name));
    subScroll.SetScrollItems(
        overview ? 0 : int(listed.size()),
        [this](int index, UIWorldMapLandSlot& row) {
            const LandSlotInfo& one = *listed[size_t(index)];
            row.placeIcon.SetSprite(one.table->IconPoint);
            row.placeNameText.Set(GetLocaleByTid(one.table->AreaName));
            row.selectFrame.SetActive(one.Tid() == land);
            row.bookmarkBtn.SetSelected(IsBookmark(one.Tid()));
            // Keeps the land's number instead of the row's index, which may mean another land once
            // the filter changes.
            row.bookmarkBtn.OnClick(ui::Sound::Select, [this, tid = one.Tid()] { ToggleBookmark(tid); });
            // The reference outlives the row, since it leads into tabs and not into listed.
            row.slotButton.OnClick(ui::Sound::Tab, [this, &one] { ChooseLand(one); });
        },
        false);
}

void UIWorldMapPanel::PlaceIcons() {
    // A shorter part drops the surplus icons, a longer one adds empty places that are filled
    // below; the others are reused with new names and clicks.
    icons.resize(tab->lands.size());
    for (size_t i = 0; i < icons.size(); ++i) {
        const LandSlotInfo& one = tab->lands[i];
        if (!icons[i]) icons[i] = std::make_unique<UIMapIconPlace>();
        UIMapIconPlace& icon = *icons[i];
        icon.txtPlaceName.Set(GetLocaleByTid(one.table->AreaName));
        icon.placeIcon.SetSprite(one.table->IconPoint);
        icon.btnPlace.OnClick(ui::Sound::Select, [this, tid = one.Tid()] { ToggleLand(tid); });
        // A disabled land is hidden but keeps its icon, or the icons after it would no longer
        // match their lands.
        icon.SetActive(!one.table->WorldMapDisable);
        map.Put(icon, one.place);
    }
}

void UIWorldMapPanel::SetZoomStep(int to) {
    // Steps past either end are held there, so the buttons may ask for one more or one less
    // without a test.
    zoomStep = std::clamp(to, 0, zoomSteps);
    // Step 0 gives 1 and the last gives smallest. With 0.37 and 7 steps, step 3 gives 1 - 0.63 x 3
    // / 7 = 0.73.
    map.SetZoom(1 - (1 - smallest) * float(zoomStep) / float(zoomSteps));
    plusButton.SetInteractable(zoomStep > 0);
    minusButton.SetInteractable(zoomStep < zoomSteps);
}

// The arrow is followed only when the part's own stage is the player's; before a part is shown the
// answer is false.
void UIWorldMapPanel::OnFrame() { arrow.Follow(map, tab && tab->stage->TID == NetData::GetCharInfoLastStageId()); }

void UIWorldMapPanel::OnPanelDisable() {
    UIBasePanel::OnPanelDisable();
    monsterIcon.SetActive(false);
    // These three lean on this map or lie over it, so they go when it does.
    UIMgr::Close<UIPopUpWorldMapLand>();
    UIMgr::Close<UIPopUPWorldMapMonsterInfo>();
    UIMgr::Close<UIWorldMapDungeonPanel>();
}
