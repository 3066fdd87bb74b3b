// Which clip a unit plays for what it does.
#include <cmath>

#include "client/model/contents/ContentsMode.h"
#include "gamedata/lookups/Config.h"
#include "gamedata/lookups/Item.h"
#include "gamedata/lookups/Skill.h"
#include "gamedata/rows/Item_InfoTable.h"
#include "gamedata/rows/MonsterTable.h"
#include "gamedata/rows/Npc_InfoTable.h"
#include "gamedata/rows/Skill_AbilityTable.h"
#include "gamedata/rows/Skill_AniFXTable.h"
#include "gamedata/rows/Skill_InfoTable.h"
#include "platform/time/Clock.h"
#include "rules/units/ClipSets.h"
#include "world/actors/QVActor.h"
#include "world/actors/level/QVGameAgent.h"
#include "world/effects/EffectManager.h"
#include "world/effects/GameSettings.h"
#include "world/models/UnitModelCtrl.h"
#include "world/play/TargetScan.h"
#include "world/units/UnitBase.h"

using namespace platform;
using namespace GameCoreGroupLowData;
using namespace QVDirectorClipEvent;
using enum eUnitAni;

// These three tests compare positions in eUnitAni, so a value put between the first and last of a
// group joins that group.
bool UnitModelCtrl::isAttackMotion(eUnitAni movement) { return movement >= Attack_01 && movement <= Attack_03; }
bool UnitModelCtrl::isHitMotion(eUnitAni movement) { return movement >= Damage_Down && movement <= Damage_Up; }
bool UnitModelCtrl::isMoveMotion(eUnitAni movement) { return movement >= Walk && movement <= BattleRun; }

// Whatever isn't named here plays once, attacks, hits, skills and dying among it.
static bool Loops(eUnitAni movement) {
    return movement <= BattleRun || movement == Stun || movement == Battle || movement == None_Idle;
}

// ---- names

static const Skill_AniFXTable* AttackOf(const MonsterTable& monster, eUnitAni swing) {
    // The swing's distance from Attack_01 is the index: Attack_02 gives 1, the second entry. A tid
    // of 0 means that the monster has no such attack.
    const uint32_t tid = monster.NormalAttack.Get(size_t(swing) - size_t(Attack_01));
    const Skill_InfoTable* skill = tid ? GetSkillInfoByTid(tid) : nullptr;
    return skill ? GetSkillAniFXByUsePrefabsAndGroup(monster.Prefabs, skill->SkillAniFX) : nullptr;
}

// Later steps overwrite earlier ones: the common names first, then those of a person's or
// monster's own rows. A player's names depend on the weapon, so LoadModel_CB and WeaponUpdate both
// come here.
void UnitModelCtrl::AniNameUpdate() {
    if (!m_ParentUnit) return;
    const UnitBase& unit = *m_ParentUnit;
    if (unit.GetUnitType() == eUnitType::Player) {
        AniNameDic = UIMgr::GetAniName(unit.GetActorBaseInfo()->WeaponItemTid);
    } else {
        AniNameDic = {{Idle, "Idle"},
                      {eUnitAni::Run, "Run"},
                      {Walk, "Walk"},
                      {Stun, "Stun"},
                      {Dying, "Die"},
                      {Damage_Down, "Damage_Down"},
                      {Damage_Left, "Damage_Left"},
                      {Damage_Right, "Damage_Right"},
                      {Damage_Up, "Damage_Up"}};
    }
    if (const Npc_InfoTable* person = unit.GetNpcData()) {
        AniNameDic[Attack_01] = "Attack_01";
        AniNameDic[Attack_02] = "Attack_02";
        AniNameDic[Attack_03] = "Attack_03";
        const Skill_AniFXTable* own = GetSkillAniFXListTid(person->AniFXLinkage);
        // "0" in the table stands for no entry, and the common "Die" remains.
        if (own && own->Die != "0") AniNameDic[Dying] = own->Die;
    }
    if (const MonsterTable* monster = unit.GetMonsterData()) {
        if (const auto* spawn = GetSkillAniFXListGroup(monster->SpawnAni)) AniNameDic[Spawn] = spawn->Spawn;
        for (eUnitAni swing : {Attack_01, Attack_02, Attack_03})
            if (const auto* attack = AttackOf(*monster, swing)) AniNameDic[swing] = attack->Action;
    }
    // The weapon's clips must be on the model before the times are read from it below.
    if (unit.GetUnitType() == eUnitType::Player && m_Model)
        ClipSets::Change(*m_Model, ClipSets::OfWeapon(unit.GetActorBaseInfo()->WeaponItemTid), false);
    // Emptied even when no model is there, so that GetAniTime doesn't answer with the times of an
    // earlier body.
    AniTimeDic.clear();
    if (View() && View()->Model()) AniTimeDic = UIMgr::GetLegacyAniTime(*View()->Model(), AniNameDic);
}

