// What works on somebody for a time: it changes stats and speed, holds or stuns, and ends.
#include <algorithm>

#include "gamedata/lookups/Character.h"
#include "gamedata/lookups/Skill.h"
#include "gamedata/rows/CharacterTable.h"
#include "gamedata/rows/MonsterTable.h"
#include "gamedata/rows/Skill_AbilityOptionTable.h"
#include "gamedata/rows/Skill_AbilityTable.h"
#include "gamedata/rows/Skill_InfoTable.h"
#include "gamedata/table/Table.h"
#include "platform/time/Clock.h"
#include "practice/game/world/Combat.h"

using GameCoreGroupLowData::GetSkillAbilityByTid;
using platform::Clock;
using projectvosk_enum::eSkillAbilityType;
using namespace projectvosk_messages;
using enum projectvosk_enum::eActorStat;
using enum projectvosk_enum::eActorTotalStat;

namespace practice {

namespace {

constexpr int32_t kWhole = 10'000;  // speeds are told in ten thousandths

// Adds what one ability gives to the sums. Slowness is told in percent and becomes ten
// thousandths: 40 takes away 4000. Several add up instead of multiplying, so 40 and 20 together
// take 6000. Holds and stuns change nothing here.
void Add(const Skill_AbilityTable& ability, AddedStats& stats) {
    if (ability.AbilityType == eSkillAbilityType::Slow)
        stats[ActorStat_MoveSpeed] -= int32_t(ability.AbilityValue.Get(0)) * kWhole / 100;
    // The values of other types are no ids of options and must not be looked up as such.
    if (ability.AbilityType != eSkillAbilityType::StatIncDec) return;
    for (const uint32_t tid : ability.AbilityValue)
        if (const auto* option = GameCoreGroupLowData::GetSkillAbilityOptionByTid(tid))
            stats[projectvosk_enum::eActorStat(option->StatType)] += option->FixValue.Get(0);
}

// Learned skills that always work, and all that works now.
StatSource skillsAndEffects{[](const Character& character, AddedStats& stats) {
    constexpr uint32_t kPassive = 16384;
    const CharacterTable* row = GameCoreGroupLowData::GetCharacterByTid(character.Info().CharacterTid);
    for (const auto& known : character.state.listSkillInfo) {
        // The row depends on the skill's level and the character's class, so a higher level
        // replaces the lower one's values. What isn't in the table gives nothing.
        const auto* skill = GameCoreGroupLowData::GetSkillInfoBySkillIdNSkillLevelNClassType(
            known->SkillTid, known->SkillLevel, row ? row->ClassType : 0);
        if (!skill) continue;
        for (const uint32_t tid : skill->CallAbility)
            if (const auto* ability = GetSkillAbilityByTid(tid); ability && ability->AbilityKind == kPassive)
                Add(*ability, stats);
    }
    // An effect counts for as long as it is in the list, even past its end, and its ability must
    // exist in the table.
    for (const Effect& effect : character.effects) Add(*GetSkillAbilityByTid(effect.ability), stats);
}};

// Has to name the same types that Add handles: one missing here would begin and end without
// anybody's stats being told.
bool ChangesStats(const Effect& effect) {
    const auto type = GetSkillAbilityByTid(effect.ability)->AbilityType;
    return type == eSkillAbilityType::StatIncDec || type == eSkillAbilityType::Slow;
}

}  // namespace

// For a character it must be this list, because that is where its stats are added up from.
std::vector<Effect>& EffectsOf(Actor& actor) {
    Character* character = actor.ItsCharacter();
    return character ? character->effects : actor.fighting.effects;
}

// Effects alone, without learned skills. The cast only lets it share EffectsOf; nothing is
// changed.
AddedStats AddedByEffects(const Actor& actor) {
    AddedStats stats;
    for (const Effect& effect : EffectsOf(const_cast<Actor&>(actor))) Add(*GetSkillAbilityByTid(effect.ability), stats);
    return stats;
}

// Looks at the time itself, so it stops being true at the very end of an effect, even while that
// is still in the list.
bool Suffers(const Actor& actor, eSkillAbilityType abilityType) {
    return std::ranges::any_of(EffectsOf(const_cast<Actor&>(actor)), [=](const Effect& effect) {
        return GetSkillAbilityByTid(effect.ability)->AbilityType == abilityType && effect.ends > Clock::RealSeconds();
    });
}

bool MayWalk(const Actor& actor) {
    return actor.fighting.stunnedUntil <= Clock::RealSeconds() && !Suffers(actor, eSkillAbilityType::Hold);
}

// Answers whether stats change with it.
static bool Remove(Stage& stage, Actor& actor, const std::function<bool(const Effect&)>& which) {
    bool changed = false;
    // Everybody who sees the actor is told of each one before it is erased. Stats are left to the
    // caller, who can then count them once for all that went.
    std::erase_if(EffectsOf(actor), [&](const Effect& effect) {
        if (!which(effect)) return false;
        NotiRemoveSkillAbility notice;
        notice.AbilityOID = effect.id;
        notice.TargetOID = actor.Id();
        stage.Tell(actor, notice);
        changed |= ChangesStats(effect);
        return true;
    });
    return changed;
}

// The same one begins anew, also at another level of its skill.
void Begin(Stage& stage, Actor& actor, const Effect& effect) {
    const auto* row = GetSkillAbilityByTid(effect.ability);
    // Effects of the same group replace each other, and group 0 is none. This comes before the new
    // one is added, or it would remove that as well. The effect passed in must not lie in the
    // actor's own list, whose elements move here.
    const bool changed = Remove(stage, actor, [&](const Effect& other) {
        return other.ability == effect.ability ||
               (row->BuffGroup && GetSkillAbilityByTid(other.ability)->BuffGroup == row->BuffGroup);
    });
    EffectsOf(actor).push_back(effect);
    // Also when only the replaced one changed stats, since its share has to go.
    if (changed || ChangesStats(effect)) StatsChanged(stage, actor);
    if (row->AbilityType == eSkillAbilityType::Hold) stage.Stop(actor);
    if (row->AbilityType != eSkillAbilityType::Sturn) return;
    // A shorter stun doesn't cut a longer one: until 12 stays 12 when the new one ends at 10.
    actor.fighting.stunnedUntil = std::max(actor.fighting.stunnedUntil, effect.ends);
    // The skill being cast is lost, not put off.
    actor.fighting.cast.reset();
    stage.Stop(actor);
    if (actor.state != eActorState::eIdle) stage.ChangeState(actor, eActorState::eIdle);
}

void EndEffects(Stage& stage, Actor& actor, const std::function<bool(const Effect&)>& which) {
    if (Remove(stage, actor, which)) StatsChanged(stage, actor);
}

// The health itself rises with its maximum, and falls back with it; nobody dies of that.
static void TellStatsOf(Stage& stage, Actor& actor) {
    // A reference, so that it shows the new values after TellStats; the old ones are copied first.
    // They are signed and wide, because the difference may be negative.
    const auto& health = HealthOf(actor);
    const int64_t before = health.CurHp, most = health.MaxHp;
    TellStats(*actor.player);
    const int64_t more = int64_t(health.MaxHp) - most;
    // With 80 of 100 and a new maximum of 120, health becomes 100. With 80 and a maximum that
    // falls by 90 it becomes 1. The dead stay at 0. Taking off the current health allows for what
    // TellStats may already have changed.
    if (before && more) ChangeHealth(stage, actor, int32_t(std::max<int64_t>(1, before + more) - health.CurHp));
}

void StatsChanged(Stage& stage, Actor& actor) {
    if (actor.player)
        TellStatsOf(stage, actor);
    else
        TellSpeeds(stage, actor);
    // A walk keeps the speed it began with, so it is begun again to the same goal. That goal is
    // copied, as WalkTo may replace the way it comes from.
    if (actor.IsMoving() && !actor.isSteered)
        stage.WalkTo(actor, platform::Vector3(actor.way.back()), RunSpeedOf(actor), actor.state);
}

// Who sees the actor moves its legs and arms as fast.
void TellSpeeds(Stage& stage, Actor& actor) {
    const std::pair<projectvosk_enum::eActorTotalStat, int32_t> speeds[] = {
        {TotalMoveSpeed, int32_t(RunSpeedOf(actor) * 100)}, {ResultAttackSpeed, int32_t(100 * SwingSpeedOf(actor))}};
    NotiChangedStat notice;
    notice.actor_oid = int64_t(actor.Id());
    // The actor's own record is written anew along with the message; without clearing it, each
    // change would append the same stats again.
    actor.info.TotalStatMap.clear();
    for (const auto& [stat, value] : speeds) {
        auto& entry = protocol::Add(notice.totalstat_map);
        entry.key = int32_t(stat);
        entry.value = value;
        auto& seen = protocol::Add(actor.info.TotalStatMap);
        seen.key = int32_t(stat);
        seen.value = value;
    }
    stage.Tell(actor, notice);
}

// However much slows it, a fifth remains: -9000 gives 0.2 and not 0.1, so nobody stops or goes
// backwards.
static float Faster(float base, int32_t tenThousandths) {
    return base * std::max(0.2f, 1 + float(tenThousandths) / kWhole);
}

float RunSpeedOf(const Actor& actor) {
    // A character's total already contains its effects; putting them through Faster too would
    // count them twice.
    if (const Character* character = actor.ItsCharacter()) return float(StatsOf(*character).at(TotalMoveSpeed)) / 100;
    const auto* monster = actor.Is(eActorType::Monster) ? gamedata::Find<MonsterTable>(actor.info.TableID) : nullptr;
    const CharacterTable* row = monster ? nullptr : GameCoreGroupLowData::GetCharacterByTid(actor.info.TableID);
    // Tables give hundredths of a metre a second. Whoever has no row or no speed in it runs 5
    // metres a second.
    const float base = monster                     ? float(monster->MoveSpeed) / 100
                       : row && row->BaseMoveSpeed ? float(row->BaseMoveSpeed) / 100
                                                   : 5;
    return Faster(base, AddedByEffects(actor)[ActorStat_MoveSpeed]);
}

// Of the usual one.
float SwingSpeedOf(const Actor& actor) {
    // As with running, the character's total has everything in it, and only others need their
    // effects added here.
    if (const Character* character = actor.ItsCharacter()) return float(StatsOf(*character).at(TotalAttackSpeed)) / 100;
    return Faster(1, AddedByEffects(actor)[ActorStat_AttackSpeed]);
}

}  // namespace practice
