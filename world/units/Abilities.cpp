// Skills as the server resolves them: blows, heals, arrows, and what works on somebody for a time.
#include "client/model/character/CharInfo.h"
#include "client/receive/RecvHandler.h"
#include "client/receive/VectorChange.h"
#include "client/settings/SettingDataSet.h"
#include "gamedata/lookups/Locale.h"
#include "gamedata/lookups/Skill.h"
#include "gamedata/rows/Skill_AbilityTable.h"
#include "protocol/enum_error.h"
#include "protocol/message_social.h"
#include "protocol/message_world.h"
#include "ui/panel/UIMgr.h"
#include "ui/popup/UIPopUp.h"
#include "ui/popup/UIPopUpPanel.h"
#include "world/HudPorts.h"
#include "world/camera/InGameCameraMgr.h"
#include "world/effects/EffectManager.h"
#include "world/effects/Projectile.h"
#include "world/play/AutoPlay.h"
#include "world/play/TargetScan.h"
#include "world/units/UnitBase.h"
#include "world/units/Units.h"

using namespace projectvosk_messages;
using projectvosk_enum::eSkillAbilityType;

namespace {

using enum eSkillAbilityType;
// The first three are compared for equality, the last is a lower bound: 131072 is a debuff as
// well, while a kind below 65536 that isn't named here has no effect in Work.
enum Kind : uint32_t { kRelease = 8192, kPassive = 16384, kBuff = 32768, kFirstDebuff = 65536 };

// Both ends belong to the range, so this depends on the order of the values in the protocol's
// enum.
bool IsBetween(eSkillAbilityType type, eSkillAbilityType first, eSkillAbilityType last) {
    return type >= first && type <= last;
}
platform::Vector3 At(const protocol::Shared<razevazurov_urediv::VectorMsg>& place) {
    return place ? RecvHandler::VectorChange(*place) : platform::Vector3{};
}

// The warnings on the ground, by the ability that they warn of.
platform::OrderedMap<uint64_t, std::vector<int32_t>> indicators;

void EndIndicators(uint64_t abilityOID) {
    if (const auto* ended = indicators.Find(abilityOID))
        for (int32_t number : *ended) EffectManager::RemoveEffect(number);
    // Of some no end is ever told.
    indicators.RemoveIf([](uint64_t, const std::vector<int32_t>& numbers) {
        // This also holds for an empty list, so an ability for which no effect was made doesn't
        // stay in the map.
        return std::ranges::none_of(numbers, EffectManager::IsRunning);
    });
}

// One ability as it lands on its target. Take chooses by the ability's type, and what it doesn't
// know goes to Work, which chooses by kind. It holds references into the notice and the table, so
// it mustn't outlive the handler. The caster may be null, the target can't be.
struct Arrival {
    NotiAddSkillAbility& notice;
    const Skill_AbilityTable& ability;
    UnitBase& target;
    UnitBase* caster;

    void ShowValue(int64_t value) const {
        // Numbers appear only when the main player gives or takes them, not for fights among
        // others.
        if (target.isMainPlayer() || (caster && caster->isMainPlayer()))
            ports::ShowUnitDamage(target.GetSuid(), value, notice.IsCri, ability.DamageDirectionType);
    }
    void Hurt() const {
        ShowValue(notice.Damage);
        target.TakeDamage({.attacker = caster,
                           .abilityTid = notice.SkillAbilityTid,
                           .milliseconds = notice.DurationMilliSec,
                           .hpLeft = int32_t(notice.TargetCurHp)});
        // The value is sent as uint64_t, in which a negative damage would become a huge number;
        // zero isn't reported either, though TakeDamage has still run.
        if (caster && notice.Damage > 0)
            EventListner::TriggerEvent(events::OnTakeDamage, caster->GetCuid(), uint64_t(notice.Damage));
    }
    void ChangeHp() const {
        // A change that wasn't sent leaves everything alone. One sent as 0 sets the current value
        // without a number, and -30 shows 30.
        if (!notice.HpChange.Specified()) return;
        if (notice.HpChange) ShowValue(std::abs(int32_t(notice.HpChange)));
        target.SetCurrentHp(int32_t(notice.TargetCurHp));
    }
    void ChangeMp() const {
        if (!notice.MpChange.Specified()) return;
        if (notice.MpChange) ShowValue(std::abs(int32_t(notice.MpChange)));
        target.SetCurrentMp(int32_t(notice.TargetCurMp));
    }
    void ShowHit(int32_t milliseconds) const {
        EffectManager::SpawnAniFxEffect(target, notice.SkillAbilityTid, milliseconds,
                                        EffectManager::eLoadType::HitEffect);
    }
    void ShootAtAll() const {
        std::vector<UnitBase*> targets;
        // Targets that aren't known here are left out, so the list may be shorter than the
        // server's, or empty.
        for (uint64_t suid : notice.ApplyActorOIDs)
            if (UnitBase* unit = CharacterMgr::GetUnit(suid)) targets.push_back(unit);
        Projectile::Init(ability, caster, targets);
    }
    void AddBuff() const {
        if (ability.BuffGroup)
            target.GetUnitBuffCtrl().AddBuff(notice.AbilityOID, notice.SkillAbilityTid, notice.DurationMilliSec, 1,
                                             notice.IsNewBuff);
    }
    void Work() const {
        // Buffs and passives end here. Debuffs are also added as buffs, further down, but may
        // bring an animation with them.
        if (ability.AbilityKind == kBuff || ability.AbilityKind == kPassive) return AddBuff();
        if (ability.AbilityKind == kRelease) return ShowHit(5000);
        if (ability.AbilityKind < kFirstDebuff) return;
        AddBuff();
        if (ability.AbilityType == Sturn) target.PlayAnimation(eUnitAni::Stun, 0.1f);
    }

