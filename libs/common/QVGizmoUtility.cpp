/*
 * Breaks each shape down into DebugDraw::Line calls, or stretches a unit mesh through
 * DebugDraw::Body. The wire cube and the frustum both fill eight corners, numbered by the bits of
 * their index, and leave the joining to DrawEdges. The digits and the diamond of an icon are laid
 * out in the main camera's plane. Between calls nothing is kept here but the two unit meshes.
 */
#include "libs/common/QVGizmoUtility.h"

#include <array>

#include "platform/models/MeshBuilder.h"
#include "platform/render/Views.h"
#include "platform/scene/Object.h"

using platform::DebugDraw, platform::MeshBuilder, platform::Vector3;

// Bit n of a corner's index: it is the far one on axis n.
static void DrawEdges(platform::Color color, const std::array<Vector3, 8>& corners) {
    for (size_t from = 0; from < 8; ++from)
        for (const size_t axis : {1u, 2u, 4u})
            if (!(from & axis)) DebugDraw::Line(corners[from], corners[from | axis], color);
}

void QVGizmoUtility::OnDrawCube(Color color, Vector3 position, Vector3 size) {
    // Static because the mesh must outlive the call that hands it to Body. It is built on the
    // first call; later ones only change the placement, with the size as its scale.
    static const platform::Mesh cube = MeshBuilder().At({0, -0.5f, 0}).Box({1, 1, 1}).Take();
    DebugDraw::Body(cube, {position, {}, size}, color);
}

void QVGizmoUtility::OnDrawWireCube(Color color, Vector3 position, Vector3 size) {
    std::array<Vector3, 8> corners;
    // Half the size to either side, so position is the centre. With size 2 around the origin,
    // corner 3 (011) is (1, 1, -1).
    for (size_t i = 0; i < 8; ++i)
        corners[i] = position + size * Vector3{i & 1 ? 0.5f : -0.5f, i & 2 ? 0.5f : -0.5f, i & 4 ? 0.5f : -0.5f};
    DrawEdges(color, corners);
}

void QVGizmoUtility::OnDrawSphere(Color color, Vector3 position, float radius) {
    static const platform::Mesh sphere = MeshBuilder().Ball({1, 1, 1}, 24).Take();
    DebugDraw::Body(sphere, {position, {}, Vector3{radius, radius, radius}}, color);
}

void QVGizmoUtility::OnDrawWireSphere(Color color, Vector3 position, float radius) {
    constexpr int kSides = 24;
    // A point on the unit circle, 15 degrees per side: side 6 stands at 90 degrees. Side 24 is
    // back at the start, so the last stroke closes the ring.
    const auto on = [](int side) {
        const float angle = float(side) * 360 / kSides * platform::kDegreesToRadians;
        return platform::Vector2{std::cos(angle), std::sin(angle)};
    };
    // Three circles at once, in the xy, xz and yz planes.
    for (int side = 0; side < kSides; ++side) {
        const platform::Vector2 a = on(side) * radius, b = on(side + 1) * radius;
        DebugDraw::Line(position + Vector3{a.x, a.y, 0}, position + Vector3{b.x, b.y, 0}, color);
        DebugDraw::Line(position + Vector3{a.x, 0, a.y}, position + Vector3{b.x, 0, b.y}, color);
        DebugDraw::Line(position + Vector3{0, a.x, a.y}, position + Vector3{0, b.x, b.y}, color);
    }
}

void QVGizmoUtility::OnDrawWireMesh(Color color, const platform::Mesh& drawMesh, Vector3 position,
                                    platform::Quaternion rotation, Vector3 size) {
    const platform::Placement placement{position, rotation, size};
    const auto corner = [&](size_t index) {
        return placement.Apply(drawMesh.vertices[drawMesh.indices[index]].position);
    };
    // Each triple of indices is a triangle, and the modulo leads its third corner back to the
    // first. Adding to first, not subtracting from the unsigned size, keeps an empty mesh from
    // wrapping around. Of eight indices the last two are left out.
    for (size_t first = 0; first + 2 < drawMesh.indices.size(); first += 3)
        for (size_t i = 0; i < 3; ++i) DebugDraw::Line(corner(first + i), corner(first + (i + 1) % 3), color);
}

void QVGizmoUtility::OnDrawFrustom(Color color, Vector3 position, float fov, float minRange, float maxRange,
                                   float aspectRatio) {
    // Half the height per unit of distance. At 90 degrees it is 1, so 3 away the upper edge lies 3
    // above the axis, and an aspect ratio of 1.5 puts the sides at 4.5.
    const float slope = std::tan(fov * platform::kDegreesToRadians / 2);
    std::array<Vector3, 8> corners;
    for (size_t i = 0; i < 8; ++i) {
        const float away = i & 4 ? maxRange : minRange, up = slope * away, across = up * aspectRatio;
        corners[i] = position + Vector3{i & 1 ? across : -across, i & 2 ? up : -up, away};
    }
    DrawEdges(color, corners);
}

// Strokes between six points, from the upper left to the lower right, as on a pocket calculator.
void QVGizmoUtility::OnDrawIcon(Vector3 position, std::string_view iconName, bool allowScale) {
    using platform::Vector2;
    static constexpr Vector2 kPoints[] = {{-0.5f, 1}, {0.5f, 1}, {-0.5f, 0}, {0.5f, 0}, {-0.5f, -1}, {0.5f, -1}};
    // Pairs of indices into kPoints; their order fixes the bits of kDigits. The one, 0b0100100,
    // has bits 2 and 5: strokes 1-3 and 3-5, the two on the right.
    static constexpr std::pair<int, int> kStrokes[] = {{0, 1}, {0, 2}, {1, 3}, {2, 3}, {2, 4}, {3, 5}, {4, 5}};
    // Bit n: stroke n.
    static constexpr uint8_t kDigits[] = {0b1110111, 0b0100100, 0b1011101, 0b1101101, 0b0101110,
                                          0b1101011, 0b1111011, 0b0100101, 0b1111111, 0b1101111};
    constexpr float kHeight = 0.3f, kShare = 0.02f;  // metres; of the way to the camera
    constexpr platform::Color kWhite{255, 255, 255};

    const platform::CameraView* camera = platform::CameraView::Main();
    const platform::Placement eye = camera ? camera->Owner()->World() : platform::Placement();
    // Half the height of a digit, as its points reach from -1 to 1. The share grows with the
    // distance, 0.2 at 10 metres, which cancels the perspective.
    const float size = allowScale ? kHeight : kShare * Distance(eye.position, position);
    // Taking the eye's position away again leaves only the turned offset, so the icon stays at its
    // position but lies parallel to the picture.
    const auto at = [&](Vector2 point) {
        return position + (eye.Apply({point.x * size, point.y * size, 0}) - eye.position);
    };
    const auto draw = [&](Vector2 from, Vector2 to) { DebugDraw::Line(at(from), at(to), kWhite); };
    // Only the first character counts. Testing for empty must come first, and the range test keeps
    // the index into kDigits within 0 to 9.
    if (iconName.empty() || iconName[0] < '0' || iconName[0] > '9') {
        static constexpr Vector2 kCorners[] = {{0, 1}, {0.7f, 0}, {0, -1}, {-0.7f, 0}};
        for (size_t i = 0; i < 4; ++i) draw(kCorners[i], kCorners[(i + 1) % 4]);
        return;
    }
    for (size_t stroke = 0; stroke < std::size(kStrokes); ++stroke)
        if (kDigits[iconName[0] - '0'] >> stroke & 1)
            draw(kPoints[kStrokes[stroke].first], kPoints[kStrokes[stroke].second]);
}
