/*
 * Sets a unit up from the server's description of an actor, puts it into the right state once its
 * body is there, and moves it frame by frame. UnitInit comes first and fills type, table rows,
 * stats, buffs and model. Init_LoadingComplete follows, applies through ApplyPending what was
 * cached for the unit in the meantime, and sets initDone. Until then OnFrame does no more than
 * turn the unit. Clear takes initDone back, so the unit stands still and isn't Usable until
 * loading completes again.
 */
#include "world/units/UnitBase.h"

#include "client/model/character/ActorInfo.h"
#include "client/model/contents/ContentsMode.h"
#include "client/receive/VectorChange.h"
#include "client/time/ServerTime.h"
#include "gamedata/lookups/Character.h"
#include "gamedata/lookups/Locale.h"
#include "gamedata/lookups/Npc.h"
#include "gamedata/rows/CharacterTable.h"
#include "gamedata/rows/MonsterTable.h"
#include "gamedata/rows/Npc_InfoTable.h"
#include "platform/scene/HitShape.h"
#include "platform/text/Format.h"
#include "platform/time/Clock.h"
#include "protocol/enum_stat.h"
#include "world/map/InGameMapMgr.h"
#include "world/models/UnitModelCtrl.h"
#include "world/people/PetBase.h"
#include "world/stage/Layers.h"
#include "world/units/UnitStates.h"
#include "world/units/Units.h"

using namespace platform;
using projectvosk_enum::eActorType;

UnitBase::UnitBase(protocol::Shared<ActorBaseInfo> info) : info(std::move(info)) {}
UnitBase::~UnitBase() = default;

void UnitBase::OnDestroy() {
    if (pet) pet->Clear();
}

// ActorType is a set of bits, and the first match in the table's order wins: an actor with both
// the Player and the AbilityObject bit is a Player. IsAbilityObject asks for its bit directly, so
// it can be true while `type` says something else.
static eUnitType TypeOf(uint64_t actorType) {
    constexpr std::pair<eActorType, eUnitType> kTypes[] = {{eActorType::Player, eUnitType::Player},
                                                           {eActorType::Monster, eUnitType::Monster},
                                                           {eActorType::Npc, eUnitType::Npc},
                                                           {eActorType::AbilityObject, eUnitType::AbilityObject}};
    for (auto [bit, type] : kTypes)
        if (actorType & uint64_t(bit)) return type;
    return eUnitType::None;
}
static std::string_view NameOf(eUnitType type) {
    // Indexed by the enum's number, so the names must keep the order of eUnitType. TypeOf never
    // yields TeleportSpot, but its place must stay filled.
    constexpr std::string_view kNames[] = {"None", "Player", "Monster", "Npc", "TeleportSpot", "AbilityObject"};
    return kNames[int(type)];
}

// Only the id is taken over at once. Type, rows, stats and hp stay as they were until UnitInit
// reads them from the new info.
void UnitBase::SetActorBaseInfo(const protocol::Shared<ActorBaseInfo>& to) {
    if (!to) return;
    info = to;
    suid = to->ActorOID;
}

void UnitBase::UnitInit(std::optional<Record_UnitTickMicroSecInfo> tick) {
    type = TypeOf(info->ActorType);
    SetNormalStageCharacterAngle(info->Direction);
    clock = tick;
    suid = info->ActorOID;
    cuid = info->cuid;
    cid = info->TableID;
    Owner()->SetName(Format("{0}_{1}", NameOf(type), suid));
    // A cuid of 0 means no player character, so it must not count as a match. This has to be
    // settled before buffs.Init, which gives only the main player its passive buffs back.
    mainPlayer = cuid && cuid == NetData::GetActorBaseInfo()->cuid;
    Owner()->SetTag(mainPlayer ? "PlayerModel" : "Untagged");
    Owner()->SetLayer(int(mainPlayer ? Layer::MyPlayer : Layer::Unit), true);

    Init_TableData();
    buffs.Init();
    if (info->HpInfo) SetHPMPInfo(*info->HpInfo);
    if (monster) {
        using enum projectvosk_enum::eActorStat;
        maxHp = GameCoreGroupLowData::GetMonsterStat(*monster, uint32_t(ActorStat_MaxHealthPoint), maxHp);
        maxMp = GameCoreGroupLowData::GetMonsterStat(*monster, uint32_t(ActorStat_MaxManaPoint), maxMp);
    }
    // Done after the table had its say on a monster's maxima, so that the final one counts: 500 hp
    // with a maximum of 300 become 300. A maximum of 0 counts as unknown and cuts nothing.
    if (maxHp && hp > maxHp) hp = maxHp;
    tendency = info->Tendency;
    int32_t speed = 0;
    for (const auto& stat : info->TotalStatMap) {
        using enum projectvosk_enum::eActorTotalStat;
        if (stat->key == int32_t(ResultAttackSpeed)) speed = stat->value;
        if (stat->key == int32_t(TotalMoveSpeed)) moveSpeed = stat->value;
    }
    SetAttackSpeed(speed);
    InGameMapMgr::OnCreateNpcGrid(*this);

    if (type != eUnitType::AbilityObject) {
        // The row gives a width, the capsule wants a radius, hence the half. Players have no such
        // row and get the fallback: radius 0.4, height 1.8.
        const auto& size = monster ? monster->BoxColliderSize : npc ? npc->BoxColliderSize : gamedata::List<float>();
        Owner()->Add<HitShape>(HitShape::Capsule{size.Get(0, 0.8f) / 2, size.Get(1, 1.8f)});
    }
    Init_UnitState();
    SetQuestMonsterFxEffect();
    model = Owner()->GetOrAdd<UnitModelCtrl>();
    model->Init(*this);
}

