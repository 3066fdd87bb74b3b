// A tap on nothing of the user interface: it is for who stands there, or the main player goes to the ground.
#include "client/requests/Ports.h"
#include "client/requests/World.h"
#include "client/settings/SettingDataSet.h"
#include "platform/nav/NavMesh.h"
#include "platform/render/Views.h"
#include "platform/scene/HitShape.h"
#include "platform/window/Input.h"
#include "ui/framework/panel/Ports.h"
#include "world/camera/InGameCameraMgr.h"
#include "world/play/AutoPlay.h"
#include "world/play/TargetScan.h"
#include "world/stage/Layers.h"
#include "world/units/UnitBase.h"
#include "world/units/Units.h"

using namespace platform;

// The first tap selects somebody, the second attacks, the third lets go.
static bool SelectUnit(const Ray& ray, float far, UnitBase& player) {
    for (const RayHit& hit : HitShape::Along(ray, far, MaskOf(Layer::Unit))) {
        const UnitBase* unit = hit.object ? hit.object->Get<UnitBase>() : nullptr;
        if (!unit || !unit->Usable() || unit->isTeam || CharacterMgr::isAttackTargetRelease(unit->GetSuid())) continue;
        if (unit->GetUnitType() != eUnitType::Player && unit->GetUnitType() != eUnitType::Monster) continue;
        player.SetTarget(unit->GetSuid());
        return true;
    }
    return false;
}

static void Click() {
    constexpr float kFar = 300;
    const CameraView* camera = InGameCameraMgr::GetCurrentCamera();
    UnitBase* player = CharacterMgr::m_MainPlayer.Get();
    if (!camera || !player || !player->InitDone() || !ports::IsInGameActive()) return;
    const Ray ray = camera->FromScreen(Input::MousePosition());
    if (SelectUnit(ray, kFar, *player)) return;
    const auto ground = HitShape::Along(ray, kFar, MaskOf(Layer::Ground));
    CharacterMgr::FinishAutoMove();
    MClient::ReqSetMovePosition(ground.empty() ? ray.AtHeight(player->Position().y) : ground.front().point);
    ports::CallTutorialInputData(ports::kTutorialButton, "hudpanel_move_action");
    if (SettingDataSet::GetSettingPanelData().battleData.maintain)
        player->SetAttackTarget(0, false);
    else
        player->AllTargetClear(0);
}

static Bind click{ports::ClickWorld, Click};
