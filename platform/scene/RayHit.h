#pragma once
#include "platform/base/Ref.h"
#include "platform/math/Ray.h"

namespace platform {

class Object;

// Where a ray met something.
struct RayHit {
    Ref<Object> object;
    Vector3 point, normal;
    float distance = 0;
};

}  // namespace platform
