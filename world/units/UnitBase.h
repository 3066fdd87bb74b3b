#pragma once
#include <optional>

#include "core/FSM.h"
#include "gamedata/Types.h"
#include "platform/math/Color.h"
#include "platform/scene/Object.h"
#include "rules/units/WeaponAnimations.h"
#include "world/units/UnitAttackTargetCtrl.h"
#include "world/units/UnitBuffCtrl.h"
#include "world/units/UnitMove.h"

struct MonsterTable;
struct Npc_InfoTable;
class PetBase;
class UnitModelCtrl;

enum class eSkillState : uint8_t { SkillPreCast, SkillCast, SkillAction };
enum class eNpcUnitEventType : uint8_t { None, Talk, OpenPanel };
enum class eUnitNameRefreshType : uint8_t { Default, NameColor, GuildNameUpdate, InitPVPContents };

// One who stands in the world: a player, a monster, a person, or the field of a skill. The server says what becomes of
// it; the registry (Units.h) makes and ends it. Before you act on a unit that you found by its id, ask whether it is
// Usable.
class UnitBase final : public platform::Component {
public:
    using ActorBaseInfo = projectvosk_messages::ActorBaseInfo;
    using NotiChangeState = projectvosk_messages::NotiChangeState;
    using VectorMsg = razevazurov_urediv::VectorMsg;
    using HpInfo = razevazurov_urediv::HpInfo;

    // `info` is shared with whoever keeps it, so it always holds what the server last said.
    explicit UnitBase(protocol::Shared<ActorBaseInfo> info);
    UnitBase(const UnitBase&) = delete;
    ~UnitBase() override;

    // ---- its life (UnitBase.cpp)
    void UnitInit(std::optional<Record_UnitTickMicroSecInfo> tick);
    void Init_LoadingComplete(bool success);  // its body is there, or can't be had; also after each change of it
    void Clear();
    bool InitDone() const { return initDone; }
    bool Usable() const { return initDone && hp > 0 && state != eUnitState::Dying; }

    // ---- who it is
    bool isMainPlayer() const { return mainPlayer; }
    uint64_t GetSuid() const { return suid; }  // the actor on this stage
    uint64_t GetCuid() const { return cuid; }  // the character; 0 for all but players
    uint32_t GetCid() const { return cid; }    // its row: of Character, Monster or Npc_Info
    void SetCid(uint32_t to) { cid = to; }
    eUnitType GetUnitType() const { return type; }
    uint32_t GetClassType() const { return classType; }
    void SetClassType(uint32_t to) { classType = to; }
    uint32_t GetGenderType() const { return genderType; }
    const protocol::Shared<ActorBaseInfo>& GetActorBaseInfo() const { return info; }
    void SetActorBaseInfo(const protocol::Shared<ActorBaseInfo>& to);
    const Npc_InfoTable* GetNpcData() const { return npc; }
    const MonsterTable* GetMonsterData() const { return monster; }
    std::string_view GetNpcName() const;
    std::string_view GetMonsterName() const;
    std::string GetNickName() const;  // a bot's is a text key
    const std::string& GetGuildName() const { return info->GuildName; }
    void SetGuildName(std::string_view to) { info->GuildName = to; }
    uint32_t GetUnionGsn() const { return info->UnionGsn; }
    uint32_t PlayerLevel() const { return info->CharacterLevel; }
    bool IsBossMonster() const;
    bool IsNamedMonster() const;
    bool IsWarLikeMonster() const;  // attacks first

    // ---- where it is and what it does (UnitState.cpp)
    platform::Vector3 Position() const { return Owner()->Position(); }
    eUnitState GetUnitState() const { return state; }
    template <class T>
    T* GetCurrentFsmState() const {
        return states && states->HasState(states->Current_State()) ? dynamic_cast<T*>(states->Current()) : nullptr;
    }
    void ChangeState(eUnitState to, bool compulsion = false);
    void ChangeState(const NotiChangeState& notice, bool compulsion);  // as the server says
    void SetUpdatePos(platform::Vector3 place);                        // at once, down to the ground
    void SetMovePosition(const TargetMovePositionData& piece) { mover.SetMovePosition(piece); }
    void ResetMoveData() { mover.Clear(); }
    bool isMovePossible() const { return isOnGround && state != eUnitState::Dying; }
    bool isUnitMoveQueueResetMoving() const { return mover.isMoveQueueResetMove(); }
    void SetNotiMoveSpeed(int32_t hundredths);
    float GetMoveSpeed();  // metres a second
    float GetAniMoveSpeed() const;

