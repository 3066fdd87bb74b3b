#pragma once
#include "platform/render/DebugDraw.h"

// Shapes in the world for one frame, to see what code thinks of it. Ask for them each frame:
//
//     void OnFrame() override { QVGizmoUtility::OnDrawWireSphere(kGreen, Owner()->Position(), reach); }
class QVGizmoUtility {
public:
    using Color = platform::Color;
    using Vector3 = platform::Vector3;

    static void OnDrawLine(Color color, Vector3 begin, Vector3 end) { platform::DebugDraw::Line(begin, end, color); }
    static void OnDrawCube(Color color, Vector3 position, Vector3 size);
    static void OnDrawWireCube(Color color, Vector3 position, Vector3 size);
    static void OnDrawSphere(Color color, Vector3 position, float radius);
    static void OnDrawWireSphere(Color color, Vector3 position, float radius);
    // The mesh must live on.
    static void OnDrawMesh(Color color, const platform::Mesh& drawMesh, Vector3 position, platform::Quaternion rotation,
                           Vector3 size) {
        platform::DebugDraw::Body(drawMesh, {position, rotation, size}, color);
    }
    static void OnDrawWireMesh(Color color, const platform::Mesh& drawMesh, Vector3 position,
                               platform::Quaternion rotation, Vector3 size);
    // Of a camera that looks along z, its angle in degrees from bottom to top.
    static void OnDrawFrustom(Color color, Vector3 position, float fov, float minRange, float maxRange,
                              float aspectRatio);
    // "7.png" is a seven; what isn't a digit is a small diamond. It faces the camera, and grows as one gets near, or
    // always looks as large.
    static void OnDrawIcon(Vector3 position, std::string_view iconName, bool allowScale);
};
