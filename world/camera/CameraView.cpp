#include "world/camera/CameraView.h"

#include <stdexcept>

#include "platform/math/Random.h"
#include "platform/scene/Object.h"
#include "platform/time/Clock.h"

using namespace platform;

// ---- filters

void QVCameraFilter::Active(QVCameraView& view) {
    owner = &view;
    elapsed = 0;
}
void QVCameraFilter::Deactive() {
    if (QVCameraView* view = std::exchange(owner, nullptr)) view->OnFinishedFilter(*this);
}
void QVCameraFilter::Update() {
    if (Object* camera = owner ? owner->Camera() : nullptr) OnUpdate(*camera);
    if (!owner || duration <= 0) return;
    elapsed += float(Clock::Delta());
    if (elapsed >= duration) Deactive();
}

void QVCameraShakeFilter::OnUpdate(Object& camera) {
    Vector3 jolt;
    do jolt = {Random::Range(-1.f, 1.f), Random::Range(-1.f, 1.f), Random::Range(-1.f, 1.f)};
    while (jolt.SquareLength() > 1);
    Placement to = camera.World();
    to.position += jolt * intensity;
    if (multiplier > 0) {
        auto some = [&] { return Random::Range(-intensity, intensity) * multiplier; };
        Quaternion& turn = to.rotation;
        turn = {turn.x + some(), turn.y + some(), turn.z + some(), turn.w + some()};
        const float length = std::sqrt(turn.x * turn.x + turn.y * turn.y + turn.z * turn.z + turn.w * turn.w);
        turn = {turn.x / length, turn.y / length, turn.z / length, turn.w / length};
    }
    camera.SetWorld(to);
}

// ---- views

void QVCameraView::ActiveFilter(int index) {
    if (size_t(index) < filters.size()) filters[size_t(index)]->Active(*this);
}
void QVCameraView::DeactiveFilter(int index) {
    if (size_t(index) < filters.size()) filters[size_t(index)]->Deactive();
}
void QVCameraView::DeactiveFilters() {
    for (const auto& filter : filters) filter->Deactive();
}
Object* QVCameraView::Target() const { return agent->viewTarget.Get(); }
Object* QVCameraView::Camera() const {
    CameraView* camera = agent->cameraTarget.Get();
    return camera ? camera->Owner() : nullptr;
}

// ---- the agent

void QVCameraViewAgent::Register(std::string_view key, std::unique_ptr<QVCameraView> view) {
    view->agent = this;
    if (!views.Add(key, std::move(view))) throw std::invalid_argument("there is a view of that name already");
}
QVCameraView* QVCameraViewAgent::GetCameraView(std::string_view key) const {
    const auto* found = views.Find(key);
    return found ? found->get() : nullptr;
}
std::vector<std::string> QVCameraViewAgent::GetCameraViewKeysToArray() const {
    std::vector<std::string> keys;
    for (const auto& [key, view] : views) keys.push_back(key);
    return keys;
}

void QVCameraViewAgent::Start(std::string_view key) {
    current = GetCameraView(key);
    if (current) current->OnActivated();
}
void QVCameraViewAgent::SetCameraView(std::string_view key) {
    if (!current) return;
    current->DeactiveFilters();
    current->OnDeactivated();
    Start(key);
}

void QVCameraViewAgent::OnLate() {
    if (!current || current->freezed || !current->Camera()) return;
    current->OnUpdate();
    for (const auto& filter : current->filters)
        if (filter->isActivated()) filter->Update();
}
