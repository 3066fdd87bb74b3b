#pragma once
#include <vector>

#include "platform/nav/NavMesh.h"
#include "protocol/message_world.h"

class UnitBase;

// When the server made a unit: by its own clock and by ours.
struct Record_UnitTickMicroSecInfo {
    Record_UnitTickMicroSecInfo() = default;
    explicit Record_UnitTickMicroSecInfo(uint64_t serverTick);
    double GetServerTimeSinceStartup(uint64_t tick) const;  // seconds; 0 for what happened before
    double GetClientTimeSinceStartUp() const;

    double InitRealtimeSinceStartupSec = 0;
    uint64_t ServerTickMicroSec = 0;
};

// A straight piece of a unit's way, as the server tells it.
struct TargetMovePositionData {
    TargetMovePositionData() = default;
    explicit TargetMovePositionData(const projectvosk_messages::NotiActorMove& notice);
    // At once to a place.
    explicit TargetMovePositionData(platform::Vector3 place) : current_server_pos(place), targetPos(place) {
        MoveQueueReset = true;
    }

    platform::Vector3 current_server_pos, targetPos;
    protocol::Shared<razevazurov_urediv::VectorMsg> direction;
    float move_speed = 0;             // metres a second
    uint64_t move_tick_microsec = 0;  // when it begins, by the server's clock
    bool MoveQueueReset = false;      // what was queued before doesn't count any more
    bool isMoveJoystick = false;
};

// Makes a smooth walk of the pieces that the server sends. Who is late walks faster, and jumps when it is more than
// three seconds. Nobody leaves the navigation mesh.
class UnitMove {
public:
    explicit UnitMove(UnitBase& unit) : unit(unit) {}

    void SetMovePosition(const TargetMovePositionData& data);
    void AddNotiMoveSpeed(float speed);
    bool OnUpdate(float seconds);  // whether the unit was moved
    // On the way to where the server already is.
    bool isMoveQueueResetMove() const { return !queue.empty() && queue.front().isCatchingUp; }
    bool IsMoving() const { return !queue.empty(); }
    void Clear() { queue.clear(); }

private:
    struct Piece {
        platform::Vector3 from, to;
        float speed = 0;
        double start = 0, seconds = 0;  // by the unit's clock, and how long it takes
        double elapsed = 0;
        bool isCatchingUp = false, isJoystick = false, hasTurned = false;
    };
    Piece MakePiece(platform::Vector3 from, platform::Vector3 to, float speed, uint64_t tick, bool isJoystick) const;

    UnitBase& unit;
    std::vector<Piece> queue;
    platform::NavMesh::Spot ground;
};
