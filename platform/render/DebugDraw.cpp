/*
 * Gathers lines and bodies for the current frame in lists shared by all callers, and turns them
 * into unlit draws when a pass asks. AddTo leaves the lists as they are, so several passes of one
 * frame can show them. The first request of a later frame empties them. There is no lock, so the
 * calls belong on one thread.
 */
#include "platform/render/DebugDraw.h"

#include <utility>

#include "platform/render/Renderer.h"
#include "platform/time/Clock.h"

namespace platform {

namespace {

struct Segment {
    Vector3 from, to;
    Color color;
};
struct Solid {
    const Mesh* mesh;
    Placement placement;
    Color color;
};
std::vector<Segment> lines;
std::vector<Solid> bodies;
uint64_t askedIn = 0;  // the frame

// Stores the present frame and looks at the one stored before, so only the first request in a
// frame clears.
void ForgetOlder() {
    if (std::exchange(askedIn, Clock::Frame()) == Clock::Frame()) return;
    lines.clear();
    bodies.clear();
}

// A metre along z, of two crossed strips: one of them always shows its face.
Mesh MakeStrips() {
    Mesh mesh;
    for (const Vector3 side : {Vector3{0.5f, 0, 0}, {0, 0.5f, 0}}) {
        const auto first = uint32_t(mesh.vertices.size());
        for (const Vector3 corner : {-side, side, side + Vector3::Forward(), Vector3::Forward() - side})
            mesh.vertices.push_back({.position = corner});
        // Two triangles share the diagonal from 0 to 2; the offset moves the second strip to
        // vertices 4 to 7.
        for (const uint32_t corner : {0u, 1u, 2u, 0u, 2u, 3u}) mesh.indices.push_back(first + corner);
    }
    return mesh;
}

void AddBody(Pass& pass, MeshId mesh, const Placement& placement, Color color) {
    constexpr Material kMaterial{.lit = false, .bothSides = true, .castsShadow = false};
    pass.draws.push_back({.mesh = mesh, .material = kMaterial, .look = {.tint = color}, .placement = placement});
}

// As thin on the screen far away as near: what is long for its distance is drawn in halves.
void AddLine(Pass& pass, MeshId strips, float pixel, const Segment& line) {
    const Vector3 middle = (line.from + line.to) / 2, along = line.to - line.from;
    const float length = along.Length(), away = Distance(middle, pass.camera.placement.position);
    const bool isFlat = pass.camera.height > 0;
    // Without length there is no direction to turn the strips to.
    if (length == 0) return;
    // An 8 m line whose middle is 2 m away becomes two of 4 m, each with a width for its own
    // distance. Halving ends at 1 m at the latest. Without perspective one width suits the whole
    // line.
    if (!isFlat && length > away && length > 1) {
        AddLine(pass, strips, pixel, {line.from, middle, line.color});
        AddLine(pass, strips, pixel, {middle, line.to, line.color});
        return;
    }
    const float width = 2 * pixel * (isFlat ? 1 : away);
    AddBody(pass, strips, {line.from, Quaternion::LookRotation(along), {width, width, length}}, line.color);
}

}  // namespace

void DebugDraw::Line(Vector3 from, Vector3 to, Color color) {
    ForgetOlder();
    lines.push_back({from, to, color});
}

void DebugDraw::Body(const Mesh& mesh, const Placement& placement, Color color) {
    ForgetOlder();
    bodies.push_back({&mesh, placement, color});
}

void DebugDraw::AddTo(Pass& pass) {
    Renderer* renderer = Renderer::Main();
    // Requests of an earlier frame may still be in the lists, but must not show again.
    if (askedIn != Clock::Frame() || !renderer) return;
    for (const Solid& body : bodies) AddBody(pass, renderer->NumberOf(*body.mesh), body.placement, body.color);
    // Static, because the renderer knows a mesh by its address.
    static const Mesh strips = MakeStrips();
    const MeshId strip = renderer->NumberOf(strips);
    const Camera& eye = pass.camera;
    const float seen = eye.height > 0 ? eye.height : 2 * std::tan(eye.fieldOfView * kDegreesToRadians / 2);
    // With 60 degrees and a window 1080 pixels high this is 1.155 / 1080, about a millimetre.
    const float pixel = seen / renderer->SizeOf(0).y;  // at a metre's distance
    for (const Segment& line : lines) AddLine(pass, strip, pixel, line);
}

}  // namespace platform
