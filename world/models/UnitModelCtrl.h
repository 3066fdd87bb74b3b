#pragma once
#include <map>
#include <vector>

#include "platform/models/ModelView.h"
#include "rules/units/WeaponAnimations.h"

class QVActor;
class UnitBase;
struct Skill_AniFXTable;

namespace CharacterMgr {
// Seven knights' lighter models are spelled otherwise in their bundles.
std::string TestGetLowQualModelName(std::string_view model);
}  // namespace CharacterMgr

// A unit's visible body: the model of its kind, with its weapons, and what it plays. The field of a skill shows effects
// in place of a body.
class UnitModelCtrl final : public platform::Component {
public:
    // ---- the body (UnitModelCtrl.cpp)
    // Also after each change of what the unit looks like; it then hears Init_LoadingComplete.
    void Init(UnitBase& unit);
    void Clear(bool isReleaseModel);
    void WeaponUpdate(bool isUpdatePlayAnim);

    platform::Object* GetModel() const { return m_Model.Get(); }
    platform::Object* GetSocketByName(std::string_view name) const;
    void ModelShow(bool on);
    void PvPModelShow(bool on);  // with its name, its pet and its aura
    void SetActiveWeaponModels(bool on);

    // ---- what it plays (UnitAnimation.cpp)
    void AniNameUpdate();  // after a change of the weapon
    std::string GetAnimName(eUnitAni movement);
    float GetAniTime(eUnitAni movement) const;  // seconds; 0 for what it can't play
    void PlayAnimation(eUnitAni movement, float fade, bool compulsion);
    void UpdatePlayAnimation();
    void InvokeUpdatePlayAnimation();
    void SetForceIdleAnimation();
    void AnimationPlayingRewind();
    void SetAnimationPlayNormalizedTime(float moment);  // from 0 to 1
    void SetMoveSpeed(float factor);                    // of walking and running
    void StopTimeline();                                // the effects and sounds that belong to a movement
    void PlayTakeDamageAni(uint32_t abilityTid);
    eUnitAni GetCurrentAniType() const { return m_CurrentAni; }
    static bool isAttackMotion(eUnitAni movement);
    static bool isHitMotion(eUnitAni movement);
    static bool isMoveMotion(eUnitAni movement);
    bool isHitMotion() const { return isHitMotion(m_CurrentAni); }
    bool isIdleMotion() const { return m_CurrentAni == eUnitAni::Idle || m_CurrentAni == eUnitAni::BattleIdle; }

private:
    void OnEnable() override;
    void OnDisable() override;

    struct Wanted {
        std::string model;
        std::string_view bundle;
        float scale = 1;
        bool isPlayer = false;
    };
    Wanted ChooseModel() const;
    void LoadModel_CB(std::string_view tag, platform::Object* model);
    void ModelLoadComplete(bool success);
    std::string_view WeaponResource(size_t index) const;  // empty when it has none
    void LoadWeapon(size_t index);
    void HoldWeapon(size_t index, platform::Object* weapon);
    void ReleaseWeapons();
    void UpdateShadows();  // by the graphic settings

    void PlayTimeline(const std::string& clip, float speed);
    std::string AniFxAction(uint32_t skillTid);
    std::string ActionOf(const Skill_AniFXTable* row);
    eUnitAni GetDamageAni(uint32_t abilityTid) const;
    void TakeDamageAniUpdate(uint32_t abilityTid);
    void OnAnimationNotify(std::string_view eventKey);
    void UpdateAniLod();
    platform::ModelView* View() const { return view.Get(); }

    platform::Ref<UnitBase> m_ParentUnit;
    std::string m_AssetBundleTagKey, weaponTag;  // of the newest requests
    platform::Ref<platform::Object> m_Model;
    platform::Ref<platform::ModelView> view;
    float ModelScale = 1;
    std::vector<platform::Ref<platform::Object>> m_WeaponModels;
    bool isLoading = false, isArming = false;  // a new body shows once it holds its weapons

    platform::Ref<QVActor> actor;  // on the body
    std::string useFxName;         // the group of effects that the skill or the weapon plays; empty for all
    eUnitAni m_CurrentAni = eUnitAni::None;
    std::map<eUnitAni, std::string> AniNameDic;
    std::map<eUnitAni, float> AniTimeDic;
    std::vector<int32_t> AbilityEffectGsnList;
};
