/*
 * Keeps one field camera, the agent that moves it and the follow view in a single manager, and
 * offers them through free functions. Whatever goes through Manager::instance() makes the manager
 * if need be; the getters for camera, agent and view ask Manager::Existing() and give null without
 * one. Following a target goes from SetCamera to the agent, which starts the view by its name.
 */
#include "world/camera/InGameCameraMgr.h"

#include "client/requests/Ports.h"
#include "core/Immortal.h"
#include "platform/ui/Screen.h"
#include "ui/panel/Events.h"
#include "ui/panel/UIMgr.h"
#include "world/camera/InGameCameraFollowView.h"
#include "world/stage/Layers.h"
#include "world/units/UnitBase.h"
#include "world/units/Units.h"

using namespace platform;

namespace {

// WakeUp registers the view under this name and Follow starts it by the same one, so both must
// agree.
constexpr std::string_view kFollow = "Follow";

class Manager final : public Immortal<Manager> {
public:
    void WakeUp() override {
        Immortal::WakeUp();
        camera = Object::Create("DefaultFieldCamera", Owner())->Add<CameraView>();
        camera->lens.fieldOfView = 50;
        camera->reach[int(Layer::Grass)] = 38;
        agent = Object::Create("ViewAgent", Owner())->Add<QVCameraViewAgent>();
        agent->cameraTarget = camera;
        view = &agent->AddCameraView(kFollow, std::make_unique<InGameCameraFollowView>());
    }
    void Listen() override {
        EventListner::RegisterListner(events::FullPanelOpen, {this, [this] { Refresh(); }});
        EventListner::RegisterListner(events::FullPanelClose, {this, [this] { Refresh(); }});
    }
    // Nobody sees the world behind a full panel.
    void Refresh() {
        // Asked anew at both events and at StartGame, so the outcome rests on the panels' present
        // state and not on which event came.
        isFullPanelOpen = UIMgr::GetFullPanelActiveCheck();
        // No bit set draws no layer, all bits set draw every one.
        camera->layers = isFullPanelOpen ? 0 : ~0u;
    }
    void Follow(Object* target) {
        agent->viewTarget = target;
        agent->Start(kFollow);
    }

    // The nearer the camera, the sharper.
    void PlaceShadows() { camera->shadowReach = shadowDistance > 0 ? shadowDistance : 20 + 7.5f * float(preset); }

    Ref<CameraView> camera;
    Ref<QVCameraViewAgent> agent;
    // The agent owns the view; this pointer reaches it even while another view is current.
    InGameCameraFollowView* view = nullptr;
    int preset = 2;
    // Above 0 it overrides the preset; otherwise the reach is 20 + 7.5 * preset, so 20 at preset 0
    // and 35 at preset 2.
    float shadowDistance = 0;
    bool isFullPanelOpen = false;
};

Bind yaw{ports::CameraYaw, [] {
             const Manager* manager = Manager::Existing();
             return manager ? manager->camera->Owner()->Rotation().EulerAngles().y : 0.f;
         }};

}  // namespace

void InGameCameraMgr::InitCamera() { Manager::instance(); }
void InGameCameraMgr::Drop() { Manager::Drop(); }
void InGameCameraMgr::SetCamera() {
    if (CharacterMgr::m_MainPlayer) SetTargetCamera(CharacterMgr::m_MainPlayer->Owner());
}
// Null changes nothing: the camera stays with whom it followed before.
void InGameCameraMgr::SetTargetCamera(Object* target) {
    if (target) Manager::instance()->Follow(target);
}
void InGameCameraMgr::StartGame() { Manager::instance()->Refresh(); }
CameraView* InGameCameraMgr::GetCurrentCamera() {
    const Manager* manager = Manager::Existing();
    return manager ? manager->camera.Get() : nullptr;
}
bool InGameCameraMgr::IsNearScreen(Vector3 pixels) {
    constexpr float kBeyond = 0.2f;
    const ui::Screen* screen = ui::Screen::Main();
    // A z of 0 or less lies behind the camera, where x and y would mislead.
    if (!screen || pixels.z <= 0) return false;
    const Vector2 room = screen->ToPixels(screen->Size());
    // With a width of 1000 pixels, x passes between -200 and 1200, both ends excluded.
    const auto isWithin = [](float at, float size) { return at > -kBeyond * size && at < (1 + kBeyond) * size; };
    return isWithin(pixels.x, room.x) && isWithin(pixels.y, room.y);
}
QVCameraViewAgent* InGameCameraMgr::GetViewAgent() {
    const Manager* manager = Manager::Existing();
    return manager ? manager->agent.Get() : nullptr;
}
QVCameraView* InGameCameraMgr::GetCurrentCameraView() {
    const Manager* manager = Manager::Existing();
    return manager ? manager->agent->GetCurrentCameraView() : nullptr;
}

void InGameCameraMgr::SetCameraDistancePreset(int index) {
    Manager::instance()->view->SetCameraDistancePreset(index);
    Manager::instance()->preset = index;
    // Comes after the preset is stored, since the reach is worked out from it.
    Manager::instance()->PlaceShadows();
}
void InGameCameraMgr::SetShadowDistance(float metres) {
    if (!Manager::Existing()) return;
    Manager::Existing()->shadowDistance = metres;
    Manager::Existing()->PlaceShadows();
}
int InGameCameraMgr::GetMaxCnt() { return Manager::instance()->view->GetMaxCnt(); }
void InGameCameraMgr::Shake(CameraFilterType how) {
    if (QVCameraView* view = GetCurrentCameraView()) view->ActiveFilter(int(how));
}
bool InGameCameraMgr::IsFullPanelOpen() { return Manager::Existing() && Manager::Existing()->isFullPanelOpen; }
