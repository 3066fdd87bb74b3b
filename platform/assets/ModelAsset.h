#pragma once
#include "platform/assets/Asset.h"
#include "platform/math/Color.h"
#include "platform/math/Vector.h"
#include "platform/render/Mesh.h"

namespace platform {

// A figure or thing with its pictures, bones and movements, in the world's left-handed space.
struct ModelAsset final : Asset {
    struct Material {
        int picture = -1;  // in pictures
        Color color{};
        bool bothSides = false, seeThrough = false;
    };
    struct Node {
        std::string name;
        int parent = -1;  // always stands before its children
        Placement rest;
    };
    struct Part {
        Mesh mesh;
        Material material;
        int node = 0;                 // that it hangs on; a skinned part follows its skin instead
        int skin = -1;                // in skins
        std::vector<Mesh> coarser{};  // for when it is small on the screen
    };
    struct Skin {
        std::vector<int> joints;       // nodes, as the mesh's vertices count them
        std::vector<Matrix4> toJoint;  // from the mesh at rest into each joint's space
    };
    struct Track {
        enum class Of : uint8_t { Position, Rotation, Scale };
        int node = 0;
        Of of = Of::Position;
        bool stepped = false;
        std::vector<float> times;
        std::vector<Quaternion> values;  // positions and scales in x, y, z
    };
    struct Clip {
        std::string name;
        float seconds = 0;
        std::vector<Track> tracks;
    };

    std::vector<Node> nodes;
    std::vector<Part> parts;
    std::vector<Skin> skins;
    std::vector<Image> pictures;
    std::vector<Clip> clips;

    // Where it lacks the clip, the longest one that the name ends with: "Bow_Battle_Run" is "Battle_Run" or "Run".
    const Clip* FindClip(std::string_view clip) const;
    // Where each node stands below the model at a moment of a clip; at rest without one.
    void Pose(const Clip* clip, float seconds, std::vector<Placement>& nodesBelowModel) const;
};

}  // namespace platform
