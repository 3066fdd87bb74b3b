/*
 * Turns a built file into a Detour mesh with its query object, and answers questions about walking
 * on it. Load checks the head before Detour sees the data. Nearest comes first in the other
 * questions: Step, FindPath and Clip use it to bring their start onto a polygon, from which Detour
 * searches. The questions are const, yet path searches write to the node pool inside the query, so
 * two threads must not share one mesh.
 */
#include "platform/nav/NavMesh.h"

#include <recastnavigation/DetourAlloc.h>
#include <recastnavigation/DetourCommon.h>
#include <recastnavigation/DetourNavMesh.h>
#include <recastnavigation/DetourNavMeshQuery.h>

#include <cstring>

#include "platform/nav/NavMeshFile.h"

namespace platform {

static constexpr int kMostNodes = 8192;     // that a search looks at
static constexpr int kMostPolygons = 1024;  // on a path
static constexpr float kSameFloor = 1;      // nobody changes floors from one frame to the next

static const dtQueryFilter anywhere;

static Vector3 ToVector(const float* from) { return {from[0], from[1], from[2]}; }
// Detour reads three floats from this address, so x, y and z must lie next to each other in
// Vector3, without gaps. FindPath also hands over a whole array of corners this way.
static const float* ToFloats(const Vector3& from) { return &from.x; }

NavMesh::NavMesh() : mesh(dtAllocNavMesh(), dtFreeNavMesh), query(dtAllocNavMeshQuery(), dtFreeNavMeshQuery) {}

std::shared_ptr<NavMesh> NavMesh::Load(std::string_view file) {
    NavMeshFileHead head;
    if (file.size() <= sizeof head) return nullptr;
    std::memcpy(&head, file.data(), sizeof head);
    file.remove_prefix(sizeof head);
    if (std::memcmp(head.mark, head.kMark, sizeof head.mark) != 0 || head.sum != head.Sum(file)) return nullptr;

    std::shared_ptr<NavMesh> made(new NavMesh);
    auto* data = static_cast<unsigned char*>(dtAlloc(file.size(), DT_ALLOC_PERM));
    std::memcpy(data, file.data(), file.size());
    // With DT_TILE_FREE_DATA the mesh owns the data once init succeeds and frees it with the tile.
    // After a failure it is still ours, hence the dtFree.
    if (dtStatusFailed(made->mesh->init(data, int(file.size()), DT_TILE_FREE_DATA))) {
        dtFree(data);
        return nullptr;
    }
    if (dtStatusFailed(made->query->init(made->mesh.get(), kMostNodes))) return nullptr;
    return made;
}

static std::shared_ptr<NavMesh>& Shown() {
    static std::shared_ptr<NavMesh> shown;
    return shown;
}
const std::shared_ptr<NavMesh>& NavMesh::Main() { return Shown(); }
void NavMesh::SetMain(std::shared_ptr<NavMesh> mesh) { Shown() = std::move(mesh); }

bool NavMesh::Nearest(Vector3 to, float within, Spot& spot) const {
    float height = 0;
    // Succeeds when the polygon lies under or over the point and its height differs by less than a
    // metre, or by less than `within` if that is smaller. The height is left in `height` for the
    // caller.
    auto isAbove = [&](dtPolyRef polygon) {
        return dtStatusSucceed(query->getPolyHeight(polygon, ToFloats(to), &height)) &&
               std::abs(height - to.y) < std::min(within, kSameFloor);
    };
    // The cheap way: a walker is mostly still on its last polygon or on one linked to it, which
    // spares the search below. The reference is checked first because getTileAndPolyByRefUnsafe
    // does not check it.
    if (spot.polygon && mesh->isValidPolyRef(spot.polygon)) {
        if (isAbove(spot.polygon)) {
            spot.point = {to.x, height, to.z};
            return true;
        }
        const dtMeshTile* tile = nullptr;
        const dtPoly* polygon = nullptr;
        mesh->getTileAndPolyByRefUnsafe(spot.polygon, &tile, &polygon);
        for (unsigned link = polygon->firstLink; link != DT_NULL_LINK; link = tile->links[link].next)
            if (isAbove(tile->links[link].ref)) {
                spot = {{to.x, height, to.z}, tile->links[link].ref};
                return true;
            }
    }
    const Vector3 half{within, within, within};
    dtPolyRef found = 0;
    Vector3 point;
    query->findNearestPoly(ToFloats(to), ToFloats(half), &anywhere, &found, &point.x);
    // The search covers a box, whose corners are farther off than its sides: with 4 m, up to about
    // 6.9 m. This cuts it down to a sphere, and leaves the spot untouched on failure.
    if (!found || (point - to).SquareLength() > within * within) return false;
    spot = {point, found};
    return true;
}

// Starts from an empty spot, so it does the full search each time; walkers that ask again and
// again should keep a Spot instead.
bool NavMesh::Nearest(Vector3 to, float within, Vector3& point) const {
    Spot spot;
    const bool found = Nearest(to, within, spot);
    if (found) point = spot.point;
    return found;
}

bool NavMesh::Step(Vector3 from, Vector3 to, float within, Spot& spot) const {
    if (!Nearest(from, within, spot)) return false;
    constexpr int kMostPassed = 16;
    dtPolyRef passed[kMostPassed];
    Vector3 end;
    int count = 0;
    query->moveAlongSurface(spot.polygon, ToFloats(spot.point), ToFloats(to), &anywhere, &end.x, passed, &count,
                            kMostPassed);
    // With no polygon passed, the spot stays where Nearest put it.
    if (!count) return true;
    spot.polygon = passed[count - 1];
    // moveAlongSurface does not fit its result to the height of the floor, so the point is put
    // onto the last polygon noted. That also keeps point and polygon together if more than 16 were
    // passed.
    query->closestPointOnPoly(spot.polygon, ToFloats(end), &spot.point.x, nullptr);
    return true;
}

static constexpr float kNearEnough = 4;  // to the mesh, for the ends of a path

NavMesh::Path NavMesh::FindPath(Vector3 from, Vector3 to) const {
    Spot start, end;
    if (!Nearest(from, kNearEnough, start) || !Nearest(to, kNearEnough, end)) return {};
    dtPolyRef polygons[kMostPolygons];
    int count = 0;
    query->findPath(start.polygon, end.polygon, ToFloats(start.point), ToFloats(end.point), &anywhere, polygons, &count,
                    kMostPolygons);
    if (!count) return {};
    Path path;
    // When the goal can't be reached, findPath leads to the polygon nearest to it, and a path of
    // more than 1024 polygons is cut off. In both cases the last polygon is not the goal's, and
    // the path must end on that last one instead.
    path.isComplete = polygons[count - 1] == end.polygon;
    Vector3 goal = end.point;
    if (!path.isComplete) query->closestPointOnPoly(polygons[count - 1], ToFloats(end.point), &goal.x, nullptr);

    // Room for a corner per polygon and for both ends; cut down below to the number really
    // written.
    path.corners.resize(size_t(count) + 2);
    int corners = 0;
    query->findStraightPath(ToFloats(start.point), ToFloats(goal), polygons, count, &path.corners.data()->x, nullptr,
                            nullptr, &corners, int(path.corners.size()));
    path.corners.resize(size_t(corners));
    return path;
}

float NavMesh::Path::Length() const {
    float length = 0;
    for (size_t i = 1; i < corners.size(); ++i) length += Distance(corners[i - 1], corners[i]);
    return length;
}

// Without ground within 4 m the answer is `from` itself, unchanged; if the ray fails, it is the
// start as moved onto the mesh.
Vector3 NavMesh::Clip(Vector3 from, Vector3 to) const {
    Spot start;
    if (!Nearest(from, kNearEnough, start)) return from;
    dtPolyRef polygons[kMostPolygons];
    Vector3 normal;
    float share = 0;
    int count = 0;
    if (dtStatusFailed(query->raycast(start.polygon, ToFloats(start.point), ToFloats(to), &anywhere, &share, &normal.x,
                                      polygons, &count, kMostPolygons)) ||
        !count)
        return start.point;
    // A little before the wall, so that the next question starts on this side of it.
    const float length = std::hypot(to.x - start.point.x, to.z - start.point.z);
    // Steps back one centimetre, measured on the ground: a wall at share 0.5 of a 10 m ray gives
    // 0.499, so 4.99 m. Very near a wall it stops at the start, never behind it.
    if (share < 1 && length > 0) share = std::max(0.f, share - 0.01f / length);
    Vector3 end = Lerp(start.point, to, share);
    query->closestPointOnPoly(polygons[count - 1], ToFloats(end), &end.x, nullptr);
    return end;
}

std::vector<Vector3> NavMesh::Triangles() const {
    std::vector<Vector3> corners;
    // The cast picks the const getTile, since the other overload is private in Detour. Load makes
    // a mesh of a single tile, so tile 0 holds everything.
    const dtMeshTile* tile = static_cast<const dtNavMesh*>(mesh.get())->getTile(0);
    if (!tile->header) return corners;
    for (int i = 0; i < tile->header->polyCount; ++i) {
        const dtPoly& polygon = tile->polys[i];
        const dtPolyDetail& detail = tile->detailMeshes[i];
        for (unsigned t = 0; t < detail.triCount; ++t) {
            const unsigned char* triangle = &tile->detailTris[(detail.triBase + t) * 4];
            for (int corner = 0; corner < 3; ++corner) {
                // Numbers below vertCount mean the polygon's own corners, the rest its extra
                // detail points: in a polygon of 4 corners, 5 is detail point vertBase + 1. Each
                // triangle takes four bytes, the last of which holds flags.
                const unsigned at = triangle[corner];
                corners.push_back(ToVector(at < polygon.vertCount
                                               ? &tile->verts[polygon.verts[at] * 3]
                                               : &tile->detailVerts[(detail.vertBase + at - polygon.vertCount) * 3]));
            }
        }
    }
    return corners;
}

}  // namespace platform
