/*
 * Checks that a stage's text is read or refused, that strewn things keep off clearings and roads,
 * and that Height agrees with the mesh.
 */
#include <gtest/gtest.h>

#include "platform/models/MeshBuilder.h"
#include "platform/stages/StageGround.h"

using namespace platform;

TEST(Stage, ReadsItsTextAndSaysWhichLineIsWrong) {
    const StagePlan plan = StagePlan::Read(R"(
        # A yard
        size 60
        level 0 0 20 2
        House 3 4 90 1 2
        row Fence -10 0 -2 0
        strew 9 0 0 25 Oak Bush
        clear 0 0 8
        road 4 A89468 -30 -10 30 -10
        spawn 7 6 1 2 3
    )");
    EXPECT_EQ(plan.things.size(), 5u) << "a house and four fences";
    EXPECT_EQ(plan.spawns.at(0).id, 7u);
    EXPECT_EQ(plan.spawns.at(0).number, 6);

    const StageGround ground(plan);
    // About 4.9 m from the middle of the level, so the level's height holds in full, between grid
    // points too.
    EXPECT_FLOAT_EQ(ground.Height(1.3f, -4.7f), 2);
    const auto things = ThingsOn(plan, ground);
    EXPECT_EQ(things.size(), 14u);
    // ThingsOn keeps the plan's own five things in front; only the strewn ones have to keep clear.
    for (size_t i = 5; i < things.size(); ++i) {
        EXPECT_GT(std::hypot(things[i].x, things[i].z), 8) << "in the clearing";
        EXPECT_GT(std::abs(things[i].z + 10), 1.5f) << "on the road";
    }

    for (const char* wrong : {"size big", "size 1e9", "Castle 1 2", "House 1", "House 1 2 3 4 5 6", "road 4 FFFFFF 1 2",
                              "strew 3 0 0 5", "fog GGG 1 2", "level nan 0 5"})
        try {
            // A good line goes first, so the message has to name the second.
            StagePlan::Read(std::string("size 50\n") + wrong);
            ADD_FAILURE() << wrong;
        } catch (const std::runtime_error& error) {
            EXPECT_NE(std::string(error.what()).find(wrong), std::string::npos) << error.what();
        }
}

TEST(Stage, HasItsGroundWhereItsMeshIs) {
    // The ground keeps no reference to the plan, so a temporary will do.
    const StageGround ground(StagePlan::Read("size 40\nhills 3 20\nhill 5 5 12 4"));
    for (const MeshVertex& vertex : ground.ToMesh().vertices)
        ASSERT_NEAR(ground.Height(vertex.position.x, vertex.position.z), vertex.position.y, 1e-4f);
    // In the middle of a cell two triangles meet.
    EXPECT_NEAR(ground.Height(3, 3), (ground.Height(2, 2) + ground.Height(4, 4)) / 2, 1e-4f);
}
