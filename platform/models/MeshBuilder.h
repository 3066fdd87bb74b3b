#pragma once
#include <initializer_list>
#include <span>

#include "platform/render/Mesh.h"

namespace platform {

// Makes meshes from simple bodies. What is set (place, colour, joint) holds for all that is added next.
class MeshBuilder {
public:
    // Level 0 is the finest; each further one has less than half of the triangles.
    explicit MeshBuilder(int level = 0) : level(level) {}

    // The same thing in several levels, as the renderer wants it: MeshBuilder::Levels(3, [](MeshBuilder& b) { ... })
    template <class F>
    static std::vector<Mesh> Levels(int count, F build) {
        std::vector<Mesh> made;
        for (int level = 0; level < count; ++level) {
            MeshBuilder builder(level);
            build(builder);
            made.push_back(builder.Take());
        }
        return made;
    }

    // Where the places given to At are counted from.
    MeshBuilder& From(Vector3 position, Vector3 degrees = {});
    MeshBuilder& At(Vector3 position, Vector3 degrees = {}, Vector3 scale = {1, 1, 1});
    MeshBuilder& Paint(Color to) { return Paint(to, to); }
    MeshBuilder& Paint(Color bottom, Color top);  // runs from one to the other along y of the body
    MeshBuilder& Shine(Color bottom, Color top);  // paints what is bright in the dark
    MeshBuilder& OnJoint(int to);

    // Small things that a coarse level leaves out.
    bool ShowsDetails() const { return level == 0; }
    int Level() const { return level; }

    // Bodies stand on y 0 unless they say otherwise.
    struct Ring {
        float radius, height;
    };
    // Turned about y: round all the way, or with the rings' edges sharp.
    MeshBuilder& Turned(std::initializer_list<Ring> rings, int sides = 12, bool sharp = false);
    MeshBuilder& Box(Vector3 size);
    MeshBuilder& Ball(Vector3 radii, int sides = 12);  // about its middle
    MeshBuilder& Cylinder(float bottomRadius, float topRadius, float height, int sides = 12);
    MeshBuilder& Limb(Vector3 from, Vector3 to, float fromRadius, float toRadius, int sides = 10);
    // A flat thing with a thickness along z: corners clockwise, seen from the front, at z -thickness/2.
    MeshBuilder& Plate(std::span<const Vector2> corners, float thickness);
    MeshBuilder& Plate(std::initializer_list<Vector2> corners, float thickness) {
        return Plate({corners.begin(), corners.size()}, thickness);
    }
    // Level ground of that size about the middle, cut into cells. heightAt(x, z) lifts it, colorAt paints it.
    template <class HeightAt, class ColorAt>
    MeshBuilder& Ground(float size, int cells, float texturePerMetre, HeightAt heightAt, ColorAt colorAt) {
        const uint32_t first = uint32_t(mesh.vertices.size());
        const float step = size / float(cells);
        for (int row = 0; row <= cells; ++row)
            for (int column = 0; column <= cells; ++column) {
                const float x = float(column) * step - size / 2, z = float(row) * step - size / 2, near = step / 2;
                Vector3 normal{heightAt(x - near, z) - heightAt(x + near, z), step,
                               heightAt(x, z - near) - heightAt(x, z + near)};
                mesh.vertices.push_back({{x, heightAt(x, z), z},
                                         normal.Normalized(),
                                         x * texturePerMetre,
                                         z * texturePerMetre,
                                         colorAt(x, z)});
            }
        AddGrid(first, cells, cells);
        return *this;
    }

    // Lets cloth follow several joints: change(vertex) for each one added since `first`.
    uint32_t VertexCount() const { return uint32_t(mesh.vertices.size()); }
    template <class F>
    MeshBuilder& Change(uint32_t first, F change) {
        for (uint32_t i = first; i < VertexCount(); ++i) change(mesh.vertices[i]);
        return *this;
    }

    Mesh Take();

private:
    int Sides(int wanted) const;
    void AddVertex(Vector3 position, Vector3 normal, float share);
    void AddGrid(uint32_t first, int columns, int rows);  // of columns + 1 times rows + 1 vertices, seen from above
    void AddFan(std::span<const Vector2> corners, float z, float facing);

    int level;
    Mesh mesh;
    Placement base, place;
    Color bottom, top;
    bool shines = false;
    uint8_t joint = 0;
};

}  // namespace platform
