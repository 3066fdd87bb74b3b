/*
 * Does the longer sums behind rotations, placements and matrices. Rotations are built from an
 * axis, from angles or from a direction, and the code counts on quaternions of length one.
 * Matrices are handed to glm for multiplying and inverting and copied back, which works because
 * both lie column by column.
 */
#include "platform/math/Vector.h"

#include <algorithm>
#include <glm/glm.hpp>
#include <glm/gtc/type_ptr.hpp>

namespace platform {

Quaternion Quaternion::AngleAxis(float degrees, Vector3 axis) {
    axis = axis.Normalized();
    // A quaternion holds half the angle: 90 degrees about y gives y and w of about 0.7071.
    float half = degrees * kDegreesToRadians / 2, s = std::sin(half);
    return {axis.x * s, axis.y * s, axis.z * s, std::cos(half)};
}

Quaternion Quaternion::Euler(Vector3 degrees) {
    // The rightmost factor turns first, so this is roll, pitch, yaw.
    return AngleAxis(degrees.y, Vector3::Up()) * AngleAxis(degrees.x, Vector3::Right()) *
           AngleAxis(degrees.z, Vector3::Forward());
}

Vector3 Quaternion::EulerAngles() const {
    // Brings negative angles up by a full turn: -10 becomes 350.
    auto positive = [](float radians) {
        float degrees = radians / kDegreesToRadians;
        return degrees < 0 ? degrees + 360 : degrees;
    };
    // Rounding can push this a little past 1, where asin would give NaN.
    float sinPitch = std::clamp(2 * (w * x - y * z), -1.f, 1.f);
    // Here both arguments of the usual atan2 calls shrink towards zero, so the whole turn is given
    // to yaw and roll is set to 0.
    if (std::abs(sinPitch) > 0.99999f)  // looking straight up or down: yaw and roll are one
        return {positive(std::copysign(1.57079633f, sinPitch)), positive(2 * std::atan2(y, w)), 0};
    return {positive(std::asin(sinPitch)), positive(std::atan2(2 * (w * y + x * z), 1 - 2 * (x * x + y * y))),
            positive(std::atan2(2 * (w * z + x * y), 1 - 2 * (x * x + z * z)))};
}

// Builds the three axes of the turned frame, then reads the quaternion from them.
Quaternion Quaternion::LookRotation(Vector3 forward, Vector3 up) {
    Vector3 z = forward.Normalized();
    if (z == Vector3{}) return {};
    // Zero when forward lies along up; then Forward stands in for up, and Right for x if that
    // fails too.
    Vector3 x = Cross(up, z).Normalized();
    if (x == Vector3{}) x = Cross(Vector3::Forward(), z).Normalized();
    if (x == Vector3{}) x = Vector3::Right();
    Vector3 y = Cross(z, x);

    // Four ways to the same result. Each takes the root for a component that is large enough to
    // divide by; at a half turn w is 0, and the first way would divide by zero.
    float trace = x.x + y.y + z.z;
    if (trace > 0) {
        // trace + 1 is 4w², so s is 4w. With no turn the trace is 3, s is 4 and w is 1.
        float s = std::sqrt(trace + 1) * 2;
        return {(y.z - z.y) / s, (z.x - x.z) / s, (x.y - y.x) / s, s / 4};
    }
    if (x.x > y.y && x.x > z.z) {
        float s = std::sqrt(1 + x.x - y.y - z.z) * 2;
        return {s / 4, (y.x + x.y) / s, (z.x + x.z) / s, (y.z - z.y) / s};
    }
    if (y.y > z.z) {
        float s = std::sqrt(1 + y.y - x.x - z.z) * 2;
        return {(y.x + x.y) / s, s / 4, (z.y + y.z) / s, (z.x - x.z) / s};
    }
    float s = std::sqrt(1 + z.z - x.x - y.y) * 2;
    return {(z.x + x.z) / s, (z.y + y.z) / s, s / 4, (x.y - y.x) / s};
}

static float Dot(const Quaternion& a, const Quaternion& b) { return a.x * b.x + a.y * b.y + a.z * b.z + a.w * b.w; }

float Angle(const Quaternion& a, const Quaternion& b) {
    // A quaternion and its negative are the same rotation, hence abs; min keeps rounding from
    // leading acos to NaN.
    return 2 * std::acos(std::min(std::abs(Dot(a, b)), 1.f)) / kDegreesToRadians;
}

Quaternion Slerp(const Quaternion& a, const Quaternion& b, float t) {
    t = Clamp01(t);
    // Negating b when the two point apart takes the shorter way around.
    float cosine = Dot(a, b), sign = cosine < 0 ? -1.f : 1.f;
    cosine *= sign;
    float fromA = 1 - t, fromB = t;
    // For nearly equal rotations the sine comes close to zero, so the plain weights stay and the
    // division by length below corrects them.
    if (cosine < 0.9995f) {
        float angle = std::acos(cosine), sine = std::sin(angle);
        fromA = std::sin(fromA * angle) / sine;
        fromB = std::sin(fromB * angle) / sine;
    }
    fromB *= sign;
    Quaternion q{a.x * fromA + b.x * fromB, a.y * fromA + b.y * fromB, a.z * fromA + b.z * fromB,
                 a.w * fromA + b.w * fromB};
    float length = std::sqrt(Dot(q, q));
    return {q.x / length, q.y / length, q.z / length, q.w / length};
}

// Undoes Apply from the outside in: the shift, then the turn, then the scale.
Placement Placement::ToLocal(const Placement& world) const {
    // An axis that is scaled to 0 gives 0, not infinity.
    auto divide = [](float a, float b) { return b != 0 ? a / b : 0; };
    Quaternion back = rotation.Inverse();
    Vector3 p = back * (world.position - position);
    return {{divide(p.x, scale.x), divide(p.y, scale.y), divide(p.z, scale.z)},
            back * world.rotation,
            {divide(world.scale.x, scale.x), divide(world.scale.y, scale.y), divide(world.scale.z, scale.z)}};
}

Matrix4 Matrix4::Of(const Placement& p) {
    // The first three columns are the turned and stretched axes, the fourth is the position.
    Vector3 x = p.rotation * Vector3{p.scale.x, 0, 0}, y = p.rotation * Vector3{0, p.scale.y, 0},
            z = p.rotation * Vector3{0, 0, p.scale.z};
    return {{x.x, x.y, x.z, 0, y.x, y.y, y.z, 0, z.x, z.y, z.z, 0, p.position.x, p.position.y, p.position.z, 1}};
}

static Matrix4 From(const glm::mat4& from) {
    Matrix4 to;
    std::copy_n(glm::value_ptr(from), 16, to.m);
    return to;
}

Matrix4 Matrix4::operator*(const Matrix4& o) const { return From(glm::make_mat4(m) * glm::make_mat4(o.m)); }

Vector3 Matrix4::Point(Vector3 p) const {
    glm::vec4 r = glm::make_mat4(m) * glm::vec4(p.x, p.y, p.z, 1);
    // For a matrix made by Of, r.w is 1; one with perspective needs the division.
    return {r.x / r.w, r.y / r.w, r.z / r.w};
}

Matrix4 Matrix4::Inverse() const { return From(glm::inverse(glm::make_mat4(m))); }

}  // namespace platform
