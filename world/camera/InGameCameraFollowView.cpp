/*
 * Follows the target from a fixed side at one of several preset distances and lets map objects
 * that hide it be seen through. Photo mode comes first: when it gives a placement, that is used
 * and the rest of the frame is skipped. Otherwise the offset is eased, the camera set, and the
 * line to the target checked from the camera's new place.
 */
#include "world/camera/InGameCameraFollowView.h"

#include "platform/scene/HitShape.h"
#include "platform/scene/Object.h"
#include "platform/time/Clock.h"
#include "world/camera/CameraHelper.h"
#include "world/camera/PhotoModeMgr.h"
#include "world/stage/Layers.h"

using namespace platform;

InGameCameraFollowView::InGameCameraFollowView()
    : offsetLocPreset{{0, 1.5f, 0}, {0, 1.2f, 0}, {0, 1, 0}}, cameraDistancePreset{5, 7.5f, 11} {
    constexpr float kShake = 0.35f, kHardShake = 0.5f;
    lockRotation = initPerfect = true;
    offsetRot = {36, 0, 0};
    minDistance = 3;
    maxDistance = 16;
    SetCameraDistancePreset(GetMaxCnt() - 1);
    // The order gives the index that ActiveFilter takes: 0 is the light shake, 1 the hard one,
    // which also turns the camera.
    AddFilter(std::make_unique<QVCameraShakeFilter>(kShake, 0.06f, 0));
    AddFilter(std::make_unique<QVCameraShakeFilter>(kHardShake, 0.1f, 0.05f));
}

void InGameCameraFollowView::SetCameraDistancePreset(int index) {
    // The lists are checked separately, so an index that is outside one of them leaves that value
    // as it was.
    if (size_t(index) < offsetLocPreset.size()) offsetLoc = offsetLocPreset[size_t(index)];
    if (size_t(index) < cameraDistancePreset.size()) curDistance = cameraDistancePreset[size_t(index)];
}

void InGameCameraFollowView::OnUpdate() {
    const Object* target = Target();
    if (!target) return;
    if (const auto photo = PhotoModeMgr::PlaceCamera(target->Position())) return Camera()->SetWorld(*photo);
    const Placement wanted = Wanted(*target);
    const bool wasThere = std::exchange(wasPerfacted, true);
    // Eases the offset from the target, not the place in the world: the camera keeps up with a
    // running target, and only a change of preset or distance glides.
    fixedDistance = wasThere
                        ? QVCameraHelper::Lerp(fixedDistance, wanted.position, sensitiveLoc * float(Clock::Delta()))
                        : wanted.position;
    const Vector3 eye = target->Position() + fixedDistance;
    Camera()->SetWorld({eye, wanted.rotation});
    // Also while it stands still: a house may have arrived since.
    constexpr double kBetweenLooks = 0.3;
    // Lerp gives the goal itself once it is near, so a resting camera compares equal here. It then
    // looks again after 0.3 seconds, a moving one each frame.
    if (eye == prevCamPosition && Clock::Time() < looksAgain) return;
    looksAgain = Clock::Time() + kBetweenLooks;
    CheckOverlapObject(target->Position());
    prevCamPosition = eye;
}

void InGameCameraFollowView::CheckOverlapObject(Vector3 target) {
    constexpr float kBreadth = 0.5f, kKnees = 0.6f, kNear = 2.5f;
    target.y += kKnees;
    const Vector3 way = Camera()->Position() - target;
    // Marks are made anew on each look: the old ones are dropped first, so that what no longer
    // stands in the way isn't kept.
    transparentShaderHelper.AllTransparentDisabled();
    const auto seeThrough = [&](const Ray& ray, float length, float breadth) {
        for (const RayHit& hit : HitShape::Along(ray, length, MaskOf(Layer::MapObject), breadth))
            transparentShaderHelper.MakeTransparent(hit.object.Get());
    };
    seeThrough({target, way}, way.Length(), kBreadth);
    // Has no length, just breadth: it finds what stands around the camera itself, beside the line
    // to the target.
    seeThrough({Camera()->Position(), way}, 0, kNear);
    transparentShaderHelper.CheckTransparentEnabled();
}
