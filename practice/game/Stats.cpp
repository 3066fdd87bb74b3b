/*
 * Works out a character's level, totals and combat power from its record, its class's row and what
 * the registered sources add, and tells them to the client. StatsOf and CombatPowerOf keep no
 * result: they reckon anew at each call and leave the character as it is. TellStats is the step
 * that follows a change. It stores the new maxima in the character's health, lowers what exceeds
 * them, queues the totals, and passes the outcome on to the stage and the quests. Code that
 * changes a record has to call it afterwards, as TakeBackStatPoints does.
 */
#include "practice/game/Stats.h"

#include <algorithm>

#include "gamedata/lookups/Character.h"
#include "gamedata/lookups/Level.h"
#include "gamedata/rows/CharacterTable.h"
#include "practice/PracticeServer.h"
#include "practice/game/quests/Quests.h"
#include "practice/game/world/Combat.h"
#include "practice/game/world/Travel.h"
#include "protocol/message_contents.h"
#include "protocol/message_world.h"

using projectvosk_enum::eActorStat;
using projectvosk_enum::eActorTotalStat;
using enum projectvosk_enum::eActorStat;
using enum projectvosk_enum::eActorTotalStat;

namespace practice {

// The level follows from the experience at each call, so there is no second value to keep in step
// with it.
uint32_t LevelOf(const Character& character) { return GameCoreGroupLowData::GetLevelByTotalExp(character.Info().Exp); }

// What it has by itself, and what is added to that.
std::map<eActorTotalStat, int32_t> StatsOf(const Character& character) {
    AddedStats stats;
    StatSource::RunAll(character, stats);
    // Sums the stats that it is given. One that no source has named is entered as 0 by the
    // look-up, which touches only the local map.
    const auto added = [&](auto... of) { return (stats[of] + ... + 0); };

    const auto& info = character.Info();
    // CharacterTid must name a row of the table, because all base values come from there.
    const CharacterTable& row = *GameCoreGroupLowData::GetCharacterByTid(info.CharacterTid);
    const int32_t level = int32_t(LevelOf(character));
    const int32_t all = added(ActorStat_AllStat);
    const int32_t strength = int32_t(row.STR + info.StrStat) + all + added(ActorStat_STR);
    const int32_t dexterity = int32_t(row.DEX + info.DexStat) + all + added(ActorStat_DEX);
    const int32_t intellect = int32_t(row.INT + info.IntStat) + all + added(ActorStat_INT);
    const int32_t constitution = int32_t(row.CON + info.ConStat) + all + added(ActorStat_CON);
    // What is added to all attributes goes into each element, so it is told with each of them and
    // still counts only once in the attack below.
    const auto element = [&](eActorStat of) { return added(ActorStat_AllAttributeAttack, of); };
    const int32_t fire = element(ActorStat_FireAttack), water = element(ActorStat_WaterAttack),
                  earth = element(ActorStat_EarthAttack), wind = element(ActorStat_WindAttack),
                  dark = element(ActorStat_DarkAttack), holy = element(ActorStat_HolyAttack),
                  lightning = element(ActorStat_LightningAttack);
    // Only the strongest element strengthens the attack: fire 30 and water 10 add 30, not 40. The
    // sum then goes into melee, ranged and magic alike.
    const int32_t attack = added(ActorStat_Attack) + std::max({fire, water, earth, wind, dark, holy, lightning});
    const int32_t melee = strength + attack + added(ActorStat_MeleeAttack);
    const int32_t ranged = dexterity + attack + added(ActorStat_RangedAttack);
    const int32_t magic = intellect + attack + added(ActorStat_MagicAttack);
    // With a base of 10000, an added 1500 gives 11500. An added -9000 would leave 1000, so the
    // floor of a fifth holds it at 2000.
    const auto speed = [&](uint32_t base, eActorStat of) {  // in ten thousandths, and nobody stands still
        return std::max(int32_t(base) / 5, int32_t(base) + int32_t(base) * added(of) / 10'000);
    };
    const int32_t attackSpeed = speed(row.BaseAttackSpeed, ActorStat_AttackSpeed);
    const int32_t least = added(ActorStat_MinAttack), most = added(ActorStat_MaxAttack);
    // The order of multiplying and dividing matters: 100 * 13 / 4 makes a critical of 325, while
    // 13 / 4 first would make 300. Health and mana grow from the second level on, so constitution
    // 10 at level 1 gives 200 + 200 + 0 = 400 health before additions.
    return {
        {TotalSTR, strength},
        {TotalDEX, dexterity},
        {TotalINT, intellect},
        {TotalCON, constitution},
        {TotalMeleeMinAttack, melee + least + added(ActorStat_MeleeWeaponMinDamage, ActorStat_MeleeMinAttack)},
        {TotalRangedMinAttack, ranged + least + added(ActorStat_RangedWeaponMinDamage, ActorStat_RangedMinAttack)},
        {TotalMagicMinAttack, magic + least + added(ActorStat_MagicWeaponMinDamage, ActorStat_MagicMinAttack)},
        {TotalMeleeMaxAttack, melee + most + added(ActorStat_MeleeWeaponMaxDamage, ActorStat_MeleeMaxAttack)},
        {TotalRangedMaxAttack, ranged + most + added(ActorStat_RangedWeaponMaxDamage, ActorStat_RangedMaxAttack)},
        {TotalMagicMaxAttack, magic + most + added(ActorStat_MagicWeaponMaxDamage, ActorStat_MagicMaxAttack)},
        {TotalFireAttack, fire},
        {TotalWaterAttack, water},
        {TotalEarthAttack, earth},
        {TotalWindAttack, wind},
        {TotalDarkAttack, dark},
        {TotalHolyAttack, holy},
        {TotalLightningAttack, lightning},
        {TotalMeleeAccuracy, level + dexterity + added(ActorStat_Accuracy, ActorStat_MeleeAccuracy)},
        {TotalPhysicalDefense, level + added(ActorStat_PhysicalDefense)},
        {TotalMagicDefense, level + added(ActorStat_MagicDefense)},
        {TotalMeleeEvasion, level + dexterity / 2 + added(ActorStat_Evasion, ActorStat_MeleeEvasion)},
        {TotalMeleeCritical, 100 * dexterity / 4 + added(ActorStat_Critical, ActorStat_MeleeCritical)},
        {TotalAttackSpeed, attackSpeed},
        {ResultAttackSpeed, attackSpeed},
        {TotalMoveSpeed, speed(row.BaseMoveSpeed, ActorStat_MoveSpeed)},
        {TotalWeight, 500 + 20 * strength + added(ActorStat_Weight)},
        {TotalMaxHealthPoint, 200 + 20 * constitution + 10 * (level - 1) + added(ActorStat_MaxHealthPoint)},
        {TotalMaxManaPoint, 50 + 10 * intellect + 5 * (level - 1) + added(ActorStat_MaxManaPoint)},
        {TotalHealthRegenFixedPoint, constitution / 4 + added(ActorStat_HealthRegenFixedPoint)},
        {TotalManaRegenFixedPoint, intellect / 4 + added(ActorStat_ManaRegenFixedPoint)},
    };
}

int64_t CombatPowerOf(const Character& character) {
    // Level 15 starts with 1500. The sources get the running sum by reference, so each sees what
    // those before it have made of it.
    int64_t power = 100 * LevelOf(character);
    PowerSource::RunAll(character, power);
    return power;
}

void TellStats(Player& player, projectvosk_enum::eCalcStatReason reason) {
    Character& character = *player.character;
    projectvosk_messages::NotiTotalStatSet totals;
    totals.Reason = reason;
    for (const auto& [type, value] : StatsOf(character)) {
        auto& stat = protocol::Add(totals.Stats);
        stat.StatType = type;
        stat.Stat = value;
        // The maxima come from the same totals that the client is told, and have to be stored
        // before the current values are measured against them.
        if (type == TotalMaxHealthPoint) character.health.MaxHp = uint32_t(value);
        if (type == TotalMaxManaPoint) character.health.MaxMp = uint32_t(value);
    }
    auto& health = character.health;
    // Has to be asked before the next two lines: with 450 of 400 health it is true here, and after
    // the lowering it could never be.
    const bool isLess = health.CurHp > health.MaxHp || health.CurMp > health.MaxMp;
    health.CurHp = std::min<uint32_t>(health.CurHp, health.MaxHp);
    health.CurMp = std::min<uint32_t>(health.CurMp, health.MaxMp);
    player.Remember();
    player.Send(totals);
    // Speeds and health are told on the stage only if the player has an actor there. The totals
    // above go out either way.
    if (Actor* actor = ActorOf(player)) {
        TellSpeeds(*StageOf(player), *actor);
        // The values were lowered above already, so the change itself is 0.
        if (isLess) ChangeHealth(*StageOf(player), *actor, 0);
    }
    projectvosk_messages::NotiCombatPower power;
    power.combat_power = CombatPowerOf(character);
    // exchange stores the new power and hands back the old one, so the same power twice in a row
    // is sent once. As it begins at -1, even a power of 0 is told the first time.
    if (std::exchange(player.parts.Get<ToldPower>().power, power.combat_power) != power.combat_power)
        player.Send(power);
    // Quests hear of the power each time, even if it is the same as before and wasn't sent.
    ReachForQuests(player, projectvosk_enum::eQuestObjectiveType::QuestObjectiveType_CharacterCombatPower,
                   uint64_t(power.combat_power));
}

uint32_t TakeBackStatPoints(Player& player) {
    auto& info = player.character->Info();
    // The sum has to be taken before the stats are cleared: 3 free points with 5, 2, 0 and 1 spent
    // make 11. A second call finds nothing spent and answers 11 again.
    info.StatPoint = info.StatPoint + info.StrStat + info.DexStat + info.IntStat + info.ConStat;
    info.StrStat = info.DexStat = info.IntStat = info.ConStat = 0;
    player.Remember();
    // The totals still held the points that were taken back, so they are told anew. This may also
    // lower the current health and mana.
    TellStats(player, projectvosk_enum::eCalcStatReason::CalcStatReason_AddStat);
    return info.StatPoint;
}

}  // namespace practice
