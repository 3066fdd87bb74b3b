/*
 * Fills the world map's card for one land and carries out its buttons. Show keeps the land and
 * sets the texts, then ShowLimits and ShowArrows derive the entrance conditions and the place
 * among the dungeon's parts. The buttons read that same land later, so Show must come before any
 * press. Moving to another part or setting out is reported through callbacks, and the owner
 * decides what follows.
 */
#include "views/map/LandCard.h"

#include <algorithm>

#include "client/model/character/CharInfo.h"
#include "client/model/contents/ContentsMode.h"
#include "gamedata/lookups/Locale.h"
#include "gamedata/lookups/Said.h"
#include "gamedata/lookups/Stage.h"
#include "gamedata/rows/Stage_AreaTable.h"
#include "gamedata/rows/Stage_InfoTable.h"
#include "gamedata/rows/Teleport_InfoTable.h"
#include "gamedata/rows/Teleport_PointTable.h"
#include "platform/text/Format.h"
#include "rules/dungeons/Lands.h"
#include "ui/actions/UITeleportHelper.h"
#include "ui/doors/WorldMap.h"
#include "ui/kit/TutorialMark.h"
#include "ui/layout/LayoutFile.h"
#include "ui/message/Messages.h"
#include "ui/panel/Ports.h"
#include "ui/panel/UIMgr.h"
#include "views/map/MonsterInfoPopup.h"

using GameCoreGroupLowData::GetLocaleByTid;
using GameCoreGroupLowData::GetLocaleFormatByTid;

static ui::LayoutFile layout{"UIPopUPWorldMapMonster", R"(
    size      340x330  card
    topleft   18,18    placeBgIconImg~emblem @56
    topleft   88,16    campText~text.hero 200x34
    topleft   88,50    row 8  placeIdentityText~badge placeLevel~text.value limitAreaLocaleText~text.value
    topright  14,18    bookMarkButton~button.sign:bookmark @34
    topleft   18,96    row 8  lvLimitLocaleText~text.caption 110x28 lvLimitValueText~text.value 190x28
    topleft   18,126   row 8  combatPowerLimitLocaleText~text.caption 110x28 combatPowerLimitValueText~text.value 190x28
    bottom    0,130    row 8  btnPrev~button.sign:chevron-left @38 InfoButton~button.blue 212x42 btnNext~button.sign:chevron-right @38
    bottom    0,72     autoMoveButton~button.blue 304x46
    bottom    0,18     immediMoveButton~button.gold 304x46
)"};

// The handlers are set once and look up the land when pressed, so Show needn't set them again for
// another land.
UIPopUPWorldMapMonster::UIPopUPWorldMapMonster(Node* parent, const char* name) : View(parent, name) {
    btnPrev.OnClick([this] { Step(-1); });
    btnNext.OnClick([this] { Step(1); });
    InfoButton.OnClick(ui::Sound::Select, [this] { ShowInhabitants(); });
    autoMoveButton.OnClick(ui::Sound::Press, [this] { Go(true); });
    immediMoveButton.OnClick(ui::Sound::Press, [this] { Go(false); });
    ui::MarkForTutorial(immediMoveButton,
                        {.button = "WorldMapPanel_Btn_Teleport", .tag = "worldmappanel_info_btn_teleport"});
}

// Only the address of the land is kept. The caller must keep the land alive and in place for as
// long as the card's buttons can be pressed.
void UIPopUPWorldMapMonster::Show(const LandSlotInfo& to, bool isBookmarked) {
    // Indexed by AreaType. Entry 0 only fills the gap, which is why the check below accepts 1 to 4
    // and never passes the null pointer on.
    static constexpr const char* kIdentities[] = {nullptr, "StageAreaType_001", "StageAreaType_002", "CommonUI_1936",
                                                  "StageAreaType_003"};
    land = &to;
    const Stage_AreaTable& area = *land->table;
    placeBgIconImg.SetSprite(std::string(area.IconPoint) + "_1");
    campText.Set(GetLocaleByTid(area.AreaName));
    if (area.AreaType >= 1 && area.AreaType < std::size(kIdentities))
        placeIdentityText.Set(GetLocaleByTid(kIdentities[area.AreaType]));
    bookMarkButton.SetSelected(isBookmarked);
    InfoButton.SetActive(!land->appearList.empty());
    InfoButton.Set(GetLocaleByTid(land->Kind() == AreaKind::Village   ? "NpcName_103013"
                                  : land->Kind() == AreaKind::Dungeon ? "CommonUI_1619"
                                                                      : "CommonUI_1620"));
    // The point is reached in two steps, and a missing row in either leaves it null, which hides
    // both ways of travel.
    const auto* teleport = GameCoreGroupLowData::GetTeleportInfoByTid(area.TeleportInfo);
    const auto* point = teleport ? GameCoreGroupLowData::GetTeleportPointByTid(teleport->TeleportPoint) : nullptr;
    // Walking is offered only inside the stage that the player was last in. The test for a StageID
    // other than 0 keeps two unset ids from counting as the same stage.
    autoMoveButton.SetActive(point && point->StageID && point->StageID == NetData::GetCharInfoLastStageId());
    immediMoveButton.SetActive(point);
    ShowLimits();
    ShowArrows();
}

