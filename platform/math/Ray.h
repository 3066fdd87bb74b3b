#pragma once
#include "platform/math/Vector.h"

namespace platform {

struct Ray {
    Vector3 origin, direction;
    constexpr Vector3 At(float distance) const { return origin + direction * distance; }
    // Where it meets a level plane; the origin when it never does.
    constexpr Vector3 AtHeight(float y) const {
        float along = direction.y != 0 ? (y - origin.y) / direction.y : 0;
        return along > 0 ? At(along) : origin;
    }
};

}  // namespace platform
