// Who stands still: the main player looks for somebody to attack, if it plays by itself.
#include "client/model/contents/ContentsMode.h"
#include "client/model/pvp/BattleState.h"
#include "client/model/session/NetClientData.h"
#include "client/requests/World.h"
#include "client/settings/KeyPorts.h"
#include "client/settings/SettingDataSet.h"
#include "client/time/ServerTime.h"
#include "gamedata/rows/Stage_AreaTable.h"
#include "platform/time/Clock.h"
#include "world/map/InGameMapMgr.h"
#include "world/models/UnitModelCtrl.h"
#include "world/play/AutoPlay.h"
#include "world/play/TargetScan.h"
#include "world/units/UnitStates.h"
#include "world/units/Units.h"

using namespace platform;
using enum eUnitAni;

// Each is a single bit for HasBuffAbilityKind. The first picks an animation in OnFrame, the second
// makes PlayByItself give up its target sooner.
enum Kind : uint32_t { kStunned = 0x20000, kHeld = 0x100000 };  // of what works on a unit

// True for lengths under 0.00001. The callers take such a vector to mean that no place is set, so
// the origin itself can't serve as one.
static bool IsZero(Vector3 place) { return place.SquareLength() < 1e-10f; }

void IdleState::OnEnter(Done callback) {
    UnitStateBase::OnEnter(std::move(callback));
    // Zero lets the first frame act without a wait.
    AutoTargetSearchDelay = 0;
    parent->OnActivateReservationNPCEvent();  // it may have come to talk
    UpdateWeaponEnableSetting(true);
    holdTargetingTime = 0;
    if (!parent->isMainPlayer()) return;
    ports::TellActivity();
    CharacterMgr::IdleEnterTime = ServerTime::Now();
    // A target held on entry gets two seconds before IsToLetGo may drop it.
    initTargetingTime = Clock::RealSeconds() + 2;
}

void IdleState::OnExit(Done callback) {
    AutoTargetSearchDelay = 0;
    if (parent && parent->isMainPlayer()) {
        CharacterMgr::IdleExitTime = ServerTime::Now();
        NetClientData::NotUseQuickSlotItemType = false;
    }
    UnitStateBase::OnExit(std::move(callback));
}

void IdleState::OnFrame() {
    if (!parent || (NetData::isPvpStartCount && NetData::isPVPMode())) return;
    const UnitModelCtrl* model = parent->GetUnitModelCtrl();
    // The order ranks the animations: leftover movement beats a stun, and a stun beats standing. A
    // hit motion only keeps the standing animation from cutting it short.
    if (parent->isUnitMoveQueueResetMoving())
        parent->GetUnitType() == eUnitType::Player ? parent->PlayAnimation(eUnitAni::Run, 0.05f)
                                                   : parent->PlayAnimation(Walk, 0.1f);
    else if (parent->GetUnitBuffCtrl().HasBuffAbilityKind(kStunned))
        parent->PlayAnimation(Stun, 0.1f);
    else if (!model || !model->isHitMotion())
        parent->PlayAnimation(parent->GetBattleType() ? BattleIdle : Idle, 0.15f);
    if (!model || !model->isHitMotion()) UpdateWeaponEnableSetting();
    if (!parent->isMainPlayer() || !parent->Usable()) return;

    AutoTargetSearchDelay -= Clock::Delta();
    if (CharacterMgr::AutoMode()) return PlayByItself();
    if (AutoTargetSearchDelay > 0) return;
    // Played by hand, the present target is asked for again after each delay; true makes
    // SetAttackTarget send it although it hasn't changed.
    if (const UnitBase* target = parent->GetAttackTargetUnit(); target && target->Usable())
        parent->SetAttackTarget(target->GetSuid(), true);
    AutoTargetSearchDelay = kAutoTargetSearchDelay;
}

void IdleState::PlayByItself() {
    const double now = Clock::RealSeconds();
    const UnitBuffCtrl& buffs = parent->GetUnitBuffCtrl();
    // Sets the deadline to now once a second. At 100 s it becomes 100, which isn't past yet, so
    // the target can be dropped on the next frame, and again from 101 s on.
    if (buffs.HasBuffAbilityKind(kHeld)) {
        if (holdTargetingTime <= now) {
            holdTargetingTime = now + 1;
            initTargetingTime = now;
        }
    } else if (buffs.HasAutoAttackRestrictions()) {
        // Pushed ahead on every frame, so the target is kept while the restriction lasts and five
        // seconds longer.
        initTargetingTime = now + 5;
    }
    if (IsToLetGo(now)) return;
    if (AutoTargetSearchDelay > 0) {
        const UnitBase* target = parent->GetAttackTargetUnit();
        // A target that can't be used renews the wait on each frame, so the next search comes a
        // full delay after it is gone.
        if (target && !target->Usable()) AutoTargetSearchDelay = kAutoTargetSearchDelay;
        return;
    }
    const Vector3 start = CharacterMgr::m_AutoModeStartPos;
    // The leash to the starting point holds only if there is such a point, the distance is limited
    // and this isn't PvP.
    const bool isFree = IsZero(start) || CharacterMgr::isMainPlayerUnlimitedDist || NetData::isPVPMode();
    if (!isFree && Distance(parent->Position(), start) > CharacterMgr::GetMainPlayerAutoAttackDistance()) {
        MClient::ReqSetMovePosition(start);
        AutoTargetSearchDelay = kAutoTargetSearchDelay;
    } else if (parent->SetAutoSearchTarget()) {
        AutoTargetSearchDelay = kAutoTargetSearchDelay;
    } else {
        // The delay isn't renewed here, so the next frame in this state searches again.
        NextMovePathUpdate();
    }
}

// Who stands and still holds a target can't reach it.
bool IdleState::IsToLetGo(double now) {
    if (now <= initTargetingTime || !parent->GetAttackTargetSuid()) return false;
    // Renewed before the area is looked at, so a refusal below also waits five seconds for the
    // next try.
    initTargetingTime = now + 5;
    const Stage_AreaTable* area = InGameMapMgr::GetStageAreaInfoByMainPlayer();
    if (!area || area->AreaKind == 0) return false;
    // With this setting only the attack ends; without it all targets are cleared.
    if (SettingDataSet::GetSettingPanelData().battleData.maintain)
        parent->SetAttackTarget(0, false);
    else
        parent->AllTargetClear(0);
    return true;
}

void IdleState::NextMovePathUpdate() const {
    const Vector3 next = InGameMapMgr::GetNextPathPos();
    // With no next point the unit stays where it is.
    if (!IsZero(next)) MClient::ReqSetMovePosition(next);
}
