#pragma once
#include "platform/math/Ray.h"

namespace platform {

// An eye in the world. Points of the screen run from 0 to 1, from the lower left corner.
struct Camera {
    Placement placement;     // looks along its forward axis
    float fieldOfView = 60;  // degrees, from bottom to top
    float height = 0;        // seen without perspective, this many metres high, when positive
    float nearest = 0.1f, farthest = 500;

    static Camera LookingAt(Vector3 from, Vector3 target, float fieldOfView = 60);

    Matrix4 View() const;
    Matrix4 Projection(float aspect) const;
    // z is the distance along the view; behind the camera it is negative.
    Vector3 ToScreen(Vector3 point, float aspect) const;
    Ray FromScreen(Vector2 point, float aspect) const;
};

}  // namespace platform
