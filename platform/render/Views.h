#pragma once
#include <array>
#include <memory>

#include "platform/render/Frame.h"
#include "platform/scene/Component.h"

namespace platform {

// Knows the live ones of a kind, in the order in which they came.
template <class T>
class Listed : public Component {
protected:
    friend void AddCameraPasses(Frame& frame);
    void OnEnable() override { all.push_back(static_cast<T*>(this)); }
    void OnDisable() override { std::erase(all, this); }
    static inline std::vector<T*> all;
};

// Shows a mesh where its object stands.
class MeshView : public Listed<MeshView> {
public:
    MeshView() = default;
    explicit MeshView(MeshId mesh, const Material& material = {}) : mesh(mesh), material(material) {}

    MeshId mesh = 0;
    Material material;
    Look look;
    Placement offset;             // from the object
    std::vector<Matrix4> joints;  // of a skinned mesh, from its rest to its pose
};

// A light that shines around its object.
class LampView : public Listed<LampView> {
public:
    LampView() = default;
    LampView(Color color, float reach) : color(color), reach(reach) {}

    Color color;
    float reach = 6;
};

// A soft spot of light that faces the camera: a flame, a spark, a window at night.
class GlowView : public Listed<GlowView> {
public:
    GlowView() = default;
    GlowView(Color color, float size) : color(color), size(size) {}

    Color color;
    float size = 1;  // across, in metres
};

// Sun, fog and sky. Cameras without their own share one, which a scene sets when it is built.
struct Surroundings {
    Sun sun;
    Fog fog;
    std::vector<Fog> fogs;  // for each distance from which the field's camera looks, the nearest first
    bool isFoggy = true;
    Sky sky;
    bool showsSky = true;

    static Surroundings& Shared();
};

// Shows what its object sees. Several are drawn in their order, each over the one before.
class CameraView : public Listed<CameraView> {
public:
    CameraView() = default;
    explicit CameraView(int order, uint32_t layers = ~0u) : order(order), layers(layers) {}

    // The first one that shows in the window; none in a scene without.
    static CameraView* Main();
    // Whether the middle of the object is on the picture of any of them, whatever may stand in front of it.
    static bool AnyShows(const Object& thing);

    Camera lens;  // its placement follows the object
    int order = 0;
    uint32_t layers = ~0u;          // bit n: objects of layer n are seen
    std::array<float, 32> reach{};  // how many metres into the picture those of a layer are; 0: all the way
    TextureId target = 0;
    Rect area{0, 0, 1, 1};
    bool clearsColor = true;
    Color background{0, 0, 0};
    float shadowReach = 30;  // metres in front of it; 0 for no shadows
    std::shared_ptr<Surroundings> surroundings;

    Camera Eye() const;
    // Pixels from the lower left corner of the window or target; z is the distance.
    Vector3 ToScreen(Vector3 point) const;
    Ray FromScreen(Vector2 pixel) const;

private:
    void OnEnable() override;
    Vector2 TargetSize() const;
};

// What a weak machine can do without.
struct SceneDetail {
    float shadows = 1;  // share of the way that shadows reach; 0: none
    int lamps = 4;      // the nearest ones
    static SceneDetail current;
};

// What all of them show, for the renderer.
void AddCameraPasses(Frame& frame);

}  // namespace platform
