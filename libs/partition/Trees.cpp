#include "libs/partition/Trees.h"

#include <cmath>

namespace QVPartition {

bool Box::Contains(const Vector3& point) const {
    return std::abs(point.x - centre.x) <= extents.x && std::abs(point.y - centre.y) <= extents.y &&
           std::abs(point.z - centre.z) <= extents.z;
}
bool Box::Overlaps(const Box& other) const {
    return std::abs(centre.x - other.centre.x) <= extents.x + other.extents.x &&
           std::abs(centre.y - other.centre.y) <= extents.y + other.extents.y &&
           std::abs(centre.z - other.centre.z) <= extents.z + other.extents.z;
}
Box Box::Child(int index) const {
    const auto side = [index](int bit, float half) { return index & bit ? -half : half; };
    const Vector3 half = extents * 0.5f;
    return {{centre.x + side(1, half.x), centre.y + side(2, half.y), centre.z + side(4, half.z)}, half};
}
std::vector<std::pair<Vector3, Vector3>> Box::Edges() const {
    std::vector<std::pair<Vector3, Vector3>> edges;
    const auto corner = [this](int index) {
        const auto side = [index](int bit, float by) { return index & bit ? by : -by; };
        return centre + Vector3{side(1, extents.x), side(2, extents.y), side(4, extents.z)};
    };
    for (int from = 0; from < 8; ++from)
        for (const int axis : {1, 2, 4})
            if (!(from & axis)) edges.emplace_back(corner(from), corner(from | axis));
    return edges;
}

bool Rectangle::Contains(const Vector3& point) const {
    return point.x >= xMin && point.x < xMin + width && point.y >= yMin && point.y < yMin + height;
}
bool Rectangle::Overlaps(const Rectangle& other) const {
    return xMin < other.xMin + other.width && other.xMin < xMin + width && yMin < other.yMin + other.height &&
           other.yMin < yMin + height;
}
Rectangle Rectangle::Child(int index) const {
    const bool isRight = index == 0 || index == 3, isFar = index >= 2;
    return {xMin + (isRight ? width / 2 : 0), yMin + (isFar ? height / 2 : 0), width / 2, height / 2};
}
std::vector<std::pair<Vector3, Vector3>> Rectangle::Edges() const {
    const Vector3 a{xMin, 0, yMin}, b{xMin + width, 0, yMin}, c{xMin + width, 0, yMin + height},
        d{xMin, 0, yMin + height};
    return {{a, b}, {b, c}, {c, d}, {d, a}};
}

}  // namespace QVPartition
