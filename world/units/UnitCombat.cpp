// Life, speed, targets and blows.
#include "client/model/character/CharInfo.h"
#include "client/model/character/Stats.h"
#include "client/model/character/Tendency.h"
#include "client/model/contents/ContentsMode.h"
#include "client/model/guild/GuildRaid.h"
#include "client/model/social/Party.h"
#include "client/reddot/BadgeEvents.h"
#include "client/settings/SettingDataSet.h"
#include "client/settings/SettingPanelFunction.h"
#include "core/Toast.h"
#include "gamedata/lookups/Config.h"
#include "gamedata/lookups/Locale.h"
#include "gamedata/lookups/Said.h"
#include "gamedata/lookups/Skill.h"
#include "gamedata/rows/MonsterTable.h"
#include "gamedata/rows/Skill_AbilityTable.h"
#include "gamedata/rows/Skill_AniFXTable.h"
#include "gamedata/rows/Skill_EffectFXTable.h"
#include "gamedata/rows/Skill_InfoTable.h"
#include "gamedata/rows/Stage_AreaTable.h"
#include "platform/math/Random.h"
#include "platform/time/Clock.h"
#include "startup/sound/SoundMgr.h"
#include "ui/actions/Sleep.h"
#include "ui/message/Messages.h"
#include "ui/panel/UIMgr.h"
#include "world/HudPorts.h"
#include "world/effects/EffectManager.h"
#include "world/map/InGameMapMgr.h"
#include "world/models/UnitModelCtrl.h"
#include "world/play/AutoPlay.h"
#include "world/play/TargetScan.h"
#include "world/stage/GameInfoBase.h"
#include "world/units/UnitEvents.h"
#include "world/units/UnitStates.h"
#include "world/units/Units.h"

using namespace platform;

// ---- life and mana

void UnitBase::SetHpMp(int32_t& value, int32_t to) {
    // The time is stamped even when the value stays the same, so hpMpUpdated tells when the server
    // or a hit last spoke of it.
    value = to;
    hpMpUpdated = Clock::Time();
}

// Takes over only the values that the notice specifies; the others stay. The setters for a single
// value rely on this, as they pass an HpInfo with one field filled.
void UnitBase::SetHPMPInfo(const HpInfo& values) {
    if (values.CurHp.Specified()) SetHpMp(hp, int32_t(values.CurHp));
    if (values.MaxHp.Specified()) SetHpMp(maxHp, int32_t(values.MaxHp));
    if (values.CurMp.Specified()) SetHpMp(mp, int32_t(values.CurMp));
    if (values.MaxMp.Specified()) SetHpMp(maxMp, int32_t(values.MaxMp));
    // This comes after both values are taken over, so that a new maximum counts at once: hp 500
    // with maxHp 300 becomes 300. A maximum of 0 means that none is known yet, and hp is left as
    // it is.
    if (maxHp && hp > maxHp) hp = maxHp;
    if (mainPlayer) {
        Tell(events::MainPlayerHpMpChanged);
        Tell(events::MainPlayerMPUpdate);
    }
    // A guild raid goes before a party, and a unit without a cuid belongs to neither list. All
    // four values are passed on, since the notice itself may hold just one.
    if (cuid && NetData::HaveGuildRaidPary())
        NetData::SetGuildRaidCharacterHp(cuid, *GetHPMPInfo());
    else if (cuid && NetData::GetPartyInfoOwnerCuid())
        NetData::SetPartyChracterInfoHp(cuid, *GetHPMPInfo());
}

// Held at zero before the cast to unsigned: a hit that leaves -20 is stored as 0.
void UnitBase::SetCurrentHp(int32_t to) {
    HpInfo change;
    change.CurHp = uint32_t(std::max(0, to));
    SetHPMPInfo(change);
}
void UnitBase::SetCurrentMp(int32_t to) {
    HpInfo change;
    change.CurMp = uint32_t(std::max(0, to));
    SetHPMPInfo(change);
}

// Each call makes a new snapshot, so whoever keeps one doesn't see later changes in it.
protocol::Shared<UnitBase::HpInfo> UnitBase::GetHPMPInfo() const {
    auto values = protocol::New<HpInfo>();
    values->CurHp = uint32_t(hp);
    values->MaxHp = uint32_t(maxHp);
    values->CurMp = uint32_t(mp);
    values->MaxMp = uint32_t(maxMp);
    return values;
}

