/*
 * Runs the fights on a stage, from the first look to the settling of a death. StepCombat is called
 * for an actor again and again: it ends what is over, recovers health, carries on a cast, lets a
 * monster look around and lets the actor fight its target. Plain swings, casts and Release meet in
 * Strike, which finds the targets and passes them to Apply, at once or after an arrow's flight.
 * Apply changes health and calls Die when none is left. Delayed steps keep ids and look actors up
 * again, since anyone may have left the stage by then.
 */
#include "practice/game/world/Combat.h"

#include <algorithm>

#include "gamedata/lookups/Config.h"
#include "gamedata/lookups/Item.h"
#include "gamedata/lookups/Level.h"
#include "gamedata/lookups/Skill.h"
#include "gamedata/lookups/Stage.h"
#include "gamedata/rows/Item_InfoTable.h"
#include "gamedata/rows/MonsterTable.h"
#include "gamedata/rows/Skill_AbilityTable.h"
#include "gamedata/rows/Skill_InfoTable.h"
#include "gamedata/rows/Skill_RangeTable.h"
#include "gamedata/rows/Stage_AreaTable.h"
#include "gamedata/rows/TendencyTable.h"
#include "gamedata/table/Table.h"
#include "platform/math/Random.h"
#include "platform/time/Clock.h"
#include "practice/game/Giving.h"

using namespace projectvosk_messages;
using GameCoreGroupLowData::GetSkillAbilityByTid;
using GameCoreGroupLowData::GetSkillInfoByTid;
using platform::Clock;
using platform::Random;
using platform::Vector3;
using projectvosk_enum::eSkillAbilityType;

