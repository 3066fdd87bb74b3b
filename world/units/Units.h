#pragma once
#include <optional>
#include <vector>

#include "core/EventListner.h"
#include "platform/base/Bound.h"
#include "platform/time/DateTime.h"
#include "world/units/UnitMove.h"

class UnitBase;
namespace platform {
class Object;
}

// All who stand in the world. The server's notices become units a few at a time, the nearest first; what it says of
// those who aren't there yet waits for them. Continued by topic: play/AutoPlay.h, play/TargetScan.h, map/MapMarks.h.
namespace CharacterMgr {

using ActorBaseInfo = projectvosk_messages::ActorBaseInfo;

inline platform::Ref<UnitBase> m_MainPlayer;            // none outside of a stage
inline platform::DateTime IdleEnterTime, IdleExitTime;  // when it last began and ceased to stand; the server's time

UnitBase* GetUnit(uint64_t suid);  // by actor id; null when there is none
UnitBase* GetUnitByCuid(uint64_t cuid);
std::vector<UnitBase*> GetUnitList();
// Calls each without a copy of the list; none may be made or ended meanwhile.
template <class F>
void ForEachUnit(F call);

float DistanceToVec2(platform::Vector3 a, platform::Vector3 b);  // over the ground, without heights
float DistanceToMainPlayerVec2(platform::Vector3 from);          // 99999 without a main player

// ---- a stage begins and ends
void Init(platform::Bound<void()> loaded);  // once the main player stands there
void AllClear(bool keepMainPlayer);
void ExitGame();
void ClearEmptyScene();
void ForgetWaiting();    // what was told before the last entry is of another stage
void AdoptMainPlayer();  // who is somebody else to the server after a reconnection; all others go
void Drop();             // back in the lobby

// ---- what the server tells
void AddCreateUnitReadyData(const protocol::Shared<ActorBaseInfo>& info, const Record_UnitTickMicroSecInfo& tick);
void DeleteUnit(uint64_t suid);                              // also one who only waits to be made
protocol::Shared<ActorBaseInfo> WaitingUnit(uint64_t suid);  // null when nobody waits

// Of an actor who isn't ready yet: the last notice of each kind.
struct NotiChangeStateCachingData {
    protocol::Shared<projectvosk_messages::NotiChangeState> _NotiChangeState;
    std::vector<protocol::Shared<projectvosk_messages::NotiAddSkillAbility>> _NotiAddSkillAbility;  // all that last
    std::optional<TargetMovePositionData> move;
    platform::DateTime StartTime;  // when one was last kept, by the server's clock
    bool isArriving = false;       // it shall be seen to come
};
NotiChangeStateCachingData* GetUnitCachingNotiData(uint64_t suid);  // null when nothing waits
NotiChangeStateCachingData& AddUnitCachingNotiData(uint64_t suid);  // made now if it is the first
void DeleteUnitCachingNotiData(uint64_t suid);
void ForgetAbility(uint64_t suid, uint64_t abilityOID);  // that ended before the unit was there

// Light where a player comes or goes; who comes is seen a moment later.
void OnCreateUnitEnableFXEffect(bool showsModel, UnitBase* unit, platform::Vector3 at);
platform::Object* GetQuestFxParent();  // of the marks over monsters
void OnEnableUnitsPet(bool on);        // those of others

UnitBase* GetBossUnitList();  // a boss who is dying; leaving a content is refused meanwhile
bool MonsterAnimDying(uint64_t cuid, UnitBase& unit);
UnitBase* GetMonsterAnimDyingList();
void MonsterDyingClear();

namespace detail {
const std::vector<UnitBase*>& Live();
}
template <class F>
void ForEachUnit(F call) {
    for (UnitBase* unit : detail::Live()) call(*unit);
}

}  // namespace CharacterMgr

namespace events {
inline const Event<platform::Ref<UnitBase>> UnitReady{"UnitReady"};              // its body is there
inline const Event<platform::Ref<UnitBase>> UnitGone{"UnitGone"};                // for the last time
inline const Event<platform::Ref<UnitBase>> OnUnitMoveCheck{"OnUnitMoveCheck"};  // a player moved in this frame
inline const Event<> MainPlayerMovingEvent{"MainPlayerMovingEvent"};             // its foot touches the ground
inline const Event<> SetTargetUpdate{"SetTargetUpdate"};                         // whom the main player has selected
inline const Event<uint64_t> DeleteUnitEvent{"DeleteUnitEvent"};                 // an actor is dying
}  // namespace events