    void SetLookRotation(const protocol::Shared<VectorMsg>& direction);
    void SetCharacterAngle(const protocol::Shared<VectorMsg>& degrees);
    void SetNormalStageCharacterAngle(const protocol::Shared<VectorMsg>& degrees);
    void SetDefaultStartRot();
    void LookAtPosition(platform::Vector3 target, float speed);  // turns smoothly
    void LookAtDirection(platform::Vector3 direction, float speed);
    void StopLookAt() { isTurning = false; }

    uint64_t GetServerTickMicroSec() const { return clock ? clock->ServerTickMicroSec : 0; }  // when it was told of
    double GetServerTimeSinceStartup(uint64_t tick) const { return clock ? clock->GetServerTimeSinceStartup(tick) : 0; }
    double GetClientTimeSinceStartup() const { return clock ? clock->GetClientTimeSinceStartUp() : 0; }

    // ---- its body (world/models/)
    UnitModelCtrl* GetUnitModelCtrl() const { return model.Get(); }
    platform::Object* GetUnitModel() const;
    platform::Object* GetSocketByName(std::string_view name) const;
    void PlayAnimation(eUnitAni movement, float fade, bool compulsion = false);
    void SetUnitDissolve(bool isForceUpdate, platform::Color color, float begin, float end, float seconds, float delay);
    void UnitDissolveClear();
    void SetRimLighting(platform::Color color, float startPower, float endPower, float seconds, float delay);

    // ---- life and fights (UnitCombat.cpp)
    int32_t GetCurrentHp() const { return hp; }
    int32_t GetCurrentMaxHp() const { return maxHp; }
    int32_t GetCurrentMp() const { return mp; }
    int32_t GetCurrentMaxMp() const { return maxMp; }
    void SetHPMPInfo(const HpInfo& values);  // those that aren't specified stay
    void SetCurrentHp(int32_t to);
    void SetCurrentMp(int32_t to);
    protocol::Shared<HpInfo> GetHPMPInfo() const;
    double GetHpMpUpdateDT() const { return hpMpUpdated; }
    int32_t GetCurrentTendency() const { return tendency; }
    void SetCurrentTendency(int32_t to);
    bool GetBattleType() const;  // in battle
    void SetBattleType();        // from now on for a while
    void SetAttackSpeed(int32_t to);
    float GetAttackSpeed() const;
    float GetSkillSpeed() const;
    uint32_t GetMaxCombo() const { return maxCombo; }

    UnitAttackTargetCtrl& GetAttackTargetCtrl() { return targets; }
    uint64_t GetTargetSuid() const { return targets.GetTargetSuid(); }
    uint64_t GetAttackTargetSuid() const { return targets.GetAttackTargetSuid(); }
    UnitBase* GetTargetUnit() { return targets.GetCurrentTarget(); }
    UnitBase* GetAttackTargetUnit() { return targets.GetCurrentAttackTarget(); }
    void SetTarget(uint64_t suid) { targets.SetSelectTarget(suid); }
    void SetAttackTarget(uint64_t suid, bool NotSameCheck) { targets.SetAttackTarget(suid, NotSameCheck); }
    void AllTargetClear(uint64_t suid);  // 0, or if it is one of the two
    bool CheckAttakableArea(const UnitBase* target, bool sayWhy = true) const;
    UnitBase* SetAutoSearchTarget();

    struct Hit {
        UnitBase* attacker = nullptr;
        uint32_t abilityTid = 0;
        int32_t milliseconds = 0;
        int32_t hpLeft = 0;
    };
    void TakeDamage(const Hit& hit);
    uint64_t GetMannerModeMonsterAttackerSuid() const;  // to whom a monster belongs for now; 0 for nobody
    void CastingEventStart();
    void CastingEventEnd();
    void SyncProjectileAnim(uint32_t abilityTid);
    void PlaySound(uint32_t soundTid);
    UnitBuffCtrl& GetUnitBuffCtrl() { return buffs; }

    // The skill in use: written by notices, read by states and movements.
    uint32_t UseSkillTid = 0, UseSkillAniFxTid = 0, UseAbilityTid = 0;
    eSkillState UseSkillState = eSkillState::SkillPreCast;
    bool IsToggleSkill = false, isloop = false, isloopEffect = false;
    bool isUsingMoveSkillAbility = false;
    platform::Ref<UnitBase> Attacker;  // who hit it last

