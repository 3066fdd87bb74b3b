/*
 * Collects vertices, indices and the commands that draw them, clipped and with stencil states
 * already worked out. Shapes put their vertices at the end, Look drops them or finds whether they
 * need cutting, and Finish turns their indices into a command or lengthens the last one. Clips and
 * masks are stacks that affect what is added while they are open. A mask takes three calls in
 * order: BeginMask, the shapes that form it, UseMask, the content, EndMask. Append brings in
 * another list through the same steps, with its mask bits moved above those in use.
 */
#include "platform/draw/DrawList.h"

#include <algorithm>

#include "platform/base/Log.h"
#include "platform/draw/Atlas.h"

namespace platform {

namespace {

constexpr float kFar = 1e9f;
constexpr uint32_t kQuad[6] = {0, 1, 2, 0, 2, 3};

// Starts inside out, so the first point sets all four sides. With no points it counts as within
// any ordinary clip, and left stays greater than right.
struct Extent {
    float left = kFar, top = kFar, right = -kFar, bottom = -kFar;

    void Add(const Vertex2D& point) {
        left = std::min(left, point.x);
        right = std::max(right, point.x);
        top = std::min(top, point.y);
        bottom = std::max(bottom, point.y);
    }
    bool IsWithin(const Rect& clip) const {
        return left >= clip.x && top >= clip.y && right <= clip.Right() && bottom <= clip.Bottom();
    }
    // Merely touching the clip counts as missing it, since no area would be seen.
    bool Misses(const Rect& clip) const {
        return left >= clip.Right() || top >= clip.Bottom() || right <= clip.x || bottom <= clip.y;
    }
};

// Position, texture point and colour are mixed; page and tone are those of a.
Vertex2D Between(const Vertex2D& a, const Vertex2D& b, float t) {
    Vertex2D made = a;
    made.x += (b.x - a.x) * t;
    made.y += (b.y - a.y) * t;
    made.u += (b.u - a.u) * t;
    made.v += (b.v - a.v) * t;
    made.color = Lerp(a.color, b.color, t);
    return made;
}

}  // namespace

void DrawList::Clear() {
    vertices.clear();
    indices.clear();
    commands.clear();
    clips.clear();
    masks.clear();
    state = {};
    tone = {};
}

// A clip within a clip can only get smaller, so the last one alone describes what may be seen.
void DrawList::PushClip(const Rect& rect) { clips.push_back(clips.empty() ? rect : Meet(clips.back(), rect)); }

// ---- masks: each depth has its own bit of the stencil

void DrawList::BeginMask() {
    if (masks.size() == 8) Log::Warning("DrawList", "masks nest deeper than the stencil has bits; the innermost fails");
    // Keeps the state to go back to, and where the mask's vertices start, from which UseMask finds
    // its bounds.
    masks.push_back({state, uint32_t(vertices.size()), {}});
    uint8_t bit = uint8_t(1u << (masks.size() - 1));
    // The reference serves both for comparing and for writing. In a second mask it becomes 3 with
    // a write mask of 2, while the read mask stays 1: the new bit is set only where the outer mask
    // lets it.
    state.writeMask = bit;
    state.reference |= bit;
    state.color = false;
}

void DrawList::UseMask(bool inverted) {
    Mask& mask = masks.back();
    Extent extent;
    // Covers everything added since BeginMask, so the bounds are those of the shapes that formed
    // the mask. If nothing was added they stay empty.
    for (size_t i = mask.firstVertex; i < vertices.size(); ++i) extent.Add(vertices[i]);
    if (extent.left < extent.right)
        mask.bounds = {extent.left, extent.top, extent.right - extent.left, extent.bottom - extent.top};
    // Must be read before the state is put back, which loses it.
    uint8_t bit = state.writeMask;
    state = mask.before;
    state.readMask |= bit;
    // Content shows where the read bits equal the reference. For a first mask that is bit 1 set;
    // inverted, the reference keeps 0 and content shows where the mask was not drawn.
    if (!inverted) state.reference |= bit;
}

void DrawList::EndMask() {
    Mask mask = masks.back();
    uint8_t bit = uint8_t(1u << (masks.size() - 1));
    masks.pop_back();
    // The earlier state has this bit cleared in its reference, so drawing the bounds with only
    // this bit writable sets it to 0. Without that, the next mask of this depth would begin with
    // the old shape in it.
    if (!mask.bounds.IsEmpty()) {  // wipe the bit for the next mask of this depth
        state = mask.before;
        // The quad below takes its white from the atlas, whatever texture was set before.
        state.texture = 0;
        state.writeMask = bit;
        state.color = false;
        AtlasPlace white = Atlas::Main().White();
        AddQuad(mask.bounds, white.part, white.page, Color());
    }
    state = mask.before;
}

// The state in which a command of an appended list is drawn: its mask bits stand above those in use here.
DrawState DrawList::Within(const DrawState& inner) const {
    DrawState made = inner;
    // With one mask open here, an inner reference and read mask of 1 become 3: its own bit moved
    // up by one, plus ours.
    size_t depth = masks.size();
    made.reference = uint8_t(inner.reference << depth | state.reference);
    made.readMask = uint8_t(inner.readMask << depth | state.readMask);
    // While a mask is being formed here, the appended shapes must write that mask's bit and no
    // colour, whatever they did in their own list.
    made.writeMask = state.color ? uint8_t(inner.writeMask << depth) : state.writeMask;
    made.color = inner.color && state.color;
    return made;
}

void DrawList::Blur(float radius) {
    // A command without indices of its own. It parts what comes before from what comes after, as
    // Finish never adds to a command that blurs.
    if (radius > 0) commands.push_back({{}, uint32_t(indices.size()), 0, radius});
}

// ---- shapes

// Cuts the triangles from there on, and makes a command of them or a part of the last one.
void DrawList::Finish(const DrawState& with, uint32_t firstIndex, Seen seen) {
    // Has to come before the count, because cutting changes the number of indices and may leave
    // none.
    if (seen == Seen::Part) ClipTriangles(firstIndex);
    const uint32_t count = uint32_t(indices.size()) - firstIndex;
    if (!count) return;
    // Lengthening works because indices are only put at the end, so those of the last command and
    // the new ones lie next to each other.
    if (commands.empty() || commands.back().state != with || commands.back().blur > 0)
        commands.push_back({with, firstIndex});
    commands.back().indexCount += count;
}

void DrawList::AddQuad(const Rect& rect, const Rect& part, uint8_t page, const Color (&corners)[4]) {
    // Dropped only when all four corners are clear; one visible corner is enough for a gradient.
    if (rect.IsEmpty() || !(corners[0].a | corners[1].a | corners[2].a | corners[3].a)) return;
    const Vertex2D points[4] = {{rect.x, rect.y, part.x, part.y, corners[0], page, tone},
                                {rect.Right(), rect.y, part.Right(), part.y, corners[1], page, tone},
                                {rect.Right(), rect.Bottom(), part.Right(), part.Bottom(), corners[2], page, tone},
                                {rect.x, rect.Bottom(), part.x, part.Bottom(), corners[3], page, tone}};
    AddTriangles(points, 4, kQuad, 6);
}

void DrawList::AddTriangles(const Vertex2D* points, uint32_t pointCount, const uint32_t* corners,
                            uint32_t cornerCount) {
    const uint32_t firstVertex = uint32_t(vertices.size()), firstIndex = uint32_t(indices.size());
    vertices.insert(vertices.end(), points, points + pointCount);
    const Seen seen = Look(firstVertex);
    // Look has already taken the vertices away, so no indices may be added for them.
    if (seen == Seen::None) return;
    // Corners count from the shape's first point. With 100 vertices in the list, 0, 2, 3 become
    // 100, 102, 103.
    for (uint32_t i = 0; i < cornerCount; ++i) indices.push_back(firstVertex + corners[i]);
    Finish(state, firstIndex, seen);
}

// The pointer is good until the vertices grow again, and only one start is remembered, so each
// call needs its FinishQuads before anything else is added.
Vertex2D* DrawList::StartQuads(uint32_t most) {
    quadsFrom = uint32_t(vertices.size());
    vertices.resize(vertices.size() + size_t(most) * 4);
    return vertices.data() + quadsFrom;
}

void DrawList::FinishQuads(uint32_t count) {
    // Gives back the room that wasn't used; the count must not exceed what was asked for.
    vertices.resize(quadsFrom + size_t(count) * 4);
    const Seen seen = Look(quadsFrom);
    if (seen == Seen::None) return;
    const uint32_t firstIndex = uint32_t(indices.size());
    indices.resize(firstIndex + size_t(count) * 6);
    uint32_t* index = indices.data() + firstIndex;
    for (uint32_t at = quadsFrom; at < vertices.size(); at += 4)
        for (uint32_t corner : kQuad) *index++ = at + corner;
    Finish(state, firstIndex, seen);
}

// The part must be another list, since the vectors of this one grow while those of the part are
// read. Its vertices are copied in one go, its commands one by one because their states can
// differ.
void DrawList::Append(const DrawList& part, const Transform2D& transform, float alpha, bool grey) {
    if (part.IsEmpty() || alpha <= 0) return;
    const uint32_t firstVertex = uint32_t(vertices.size());
    vertices.insert(vertices.end(), part.vertices.begin(), part.vertices.end());
    Vertex2D *from = vertices.data() + firstVertex, *end = vertices.data() + vertices.size();

    if (transform.IsPlain()) {
        for (Vertex2D* at = from; at != end; ++at) at->x += transform.x, at->y += transform.y;
    } else {
        for (Vertex2D* at = from; at != end; ++at) {
            const Vector2 moved = transform.Apply(at->x, at->y);
            at->x = moved.x, at->y = moved.y;
        }
    }
    // Comes after the movement, because the clip is in the coordinates of this list, and before
    // the colours, so that unseen parts cost no more work.
    const Seen seen = Look(firstVertex);
    if (seen == Seen::None) return;
    // Half a step is added to round: 255 at an alpha of 0.5 becomes 128.
    if (alpha < 1)
        for (Vertex2D* at = from; at != end; ++at) at->color.a = uint8_t(float(at->color.a) * alpha + 0.5f);
    if (grey)
        for (Vertex2D* at = from; at != end; ++at) at->tone.grey = 255;

    for (const DrawCommand& command : part.commands) {
        if (command.blur > 0) {
            Blur(command.blur);
            continue;
        }
        const uint32_t firstIndex = uint32_t(indices.size()), count = command.indexCount;
        indices.resize(firstIndex + count);
        const uint32_t* source = part.indices.data() + command.firstIndex;
        uint32_t* index = indices.data() + firstIndex;
        for (uint32_t i = 0; i < count; ++i) index[i] = source[i] + firstVertex;
        // The answer of Look holds for the part as a whole; when it is partly seen, the triangles
        // of each command are cut on their own.
        Finish(Within(command.state), firstIndex, seen);
    }
}

// ---- clipping

// How much can be seen of the vertices from there on. They are dropped when that is nothing.
DrawList::Seen DrawList::Look(uint32_t firstVertex) {
    const Rect* clip = Clip();
    if (!clip) return Seen::Whole;
    Extent extent;
    for (size_t i = firstVertex; i < vertices.size(); ++i) extent.Add(vertices[i]);
    if (extent.IsWithin(*clip)) return Seen::Whole;
    if (!extent.Misses(*clip)) return Seen::Part;
    vertices.resize(firstVertex);
    return Seen::None;
}

// Replaces the triangles from there on by what of them lies within the clip rectangle.
void DrawList::ClipTriangles(uint32_t firstIndex) {
    const Rect clip = clips.back();
    // A copy, because the result goes back into the same vector and one triangle can become up to
    // five.
    std::vector<uint32_t> whole(indices.begin() + firstIndex, indices.end());
    indices.resize(firstIndex);
    for (size_t i = 0; i + 2 < whole.size(); i += 3) {
        uint32_t corners[3] = {whole[i], whole[i + 1], whole[i + 2]};
        Extent extent;
        for (uint32_t corner : corners) extent.Add(vertices[corner]);
        if (extent.Misses(clip)) continue;
        // Triangles wholly inside keep their shared vertices; new ones are made only for those
        // that cross an edge.
        if (extent.IsWithin(clip))
            indices.insert(indices.end(), corners, corners + 3);
        else
            ClipTriangle(corners, clip);
    }
}

// Cuts the triangle by one edge of the clip after another, each time passing on the polygon that
// is left.
void DrawList::ClipTriangle(const uint32_t (&corners)[3], const Rect& clip) {
    Vertex2D polygons[2][8];  // each of the four edges adds one corner at most
    int count = 0;
    // Copies, since the vertices may move in memory when the new ones are added.
    for (uint32_t corner : corners) polygons[0][count++] = vertices[corner];
    for (int edge = 0; edge < 4; ++edge) {
        // The two arrays change roles with each edge. The fourth reads from the second and writes
        // to the first, which is why the result is in polygons[0].
        const Vertex2D* from = polygons[edge & 1];
        Vertex2D* to = polygons[~edge & 1];
        // Distance from the edge, positive on the side that is kept.
        auto inside = [&](const Vertex2D& p) {
            return edge == 0   ? p.x - clip.x
                   : edge == 1 ? clip.Right() - p.x
                   : edge == 2 ? p.y - clip.y
                               : clip.Bottom() - p.y;
        };
        int kept = 0;
        for (int i = 0; i < count; ++i) {
            const Vertex2D &a = from[i], &b = from[i + 1 == count ? 0 : i + 1];
            float da = inside(a), db = inside(b);
            if (da >= 0) to[kept++] = a;
            // Only a real change of side makes a new corner, so one lying exactly on the edge
            // isn't added twice. With distances of 3 and -1 the cut is at 0.75 of the way from a
            // to b.
            if ((da > 0 && db < 0) || (da < 0 && db > 0)) to[kept++] = Between(a, b, da / (da - db));
        }
        count = kept;
    }
    // Nothing with an area is left.
    if (count < 3) return;
    uint32_t first = uint32_t(vertices.size());
    vertices.insert(vertices.end(), polygons[0], polygons[0] + count);
    // What remains of a triangle is convex, so a fan from its first corner fills it: five corners
    // make three triangles.
    for (int i = 1; i + 1 < count; ++i)
        indices.insert(indices.end(), {first, first + uint32_t(i), first + uint32_t(i) + 1});
}

}  // namespace platform
