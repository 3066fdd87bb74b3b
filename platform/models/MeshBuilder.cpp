/*
 * Turns simple bodies into vertices and triangles. The body methods append to one mesh through
 * AddVertex, which applies the current place, colours and joint, and then join the vertices by
 * index, mostly with AddGrid. The level reduces sides, rings and rows on the way. Take comes last:
 * it merges equal vertices and leaves the builder's mesh empty.
 */
#include "platform/models/MeshBuilder.h"

#include <algorithm>
#include <string_view>
#include <unordered_map>

namespace platform {

MeshBuilder& MeshBuilder::From(Vector3 position, Vector3 degrees) {
    // Setting both lets a body be added without a call to At. Later calls to At start from base
    // again, so they do not pile up.
    base = place = {position, Quaternion::Euler(degrees)};
    return *this;
}

MeshBuilder& MeshBuilder::At(Vector3 position, Vector3 degrees, Vector3 scale) {
    place = base * Placement{position, Quaternion::Euler(degrees), scale};
    return *this;
}

MeshBuilder& MeshBuilder::Paint(Color toBottom, Color toTop) {
    bottom = toBottom, top = toTop, shines = false;
    return *this;
}

MeshBuilder& MeshBuilder::Shine(Color toBottom, Color toTop) {
    // Paint comes first because it switches shining off.
    Paint(toBottom, toTop).shines = true;
    return *this;
}

MeshBuilder& MeshBuilder::OnJoint(int to) {
    joint = uint8_t(to);
    return *this;
}

int MeshBuilder::Sides(int wanted) const {
    // A wanted 12 becomes 12, 6 or 4 by level. The lower bounds keep thin bodies from collapsing,
    // as fewer than 3 sides enclose nothing.
    return level == 0 ? wanted : level == 1 ? std::max(5, wanted / 2) : std::max(3, wanted / 3);
}

void MeshBuilder::AddVertex(Vector3 position, Vector3 normal, float share) {
    const Vector3 s = place.scale;
    // Dividing by the scale keeps normals upright on a stretched surface: {1, 1, 0} under a y
    // scale of 2 becomes {1, 0.5, 0} before the turn. No part of the scale may be 0.
    Vector3 turned = place.rotation * Vector3{normal.x / s.x, normal.y / s.y, normal.z / s.z};
    if (shines) turned = {};
    MeshVertex vertex{place.Apply(position), turned.Normalized(), 0, share, Lerp(bottom, top, share)};
    vertex.joints[0] = joint;
    mesh.vertices.push_back(vertex);
}

void MeshBuilder::AddGrid(uint32_t first, int columns, int rows) {
    // Rows lie one after another, each with one vertex more than it has cells: 4 columns make rows
    // of 5.
    const uint32_t width = uint32_t(columns) + 1;
    for (uint32_t row = 0; row < uint32_t(rows); ++row)
        for (uint32_t column = 0; column < uint32_t(columns); ++column) {
            const uint32_t at = first + row * width + column, above = at + width;
            auto place = [&](uint32_t corner) { return mesh.vertices[corner].position; };
            // Where a body ends in a point, half of the triangles have no area.
            if (place(above) != place(above + 1)) mesh.indices.insert(mesh.indices.end(), {at, above, above + 1});
            if (place(at) != place(at + 1)) mesh.indices.insert(mesh.indices.end(), {at, above + 1, at + 1});
        }
}

MeshBuilder& MeshBuilder::Turned(std::initializer_list<Ring> given, int sides, bool sharp) {
    sides = Sides(sides);
    // A copy, since the coarse level removes entries. Of rings 0 to 4 it keeps 0, 2 and 4, and the
    // first and last always stay.
    std::vector<Ring> rings(given);
    // From afar every second bulge of a round body is enough.
    if (level > 1 && !sharp)
        for (size_t i = 1; i + 1 < rings.size(); ++i) rings.erase(rings.begin() + ptrdiff_t(i));
    // Colours run from the first ring to the last, so rings are given from the bottom up. A flat
    // body would divide by zero, hence the height of 1.
    float least = rings.front().height, most = rings.back().height;
    const float height = most > least ? most - least : 1;
    auto slope = [&](size_t i) {  // of the side above ring i, as a normal in the plane
        // From radius 2 at height 0 to radius 1 at height 3 this is {3, 1} before normalizing:
        // outwards and a little up.
        return Vector3{rings[i + 1].height - rings[i].height, rings[i].radius - rings[i + 1].radius, 0}.Normalized();
    };
    auto addRing = [&](const Ring& ring, Vector3 normal) {
        for (int side = 0; side <= sides; ++side) {
            // The remainder gives the last corner exactly the angle of the first, so that Take can
            // merge the two.
            const float angle = float(side % sides) * 6.2831853f / float(sides), x = std::cos(angle), z = std::sin(angle);
            AddVertex({x * ring.radius, ring.height, z * ring.radius}, {x * normal.x, normal.y, z * normal.x},
                      (ring.height - least) / height);
        }
    };
    uint32_t first = uint32_t(mesh.vertices.size());
    // Each band gets two rings of its own with the band's normal. Sharing a ring between bands
    // would smooth the edge away.
    if (sharp) {
        for (size_t i = 0; i + 1 < rings.size(); ++i) {
            first = uint32_t(mesh.vertices.size());
            addRing(rings[i], slope(i));
            addRing(rings[i + 1], slope(i));
            AddGrid(first, sides, 1);
        }
        return *this;
    }
    for (size_t i = 0; i < rings.size(); ++i) {
        // An end ring has only one side to follow; those between take the direction halfway
        // between their two sides.
        Vector3 normal = i == 0 ? slope(0) : i + 1 == rings.size() ? slope(i - 1) : slope(i - 1) + slope(i);
        addRing(rings[i], normal.Normalized());
    }
    AddGrid(first, sides, int(rings.size()) - 1);
    return *this;
}

Mesh MeshBuilder::Take() {
    // Round bodies begin and end their rings in the same corners.
    std::unordered_map<std::string_view, uint32_t> known;
    std::vector<uint32_t> to;
    Mesh made;
    made.vertices.reserve(mesh.vertices.size());
    for (const MeshVertex& vertex : mesh.vertices) {
        // Vertices merge only if all bytes agree, normals and colours included, so sharp edges
        // survive. The views point into mesh.vertices, which must stay untouched until the lookups
        // are done.
        const std::string_view bytes(reinterpret_cast<const char*>(&vertex), sizeof vertex);
        const auto [at, isNew] = known.emplace(bytes, uint32_t(made.vertices.size()));
        if (isNew) made.vertices.push_back(vertex);
        to.push_back(at->second);
    }
    made.indices.reserve(mesh.indices.size());
    for (uint32_t index : mesh.indices) made.indices.push_back(to[index]);
    mesh = {};
    return made;
}

MeshBuilder& MeshBuilder::Cylinder(float bottomRadius, float topRadius, float height, int sides) {
    // The rings of radius 0 close the bottom and the top.
    return Turned({{0, 0}, {bottomRadius, 0}, {topRadius, height}, {0, height}}, sides, true);
}

MeshBuilder& MeshBuilder::Box(Vector3 size) {
    const Vector3 half = size / 2;
    for (int axis = 0; axis < 3; ++axis)
        for (float side : {-1.f, 1.f}) {
            const uint32_t first = uint32_t(mesh.vertices.size());
            const Vector3 normal{axis == 0 ? side : 0, axis == 1 ? side : 0, axis == 2 ? side : 0};
            // On the top and bottom faces Up would be parallel to the normal and the cross product
            // zero.
            const Vector3 up = axis == 1 ? Vector3::Forward() : Vector3::Up(), across = Cross(normal, up);
            for (Vector2 corner : {Vector2{-1, -1}, {-1, 1}, {1, 1}, {1, -1}}) {
                Vector3 at = (normal + across * corner.x + up * corner.y) * half;
                // Corners are reckoned about the middle, then lifted by half the height so that
                // the box stands on y 0.
                AddVertex(at + Vector3{0, half.y, 0}, normal, at.y / size.y + 0.5f);
            }
            for (uint32_t corner : {0u, 1u, 2u, 0u, 2u, 3u}) mesh.indices.push_back(first + corner);
        }
    return *this;
}

MeshBuilder& MeshBuilder::Ball(Vector3 radii, int sides) {
    sides = Sides(sides);
    // With 12 sides wanted, the levels get 6, 3 and 2 rows.
    const int rows = level < 2 ? std::max(3, sides / 2) : 2;
    const uint32_t first = uint32_t(mesh.vertices.size());
    for (int row = 0; row <= rows; ++row) {
        const float tilt = 3.14159265f * float(row) / float(rows), y = -std::cos(tilt);
        // The sine of a rounded pi is not quite 0, and AddGrid finds the empty triangles at the
        // poles by comparing positions exactly.
        const float ring = row == 0 || row == rows ? 0 : std::sin(tilt);
        for (int side = 0; side <= sides; ++side) {
            const float angle = float(side % sides) * 6.2831853f / float(sides);
            const Vector3 unit{std::cos(angle) * ring, y, std::sin(angle) * ring};
            AddVertex(unit * radii, {unit.x / radii.x, unit.y / radii.y, unit.z / radii.z}, y * 0.5f + 0.5f);
        }
    }
    AddGrid(first, sides, rows);
    return *this;
}

MeshBuilder& MeshBuilder::Limb(Vector3 from, Vector3 to, float fromRadius, float toRadius, int sides) {
    // Turned works in the current place, so the limb borrows it and puts it back at the end.
    const Placement before = place;
    const float length = Distance(from, to), round = 0.7f;
    // The two ends must differ, or this divides by zero.
    Vector3 up = (to - from) / length;
    // The quarter turn brings y onto z, which LookRotation then points along the limb. The second
    // direction changes near z because it must not be parallel to the first.
    Quaternion turn = Quaternion::LookRotation(up, std::fabs(up.z) > 0.9f ? Vector3::Up() : Vector3::Forward()) *
                      Quaternion::AngleAxis(90, Vector3::Right());
    place = before * Placement{from, turn, {1, 1, 1}};
    // The rounded ends reach beyond both points by their radii. A radius of 0.5 puts the middle
    // ring of the cap at 0.35 out and 0.35 down, about halfway round the quarter circle.
    if (level == 0)
        Turned({{0, -fromRadius},
                {fromRadius * round, -fromRadius * round},
                {fromRadius, 0},
                {toRadius, length},
                {toRadius * round, length + toRadius * round},
                {0, length + toRadius}},
               sides);
    else if (level == 1)
        Turned({{0, -fromRadius}, {fromRadius, 0}, {toRadius, length}, {0, length + toRadius}}, sides);
    else
        Turned({{fromRadius, 0}, {toRadius, length}}, sides);  // its ends are hidden
    place = before;
    return *this;
}

void MeshBuilder::AddFan(std::span<const Vector2> corners, float z, float facing) {
    // All triangles start at corner 0, so the outline should be convex: four corners give 0 1 2
    // and 0 2 3, with the last two swapped when facing is positive.
    const uint32_t first = uint32_t(mesh.vertices.size()), count = uint32_t(corners.size());
    for (Vector2 corner : corners) AddVertex({corner.x, corner.y, z}, {0, 0, facing}, 0.5f);
    for (uint32_t i = 1; i + 1 < count; ++i)
        for (uint32_t corner : {0u, facing < 0 ? i : i + 1, facing < 0 ? i + 1 : i})
            mesh.indices.push_back(first + corner);
}

MeshBuilder& MeshBuilder::Plate(std::span<const Vector2> corners, float thickness) {
    const float half = thickness / 2;
    AddFan(corners, -half, -1);
    AddFan(corners, half, 1);
    for (size_t i = 0; i < corners.size(); ++i) {
        const Vector2 a = corners[i], b = corners[(i + 1) % corners.size()];
        const uint32_t first = uint32_t(mesh.vertices.size());
        // Points outwards for clockwise corners: from {0, 0} to {0, 1} it is {-1, 0}, to the left.
        const Vector3 normal = Vector3{a.y - b.y, b.x - a.x, 0}.Normalized();
        for (Vector3 at : {Vector3{a.x, a.y, -half}, {a.x, a.y, half}, {b.x, b.y, half}, {b.x, b.y, -half}})
            AddVertex(at, normal, 0.5f);
        for (uint32_t corner : {0u, 1u, 2u, 0u, 2u, 3u}) mesh.indices.push_back(first + corner);
    }
    return *this;
}

}  // namespace platform