void UnitBase::SetCurrentTendency(int32_t to) {
    tendency = to;
    if (!mainPlayer) return;
    NetData::SetCharTendency(to);
    Tell(events::UpdateTendency, to);
}

// ---- in battle

static double BattleSeconds() {
    // 5000 becomes 5 seconds. Without a configured value the battle ends as soon as the clock
    // moves on.
    const int32_t milliseconds = GameCoreGroupLowData::GetConfigValue1_Tid(config::BattleMilliseconds);
    return milliseconds == GameCoreGroupLowData::kNoConfigValue ? 0 : milliseconds / 1000.;
}

bool UnitBase::GetBattleType() const { return Clock::Time() <= battleUntil; }
void UnitBase::SetBattleType() {
    // Counts anew from now and adds nothing to what was left, so the battle ends a full span after
    // the last call.
    battleUntil = Clock::Time() + BattleSeconds();
    if (model) model->SetActiveWeaponModels(true);
}

// Always above zero, because GetAttackSpeed divides by it.
static int32_t UsualAttackSpeed() {
    constexpr uint32_t kUsualAttackSpeed = 1;
    const int32_t speed = GameCoreGroupLowData::GetConfigValue1_Tid(kUsualAttackSpeed);
    return speed > 0 ? speed : 100;
}
void UnitBase::SetAttackSpeed(int32_t to) { attackSpeed = to ? to : UsualAttackSpeed(); }
// A factor, where 1 is the usual pace: 150 against a usual 100 gives 1.5. The main player's comes
// from its total stats, so what SetAttackSpeed stored doesn't count for it.
float UnitBase::GetAttackSpeed() const {
    const int32_t own =
        mainPlayer ? NetData::GetCharacterStatType(NetData::eActorTotalStat::ResultAttackSpeed) : attackSpeed;
    return float(own) / float(UsualAttackSpeed());
}
// A speed of zero or less counts as the usual pace.
float UnitBase::GetSkillSpeed() const {
    const float speed = GetAttackSpeed();
    return speed > 0 ? speed : 1;
}

// ---- targets

void UnitBase::AllTargetClear(uint64_t target) {
    // Zero clears the targets in any case; a given suid does so only if it is one of the two
    // current targets.
    if (!target || target == GetTargetSuid() || target == GetAttackTargetSuid()) targets.AllTargetClear();
}

// Players are safe from each other in towns, and where an area says so.
bool UnitBase::CheckAttakableArea(const UnitBase* target, bool sayWhy) const {
    // The first is a value of the area's type, the second a bit among its flags.
    constexpr uint32_t kSafe = 1, kPlayersFight = 1;
    // Without a target the answer is no; anything but a player may be attacked anywhere.
    if (!target || target->type != eUnitType::Player) return target;
    const Stage_AreaTable* mine = InGameMapMgr::GetStageAreaInfoByMainPlayer();
    const Stage_AreaTable* its = InGameMapMgr::GetStageAreaInfo(NetData::GetCharInfoLastStageId(), target->Position());
    if (!mine || !its) return true;
    for (const Stage_AreaTable* area : {mine, its}) {
        // Both areas must allow the fight, so nobody strikes from a fighting ground into a town or
        // out of it. The first that forbids it ends the loop, and the toast is shown once at most.
        if (area->AreaType != kSafe && area->AreaFunctionFlagSetting & kPlayersFight) continue;
        if (sayWhy) ports::ShowErrorToast(GameCoreGroupLowData::GetLocaleByTid(said::NoAttackThere));
        return false;
    }
    return true;
}

bool UnitBase::WaitsInRelay() const {
    return NetData::CurrentStageModeType() == projectvosk_enum::eContentsType::eContentsType_3vs3Relay &&
           !is_battlewait_visible();
}

UnitBase* UnitBase::SetAutoSearchTarget() {
    UnitBase* target = CharacterMgr::GetMainSearchTarget();
    // When nothing fit is found, the present attack target stays as it was.
    if (!target || target->WaitsInRelay()) return nullptr;
    SetAttackTarget(target->GetSuid(), true);
    return target;
}

