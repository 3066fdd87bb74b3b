/*
 * Works out how strong an actor is in a fight and which movement goes with a skill. The numbers
 * come from one of three sources: a monster's row, a character's computed stats, or a formula on
 * the level for whoever has neither. With adds the effects working on an actor to the first and
 * the last; a character's numbers come from StatsOf and do not pass through it. Whoever is no
 * monster then gets its attack skill from the weapon it shows.
 */
#include <algorithm>

#include "gamedata/lookups/Character.h"
#include "gamedata/lookups/Item.h"
#include "gamedata/lookups/Npc.h"
#include "gamedata/lookups/Skill.h"
#include "gamedata/rows/CharacterTable.h"
#include "gamedata/rows/Equip_NormalAttackTable.h"
#include "gamedata/rows/Item_InfoTable.h"
#include "gamedata/rows/MonsterTable.h"
#include "gamedata/rows/Skill_AbilityTable.h"
#include "gamedata/rows/Skill_AniFXTable.h"
#include "gamedata/rows/Skill_InfoTable.h"
#include "gamedata/table/Table.h"
#include "practice/game/Stats.h"
#include "practice/game/world/Combat.h"

using GameCoreGroupLowData::GetSkillInfoByTid;
using enum projectvosk_enum::eActorStat;
using enum projectvosk_enum::eActorTotalStat;

