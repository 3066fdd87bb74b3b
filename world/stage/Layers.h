#pragma once
#include <cstdint>

// The layers of the world's objects, by which cameras, rays and touches choose. StageLayerHelper names those of kinds.
enum class Layer : int {
    Grass = 7,  // seen only nearby
    Hero,
    Boss,
    Monster,
    NPC,
    Ground,
    MyPlayer,
    Unit,
    MapObject,
    MapObjectByNotDither,  // never see-through
    Count,
};
constexpr uint32_t MaskOf(auto... layers) { return ((1u << int(layers)) | ...); }
