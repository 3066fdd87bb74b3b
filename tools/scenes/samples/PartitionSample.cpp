/*
 * Scatters random points, puts them into an octree or a quadtree, and asks it each frame for those
 * near the cube. Plant builds one tree and leaves the other pointer empty, and OnFrame takes the
 * one that is set. The trees and the list of found points refer to items, so items may change only
 * together with them.
 */
#include "tools/scenes/samples/PartitionSample.h"

#include "libs/common/QVGizmoUtility.h"
#include "platform/math/Random.h"

using namespace platform;
using namespace QVPartition;
using enum QVPartitionTest::PartitionType;

static constexpr float kReach = 200;  // from the middle to each side
static constexpr int kPoints = 100;

void QVPartitionTest::OnEnable() {
    // The cube is kept when the component is enabled again, but the points are planted anew.
    if (!overappedBound) {
        overappedBound = Object::Create("overappedBound", Owner());
        overappedBound->SetScale({100, 100, 100});
    }
    Plant(initType);
}

void QVPartitionTest::Plant(PartitionType type) {
    ocTree.reset();
    quadTree.reset();
    if (type == Type_OcTree)
        ocTree = std::make_unique<QVOcTree>(Box::Around({}, {kReach, kReach, kReach}), 1);
    else
        quadTree = std::make_unique<QVQuadTree>(Rectangle::Around({}, {2 * kReach, 2 * kReach}), 1);
    const auto any = [] { return Random::Range(-kReach, kReach); };
    items.clear();
    for (int i = 0; i < kPoints; ++i) items.push_back({{any(), any(), type == Type_OcTree ? any() : 0}});
    // A loop of its own, since a vector may move its items while it grows, and pointers to them
    // would then be lost.
    for (auto& item : items) ocTree ? ocTree->Insert(item) : quadTree->Insert(item);
}

static void AreaOf(const Placement& cube, Box& area) { area = Box::Around(cube.position, cube.scale / 2); }
static void AreaOf(const Placement& cube, Rectangle& area) {
    area = Rectangle::Around({cube.position.x, cube.position.z}, {cube.scale.x, cube.scale.z});
}

template <class Tree>
void QVPartitionTest::Ask(const Tree& tree) {
    // The tree's own kind of area, Box or Rectangle, which also picks the AreaOf that fills it.
    std::remove_cvref_t<decltype(tree.GetBoundary())> area;
    AreaOf(overappedBound->Local(), area);
    found.clear();
    tree.RetrieveObjectsInArea(area, found, true);
    tree.DrawDebug();
    for (const auto* item : found)
        QVGizmoUtility::OnDrawCube(Color::Hex(0x5CE65C), area.InWorld(item->position), {10, 10, 10});
    area.Draw(Color());
}

void QVPartitionTest::OnFrame() {
    if (!overappedBound) return;
    ocTree ? Ask(*ocTree) : Ask(*quadTree);
    QVGizmoUtility::OnDrawCube(Color::Hex(0xFFFFFF, 0.15f), overappedBound->Position(), overappedBound->Local().scale);
}