// ---- being hit

// A hit whose look depends on who struck and whether that goes on.
void UnitBase::ShowHit(const Hit& hit) {
    using EffectManager::eLoadType;
    // Needs an attacker and a model; TakeDamage checks both before it calls.
    constexpr double kLoop = 2;  // seconds, at least
    if (!isloopEffect && hit.attacker->isloop &&
        EffectManager::SpawnAniFxEffect(*this, hit.abilityTid, hit.milliseconds, eLoadType::HitEffectLoop) !=
            EffectManager::kNone) {
        // While this is set, further hits start no second loop. A hit of 800 milliseconds holds it
        // for 2 seconds, one of 3500 for 3.5.
        isloopEffect = true;
        After(std::max(hit.milliseconds / 1000., kLoop), "LoopingHit", [this] { isloopEffect = false; });
        return;
    }
    // During a loop, and for an attacker that doesn't loop, the plain effect is shown. If a
    // looping attacker's effect couldn't be spawned, only the body's reaction below is left; while
    // a loop runs that reaction is left out.
    if (isloopEffect || !hit.attacker->isloop)
        EffectManager::SpawnAniFxEffect(*this, hit.abilityTid, hit.milliseconds, eLoadType::HitEffect);
    if (!isloopEffect) model->PlayTakeDamageAni(hit.abilityTid);
}

static void Wake() {
    constexpr double kSeconds = 10;
    // Does nothing unless the game is in sleep mode and the player has this setting on.
    if (!UILogic::IsAsleep() || !SettingDataSet::GetSettingPanelData().controlData.isEncounterOn) return;
    EventListner::TriggerEvent(events::SleepModeBattleActive);
    UIMgr::ShowToastMessage(eToastType::Type_Normal, GameCoreGroupLowData::GetLocaleByTid("OptionSMG_0003"),
                            eMsgPriority::Immediately, kSeconds);
}

void UnitBase::TakeDamage(const Hit& hit) {
    SetBattleType();
    if (hit.attacker) hit.attacker->SetBattleType();
    // In PVP modes the hit doesn't change hp.
    if (!NetData::isPVPMode()) SetCurrentHp(hit.hpLeft);
    if (monster) TakeMonsterDamage(hit);
    if (UnitBase* attacker = hit.attacker) {
        // Judged by the hit and not by hp, which may not have followed it in PVP.
        const bool isDead = hit.hpLeft <= 0 && type == eUnitType::Player;
        if (attacker->mainPlayer && isDead) CharacterMgr::MainPlayerShowWINMessage(true);
        if (model) {
            Attacker = attacker;
            if (isInView) ShowHit(hit);
            if (NetData::isTeamPVPMode() && type == eUnitType::Player) {
                EventListner::TriggerEvent(events::BattleFieldDmgEvent, attacker->cuid, cuid);
                if (isDead) GameInfoBase::AddBattleContentsKillInfo(attacker->cuid, cuid);
            }
        }
    }
    // From here on it is about warning the main player, and not of what it does to itself.
    if (!mainPlayer || hit.attacker == this) return;
    CharacterMgr::AddMainPlayerAttackUnit(hit.attacker);
    // Monsters are only noted as attackers; the alarms below are for blows from players.
    if (!hit.attacker || hit.attacker->type != eUnitType::Player) return;
    Wake();
    SettingPanelFunction::DamageAlarmNotice();
    const UnitBase* target = GetAttackTargetUnit();
    // No message where fighting players is the rule, or when the main player already has one as
    // its attack target.
    if (!NetData::isPVPMode() && !(target && target->type == eUnitType::Player))
        CharacterMgr::ShowMainPlayerDamageMsg();
}

