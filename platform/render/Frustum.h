#pragma once
#include "platform/math/Vector.h"

namespace platform {

// What a camera sees. A sphere is hidden when it lies wholly beyond one of the six planes.
class Frustum {
public:
    explicit Frustum(const Matrix4& viewProjection) {
        const float* m = viewProjection.m;
        for (int i = 0; i < 6; ++i) {
            float sign = i & 1 ? -1.f : 1.f;
            Plane& plane = planes[i];
            plane.normal = {m[3] + sign * m[i / 2], m[7] + sign * m[4 + i / 2], m[11] + sign * m[8 + i / 2]};
            plane.distance = m[15] + sign * m[12 + i / 2];
            float length = plane.normal.Length();
            plane.normal = plane.normal / length;
            plane.distance /= length;
        }
    }
    bool Shows(Vector3 centre, float radius) const {
        for (const Plane& plane : planes)
            if (Dot(plane.normal, centre) + plane.distance < -radius) return false;
        return true;
    }

private:
    struct Plane {
        Vector3 normal;
        float distance;
    };
    Plane planes[6];
};

}  // namespace platform
