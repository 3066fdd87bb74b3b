#pragma once
#include <map>

#include "core/FSM.h"
#include "platform/models/ModelView.h"
#include "rules/units/WeaponAnimations.h"

class StageCharacter;

// A figure of the crowd: a body of the game that no server knows. It stands for three seconds, then it fights for ever.
class TestUnitBase final : public platform::Component {
public:
    enum class eTestUnitState : uint8_t { Idle, Move, Attack, MoveAttack };
    enum class eUnitType : uint8_t { Player, Monster };

    void InitUnit(eUnitType kind, platform::Object& model);
    void OnShadowEnable(bool on);
    bool ChangeState(eTestUnitState to) { return machine.ChangeStateByState(to); }
    eTestUnitState State() const { return machine.Current_State(); }

    void PlayAnimation(eUnitAni movement, float fade);
    float GetAniTime(eUnitAni movement) const;  // seconds; 0 for what it can't play
    platform::ModelView* View() const { return view.Get(); }
    void SetAnimatorSpeed(float speed);
    // How the weapon is swung for a skill, or without one for a usual blow; its effects are remembered.
    std::string AniFxAction(uint32_t skillTid);
    const std::string& UsedFx() const { return useFxName; }

    uint32_t WeaponTid = 0;
    uint8_t m_GenderType = 0;

private:
    void Init_UnitState();
    void OnFrame() override;

    bool isPlayer = false;
    FSM<eTestUnitState, eTestUnitState, TestUnitBase> machine{this};
    platform::Ref<platform::ModelView> view;
    platform::Ref<StageCharacter> actor;  // with the timelines of its movements
    std::map<eUnitAni, std::string> AniNameDic;
    std::map<eUnitAni, float> AniTimeDic;
    eUnitAni current = eUnitAni::None;
    float ChangeTime = 0;
    uint32_t frameCount = 0;
    std::string useFxName;
};
