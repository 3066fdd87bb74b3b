#pragma once
#include "platform/nav/NavMesh.h"
#include "platform/scene/Component.h"

namespace platform {

// Walks its object to a place, around what stands in the way.
class NavAgent final : public Component {
public:
    float speed = 3.5f;          // metres a second
    float stoppingDistance = 0;  // how near it goes
    bool turns = true;           // looks where it walks

    void SetDestination(Vector3 to);
    bool IsWalking() const { return !way.empty(); }
    void Stop() { way.clear(); }

private:
    void OnFrame() override;
    void OnDisable() override { Stop(); }

    std::vector<Vector3> way;  // the corners that are left, the last one first
    Vector3 destination;
    NavMesh::Spot ground;
};

}  // namespace platform
