/*
 * Turns the draws of a pass into instanced calls and the rows of numbers that these read. Build
 * drops what can't be seen, makes an item of each remaining draw, picks its level of detail, sorts
 * the items so that like ones are neighbours, and opens a new batch wherever the next one differs
 * or no longer fits. Pack then appends the rows of each instance to its batch. The results stay in
 * the object's own vectors until the next Build, which empties them but keeps their memory.
 */
#include "platform/render/Batches.h"

#include <algorithm>
#include <compare>

#include "platform/render/Frustum.h"

namespace platform {

namespace {

// Half the size on the screen is a quarter of the pixels: a level for each halving below this many pixels across.
constexpr float kFineAbove = 130;

// Metres from its middle. So wide is the ground, and comes after what stands on it, which hides most of it.
constexpr float kWide = 20;

// Among hundreds nobody looks at each face, and their triangles cost more than all else.
float FineAboveInCrowd(int figures) {
    // Up to 100 figures the limit stays at 130 pixels; 130 figures raise it to 169, and from 160
    // on it stays at 208.
    constexpr float kCrowd = 100, kAtMost = 1.6f;
    return kFineAbove * std::clamp(float(figures) / kCrowd, 1.f, kAtMost);
}

// With 50 pixels and a limit of 130, the limit falls to 65 and then 32.5, which gives level 2.
// Shadows start one level coarser. The last line brings the result back into range, also for a
// shadow of a mesh with a single level; there must be at least one.
int LevelFor(float pixels, int levels, bool shadow, float limit) {
    int level = shadow ? 1 : 0;
    for (; pixels < limit && level < levels; limit /= 2) ++level;
    return std::min(level, levels - 1);
}

// Both sums hold twice the area of the triangles, so the factor cancels out, and the root turns a
// ratio of areas into one of lengths. A square of 2 m whose u and v run from 0 to 4 gives sqrt(32
// / 8) = 2. A mesh without area gives 0 instead of a division by zero.
float TexturePerMetre(const Mesh& mesh) {
    float covered = 0, area = 0;
    for (size_t i = 0; i + 2 < mesh.indices.size(); i += 3) {
        const MeshVertex &a = mesh.vertices[mesh.indices[i]], &b = mesh.vertices[mesh.indices[i + 1]],
                         &c = mesh.vertices[mesh.indices[i + 2]];
        area += Cross(b.position - a.position, c.position - a.position).Length();
        covered += std::fabs((b.u - a.u) * (c.v - a.v) - (c.u - a.u) * (b.v - a.v));
    }
    return area > 0 ? std::sqrt(covered / area) : 0;
}

}  // namespace

// The sphere goes round the bounding box of the finest level, so it holds all of that level's
// vertices but is seldom the tightest. Without vertices there the triangles stay empty, and Build
// passes over such a mesh.
MeshInfo MeshInfo::Of(std::span<const Mesh> levels) {
    MeshInfo made;
    if (levels.empty() || levels[0].vertices.empty()) return made;
    Vector3 least = levels[0].vertices[0].position, most = least;
    for (const MeshVertex& vertex : levels[0].vertices) {
        Vector3 p = vertex.position;
        least = {std::min(least.x, p.x), std::min(least.y, p.y), std::min(least.z, p.z)};
        most = {std::max(most.x, p.x), std::max(most.y, p.y), std::max(most.z, p.z)};
    }
    made.centre = (least + most) / 2;
    made.radius = (most - least).Length() / 2;
    for (const Mesh& level : levels) made.triangles.push_back(int(level.indices.size() / 3));
    made.texturePerMetre = TexturePerMetre(levels[0]);
    return made;
}

bool Batches::Item::IsLike(const Item& o) const {
    return mesh == o.mesh && level == o.level && stride == o.stride && hasEffects == o.hasEffects &&
           seeThrough == o.seeThrough && material == o.material;
}

// Solid things come first, then see-through ones from far to near, since each is blended over what
// lies behind it. For solid ones, all that IsLike compares must be ordered before the distance, or
// like items would be scattered over several calls.
bool Batches::Item::operator<(const Item& o) const {
    if (seeThrough != o.seeThrough) return o.seeThrough;
    if (seeThrough && distance != o.distance) return distance > o.distance;
    if (isWide != o.isWide) return o.isWide;
    if (auto order = material <=> o.material; order != 0) return order < 0;
    if (mesh != o.mesh) return mesh < o.mesh;
    if (level != o.level) return level < o.level;
    if (stride != o.stride) return stride < o.stride;
    if (hasEffects != o.hasEffects) return o.hasEffects;
    return distance < o.distance;  // what the nearest hide needn't be lit
}

void Batches::Build(const Pass& pass, const View& view, const std::vector<MeshInfo>& meshes) {
    rows.clear();
    batches.clear();
    items.clear();
    drawn = hidden = 0;
    int figures = 0;
    Frustum frustum(view.viewProjection);
    for (uint32_t i = 0; i < pass.draws.size(); ++i) {
        const MeshDraw& draw = pass.draws[i];
        // Mesh numbers start at 1 and are stored from 0, so the range has to be checked before the
        // lookup.
        if (draw.mesh == 0 || draw.mesh > meshes.size() || draw.look.dissolved >= 1 || draw.look.tint.a == 0) continue;
        const MeshInfo& mesh = meshes[draw.mesh - 1];
        if (mesh.triangles.empty()) continue;
        bool seeThrough = draw.look.tint.a < 255 || draw.material.additive;
        if (view.onlyShadows && (seeThrough || !draw.material.castsShadow)) continue;

        const Vector3 scale = draw.placement.scale;
        // The largest factor keeps the sphere big enough under uneven scale, and a mirrored,
        // negative one counts by its size.
        float largest = std::max({std::fabs(scale.x), std::fabs(scale.y), std::fabs(scale.z)});
        // A pose may reach further than the mesh at rest.
        const float atRest = mesh.radius * largest, radius = atRest * (draw.jointCount ? 1.5f : 1.f);
        Vector3 centre = draw.placement.Apply(mesh.centre);
        if (!frustum.Shows(centre, radius)) {
            ++hidden;
            continue;
        }
        ++drawn;
        figures += draw.jointCount > 0;
        float distance = Distance(centre, view.eye);
        // Width across the screen: a radius of 1 m at 10 m and 500 pixels per metre gives 100. The
        // floor of 0.1 m keeps an eye in the very centre from dividing by zero.
        float pixels = 2 * atRest * view.pixelsPerMetre / (view.perspective ? std::max(distance, 0.1f) : 1);
        int stride = int(std::max(draw.jointCount, 1u)) * 3 + kEffectRows;
        // An instance is never split between calls. 340 joints take 1023 rows and still fit; 341
        // would take 1026.
        if (stride > kRowsPerCall) continue;
        bool hasEffects = draw.look.rim.a > 0 || draw.look.dissolved > 0;
        // A shadow is the same, whatever picture the thing has.
        const Material material = view.onlyShadows ? Material{.bothSides = draw.material.bothSides} : draw.material;
        items.push_back({material, draw.mesh, 0, stride, seeThrough, hasEffects, atRest > kWide, distance, pixels, i});
    }
    // The limit needs the count of all visible figures, hence a second loop. It must run before
    // the sort, which compares levels.
    const float inCrowd = FineAboveInCrowd(figures);
    for (Item& item : items)
        item.level = LevelFor(item.pixels, int(meshes[item.mesh - 1].triangles.size()), view.onlyShadows,
                              pass.draws[item.draw].jointCount ? inCrowd : kFineAbove);
    std::sort(items.begin(), items.end());

    const Item* before = nullptr;
    for (const Item& item : items) {
        if (!before || !item.IsLike(*before) ||
            int(rows.size() - batches.back().firstRow) + item.stride > kRowsPerCall) {
            // Rounds up to the next multiple of 16, such as 21 to 32. The rows skipped belong to
            // no batch.
            rows.resize((rows.size() + kRowAlignment - 1) / kRowAlignment * kRowAlignment);
            batches.push_back({item.material, item.mesh, item.level, item.stride, item.seeThrough, item.hasEffects,
                               uint32_t(rows.size()), 0});
        }
        Pack(pass, pass.draws[item.draw], batches.back());
        before = &item;
    }
}

// Fills exactly the stride of the batch. The rows are resized once, up front, because growing them
// later would leave the row pointer dangling.
void Batches::Pack(const Pass& pass, const MeshDraw& draw, Batch& into) {
    size_t first = rows.size();
    rows.resize(first + size_t(into.stride));
    Row* row = &rows[first];
    auto add = [&](const Matrix4& matrix) {
        const float* m = matrix.m;
        // The matrix is stored by columns, so this picks out its first three rows; the fourth
        // isn't passed on.
        for (int i = 0; i < 3; ++i) *row++ = {m[i], m[4 + i], m[8 + i], m[12 + i]};
    };
    const Matrix4 placed = Matrix4::Of(draw.placement);
    if (draw.jointCount == 0) add(placed);
    for (uint32_t i = 0; i < draw.jointCount; ++i) {
        size_t joint = draw.firstJoint + i;
        // A joint beyond the pass's list gets the placement alone, so that part stays at rest and
        // the row count still matches the stride.
        add(joint < pass.joints.size() ? placed * pass.joints[joint] : placed);
    }
    auto addColor = [&](Color color, float alpha) {
        *row++ = {float(color.r) / 255, float(color.g) / 255, float(color.b) / 255, alpha};
    };
    addColor(draw.look.tint, float(draw.look.tint.a) / 255);
    addColor(draw.look.rim, float(draw.look.rim.a) / 255);
    addColor(draw.look.dissolveEdge, draw.look.dissolved);
    ++into.count;
}

}  // namespace platform
