/*
 * Drives a networked actor by the real clock and, after each update, copies its position, state
 * and id to the scene object.
 */
#include "tools/scenes/netactors/NetTestActor.h"

#include "platform/scene/Object.h"
#include "platform/time/Clock.h"

void NetTestActor::WakeUp() {
    m_NetActor.Init(*this);
    OID = m_NetActor.OID;
}

void NetTestActor::OnFrame() {
    const double now = platform::Clock::RealSeconds();
    // Zero means that no frame came before, so the first one only notes the time.
    if (m_OldUpdateRealTime != 0) m_NetActor.Update(float(now - m_OldUpdateRealTime));
    m_OldUpdateRealTime = now;
    Owner()->SetPosition(m_NetActor.GetPosition());
    m_State = m_NetActor.GetStateID();
    OID = m_NetActor.OID;
}

void NetTestActor::OnDestroy() {
    // Another actor may stand under this id by now, and that one stays registered.
    if (NetActorMgr::GetActor(m_NetActor.OID) == &m_NetActor) NetActorMgr::RemoveActor(m_NetActor.OID);
}
