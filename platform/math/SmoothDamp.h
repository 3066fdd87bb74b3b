#pragma once
#include <cmath>

#include "platform/math/Vector.h"

namespace platform {

// One step of a value that follows another like on a soft spring, never past it. It gets there in about that time.
template <class T>
T SmoothDamp(T from, T to, T& velocity, float smoothTime, float seconds) {
    const float speed = 2 / (smoothTime > 0.0001f ? smoothTime : 0.0001f), x = speed * seconds;
    const float decay = 1 / (1 + x + 0.48f * x * x + 0.235f * x * x * x);
    const T away = from - to, pull = (velocity + away * speed) * seconds;
    velocity = (velocity - pull * speed) * decay;
    return to + (away + pull) * decay;
}

// The same for angles in degrees, the short way around.
inline Vector3 SmoothDampAngles(Vector3 from, Vector3 to, Vector3& velocity, float smoothTime, float seconds) {
    const auto shortest = [](float from, float to) { return from + std::remainder(to - from, 360.f); };
    return SmoothDamp(from, {shortest(from.x, to.x), shortest(from.y, to.y), shortest(from.z, to.z)}, velocity,
                      smoothTime, seconds);
}

}  // namespace platform