// Turns a pair of lowest and highest level into a text. {1, 9999} and a list of fewer than two
// entries mean no limit, {1, 50} names only 50, {30, 9999} names only 30, and {30, 50} names both.
static std::string LevelText(const gamedata::List<uint32_t>& levels) {
    constexpr uint32_t kNoLimit = 9999;
    const uint32_t lowest = levels.Get(0), highest = levels.Get(1);
    if (levels.size() < 2 || (lowest == 1 && highest == kNoLimit)) return std::string(GetLocaleByTid("CommonUI_1618"));
    if (lowest == 1) return GetLocaleFormatByTid("CommonUI_0826", highest);
    if (highest == kNoLimit) return GetLocaleFormatByTid("CommonUI_0828", lowest);
    return GetLocaleFormatByTid("CommonUI_0827", lowest, highest);
}

void UIPopUPWorldMapMonster::ShowLimits() {
    // Bits of EntranceType, not a list of choices: 3 asks for both power and level, and 0 for
    // neither.
    enum Entrance { Power = 1, Level = 2 };
    const Stage_AreaTable& area = *land->table;
    const auto* stage = GameCoreGroupLowData::GetStageInfoByTid(area.StageTID);
    const uint32_t asks = stage ? stage->EntranceType : 0;
    limitAreaLocaleText.SetActive(asks);
    // The suggested level takes the place of the conditions, so the two are never shown together,
    // and a village shows no level.
    placeLevel.SetActive(!asks && land->Kind() != AreaKind::Village);
    placeLevel.Set(GetLocaleFormatByTid("CommonUI_0828", area.AppropriateLevel));
    for (ui::Node* node : {&lvLimitLocaleText, &lvLimitValueText}) node->SetActive(asks & Level);
    for (ui::Node* node : {&combatPowerLimitLocaleText, &combatPowerLimitValueText}) node->SetActive(asks & Power);
    // A set bit proves that the stage row exists, since asks is 0 without one. The two reads of
    // stage need no further check.
    if (asks & Level) lvLimitValueText.Set(LevelText(stage->EntranceLevel));
    if (asks & Power) combatPowerLimitValueText.Set(platform::ToText(stage->EntranceFightingPower, "N0"));
}

// Finds the land in its dungeon's list and sets the arrows by it. In a list of three, index 0
// disables the left arrow and index 2 the right one, as 2 + 1 is not below 3. A land outside the
// list gets -1 and no arrows.
void UIPopUPWorldMapMonster::ShowArrows() {
    const auto at = std::ranges::find(land->dungeonList, land->Tid());
    arrow = at == land->dungeonList.end() ? -1 : int(at - land->dungeonList.begin());
    for (ui::Button* button : {&btnPrev, &btnNext}) button->SetActive(arrow >= 0);
    btnPrev.SetInteractable(arrow > 0);
    btnNext.SetInteractable(arrow + 1 < int(land->dungeonList.size()));
}
// Has no range check of its own: ShowArrows disables the arrow that would lead out of the list.
// The card stays as it is until the owner answers with another Show.
void UIPopUPWorldMapMonster::Step(int by) {
    ui::PlaySound(ui::Sound::Press);
    stepped(land->dungeonList[size_t(arrow + by)]);
}

// A village has a panel of its own, which gets no data from here. Other lands fill the monster
// popup, provided that it could be opened.
void UIPopUPWorldMapMonster::ShowInhabitants() {
    if (land->Kind() == AreaKind::Village) {
        UIMgr::OpenPanel<UIPopUpWorldMapLand>();
    } else if (auto popup = UIMgr::OpenPanel<UIPopUPWorldMapMonsterInfo>()) {
        popup->SetLandInfo(GetLocaleByTid(land->table->AreaName),
                           UILogic::SetNormalLandSlotInfo(land->appearList, land->Kind() == AreaKind::Dungeon), true);
    }
}

// Dungeon mode refuses both ways before anything is asked of the teleport helper. hasLeft is
// called only when the helper reports that the player is on the way, so a failed attempt leaves
// the owner untold.
void UIPopUPWorldMapMonster::Go(bool onFoot) {
    if (NetData::isDungeonMode()) return UIMgr::Refuse(said::NotInDungeon);
    using enum eUITeleportMoveType;
    UITeleportHelper::OnUseTeleport(land->table->TeleportInfo, !onFoot, !onFoot, onFoot ? AutoMove : Teleport,
                                    {Life(), [this](bool isOnItsWay) {
                                         if (isOnItsWay) hasLeft();
                                     }});
}
