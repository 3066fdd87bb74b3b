// What the server says that a unit does, and where it is.
#include <cmath>

#include "client/model/character/CharInfo.h"
#include "client/model/contents/ContentsMode.h"
#include "client/receive/VectorChange.h"
#include "gamedata/lookups/Character.h"
#include "gamedata/lookups/Stage.h"
#include "gamedata/rows/CharacterTable.h"
#include "gamedata/rows/MonsterTable.h"
#include "gamedata/rows/Stage_InfoTable.h"
#include "platform/time/Clock.h"
#include "world/effects/EffectManager.h"
#include "world/models/UnitModelCtrl.h"
#include "world/stage/GameInfoBase.h"
#include "world/stage/InGameHelper.h"
#include "world/units/UnitEvents.h"
#include "world/units/UnitStates.h"

using namespace platform;

void UnitBase::Init_UnitState() {
    using enum eUnitState;
    // The states are components of the unit's object and are made once; later calls only enable
    // the machine again.
    if (!states) {
        states = std::make_unique<FSM<eUnitState, eUnitState, UnitBase>>(this);
        states->AddState(Idle, Owner()->Add<IdleState>());
        states->AddState(Move, Owner()->Add<MoveState>());
        states->AddState(MoveAttack, Owner()->Add<MoveAttackState>());
        states->AddState(Attack, Owner()->Add<AttackState>());
        states->AddState(Skill, Owner()->Add<SkillState>());
        states->AddState(Dying, Owner()->Add<DyingState>());
        states->AddState(Casting, Owner()->Add<CastingState>());
        states->AddState(Wander, Owner()->Add<WanderState>());
        states->AddState(Spawn, Owner()->Add<SpawnState>());
    }
    states->Enable(true);
}

void UnitBase::ChangeState(eUnitState to, bool compulsion) {
    const eUnitState before = state;
    // Compulsion starts the same state over again.
    if (to == before && !compulsion) return;
    state = to;  // what it starts to do may ask
    // If the machine refuses, the field goes back to what the machine really is in, so the two
    // don't drift apart.
    if (states && !states->ChangeStateByState(to)) state = states->Current_State();
    SpawnEffectClear(before);
}

// Turns the server's states into the unit's own. Those that several notices lead to, or that need
// more than a change, do the rest here.
void UnitBase::ChangeState(const NotiChangeState& notice, bool compulsion) {
    using enum projectvosk_enum::eActorState;
    using enum eUnitState;
    switch (notice.StateID) {
        // The unit leaves without a change of state. Only a monster that isn't dying shows the
        // recall effect, placed where its Hit socket is at that moment.
        case eExitState:
            ReleaseFxQuestEffect();
            buffs.DeleteBuffEffects();
            if (Object* hit = type == eUnitType::Monster && state != Dying ? GetSocketByName("Hit") : nullptr)
                EffectManager::Spawn_NormalStatic({"Effect_Monster_ReCall", eEffectLimitType::Unlimited, 4},
                                                  hit->Position());
            break;
        case eIdle:
            return ChangeState(Idle, compulsion);
        case eMove:
            return ChangeState(Move, compulsion);
        case eMoveAttack:
        case eMoveSkillUse:
            return ChangeState(MoveAttack, compulsion);
        case eAttack:
            return ChangeState(Attack, compulsion);
        case eSkill:
            // With 800 milliseconds of precast the skill state begins here. With 0 the unit only
            // turns, and eSkillAction enters the state.
            if (notice.PreCastTimeMs > 0) {
                ChangeState(Skill, compulsion);
                // Asked for after the change, since the machine may have refused it.
                if (auto* skill = GetCurrentFsmState<SkillState>()) skill->SkillPreCast(notice);
            }
            return SetLookRotation(notice.Direction);
        case eSkillAction:
            // After a precast the unit is already in this state and must stay in it: entering it
            // again would start it over. Compulsion therefore matters only when it comes from
            // another state.
            if (!GetCurrentFsmState<SkillState>()) ChangeState(Skill, compulsion);
            if (auto* skill = GetCurrentFsmState<SkillState>()) skill->SkillAction(notice);
            return SetLookRotation(notice.Direction);
        case eDeath:
            if (NetData::CurrentStageModeType() == projectvosk_enum::eContentsType::eContentsType_3vs3Relay)
                GameInfoBase::Add3vs3RelayDeathInfo(cuid);
            ReleaseFxQuestEffect();
            buffs.DeleteBuffEffects();
            // Without compulsion, so a repeated notice of death doesn't start the dying again.
            return ChangeState(Dying);
        case eWaitBattle:
            // Where one can resurrect in the dungeon, the unit keeps its present state.
            if (!NetData::isDungeonResurrect()) ChangeState(Idle, compulsion);
            SetBattlewaitVisible(notice.is_battlewait_visible);
            BattlewaitVisible(notice.is_battlewait_visible);
            // Life and mana are optional in this notice; visibility is set either way.
            if (!notice.hp_info) return;
            SetHPMPInfo(*notice.hp_info);
            if (NetData::isPVPMode()) EventListner::TriggerEvent(events::InGamePvPSlotUpdateHPMP, cuid, notice.hp_info);
            return;
        case eSpawn:
            return ChangeState(Spawn, compulsion);
        default:
            break;
    }
}

