/*
 * Checks the scaling through Corners, with the default limits of 100 and 50.
 */
#include "features/character/UIPolygonStat.h"

#include <gtest/gtest.h>

// Its edge stands for 50, 100, 150 and so on, whichever the highest needs.
TEST(UIPolygonStatTest, GrowsItsScaleWithTheHighestStat) {
    UIPolygonStat shape(nullptr, "shape");
    for (const auto& [highest, edge] : {std::pair(30, 50), {50, 50}, {80, 100}, {130, 150}, {310, 350}}) {
        shape.SetData({10, highest, 0, 20});
        EXPECT_FLOAT_EQ(shape.Corners()[1].x, -float(highest) / float(edge)) << highest;
        // The other stats shrink with the edge: 20 stands at 0.4 of 50, but at 0.2 of 100.
        EXPECT_FLOAT_EQ(shape.Corners()[3].x, 20 / float(edge));
    }
    // Three values must leave the shape untouched.
    const auto before = shape.Corners();
    shape.SetData({1, 2, 3});
    EXPECT_EQ(shape.Corners()[1].x, before[1].x) << "of four, or none";
}