// Besides returning the clip, this notes in useFxName which effect tracks PlayTimeline shall
// switch on. Without a row both are empty.
std::string UnitModelCtrl::ActionOf(const Skill_AniFXTable* row) {
    useFxName = row && row->EffectGroupKey != "0" ? row->EffectGroupKey : std::string_view();
    if (!row) return {};
    switch (m_ParentUnit->UseSkillState) {
        case eSkillState::SkillPreCast:
            return std::string(row->PreCast);
        case eSkillState::SkillCast:
            return std::string(row->Cast);
        default:
            return std::string(row->Action);
    }
}

// A row set directly in UseSkillAniFxTid goes before everything else. Otherwise monsters and
// people find theirs by the skill's group alone, players by group, weapon kind and gender.
std::string UnitModelCtrl::AniFxAction(uint32_t skillTid) {
    const UnitBase& unit = *m_ParentUnit;
    if (unit.UseSkillAniFxTid) return ActionOf(GetSkillAniFXListTid(unit.UseSkillAniFxTid));
    if (unit.GetUnitType() != eUnitType::Player) {
        const Skill_InfoTable* skill = GetSkillInfoByTid(skillTid);
        return skill ? ActionOf(GetSkillAniFXListGroup(skill->SkillAniFX)) : std::string();
    }
    const Item_InfoTable* weapon = GetItemInfoByTid(unit.GetActorBaseInfo()->WeaponItemTid);
    if (!weapon) return {};
    // With skillTid 0, as GetAnimName passes for a plain swing, the skill that belongs to the
    // weapon kind is used.
    const Skill_InfoTable* skill = skillTid ? GetSkillInfoByTid(skillTid) : GetSkillInfoByItemKind(weapon->ItemKind);
    const auto* row = skill ? GetSkillAniFXList(skill->SkillAniFX, weapon->ItemKind, unit.GetGenderType()) : nullptr;
    useFxName = row && row->EffectGroupKey != "0" ? row->EffectGroupKey : std::string_view();
    // On this path a player gets the row's Action whatever UseSkillState says; PreCast and Cast
    // come only through ActionOf.
    return row ? std::string(row->Action) : std::string();
}

// Must run before PlayTimeline, which uses the useFxName left here. It is cleared first, so a
// motion without effects doesn't inherit those of the last one.
std::string UnitModelCtrl::GetAnimName(eUnitAni movement) {
    UnitBase& unit = *m_ParentUnit;
    useFxName.clear();
    if (movement == Skill) return AniFxAction(unit.UseSkillTid);
    if (isAttackMotion(movement)) {
        unit.UseSkillTid = 0;
        // Called only for its side effect on useFxName; the clip of a swing comes from AniNameDic
        // below.
        unit.GetMonsterData() ? ActionOf(AttackOf(*unit.GetMonsterData(), movement)) : AniFxAction(0);  // the effects
    }
    // In battle PlayAnimation has already turned a player's Idle into BattleIdle, so this is the
    // stance outside battle.
    if (movement == Idle && unit.GetUnitType() == eUnitType::Player && !unit.GetBattleType()) return "Hand_Idle";
    const auto name = AniNameDic.find(movement);
    return name == AniNameDic.end() ? std::string() : name->second;
}

// 0 means that the model has no known clip for the motion; TakeDamageAniUpdate relies on that.
float UnitModelCtrl::GetAniTime(eUnitAni movement) const {
    const auto known = AniTimeDic.find(movement);
    return known == AniTimeDic.end() ? 0 : known->second;
}

// ---- playing

