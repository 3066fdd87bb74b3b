#include "practice/game/Stats.h"

#include <algorithm>

#include "gamedata/lookups/Accessory.h"
#include "gamedata/lookups/Character.h"
#include "gamedata/lookups/Level.h"
#include "gamedata/rows/CharacterTable.h"
#include "gamedata/rows/Item_AccessoryTable.h"
#include "practice/PracticeServer.h"
#include "practice/game/quests/Quests.h"
#include "protocol/message_contents.h"
#include "protocol/message_world.h"
#include "rules/items/CombatPower.h"
#include "rules/items/StatSheet.h"

using projectvosk_enum::eActorStat;
using projectvosk_enum::eActorTotalStat;
using razevazurov_urediv::EquipmentInfo;
using enum projectvosk_enum::eActorStat;
using enum projectvosk_enum::eActorTotalStat;

namespace practice {

namespace {

// What is worn of these now; crests have presets of their own.
template <class Record>
std::vector<const Record*> Worn(const Character& character, const std::vector<protocol::Shared<Record>>& things,
                                bool areCrests = false) {
    std::vector<const Record*> worn;
    const auto& presets = character.state.Preset;
    if (!presets) return worn;
    const uint32_t index = areCrests ? presets->CrestCurrentIndex : presets->CurrentIndex;
    for (const auto& thing : things)
        if (std::ranges::any_of(presets->Equips, [&](const auto& entry) {
                return entry->Gsn == thing->Gsn && entry->PresetIndex == index;
            }))
            worn.push_back(thing.Get());
    return worn;
}

// Accessories, runes and crests: their main stats, and what chance gave them.
std::vector<EquipStatPair> TrinketsOf(const Character& character) {
    std::vector<EquipStatPair> stats;
    const auto add = [&stats](const std::vector<EquipStatPair>& main, const auto& options) {
        stats.insert(stats.end(), main.begin(), main.end());
        for (const auto& option : options)
            stats.push_back({uint32_t(option->SubOpitonId), int32_t(option->SubOpitonValue)});
    };
    const auto& state = character.state;
    for (const auto* item : Worn(character, state.listAccessoryInfo))
        if (const auto* row = GameCoreGroupLowData::GetAccessoryInfoByTid(item->Tid))
            if (const auto main =
                    ItemHelper::ReturnCommonStatsByCommonStatTableTidNPowerID(row->AccessoryMainOption, 1))
                add(main->statPairList, item->Options);
    for (const auto* rune : Worn(character, state.listRuneInfo))
        add(ItemHelper::GetRuneMainStatList(rune->Tid, rune->EnchantGrade), rune->Options);
    for (const auto* crest : Worn(character, state.listCrestInfo, true))
        if (const auto main = ItemHelper::GetCrestEquipOption(crest->Tid, crest->EnchantGrade))
            add(main->statPairList, ItemHelper::GetActiveCrestOptions(*crest));
    return stats;
}

}  // namespace

uint32_t LevelOf(const Character& character) { return GameCoreGroupLowData::GetLevelByTotalExp(character.Info().Exp); }

// What it has by itself, and what its gear adds.
std::map<eActorTotalStat, int32_t> StatsOf(const Character& character) {
    EquipmentStats gear;
    for (const EquipmentInfo* item : Worn(character, character.state.EquipmentInfos))
        if (const auto stats = ItemHelper::GetEquipmentEquipOption(item->Tid, item->EnchantGrade, item->PowerId)) {
            const uint8_t kind = std::max(gear.weaponAttackKind, stats->weaponAttackKind);
            gear.Add(*stats);
            gear.weaponAttackKind = kind;
        }
    const auto trinkets = TrinketsOf(character);
    gear.statPairList.insert(gear.statPairList.end(), trinkets.begin(), trinkets.end());
    const auto added = [&](eActorStat stat) {
        int32_t sum = 0;
        for (const EquipStatPair& pair : gear.statPairList) sum += pair.statType == uint32_t(stat) ? pair.statValue : 0;
        return sum;
    };

    const auto& info = character.Info();
    const CharacterTable& row = *GameCoreGroupLowData::GetCharacterByTid(info.CharacterTid);
    const int32_t level = int32_t(LevelOf(character));
    const int32_t strength = int32_t(row.STR + info.StrStat) + added(ActorStat_STR);
    const int32_t dexterity = int32_t(row.DEX + info.DexStat) + added(ActorStat_DEX);
    const int32_t intellect = int32_t(row.INT + info.IntStat) + added(ActorStat_INT);
    const int32_t constitution = int32_t(row.CON + info.ConStat) + added(ActorStat_CON);
    const auto damage = [&](uint8_t kind, uint32_t ofWeapon) {
        return gear.weaponAttackKind == kind ? int32_t(ofWeapon) : 0;
    };
    return {
        {TotalSTR, strength},
        {TotalDEX, dexterity},
        {TotalINT, intellect},
        {TotalCON, constitution},
        {TotalMeleeMinAttack, strength + damage(1, gear.weaponAttackMin)},
        {TotalRangedMinAttack, dexterity + damage(2, gear.weaponAttackMin)},
        {TotalMagicMinAttack, intellect + damage(3, gear.weaponAttackMin)},
        {TotalMeleeMaxAttack, strength + damage(1, gear.weaponAttackMax)},
        {TotalRangedMaxAttack, dexterity + damage(2, gear.weaponAttackMax)},
        {TotalMagicMaxAttack, intellect + damage(3, gear.weaponAttackMax)},
        {TotalMeleeAccuracy, level + dexterity + added(ActorStat_Accuracy)},
        {TotalPhysicalDefense, level + added(ActorStat_PhysicalDefense)},
        {TotalMagicDefense, level + added(ActorStat_MagicDefense)},
        {TotalMeleeEvasion, dexterity / 2 + added(ActorStat_Evasion)},
        {TotalMeleeCritical, 100 * dexterity / 4 + added(ActorStat_Critical)},
        {TotalAttackSpeed, int32_t(row.BaseAttackSpeed) + added(ActorStat_AttackSpeed)},
        {TotalMoveSpeed, int32_t(row.BaseMoveSpeed) + added(ActorStat_MoveSpeed)},
        {TotalWeight, 500 + 20 * strength + added(ActorStat_Weight)},
        {TotalMaxHealthPoint, 200 + 20 * constitution + 10 * (level - 1) + added(ActorStat_MaxHealthPoint)},
        {TotalMaxManaPoint, 50 + 10 * intellect + 5 * (level - 1) + added(ActorStat_MaxManaPoint)},
        {TotalHealthRegenFixedPoint, constitution / 4 + added(ActorStat_HealthRegenFixedPoint)},
        {TotalManaRegenFixedPoint, intellect / 4 + added(ActorStat_ManaRegenFixedPoint)},
    };
}

int64_t CombatPowerOf(const Character& character) {
    platform::Exact power = 100 * LevelOf(character);
    for (const EquipmentInfo* item : Worn(character, character.state.EquipmentInfos))
        power += ItemHelper::GetItemCombatPower(item->Tid, item->EnchantGrade, {}, item->AttributeType,
                                                item->AttributeEnchantGrade, item->PowerId);
    for (const EquipStatPair& stat : TrinketsOf(character))
        power += CombatPowerHelper::GetCombatPower(stat.statType, stat.statValue);
    return power.Floor();
}

void TellStats(Player& player, projectvosk_enum::eCalcStatReason reason) {
    Character& character = *player.character;
    projectvosk_messages::NotiTotalStatSet totals;
    totals.Reason = reason;
    for (const auto& [type, value] : StatsOf(character)) {
        auto& stat = protocol::Add(totals.Stats);
        stat.StatType = type;
        stat.Stat = value;
        if (type == TotalMaxHealthPoint) character.health.MaxHp = uint32_t(value);
        if (type == TotalMaxManaPoint) character.health.MaxMp = uint32_t(value);
    }
    character.health.CurHp = std::min<uint32_t>(character.health.CurHp, character.health.MaxHp);
    character.health.CurMp = std::min<uint32_t>(character.health.CurMp, character.health.MaxMp);
    player.Remember();
    player.Send(totals);
    projectvosk_messages::NotiCombatPower power;
    power.combat_power = CombatPowerOf(character);
    player.Send(power);
    ReachForQuests(player, projectvosk_enum::eQuestObjectiveType::QuestObjectiveType_CharacterCombatPower,
                   uint64_t(power.combat_power));
}

}  // namespace practice