    // ---- effects that a state shows (world/effects/UnitEffects.cpp)
    struct StateEffect {
        eUnitState state = eUnitState::None;
        std::string_view name;
        bool endsWithState = false;
        float size = 1;
        double seconds = 0;                  // 0: until it is cleared
        platform::Object* socket = nullptr;  // the unit itself when null
    };
    int32_t SpawnEffect(const StateEffect& effect);  // its number
    void SpawnEffectClear(eUnitState state);
    void SpawnEffectAllClear();
    void CreateAuraEffect();
    void CreateDefaultEffect();
    void EnableEffectAura(bool on);

    // ---- people, pets and plates (world/people/UnitPeople.cpp)
    void OnFindNPCEvent(UnitBase& person);  // the main player wants to talk to it
    void ActivateNpcEvent(eNpcUnitEventType event);
    void OnActivateReservationNPCEvent();
    void OnClearReservationNPCEvent();
    void WatchSurroundings();  // whether it is in view; of the main player, in which area it stands
    void UpdateAreaData();
    void ShowPet();
    void ShowOffPet();
    PetBase* GetPet() const { return pet.get(); }
    void SetViewPet(bool on);
    void ShowBuffEffect();
    void ReleaseBuffEffects() { buffs.DeleteBuffEffects(); }
    void SetQuestMonsterFxEffect();
    void ReleaseFxQuestEffect();
    void SetFxQuestEffectPosition(bool hasName, bool hasNumber);  // over what the plate shows
    bool is_battlewait_visible() const { return isVisibleWaiting; }
    bool WaitsInRelay() const;  // for its turn to fight
    void SetBattlewaitVisible(bool on) { isVisibleWaiting = on; }
    void BattlewaitVisible(bool on);  // its body, in a battle
    void OnPVPUnitViewSetting();
    bool IsShowNaming() const { return isNamed; }
    void SetShowNaming(bool on);
    void OnRefreshUnitNameUI(eUnitNameRefreshType kind = eUnitNameRefreshType::Default);
    bool isTeam = false;  // on the side of the main player, in a battle
    bool GetCameraViewCheckResult() const { return isInView; }

    double isPlayerLastMoveDT = 0;  // game time
    bool isPlayerMove = false;      // since its area was last looked up

private:
    void OnFrame() override;
    void OnDestroy() override;

    void Init_TableData();
    void Init_UnitState();
    void ApplyPending();
    void CatchUp(const NotiChangeState& notice, double seconds);
    void SetHpMp(int32_t& value, int32_t to);
    void ShowHit(const Hit& hit);
    void TakeMonsterDamage(const Hit& hit);
    bool IsAbilityObject() const;
    void Turn(float seconds);

    protocol::Shared<ActorBaseInfo> info;
    bool initDone = false, mainPlayer = false;
    uint64_t suid = 0, cuid = 0;
    uint32_t cid = 0, classType = 0, genderType = 0, maxCombo = 2;
    eUnitType type = eUnitType::None;
    const Npc_InfoTable* npc = nullptr;
    const MonsterTable* monster = nullptr;

    std::unique_ptr<FSM<eUnitState, eUnitState, UnitBase>> states;
    eUnitState state = eUnitState::Idle;
    std::optional<Record_UnitTickMicroSecInfo> clock;
    UnitMove mover{*this};
    bool isOnGround = false;  // it walks on the navigation mesh
    int32_t moveSpeed = 0;    // hundredths
    float baseMoveSpeed = 0;
    platform::Quaternion startRotation, turnTo;
    float turnSpeed = 0;
    bool isTurning = false;

    platform::Ref<UnitModelCtrl> model;
    int32_t hp = 0, maxHp = 0, mp = 0, maxMp = 0, tendency = 0, attackSpeed = 0;
    double hpMpUpdated = 0, battleUntil = -1;
    UnitAttackTargetCtrl targets{*this};
    UnitBuffCtrl buffs{*this};

    struct FiledEffect {
        eUnitState state;
        int32_t number;
        bool endsWithState;
    };
    std::vector<FiledEffect> stateEffects;
    int32_t auraEffect = -1, constantEffect = -1;
    std::vector<int32_t> castingEffects;
    uint32_t castingSound = 0;
    uint64_t firstAttacker = 0;
    double firstAttackedAt = -100;  // real time

    std::unique_ptr<PetBase> pet;
    struct {
        platform::Ref<UnitBase> person;
        eNpcUnitEventType event = eNpcUnitEventType::None;
    } reserved;  // whom the main player is on the way to
    int32_t questMark = -1;
    platform::Ref<platform::Object> questSign;
    float questSignAbove = 0.8f;
    uint32_t currentAreaId = 0;
    bool isVisibleWaiting = false, isNamed = false, isInView = true;
};
