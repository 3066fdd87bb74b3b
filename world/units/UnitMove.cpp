/*
 * Walks a unit along a queue of straight pieces, each with a start on the unit's clock and a
 * duration that follows from flat distance and speed. Server notices append pieces through
 * SetMovePosition, and AddNotiMoveSpeed times the queued ones anew. OnUpdate works on the front
 * piece only: it compares plan and clock, picks a pace, puts the unit on the navigation mesh and
 * drops the piece at its end. Server ticks and the local clock are both counted in seconds from
 * the unit's beginning, which makes them comparable.
 */
#include "world/units/UnitMove.h"

#include <algorithm>

#include "client/receive/VectorChange.h"
#include "core/GameCoreSetting.h"
#include "platform/render/Views.h"
#include "platform/scene/Object.h"
#include "platform/time/Clock.h"
#include "startup/core/GameCoreManager.h"
#include "world/HudPorts.h"
#include "world/units/UnitBase.h"
#include "world/units/Units.h"

using namespace platform;

static constexpr double kCatchingUp = 1.5;  // times as fast
static constexpr double kLatest = 3;        // seconds; who is later jumps
static constexpr float kNearMesh = 4, kNearMeshWithStick = 0.5f;

// Testers see for four seconds where the main player's way leads, and how it goes.
static void MarkWay(const UnitBase& unit, Vector3 at) {
    if (!GameCoreManager::isEditMode || !unit.isMainPlayer() || !GameCoreSetting::instance()->MoveSimulation) return;
    Object* mark = Object::Create("MoveMark");
    mark->SetPosition(at);
    mark->Add<GlowView>(Color::Hex(0xFFC860), 0.3f)->After(4, "End", [mark] { mark->Destroy(); });
}

// ---- clocks and pieces

Record_UnitTickMicroSecInfo::Record_UnitTickMicroSecInfo(uint64_t serverTick)
    : InitRealtimeSinceStartupSec(Clock::RealSeconds()), ServerTickMicroSec(serverTick) {}

// Ticks are unsigned, so an earlier one would wrap round to a huge number; it counts as 0. With a
// beginning at 3,000,000, tick 5,500,000 gives 2.5 seconds.
double Record_UnitTickMicroSecInfo::GetServerTimeSinceStartup(uint64_t tick) const {
    return tick < ServerTickMicroSec ? 0 : double(tick - ServerTickMicroSec) / 1e6;
}
double Record_UnitTickMicroSecInfo::GetClientTimeSinceStartUp() const {
    return std::max(0., Clock::RealSeconds() - InitRealtimeSinceStartupSec);
}

TargetMovePositionData::TargetMovePositionData(const projectvosk_messages::NotiActorMove& notice)
    : direction(notice.DirectionVector),
      move_speed(notice.MoveSpeed),
      move_tick_microsec(notice.move_tick_microsec),
      MoveQueueReset(notice.move_que_reset),
      isMoveJoystick(notice.is_use_dpad) {
    if (notice.CurrentPosition) current_server_pos = RecvHandler::VectorChange(*notice.CurrentPosition);
    if (notice.TargetPosition) targetPos = RecvHandler::VectorChange(*notice.TargetPosition);
}

// Height is left out: 12 metres at speed 4 take 3 seconds, uphill too. No speed gives 0, which
// OnUpdate takes as a jump.
static double SecondsFor(Vector3 from, Vector3 to, float speed) {
    return speed > 0 ? CharacterMgr::DistanceToVec2(from, to) / speed : 0;
}

UnitMove::Piece UnitMove::MakePiece(Vector3 from, Vector3 to, float speed, uint64_t tick, bool isJoystick) const {
    return {.from = from,
            .to = to,
            .speed = speed,
            .start = unit.GetServerTimeSinceStartup(tick),
            .seconds = SecondsFor(from, to, speed),
            .isJoystick = isJoystick};
}

// ---- the way