void UnitModelCtrl::PlayAnimation(eUnitAni movement, float fade, bool compulsion) {
    // A hidden body starts nothing and keeps m_CurrentAni, so the request is lost, not put off.
    if (!m_ParentUnit || !View() || !m_Model->IsActive()) return;
    UnitBase& unit = *m_ParentUnit;
    // While isloop is set, the timeline is told to loop and each request for another motion is
    // dropped.
    if (TimelinePlayer* director = actor->Director()) director->how.loops = unit.isloop;
    if (unit.isloop) return;
    const bool isPlayer = unit.GetUnitType() == eUnitType::Player;
    // Exchanged before the comparison below: m_CurrentAni holds BattleIdle, so a second Idle in
    // battle is recognised as the same motion.
    if (isPlayer && unit.GetBattleType()) {
        if (movement == Idle) movement = BattleIdle;
        if (movement == eUnitAni::Run) movement = BattleRun;
    }
    if (movement == m_CurrentAni && !compulsion) return;
    // A monster or person showing a hit doesn't begin a swing, even under compulsion.
    if (!isPlayer && isAttackMotion(movement) && isHitMotion()) return;
    if (m_CurrentAni == Spawn) fade = 0;

    float speed = 1;
    if (isPlayer && movement >= Attack_01 && movement <= Skill) speed = unit.GetSkillSpeed();
    if (isMoveMotion(movement)) speed = unit.GetAniMoveSpeed();
    // The name has to be found before UseSkillTid and UseSkillAniFxTid are set to 0 further down,
    // since it is looked up through them.
    const std::string name = GetAnimName(movement);
    m_CurrentAni = movement;
    // What lasts shows on those on whom it works, and ends with it.
    const Skill_AbilityTable* ability = GetSkillAbilityByTid(std::exchange(unit.UseAbilityTid, 0));
    if (ability && !ability->BuffGroup)
        EffectManager::SpawnAniFxEffect(unit, ability->TID, 0, EffectManager::eLoadType::BuffEffect);
    unit.UseSkillTid = unit.UseSkillAniFxTid = 0;
    StopTimeline();  // also in mid-swing
    // The timeline runs only if the view could play the clip, and at the same speed, so that
    // effects stay in step with the body.
    if (View()->Play(name, {.loops = Loops(movement), .speed = speed, .fade = fade})) PlayTimeline(name, speed);
}

// The begin notice goes out even if the actor has no director. An empty useFxName leaves the
// choice of tracks untouched.
void UnitModelCtrl::PlayTimeline(const std::string& clip, float speed) {
    actor->OnDirectorClipNotifyBegin(MakeDirectorClipEventKey(clip, ClipNotifyType::Begin));
    TimelinePlayer* director = actor->Director();
    if (!director) return;
    director->how.speed = speed;
    if (!useFxName.empty()) actor->ActiveDirectorTracks({useFxName});
}
void UnitModelCtrl::StopTimeline() {
    if (actor && actor->Director()) actor->Director()->Stop();
}

// Idle and movement are started anew even if they already play. Any other state falls back to
// idle, which goes on undisturbed if it is the current motion.
void UnitModelCtrl::UpdatePlayAnimation() {
    switch (m_ParentUnit->GetUnitState()) {
        case eUnitState::Idle:
            return PlayAnimation(Idle, 0.1f, true);
        case eUnitState::Move:
        case eUnitState::MoveAttack:
            return PlayAnimation(m_ParentUnit->GetUnitType() == eUnitType::Player ? eUnitAni::Run : Walk, 0.1f, true);
        default:
            return PlayAnimation(Idle, 0.1f, false);
    }
}

// Each call drops the one still waiting, so several within 0.1 seconds lead to a single update
// after the last.
void UnitModelCtrl::InvokeUpdatePlayAnimation() {
    StopRoutine("UpdatePlayAnimation");
    After(0.1, "UpdatePlayAnimation", [this] { UpdatePlayAnimation(); });
}

// Goes straight to the view: neither AniNameDic nor m_CurrentAni is involved, and the latter keeps
// its former value.
void UnitModelCtrl::SetForceIdleAnimation() {
    if (View() && m_ParentUnit) View()->Play("Idle", {.fade = 0});
}

void UnitModelCtrl::AnimationPlayingRewind() {
    if (View()) View()->Rewind();
}
void UnitModelCtrl::SetAnimationPlayNormalizedTime(float moment) {
    if (View()) View()->Seek(moment);
}

void UnitModelCtrl::SetMoveSpeed(float factor) {
    // Swings and skills have their own speed, which a change of walking speed must not touch.
    if (View() && isMoveMotion(m_CurrentAni)) View()->SetSpeed(factor);
}

// Who is far away moves less often. The mighty never do, nor do people.
void UnitModelCtrl::UpdateAniLod() {
    constexpr float kNear = 0.021f, kFar = 0.1f;
    const UnitBase& unit = *m_ParentUnit;
    const MonsterTable* monster = unit.GetMonsterData();
    if (!View() || unit.isMainPlayer() || unit.GetNpcData() ||
        (monster && monster->MonsterGrade >= eMonsterGrade::Elite))
        return;
    auto within = [away = CharacterMgr::GetTargetDistance_MainPlayer(unit.Position())](std::string_view key) {
        return away < float(GetConfigValue1_Key(key));
    };
    // The distance under InGameAniLodDis60 is asked first, so the middle step arises only if the
    // one under InGameAniLodDis50 is larger. With 10 and 20, a unit at 5 gets 0, at 15 kNear and
    // at 25 kFar.
    const bool isWhole = NetData::isPVPMode() || m_CurrentAni == Spawn || within("InGameAniLodDis60");
    View()->SetInterval(isWhole ? 0 : within("InGameAniLodDis50") ? kNear : kFar);
}

