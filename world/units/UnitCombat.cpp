// Life, speed, targets and blows.
#include "client/model/character/CharInfo.h"
#include "client/model/character/Tendency.h"
#include "client/model/character/Stats.h"
#include "client/model/contents/ContentsMode.h"
#include "client/model/guild/GuildRaid.h"
#include "client/model/social/Party.h"
#include "client/reddot/BadgeEvents.h"
#include "client/settings/SettingPanelFunction.h"
#include "gamedata/lookups/Config.h"
#include "gamedata/rows/MonsterTable.h"
#include "platform/math/Random.h"
#include "platform/time/Clock.h"
#include "startup/sound/SoundMgr.h"
#include "world/HudPorts.h"
#include "world/effects/EffectManager.h"
#include "world/models/UnitModelCtrl.h"
#include "world/units/UnitBase.h"
#include "world/units/UnitEvents.h"
#include "world/units/Units.h"

using namespace platform;

// ---- life and mana

void UnitBase::SetHpMp(int32_t& value, int32_t to) {
    value = to;
    hpMpUpdated = Clock::Time();
}

void UnitBase::SetHPMPInfo(const HpInfo& values) {
    if (values.CurHp.Specified()) SetHpMp(hp, int32_t(values.CurHp));
    if (values.MaxHp.Specified()) SetHpMp(maxHp, int32_t(values.MaxHp));
    if (values.CurMp.Specified()) SetHpMp(mp, int32_t(values.CurMp));
    if (values.MaxMp.Specified()) SetHpMp(maxMp, int32_t(values.MaxMp));
    if (maxHp && hp > maxHp) hp = maxHp;
    if (mainPlayer) {
        ports::MainPlayerHpChanged();
        ports::MainPlayerMpChanged();
        Tell(events::MainPlayerMPUpdate);
    } else if (cuid && NetData::HaveGuildRaidPary()) {
        NetData::SetGuildRaidCharacterHp(cuid, *GetHPMPInfo());
    } else if (cuid && NetData::GetPartyInfoOwnerCuid()) {
        NetData::SetPartyChracterInfoHp(cuid, *GetHPMPInfo());
    }
}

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
    constexpr uint32_t kBattleTime = 300;  // milliseconds
    const int32_t milliseconds = GameCoreGroupLowData::GetConfigValue1_Tid(kBattleTime);
    return milliseconds == GameCoreGroupLowData::kNoConfigValue ? 0 : milliseconds / 1000.;
}

bool UnitBase::GetBattleType() const { return Clock::Time() <= battleUntil; }
void UnitBase::SetBattleType() {
    battleUntil = Clock::Time() + BattleSeconds();
    if (model) model->SetActiveWeaponModels(true);
}

static int32_t UsualAttackSpeed() {
    constexpr uint32_t kUsualAttackSpeed = 1;
    const int32_t speed = GameCoreGroupLowData::GetConfigValue1_Tid(kUsualAttackSpeed);
    return speed > 0 ? speed : 100;
}
void UnitBase::SetAttackSpeed(int32_t to) { attackSpeed = to ? to : UsualAttackSpeed(); }
float UnitBase::GetAttackSpeed() const {
    const int32_t own =
        mainPlayer ? NetData::GetCharacterStatType(NetData::eActorTotalStat::ResultAttackSpeed) : attackSpeed;
    return float(own) / float(UsualAttackSpeed());
}
float UnitBase::GetSkillSpeed() const {
    const float speed = GetAttackSpeed();
    return speed > 0 ? speed : 1;
}

// ---- targets

void UnitBase::AllTargetClear(uint64_t target) {
    if (!target || target == GetTargetSuid() || target == GetAttackTargetSuid()) targets.AllTargetClear();
}
bool UnitBase::CheckAttakableArea(const UnitBase* target) const { return target; }
UnitBase* UnitBase::SetAutoSearchTarget() { return nullptr; }

// A hit whose look depends on who struck and whether that goes on.
void UnitBase::ShowHit(const Hit& hit) {
    using EffectManager::eLoadType;
    if (!isloopEffect && hit.attacker->isloop &&
        EffectManager::SpawnAniFxEffect(*this, hit.abilityTid, hit.milliseconds, eLoadType::HitEffectLoop) !=
            EffectManager::kNone) {
        isloopEffect = true;
        After(std::max(hit.milliseconds / 1000., 2.), "LoopingHit", [this] { isloopEffect = false; });
        return;
    }
    if (isloopEffect || !hit.attacker->isloop)
        EffectManager::SpawnAniFxEffect(*this, hit.abilityTid, hit.milliseconds, eLoadType::HitEffect);
    if (!isloopEffect) model->PlayTakeDamageAni(hit.abilityTid);
}

void UnitBase::TakeDamage(const Hit& hit) {
    SetBattleType();
    if (hit.attacker) hit.attacker->SetBattleType();
    if (!NetData::isPVPMode()) SetCurrentHp(hit.hpLeft);
    if (monster && monster->AttackedSoundProbability && platform::Random::Range(1, 101) <= int(monster->AttackedSoundProbability))
        if (const auto& sounds = monster->AttackedSoundList; !sounds.empty())
            PlaySound(sounds[size_t(platform::Random::Range(0, int(sounds.size())))]);
    if (!hit.attacker || !model) return;
    Attacker = hit.attacker;
    if (isInView) ShowHit(hit);
    if (mainPlayer && hit.attacker != this && hit.attacker->GetUnitType() == eUnitType::Player)
        SettingPanelFunction::DamageAlarmNotice();
}
void UnitBase::CastingEventStart() {}
void UnitBase::CastingEventEnd() {}
void UnitBase::SyncProjectileAnim(uint32_t) {}

void UnitBase::PlaySound(uint32_t soundTid) {
    if (!soundTid) return;
    if (mainPlayer)
        SoundMgr::instance()->PlayAudio(soundTid);
    else if (const UnitBase* listener = CharacterMgr::m_MainPlayer.Get())
        SoundMgr::instance()->PlayAudioDistance(soundTid, (listener->Position() - Position()).SquareLength());
}
