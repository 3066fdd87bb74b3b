#pragma once
#include <span>
#include <vector>

#include "platform/render/Frame.h"

namespace platform {

// What the renderer remembers of a mesh beside its triangles.
struct MeshInfo {
    Vector3 centre;
    float radius = 0;
    float texturePerMetre = 0;   // how often it goes across, on average
    std::vector<int> triangles;  // of each level, fine to coarse; none once it was removed

    static MeshInfo Of(std::span<const Mesh> levels);
};

// One call: many of the same mesh and material.
struct Batch {
    Material material;
    MeshId mesh;
    int level;
    int stride;  // rows an instance: 3 for each joint, then tint, rim and dissolve
    bool seeThrough, hasEffects;
    uint32_t firstRow, count;
};

// Sorts a pass's draws into as few calls as possible. Knows no graphics card, so a test can watch it.
class Batches {
public:
    static constexpr int kRowsPerCall = 1024;  // as many as every card takes at once
    static constexpr int kRowAlignment = 16;   // the first row of a call
    static constexpr int kEffectRows = 3;

    struct Row {
        float x, y, z, w;
    };
    std::vector<Row> rows;
    std::vector<Batch> batches;
    int drawn = 0, hidden = 0;

    struct View {
        Matrix4 viewProjection;
        Vector3 eye;
        float pixelsPerMetre = 0;  // at one metre's distance, or at any without perspective
        bool perspective = true;
        bool onlyShadows = false;
    };
    void Build(const Pass& pass, const View& view, const std::vector<MeshInfo>& meshes);

private:
    struct Item {
        Material material;
        MeshId mesh;
        int level, stride;
        bool seeThrough, hasEffects, isWide;
        float distance, pixels;  // from the eye; across on the screen
        uint32_t draw;

        bool IsLike(const Item& o) const;
        bool operator<(const Item& o) const;
    };
    void Pack(const Pass& pass, const MeshDraw& draw, Batch& into);

    std::vector<Item> items;
};

}  // namespace platform
