/*
 * Sets up one camera agent with four views of the cube, each with a shake filter of its own, and
 * starts in the first. A routine begun in OnStart turns the shake on and off by time, while
 * NextView changes the view from outside. Both work on whichever view is current, and view has to
 * stay in step with the one that the agent shows.
 */
#include "tools/scenes/samples/CameraSample.h"

#include "platform/scene/Object.h"
#include "world/camera/CameraKinds.h"

using namespace platform;

// The value of an ExtraViewType is the index here, so the order has to be that of the enum. The
// assertion below checks only how many there are.
static constexpr std::string_view kViews[] = {"Follow", "Orbit", "Bird", "Free"};
static_assert(std::size(kViews) == size_t(CameraViewAgent_Sample::ExtraViewType::Count));

void CameraViewAgent_Sample::WakeUp() {
    agent = Owner()->Add<QVCameraViewAgent>();
    agent->cameraTarget = Object::Create("camera")->Add<CameraView>();
    agent->viewTarget = Object::Find("cube");
    auto& follow = agent->AddCameraView(kViews[0], std::make_unique<QVCameraFollowView>());
    follow.offsetRot = {32, 0, 0};
    follow.curDistance = 9;
    auto& orbit = agent->AddCameraView(kViews[1], std::make_unique<QVCameraOrbitView>());
    orbit.curVertDegree = 25;
    agent->AddCameraView(kViews[2], std::make_unique<QVCameraBirdView>());
    agent->AddCameraView(kViews[3], std::make_unique<QVCameraFreeView>());
    for (const std::string_view name : kViews)
        agent->GetCameraView(name)->AddFilter(std::make_unique<QVCameraShakeFilter>(-1, 0.08f, 0.05f));
    agent->Start(kViews[0]);
}

void CameraViewAgent_Sample::OnStart() { Run(Shake()); }

Routine CameraViewAgent_Sample::Shake() {
    constexpr int kShake = int(ExtraFilterType::Type_Shake);
    co_await Seconds(3);
    agent->GetCurrentCameraView()->ActiveFilter(kShake);
    isShaking = true;
    co_await Seconds(3);
    agent->GetCurrentCameraView()->DeactiveFilter(kShake);
    isShaking = false;
}

void CameraViewAgent_Sample::NextView() {
    // From Free, which is 3, the sum is 4, and 4 % 4 leads back to Follow at 0.
    view = ExtraViewType((int(view) + 1) % int(ExtraViewType::Count));
    agent->SetCameraView(ViewName());
    isShaking = false;  // the view that shook was left
}
std::string_view CameraViewAgent_Sample::ViewName() const { return kViews[int(view)]; }
