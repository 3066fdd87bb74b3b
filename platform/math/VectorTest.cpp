/*
 * Checks the directions of turns, looking along a vector, interpolation, and that placements and
 * matrices agree. Results are compared with some slack, since the roots and sines round.
 */
#include "platform/math/Vector.h"

#include <gtest/gtest.h>

using namespace platform;

// NaN fails here too, since it is less than nothing.
static void ExpectNear(Vector3 a, Vector3 b) {
    EXPECT_LT(Distance(a, b), 1e-4f) << a.x << " " << a.y << " " << a.z << " beside " << b.x << " " << b.y << " "
                                     << b.z;
}

TEST(Vector, AnglesTurnLeftHandedInTheOrderRollPitchYaw) {
    ExpectNear(Quaternion::Euler({0, 90, 0}) * Vector3::Forward(), Vector3::Right());
    ExpectNear(Quaternion::Euler({90, 0, 0}) * Vector3::Forward(), -Vector3::Up());
    ExpectNear(Quaternion::Euler({0, 0, 90}) * Vector3::Right(), Vector3::Up());
    // Roll first: the right hand goes up, the pitch takes it forward, the yaw to the right.
    ExpectNear(Quaternion::Euler({90, 90, 90}) * Vector3::Right(), Vector3::Right());
    // All three pitches lie within 90 degrees of level, where the angles can come back as they
    // went in: 350 is read as -10 and raised by 360.
    for (Vector3 angles : {Vector3{10, 200, 30}, Vector3{350, 5, 270}, Vector3{45, 0, 0}})
        ExpectNear(Quaternion::Euler(angles).EulerAngles(), angles);
}

TEST(Vector, LookRotationFacesTheDirection) {
    // Straight up lies along the default up and needs the substitute axis; (0, 0, -1) is a half
    // turn, where w is 0.
    for (Vector3 to : {Vector3{1, 2, 3}, Vector3{-1, 0, 0}, Vector3{0, 0, -1}, Vector3{0, 1, 0}, Vector3{-3, -2, -1}})
        ExpectNear(Quaternion::LookRotation(to) * Vector3::Forward(), to.Normalized());
    EXPECT_EQ(Quaternion::LookRotation({}), Quaternion{});
}

TEST(Vector, InterpolationIsClampedAndTakesTheShortWay) {
    Quaternion a = Quaternion::Euler({0, 350, 0}), b = Quaternion::Euler({0, 20, 0});
    // From 350 to 20 it is 30 degrees across zero, so halfway is 5; the long way would pass 185.
    EXPECT_NEAR(Angle(Slerp(a, b, 0.5f), Quaternion::Euler({0, 5, 0})), 0, 0.1f);
    EXPECT_NEAR(Angle(Slerp(a, b, 7), b), 0, 0.1f);
    EXPECT_EQ(Lerp(2.f, 4.f, -1), 2.f);
}

TEST(Vector, AChildKeepsItsPlaceInTheWorld) {
    Placement parent{{5, 1, -2}, Quaternion::Euler({10, 40, 0}), {2, 2, 2}};
    Placement world{{1, 2, 3}, Quaternion::Euler({0, 100, 20}), {1, 1, 1}};
    // The local scale becomes 0.5, and the parent's 2 brings it back to 1.
    Placement back = parent * parent.ToLocal(world);
    ExpectNear(back.position, world.position);
    ExpectNear(back.scale, world.scale);
    EXPECT_NEAR(Angle(back.rotation, world.rotation), 0, 0.1f);
    // The matrix must put a point where the placement does.
    ExpectNear(Matrix4::Of(parent).Point({1, 2, 3}), parent.Apply({1, 2, 3}));
    ExpectNear((Matrix4::Of(parent).Inverse() * Matrix4::Of(parent)).Point({1, 2, 3}), {1, 2, 3});
}
