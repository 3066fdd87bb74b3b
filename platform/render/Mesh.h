#pragma once
#include <cstdint>
#include <vector>

#include "platform/math/Color.h"
#include "platform/math/Vector.h"

namespace platform {

struct MeshVertex {
    Vector3 position{}, normal{};
    float u = 0, v = 0;
    Color color{};
    uint8_t joints[4] = {};
    uint8_t weights[4] = {255, 0, 0, 0};  // add up to 255
};

// Triangles whose corners run clockwise, seen from outside.
struct Mesh {
    std::vector<MeshVertex> vertices;
    std::vector<uint32_t> indices;
};

}  // namespace platform
