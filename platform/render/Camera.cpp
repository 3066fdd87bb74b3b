/*
 * Converts between the world and the screen for one eye, with matrices for drawing and with single
 * points and rays. A positive height switches the projection and both point conversions to a view
 * without perspective.
 */
#include "platform/render/Camera.h"

namespace platform {

Camera Camera::LookingAt(Vector3 from, Vector3 target, float fieldOfView) {
    Camera made;
    made.placement.position = from;
    made.placement.rotation = Quaternion::LookRotation(target - from);
    made.fieldOfView = fieldOfView;
    return made;
}

Matrix4 Camera::View() const {
    // A scale in the placement would stretch the view, so it is replaced by 1 before inverting.
    Placement plain{placement.position, placement.rotation, {1, 1, 1}};
    return Matrix4::Of(plain.ToLocal({}));
}

// Depth runs from -1 to 1, as OpenGL has it; z forward stays positive, so nothing is mirrored.
Matrix4 Camera::Projection(float aspect) const {
    Matrix4 made;
    float depth = farthest - nearest;
    if (height > 0) {
        made.m[0] = 2 / (height * aspect);
        made.m[5] = 2 / height;
        made.m[10] = 2 / depth;
        made.m[14] = -(farthest + nearest) / depth;
        return made;
    }
    float scale = 1 / std::tan(fieldOfView * kDegreesToRadians / 2);
    made.m[0] = scale / aspect;
    made.m[5] = scale;
    made.m[10] = (farthest + nearest) / depth;
    // Makes w the distance along the view. After the division by it, nearest lands on -nearest /
    // nearest = -1 and farthest on 1.
    made.m[11] = 1;
    made.m[14] = -2 * farthest * nearest / depth;
    made.m[15] = 0;
    return made;
}

Vector3 Camera::ToScreen(Vector3 point, float aspect) const {
    Vector3 seen = placement.rotation.Inverse() * (point - placement.position);
    float half = height > 0 ? height / 2 : std::tan(fieldOfView * kDegreesToRadians / 2) * seen.z;
    // A point in the eye's own plane has no place on the screen and would divide by zero.
    if (half == 0) return {0.5f, 0.5f, 0};
    return {0.5f + seen.x / (2 * half * aspect), 0.5f + seen.y / (2 * half), seen.z};
}

// Without perspective the start moves and the direction stays; with it, the reverse. At a height
// of 10, the top edge starts 5 m above the middle.
Ray Camera::FromScreen(Vector2 point, float aspect) const {
    float across = (point.x * 2 - 1) * aspect, up = point.y * 2 - 1;
    if (height > 0)
        return {placement.position + placement.rotation * Vector3{across * height / 2, up * height / 2, 0},
                placement.rotation * Vector3::Forward()};
    float half = std::tan(fieldOfView * kDegreesToRadians / 2);
    return {placement.position, placement.rotation * Vector3{across * half, up * half, 1}.Normalized()};
}

}  // namespace platform
