/*
 * Places the camera in four ways, each in an OnUpdate that reads the camera's present placement,
 * works out the wanted one and writes the result back once. The views that need a target leave the
 * camera alone while there is none. Easing multiplies a rate by the frame's time, while the free
 * and orbit views also keep angles that input changes from frame to frame.
 */
#include "world/camera/CameraKinds.h"

#include "platform/scene/Object.h"
#include "platform/time/Clock.h"
#include "platform/window/Input.h"
#include "world/camera/CameraHelper.h"

using namespace platform;

static float Delta() { return float(Clock::Delta()); }

void QVCameraBirdView::OnUpdate() {
    const Object* target = Target();
    if (!target) return;
    Placement to = Camera()->World();
    const Vector3 wanted = target->Position() + offsetLoc;
    to.position = isLerpsLoc ? QVCameraHelper::Lerp(to.position, wanted, sensitiveLoc * Delta()) : wanted;
    // Looks from the place just reached, not from the wanted one, so the target stays in sight on
    // the way there.
    const Quaternion look = Quaternion::LookRotation(target->Position() - to.position);
    to.rotation = isLerpsRot ? QVCameraHelper::Lerp(to.rotation, look, sensitiveRot * Delta()) : look;
    Camera()->SetWorld(to);
}

Placement QVCameraFollowView::Wanted(const Object& target) {
    const Quaternion turned = lockRotation ? Quaternion{} : target.Rotation();
    const Quaternion rotation = turned * Quaternion::Euler(offsetRot);
    ClampDistance();
    // The position is relative to the target, so the caller adds the target's own. The distance
    // has to be clamped before it is used here.
    return {turned * offsetLoc + rotation * Vector3{0, 0, -curDistance}, rotation};
}

void QVCameraFollowView::OnUpdate() {
    const Object* target = Target();
    if (!target) return;
    Placement wanted = Wanted(*target);
    wanted.position += target->Position();
    const Placement now = Camera()->World();
    // False only for the first placement after entering with initPerfect, which then skips the
    // easing. Frames without a target return earlier and don't use it up.
    if (std::exchange(wasPerfacted, true)) {
        if (isLerpsLoc) wanted.position = QVCameraHelper::Lerp(now.position, wanted.position, sensitiveLoc * Delta());
        if (isLerpsRot) wanted.rotation = QVCameraHelper::Lerp(now.rotation, wanted.rotation, sensitiveRot * Delta());
    }
    Camera()->SetWorld(wanted);
}

// Takes over the angles the camera already has, so that entering the view doesn't make it jump.
void QVCameraFreeView::OnEnter() {
    const Vector3 degrees = Camera() ? Camera()->Rotation().EulerAngles() : Vector3{};
    curHorzDegree = degrees.y;
    curVertDegree = degrees.x;
}

void QVCameraFreeView::OnUpdate() {
    constexpr float kPixels = 0.05f, kStep = 0.05f;
    auto axis = [](Key up, Key down) { return float(Input::IsDown(up)) - float(Input::IsDown(down)); };
    const auto pointers = Input::Pointers();
    // At the default rate of 1.4, a drag of 100 pixels makes 5 here and turns the view by 7
    // degrees.
    const Vector2 moved = pointers.empty() ? Vector2{} : pointers[0].delta * kPixels;
    curHorzDegree = QVCameraHelper::ClampAngle(curHorzDegree + moved.x * sensitiveRot, minHorzDegree, maxHorzDegree);
    curVertDegree = QVCameraHelper::ClampAngle(curVertDegree - moved.y * sensitiveRot, minVertDegree, maxVertDegree);
    Placement to = Camera()->World();
    const Quaternion goal = Quaternion::Euler({curVertDegree, curHorzDegree, 0});
    to.rotation = isLerpsRot ? Slerp(to.rotation, goal, Clamp01(sensitiveRot * Delta())) : goal;
    const Vector3 way{axis(Key::D, Key::A), 0, axis(Key::W, Key::S)};
    // Turned by the rotation set just above, so W follows the line of sight, up or down as well.
    to.position += to.rotation * (way * (sensitiveLoc * kStep));
    Camera()->SetWorld(to);
}

void QVCameraOrbitView::TakeFingers() {
    const auto fingers = Input::Pointers();
    // A single pointer has to be pressed; a mouse that merely hovers doesn't turn the view.
    if (fingers.size() == 1 && fingers[0].buttons) {
        const Vector2 moved = fingers[0].delta * (sensitiveRot * 0.05f);
        curHorzDegree += invertAxisX ? -moved.x : moved.x;
        curVertDegree -= invertAxisY ? -moved.y : moved.y;
    } else if (fingers.size() == 2) {
        // The gap between the fingers one frame ago, from their positions less their movement. If
        // it shrinks from 300 to 200, the distance grows by 100 * 2 * 0.03 = 6 metres at the
        // default rate.
        const float before = (fingers[0].position - fingers[0].delta - fingers[1].position + fingers[1].delta).Length();
        curDistance += (before - (fingers[0].position - fingers[1].position).Length()) * sensitiveLoc * 0.03f;
    }
    ClampDistance();
    curHorzDegree = QVCameraHelper::ClampAngle(curHorzDegree, minHorzDegree, maxHorzDegree);
    curVertDegree = QVCameraHelper::ClampAngle(curVertDegree, minVertDegree, maxVertDegree);
}

void QVCameraOrbitView::OnUpdate() {
    const Object* target = Target();
    if (!target) return;
    TakeFingers();
    Placement to = Camera()->World();
    const Quaternion goal = Quaternion::Euler({curVertDegree, curHorzDegree, 0});
    to.rotation = isLerpsRot ? QVCameraHelper::Lerp(to.rotation, goal, sensitiveRot * Delta()) : goal;
    const Vector3 pivot = target->Position() + target->Rotation() * Vector3{0, offsetHeight, 0};
    const float now = Distance(to.position, pivot);
    // Eases the length rather than the position, so the camera swings around the pivot instead of
    // cutting across the circle.
    const float distance = isLerpsLoc ? QVCameraHelper::Lerp(now, curDistance, sensitiveLoc * Delta()) : curDistance;
    to.position = pivot + to.rotation * Vector3{0, 0, -distance};
    Camera()->SetWorld(to);
}
