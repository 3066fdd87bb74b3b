#pragma once
#include <map>
#include <memory>
#include <vector>

#include "client/requests/Ports.h"
#include "platform/math/Color.h"
#include "platform/math/Vector.h"
#include "platform/scene/Routine.h"
#include "protocol/VoskapiMessage.h"
#include "protocol/enum.h"

namespace projectvosk_messages {
struct NotiChangeState;
}

// Shows an actor, and runs what it does across frames.
class INetRenderActor {
public:
    virtual platform::Object* GetSceneObject() const = 0;
    virtual platform::RoutineHandle StartCoroutine(platform::Routine routine) = 0;
    virtual void StopCoroutine(platform::RoutineHandle& routine) = 0;

protected:
    ~INetRenderActor() = default;
};

// Somebody in the world as the server tells of it, without model, tables or ways: a marker whose colour is its state.
// The client's own one attacks whom it happens to see, and rises by itself.
class NetActor {
public:
    using eActorState = projectvosk_enum::eActorState;
    using NotiChangeState = projectvosk_messages::NotiChangeState;
    using Vector3 = platform::Vector3;

    NetActor();
    NetActor(const NetActor&) = delete;
    ~NetActor();
    void Init(INetRenderActor& renderActor);
    void Update(float seconds);
    void ChangeState(eActorState to, const NotiChangeState& notice);
    // Straight on, and no further. Only who walks takes it.
    void SetPathMove(Vector3 from, Vector3 direction, Vector3 target, float speed);

    void SetActorType(uint64_t flags);  // eActorType
    void SetOID(uint64_t id) { OID = id; }
    Vector3 GetPosition() const { return m_Position; }
    eActorState GetStateID() const;  // eNone before the first
    bool Is(projectvosk_enum::eActorType type) const { return m_ActorType & uint64_t(type); }

    // At once, whatever becomes of it.
    template <class Request>
    static void Send(const Request& request) {
        const auto type = Vud::MessageType(Request::messageType);
        ports::SendToServer(type, QvNet::VoskapiMessage::CreateFunMessage(request, type));
    }

    INetRenderActor* RenderActor = nullptr;
    uint64_t OID = 0;

private:
    struct NetActorState;
    struct EnterStageState;
    struct IdleState;
    struct DeathState;
    struct AttackState;
    struct MoveState;
    struct MoveAttackState;
    struct DoNotAnythingState;
    void InitStateDic();
    void Paint(platform::Color color) const;

    std::map<eActorState, std::unique_ptr<NetActorState>> m_StateDic;
    NetActorState* m_State = nullptr;
    Vector3 m_Position;
    uint64_t m_ActorType = 0;
};

// All whom the server has told of.
namespace NetActorMgr {

inline uint64_t MyActorOID = 0;

bool AddActor(uint64_t id, NetActor& actor);  // the first of an id stays
NetActor* GetActor(uint64_t id);              // null when there is none
void RemoveActor(uint64_t id);
void ClearAllActor();
std::vector<NetActor*> GetAllActors();

}  // namespace NetActorMgr
