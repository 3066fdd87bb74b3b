#pragma once
#include "platform/math/Color.h"
#include "platform/render/Frame.h"

namespace platform {

// Lines and bodies that show in the window for the frame in which somebody asks for them, to see what code thinks of
// the world. They cost nothing when nobody does.
class DebugDraw {
public:
    static void Line(Vector3 from, Vector3 to, Color color);
    // The mesh is known by its address, so it must live on.
    static void Body(const Mesh& mesh, const Placement& placement, Color color);

    static void AddTo(Pass& pass);
};

}  // namespace platform
