#pragma once
#include <string>
#include <vector>

#include "platform/assets/ModelAsset.h"

namespace platform {

// Makes the file of a NavMesh from all that stands on a stage:
//
//     NavMeshBuilder builder;
//     builder.AddGround(ground);
//     builder.AddObstacle(*house, {{4, 0, 7}});
//     std::string file = builder.Build();
class NavMeshBuilder {
public:
    void AddGround(const Mesh& mesh, const Placement& at = {}) { Add(mesh, at, true); }
    void AddGround(const ModelAsset& model, const Placement& at) { Add(model, at, true); }  // bridges, stairs
    // One walks around it and below what is higher than a person, never on top.
    void AddObstacle(const Mesh& mesh, const Placement& at = {}) { Add(mesh, at, false); }
    void AddObstacle(const ModelAsset& model, const Placement& at) { Add(model, at, false); }

    // Empty when nobody could stand anywhere. Places that a wall cuts off from the rest count only if they are larger
    // than a house.
    std::string Build() const;

private:
    void Add(const Mesh& mesh, const Placement& at, bool walkable);
    void Add(const ModelAsset& model, const Placement& at, bool walkable);

    std::vector<Vector3> corners;
    std::vector<int> triangles;
    std::vector<unsigned char> areas;  // of each triangle
};

}  // namespace platform