namespace practice {

namespace {

// All in seconds: between two searches for a path, without a fight until peace returns, between
// two recoveries, from a skill's strike to its end, and from a death until the body goes.
constexpr double kRepath = 0.5, kPeace = 6, kRecovery = 5, kActionSeconds = 0.8, kBodySeconds = 5;
constexpr size_t kMagic = 2;  // of the kinds of attack

// One count for all stages, so an id isn't given out twice while the process runs. The first is
// 101.
uint64_t NextAbilityId() {
    static uint64_t last = 100;  // clients number kinds of effects below that
    return ++last;
}

// Measured on the ground; a difference in height doesn't count.
float Away(const Actor& a, const Actor& b) {
    return std::hypot(a.position.x - b.position.x, a.position.z - b.position.z);
}

// Tables give centimetres, this gives metres: 900 becomes 9, while 100 is raised to 1.5, the least
// that anybody reaches.
float RangeOf(const Skill_InfoTable* skill) { return skill ? std::max(1.5f, float(skill->TargetRange) / 100) : 1.5f; }

// Relies on the order of the enumerators: a kind that is put between the first and last of a row
// here counts as healing.
bool Heals(eSkillAbilityType type) {
    using enum eSkillAbilityType;
    return (type >= Heal_A && type <= Heal_C) || type == FixedHpIncDec || (type >= Potion_A && type <= Potion_D);
}
bool RestoresMana(eSkillAbilityType type) {
    using enum eSkillAbilityType;
    return type == FixedMpIncDec || (type >= Potion_E && type <= Potion_H);
}
// Wider than the damage branch of Apply, which asks for the first half only: an ability may be
// harmful without taking health. It decides who is a target, what a dodge wards off and what
// Release refuses.
bool IsHarmful(const Skill_AbilityTable& ability) {
    return ability.AbilityType <= eSkillAbilityType::FixedDamage || ability.AbilityKind >= 65536;
}

void TellHealth(Stage& stage, Actor& actor) {
    NotiHpMp notice;
    notice.actor_oid = int64_t(actor.Id());
    notice.hp_info.Ensure() = HealthOf(actor);
    stage.Tell(actor, notice);
}

// Each call takes a new id. Apply gives the same one to the effect that it begins, so the effect
// and what clients were told belong together.
NotiAddSkillAbility NoticeOf(uint64_t by, const Actor& target, const Skill_AbilityTable& ability) {
    NotiAddSkillAbility notice;
    notice.AbilityOID = NextAbilityId();
    notice.SkillAbilityTid = ability.TID;
    notice.TargetOID = target.Id();
    notice.ProviderOID = by;
    return notice;
}

// Players help themselves, those on their side, and whoever belongs to them.
bool MayHelp(const Actor& by, const Actor& other) {
    if (&by == &other) return true;
    if (other.IsDead() || !other.Is(eActorType::Player) || by.side != other.side) return false;
    // Side 0 means no side, so two who are both on 0 aren't fellows by that alone; the Fellow
    // handlers may still say that they are.
    bool isFellow = by.side > 0;
    Fellow::RunAll(by, other, isFellow);
    return isFellow;
}

// What is thrown at a monster spares the players around it, but for one whom the actor fights. In a contest it is meant
// for the whole other side.
bool MayHarm(const Stage& stage, const Actor& by, const Actor& other, const Actor* chosen) {
    // Once the other has a side nothing is spared, and MayAttack alone decides.
    const bool isSpared = other.Is(eActorType::Player) && by.Is(eActorType::Player) && !other.side && &other != chosen;
    return !isSpared && MayAttack(stage, by, other);
}

// Everybody whom an ability reaches: its target, or all around a place. If those are too many, the one whom it is meant
// for comes first, then the nearest.
std::vector<uint64_t> TargetsOf(const Stage& stage, const Actor& by, const Actor* target,
                                const Skill_AbilityTable& ability) {
    const auto* range = GameCoreGroupLowData::GetSkillRangeByTid(ability.Range.Get(0));
    const bool isHarmful = IsHarmful(ability);
    // Without a range, harm goes to the target, or to nobody if there is none. Help goes to the
    // actor itself, whatever target was named.
    if (!range) {
        const Actor* only = isHarmful ? target : &by;
        return only ? std::vector{only->Id()} : std::vector<uint64_t>();
    }
    constexpr uint32_t kAboutTarget = 2;
    const Actor& middle = range->RangePositionType == kAboutTarget && target ? *target : by;
    // Help is meant for the actor first. Harm is meant for the named target, or, if that is
    // missing or the actor itself, for the one whom it is attacking.
    const Actor* chosen = !isHarmful ? &by : target && target != &by ? target : stage.Find(by.fighting.target);
    std::vector<std::pair<float, uint64_t>> found;  // by how far they are away
    for (const auto& [id, actor] : stage.All()) {
        const float away = Away(*actor, middle);
        if (away * 100 <= float(range->Radius) &&
            (isHarmful ? MayHarm(stage, by, *actor, chosen) : MayHelp(by, *actor)))
            found.emplace_back(actor.get() == chosen ? -1 : away, id);
    }
    // The chosen one was entered with -1, ahead of any real distance. With room for 2, a chosen
    // one at 4 metres and others at 1 and 2, it and the one at 1 are hit. A count of 0 still
    // allows one.
    std::ranges::sort(found);
    if (const size_t most = std::max(1u, ability.ApplyTargetCount); found.size() > most) found.resize(most);
    std::vector<uint64_t> targets;
    for (const auto& [away, id] : found) targets.push_back(id);
    return targets;
}

constexpr double kFlight = 50;  // metres a second, as clients show it

// Only shows the search to clients; the harm comes from the skill's other abilities.
void ShowArea(Stage& stage, const Actor& by, const Skill_AbilityTable& ability) {
    NotiAddSkillAbility notice = NoticeOf(by.Id(), by, ability);
    notice.SearchPosition.Ensure() = ToMessage(by.position);
    notice.SearchDirection.Ensure() =
        ToMessage(platform::Quaternion::Euler({0, by.yaw, 0}) * platform::Vector3::Forward());
    stage.Tell(by, notice);
}

// All that a skill does, at its moment. An arrow needs its time.
void Strike(Stage& stage, Actor& by, const Skill_InfoTable& skill, uint64_t targetId) {
    const Actor* target = stage.Find(targetId);
    // The arrow is looked for in a pass of its own, as its flight delays all the other abilities,
    // wherever it stands in the list. Over 25 metres it flies for half a second.
    double flight = 0;
    for (uint32_t tid : skill.CallAbility)
        if (const auto* ability = GetSkillAbilityByTid(tid);
            ability && ability->AbilityType == eSkillAbilityType::Projectile && target) {
            stage.Tell(*target, NoticeOf(by.Id(), *target, *ability));
            flight = double(Away(by, *target)) / kFlight;
        }
    // Shared by the delayed steps below, which may outlive this call: a dodge found by one must be
    // known to the next.
    const auto dodged = std::make_shared<std::set<uint64_t>>();  // what else it does to them fails, too
    for (uint32_t tid : skill.CallAbility) {
        const auto* ability = GetSkillAbilityByTid(tid);
        if (!ability || ability->AbilityType == eSkillAbilityType::Projectile ||
            ability->AbilityType == eSkillAbilityType::Indicator)
            continue;
        if (ability->AbilityType == eSkillAbilityType::RangeTargetSearch) {
            ShowArea(stage, by, *ability);
            continue;
        }
        // Targets are chosen when the skill strikes, not when the arrow lands: who walks away
        // meanwhile is still hit, and who steps in isn't. One that died or left is passed over on
        // landing.
        for (uint64_t id : TargetsOf(stage, by, target, *ability))
            stage.After(flight, [id, ability, dodged, from = by.Id()](Stage& stage) {
                Actor* hit = stage.Find(id);
                if (!hit || hit->IsDead() || (IsHarmful(*ability) && dodged->contains(id))) return;
                if (!Apply(stage, from, *hit, *ability)) dodged->insert(id);
            });
    }
}

// Everybody in peace, and players in fights too, by what their stats promise.
void Recover(Stage& stage, Actor& actor, double now) {
    using enum projectvosk_enum::eActorTotalStat;
    auto& fighting = actor.fighting;
    if (now < fighting.recoversAt) return;
    // The exchange sets the next time and returns the old one, which is 0 on the first call. So a
    // newcomer waits a full interval before it recovers.
    if (!std::exchange(fighting.recoversAt, now + kRecovery)) return;  // it has just come
    const auto& health = HealthOf(actor);
    if (health.CurHp >= health.MaxHp && health.CurMp >= health.MaxMp) return;
    int32_t hp = 0, mp = 0;
    // Peace needs both: no target, and 6 seconds since it last struck or was struck at. With 1000
    // health and 200 mana at most, each turn gives 41 and 11.
    if (!fighting.target && now >= fighting.foughtAt + kPeace) {
        hp = int32_t(health.MaxHp / 25 + 1);
        mp = int32_t(health.MaxMp / 20 + 1);
    }
    // The character's own regeneration is added in a fight as well.
    if (const Character* character = actor.ItsCharacter()) {
        const auto stats = StatsOf(*character);
        const auto value = [&](auto stat) { return stats.contains(stat) ? stats.at(stat) : 0; };
        hp += value(TotalHealthRegenFixedPoint);
        mp += value(TotalManaRegenFixedPoint);
    }
    // A negative sum is raised to 0, so recovery can't take anything away; ChangeHealth keeps it
    // below the maximum.
    if (hp > 0 || mp > 0) ChangeHealth(stage, actor, std::max(0, hp), std::max(0, mp));
}

// Whether this player was struck first by the other, and both haven't kept the peace since.
bool IsAmbushed(const Actor& player, const Actor& by, double now) {
    // Seconds since the last blow between the two; each new one in the quarrel starts them again.
    constexpr double kGrudge = 60;
    const auto last = player.fighting.ambushers.find(by.Id());
    return last != player.fighting.ambushers.end() && now < last->second + kGrudge;
}
void RememberWhoBegan(Actor& from, Actor& target, double now) {
    if (!from.Is(eActorType::Player) || !target.Is(eActorType::Player)) return;
    // Who strikes back isn't the one who began. If A strikes B, B remembers A; if B answers 10
    // seconds later, that same memory is renewed. If B waits for more than 60 seconds, A becomes
    // the ambushed one.
    Actor &ambushed = IsAmbushed(from, target, now) ? from : target, &other = &ambushed == &from ? target : from;
    ambushed.fighting.ambushers[other.Id()] = now;
}

// A monster that sees somebody, or has been lured too far.
void Watch(Stage& stage, Actor& monster, double now) {
    auto& fighting = monster.fighting;
    const float fromHome = std::hypot(monster.position.x - fighting.home.x, monster.position.z - fighting.home.z);
    // A chase of 0 means no limit. The way home is measured from the monster's home, not from
    // where the fight began.
    if (fighting.chase > 0 && fromHome > fighting.chase && !fighting.isGoingHome && MayWalk(monster)) {
        Attack(stage, monster, 0);
        fighting.isGoingHome = stage.WalkTo(monster, fighting.home, RunSpeedOf(monster));
    }
    if (fighting.isGoingHome) {
        if (monster.IsMoving() || !MayWalk(monster)) return;
        // It stands, but perhaps not at home: something may have stopped it. As long as WalkTo
        // finds a walk it goes on; only after that does the return end, with health restored in
        // full.
        if (stage.WalkTo(monster, fighting.home, RunSpeedOf(monster))) return;  // it was held on its way
        fighting.isGoingHome = false;
        ChangeHealth(stage, monster, int32_t(HealthOf(monster).MaxHp));
    }
    if (fighting.target || fighting.sight <= 0 || now < fighting.looksAt) return;
    // Looking goes through the whole stage, so it happens only now and then. Fight uses the same
    // field for its next search for a path, and Attack sets it to 0 when the target changes.
    fighting.looksAt = now + 0.7;
    for (const auto& [id, other] : stage.All())
        if (other->Is(eActorType::Player) && Away(monster, *other) < fighting.sight &&
            MayAttack(stage, monster, *other))
            return Attack(stage, monster, id);
}

void Cast(Stage& stage, Actor& actor, double now) {
    auto& cast = *actor.fighting.cast;
    const auto* skill = GetSkillInfoByTid(cast.skill);
    // The strike falls once, in the first step after the cast time. If that step comes late, the
    // cast may strike and end in the same call.
    if (!cast.hasStruck && now >= cast.strikes) {
        cast.hasStruck = true;
        actor.state = eActorState::eSkillAction;
        NotiChangeState notice = stage.StateOf(actor);
        notice.SkillTid = cast.skill;
        notice.AniFxTid = MovementOf(actor, *skill);
        notice.SkillAbilityTid = skill->CallAbility.Get(0);
        notice.ActionTimeMs = int32_t(kActionSeconds * 1000);
        stage.Tell(actor, notice);
        Strike(stage, actor, *skill, cast.target);
    }
    if (now < cast.ends) return;
    actor.fighting.cast.reset();
    if (!actor.IsDead()) stage.ChangeState(actor, eActorState::eIdle);
}

// One of a monster's skills that is ready, now and then.
const Skill_InfoTable* ChooseSkill(Actor& monster, const Actor& target, double now) {
    const auto* row = monster.Is(eActorType::Monster) ? gamedata::Find<MonsterTable>(monster.info.TableID) : nullptr;
    // Two times out of three it stays with its plain attack.
    if (!row || Random::Range(0, 3)) return nullptr;
    const auto& health = HealthOf(monster);
    for (const uint32_t tid : row->MonsterRetentionSkill) {
        const Skill_InfoTable* skill = GetSkillInfoByTid(tid);
        if (!skill || now < monster.fighting.coolTimes[skill->CoolTimeGroup]) continue;
        const bool isForItself = !skill->TargetRange;
        // A skill without a range is kept until half the health is gone: at 400 of 1000 it is
        // used, at 600 not. Others need the target within their range.
        if (isForItself ? health.CurHp * 2 > health.MaxHp : Away(monster, target) * 100 > float(skill->TargetRange))
            continue;
        // The cool time starts with the choice, so whoever asks must also use the skill. The first
        // ready one in the row's order is taken.
        monster.fighting.coolTimes[skill->CoolTimeGroup] = now + skill->CoolTime / 1000.;
        return skill;
    }
    return nullptr;
}

void Fight(Stage& stage, Actor& actor, double now) {
    auto& fighting = actor.fighting;
    const Actor* target = stage.Find(fighting.target);
    // The target may have left, died or come where it can't be attacked since the last step.
    if (!target || !MayAttack(stage, actor, *target)) return Attack(stage, actor, 0);
    const Strength strength = StrengthOf(actor);
    const float range = RangeOf(strength.attack), distance = Away(actor, *target);
    if (distance > range) {
        // While it walks, a new path is sought every half second at most; one that stands seeks at
        // once.
        if ((now < fighting.looksAt && actor.IsMoving()) || !MayWalk(actor)) return;
        fighting.looksAt = now + kRepath;
        // Without a path it gives up only if the target is clearly out of reach: for a range of
        // 1.5 metres, beyond 2.25. Nearer than that it keeps its target and tries again.
        if (!stage.WalkTo(actor, target->position, RunSpeedOf(actor), eActorState::eMoveAttack) &&
            distance > range * 1.5f)
            Attack(stage, actor, 0);  // there is no way
        return;
    }
    if (actor.IsMoving()) stage.Halt(actor);
    if (actor.state != eActorState::eAttack) stage.ChangeState(actor, eActorState::eAttack);
    if (now < fighting.swingsAt) return;
    // The pause until the next swing is set before the choice below, so a skill takes the place of
    // a plain blow instead of adding to it.
    fighting.swingsAt = now + double(strength.swing);
    fighting.foughtAt = now;
    if (const Skill_InfoTable* skill = ChooseSkill(actor, *target, now))
        return BeginSkill(stage, actor, *skill, target->Id());
    if (strength.attack) Strike(stage, actor, *strength.attack, target->Id());
}

}  // namespace

// A player's health belongs to the character and lasts when its body leaves the stage; that of
// others lives in their own info. Changes must go through this reference to reach the right one.
razevazurov_urediv::HpInfo& HealthOf(Actor& actor) {
    Character* character = actor.ItsCharacter();
    return character ? character->health : actor.info.HpInfo.Ensure();
}

// The order of the tests matters: the dead, people and those out of the fight are ruled out first,
// then sides decide alone, and only without sides do the area and the levels count.
bool MayAttack(const Stage& stage, const Actor& by, const Actor& target) {
    constexpr uint32_t kSafe = 1, kPlayersFight = 1;
    if (&by == &target || target.IsDead() || target.Is(eActorType::Npc)) return false;
    if (by.side < 0 || target.side < 0) return false;
    // In a contest neither area nor level protects anybody. Side 1 may attack side 2, and also one
    // with side 0.
    if (by.side || target.side) return by.side != target.side;
    const auto* area = GameCoreGroupLowData::GetStageAreaInfo(stage.AreaAt(target.position));
    if (target.Is(eActorType::Monster)) return !by.Is(eActorType::Monster);
    // Monsters as targets were dealt with above, so such an area protects players only. It is the
    // target's place that counts, not the attacker's.
    if (area && area->AreaType == kSafe) return false;
    if (by.Is(eActorType::Monster)) return true;
    const uint32_t least = GameCoreGroupLowData::ConfigNumber(config::PvpLevel);
    // Both players must have the level, and an unknown area allows no fight between them.
    return area && (area->AreaFunctionFlagSetting & kPlayersFight) && by.info.CharacterLevel >= least &&
           target.info.CharacterLevel >= least;
}

void Attack(Stage& stage, Actor& actor, uint64_t target) {
    auto& fighting = actor.fighting;
    // Asking again for the same target changes nothing; otherwise a repeated request would restart
    // the search for a path.
    if (fighting.target == target) return;
    fighting.target = target;
    fighting.looksAt = 0;
    if (target) return;
    // Only giving up a target stops the actor and takes it out of its fighting state; a change
    // from one target to another doesn't.
    stage.Halt(actor);
    if (actor.state == eActorState::eAttack || actor.state == eActorState::eMoveAttack)
        stage.ChangeState(actor, eActorState::eIdle);
}

// Checks and costs are up to the caller. Here the cast is only set up; Cast strikes in a later
// step and looks the target up again.
void BeginSkill(Stage& stage, Actor& actor, const Skill_InfoTable& skill, uint64_t target) {
    const double now = Clock::RealSeconds(), cast = double(skill.CastTime) / 1000;
    stage.Halt(actor);
    actor.fighting.cast = {skill.TID, target, now + cast, now + cast + kActionSeconds};
    actor.fighting.foughtAt = now;
    actor.state = eActorState::eSkill;
    NotiChangeState notice = stage.StateOf(actor);
    if (const Actor* at = stage.Find(target); at && at != &actor) {
        notice.TargetOID = target;
        notice.Direction.Ensure() = ToMessage((at->position - actor.position).Normalized());
    }
    notice.SkillTid = skill.TID;
    notice.AniFxTid = MovementOf(actor, skill);
    notice.SkillAbilityTid = skill.CallAbility.Get(0);
    constexpr uint32_t kWindUp = 200;  // milliseconds; then its casting shows
    // The cast time is split in two: 1500 become 200 and 1300, and 150 become 150 and 0.
    notice.PreCastTimeMs = int32_t(std::min(skill.CastTime, kWindUp));
    notice.CastTimeMs = int32_t(skill.CastTime) - notice.PreCastTimeMs;
    notice.RemainCastTimeMs = int32_t(skill.CastTime);
    // An instant skill has no casting to show; clients hear of it when it strikes.
    if (skill.CastTime) stage.Tell(actor, notice);
    // Indicators belong to the start of the cast, so they are applied here and Strike leaves them
    // out.
    for (uint32_t tid : skill.CallAbility)
        if (const auto* ability = GetSkillAbilityByTid(tid);
            ability && ability->AbilityType == eSkillAbilityType::Indicator)
            Apply(stage, actor.Id(), actor, *ability);
}

void EndSkill(Stage& stage, Actor& actor) {
    // Without a cast the state must stay as it is, or a mere request to stop would break off a
    // walk or an attack.
    if (!actor.fighting.cast) return;
    actor.fighting.cast.reset();
    stage.ChangeState(actor, eActorState::eIdle);
}

// Strikes at once, without a cast, cost or cool time. If even one ability is harmful and the
// target is missing or may not be attacked, the whole skill is held back, its helpful part as
// well.
bool Release(Stage& stage, Actor& actor, const Skill_InfoTable& skill, uint64_t target) {
    const Actor* at = stage.Find(target);
    const bool mayAttack = at && MayAttack(stage, actor, *at);
    for (const uint32_t tid : skill.CallAbility)
        if (const auto* ability = GetSkillAbilityByTid(tid); ability && IsHarmful(*ability) && !mayAttack) return false;
    Strike(stage, actor, skill, target);
    return true;
}

// What the attack's element adds against a monster that is weak to it.
static int32_t WeaknessOf(const Actor& target, const Strength& attacker) {
    const auto* row = target.Is(eActorType::Monster) ? gamedata::Find<MonsterTable>(target.info.TableID) : nullptr;
    int32_t most = 0;
    // Elements are counted from 0 here and from 1 in the table. Only the strongest match counts,
    // not the sum: weak to 1 and 3, with 5, 9 and 7 in the attack, the monster suffers 7 more.
    for (size_t at = 0; row && at < attacker.elements.size(); ++at)
        if (row->WeakAttributeType.Contains(uint32_t(at + 1))) most = std::max(most, attacker.elements[at]);
    return most;
}

// An S-shaped curve that never quite reaches 0 or 1. Equal accuracy and evasion hit in about 88 of
// 100 cases, 60 below in 50, and 120 below in about 12.
float ChanceToHit(const Strength& by, const Strength& target) {
    constexpr float kEven = -60, kSpread = 30;  // so far below the other's evasion one blow in two hits
    return 1 / (1 + std::exp((kEven - float(by.accuracy - target.evasion)) / kSpread));
}

// By hand, from afar or with magic: abilities 1 to 3 of weapons, and 21 to 23 of skills.
static size_t KindOf(const Skill_AbilityTable& damage) { return (size_t(damage.AbilityType) - 1) % 20 % 3; }

// With a weapon that it asks for, a skill counts no less than that one's own attack.
static Strength::Attack AttackFor(const Actor* by, const Strength& own, const Skill_AbilityTable& damage) {
    // Types that stand 20 apart share an index: 2 and 22 both give 1.
    const Strength::Attack named = own.attacks[KindOf(damage)];
    const auto* weapon = by ? GameCoreGroupLowData::GetItemInfoByTid(by->info.WeaponItemTid) : nullptr;
    const auto* skill = GetSkillInfoByTid(damage.SkillTID);
    // The first ability of the plain attack tells which kind the weapon itself uses.
    const auto* blow = own.attack ? GetSkillAbilityByTid(own.attack->CallAbility.Get(0)) : nullptr;
    if (!weapon || !skill || !blow || !skill->NeedEquipItemKind.Contains(weapon->ItemKind)) return named;
    const Strength::Attack plain = own.attacks[KindOf(*blow)];
    // Each bound is raised for itself: 10 to 30 and 15 to 25 give 15 to 30.
    return {std::max(named.least, plain.least), std::max(named.most, plain.most)};
}

// False means dodged, and nothing else; Strike relies on that to drop the skill's other harm. The
// one it comes from may have left the stage, while its id stays good for the notices.
bool Apply(Stage& stage, uint64_t by, Actor& target, const Skill_AbilityTable& ability) {
    Actor* from = stage.Find(by);
    NotiAddSkillAbility notice = NoticeOf(by, target, ability);
    const int32_t value = int32_t(ability.AbilityValue.Get(0));
    const double now = Clock::RealSeconds();
    if (ability.AbilityType <= eSkillAbilityType::FixedDamage) {
        // If the attacker is gone, the blow counts with an empty Strength.
        const Strength own = from ? StrengthOf(*from) : Strength(), other = StrengthOf(target);
        // These come before the roll, so even a missed blow breaks the peace and rouses a monster.
        // Players aren't made to strike back, and one on its way home isn't turned round.
        target.fighting.foughtAt = now;
        if (from) RememberWhoBegan(*from, target, now);
        if (!target.fighting.target && !target.fighting.isGoingHome && !target.player && from)
            Attack(stage, target, by);
        if (Random::Value() >= ChanceToHit(own, other)) {
            NotiAddFailSkillAbility missed;
            missed.SkillAbilityTid = ability.TID;
            missed.TargetOID = target.Id();
            missed.ProviderOID = by;
            missed.JudgeType = projectvosk_enum::eJudgeType::JudgeType_Dodge;
            stage.Tell(target, missed);
            return false;
        }
        // Out of ten thousand: 500 makes one blow in twenty critical.
        notice.IsCri = Random::Range(0, 10000) < own.critical;
        const size_t kind = KindOf(ability);
        const auto [least, most] = AttackFor(from, own, ability);
        // The value is a percentage of the roll, a critical blow doubles that, and half the
        // defence comes off at the end. A roll of 120 at 150 percent is 180, critical 360; with 10
        // for weakness and a defence of 80 it is 360 + 10 - 40 = 330.
        int32_t damage = Random::Range(least, most + 1) * value / 100 * (notice.IsCri ? 2 : 1) +
                         WeaknessOf(target, own) - (kind == kMagic ? other.magicDefense : other.defense) / 2;
        // A hit takes at least 1, however strong the defence, and no more than is left, so the
        // unsigned subtraction below can't wrap round.
        damage = std::clamp(damage, 1, int32_t(HealthOf(target).CurHp));
        auto& health = HealthOf(target);
        health.CurHp = health.CurHp - uint32_t(damage);
        notice.Damage = damage;
        notice.HpChange = -damage;
        notice.TargetCurHp = uint32_t(health.CurHp);
        stage.Tell(target, notice);
        TellHealth(stage, target);
        // The blow and the new health are told before the death, so clients learn of them in that
        // order.
        if (!health.CurHp) Die(stage, target, by);
        return true;
    }
    if (const bool isMana = RestoresMana(ability.AbilityType); isMana || Heals(ability.AbilityType)) {
        const auto restore = [=](auto& current, uint32_t most, auto& change, auto& now) {
            // What is over the maximum is lost, and the notice tells the real gain: 200 given to
            // 950 of 1000 is reported as 50.
            const uint32_t after = std::min(most, uint32_t(current) + uint32_t(value));
            change = int32_t(after - uint32_t(current));
            now = after;
            current = after;
        };
        auto& health = HealthOf(target);
        if (isMana)
            restore(health.CurMp, health.MaxMp, notice.MpChange, notice.TargetCurMp);
        else
            restore(health.CurHp, health.MaxHp, notice.HpChange, notice.TargetCurHp);
        stage.Tell(target, notice);
        TellHealth(stage, target);
        return true;
    }
    const uint32_t duration = ability.DurationTime.Get(0);
    notice.DurationMilliSec = int32_t(duration);
    notice.IsNewBuff = true;
    // Only an ability with a duration stays as an effect; one without is just told to clients.
    // Milliseconds become the second at which it ends.
    if (duration) Begin(stage, target, {notice.AbilityOID, by, ability.TID, now + duration / 1000.});
    stage.Tell(target, notice);
    return true;
}

void ChangeHealth(Stage& stage, Actor& actor, int32_t hp, int32_t mp, uint64_t by) {
    auto& health = HealthOf(actor);
    // Counted in 64 bits, because an unsigned value less a larger loss would wrap round: 30 less
    // 50 must become 0.
    const auto changed = [](uint32_t now, int32_t by, uint32_t most) {
        return uint32_t(std::clamp<int64_t>(int64_t(now) + by, 0, most));
    };
    health.CurHp = changed(health.CurHp, hp, health.MaxHp);
    health.CurMp = changed(health.CurMp, mp, health.MaxMp);
    TellHealth(stage, actor);
    // The dead stay dead: further changes don't run the death a second time.
    if (!health.CurHp && !actor.IsDead()) Die(stage, actor, by);
}

// The order counts: the actor lets go of its own fight and is marked dead first, then the others
// let go of it, and only then do the handlers run.
void Die(Stage& stage, Actor& actor, uint64_t killer) {
    stage.Halt(actor);
    actor.fighting.target = 0;
    actor.fighting.cast.reset();
    EndEffects(stage, actor, [](const Effect&) { return true; });
    stage.ChangeState(actor, eActorState::eDeath);
    for (const auto& [id, other] : stage.All())
        if (other->fighting.target == actor.Id()) Attack(stage, *other, 0);
    // Runs for each death, also in a contest and without a known killer, ahead of the returns
    // below.
    Death::RunAll(stage, actor, killer);
    Actor* by = stage.Find(killer);
    // Asked before the memory is erased below. It is self-defence if the dead one had struck the
    // killer first.
    const bool wasSelfDefence = by && IsAmbushed(*by, actor, Clock::RealSeconds());
    if (by) {  // a death settles it: who returns and strikes begins anew
        by->fighting.ambushers.erase(actor.Id());
        actor.fighting.ambushers.erase(by->Id());
    }
    const auto* alignment = GameCoreGroupLowData::GetTendencyByCurTendencyPoint(actor.info.Tendency);
    if (actor.Is(eActorType::Player) && actor.side) return;  // a contest has no other price
    // The price for killing a player depends on the dead one's own tendency, not on the killer's.
    if (by && by->player && actor.Is(eActorType::Player) && alignment && !wasSelfDefence)
        GiveTendency(*by->player, alignment->GetTendencyPoint);
    if (by && by->Is(eActorType::Player) && actor.Is(eActorType::Player)) Defeat::RunAll(*by, actor);
    if (actor.player) return Punish(*actor.player, by);  // lies there until it asks to rise
    stage.After(kBodySeconds, [id = actor.Id()](Stage& stage) {
        // Looked up again, since the body may have gone or risen within those seconds.
        if (const Actor* body = stage.Find(id); body && body->IsDead()) stage.Remove(id);
    });
    // The follower waits until the body is gone: with 10 in followsAfter it comes 15 seconds after
    // the death. Inside an instance nobody follows.
    if (actor.follower && !stage.isInstance) stage.After(kBodySeconds + double(actor.followsAfter), actor.follower);
    const auto* monster = actor.Is(eActorType::Monster) ? gamedata::Find<MonsterTable>(actor.info.TableID) : nullptr;
    if (by && by->player && monster) Kill::RunAll(*by->player, *monster);
}

void StepCombat(Stage& stage, Actor& actor, double now) {
    auto& fighting = actor.fighting;
    if (actor.IsDead() || actor.Is(eActorType::Npc)) return;
    // One that has just appeared neither acts nor recovers until looksAt, which serves here as the
    // end of its arrival.
    if (actor.state == eActorState::eSpawn) {
        if (now >= fighting.looksAt) stage.ChangeState(actor, eActorState::eIdle);
        return;
    }
    if (!EffectsOf(actor).empty()) EndEffects(stage, actor, [=](const Effect& effect) { return effect.ends <= now; });
    Recover(stage, actor, now);
    // A cast comes before everything below, the check for a stun included: while it lasts the
    // actor neither looks around nor swings.
    if (fighting.cast) return Cast(stage, actor, now);
    if (now < fighting.stunnedUntil) return;
    if (actor.Is(eActorType::Monster)) Watch(stage, actor, now);
    // Asked after Watch, so a monster that has just seen somebody sets out in the same step.
    if (fighting.target) Fight(stage, actor, now);
}

}  // namespace practice
