#pragma once
#include "world/units/UnitBase.h"

// What a unit does in each of its states: the movement it plays, where it looks, and what the main player does by
// itself meanwhile. A state's timers and routines end with it.
class UnitStateBase : public BaseState<UnitBase> {
public:
    void OnExit(Done callback) override {
        StopRoutines();
        for (const char* timer : {"battle", "check", "step", "window"}) StopRoutine(timer);
        BaseState::OnExit(std::move(callback));
    }

protected:
    // Weapons show as long as the unit is in battle.
    void UpdateWeaponEnableSetting(bool always = false);
    UnitBase* Target() const;  // whom the unit has selected

private:
    bool isWeaponEnable = false;
};

class IdleState : public UnitStateBase {
public:
    static constexpr double kAutoTargetSearchDelay = 0.5;
    double AutoTargetSearchDelay = kAutoTargetSearchDelay;  // 0: the next frame looks for somebody to attack

    void OnEnter(Done callback) override;
    void OnExit(Done callback) override;
    void OnFrame() override;

private:
    void PlayByItself();
    bool IsToLetGo(double now);
    void NextMovePathUpdate() const;

    double initTargetingTime = 0, holdTargetingTime = 0;  // real time
};

class MoveState : public UnitStateBase {
public:
    void OnEnter(Done callback) override;
    void OnFrame() override;

private:
    double targetUpdateDelay = 0;
};

class AttackState : public UnitStateBase {
public:
    void OnEnter(Done callback) override;
    void OnExit(Done callback) override;
    void OnFrame() override;
    void OnRefreshNormalizedAnimTime(float moment);  // of the swing, from 0 to 1

private:
    float SwingSeconds(eUnitAni swing) const;
    void PlayAni();
    uint32_t combo = 0;
    float left = 0;  // seconds of the swing
};

class MoveAttackState : public UnitStateBase {
public:
    void OnEnter(Done callback) override;

private:
    void UpdateCheck();
};

class SkillState : public UnitStateBase {
public:
    void OnEnter(Done callback) override;
    void OnExit(Done callback) override;
    void SkillPreCast(const UnitBase::NotiChangeState& notice);
    void SkillAction(const UnitBase::NotiChangeState& notice);

private:
    void SkillCasting(const UnitBase::NotiChangeState& notice);
    void Play(const UnitBase::NotiChangeState& notice, eSkillState phase);
};

class CastingState : public UnitStateBase {
public:
    void OnEnter(Done callback) override;
    void OnExit(Done callback) override;
    void OnFrame() override;
};

class WanderState : public UnitStateBase {
public:
    void OnEnter(Done callback) override;
};

class SpawnState : public UnitStateBase {
public:
    void OnEnter(Done callback) override;
    void OnExit(Done callback) override;
};

class DyingState : public UnitStateBase {
public:
    void OnEnter(Done callback) override;
    void OnExit(Done callback) override;
    void OnFrame() override;
    void OnShowDyingEffect();  // only an aura is left

private:
    void OnPlayerDyingSound() const;
    void OnSetUnitDissolve();
    double deleteDelay = 0;
};
