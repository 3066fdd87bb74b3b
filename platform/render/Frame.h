#pragma once
#include <vector>

#include "platform/math/Rect.h"
#include "platform/render/Camera.h"
#include "platform/render/Mesh.h"

namespace platform {

class DrawList;

// 0 is none: white on a mesh, the atlas in a 2D list, the window as a target.
using TextureId = uint32_t;
using MeshId = uint32_t;

struct Material {
    TextureId texture = 0;
    bool lit = true;
    bool bothSides = false;
    bool castsShadow = true;
    bool additive = false;  // light that hides nothing

    auto operator<=>(const Material&) const = default;
};

// What changes from one figure to the next, without a draw of its own.
struct Look {
    Color tint{};                    // see-through when its alpha says so
    Color rim = {255, 255, 255, 0};  // light along the outline, as strong as its alpha
    Color dissolveEdge = {255, 160, 60};
    float dissolved = 0;  // 1: nothing left
};

struct MeshDraw {
    MeshId mesh = 0;
    Material material{};
    Look look{};
    Placement placement{};
    // Of a skinned mesh, in the pass's joints.
    uint32_t firstJoint = 0, jointCount = 0;
};

// A small picture that always faces the camera. Without a texture it is a soft disc.
struct Sprite {
    Vector3 position{};
    float size = 1;  // across, in metres
    Color color{};
    float turn = 0;  // radians
    TextureId texture = 0;
    bool additive = true;
};

struct Sun {
    Vector3 direction{-0.4f, -0.8f, 0.45f};  // in which its light falls
    Color color{214, 198, 172};
    Color skyLight{112, 124, 148}, groundLight{70, 70, 66};  // what reaches the shade, from above and below
    Vector3 shadowCentre;
    float shadowReach = 0;  // metres around the centre within which things cast shadows; 0: none do
};

struct Lamp {
    Vector3 position{};
    float reach = 6;
    Color color{};
};

struct Fog {
    Color color{};
    float start = 0, end = 0;  // none when they are equal
};

struct Sky {
    Color above, horizon;
    float sunGlow = 0.5f;
};

// One look at one set of things. A frame is a list of them, each drawn over what the ones before left.
struct Pass {
    TextureId target = 0;
    Rect area{0, 0, 1, 1};  // of the target, y down

    // First what is there already is blurred, then wiped.
    float blur = 0;  // radius in pixels
    bool clearsColor = false, clearsDepth = true;
    Color clear{0, 0, 0};

    Camera camera;
    Sun sun;
    Fog fog;
    const Sky* sky = nullptr;
    std::vector<Lamp> lamps;  // the nearest four count
    std::vector<MeshDraw> draws;
    std::vector<Matrix4> joints;  // from the mesh at rest to its pose, without the placement
    std::vector<Sprite> sprites;

    const DrawList* list = nullptr;  // over it all, in pixels of the target
};

struct Frame {
    std::vector<Pass> passes;

    // The next frame's passes take over the memory of this one's, which may be a megabyte.
    void Clear();
    Pass& Add();

private:
    std::vector<Pass> before;
};

}  // namespace platform
