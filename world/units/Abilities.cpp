// Skills as the server resolves them: blows, heals, arrows, and what works on somebody for a time.
#include "client/model/character/CharInfo.h"
#include "client/receive/RecvHandler.h"
#include "gamedata/lookups/Skill.h"
#include "gamedata/rows/GlobalCoolTimeTable.h"
#include "gamedata/rows/Skill_AbilityTable.h"
#include "gamedata/rows/Skill_EffectFXTable.h"
#include "gamedata/rows/Skill_InfoTable.h"
#include "gamedata/table/Table.h"
#include "protocol/message_character.h"
#include "protocol/message_world.h"
#include "startup/core/CoolTimes.h"
#include "startup/core/GameCoreManager.h"
#include "world/HudPorts.h"
#include "world/effects/EffectManager.h"
#include "world/models/UnitModelCtrl.h"
#include "world/units/UnitBase.h"
#include "world/units/Units.h"

using namespace projectvosk_messages;

namespace {

enum Type : uint32_t {
    kLastDamage = 41,
    kFirstHeal = 51,
    kLastHeal = 53,
    kHpChange = 101,
    kMpChange,
    kFirstHpPotion = 111,
    kLastHpPotion = 114,
    kFirstMpPotion = 121,
    kLastMpPotion = 124,
    kProjectile = 311,
    kChain = 312,
    kToggle = 341,
    kChanneling = 351,
    kStun = 602,
};
enum Kind : uint32_t { kRelease = 8192, kPassive = 16384, kBuff = 32768, kFirstDebuff = 65536 };

bool IsBetween(uint32_t type, uint32_t first, uint32_t last) { return type >= first && type <= last; }

struct Arrival {
    NotiAddSkillAbility& notice;
    const Skill_AbilityTable& ability;
    UnitBase& target;
    UnitBase* caster;

    bool ConcernsMe() const { return target.isMainPlayer() || (caster && caster->isMainPlayer()); }

    void Hurt() const {
        if (ConcernsMe())
            ports::ShowUnitDamage(target.GetSuid(), notice.Damage, notice.IsCri, ability.DamageDirectionType);
        if (caster && notice.Damage > 0)
            EventListner::TriggerEvent(events::OnTakeDamage, caster->GetCuid(), uint64_t(notice.Damage));
        target.TakeDamage({.attacker = caster,
                           .abilityTid = notice.SkillAbilityTid,
                           .milliseconds = notice.DurationMilliSec,
                           .hpLeft = int32_t(notice.TargetCurHp)});
    }
    void Change(int32_t by, bool isHp) const {
        if (by && ConcernsMe())
            ports::ShowUnitDamage(target.GetSuid(), std::abs(by), notice.IsCri, ability.DamageDirectionType);
        isHp ? target.SetCurrentHp(int32_t(notice.TargetCurHp)) : target.SetCurrentMp(int32_t(notice.TargetCurMp));
    }
    void ShowHit(int32_t milliseconds) const {
        EffectManager::SpawnAniFxEffect(target, notice.SkillAbilityTid, milliseconds,
                                        EffectManager::eLoadType::HitEffect);
    }
    void Shoot() const {
        const auto* row = GameCoreGroupLowData::GetSkillEffectFXByTid(ability.EffectFX.Get(0));
        if (!row || !caster) return;
        std::vector<platform::Object*> targets;
        for (uint64_t suid : notice.ApplyActorOIDs)
            if (UnitBase* unit = CharacterMgr::GetUnit(suid)) targets.push_back(unit->Owner());
        if (targets.empty()) targets.push_back(target.Owner());
        EffectManager::Spawn_Chain({.name = row->EffectResource}, float(ability.MoveSpeed) / 100, caster->Owner(),
                                   targets);
        caster->PlaySound(row->EffectSound);
        caster->SyncProjectileAnim(notice.SkillAbilityTid);
    }
    void AddBuff() const {
        if (ability.BuffGroup)
            target.GetUnitBuffCtrl().AddBuff(notice.AbilityOID, notice.SkillAbilityTid, notice.DurationMilliSec, 1,
                                             notice.IsNewBuff);
    }
    void Work() const {
        if (ability.AbilityKind == kBuff || ability.AbilityKind == kPassive) return AddBuff();
        if (ability.AbilityKind == kRelease) return ShowHit(5000);
        if (ability.AbilityKind < kFirstDebuff) return;
        AddBuff();
        if (ability.AbilityType == kStun) target.PlayAnimation(eUnitAni::Stun, 0.1f);
    }
};

RecvHandler::On<NotiAddSkillAbility> added{[](NotiAddSkillAbility& notice) {
    const auto* ability = GameCoreGroupLowData::GetSkillAbilityByTid(notice.SkillAbilityTid);
    if (!ability || !ability->AbilityType) return;
    UnitBase* target = CharacterMgr::GetUnit(notice.TargetOID);
    if (!target) {
        CharacterMgr::AddUnitCachingNotiData(notice.TargetOID)
            ._NotiAddSkillAbility.emplace_back(new NotiAddSkillAbility(notice));
        return;
    }
    const Arrival arrival{notice, *ability, *target, CharacterMgr::GetUnit(notice.ProviderOID)};
    const uint32_t type = ability->AbilityType;
    if (type <= kLastDamage) return arrival.Hurt();
    if (IsBetween(type, kFirstHeal, kLastHeal) || IsBetween(type, kFirstHpPotion, kLastHpPotion) || type == kHpChange) {
        arrival.Change(notice.HpChange, true);
        if (type == kHpChange) arrival.ShowHit(notice.DurationMilliSec);
    } else if (IsBetween(type, kFirstMpPotion, kLastMpPotion) || type == kMpChange) {
        arrival.Change(notice.MpChange, false);
        if (type == kMpChange) arrival.ShowHit(notice.DurationMilliSec);
    } else if (type == kProjectile || type == kChain) {
        arrival.Shoot();
    } else if (type == kToggle || type == kChanneling) {
        if (arrival.caster) (type == kToggle ? arrival.caster->IsToggleSkill : arrival.caster->isloop) = true;
    } else {
        arrival.Work();
    }
}};

RecvHandler::On<NotiAddFailSkillAbility> failed{[](NotiAddFailSkillAbility& notice) {
    for (uint64_t suid : {notice.TargetOID, notice.ProviderOID})
        if (const UnitBase* unit = CharacterMgr::GetUnit(suid); unit && unit->isMainPlayer())
            return ports::ShowUnitJudgement(notice.TargetOID, int32_t(notice.JudgeType));
}};

RecvHandler::On<NotiRemoveSkillAbility> removed{[](NotiRemoveSkillAbility& notice) {
    CharacterMgr::ForgetAbility(notice.TargetOID, notice.AbilityOID);
    UnitBase* unit = CharacterMgr::GetUnit(notice.TargetOID);
    if (!unit) return;
    unit->isloop = false;
    unit->GetUnitBuffCtrl().DeleteBuff(notice.AbilityOID);
}};

RecvHandler::On<NotiUpdateSkillAbility> updated{[](NotiUpdateSkillAbility& notice) {
    UnitBase* unit = CharacterMgr::GetUnit(notice.TargetOID);
    if (!unit) return;
    const auto given = [](const auto& value) { return value.Specified() ? int32_t(value) : UnitBuffCtrl::kUnchanged; };
    unit->GetUnitBuffCtrl().UpdateBuff(notice.AbilityOID, given(notice.DurationMilliSec), given(notice.StackCount),
                                       true);
}};

}  // namespace
