#pragma once
#include <algorithm>
#include <array>
#include <memory>
#include <vector>

#include "platform/math/Color.h"
#include "platform/math/Vector.h"

// Finds the points in an area without asking all of them. A node that holds more items than it should splits into equal
// children and hands them down. The items stay their owner's, who takes one out before it moves or goes.
//
//     QVPartition::QVOcTree tree(QVPartition::Box::Around({0, 0, 0}, {200, 200, 200}), 8);
//     tree.Insert(item);
//     tree.RetrieveObjectsInArea(QVPartition::Box::Around(player, {10, 10, 10}), near);
namespace QVPartition {

using platform::Vector2, platform::Vector3;

struct QVIPartitionTreeItem {
    Vector3 position;
    const Vector3& GetCenter() const { return position; }
};
using QVOcTreeItem = QVIPartitionTreeItem;
using QVQuadTreeItem = QVIPartitionTreeItem;  // its z doesn't count

// A box with its faces: boxes that touch overlap. A point on the face between two children is the first one's.
struct Box {
    static constexpr int kChildren = 8;
    Vector3 min, max;

    static Box Around(const Vector3& centre, const Vector3& extents) { return {centre - extents, centre + extents}; }
    bool Contains(const Vector3& point) const;
    bool Overlaps(const Box& other) const;
    Box Child(int index) const;
    void Draw(platform::Color color) const;
    static Vector3 InWorld(const Vector3& point) { return point; }
};

// A rectangle without its far edges: rectangles that only touch don't overlap. Its y is the world's z.
struct Rectangle {
    static constexpr int kChildren = 4;
    Vector2 min, max;

    static Rectangle Around(const Vector2& centre, const Vector2& size) {
        return {centre - size / 2, centre + size / 2};
    }
    bool Contains(const Vector3& point) const;
    bool Overlaps(const Rectangle& other) const;
    Rectangle Child(int index) const;
    void Draw(platform::Color color) const;
    static Vector3 InWorld(const Vector3& point) { return {point.x, 0, point.y}; }
};

template <class Region>
class QVPartitionTree {
public:
    using Item = QVIPartitionTreeItem;
    QVPartitionTree(const Region& boundary, int capacity) : boundary(boundary), capacity(capacity) {
        cachedTreeItems.reserve(size_t(std::max(capacity, 0)));
    }

    const Region& GetBoundary() const { return boundary; }
    bool IsSplit() const { return cachedSubTrees[0] != nullptr; }
    const std::vector<Item*>& Items() const { return cachedTreeItems; }
    const QVPartitionTree* SubTree(int index) const { return cachedSubTrees[size_t(index)].get(); }

    // What lies outside is left out; until it splits, a quad tree takes everything.
    void Insert(Item& item) {
        if constexpr (Region::kChildren == Box::kChildren)
            if (!boundary.Contains(item.position)) return;
        if (IsSplit()) return HandDown(item);
        cachedTreeItems.push_back(&item);
        if (int(cachedTreeItems.size()) <= capacity || depth == kDeepest) return;
        for (int i = 0; i < Region::kChildren; ++i) {
            auto& child = cachedSubTrees[size_t(i)];
            child = std::make_unique<QVPartitionTree>(boundary.Child(i), capacity);
            child->depth = depth + 1;
        }
        for (; !cachedTreeItems.empty(); cachedTreeItems.pop_back()) HandDown(*cachedTreeItems.back());
    }
    void Remove(const Item& item) {
        std::erase(cachedTreeItems, &item);
        if (const int cell = GetCellToInsertObject(item.position); cell >= 0)
            cachedSubTrees[size_t(cell)]->Remove(item);
    }
    void Clear() {
        cachedTreeItems.clear();
        for (auto& child : cachedSubTrees) child.reset();
    }

    int GetCellToInsertObject(const Vector3& point) const {  // -1 for none
        for (int i = 0; i < Region::kChildren; ++i)
            if (cachedSubTrees[size_t(i)] && cachedSubTrees[size_t(i)]->boundary.Contains(point)) return i;
        return -1;
    }

    // Both add to the list, a node before its children.
    void RetrieveTreesInArea(const Region& area, std::vector<const QVPartitionTree*>& result) const {
        if (!boundary.Overlaps(area)) return;
        result.push_back(this);
        for (const auto& child : cachedSubTrees)
            if (child) child->RetrieveTreesInArea(area, result);
    }
    // With all of what the nodes there hold, also beside the area, it needn't look at each item.
    void RetrieveObjectsInArea(const Region& area, std::vector<Item*>& result, bool allObjectsInNodes = false) const {
        if (!boundary.Overlaps(area)) return;
        for (Item* item : cachedTreeItems)
            if (allObjectsInNodes || area.Contains(item->position)) result.push_back(item);
        for (const auto& child : cachedSubTrees)
            if (child) child->RetrieveObjectsInArea(area, result, allObjectsInNodes);
    }

    // For this frame: its nodes in blue, yellow rays at its items.
    void DrawDebug() const;

private:
    static constexpr int kDeepest = 16;  // points that so many splits don't separate stay together
    void HandDown(Item& item) {
        const int cell = GetCellToInsertObject(item.position);
        if (cell >= 0) cachedSubTrees[size_t(cell)]->Insert(item);
    }

    std::vector<Item*> cachedTreeItems;
    std::array<std::unique_ptr<QVPartitionTree>, size_t(Region::kChildren)> cachedSubTrees;
    Region boundary;
    int capacity, depth = 0;
};

using QVOcTree = QVPartitionTree<Box>;
using QVQuadTree = QVPartitionTree<Rectangle>;

}  // namespace QVPartition