void UnitMove::SetMovePosition(const TargetMovePositionData& data) {
    // The way back starts where the unit is seen and uses the speed of the last queued piece. It
    // begins at the same tick as the new piece behind it, so that one starts late and is walked
    // faster. With an empty queue there is no way back.
    if (data.MoveQueueReset && !queue.empty()) {
        Piece back = MakePiece(unit.Position(), data.current_server_pos, queue.back().speed, data.move_tick_microsec,
                               data.isMoveJoystick);
        back.isCatchingUp = true;
        queue.assign(1, back);
    }
    queue.push_back(MakePiece(data.current_server_pos, data.targetPos, data.move_speed, data.move_tick_microsec,
                              data.isMoveJoystick));
    MarkWay(unit, data.targetPos);
}

void UnitMove::AddNotiMoveSpeed(float speed) {
    // A speed of zero would make every queued piece a jump.
    if (speed <= 0 || unit.isUsingMoveSkillAbility || queue.empty()) return;
    // Start and elapsed time are reset together; with only one of them the unit would leap.
    queue.front().from = unit.Position();
    double start = unit.GetClientTimeSinceStartup();
    for (Piece& piece : queue) {
        piece.speed = speed;
        piece.elapsed = 0;
        piece.seconds = SecondsFor(piece.from, piece.to, speed);
        // The front piece starts now, each later one not before its predecessor ends. At second
        // 10, with a front piece of 2 seconds, a start at 11 moves to 12, while one at 15 stays.
        piece.start = std::max(start, &piece == &queue.front() ? start : piece.start);
        start = piece.start + piece.seconds;
    }
}

bool UnitMove::OnUpdate(float delta) {
    // The queue is kept while the unit may not move, so it is late afterwards and catches up.
    if (queue.empty() || !unit.isMovePossible()) return false;
    Piece& piece = queue.front();
    const Vector3 now = unit.Position();
    if (!std::exchange(piece.hasTurned, true) &&
        (std::abs(now.x - piece.to.x) > 0.15f || std::abs(now.z - piece.to.z) > 0.15f))
        unit.LookAtPosition(piece.to, 10);

    // Seconds past the planned end; negative while there is still time.
    const double late = unit.GetClientTimeSinceStartup() - piece.start - piece.seconds;
    // Also behind when the rest of the way takes longer than what is left of the piece's time.
    // Pieces from the joystick never hurry.
    const bool isBehind = !piece.isJoystick &&
                          (late > 0 || SecondsFor(now, piece.to, piece.speed) - delta > piece.seconds - piece.elapsed);
    const double step = isBehind && late <= kLatest ? delta * kCatchingUp : delta;
    const bool jumps = piece.seconds <= 0 || (isBehind && late > kLatest);
    // A piece of 2 seconds with 1 elapsed and a step of 0.03 gives 0.515.
    const float share = jumps ? 1 : float(std::min(1., (piece.elapsed + step) / piece.seconds));

    // A straight piece may pass high above a valley or deep under a hill: the ground is followed from where one stands.
    const Vector3 wanted = Lerp(piece.from, piece.to, share);
    const auto& mesh = NavMesh::Main();
    const auto isOnGround = [&](float height) {
        return mesh->Nearest({wanted.x, height, wanted.z}, kNearMesh, ground);
    };
    // Looks near the present height first, then near the piece's own; a jump uses only the latter,
    // as it may end on another level. The last successful search leaves its result in ground.
    if (mesh && !(!jumps && isOnGround(now.y)) && !isOnGround(wanted.y)) return false;
    const Vector3 found = mesh ? ground.point : wanted;
    if (piece.isJoystick && CharacterMgr::DistanceToVec2(found, wanted) >= kNearMeshWithStick) {
        if (unit.isMainPlayer()) ports::JoystickMoveRefused();
        return false;
    }
    unit.Owner()->SetPosition(found);
    MarkWay(unit, found);
    // Counted only after the unit was really placed, so a refused step is tried again from the
    // same share.
    piece.elapsed += step;
    // Must come last, because piece refers into the queue.
    if (share >= 1) queue.erase(queue.begin());
    return true;
}
