/*
 * Checks that the triangles of each body wind the same way as its normals point. Every body is
 * built at a fine and a coarse level, after a shifted, turned and unevenly scaled place has been
 * set.
 */
#include <gtest/gtest.h>

#include "platform/models/MeshBuilder.h"

namespace platform {
namespace {

// Corners run clockwise from outside: in a left-handed world that is where the cross product points.
void ExpectOutwards(const Mesh& mesh, const char* what) {
    // Counted rather than reported one by one, so that a bad body gives a single message.
    int wrong = 0;
    for (size_t i = 0; i < mesh.indices.size(); i += 3) {
        const MeshVertex &a = mesh.vertices[mesh.indices[i]], &b = mesh.vertices[mesh.indices[i + 1]],
                         &c = mesh.vertices[mesh.indices[i + 2]];
        Vector3 face = Cross(b.position - a.position, c.position - a.position);
        // Slivers are passed over, as their cross product is too short to give a reliable
        // direction.
        if (face.Length() > 1e-6f && Dot(face, a.normal + b.normal + c.normal) < 0) ++wrong;
    }
    EXPECT_EQ(wrong, 0) << what << ", of " << mesh.indices.size() / 3;
}

TEST(MeshBuilder, EveryBodyFacesOutwards) {
    // These two levels take different branches in Turned, Ball and Limb.
    for (int level : {0, 2}) {
        auto make = [&](auto add) {
            MeshBuilder builder(level);
            builder.At({1, 2, 3}, {20, 50, 70}, {1, 2, 0.5f});
            add(builder);
            return builder.Take();
        };
        ExpectOutwards(make([](MeshBuilder& b) { b.Box({1, 2, 3}); }), "box");
        ExpectOutwards(make([](MeshBuilder& b) { b.Ball({1, 2, 3}); }), "ball");
        ExpectOutwards(make([](MeshBuilder& b) { b.Cylinder(2, 1, 3); }), "cylinder");
        ExpectOutwards(make([](MeshBuilder& b) { b.Limb({0, 0, 0}, {1, 2, -3}, 0.5f, 0.2f); }), "limb");
        // Runs along z to reach the other choice of second direction in Limb; the limb before has
        // a z share of only about 0.8.
        ExpectOutwards(make([](MeshBuilder& b) { b.Limb({0, 0, 0}, {0, 0, 1}, 0.5f, 0.2f); }), "limb along z");
        ExpectOutwards(make([](MeshBuilder& b) { b.Plate({{0, 0}, {0, 1}, {1, 1}, {2, 0}}, 0.1f); }), "plate");
        // Ground writes its vertices itself, so the place set above does not move it.
        ExpectOutwards(make([](MeshBuilder& b) {
                           b.Ground(
                               10, 4, 1, [](float x, float z) { return x * z * 0.1f; },
                               [](float, float) { return Color(); });
                       }),
                       "ground");
    }
}

}  // namespace
}  // namespace platform
