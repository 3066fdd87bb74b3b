/*
 * Works out eased steps and limited angles from the arguments alone, with no state between calls.
 */
#include "world/camera/CameraHelper.h"

#include <algorithm>
#include <cmath>

using namespace platform;

float QVCameraHelper::Lerp(float from, float to, float t) {
    // A step covers a share of what is left, so without this the goal would be approached for long
    // but hardly reached.
    return std::abs(from - to) < 0.01f ? to : platform::Lerp(from, to, t);
}

Vector3 QVCameraHelper::Lerp(Vector3 from, Vector3 to, float t) {
    const Vector3 left = to - from;
    const bool isThere = std::max({std::abs(left.x), std::abs(left.y), std::abs(left.z)}) < 0.001f;
    return isThere ? to : platform::Lerp(from, to, t);
}

Quaternion QVCameraHelper::Lerp(const Quaternion& from, const Quaternion& to, float t) {
    const float left =
        std::max({std::abs(from.x - to.x), std::abs(from.y - to.y), std::abs(from.z - to.z), std::abs(from.w - to.w)});
    return left < 0.0001f ? to : Slerp(from, to, Clamp01(t));
}

float QVCameraHelper::ClampAngle(float value, float min, float max) {
    if (!std::isfinite(value)) return min;
    auto round = [](float angle) { return angle - 360 * std::floor(angle / 360); };
    const float room = max - min >= 0 && max - min < 360 ? max - min : round(max - min);
    const float beyond = round(value - min);  // 0 up to 360
    if (max - min >= 360 || beyond <= room) return min + beyond;
    // For 5 to 55 room is 50. An angle of 100 gives beyond 95, and 95 - 25 is under 180, so 55;
    // -30 gives 325, and 300 is not, so 5.
    return beyond - room / 2 < 180 ? min + room : min;
}
