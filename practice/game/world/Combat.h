#pragma once
#include <array>

#include "practice/game/Stats.h"
#include "practice/game/world/Stage.h"

struct MonsterTable;
struct Skill_AbilityTable;
struct Skill_InfoTable;

// Fights on the server's stage: everybody strikes, casts, suffers and dies by the same functions.
namespace practice {

razevazurov_urediv::HpInfo& HealthOf(Actor& actor);  // a player's is its character's
// Players and neighbours against monsters, and the other way round; players among themselves where the area lets them.
// Nobody in a safe one.
bool MayAttack(const Stage& stage, const Actor& by, const Actor& target);

// Runs to the target and strikes it again and again. 0 lets go.
void Attack(Stage& stage, Actor& actor, uint64_t target);
void BeginSkill(Stage& stage, Actor& actor, const Skill_InfoTable& skill, uint64_t target);
void EndSkill(Stage& stage, Actor& actor);
// All that a skill does, at once, as things do that hold it. False when it needs somebody whom one may attack.
bool Release(Stage& stage, Actor& actor, const Skill_InfoTable& skill, uint64_t target);

// What comes of an ability for one whom it reaches. `by` may be gone meanwhile. False when it was dodged.
bool Apply(Stage& stage, uint64_t by, Actor& target, const Skill_AbilityTable& ability);
// Above 0 it heals, below it hurts; everybody who sees it is told. `by` has what a death brings.
void ChangeHealth(Stage& stage, Actor& actor, int32_t hp, int32_t mp = 0, uint64_t by = 0);
void Die(Stage& stage, Actor& actor, uint64_t killer);
void Punish(Player& player, const Actor* killer);  // what a death costs; some of it can be had back

// ---- what works for a time (Effects.cpp)
std::vector<Effect>& EffectsOf(Actor& actor);  // a player's are its character's
bool Suffers(const Actor& actor, projectvosk_enum::eSkillAbilityType abilityType);
bool MayWalk(const Actor& actor);  // neither stunned nor held in place
AddedStats AddedByEffects(const Actor& actor);
void Begin(Stage& stage, Actor& actor, const Effect& effect);
void EndEffects(Stage& stage, Actor& actor, const std::function<bool(const Effect&)>& which);
void StatsChanged(Stage& stage, Actor& actor);
void TellSpeeds(Stage& stage, Actor& actor);
float RunSpeedOf(const Actor& actor);    // metres a second
float SwingSpeedOf(const Actor& actor);  // 1 is the usual

void StepCombat(Stage& stage, Actor& actor, double now);

// Whoever dies on a stage, whatever the cause; `killer` is an actor's id, or 0.
struct Death : Hook<Death, Stage&, const Actor& /* dead */, uint64_t /* killer */> {
    using Hook::Hook;
};

// What a player has from a monster that it killed. Each feature registers what it gives or counts.
struct Kill : Hook<Kill, Player&, const MonsterTable&> {
    using Hook::Hook;
};

// What a player finds may go to somebody else, such as the next of his party. Whoever takes it says so.
struct Loot : Hook<Loot, Player&, uint32_t /* item */, uint64_t /* count */, bool& /* isTaken */> {
    using Hook::Hook;
};

// Whom somebody's songs reach besides himself. Each feature that brings people together says so.
struct Fellow : Hook<Fellow, const Actor&, const Actor& /* other */, bool& /* isOne */> {
    using Hook::Hook;
};

// What comes of it when one player or neighbour beats another in the field: the winner, then the loser.
struct Defeat : Hook<Defeat, const Actor&, const Actor&> {
    using Hook::Hook;
};

// How an actor fights, from its tables, its gear and its level.
struct Strength {
    struct Attack {
        int32_t least = 1, most = 1;
    };
    std::array<Attack, 3> attacks;  // by hand, from afar and with magic: each blow and skill says which one it is
    int32_t accuracy = 0, evasion = 0;
    int32_t defense = 0, magicDefense = 0;
    // Of its attack, from fire to lightning: whoever is weak to one suffers it twice.
    std::array<int32_t, 7> elements{};
    int32_t critical = 500;           // in ten thousand
    float swing = 1.5f;               // seconds
    const Skill_InfoTable* attack{};  // the normal one
};
Strength StrengthOf(const Actor& actor);
// Each point of accuracy and of evasion counts, and none settles it.
float ChanceToHit(const Strength& by, const Strength& target);
// The row of Skill_AniFX by which it moves as it uses the skill; 0 when there is none.
uint32_t MovementOf(const Actor& actor, const Skill_InfoTable& skill);

}  // namespace practice
