/*
 * Lays out the HUD's parts, wires the few widgets that belong to the panel itself and chooses the
 * layout for the current stage. A refresh looks up the stage's row first and then has the parts
 * draw themselves for the layout found. During the walking lesson a routine keeps moving the
 * marked ground to a free place.
 */
#include "hud/panel/UIHUDPanel.h"

#include "client/model/character/CharInfo.h"
#include "gamedata/lookups/Stage.h"
#include "gamedata/rows/Stage_InfoTable.h"
#include "hud/menu/HudBadges.h"
#include "startup/core/GameCoreManager.h"
#include "ui/kit/TutorialMark.h"
#include "ui/layout/LayoutFile.h"
#include "ui/panel/PanelFactory.h"
#include "ui/panel/UIMgr.h"
#include "ui/tutorial/TutorialMgr.h"

class GMCommandPanel;

namespace {

constexpr uint32_t kWalking = 101000;  // the lesson

const ui::LayoutFile layout{"UIHUDPanel", R"(
    fill          0,0     conditions
    centre        190,70  ground~none 130x90
    top-left      10,10   charInfo
    top-left      132,124 HudSkillAlarm
    top-left      14,162  tendencyInfoBtn@34
    top-left      56,162  preset
    top-left      372,14  certification
    top-left      14,206  quests
    top-right     62,10   wealth
    top-right     18,244  places
    top-right     212,74  icons
    top           0,6     column 6 notice MonsterAttackPopup selectPlayerInfoPanel
    top           0,104   battleFieldGroup
    bottom-left   200,60  camera
    bottom-left   40,60   stick
    bottom-left   250,34  autoPotionPanel
    bottom-left   322,106 chat
    bottom-right  20,34   quickSlotPanel
    bottom-right  20,124  fight
    bottom-right  210,120 hudShareTarget
    bottom-right  20,240  itemDrop
    bottom        130,110 expMiniDrop
    bottom        270,110 goldMiniDrop
    fill          0,0     column 0  - levelInfo
    top           200,6   cheatBtn 72x34
    top-left      358,112 tendencyInfoSlot
    top-right     12,10   menu
)"};

PanelFactory<UIHUDPanel> factory;

}  // namespace

void UIHUDPanel::AwakeInit() {
    // Wires the parts before the panel's own widgets.
    HudPanel::AwakeInit();
    cheatBtn.SetRole(Role::Secondary);
    cheatBtn.SetActive(GameCoreManager::isEditMode);
    cheatBtn.OnClick(ui::Sound::Press, [] { UIMgr::OpenPanel<GMCommandPanel>(); });
    // Not to be seen: the picture only gives the tutorial's mark a place and a size, 130x90 in the
    // layout.
    ground.SetColor(platform::Color::Clear());
    ui::MarkForTutorial(ground, {.tag = "hudpanel_move_action"});
    Listen(events::StartTutorial, [this](uint32_t group) {
        if (group == kWalking) Run(FindGround(), "FindGround");
    });
    ShowBadges(tendencyInfoBtn, {eReddotContentsType::Tendency});
    tendencyInfoBtn.OnClick(ui::Sound::Press, [this] { tendencyInfoSlot.Open(); });
}

// Looks at the lesson anew after each pause, so it ends by itself, at most about half a second
// after another group has begun.
Routine UIHUDPanel::FindGround() {
    constexpr double kOften = 0.5;  // people walk about
    while (TutorialMgr::instance()->CurrentGroup() == kWalking) {
        ground.Find();
        co_await platform::Seconds(kOften);
    }
}

// The stage comes first, because HudPanel::Refresh hands currentHudType to each part.
void UIHUDPanel::Refresh() {
    CheckStageIcons();
    HudPanel::Refresh();
}

void UIHUDPanel::CheckStageIcons() {
    const Stage_InfoTable* stage = GameCoreGroupLowData::GetStageInfoByTid(NetData::m_CurrentStageTid);
    if (!stage) return;
    CheckStageInfoHudType = stage->HUDType;
    // 0 gives the field and 1 to 3 the dungeon. A 4 leaves the layout as it was, and so does a
    // stage without a row, which returns above.
    if (stage->HUDType <= 3) currentHudType = stage->HUDType ? HUDType::Dungeon : HUDType::InField;
}
