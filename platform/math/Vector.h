/*
 * Vectors, rotations, placements and matrices as small values that the rest of the maths builds
 * on. A Placement moves points by scale, rotation and position; Matrix4::Of turns it into a matrix
 * that does the same. Products read from right to left throughout: the right-hand one acts first.
 * Rotations must have length one, since neither turning a vector nor Inverse divides by the
 * length.
 */
#pragma once
#include <cmath>

namespace platform {

// The world is left-handed: x right, y up, z forward. Angles are degrees.
constexpr float kDegreesToRadians = 3.14159265358979f / 180;

struct Vector2 {
    float x = 0, y = 0;

    constexpr bool operator==(const Vector2&) const = default;
    constexpr Vector2 operator+(Vector2 o) const { return {x + o.x, y + o.y}; }
    constexpr Vector2 operator-(Vector2 o) const { return {x - o.x, y - o.y}; }
    constexpr Vector2 operator*(float f) const { return {x * f, y * f}; }
    // Axis by axis, not a dot product.
    constexpr Vector2 operator*(Vector2 o) const { return {x * o.x, y * o.y}; }
    constexpr Vector2 operator/(float f) const { return {x / f, y / f}; }
    constexpr Vector2& operator+=(Vector2 o) { return *this = *this + o; }
    constexpr Vector2& operator-=(Vector2 o) { return *this = *this - o; }
    float Length() const { return std::sqrt(x * x + y * y); }
};

struct Vector3 {
    float x = 0, y = 0, z = 0;

    static constexpr Vector3 Right() { return {1, 0, 0}; }
    static constexpr Vector3 Up() { return {0, 1, 0}; }
    static constexpr Vector3 Forward() { return {0, 0, 1}; }

    constexpr bool operator==(const Vector3&) const = default;
    constexpr Vector3 operator+(Vector3 o) const { return {x + o.x, y + o.y, z + o.z}; }
    constexpr Vector3 operator-(Vector3 o) const { return {x - o.x, y - o.y, z - o.z}; }
    constexpr Vector3 operator-() const { return {-x, -y, -z}; }
    constexpr Vector3 operator*(float f) const { return {x * f, y * f, z * f}; }
    constexpr Vector3 operator*(Vector3 o) const { return {x * o.x, y * o.y, z * o.z}; }
    constexpr Vector3 operator/(float f) const { return {x / f, y / f, z / f}; }
    constexpr Vector3& operator+=(Vector3 o) { return *this = *this + o; }
    constexpr Vector3& operator-=(Vector3 o) { return *this = *this - o; }
    // Spares the root where only lengths are compared.
    constexpr float SquareLength() const { return x * x + y * y + z * z; }
    float Length() const { return std::sqrt(SquareLength()); }
    // Vectors up to 1e-5 long become exactly zero instead of being divided by almost nothing.
    // LookRotation tests for that zero.
    Vector3 Normalized() const {
        float length = Length();
        return length > 1e-5f ? *this / length : Vector3{};
    }
};

constexpr float Dot(Vector3 a, Vector3 b) { return a.x * b.x + a.y * b.y + a.z * b.z; }
// Right crossed with Up gives Forward; swapping the two flips the sign.
constexpr Vector3 Cross(Vector3 a, Vector3 b) {
    return {a.y * b.z - a.z * b.y, a.z * b.x - a.x * b.z, a.x * b.y - a.y * b.x};
}
inline float Distance(Vector3 a, Vector3 b) { return (a - b).Length(); }

constexpr float Clamp01(float t) { return t < 0 ? 0 : t > 1 ? 1 : t; }
// Never leaves the span between a and b by its t: 2 to 4 at 0.25 is 2.5, and at -1 it is 2.
constexpr float Lerp(float a, float b, float t) { return a + (b - a) * Clamp01(t); }
constexpr Vector2 Lerp(Vector2 a, Vector2 b, float t) { return a + (b - a) * Clamp01(t); }
constexpr Vector3 Lerp(Vector3 a, Vector3 b, float t) { return a + (b - a) * Clamp01(t); }

// A rotation.
struct Quaternion {
    // As it starts out, it turns nothing.
    float x = 0, y = 0, z = 0, w = 1;

    // Compares the numbers, so a quaternion and its negative differ though they turn alike. Angle
    // tells how far two rotations really are apart.
    constexpr bool operator==(const Quaternion&) const = default;
    constexpr Quaternion operator*(const Quaternion& o) const {  // first o, then this
        return {w * o.x + x * o.w + y * o.z - z * o.y, w * o.y + y * o.w + z * o.x - x * o.z,
                w * o.z + z * o.w + x * o.y - y * o.x, w * o.w - x * o.x - y * o.y - z * o.z};
    }
    // Turns a vector without building a second quaternion. For 90 degrees about y and Forward, t
    // is (1.414, 0, 0), t * w adds (1, 0, 0) and the last cross product (0, 0, -1), which leaves
    // Right.
    constexpr Vector3 operator*(Vector3 v) const {
        Vector3 axis{x, y, z};
        Vector3 t = Cross(axis, v) * 2;
        return v + t * w + Cross(axis, t);
    }
    // Flipping the axis is enough only at length one.
    constexpr Quaternion Inverse() const { return {-x, -y, -z, w}; }

    static Quaternion AngleAxis(float degrees, Vector3 axis);
    static Quaternion Euler(Vector3 degrees);  // roll about z, then pitch about x, then yaw about y
    // Pitch is read from -90 to 90 and negative angles are raised by 360, so other angles than
    // those put in may come back for the same rotation.
    Vector3 EulerAngles() const;
    // up settles only the roll about forward. A zero forward gives no turn.
    static Quaternion LookRotation(Vector3 forward, Vector3 up = Vector3::Up());
};

// In degrees, from 0 to 180.
float Angle(const Quaternion& a, const Quaternion& b);
Quaternion Slerp(const Quaternion& a, const Quaternion& b, float t);

// A position, rotation and scale together, as a parent has them.
struct Placement {
    Vector3 position{};
    Quaternion rotation{};
    Vector3 scale{1, 1, 1};

    bool operator==(const Placement&) const = default;
    // Scale first, then turn, then move: without a turn, (1, 0, 0) at scale 2 and position (5, 0,
    // 0) lands at (7, 0, 0).
    constexpr Vector3 Apply(Vector3 local) const { return position + rotation * (scale * local); }
    Placement operator*(const Placement& child) const {
        // Scales multiply axis by axis, so an uneven scale above a turned child doesn't slant it,
        // as a product of matrices would.
        return {Apply(child.position), rotation * child.rotation, scale * child.scale};
    }
    // What a child's local placement must be to stand at `world` below this one.
    Placement ToLocal(const Placement& world) const;
};

// Column by column, for column vectors.
struct Matrix4 {
    // Row r of column c stands at c * 4 + r, so the position is in 12 to 14.
    float m[16] = {1, 0, 0, 0, 0, 1, 0, 0, 0, 0, 1, 0, 0, 0, 0, 1};

    static Matrix4 Of(const Placement& placement);
    Matrix4 operator*(const Matrix4& o) const;
    // Takes p as a position, so the matrix's shift counts.
    Vector3 Point(Vector3 p) const;
    // Needs a matrix that flattens nothing; a scale of 0 on one axis has no inverse.
    Matrix4 Inverse() const;
};

}  // namespace platform
