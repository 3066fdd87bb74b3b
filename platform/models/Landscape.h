#pragma once
#include <functional>
#include <map>

#include "platform/models/Scenery.h"
#include "platform/render/Views.h"

namespace platform {

// Ground made by code, with things standing on it. Add it to an object, then shape it:
//
//     auto* land = Object::Create("land")->Add<Landscape>(160, heightAt, colorAt);
//     land->Place(Prop::Oak, {4, 0, 7}, 30);
class Landscape : public Component {
public:
    using HeightAt = std::function<float(float x, float z)>;
    using ColorAt = std::function<Color(float x, float z)>;
    // A square of so many metres about the object.
    Landscape(float size, HeightAt heightAt, ColorAt colorAt)
        : size(size), heightAt(std::move(heightAt)), colorAt(std::move(colorAt)) {}
    Landscape(const Landscape&) = delete;

    Object* Place(Prop prop, Vector3 above, float turn = 0, float scale = 1, uint32_t seed = 1);
    void PlaceLamp(Vector3 above, Color color, float reach);
    float Height(float x, float z) const { return heightAt(x, z); }

    void WakeUp() override;
    void OnDestroy() override;

private:
    Object* Stand(const char* name, Vector3 above);

    float size;
    HeightAt heightAt;
    ColorAt colorAt;
    std::vector<MeshId> meshes;
    TextureId grain = 0;
    std::map<std::pair<Prop, uint32_t>, AssetRef<ModelAsset>> props;  // equal ones are drawn together
};

}  // namespace platform