namespace practice {

namespace {

// A swing is a duration, so speed divides it: 150 gives 1.5 * 100 / 150 = 1 second.
constexpr float kSwing = 1.5f;  // seconds at the usual speed, 100

// An unknown weapon, none at all, or a kind without a row of its own all end at the skill for
// fists. Otherwise the first normal attack of the weapon's kind is taken.
const Skill_InfoTable* AttackWith(uint32_t weaponTid) {
    const auto* weapon = GameCoreGroupLowData::GetItemInfoByTid(weaponTid);
    const auto* attack = weapon ? GameCoreGroupLowData::GetEquipNormalAttackByEquipItemKind(weapon->ItemKind) : nullptr;
    constexpr uint32_t kFists = 1;
    return GetSkillInfoByTid(attack ? attack->NormalAttackID.Get(0) : kFists);
}

Strength OfMonster(const MonsterTable& row) {
    const auto stat = [&](projectvosk_enum::eActorStat wanted) {
        return GameCoreGroupLowData::GetMonsterStat(row, uint32_t(wanted), 0);
    };
    // The best of the three counts for all kinds of attack, so a monster hits equally hard
    // whichever kind its skill uses.
    const int32_t attack =
        std::max({stat(ActorStat_MeleeAttack), stat(ActorStat_RangedAttack), stat(ActorStat_MagicAttack)});
    // Spreads by a fifth to both sides: 50 becomes 40 to 60. Integer division rounds down, so 1
    // becomes 0 to 1, and With lifts the lower end to 1 afterwards.
    const Strength::Attack each{attack * 8 / 10, attack * 12 / 10};
    // A monster swings 1.3 times slower than a character of the same speed: 1.95 seconds at 100.
    // Speeds below 30 count as 30, which keeps zero out of the division and the swing at 6.5
    // seconds or less, before effects.
    return {.attacks = {each, each, each},
            .accuracy = stat(ActorStat_Accuracy),
            .evasion = stat(ActorStat_Evasion),
            .defense = stat(ActorStat_PhysicalDefense),
            .magicDefense = stat(ActorStat_MagicDefense),
            .swing = kSwing * 1.3f * 100 / float(std::max(row.BaseAttackSpeed, 30u)),
            .attack = GetSkillInfoByTid(row.NormalAttack.Get(0))};
}

Strength OfCharacter(const Character& character) {
    const auto stats = StatsOf(character);
    const auto stat = [&](projectvosk_enum::eActorTotalStat wanted) { return stats.at(wanted); };
    // Accuracy, evasion and critical are taken from the melee totals for all three kinds of
    // attack; only the damage ranges differ by kind.
    Strength strength{
        .attacks = {{{stat(TotalMeleeMinAttack), stat(TotalMeleeMaxAttack)},
                     {stat(TotalRangedMinAttack), stat(TotalRangedMaxAttack)},
                     {stat(TotalMagicMinAttack), stat(TotalMagicMaxAttack)}}},
        .accuracy = stat(TotalMeleeAccuracy),
        .evasion = stat(TotalMeleeEvasion),
        .defense = stat(TotalPhysicalDefense),
        .magicDefense = stat(TotalMagicDefense),
        .elements = {stat(TotalFireAttack), stat(TotalWaterAttack), stat(TotalEarthAttack), stat(TotalWindAttack),
                     stat(TotalDarkAttack), stat(TotalHolyAttack), stat(TotalLightningAttack)},
        .critical = stat(TotalMeleeCritical)};
    // The floor of 30 prevents a division by zero or a negative time, and limits a swing to 5
    // seconds.
    strength.swing = kSwing * 100 / float(std::max(stat(TotalAttackSpeed), 30));
    return strength;
}

}  // namespace

// Those without a character's stats: what works on them is added here.
static Strength With(Strength strength, const Actor& actor) {
    AddedStats stats = AddedByEffects(actor);
    constexpr projectvosk_enum::eActorStat kAttacks[] = {ActorStat_MeleeAttack, ActorStat_RangedAttack,
                                                         ActorStat_MagicAttack};
    for (size_t kind = 0; kind < std::size(kAttacks); ++kind) {
        // The general attack bonus counts for each kind, on top of the bonus for that kind alone.
        const int32_t more = stats[ActorStat_Attack] + stats[kAttacks[kind]];
        auto& [least, most] = strength.attacks[kind];
        // Effects can also take away, but a blow stays at 1 or more: 10 to 14 with -12 becomes 1
        // to 2.
        least = std::max(1, least + more);
        most = std::max(1, most + more);
    }
    strength.accuracy += stats[ActorStat_Accuracy];
    strength.evasion += stats[ActorStat_Evasion];
    strength.defense += stats[ActorStat_PhysicalDefense];
    strength.magicDefense += stats[ActorStat_MagicDefense];
    strength.critical += stats[ActorStat_Critical];
    // Divided, since a faster actor needs less time: a factor of 1.5 turns 1.5 seconds into 1.
    strength.swing /= SwingSpeedOf(actor);
    return strength;
}

Strength StrengthOf(const Actor& actor) {
    if (actor.Is(eActorType::Monster)) {
        const auto* row = gamedata::Find<MonsterTable>(actor.info.TableID);
        // A monster without a row gets a default Strength, and its effects are not applied.
        return row ? With(OfMonster(*row), actor) : Strength();
    }
    const Character* character = actor.ItsCharacter();
    const int32_t level = int32_t(actor.info.CharacterLevel);
    // At level 10 a blow does 52 to 68 and a spell 40 to 56, before effects and defence.
    const Strength::Attack blow{12 + 4 * level, 18 + 5 * level};
    const Strength::Attack spell{10 + 3 * level, 16 + 4 * level};  // armour keeps off less of it
    Strength strength = character ? OfCharacter(*character)
                                  : With({.attacks = {blow, blow, spell},
                                          .accuracy = 12 + 2 * level,
                                          .evasion = 4 + level,
                                          .defense = 3 + 2 * level,
                                          .magicDefense = 3 + 2 * level},
                                         actor);
    // Set after both branches, since neither fills it. Monsters have returned by now and keep the
    // attack of their row.
    strength.attack = AttackWith(actor.info.WeaponItemTid);
    return strength;
}

// Looks for the most fitting row first: by prefab for a monster, by weapon kind and gender for
// those with a character row. The result is the row's TID, or 0 when nothing is found.
uint32_t MovementOf(const Actor& actor, const Skill_InfoTable& skill) {
    using namespace GameCoreGroupLowData;
    const Skill_AniFXTable* row = nullptr;
    if (actor.Is(eActorType::Monster)) {
        const auto* monster = gamedata::Find<MonsterTable>(actor.info.TableID);
        if (monster) row = GetSkillAniFXByUsePrefabsAndGroup(monster->Prefabs, skill.SkillAniFX);
    } else if (const CharacterTable* character = GetCharacterByTid(actor.info.TableID)) {
        const Item_InfoTable* weapon = GetItemInfoByTid(actor.info.WeaponItemTid);
        row =
            GetSkillAniFXList(skill.SkillAniFX, weapon ? weapon->ItemKind : projectvosk_enum::eItemKind::ItemKind_None,
                              character->GenderType);
    }
    // Also serves actors that match neither branch, such as people without a character row.
    if (!row) row = GetSkillAniFXListGroup(skill.SkillAniFX);
    return row ? row->TID : 0;
}

}  // namespace practice
