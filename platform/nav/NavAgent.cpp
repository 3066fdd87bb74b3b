/*
 * Walks an object along a path over the main navigation mesh. SetDestination stores the corners in
 * reverse, so that OnFrame can pop each from the back once it is reached, before it sets the
 * object on the ground and turns it.
 */
#include "platform/nav/NavAgent.h"

#include <algorithm>

#include "platform/scene/Object.h"
#include "platform/time/Clock.h"

namespace platform {

static constexpr float kTurning = 8;  // the share of what is left, a second

void NavAgent::SetDestination(Vector3 to) {
    if (IsWalking() && to == destination) return;
    destination = to;
    way.clear();
    if (!NavMesh::Main()) return;
    way = NavMesh::Main()->FindPath(Owner()->Position(), to).corners;
    std::ranges::reverse(way);
}

void NavAgent::OnFrame() {
    if (!IsWalking() || !NavMesh::Main()) return;
    Vector3 at = Owner()->Position(), ahead;
    // One frame may pass several corners: with 0.35 m left and a corner 0.1 m away, that corner is
    // popped and 0.25 m goes towards the next.
    for (float left = speed * Clock::Delta(); left > 0 && IsWalking();) {
        const Vector3 piece = way.back() - at;
        const float length = piece.Length(), enough = way.size() == 1 ? stoppingDistance : 0;
        const float step = std::min(left, length - enough);
        if (step > 0) at += piece * (step / length), ahead = piece;
        if (step < left) way.pop_back();
        left -= std::max(step, 0.f);
    }
    if (NavMesh::Main()->Nearest(at, 4, ground)) Owner()->SetPosition(ground.point);
    ahead.y = 0;
    if (turns && ahead != Vector3{})
        Owner()->SetRotation(Slerp(Owner()->Rotation(), Quaternion::LookRotation(ahead), kTurning * Clock::Delta()));
}

}  // namespace platform