// ---- being hit

static float AngleBetween(Vector3 a, Vector3 b) {
    const float lengths = a.Length() * b.Length();
    if (lengths < 1e-15f) return 0;
    // Rounding can push the quotient slightly past 1, where acos gives no number; hence the clamp.
    const float angle = std::acos(std::clamp(Dot(a, b) / lengths, -1.f, 1.f)) / kDegreesToRadians;
    // acos knows only 0 to 180. The sign of the cross product's y tells the turning direction: a
    // quarter turn gives 90 one way and 270 the other.
    return Cross(a, b).y < 0 ? 360 - angle : angle;
}

// From where the blow came, and how the ability strikes.
eUnitAni UnitModelCtrl::GetDamageAni(uint32_t abilityTid) const {
    // The row is the side worked out below, the column SkillDirectionType less one.
    static constexpr eUnitAni kFrom[4][5] = {{Damage_Left, Damage_Up, Damage_Down, Damage_Left, Damage_Left},
                                             {Damage_Up, Damage_Left, Damage_Right, Damage_Up, Damage_Down},
                                             {Damage_Right, Damage_Down, Damage_Up, Damage_Right, Damage_Right},
                                             {Damage_Down, Damage_Right, Damage_Left, Damage_Down, Damage_Up}};
    const Skill_AbilityTable* ability = GetSkillAbilityByTid(abilityTid);
    const UnitBase* attacker = m_ParentUnit->Attacker.Get();
    // The table has five columns, so a type outside 1 to 5 must not reach it.
    if (!ability || !attacker || ability->SkillDirectionType < 1 || ability->SkillDirectionType > 5) return Damage_Down;
    // The angle lies between the two facings, not between positions: 0 when both look the same
    // way, about 180 when they face each other.
    const float angle =
        AngleBetween(attacker->Owner()->Rotation() * Vector3::Forward(), Owner()->Rotation() * Vector3::Forward());
    // Exactly 45 falls to side 0 and exactly 315 to side 2. Facing each other gives side 1, and
    // type 3 there reads Damage_Right.
    const int side = angle < 45 || angle > 315 ? 3 : angle <= 135 ? 0 : angle <= 225 ? 1 : 2;
    return kFrom[side][ability->SkillDirectionType - 1];
}

void UnitModelCtrl::PlayTakeDamageAni(uint32_t abilityTid) {
    if (!m_ParentUnit || !IsObjectActive()) return;
    TakeDamageAniUpdate(abilityTid);
    // The light shows even if the motion below was refused. Start and end strength are equal, so
    // it stays even for its duration and is then switched off by SetRimLighting.
    if (const auto* settings = QVGameAgent::variantAsset())
        m_ParentUnit->SetRimLighting(settings->HitFresnelColor, settings->HitStrength, settings->HitStrength,
                                     settings->HitFresnelDuration, 0);
}

void UnitModelCtrl::TakeDamageAniUpdate(uint32_t abilityTid) {
    // Players and bosses flinch only out of idling or an earlier hit. Others flinch unless they
    // move, use a skill, are stunned or do something else named here.
    const bool isSteady = m_ParentUnit->GetUnitType() == eUnitType::Player || m_ParentUnit->IsBossMonster();
    const bool isBusy = m_CurrentAni > Damage_Up || isMoveMotion(m_CurrentAni) || m_CurrentAni == Skill ||
                        m_CurrentAni == Stun || m_CurrentAni == Battle;
    if (isSteady ? !isIdleMotion() && !isHitMotion() : isBusy) return;
    const eUnitAni hit = GetDamageAni(abilityTid);
    // Compulsion lets a second blow from the same side start the motion again.
    PlayAnimation(hit, 0, true);
    // Without a clip no end would be told, and the hit would remain the current motion and block
    // the swings of monsters.
    if (GetAniTime(hit) <= 0) PlayAnimation(Idle, 0.1f, false);  // it can't show it
}

// Who has shown how much it hurt stands again. What the hit broke off has its end told too.
void UnitModelCtrl::OnAnimationNotify(std::string_view eventKey) {
    // If a second blow restarts the motion, the end of the first arrives while the view is playing
    // again; IsOver is false then, and the unit doesn't stand up early.
    if (ParseClipNotifyTypeFromKey(eventKey) == ClipNotifyType::End && isHitMotion() && View() && View()->IsOver())
        PlayAnimation(Idle, 0.1f, false);
}