void UnitBase::TakeMonsterDamage(const Hit& hit) {
    constexpr double kHold = 10;  // seconds in which it is its first attacker's
    // The time runs from the first blow and isn't prolonged by others. If A strikes at second 100,
    // B changes nothing at 105 but becomes the first attacker at 110.
    if (hit.attacker && Clock::RealSeconds() >= firstAttackedAt + kHold) {
        firstAttacker = hit.attacker->suid;
        firstAttackedAt = Clock::RealSeconds();
    }
    const auto& sounds = monster->AttackedSoundList;
    const auto chance = int(monster->AttackedSoundProbability);
    // Range leaves out its upper bound, so the draw is 1 to 100 and a chance of 30 succeeds 30
    // times in a hundred. Chances outside 1 to 100 keep the monster silent.
    if (chance >= 1 && chance <= 100 && Random::Range(1, 101) <= chance && sounds.Get(0))
        PlaySound(sounds[size_t(Random::Range(0, int(sounds.size())))]);
}
// Zero once the hold is over. Its length must match the one in TakeMonsterDamage, or a monster
// would be free here while a new attacker still can't claim it.
uint64_t UnitBase::GetMannerModeMonsterAttackerSuid() const {
    constexpr double kHold = 10;
    return Clock::RealSeconds() < firstAttackedAt + kHold ? firstAttacker : 0;
}

// ---- casting

void UnitBase::CastingEventStart() {
    constexpr double kAlways = 999'999;
    // Ends a cast that still runs; otherwise its sound and effect numbers would be overwritten or
    // mixed with the new ones.
    CastingEventEnd();
    const Skill_InfoTable* skill = GameCoreGroupLowData::GetSkillInfoByTid(UseSkillTid);
    if (!skill) return;
    castingSound = skill->CastingLoopSound;
    PlaySound(castingSound);
    for (uint32_t tid : skill->CastingLoopEffect) {
        const Skill_EffectFXTable* row = GameCoreGroupLowData::GetSkillEffectFXByTid(tid);
        Object* socket = row ? EffectManager::SocketOf(*this, row->BaseSocketType) : nullptr;
        // Effects are hung on a socket proper, not on the unit's root object.
        if (!socket || socket == Owner()) continue;
        castingEffects.push_back(
            EffectManager::Spawn_Normal({.name = row->EffectResource, .seconds = kAlways}, socket));
    }
}
// Takes the sound and the numbers out of their fields as it stops them, so a second call, or one
// without a cast, does nothing.
void UnitBase::CastingEventEnd() {
    if (castingSound) SoundMgr::instance()->OnStopBySoundTid(std::exchange(castingSound, 0));
    for (int32_t number : std::exchange(castingEffects, {})) EffectManager::RemoveEffect(number);
}

// A monster lets go at the moment in which its arrow is seen to leave.
void UnitBase::SyncProjectileAnim(uint32_t abilityTid) {
    using namespace GameCoreGroupLowData;
    auto* attack = monster && state == eUnitState::Attack ? GetCurrentFsmState<AttackState>() : nullptr;
    // The state alone isn't enough: the model must be showing an attack motion, or the jump in
    // time would hit some other animation.
    if (!attack || !model || !UnitModelCtrl::isAttackMotion(model->GetCurrentAniType())) return;
    const Skill_AbilityTable* ability = GetSkillAbilityByTid(abilityTid);
    const Skill_InfoTable* skill = ability ? GetSkillInfoSkillID(ability->SkillID) : nullptr;
    const Skill_AniFXTable* row =
        skill ? GetSkillAniFXListByMonsterInfo(monster->Prefabs, skill->SkillAniFX, monster->AttackType) : nullptr;
    // A share of the animation's length; 0 when any of the rows is missing, and then nothing is
    // moved.
    const float moment = row ? GetActionAttributeNormalizeAnimTimeByAniFXTid(row->TID) : 0;
    if (moment <= 0) return;
    // State and model are set to the same moment, so that the attack's own timing agrees with what
    // is seen.
    attack->OnRefreshNormalizedAnimTime(moment);
    model->SetAnimationPlayNormalizedTime(moment);
}

// Others are heard by their squared distance from the main player, and not at all while there is
// none.
void UnitBase::PlaySound(uint32_t soundTid) {
    if (!soundTid) return;
    if (mainPlayer)
        SoundMgr::instance()->PlayAudio(soundTid);
    else if (const UnitBase* listener = CharacterMgr::m_MainPlayer.Get())
        SoundMgr::instance()->PlayAudioDistance(soundTid, (listener->Position() - Position()).SquareLength());
}
