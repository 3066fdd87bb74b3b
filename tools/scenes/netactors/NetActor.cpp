/*
 * Keeps the actors that the server tells of and lets each behave according to its state. A
 * NetActor owns one object for each state it knows and passes Update and SetPathMove to the
 * current one, which may move it, colour it or send requests. Init must come first, as it sets
 * RenderActor and builds the states. NetActorMgr finds actors by id, and its MyActorOID decides
 * which of them acts by itself.
 */
#include "tools/scenes/netactors/NetActor.h"

#include "client/receive/VectorChange.h"
#include "platform/base/Log.h"
#include "platform/base/OrderedMap.h"
#include "platform/math/Random.h"
#include "platform/render/Views.h"
#include "platform/scene/Object.h"
#include "protocol/message_world.h"
#include "world/actors/level/QVGameAgent.h"

using namespace projectvosk_messages;
using platform::Color;
using platform::Routine;
using platform::Seconds;
using projectvosk_enum::eActorType;

// ---- the states

struct NetActor::NetActorState {
    explicit NetActorState(NetActor& actor) : m_MomActor(actor) {}
    virtual ~NetActorState() = default;
    virtual eActorState GetStateID() const = 0;
    virtual void Init() {}
    virtual void Clear() {}
    virtual void SetPathMove(Vector3, Vector3, Vector3, float) {}
    virtual void Update(float) {}

protected:
    // Compared at each call, so MyActorOID must be set before the own actor enters a state.
    bool IsOwn() const { return m_MomActor.OID == NetActorMgr::MyActorOID; }
    NetActor& m_MomActor;
};

struct NetActor::EnterStageState : NetActorState {
    using NetActorState::NetActorState;
    eActorState GetStateID() const override { return eActorState::eEnterStage; }
};

struct NetActor::IdleState : NetActorState {
    using NetActorState::NetActorState;
    eActorState GetStateID() const override { return eActorState::eIdle; }
    void Init() override {
        // Sets the type it already has, just to bring back the colour that an attack or a death
        // painted over.
        m_MomActor.SetActorType(m_MomActor.m_ActorType);
        if (IsOwn()) m_FIndCo = m_MomActor.RenderActor->StartCoroutine(FindTarget());
    }
    // Without this the routine would go on asking for targets in the next state.
    void Clear() override { m_MomActor.RenderActor->StopCoroutine(m_FIndCo); }

private:
    // Anybody, be it itself: the server knows whom one may attack.
    static Routine FindTarget() {
        // The wait stands in the loop's step, so the first request goes out at once and continue
        // waits a second too, instead of spinning on an empty list.
        for (;; co_await Seconds(1)) {
            const auto all = NetActorMgr::GetAllActors();
            if (all.empty()) {
                platform::Log::Info("NetActors", "target not found");
                continue;
            }
            ReqSetAttackTarget request;
            request.TargetActorOID = all[size_t(platform::Random::Range(0, int(all.size())))]->OID;
            Send(request);
        }
    }
    platform::RoutineHandle m_FIndCo;
};

struct NetActor::DeathState : NetActorState {
    using NetActorState::NetActorState;
    eActorState GetStateID() const override { return eActorState::eDeath; }
    void Init() override {
        m_MomActor.Paint({255, 0, 0});
        // Runs on the agent and not on the marker, and uses nothing of this actor: neither a
        // change of state nor the end of the marker stops the request.
        if (IsOwn() && m_MomActor.Is(eActorType::Player)) QVGameAgent::GetInstance()->Run(DoResurretc());
    }

private:
    static Routine DoResurretc() {
        co_await Seconds(3);
        Send(ReqResurrect());
    }
};

struct NetActor::AttackState : NetActorState {
    using NetActorState::NetActorState;
    eActorState GetStateID() const override { return eActorState::eAttack; }
    void Init() override {
        m_MomActor.Paint(m_MomActor.Is(eActorType::Player) ? Color(255, 235, 4) : Color(0, 255, 255));
    }
};

