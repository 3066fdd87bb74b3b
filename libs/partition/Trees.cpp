/*
 * Halves regions for the partition tree, tests them against points and each other, and draws the
 * result. The tree hands an item to the first child that contains it, so the children that Child
 * cuts must together cover their parent under the rules of Contains: a box includes all its faces,
 * a rectangle only its near edges.
 */
#include "libs/partition/Trees.h"

#include "libs/common/QVGizmoUtility.h"

namespace QVPartition {

using platform::Color;

// A point is a box without size, so the inclusive comparisons of Overlaps also accept it on a
// face.
bool Box::Contains(const Vector3& point) const { return Overlaps({point, point}); }
bool Box::Overlaps(const Box& other) const {
    return min.x <= other.max.x && other.min.x <= max.x && min.y <= other.max.y && other.min.y <= max.y &&
           min.z <= other.max.z && other.min.z <= max.z;
}
// Neighbours share the numbers of their border, so that no point falls between them.
Box Box::Child(int index) const {
    // A set bit picks the lower half of its axis: of a box from -8 to 8, child 0 gets 0 to 8 on
    // all axes, and child 1 gets -8 to 0 in x.
    const Vector3 middle = (min + max) / 2;
    Box child = *this;
    (index & 1 ? child.max : child.min).x = middle.x;
    (index & 2 ? child.max : child.min).y = middle.y;
    (index & 4 ? child.max : child.min).z = middle.z;
    return child;
}
void Box::Draw(Color color) const { QVGizmoUtility::OnDrawWireCube(color, (min + max) / 2, max - min); }

bool Rectangle::Contains(const Vector3& point) const {
    return min.x <= point.x && point.x < max.x && min.y <= point.y && point.y < max.y;
}
bool Rectangle::Overlaps(const Rectangle& other) const {
    return min.x < other.max.x && other.min.x < max.x && min.y < other.max.y && other.min.y < max.y;
}
Rectangle Rectangle::Child(int index) const {
    const Vector2 middle = (min + max) / 2;
    // Children go round the middle, not by bits: 0 has high x and low y, 1 both low, 2 low x and
    // high y, 3 both high.
    Rectangle child = *this;
    (index == 0 || index == 3 ? child.min : child.max).x = middle.x;
    (index >= 2 ? child.min : child.max).y = middle.y;
    return child;
}
void Rectangle::Draw(Color color) const {
    const Vector2 middle = (min + max) / 2, size = max - min;
    QVGizmoUtility::OnDrawWireCube(color, {middle.x, 0, middle.y}, {size.x, 0, size.y});
}

template <class Region>
void QVPartitionTree<Region>::DrawDebug() const {
    constexpr float kRay = 3;
    boundary.Draw(Color::Hex(0x0000FF));
    for (const Item* item : cachedTreeItems) {
        const Vector3 at = Region::InWorld(item->position);
        for (const Vector3& way : {Vector3{0, kRay, 0}, Vector3{0, 0, kRay}, Vector3{kRay, 0, 0}})
            QVGizmoUtility::OnDrawLine(Color::Hex(0xFFEB04), at - way, at + way);
    }
    for (const auto& child : cachedSubTrees)
        if (child) child->DrawDebug();
}
// The body of DrawDebug is seen only here, so another kind of region needs its own line.
template void QVPartitionTree<Box>::DrawDebug() const;
template void QVPartitionTree<Rectangle>::DrawDebug() const;

}  // namespace QVPartition
