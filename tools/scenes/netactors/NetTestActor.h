#pragma once
#include "platform/scene/Component.h"
#include "tools/scenes/netactors/NetActor.h"

// Moves its object as the server moves the actor.
class NetTestActor final : public platform::Component, public INetRenderActor {
public:
    void WakeUp() override;
    void OnStart() override { m_OldUpdateRealTime = 0; }
    void OnFrame() override;
    void OnDestroy() override;

    platform::Object* GetSceneObject() const override { return Owner(); }
    platform::RoutineHandle StartCoroutine(platform::Routine routine) override { return Run(std::move(routine)); }
    void StopCoroutine(platform::RoutineHandle& routine) override { routine.Stop(); }

    NetActor m_NetActor;
    // As they are now, to look at.
    NetActor::eActorState m_State{};
    uint64_t OID = 0;

private:
    double m_OldUpdateRealTime = 0;
};