// Paints nothing, so a walker keeps the colour of the state before.
struct NetActor::MoveState : NetActorState {
    using NetActorState::NetActorState;
    eActorState GetStateID() const override { return eActorState::eMove; }
    // The state objects are reused, and an old path would otherwise go on when the actor walks
    // again.
    void Clear() override { m_MoveDirection = {}; }
    void SetPathMove(Vector3 from, Vector3 direction, Vector3 target, float speed) override {
        m_MomActor.m_Position = from;
        m_MoveDirection = direction;
        m_TargetPostion = target;
        m_MoveSpeed = speed;
    }
    void Update(float seconds) override {
        // The direction serves as a switch: near zero means halted. The way itself is taken from
        // the target.
        if (m_MoveDirection.SquareLength() < 1e-10f) return;
        Vector3& position = m_MomActor.m_Position;
        const Vector3 way = m_TargetPostion - position;
        const float step = m_MoveSpeed * seconds, distance = way.Length();
        // At speed 4 a frame of 0.5 seconds covers 2, so 10 away becomes 8 away. Once the rest is
        // no longer than a step it lands exactly on the target. The test for 0 keeps the division
        // from it even if the speed were negative.
        position = distance <= step || distance == 0 ? m_TargetPostion : position + way / distance * step;
    }

private:
    Vector3 m_MoveDirection, m_TargetPostion;
    float m_MoveSpeed = 0;  // metres a second
};

// Has its own object and so its own path: one given while in MoveState isn't carried over.
struct NetActor::MoveAttackState : MoveState {
    using MoveState::MoveState;
    eActorState GetStateID() const override { return eActorState::eMoveAttack; }
};

struct NetActor::DoNotAnythingState : NetActorState {
    using NetActorState::NetActorState;
    eActorState GetStateID() const override { return eActorState::eDoNotAnything; }
    void Init() override { m_MomActor.Paint({0, 0, 255}); }
};

// ---- the actor

NetActor::NetActor() = default;
// Defined here because the map's unique_ptrs need the complete state types to destroy them.
NetActor::~NetActor() = default;

void NetActor::Init(INetRenderActor& renderActor) {
    RenderActor = &renderActor;
    InitStateDic();
}

void NetActor::InitStateDic() {
    using enum eActorState;
    m_StateDic[eEnterStage] = std::make_unique<EnterStageState>(*this);
    m_StateDic[eIdle] = std::make_unique<IdleState>(*this);
    m_StateDic[eDeath] = std::make_unique<DeathState>(*this);
    m_StateDic[eAttack] = std::make_unique<AttackState>(*this);
    m_StateDic[eMove] = std::make_unique<MoveState>(*this);
    m_StateDic[eMoveAttack] = std::make_unique<MoveAttackState>(*this);
    m_StateDic[eDoNotAnything] = std::make_unique<DoNotAnythingState>(*this);
    // Shares the class of the line above, so GetStateID answers eDoNotAnything after a change to
    // eExitState.
    m_StateDic[eExitState] = std::make_unique<DoNotAnythingState>(*this);
}

void NetActor::Update(float seconds) {
    if (m_State) m_State->Update(seconds);
}

void NetActor::ChangeState(eActorState to, const NotiChangeState& notice) {
    const auto next = m_StateDic.find(to);
    // A state without an object leaves everything as it was, the position included.
    if (next == m_StateDic.end()) return;
    // Old state out, position set, new state in. Entering the same state again runs through this
    // as well and restarts what its Init starts. A notice without a position puts the actor at the
    // origin.
    if (m_State) m_State->Clear();
    m_State = next->second.get();
    m_Position = notice.Position ? RecvHandler::VectorChange(*notice.Position) : Vector3();
    m_State->Init();
}

void NetActor::SetPathMove(Vector3 from, Vector3 direction, Vector3 target, float speed) {
    if (m_State) m_State->SetPathMove(from, direction, target, speed);
}

void NetActor::SetActorType(uint64_t flags) {
    m_ActorType = flags;
    Paint(Is(eActorType::Monster) ? Color(0, 255, 0) : Color(255, 255, 255));
}

NetActor::eActorState NetActor::GetStateID() const { return m_State ? m_State->GetStateID() : eActorState::eNone; }

void NetActor::Paint(Color color) const {
    // Does nothing without a mesh, but RenderActor must be set by then.
    if (auto* mesh = RenderActor->GetSceneObject()->Get<platform::MeshView>()) mesh->look.tint = color;
}

// ---- all of them

static platform::OrderedMap<uint64_t, NetActor*> m_ActorDIc;

// The registry holds plain pointers and owns nobody, so an actor has to be removed before it dies.
bool NetActorMgr::AddActor(uint64_t id, NetActor& actor) { return m_ActorDIc.Add(id, &actor); }
NetActor* NetActorMgr::GetActor(uint64_t id) { return m_ActorDIc.Get(id); }
void NetActorMgr::RemoveActor(uint64_t id) { m_ActorDIc.Remove(id); }
void NetActorMgr::ClearAllActor() { m_ActorDIc.Clear(); }
std::vector<NetActor*> NetActorMgr::GetAllActors() {
    // A copy, so that callers may destroy actors while they go through it.
    std::vector<NetActor*> all;
    for (const auto& [id, actor] : m_ActorDIc) all.push_back(actor);
    return all;
}