void UnitBase::Init_TableData() {
    using namespace GameCoreGroupLowData;
    if (type == eUnitType::Npc) npc = GetNpc_InfoTableTid(cid);
    if (const CharacterTable* row = type == eUnitType::Player ? GetCharacterByTid(cid) : nullptr) {
        classType = row->ClassType;
        genderType = row->GenderType;
    }
    if (type != eUnitType::Monster) return;
    monster = GetMonsterByTid(cid);
    // The highest index into the attacks, not their number: three attacks give 2. With an empty
    // list the subtraction would wrap around, so the default stays.
    if (monster && monster->NormalAttack.Get(0)) maxCombo = uint32_t(monster->NormalAttack.size()) - 1;
}

// ---- once its body is there, it learns what the server said meanwhile

void UnitBase::Init_LoadingComplete(bool) {
    if (!IsObjectActive()) return;
    // ApplyPending may delete this very unit when a cached notice says that it died. The Ref shows
    // that afterwards, before any member is touched again.
    const Ref<UnitBase> self(this);
    ApplyPending();
    if (!self) return;  // it had died meanwhile
    startRotation = Owner()->Rotation();
    // True if the unit was ready before, so that this is a change of body and not its first one.
    const bool hasNewBody = std::exchange(initDone, true);
    isPlayerLastMoveDT = Clock::Time() + 20;
    CreateAuraEffect();
    CreateDefaultEffect();
    if (NetData::CurrentStageModeType() != projectvosk_enum::eContentsType::eContentsType_3vs3Relay)
        SetShowNaming(type != eUnitType::Monster);
    ShowPet();
    if (!mainPlayer && !hasNewBody) ShowBuffEffect();
    buffs.ShowBuffEffects();
    OnPVPUnitViewSetting();
    WatchSurroundings();
    EventListner::TriggerEvent(events::UnitReady, this);
}

