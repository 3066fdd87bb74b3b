/*
 * Carries units through moving, attacking, casting, wandering and spawning. On entry a state here
 * calls the base first and then sets up animation, gaze and timers; OnFrame continues the work,
 * and on exit whatever reaches beyond the state is undone before the base stops the timers. They
 * share the unit in parent, which is tested again wherever code runs later, in frames, timers and
 * exits. A skill is moved along from outside, through SkillPreCast and SkillAction.
 */
#include "world/units/UnitStates.h"

#include "client/model/character/CharInfo.h"
#include "client/requests/Ports.h"
#include "core/Toast.h"
#include "gamedata/lookups/Locale.h"
#include "gamedata/lookups/Said.h"
#include "gamedata/rows/Stage_AreaTable.h"
#include "platform/time/Clock.h"
#include "startup/core/Ports.h"
#include "world/HudPorts.h"
#include "world/map/InGameMapMgr.h"
#include "world/models/UnitModelCtrl.h"
#include "world/play/AutoPlay.h"
#include "world/units/Units.h"

using namespace platform;
using enum eUnitAni;

static bool IsPlayer(const UnitBase& unit) { return unit.GetUnitType() == eUnitType::Player; }

void UnitStateBase::UpdateWeaponEnableSetting(bool always) {
    // The remembered flag keeps the per-frame call from touching the model until the battle type
    // changes. With always set, as on entering MoveState, the model is told even when the flag
    // already agrees.
    if (!parent || (parent->GetBattleType() == isWeaponEnable && !always)) return;
    isWeaponEnable = parent->GetBattleType();
    if (parent->GetUnitModelCtrl()) parent->GetUnitModelCtrl()->SetActiveWeaponModels(isWeaponEnable);
}
UnitBase* UnitStateBase::Target() const { return parent->GetTargetUnit(); }

// ---- on the way

void MoveState::OnEnter(Done callback) {
    UnitStateBase::OnEnter(std::move(callback));
    UpdateWeaponEnableSetting(true);
}

void MoveState::OnFrame() {
    if (!parent) return;
    // Follows the main player while it runs, so the start position of the auto mode ends up where
    // the run ended.
    if (parent->isMainPlayer()) CharacterMgr::m_AutoModeStartPos = parent->Position();
    IsPlayer(*parent) ? parent->PlayAnimation(eUnitAni::Run, 0.05f) : parent->PlayAnimation(Walk, 0.1f);
    UpdateWeaponEnableSetting();
    if (!parent->isMainPlayer() || !parent->Usable()) return;
    targetUpdateDelay -= Clock::Delta();
    if (targetUpdateDelay > 0) return;
    // The wait starts again before the conditions are looked at. If the joystick is held at this
    // moment, the next try comes two seconds later and not as soon as it is let go.
    targetUpdateDelay = 2;
    if (CharacterMgr::isMainPlayerInstanceDungeon && CharacterMgr::AutoMode() && !ports::IsJoystickMove())
        parent->SetAutoSearchTarget();
}

void MoveAttackState::OnEnter(Done callback) {
    UnitStateBase::OnEnter(std::move(callback));
    parent->OnClearReservationNPCEvent();
    parent->PlayAnimation(eUnitAni::Run, 0.1f);
    if (parent->isMainPlayer()) Every(0, 1, "check", [this] { UpdateCheck(); });
}

// Towns are no place to fight.
void MoveAttackState::UpdateCheck() {
    constexpr uint32_t kSafe = 1;
    const UnitBase* target = parent ? parent->GetAttackTargetUnit() : nullptr;
    const Stage_AreaTable* area =
        target ? InGameMapMgr::GetStageAreaInfo(NetData::GetCharInfoLastStageId(), target->Position()) : nullptr;
    // Goes on to refuse the attack where AreaKind is 0, and for a player as target also where
    // AreaType is 1. With AreaKind 2 and AreaType 1 a monster may be attacked but a player may
    // not. Without a target or a known area nothing is refused.
    if (!area || (area->AreaKind != 0 && !(IsPlayer(*target) && area->AreaType == kSafe))) return;
    ports::ShowErrorToast(GameCoreGroupLowData::GetLocaleByTid(said::NoAttackThere));
    parent->SetAttackTarget(0, false);
}

// ---- fighting

void AttackState::OnEnter(Done callback) {
    UnitStateBase::OnEnter(std::move(callback));
    parent->OnClearReservationNPCEvent();
    if (const UnitBase* target = parent->GetAttackTargetUnit()) parent->LookAtPosition(target->Position(), 20);
    combo = 0;
    PlayAni();
    Every(0, 0.5, "battle", [this] {
        if (parent) parent->SetBattleType();
    });
}

void AttackState::OnExit(Done callback) {
    if (parent) parent->StopLookAt();
    UnitStateBase::OnExit(std::move(callback));
}

// For players the skill speed shortens the swing: 1.2 seconds at speed 1.5 take 0.8. Others keep
// the length of the animation.
float AttackState::SwingSeconds(eUnitAni swing) const {
    const UnitModelCtrl* model = parent->GetUnitModelCtrl();
    const float seconds = model ? model->GetAniTime(swing) : 0;
    if (seconds <= 0) return 1;  // nothing to be seen of it, but it takes its time
    return IsPlayer(*parent) ? seconds / parent->GetSkillSpeed() : seconds;
}

