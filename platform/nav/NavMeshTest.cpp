/*
 * Builds one small stage into a mesh file and checks what walkers get from it: paths round
 * obstacles, moves that stop or slide at walls, nearest points and the refusal of altered bytes.
 * The file is made once, while each test loads a NavMesh of its own from it.
 */
#include "platform/nav/NavMesh.h"

#include <gmock/gmock.h>

#include "platform/models/MeshBuilder.h"
#include "platform/nav/NavMeshBuilder.h"

using namespace platform;

// Rolling ground of 60 m with a house of 8 x 8 x 5 m in its middle and a wall from its south side to the edge.
struct NavMeshTest : testing::Test {
    static float HeightAt(float x, float z) { return std::sin(x * 0.1f); }
    static const std::string& File() {
        static const std::string file = [] {
            MeshBuilder ground, house, wall;
            ground.Ground(60, 60, 1, HeightAt, [](float, float) { return Color{}; });
            // The base at -2 lies under the lowest ground, which is -1, so no gap opens beneath.
            // The wall below runs from z = -17 - 13 = -30, the edge, to -4, the side of the house.
            house.At({0, -2, 0}).Box({8, 7, 8});
            wall.At({0, -2, -17}).Box({1, 7, 26});
            NavMeshBuilder builder;
            builder.AddGround(ground.Take());
            builder.AddObstacle(house.Take());
            builder.AddObstacle(wall.Take());
            return builder.Build();
        }();
        return file;
    }
    std::shared_ptr<NavMesh> mesh = NavMesh::Load(File());
};

TEST_F(NavMeshTest, WalksAroundWhatStandsInTheWay) {
    ASSERT_TRUE(mesh);
    // The direct way is 20 m, but the wall bars it. Round the two northern corners, half a metre
    // clear of them, it is about 15.5 + 9 + 15.5 = 40 m.
    const NavMesh::Path path = mesh->FindPath({-10, 0, -10}, {10, 0, -10});
    EXPECT_TRUE(path.isComplete);
    EXPECT_GT(path.Length(), 35);  // round the north side of the house
    EXPECT_LT(path.Length(), 50);
    for (Vector3 corner : path.corners) EXPECT_NEAR(corner.y, HeightAt(corner.x, corner.z), 0.4f);
    EXPECT_NEAR(Distance(path.corners.back(), {10, HeightAt(10, 0), -10}), 0, 0.3f);

    EXPECT_TRUE(mesh->FindPath({0, 0, 500}, {10, 0, -10}).corners.empty());
    EXPECT_EQ(mesh->FindPath({5, 0, 20}, {5, 0, 20}).Length(), 0);
}

TEST_F(NavMeshTest, StopsAtWalls) {
    const Vector3 stop = mesh->Clip({-10, 0, -10}, {10, 0, -10});
    // Half the wall's thickness, then the half metre that a walker's middle keeps from it.
    EXPECT_NEAR(stop.x, -0.5f - 0.5f, 0.3f);
    EXPECT_NEAR(stop.z, -10, 0.01f);
    EXPECT_NEAR(mesh->Clip(stop, {-10, 0, -10}).x, -10, 0.01f);  // and back
    EXPECT_NEAR(mesh->Clip({-10, 0, 15}, {10, 0, 15}).x, 10, 0.01f);
}

TEST_F(NavMeshTest, StepsAlongWallsNeverThroughThem) {
    NavMesh::Spot spot;
    ASSERT_TRUE(mesh->Step({-3, 0, -10}, {3, 0, -12}, 1, spot));
    EXPECT_NEAR(spot.point.x, -0.5f - 0.5f, 0.3f);
    EXPECT_NEAR(spot.point.z, -12, 0.1f);
    EXPECT_NEAR(spot.point.y, HeightAt(spot.point.x, 0), 0.4f);
    ASSERT_TRUE(mesh->Step({-10, 0, 15}, {-8, 0, 15}, 1, spot));
    EXPECT_NEAR(spot.point.x, -8, 0.01f);
    EXPECT_NEAR(spot.point.y, HeightAt(-8, 0), 0.4f);
    EXPECT_FALSE(mesh->Step({0, 0, 0}, {10, 0, 0}, 1, spot));  // inside the house
}

TEST_F(NavMeshTest, FindsTheNearestPointAlsoForAWalkerWhoComesBack) {
    Vector3 point;
    EXPECT_FALSE(mesh->Nearest({0, 0, 0}, 2, point));  // inside the house, nor on its roof
    ASSERT_TRUE(mesh->Nearest({3, 0, 0}, 4, point));
    EXPECT_NEAR(point.x, 4.4f, 0.4f);

    NavMesh::Spot spot;
    for (float z = -28; z < 28; z += 0.1f) {
        // x swings between -25 and -5, west of house and wall. The spot is carried from call to
        // call while the point has no memory, and both must agree.
        const Vector3 at{-15 + 10 * std::sin(z), 0, z};
        ASSERT_TRUE(mesh->Nearest(at, 4, spot));
        ASSERT_TRUE(mesh->Nearest(at, 4, point));
        ASSERT_NEAR(Distance(spot.point, point), 0, 0.25f) << z;
    }
    ASSERT_TRUE(mesh->Nearest({20, 0, 20}, 4, spot));  // teleported
    EXPECT_NEAR(spot.point.x, 20, 0.01f);
}

TEST_F(NavMeshTest, RefusesDamagedFiles) {
    std::string file = File();
    EXPECT_FALSE(NavMesh::Load(""));
    // The mark is right, but the eight bytes after it are text, not the sum of the rest.
    EXPECT_FALSE(NavMesh::Load("VNAVMSH1 and something else"));
    EXPECT_FALSE(NavMesh::Load(std::string_view(file).substr(0, file.size() / 2)));
    // Each step of the sum can be undone, so a single changed byte always gives another sum.
    file[file.size() / 2] ^= 1;
    EXPECT_FALSE(NavMesh::Load(file));
}
