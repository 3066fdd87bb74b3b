/*
 * Describes a straight line through space and what it met; At gives true distances if direction
 * has length 1.
 */
#pragma once
#include "platform/base/Ref.h"
#include "platform/math/Vector.h"

namespace platform {

class Object;

struct Ray {
    Vector3 origin, direction;
    constexpr Vector3 At(float distance) const { return origin + direction * distance; }
};

// Where a ray met something.
struct RayHit {
    Ref<Object> object;
    Vector3 point, normal;
    float distance = 0;
};

}  // namespace platform