    void Take() const {
        const eSkillAbilityType type = ability.AbilityType;
        // Relies on the enum's order: whatever comes up to FixedDamage is a blow. The zero type
        // has been turned away by the handler.
        if (type <= FixedDamage) return Hurt();
        if (IsBetween(type, Heal_A, Heal_C) || IsBetween(type, Potion_A, Potion_D)) return ChangeHp();
        if (IsBetween(type, Potion_E, Potion_H)) return ChangeMp();
        if (IsBetween(type, RangeTargetSearch, RangeTargetSearchOnSkillTarget)) {
            // Without a position nothing is drawn, but the type still counts as dealt with and
            // doesn't reach Work.
            if (notice.SearchPosition)
                EffectManager::SpawnRangeTargetEffect(
                    ability.TID, {caster, &target, At(notice.SearchPosition), At(notice.SearchDirection)});
            return;
        }
        switch (type) {
            case FixedHpIncDec:
            case FixedMpIncDec:
                type == FixedHpIncDec ? ChangeHp() : ChangeMp();
                return ShowHit(notice.DurationMilliSec);
            case eSkillAbilityType::Projectile:
                Projectile::Init(ability, caster, &target);
                if (caster) caster->SyncProjectileAnim(notice.SkillAbilityTid);
                return;
            case ChainProjectile:
                return ShootAtAll();
            case Toggle:
                if (caster) caster->IsToggleSkill = true;
                return;
            case ChannelingCount:
                // Taken back when NotiRemoveSkillAbility comes for this unit.
                if (caster) caster->isloop = true;
                return;
            // The handler has already done this through ReleaseFrom, before it looked for the
            // target.
            case AttackTargetRelease:
                return;
            case Indicator:
                // The old warnings must go before Set replaces their numbers, for without the
                // numbers they couldn't be removed any more.
                EndIndicators(notice.AbilityOID);
                indicators.Set(notice.AbilityOID,
                               EffectManager::SpawnIndiCatorEffect(ability.TID, target, At(notice.IndicatorDirection)));
                return;
            default:
                return Work();
        }
    }
};

// It can't be attacked for a while, and whoever does so lets go.
void ReleaseFrom(uint64_t suid, int32_t milliseconds) {
    ports::ForgetUnit(suid);
    // The server counts in milliseconds, this list in seconds: 1500 becomes 1.5.
    CharacterMgr::AddAttackTargetReleaseInfo(suid, float(milliseconds) / 1000);
    UnitBase* player = CharacterMgr::m_MainPlayer.Get();
    // Targets are cleared only if the player attacks or has selected this very unit.
    if (player && (player->GetAttackTargetSuid() == suid || player->GetTargetSuid() == suid)) player->AllTargetClear(0);
}

RecvHandler::On<NotiAddSkillAbility> added{[](NotiAddSkillAbility& notice) {
    const auto* ability = GameCoreGroupLowData::GetSkillAbilityByTid(notice.SkillAbilityTid);
    if (!ability || ability->AbilityType == eSkillAbilityType()) return;
    // It concerns the provider, so it comes before the search for the target and works even if
    // that isn't here.
    if (ability->AbilityType == AttackTargetRelease) ReleaseFrom(notice.ProviderOID, notice.DurationMilliSec);
    UnitBase* target = CharacterMgr::GetUnit(notice.TargetOID);
    if (!target) {  // only what lasts is worth waiting for
        // The unit may appear later, so the notice is kept under its id. It is copied, since the
        // handler has it only by reference.
        if (ability->AbilityKind == kBuff || ability->AbilityKind == kPassive)
            CharacterMgr::AddUnitCachingNotiData(notice.TargetOID)
                ._NotiAddSkillAbility.emplace_back(new NotiAddSkillAbility(notice));
        return;
    }
    UnitBase* caster = CharacterMgr::GetUnit(notice.ProviderOID);
    // The camera shakes only for the main player's own critical hits, and only if both the ability
    // and the settings want it.
    if (caster && caster->isMainPlayer() && ability->CameraShakingType == 1 && notice.IsCri &&
        SettingDataSet::GetSettingPanelData().battleData.isShakeCam)
        InGameCameraMgr::Shake(InGameCameraMgr::CameraFilterType::TYPE_TAKEDAMAGE);
    Arrival{notice, *ability, *target, caster}.Take();
}};

RecvHandler::On<NotiAddFailSkillAbility> failed{[](NotiAddFailSkillAbility& notice) {
    // Returns at the first match, so a player who is both target and provider sees the judgement
    // once. It is shown at the target either way.
    for (uint64_t suid : {notice.TargetOID, notice.ProviderOID})
        if (const UnitBase* unit = CharacterMgr::GetUnit(suid); unit && unit->isMainPlayer())
            return ports::ShowUnitJudgement(notice.TargetOID, int32_t(notice.JudgeType));
}};

// Hunting goes on where it was held up.
void GoOnAttacking(UnitBase& player) {
    // A target still held is simply attacked again. Without one, the maintain setting decides
    // between keeping on with no target and clearing everything.
    if (const uint64_t target = player.GetAttackTargetSuid())
        player.SetAttackTarget(target, true);
    else if (SettingDataSet::GetSettingPanelData().battleData.maintain)
        player.SetAttackTarget(0, false);
    else
        player.AllTargetClear(0);
}

// Whatever is asked already has to be answered first.
platform::Routine TellOfProtection() {
    co_await platform::Until([] { return !UIMgr::isOpenPanel<UIPopUpPanel>(); });
    // The wait may be long, and the player may be gone by the end of it.
    if (!CharacterMgr::m_MainPlayer) co_return;
    const std::string_view text = GameCoreGroupLowData::GetLocaleByTid("ProtectionMode_0002");
    if (UIPopUpPanel* popup = UIPopUp::SetPopup(text, PopUpBtnStyle::OK)) popup->ActiveLocalDim(true);
}

RecvHandler::On<NotiRemoveSkillAbility> removed{[](NotiRemoveSkillAbility& notice) {
    // This and ForgetAbility come before the search for the unit, so they also take effect for a
    // target that isn't here.
    EndIndicators(notice.AbilityOID);
    CharacterMgr::ForgetAbility(notice.TargetOID, notice.AbilityOID);
    UnitBase* unit = CharacterMgr::GetUnit(notice.TargetOID);
    if (!unit) return;
    unit->isloop = false;
    // Has to be asked before DeleteBuff. Attacking is resumed only on the change from held to
    // free: if a second buff still restricts the player, nothing happens until that one goes too.
    const bool wasHeld = unit->GetUnitBuffCtrl().HasAutoAttackRestrictions();
    unit->GetUnitBuffCtrl().DeleteBuff(notice.AbilityOID);
    if (!unit->isMainPlayer()) return;
    if (CharacterMgr::AutoMode() && wasHeld && !unit->GetUnitBuffCtrl().HasAutoAttackRestrictions())
        GoOnAttacking(*unit);
    if (notice.IsForeceRemove) platform::Routines::Start(TellOfProtection());
}};

RecvHandler::On<NotiUpdateSkillAbility> updated{[](NotiUpdateSkillAbility& notice) {
    UnitBase* unit = CharacterMgr::GetUnit(notice.TargetOID);
    if (!unit) return;
    // A field that wasn't sent becomes kUnchanged, which keeps it apart from one sent as 0.
    const auto given = [](const auto& value) { return value.Specified() ? int32_t(value) : UnitBuffCtrl::kUnchanged; };
    unit->GetUnitBuffCtrl().UpdateBuff(notice.AbilityOID, given(notice.DurationMilliSec), given(notice.StackCount),
                                       true);
}};

// ---- answers

// What automatic play runs into all the time, and tries again.
bool IsUsualInAutomaticPlay(projectvosk_enum::eServerErrorCode code) {
    using enum projectvosk_enum::eServerErrorCode;
    constexpr projectvosk_enum::eServerErrorCode kUsual[] = {UseSkill_NotFoundTarget,  UseSkill_Far,
                                                             UseSKill_StateFail,       UseSKill_DebuffFail,
                                                             UseSkill_OverTargetRange, UseSkill_NotMatchTaretType,
                                                             UseSKill_TargetNotActive, UseSkill_NotUseState};
    // The same codes are shown as errors when the player acts by hand.
    return CharacterMgr::AutoMode() && std::ranges::find(kUsual, code) != std::end(kUsual);
}

RecvHandler::On<ResUseSkill> used{[](const Reply<ResUseSkill>& reply) {
    // The error is shown even without a main player; the values below need both a good reply and a
    // player.
    if (reply.error && !IsUsualInAutomaticPlay(reply.error->Code)) RecvHandler::ShowErrorMesseage(*reply.error);
    UnitBase* player = CharacterMgr::m_MainPlayer.Get();
    if (!reply || !player) return;
    if (reply->CurHp) player->SetCurrentHp(int32_t(reply->CurHp));
    if (reply->CurMp) player->SetCurrentMp(int32_t(reply->CurMp));
}};
// No function is given for these two, so nothing is done here with their answers.
RecvHandler::On<ResUseContentsSkill> contentsSkill;
RecvHandler::On<ResStopSkill> stopped;

}  // namespace
