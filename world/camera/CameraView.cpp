/*
 * Runs a view's frame: the view places the camera first, then its active filters disturb that
 * placement in the order they were added. A filter is active while it has an owner, and reports to
 * that view when it ends, by time or by hand. Target and camera come from the agent, and either
 * can be null.
 */
#include "world/camera/CameraView.h"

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
    // The owner is cleared before the view is told, so the filter already counts as inactive there
    // and a second call reports nothing.
    if (QVCameraView* view = std::exchange(owner, nullptr)) view->OnFinishedFilter(*this);
}
void QVCameraFilter::Update() {
    if (Object* camera = owner ? owner->Camera() : nullptr) OnUpdate(*camera);
    // Asked again because OnUpdate may have ended the filter. A duration of 0 or less runs until
    // it is switched off.
    if (!owner || duration <= 0) return;
    elapsed += float(Clock::Delta());
    if (elapsed >= duration) Deactive();
}

void QVCameraShakeFilter::OnUpdate(Object& camera) {
    Vector3 jolt;
    // Draws again while the point lies outside the unit ball, so no direction is favoured as a
    // cube's corners would be.
    do jolt = {Random::Range(-1.f, 1.f), Random::Range(-1.f, 1.f), Random::Range(-1.f, 1.f)};
    while (jolt.SquareLength() > 1);
    Placement to = camera.World();
    to.position += jolt * intensity;
    if (multiplier > 0) {
        auto some = [&] { return Random::Range(-intensity, intensity) * multiplier; };
        Quaternion& turn = to.rotation;
        turn = {turn.x + some(), turn.y + some(), turn.z + some(), turn.w + some()};
        const float length = std::sqrt(turn.x * turn.x + turn.y * turn.y + turn.z * turn.z + turn.w * turn.w);
        // Adding to the four parts spoils the unit length that a rotation needs.
        turn = {turn.x / length, turn.y / length, turn.z / length, turn.w / length};
    }
    camera.SetWorld(to);
}

// ---- views

void QVCameraView::ActiveFilter(int index) {
    // A negative index becomes a huge size_t, so this one test covers both ends.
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
void QVCameraView::_Update() {
    // A frozen view also stops its filters' clocks, so a shake goes on afterwards with the time it
    // had left.
    if (!IsEntered() || freezed || !Camera()) return;
    OnUpdate();
    for (const auto& filter : filters)
        if (filter->isActivated()) filter->Update();
}