void UnitBase::ApplyPending() {
    using enum projectvosk_enum::eActorState;
    auto* kept = CharacterMgr::GetUnitCachingNotiData(suid);
    if (!kept || !kept->_NotiChangeState) {
        // Without a cached notice, a moving or attacking unit takes up its state again by force,
        // as the state itself hasn't changed. Any other falls back to Idle.
        const bool goesOn = state == eUnitState::Move || state == eUnitState::Attack;
        const bool isDead = type == eUnitType::Player && maxHp > 0 && hp <= 0;  // and returned so
        ChangeState(isDead ? eUnitState::Dying : goesOn ? state : eUnitState::Idle, goesOn);
    } else {
        // A copy, so that the notice read below stays the same whatever the state changes do to
        // the cache.
        const auto pending = *kept;
        const NotiChangeState& notice = *pending._NotiChangeState;
        const Vector3 place = notice.Position ? RecvHandler::VectorChange(*notice.Position) : Position();
        isUsingMoveSkillAbility = notice.StateID == eMoveSkillAbility;
        switch (notice.StateID) {
            case eMove:
            case eMoveAttack:
            case eMoveSkillUse:
                // Place and remaining path are set while it idles; Move begins only when both are
                // known.
                ChangeState(eUnitState::Idle);
                SetUpdatePos(place);
                if (pending.move) CatchUp(notice, (ServerTime::Now() - pending.StartTime).TotalSeconds());
                ChangeState(eUnitState::Move);
                break;
            case eAttack:
                SetAttackTarget(notice.TargetOID, false);
                SetUpdatePos(place);
                SetLookRotation(notice.Direction);
                ChangeState(eUnitState::Attack, true);
                break;
            case eDeath:
                // Leaves at once, because the unit may be gone after this call. The cached buffs
                // below are not added.
                if (type != eUnitType::Player) return CharacterMgr::DeleteUnit(suid);
                ChangeState(eUnitState::Dying);
                if (auto* dead = GetCurrentFsmState<DyingState>()) dead->OnShowDyingEffect();  // it fell long ago
                break;
            case eWaitBattle:
            case eSpawn:
                ChangeState(notice, true);
                break;
            default:
                SetNormalStageCharacterAngle(notice.Direction);
                SetUpdatePos(place);
                ChangeState(eUnitState::Idle);
        }
    }
    // The list is taken out of the cache before the loop, so nothing that AddBuff sets off can
    // change it meanwhile.
    if (kept)
        for (const auto& notice : std::exchange(kept->_NotiAddSkillAbility, {}))
            buffs.AddBuff(notice->AbilityOID, notice->SkillAbilityTid, notice->DurationMilliSec, 1, notice->IsNewBuff);
    // Dropped once applied, or the next change of body would play the same notices again.
    CharacterMgr::DeleteUnitCachingNotiData(suid);
}

// Goes on from where the piece has led it by now.
void UnitBase::CatchUp(const NotiChangeState& notice, double seconds) {
    // Needs a cached piece of movement; ApplyPending calls it only when there is one. The changes
    // below are made to a copy.
    TargetMovePositionData piece = *CharacterMgr::GetUnitCachingNotiData(suid)->move;
    const Vector3 from = notice.Position ? RecvHandler::VectorChange(*notice.Position) : piece.current_server_pos;
    // With a speed of 4 and 1.5 seconds gone by, it starts 6 further along the line to the target.
    SetUpdatePos(from + (piece.targetPos - from).Normalized() * (float(seconds) * piece.move_speed));
    SetCharacterAngle(piece.direction);
    // Read back rather than reused, since SetUpdatePos brings the place down to the ground.
    piece.current_server_pos = Position();
    piece.MoveQueueReset = false;
    mover.SetMovePosition(piece);
}

void UnitBase::Clear() {
    if (states) states->Enable(false);
    initDone = false;
    // Ends the timers too, such as those that would remove overdue buffs, before the buffs
    // themselves go.
    StopRoutines();
    if (model) model->Clear(false);
    if (pet) pet->Clear();
    mover.Clear();
    targets.Clear();
    buffs.Clear();
    ReleaseFxQuestEffect();
    SpawnEffectAllClear();
    CastingEventEnd();
}

void UnitBase::OnFrame() {
    if (isTurning) Turn(float(Clock::Delta()));
    if (!initDone) return;
    const bool hasMoved = mover.OnUpdate(float(Clock::Delta()));
    if (hasMoved) {
        isPlayerMove = true;
        isPlayerLastMoveDT = Clock::Time();
        if (type == eUnitType::Player) EventListner::TriggerEvent(events::OnUnitMoveCheck, this);
    }
    // Called for a standing unit as well, since the pet is told either way.
    if (pet) pet->MoveUpdate(hasMoved);
}

// ---- who it is

std::string_view UnitBase::GetNpcName() const {
    return npc ? GameCoreGroupLowData::GetLocaleByTid(npc->NpcName) : std::string_view();
}
std::string_view UnitBase::GetMonsterName() const {
    return monster ? GameCoreGroupLowData::GetLocaleByTid(monster->Name) : std::string_view();
}
std::string UnitBase::GetNickName() const {
    return std::string(GameCoreGroupLowData::GetLocaleByTidByNickName(info->NickName));
}
bool UnitBase::IsBossMonster() const { return monster && monster->MonsterGrade == eMonsterGrade::Boss; }
bool UnitBase::IsNamedMonster() const { return monster && monster->MonsterGrade == eMonsterGrade::Elite; }
bool UnitBase::IsWarLikeMonster() const { return monster && monster->CognitionType == 2; }
bool UnitBase::IsAbilityObject() const { return info->ActorType & uint64_t(eActorType::AbilityObject); }
