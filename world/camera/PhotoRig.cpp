/*
 * Turns yaw, distance, side and angle into a camera placement, worked out anew at each call.
 * NextAngle sets `change` back to 0 and Advance brings it to 1 in half a second, while Place
 * blends between both angles.
 */
#include "world/camera/PhotoRig.h"

#include <algorithm>
#include <cmath>

using platform::Placement;
using platform::Quaternion;
using platform::Vector3;

static constexpr float kFarthest = -15, kNearest = -6;

void PhotoRig::Zoom(float metres, int cameraPreset) {
    // Preset 1 allows -21 to -12, preset 2 -27 to -18, and any other -15 to -6.
    const float further = cameraPreset == 1 ? -6 : cameraPreset == 2 ? -12 : 0;
    distance = std::clamp(distance + metres, kFarthest + further, kNearest + further);
}
void PhotoRig::LookPast(Side to) {
    if (change >= 1) side = to;
}
void PhotoRig::NextAngle() {
    if (change < 1) return;
    angle = (angle + 1) % kAngles;
    change = 0;
}
void PhotoRig::Advance(double seconds) { change = std::min(1.f, change + 2 * float(seconds)); }

Placement PhotoRig::Place(Vector3 player) const {
    const Placement to = Place(player, angle);
    if (change >= 1) return to;
    // Before angle 0 comes 4: (0 + 5 - 1) % 5.
    const Placement from = Place(player, (angle + kAngles - 1) % kAngles);
    return {from.position + (to.position - from.position) * change, Slerp(from.rotation, to.rotation, change)};
}

Placement PhotoRig::Place(Vector3 player, int from) const {
    constexpr float kHeights[kAngles] = {8, 5, 3, 1, 1}, kAside = 5;
    const Quaternion around = Quaternion::Euler({0, yaw, 0});
    const float aside = side == Side::Left ? -kAside : side == Side::Right ? kAside : 0;
    const Vector3 target = player + around * Vector3{aside, 0, 0};
    Vector3 eye = target + around * Vector3{0, 0, distance};
    // Rises with distance: at -15 and angle 0 it is 9 / 9 * 8 + 2 = 10 metres.
    eye.y += std::abs(distance - kNearest) / (kNearest - kFarthest) * kHeights[from] + 2;
    const float tilt = from == kAngles - 1 ? -25 : -10;
    return {eye, Quaternion::LookRotation(target - eye) * Quaternion::Euler({tilt, 0, 0})};
}
