/*
 * Shows name, mission and hint of the tower floor that belongs to the current stage. AwakeInit
 * sets up the texts once; LateInit goes from the stage's row by its TowerInfoTID to the floor's
 * row and fills them from both.
 */
#include "hud/dungeon/UIProveHUD.h"

#include "client/model/contents/ContentsMode.h"
#include "gamedata/Types.h"
#include "gamedata/lookups/Dungeon.h"
#include "gamedata/lookups/Locale.h"
#include "gamedata/lookups/Stage.h"
#include "gamedata/rows/Stage_InfiniteTowerTable.h"
#include "gamedata/rows/Stage_InfoTable.h"
#include "ui/layout/LayoutFile.h"
#include "ui/panel/PanelFactory.h"

using namespace GameCoreGroupLowData;

static PanelFactory<UIProveHUD> factory;

static const ui::LayoutFile layout{"UIProveHUD", R"(
    size       0x0
    top-right  12,124  nameText~hud.text 204x26
    top-right  12,152  missionTitle~hud.line 204x20
    top-right  12,172  missionText~hud.text 204x50
    top-right  12,224  hintTitle~hud.line 204x20
    top-right  12,244  hintText~hud.text 204x50
)"};

void UIProveHUD::AwakeInit() {
    UIBasePanel::AwakeInit();
    isMutePrevButton = isLateInitializingClose = true;
    for (ui::Text* text : {&txtDungeonName, &txtMissionTitle, &txtMission, &txtHintTitle, &txtHint}) {
        text->SetAlign(ui::Along::Right, ui::Down::Top);
        text->SetWrap(true);
    }
}

void UIProveHUD::LateInit() {
    SetFirstSibling();
    const Stage_InfoTable* stage = GetStageInfoByTid(*NetData::m_CurrentStageTid);
    const auto* floor = stage ? GetStageTowerInfoByTid(stage->TowerInfoTID) : nullptr;
    // A missing stage leaves floor null too, so this one test covers both lookups and stage can be
    // used below.
    if (!floor) return Close();
    txtDungeonName.Set(GetLocaleByTid(stage->Name));
    txtMission.Set(GetLocaleByTid(floor->ClearInfo));
    for (ui::Text* text : {&txtHintTitle, &txtHint})
        text->SetActive(floor->ContentsType != uint32_t(eContentsType::InfiniteTower));
    // Set even for an infinite tower, where the loop above has just hidden the hint and its title.
    txtHint.Set(GetLocaleByTid(floor->FloorInfo));
}
