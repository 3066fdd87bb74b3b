// A tap on nothing of the user interface: the main player goes to the ground there.
#include "client/requests/World.h"
#include "platform/nav/NavMesh.h"
#include "platform/render/Views.h"
#include "platform/scene/HitShape.h"
#include "platform/window/Input.h"
#include "ui/framework/panel/Ports.h"
#include "world/camera/InGameCameraMgr.h"
#include "world/stage/InGameHelper.h"
#include "world/stage/Layers.h"
#include "world/units/UnitBase.h"
#include "world/units/Units.h"

using namespace platform;

static Bind click{
    ports::ClickWorld, [] {
        constexpr float kFar = 300;
        const CameraView* camera = InGameCameraMgr::GetCurrentCamera();
        const UnitBase* player = CharacterMgr::m_MainPlayer.Get();
        if (!camera || !player) return;
        const Ray ray = camera->FromScreen(Input::MousePosition());
        const auto hits = HitShape::Along(ray, kFar, MaskOf(Layer::Ground));
        MClient::ReqSetMovePosition(hits.empty() ? ray.AtHeight(player->Position().y) : hits.front().point);
        ports::CallTutorialInputData(ports::kTutorialButton, "hudpanel_move_action");
    }};
