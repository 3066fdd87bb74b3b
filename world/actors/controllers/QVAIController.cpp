#include "world/actors/controllers/QVAIController.h"

#include <algorithm>

#include "platform/scene/Object.h"
#include "platform/time/Clock.h"

using namespace platform;

void QVAIController::WakeUp() {
    QVController::WakeUp();
    agent = Owner()->GetOrAdd<NavAgent>();
    agent->turns = true;
    agent->stoppingDistance = 0.01f;
}
void QVAIController::OnFrame() {
    QVController::OnFrame();
    if (IsLive()) UpdateMovements();  // a sequence may have ended its controller
}

void QVAIController::MoveTo(Vector3 to, std::optional<float> speed) {
    ClearMovements();
    if (speed) agent->speed = *speed;
    destination = to;
    needMove = !agent->IsEnabled();
    if (!needMove) LeadTo(to);
}
void QVAIController::MoveToward(Object* target, std::optional<float> speed) {
    if (speed) agent->speed = *speed;
    traceTarget = target;
    needMove = follows = target != nullptr;
}
void QVAIController::ClearMovements() {
    traceTarget = nullptr;
    needMove = follows = false;
}

void QVAIController::UpdateMovements() {
    if (follows && !traceTarget) ClearMovements();  // it has gone
    if (!needMove) return;
    if (follows) destination = traceTarget->Position();
    // The mesh lies a little above or below the ground on which others stand: one arrives where it comes nearest.
    const auto& mesh = NavMesh::Main();
    const Vector3 goal = mesh && mesh->Nearest(destination, navSpotRange, goalGround) ? goalGround.point : destination;
    const bool isLed = agent->IsEnabled();
    if (isLed) LeadTo(goal);
    const bool isStuck = !isLed && !StepTo(goal, follows ? 0.05f : 0.01f);
    const float enough = agent->stoppingDistance + (isLed ? 0.04f : 0);
    if (Distance(Owner()->Position(), goal) <= enough || (isStuck && !follows)) ClearMovements();
}

void QVAIController::LeadTo(Vector3 place) {
    StopTurning();  // the agent looks where it leads
    agent->SetDestination(place);
}

// False when there is no ground to step on.
bool QVAIController::StepTo(Vector3 place, float turnsBeyond) {
    const Vector3 now = Owner()->Position(), way = place - now;
    const float left = way.Length(), step = std::min(left, agent->speed * float(Clock::Delta()));
    if (left > turnsBeyond) SetFaceAngle(way);
    const auto& mesh = NavMesh::Main();
    if (!mesh || !mesh->Step(now, now + way.Normalized() * step, navSpotRange, ground)) return false;
    Owner()->SetPosition(ground.point);
    return true;
}
