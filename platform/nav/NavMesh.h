#pragma once
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "platform/math/Vector.h"

class dtNavMesh;
class dtNavMeshQuery;

namespace platform {

// Where one may walk: the floor of a stage, less what stands in the way. NavMeshBuilder makes its file, client and
// server read it. One thread at a time asks a mesh; whoever shares the file gets one of their own.
//
//     NavMesh::Spot spot;  // kept by each walker, so that asking again in every frame costs next to nothing
//     if (mesh->Nearest(position, 4, spot)) position = spot.point;
class NavMesh {
public:
    // A point on the mesh. It remembers its polygon.
    struct Spot {
        Vector3 point;
        uint32_t polygon = 0;
    };
    struct Path {
        std::vector<Vector3> corners;  // from the first point on the mesh to the last
        bool isComplete = false;       // otherwise it ends as near to the goal as one gets
        float Length() const;
    };

    static std::shared_ptr<NavMesh> Load(std::string_view file);  // null when it is none, or damaged
    // That of the scene which shows; null without one.
    static const std::shared_ptr<NavMesh>& Main();
    static void SetMain(std::shared_ptr<NavMesh> mesh);

    // False, and the spot as it was, when there is none within that distance.
    bool Nearest(Vector3 to, float within, Spot& spot) const;
    bool Nearest(Vector3 to, float within, Vector3& point) const;
    // A step straight ahead, and along what stands in the way. False, as above, when there is no ground to start from.
    bool Step(Vector3 from, Vector3 to, float within, Spot& spot) const;
    Path FindPath(Vector3 from, Vector3 to) const;
    // How far one gets straight ahead: `to`, or the point before the first thing in the way.
    Vector3 Clip(Vector3 from, Vector3 to) const;
    // For maps and tests: the corners of all its triangles.
    std::vector<Vector3> Triangles() const;

private:
    NavMesh();
    std::unique_ptr<dtNavMesh, void (*)(dtNavMesh*)> mesh;
    std::unique_ptr<dtNavMeshQuery, void (*)(dtNavMeshQuery*)> query;
};

}  // namespace platform