// ---- places

void UnitBase::SetUpdatePos(Vector3 place) {
    // Ability objects may float and stay exactly where they are told. Others go to the nearest
    // point of the navigation mesh, or to the place itself if none is near.
    isOnGround = !IsAbilityObject();
    Owner()->SetPosition(isOnGround ? InGameHelper::GetNearNavMesh(place).value_or(place) : place);
}

void UnitBase::SetLookRotation(const protocol::Shared<VectorMsg>& direction) {
    if (!direction) return;
    const Vector3 along = RecvHandler::VectorChange(*direction);
    // A direction without a flat part gives no heading, so the unit keeps its rotation.
    if (along.x != 0 || along.z != 0) Owner()->SetRotation(Quaternion::LookRotation(along));
}

// The same field means two things: a direction for ability objects, Euler angles for all others.
void UnitBase::SetCharacterAngle(const protocol::Shared<VectorMsg>& degrees) {
    if (IsAbilityObject()) return SetLookRotation(degrees);
    if (degrees) Owner()->SetRotation(Quaternion::Euler(RecvHandler::VectorChange(*degrees)));
}

void UnitBase::SetNormalStageCharacterAngle(const protocol::Shared<VectorMsg>& degrees) {
    const Stage_InfoTable* stage =
        type == eUnitType::Player ? GameCoreGroupLowData::GetStageInfoByTid(NetData::m_CurrentStageTid) : nullptr;
    // In fields and towns players face a fixed way, whatever angle came with the call.
    if (stage && (stage->StageType == eStageType::Field || stage->StageType == eStageType::Town))
        Owner()->SetRotation(Quaternion::Euler({0, 180, 0}));
    else
        SetCharacterAngle(degrees);
}

void UnitBase::SetDefaultStartRot() {
    // A start rotation that hardly differs from the default one counts as not set.
    if (Angle(startRotation, {}) > 0.1f) Owner()->SetRotation(startRotation);
}

// ---- smooth turns

void UnitBase::LookAtPosition(Vector3 target, float speed) { LookAtDirection(target - Position(), speed); }
// Only sets the goal; Turn does the turning. Height is dropped, so (3, 5, 0) becomes (3, 0, 0) and
// the unit stays upright. A target straight above or below changes nothing.
void UnitBase::LookAtDirection(Vector3 direction, float speed) {
    if (direction.x == 0 && direction.z == 0) return;
    turnTo = Quaternion::LookRotation({direction.x, 0, direction.z});
    turnSpeed = speed;
    isTurning = true;
}

void UnitBase::Turn(float seconds) {
    const Quaternion now = Owner()->Rotation();
    // Each call covers a share of the angle that is left, so the turn slows towards its end: at
    // speed 10 and 0.02 seconds it is a fifth, from 90 degrees to 72. It would never quite arrive,
    // hence the threshold.
    if (Angle(now, turnTo) < 0.1f)
        isTurning = false;
    else
        Owner()->SetRotation(Slerp(now, turnTo, seconds * turnSpeed));
}

// ---- speeds

float UnitBase::GetMoveSpeed() {
    float own = 0;
    if (const auto* row = type == eUnitType::Player ? GameCoreGroupLowData::GetCharacterByTid(cid) : nullptr)
        own = float(row->BaseMoveSpeed);
    else if (monster)
        own = float(monster->MoveSpeed);
    // Filled once from the table and then kept, as the measure for GetAniMoveSpeed.
    if (baseMoveSpeed <= 0) baseMoveSpeed = own;
    // A speed below 1 counts as not given and is replaced by the table's.
    if (moveSpeed < 1 && own > 0) moveSpeed = int32_t(own);
    // Stored in hundredths: 450 gives 4.5 metres a second.
    return std::max(0.f, float(moveSpeed) / 100);
}

void UnitBase::SetNotiMoveSpeed(int32_t hundredths) {
    moveSpeed = hundredths;
    // Must come before the model is told: GetMoveSpeed fills baseMoveSpeed, by which
    // GetAniMoveSpeed divides.
    mover.AddNotiMoveSpeed(GetMoveSpeed());
    if (model) model->SetMoveSpeed(GetAniMoveSpeed());
}

// How much faster than usual the legs go: 600 over a base of 400 gives 1.5. While either is
// unknown, the animation keeps its own pace.
float UnitBase::GetAniMoveSpeed() const {
    return baseMoveSpeed > 0 && moveSpeed > 0 ? float(moveSpeed) / baseMoveSpeed : 1;
}
