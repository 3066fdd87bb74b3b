/*
 * Writes the player's nickname above the main player's head: the text is made once on waking, then
 * moved in each late update to where the head appears on the screen.
 */
#include "world/stage/StageSigns.h"

#include "client/model/character/CharInfo.h"
#include "platform/render/Views.h"
#include "platform/ui/Screen.h"
#include "ui/framework/panel/UIMgr.h"
#include "ui/framework/theme/Looks.h"
#include "world/camera/InGameCameraMgr.h"
#include "world/units/UnitBase.h"
#include "world/units/Units.h"

using namespace platform;

void StageSigns::WakeUp() {
    signs = std::make_unique<Signs>(UIMgr::GetUIUnitNameListParent());
    signs->nameText.SetPlain(NetData::GetCharInfoNickName());
    signs->nameText.SetLook(ui::look::kHudText);
    signs->nameText.SetAlign(ui::Along::Centre);
    signs->nameText.SetAnchors({0, 0});
    signs->nameText.SetSizeDelta({300, 28});
}

void StageSigns::OnLate() {
    const ui::Screen* screen = ui::Screen::Main();
    const UnitBase* player = CharacterMgr::m_MainPlayer.Get();
    const CameraView* camera = InGameCameraMgr::GetCurrentCamera();
    // The text isn't hidden then; it keeps its last place.
    if (!player || !screen || !camera) return;
    // The point lies 2.05 units above the player's position, and FromPixels turns the camera's
    // pixels into the screen's own measure.
    const Vector3 head = camera->ToScreen(player->Position() + Vector3{0, 2.05f, 0});
    signs->nameText.SetPosition(screen->FromPixels({head.x, head.y}));
}
