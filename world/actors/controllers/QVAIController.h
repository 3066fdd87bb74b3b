#pragma once
#include "platform/nav/NavAgent.h"
#include "world/actors/controllers/QVController.h"

// Walks by itself, to a place or after somebody: led by its agent around what stands in the way or, while that is
// switched off, straight ahead as far as the ground allows.
class QVAIController : public QVController {
public:
    // With no speed given, as fast as before.
    void MoveTo(platform::Vector3 destination, std::optional<float> speed = {});
    void MoveToward(platform::Object* target, std::optional<float> speed = {});  // until it has reached it
    void ClearMovements();
    bool IsMoving() const { return needMove; }  // what the agent does alone doesn't count

    platform::NavAgent& Agent() const { return *agent; }  // has its speed, and how near it goes

protected:
    float navSpotRange = 1;  // how far the ground may lie from where a step leads
    void WakeUp() override;
    void OnFrame() override;

private:
    void UpdateMovements();
    void LeadTo(platform::Vector3 place);
    bool StepTo(platform::Vector3 place, float turnsBeyond);

    platform::Ref<platform::NavAgent> agent;
    platform::Ref<platform::Object> traceTarget;
    platform::Vector3 destination;
    bool needMove = false, follows = false;
    platform::NavMesh::Spot ground, goalGround;
};
