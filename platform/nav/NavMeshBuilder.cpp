/*
 * Collects triangles in world space and bakes them with Recast into a file that NavMesh::Load can
 * read. The Add methods fill three lists that belong together: corners, three indices per
 * triangle, and one area per triangle. Build turns these into voxels, removes what a person can't
 * stand on, and draws regions, outlines and polygons from the rest. FileOf then packs the polygons
 * for Detour and puts a head with a checksum before them. A failing step gives an empty string.
 */
#include "platform/nav/NavMeshBuilder.h"

#include <recastnavigation/DetourNavMesh.h>
#include <recastnavigation/DetourNavMeshBuilder.h>
#include <recastnavigation/Recast.h>

#include <cstring>

#include "platform/nav/NavMeshFile.h"

namespace platform {

// Metres, of the people who walk here.
static constexpr float kCell = 0.25f, kCellHeight = 0.15f, kPersonHeight = 1.8f, kPersonRadius = 0.4f, kStep = 0.45f,
                       kSteepest = 50, kSmallestIsland = 120;

void NavMeshBuilder::Add(const Mesh& mesh, const Placement& at, bool walkable) {
    const int first = int(corners.size());
    for (const MeshVertex& vertex : mesh.vertices) corners.push_back(at.Apply(vertex.position));
    // Indices count from the start of their own mesh, so they are moved past the corners already
    // there: after a mesh of 4 corners, index 0 becomes 4.
    for (uint32_t index : mesh.indices) triangles.push_back(first + int(index));
    // resize fills in just the new triangles; those added earlier keep their area.
    areas.resize(triangles.size() / 3, walkable ? RC_WALKABLE_AREA : RC_NULL_AREA);
}

void NavMeshBuilder::Add(const ModelAsset& model, const Placement& at, bool walkable) {
    std::vector<Placement> nodes;
    model.Pose(nullptr, 0, nodes);
    for (const ModelAsset::Part& part : model.parts) Add(part.mesh, at * nodes[size_t(part.node)], walkable);
}

namespace {

// Makes a deleter type out of one of Recast's free functions, so that each early return in Build
// releases what was allocated so far.
template <class T, void (*free)(T*)>
struct Free {
    void operator()(T* it) const { free(it); }
};
template <class T, void (*free)(T*)>
using Owned = std::unique_ptr<T, Free<T, free>>;

rcConfig SettingsFor(const std::vector<Vector3>& corners) {
    rcConfig settings{};
    settings.cs = kCell;
    settings.ch = kCellHeight;
    settings.walkableSlopeAngle = kSteepest;
    settings.walkableHeight = int(std::ceil(kPersonHeight / kCellHeight));
    settings.walkableClimb = int(kStep / kCellHeight);
    settings.walkableRadius = int(std::ceil(kPersonRadius / kCell));
    settings.maxEdgeLen = int(24 / kCell);
    settings.maxSimplificationError = 1.2f;
    settings.minRegionArea = int(kSmallestIsland / (kCell * kCell));
    settings.mergeRegionArea = int(25 / (kCell * kCell));
    // Detour refuses polygons with more corners than this.
    settings.maxVertsPerPoly = DT_VERTS_PER_POLYGON;
    settings.detailSampleDist = kCell * 8;
    settings.detailSampleMaxError = kCellHeight;
    rcCalcBounds(&corners.data()->x, int(corners.size()), settings.bmin, settings.bmax);
    rcCalcGridSize(settings.bmin, settings.bmax, settings.cs, &settings.width, &settings.height);
    return settings;
}

std::string FileOf(const rcConfig& settings, rcPolyMesh& mesh, const rcPolyMeshDetail& detail) {
    // A default dtQueryFilter, as NavMesh uses, passes polygons that have at least one flag set.
    // With 0 nobody could walk on them.
    for (int i = 0; i < mesh.npolys; ++i) mesh.flags[i] = 1;
    dtNavMeshCreateParams from{};
    from.verts = mesh.verts;
    from.vertCount = mesh.nverts;
    from.polys = mesh.polys;
    from.polyAreas = mesh.areas;
    from.polyFlags = mesh.flags;
    from.polyCount = mesh.npolys;
    from.nvp = mesh.nvp;
    from.detailMeshes = detail.meshes;
    from.detailVerts = detail.verts;
    from.detailVertsCount = detail.nverts;
    from.detailTris = detail.tris;
    from.detailTriCount = detail.ntris;
    // These three are in metres, unlike their namesakes in rcConfig, while the corners of the mesh
    // stay in cells, which cs and ch convert.
    from.walkableHeight = kPersonHeight;
    from.walkableRadius = kPersonRadius;
    from.walkableClimb = kStep;
    from.cs = settings.cs;
    from.ch = settings.ch;
    from.buildBvTree = true;
    rcVcopy(from.bmin, mesh.bmin);
    rcVcopy(from.bmax, mesh.bmax);
    unsigned char* data = nullptr;
    int size = 0;
    if (!dtCreateNavMeshData(&from, &data, &size)) return {};
    std::string file(sizeof(NavMeshFileHead) + size_t(size), '\0');
    std::memcpy(file.data() + sizeof(NavMeshFileHead), data, size_t(size));
    dtFree(data);
    NavMeshFileHead head;
    std::memcpy(head.mark, head.kMark, sizeof head.mark);
    // The sum covers all that follows the head, as Load checks it, so the data must be in place
    // first.
    head.sum = head.Sum(std::string_view(file).substr(sizeof head));
    std::memcpy(file.data(), &head, sizeof head);
    return file;
}

}  // namespace

std::string NavMeshBuilder::Build() const {
    // The bounds need at least one corner to start from.
    if (triangles.empty()) return {};
    rcContext context(false);
    const rcConfig settings = SettingsFor(corners);
    const float* points = &corners.data()->x;

    // A copy, since Recast clears the area of triangles that are too steep, and Build must leave
    // the builder as it was. Such triangles, like obstacles, still become voxels and so block the
    // floor they stand on.
    std::vector<unsigned char> steep = areas;
    rcClearUnwalkableTriangles(&context, settings.walkableSlopeAngle, points, int(corners.size()), triangles.data(),
                               int(steep.size()), steep.data());
    Owned<rcHeightfield, rcFreeHeightField> solid(rcAllocHeightfield());
    if (!rcCreateHeightfield(&context, *solid, settings.width, settings.height, settings.bmin, settings.bmax,
                             settings.cs, settings.ch) ||
        !rcRasterizeTriangles(&context, points, int(corners.size()), triangles.data(), steep.data(), int(steep.size()),
                              *solid, settings.walkableClimb))
        return {};
    // Both filters need the finished heightfield and must run before it is compacted, which keeps
    // just the open space above the spans. They take away edges with a deep drop and floors with
    // too little headroom.
    rcFilterLedgeSpans(&context, settings.walkableHeight, settings.walkableClimb, *solid);
    rcFilterWalkableLowHeightSpans(&context, settings.walkableHeight, *solid);

    Owned<rcCompactHeightfield, rcFreeCompactHeightfield> open(rcAllocCompactHeightfield());
    // The order matters: eroding first moves the borders in by a person's radius, so that a path
    // may follow the edge of the mesh; the distance field is then measured on what is left, and
    // the regions grow from it.
    if (!rcBuildCompactHeightfield(&context, settings.walkableHeight, settings.walkableClimb, *solid, *open) ||
        !rcErodeWalkableArea(&context, settings.walkableRadius, *open) || !rcBuildDistanceField(&context, *open) ||
        !rcBuildRegions(&context, *open, 0, settings.minRegionArea, settings.mergeRegionArea))
        return {};
    Owned<rcContourSet, rcFreeContourSet> outlines(rcAllocContourSet());
    Owned<rcPolyMesh, rcFreePolyMesh> mesh(rcAllocPolyMesh());
    Owned<rcPolyMeshDetail, rcFreePolyMeshDetail> detail(rcAllocPolyMeshDetail());
    // Having no polygons counts as a failure too, as when nothing walkable is left.
    if (!rcBuildContours(&context, *open, settings.maxSimplificationError, settings.maxEdgeLen, *outlines) ||
        !rcBuildPolyMesh(&context, *outlines, settings.maxVertsPerPoly, *mesh) || !mesh->npolys ||
        !rcBuildPolyMeshDetail(&context, *mesh, *open, settings.detailSampleDist, settings.detailSampleMaxError,
                               *detail))
        return {};
    return FileOf(settings, *mesh, *detail);
}

}  // namespace platform