// The combo counts from 0 up to and including GetMaxCombo, then starts over: with 2 the swings are
// Attack_01 and the two values after it in eUnitAni. These must therefore stay next to each other.
void AttackState::PlayAni() {
    const auto swing = eUnitAni(int(Attack_01) + int(combo));
    parent->PlayAnimation(swing, 0.1f, true);
    left = SwingSeconds(swing);
    combo = combo < parent->GetMaxCombo() ? combo + 1 : 0;
}

void AttackState::OnRefreshNormalizedAnimTime(float moment) {
    // Asks the model which swing is playing, because combo already points to the next one. A swing
    // of 0.8 seconds at moment 0.25 has 0.6 left.
    if (parent->GetUnitModelCtrl()) left = SwingSeconds(parent->GetUnitModelCtrl()->GetCurrentAniType()) * (1 - moment);
}

void AttackState::OnFrame() {
    if (!parent) return;
    if (const UnitBase* target = parent->GetAttackTargetUnit()) {
        parent->LookAtPosition(target->Position(), 20);
        // A target that is still spawning can't be fought: the targets are dropped, and the return
        // keeps a new swing from starting in this frame.
        if (target->GetUnitState() == eUnitState::Spawn) return parent->AllTargetClear(0);
    }
    left -= float(Clock::Delta());
    if (left <= 0.01f) PlayAni();
}

// ---- skills

void SkillState::OnEnter(Done callback) {
    UnitStateBase::OnEnter(std::move(callback));
    parent->OnClearReservationNPCEvent();
    parent->SetBattleType();
}

void SkillState::OnExit(Done callback) {
    if (parent) parent->CastingEventEnd();  // also when it was interrupted
    UnitStateBase::OnExit(std::move(callback));
}

void SkillState::Play(const UnitBase::NotiChangeState& notice, eSkillState phase) {
    parent->UseSkillTid = notice.SkillTid;
    parent->UseSkillState = phase;
    // The action leaves the ability of the earlier phase in place, and the precast likewise leaves
    // the effect row alone.
    if (phase != eSkillState::SkillAction) parent->UseAbilityTid = notice.SkillAbilityTid;
    if (phase != eSkillState::SkillPreCast) parent->UseSkillAniFxTid = notice.AniFxTid;
    if (phase == eSkillState::SkillCast) parent->CastingEventStart();  // the animation forgets the skill
    parent->PlayAnimation(Skill, 0.1f, phase != eSkillState::SkillPreCast);
}

void SkillState::SkillPreCast(const UnitBase::NotiChangeState& notice) {
    // A cast still pending from an earlier notice would otherwise start in the middle of this one.
    StopRoutine("step");
    if (notice.PreCastTimeMs < 1) return SkillCasting(notice);
    Play(notice, eSkillState::SkillPreCast);
    // The notice is captured by value, since the caller's reference may be gone when the timer
    // runs. 1500 ms become 1.5 seconds.
    After(double(notice.PreCastTimeMs) / 1000, "step", [this, notice] { SkillCasting(notice); });
}

void SkillState::SkillCasting(const UnitBase::NotiChangeState& notice) {
    // A skill without cast time plays nothing here and waits for SkillAction.
    if (!parent || notice.CastTimeMs <= 0) return;
    Play(notice, eSkillState::SkillCast);
}

void SkillState::SkillAction(const UnitBase::NotiChangeState& notice) {
    // The action may come before the precast is over; its timer must not start the casting on top
    // of it.
    StopRoutine("step");
    parent->CastingEventEnd();
    Play(notice, eSkillState::SkillAction);
}

void CastingState::OnEnter(Done callback) {
    UnitStateBase::OnEnter(std::move(callback));
    parent->OnClearReservationNPCEvent();
    if (const UnitBase* target = Target()) parent->LookAtPosition(target->Position(), 360);
    parent->SetBattleType();
    parent->CastingEventStart();
}
void CastingState::OnExit(Done callback) {
    if (parent) parent->CastingEventEnd();
    UnitStateBase::OnExit(std::move(callback));
}
void CastingState::OnFrame() {
    const UnitBase* target = parent ? Target() : nullptr;
    if (!target) return;
    const Vector3 way = target->Position() - parent->Position();
    // Without the height the unit stays upright. Straight above or below the target there is no
    // direction to turn to, so it keeps the one it has.
    if (way.x != 0 || way.z != 0) parent->Owner()->SetRotation(Quaternion::LookRotation({way.x, 0, way.z}));
}

// ---- others

void WanderState::OnEnter(Done callback) {
    UnitStateBase::OnEnter(std::move(callback));
    parent->OnClearReservationNPCEvent();
}

void SpawnState::OnEnter(Done callback) {
    UnitStateBase::OnEnter(std::move(callback));
    parent->PlayAnimation(Spawn, 0.1f);
    const UnitModelCtrl* model = parent->GetUnitModelCtrl();
    // Goes over to Idle shortly before the animation ends: after 1.9 seconds of 2. Leaving earlier
    // stops "step", so no late change to Idle follows.
    After(model ? 0.95 * model->GetAniTime(Spawn) : 0, "step", [this] {
        if (parent) parent->ChangeState(eUnitState::Idle, true);
    });
}
void SpawnState::OnExit(Done callback) {
    ports::ApplyCameraPreset();
    UnitStateBase::OnExit(std::move(callback));
}
