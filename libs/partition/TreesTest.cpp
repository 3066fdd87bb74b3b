/*
 * Checks how the trees split, which child gets a point on a border, and that area queries find
 * what a plain search finds. Small trees with a capacity of 1 make the cells predictable, while
 * large random ones put the same points into an octree and a quad tree. The items are locals whose
 * addresses the trees keep, so they stay in place while a tree is in use.
 */
#include "libs/partition/Trees.h"

#include <gmock/gmock.h>

#include "platform/math/Random.h"

using namespace QVPartition;
using testing::ElementsAre;
using testing::IsEmpty;

TEST(Trees, SplitWhereTooManyLieAndLeaveEachPointToOneChild) {
    QVOcTree tree(Box::Around({}, {8, 8, 8}), 1);
    QVOcTreeItem between{{0, 1, 1}}, corner{{8, -8, 8}}, outside{{0, 8.1f, 0}};
    // The second item exceeds the capacity and splits the tree; the third is dropped, as its y of
    // 8.1 lies above the face at 8.
    for (QVOcTreeItem* item : {&between, &corner, &outside}) tree.Insert(*item);
    ASSERT_TRUE(tree.IsSplit());
    EXPECT_THAT(tree.Items(), IsEmpty());
    EXPECT_THAT(tree.SubTree(0)->Items(), ElementsAre(&between)) << "it lies on the face to child 1";
    EXPECT_THAT(tree.SubTree(2)->Items(), ElementsAre(&corner)) << "faces belong to a box";
    std::vector<const QVOcTree*> touched;
    // This area begins at x = 8, where the tree ends. The even children reach that face, and the
    // area's own faces at y = 0 and z = 0 touch the lower ones among them; the odd children end at
    // x = 0.
    tree.RetrieveTreesInArea(Box::Around({12, 4, 4}, {4, 4, 4}), touched);
    EXPECT_THAT(touched, ElementsAre(&tree, tree.SubTree(0), tree.SubTree(2), tree.SubTree(4), tree.SubTree(6)));
}

TEST(Trees, OnAPlaneFarEdgesAreTheNeighbours) {
    QVQuadTree tree(Rectangle::Around({}, {8, 8}), 1);
    QVQuadTreeItem outside{{9, 0, 0}}, inside{{-1, -1, 5}};
    tree.Insert(outside);
    EXPECT_THAT(tree.Items(), ElementsAre(&outside)) << "as long as it hasn't split";
    tree.Remove(outside);
    EXPECT_THAT(tree.Items(), IsEmpty());
    tree.Insert(outside);
    // The split hands both items down, and the one at x = 9 is lost, because no child of the
    // square from -4 to 4 contains it.
    tree.Insert(inside);
    EXPECT_THAT(tree.SubTree(1)->Items(), ElementsAre(&inside));
    std::vector<QVQuadTreeItem*> found;
    tree.RetrieveObjectsInArea(Rectangle::Around({-6, 0}, {4, 8}), found, true);
    EXPECT_THAT(found, IsEmpty()) << "rectangles that touch don't overlap";
    // The area runs from -4 to -2 and misses the item at -1, but overlaps its node, which runs
    // from -4 to 0. Only the query for whole nodes therefore returns it.
    tree.RetrieveObjectsInArea(Rectangle::Around({-3, -3}, {2, 2}), found);
    EXPECT_THAT(found, IsEmpty());
    tree.RetrieveObjectsInArea(Rectangle::Around({-3, -3}, {2, 2}), found, true);
    EXPECT_THAT(found, ElementsAre(&inside));
    // Remove finds the node by the item's position, which must still be the one it was inserted
    // with.
    tree.Remove(inside);
    EXPECT_THAT(tree.SubTree(1)->Items(), IsEmpty());
    tree.Clear();
    EXPECT_FALSE(tree.IsSplit());
}

TEST(Trees, FindWhatAPlainSearchFindsAlsoAmongEqualPoints) {
    QVOcTree boxes(Box::Around({}, {200, 200, 200}), 4);
    QVQuadTree plane(Rectangle::Around({}, {400, 400}), 4);
    std::vector<QVOcTreeItem> items(2000);
    for (QVOcTreeItem& item : items) {
        const auto any = [] { return float(platform::Random::Range(-200, 200)); };
        item.position = {any(), any(), any()};
    }
    // Each split hands all fifty to the same child, which again exceeds its capacity of 4, so only
    // the depth limit ends the splitting.
    for (size_t i = 0; i < 50; ++i) items[i].position = {7, 7, 7};
    for (QVOcTreeItem& item : items) boxes.Insert(item), plane.Insert(item);
    const auto expectSame = [&](const auto& tree, const auto& area) {
        std::vector<QVOcTreeItem*> found, wanted;
        tree.RetrieveObjectsInArea(area, found);
        for (QVOcTreeItem& item : items)
            if (area.Contains(item.position)) wanted.push_back(&item);
        // The tree returns items node by node, so the order is left open, but an item found twice
        // would fail.
        EXPECT_THAT(found, testing::UnorderedElementsAreArray(wanted));
    };
    expectSame(boxes, Box::Around({10, 0, -20}, {60, 40, 90}));
    expectSame(plane, Rectangle::Around({10, 0}, {120, 80}));
}

TEST(Trees, LoseNoPointBetweenChildren) {
    // Uneven numbers make the borders round, where a gap between neighbours could swallow a point.
    const Vector3 centre{0.1f, -71.3f, 333.3f}, extents{61.7f, 123.456f, 0.7f};
    QVOcTree boxes(Box::Around(centre, extents), 1);
    QVQuadTree plane(Rectangle::Around({centre.x, centre.y}, {2 * extents.x, 2 * extents.y}), 1);
    std::vector<QVOcTreeItem> items(500);
    const auto any = [](float about, float by) { return platform::Random::Range(about - by, about + by); };
    for (size_t i = 0; i < items.size(); ++i) {
        items[i].position = {any(centre.x, extents.x), any(centre.y, extents.y), any(centre.z, extents.z)};
        // Every fifth point goes to the middle in x, where the first split puts its border.
        if (i % 5 == 0) items[i].position.x = centre.x;
        boxes.Insert(items[i]);
        plane.Insert(items[i]);
    }
    std::vector<QVOcTreeItem*> found;
    boxes.RetrieveObjectsInArea(boxes.GetBoundary(), found);
    // The count shows lost points as well as points that two children hold.
    EXPECT_EQ(found.size(), items.size());
    found.clear();
    plane.RetrieveObjectsInArea(plane.GetBoundary(), found);
    EXPECT_EQ(found.size(), items.size());
}
