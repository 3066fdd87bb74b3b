/*
 * Makes a ground mesh on waking, cuts it into squares that are each drawn by a view of their own,
 * and stands props and lamps on it. The ids that WakeUp gets from the renderer are kept until
 * OnDestroy hands them back. Placing asks heightAt rather than the mesh, so it does not depend on
 * the ground having been built.
 */
#include "platform/models/Landscape.h"

#include <cmath>
#include <unordered_map>

#include "platform/models/MeshBuilder.h"
#include "platform/models/ModelView.h"
#include "platform/render/Renderer.h"
#include "platform/scene/Object.h"

namespace platform {

// In squares, so that only those in sight are drawn.
static std::vector<Mesh> Squares(const Mesh& ground, float side) {
    struct Square {
        Mesh mesh;
        std::unordered_map<uint32_t, uint32_t> places;  // of the ground's vertices
    };
    std::map<std::pair<int, int>, Square> squares;
    for (size_t i = 0; i < ground.indices.size(); i += 3) {
        // The first corner decides for the whole triangle, so none is cut and a square may reach a
        // little over its edge.
        const Vector3 at = ground.vertices[ground.indices[i]].position;
        // Rounding down keeps the squares on both sides of zero apart: with side 40, x -1 falls in
        // square -1, where a plain cast would give 0.
        Square& square = squares[{int(std::floor(at.x / side)), int(std::floor(at.z / side))}];
        for (size_t corner = i; corner < i + 3; ++corner) {
            const uint32_t from = ground.indices[corner];
            // The size is read before the vertex is added, so it is the new vertex's index. A
            // vertex already known keeps its first one.
            const auto [place, isNew] = square.places.emplace(from, uint32_t(square.mesh.vertices.size()));
            if (isNew) square.mesh.vertices.push_back(ground.vertices[from]);
            square.mesh.indices.push_back(place->second);
        }
    }
    std::vector<Mesh> made;
    for (auto& [place, square] : squares) made.push_back(std::move(square.mesh));
    return made;
}

void Landscape::WakeUp() {
    Renderer* renderer = Renderer::Main();
    if (!renderer) return;
    constexpr float kCell = 2, kTexturePerMetre = 0.25f, kSquare = 40;
    MeshBuilder builder;
    // A size of 160 gives 80 cells. With 161 it is still 80, each slightly wider than kCell,
    // because Ground divides the size by the count.
    builder.Ground(size, int(size / kCell), kTexturePerMetre, heightAt, colorAt);
    grain = renderer->AddTexture(MakeGroundGrain(), {.repeats = true, .shrinks = true});
    Object* ground = Object::Create("ground", Owner());
    for (const Mesh& square : Squares(builder.Take(), kSquare)) {
        meshes.push_back(renderer->AddMesh(square));
        ground->Add<MeshView>(meshes.back(), Material{.texture = grain, .castsShadow = false});
    }
}

void Landscape::OnDestroy() {
    Renderer* renderer = Renderer::Main();
    // After a WakeUp without a renderer there are no meshes, and no grain to give back either.
    if (!renderer || meshes.empty()) return;
    for (MeshId mesh : meshes) renderer->RemoveMesh(mesh);
    renderer->RemoveTexture(grain);
}

Object* Landscape::Stand(const char* name, Vector3 above) {
    Object* object = Object::Create(name, Owner());
    object->SetLocalPosition({above.x, above.y + heightAt(above.x, above.z), above.z});
    return object;
}

Object* Landscape::Place(Prop prop, Vector3 above, float turn, float scale, uint32_t seed) {
    Object* object = Stand("prop", above);
    object->SetLocalRotation(Quaternion::Euler({0, turn, 0}));
    object->SetScale({scale, scale, scale});
    // Looking up a new pair leaves an empty reference, which is filled once. Turn and scale belong
    // to the object, so they need no model of their own.
    AssetRef<ModelAsset>& model = props[{prop, seed}];
    if (!model) model = MakeProp(prop, seed);
    object->Add<ModelView>(model);
    return object;
}

void Landscape::PlaceLamp(Vector3 above, Color color, float reach) {
    Stand("lamp", above)->Add<LampView>(color, reach);
}

}  // namespace platform
