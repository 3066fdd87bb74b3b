#include "platform/models/Landscape.h"

#include "platform/models/MeshBuilder.h"
#include "platform/models/ModelView.h"
#include "platform/render/Renderer.h"
#include "platform/scene/Object.h"

namespace platform {

void Landscape::WakeUp() {
    Renderer* renderer = Renderer::Main();
    if (!renderer) return;
    constexpr float kCell = 2, kTexturePerMetre = 0.25f;
    MeshBuilder builder;
    builder.Ground(size, int(size / kCell), kTexturePerMetre, heightAt, colorAt);
    mesh = renderer->AddMesh(builder.Take());
    grain = renderer->AddTexture(MakeGroundGrain(), {.repeats = true, .shrinks = true});
    Object::Create("ground", Owner())->Add<MeshView>(mesh, Material{.texture = grain});
}

void Landscape::OnDestroy() {
    Renderer* renderer = Renderer::Main();
    if (!renderer || !mesh) return;
    renderer->RemoveMesh(mesh);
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
    AssetRef<ModelAsset>& model = props[{prop, seed}];
    if (!model) model = MakeProp(prop, seed);
    object->Add<ModelView>(model);
    return object;
}

void Landscape::PlaceLamp(Vector3 above, Color color, float reach) {
    Stand("lamp", above)->Add<LampView>(color, reach);
}

}  // namespace platform
