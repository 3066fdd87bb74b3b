#include "world/stage/StageSigns.h"

#include "client/model/character/CharInfo.h"
#include "client/requests/Ports.h"
#include "gamedata/lookups/Locale.h"
#include "gamedata/lookups/Stage.h"
#include "gamedata/rows/Stage_InfoTable.h"
#include "platform/render/Views.h"
#include "platform/ui/Screen.h"
#include "ui/framework/panel/UIMgr.h"
#include "ui/framework/theme/Looks.h"
#include "world/camera/InGameCameraMgr.h"
#include "world/units/UnitBase.h"
#include "world/units/Units.h"

using namespace platform;

void StageSigns::WakeUp() {
    signs = std::make_unique<Signs>(UIMgr::GetUIMainFrame());
    signs->nameText.SetPlain(NetData::GetCharInfoNickName());
    signs->nameText.SetLook(ui::look::kHudText);
    signs->nameText.SetAlign(ui::Along::Centre);
    signs->nameText.SetAnchors({0, 0});
    signs->nameText.SetSizeDelta({300, 28});
    const Stage_InfoTable* stage = GameCoreGroupLowData::GetStageInfoByTid(NetData::GetCharInfoLastStageId());
    signs->stageText.Set(stage ? GameCoreGroupLowData::GetLocaleByTid(stage->Name) : std::string_view());
    signs->stageText.SetLook(ui::look::kFullTitle);
    signs->stageText.Place({32, 20, 600, 48});
    signs->backBtn.SetLook(ui::look::kBlue);
    signs->backBtn.SetAnchors({1, 1});
    signs->backBtn.SetPivot({1, 1});
    signs->backBtn.SetPosition({-24, -24});
    signs->backBtn.SetSizeDelta({190, 46});
    signs->backBtn.OnClick(40003, [this] {
        signs->backBtn.SetInteractable(false);
        ports::LogOutToCharacters({this, [this] { signs->backBtn.SetInteractable(true); }});
    });
}

void StageSigns::OnLate() {
    const ui::Screen* screen = ui::Screen::Main();
    const UnitBase* player = CharacterMgr::m_MainPlayer.Get();
    const CameraView* camera = InGameCameraMgr::GetCurrentCamera();
    if (!player || !screen || !camera) return;
    const Vector3 head = camera->ToScreen(player->Position() + Vector3{0, 2.05f, 0});
    signs->nameText.SetPosition(screen->FromPixels({head.x, head.y}));
}
