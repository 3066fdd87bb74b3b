// What gear gives, counted as the client counts it.
#include <algorithm>
#include <set>

#include "client/model/items/InvenSlotData.h"
#include "client/model/items/ItemHelper.h"
#include "gamedata/lookups/Accessory.h"
#include "gamedata/lookups/Item.h"
#include "gamedata/lookups/Rune.h"
#include "gamedata/rows/Item_AccessoryEnchantTable.h"
#include "gamedata/rows/Item_AccessoryTable.h"
#include "gamedata/rows/Item_AttributeInfoTable.h"
#include "gamedata/rows/Item_EquipSetTable.h"
#include "gamedata/rows/Item_EquipTable.h"
#include "gamedata/rows/Item_InfoTable.h"
#include "gamedata/rows/Item_MagicEnchantGroupTable.h"
#include "gamedata/rows/Rune_InfoTable.h"
#include "gamedata/rows/Rune_SetOptionTable.h"
#include "practice/game/Stats.h"
#include "rules/items/CombatPower.h"
#include "rules/items/GearRules.h"
#include "rules/items/RuneSets.h"
#include "rules/items/StatSheet.h"

using namespace GameCoreGroupLowData;
using namespace razevazurov_urediv;
using projectvosk_enum::eActorStat;
using projectvosk_enum::eAttributeType;
using projectvosk_enum::eEquipSlotType;
using enum projectvosk_enum::eActorStat;

namespace practice {

namespace {

// What is worn of these; crests have presets of their own.
template <class Record>
std::vector<const Record*> Worn(const Character& character, const std::vector<protocol::Shared<Record>>& things,
                                bool areCrests = false) {
    // A thing is worn when an entry of the current preset has its Gsn. With CurrentIndex 1, an
    // entry for Gsn 7 under preset 1 counts and one under preset 0 doesn't. Without presets
    // nothing is worn. The pointers lead into the character's own records and hold only as long as
    // those do.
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

// By how much an accessory's slot raises its main option.
float RiseOf(const Character& character, uint32_t tid) {
    // Rates are in millionths: a CompletionGrade of 5 at a rate of 50,000 gives 0.25. A slot
    // without a row adds nothing, and with no matching slot the rise is 0.
    const eEquipSlotType type = ItemHelper::GetEquipSlotType(tid);
    float rise = 0;
    for (const auto& slot : character.state.listAccessorySlotInfo)
        if (slot->SlotType == type)
            if (const auto* row = GetAccessoryEnchantByEquipSlotTypeAndEnchantGrade(type, uint8_t(slot->EnchantGrade)))
                rise += float(slot->CompletionGrade * row->CompletionGradeEffectRate) / 1'000'000;
    return rise;
}

// Reads the presets unchecked, so the crest has to come from Worn, which returns none when there
// are no presets.
bool IsInSubSlot(const Character& character, const CrestInfo& crest) {
    const auto& presets = *character.state.Preset;
    return std::ranges::any_of(presets.Equips, [&](const auto& entry) {
        return entry->Gsn == crest.Gsn && entry->PresetIndex == presets.CrestCurrentIndex &&
               entry->SlotType == eEquipSlotType::EquipSlotType_CrestSub;
    });
}

// The constructor does the whole count, so a temporary is enough and the references need to last
// only that long. It adds to what stats already holds and never resets it; the four parts are
// plain sums and don't depend on each other's order.
class GearStats {
public:
    GearStats(const Character& character, AddedStats& stats) : character(character), stats(stats) {
        AddEquipment();
        AddAccessories();
        AddRunes();
        AddCrests();
    }

private:
    void Add(gamedata::Number stat, int64_t value) { stats[eActorStat(uint32_t(stat))] += int32_t(value); }
    void Add(const std::vector<EquipStatPair>& list) {
        for (const EquipStatPair& stat : list) Add(stat.statType, stat.statValue);
    }
    // A sub-option's id is itself the number of the stat it raises.
    void AddOptions(const auto& options) {
        for (const auto& option : options) Add(option->SubOpitonId, option->SubOpitonValue);
    }
    // Steps add up: with steps at 2 and 4 pieces, 3 pieces give the first and 5 give both. The
    // piece count is tested in the loop's condition, so a step not reached adds nothing. Types and
    // values are paired by index.
    void AddSteps(uint32_t setGroup, int64_t pieces) {
        for (const Item_EquipSetTable* step : GetItemEquipSetBySetGroup(setGroup))
            for (size_t i = 0; pieces >= step->SetConditonCount && i < step->SetOptionStatType.size(); ++i)
                Add(step->SetOptionStatType[i], step->SetOptionStatValue.Get(i));
    }

    void AddWeapon(const EquipmentStats& weapon, uint32_t kind) {
        constexpr eActorStat kDamage[][2] = {{ActorStat_MeleeWeaponMinDamage, ActorStat_MeleeWeaponMaxDamage},
                                             {ActorStat_RangedWeaponMinDamage, ActorStat_RangedWeaponMaxDamage},
                                             {ActorStat_MagicWeaponMinDamage, ActorStat_MagicWeaponMaxDamage}};
        // Kinds count from 1, so kind 2 takes the second row, the ranged damage. Any other kind
        // than 1 to 3 adds no weapon damage.
        if (kind < 1 || kind > std::size(kDamage)) return;
        Add(kDamage[kind - 1][0], weapon.weaponAttackMin);
        Add(kDamage[kind - 1][1], weapon.weaponAttackMax);
    }
    void AddEquipment() {
        // Each set is kept once however many of its pieces are worn, or its bonus would be added
        // again for every piece. Items without a set put in a 0, which is skipped below.
        std::set<uint32_t> sets;
        const auto items = Worn(character, character.state.EquipmentInfos);
        for (const EquipmentInfo* item : items) {
            const Item_EquipTable* row = GetItemEquipByTid(item->Tid);
            if (!row) continue;
            sets.insert(row->SetEquipInfo);
            if (const auto own = ItemHelper::GetEquipmentEquipOption(item->Tid, item->EnchantGrade, item->PowerId)) {
                Add(own->statPairList);
                AddWeapon(*own, row->AttackKind);
            }
            // An option whose id has no row is passed over, and the item's other options still
            // count.
            for (const auto& option : NetData::GetMagicOptions(*item))
                if (const auto* magic = GetItemMagicEnchantGroupByTid(option.id))
                    Add(magic->StatType, magic->StatValue);
            if (const auto* attribute = GetItemAttributeInfoByAttributeTypeNGrade(eAttributeType(item->AttributeType),
                                                                                  item->AttributeEnchantGrade))
                Add(attribute->StatType, attribute->StatValue);
        }
        // Counts the set's listed pieces that are worn, not the worn items, so two items for the
        // same piece count once: of pieces A, B and C, wearing A and two of B makes 2. A listed
        // piece may be a Tid or an ItemGroup. The list of the first step serves for all steps.
        for (const uint32_t set : sets)
            if (const auto steps = GetItemEquipSetBySetGroup(set); set && !steps.empty())
                AddSteps(set, std::ranges::count_if(steps[0]->SetConditonItemGroup, [&](uint32_t piece) {
                             return std::ranges::any_of(items, [=](const EquipmentInfo* item) {
                                 return item->Tid == piece || GetItemInfoByTid(item->Tid)->ItemGroup == piece;
                             });
                         }));
    }

    void AddAccessories() {
        for (const AccessoryInfo* item : Worn(character, character.state.listAccessoryInfo)) {
            const Item_AccessoryTable* row = GetAccessoryInfoByTid(item->Tid);
            if (!row) continue;
            // The rise applies to the main option only; the sub-options go in unchanged. Each
            // product is cut to a whole number before it is added: a rise of 0.25 makes 50 into
            // 62, and two such accessories give 124, not 125.
            const float factor = RiseOf(character, item->Tid) + 1;
            if (const auto main =
                    ItemHelper::ReturnCommonStatsByCommonStatTableTidNPowerID(row->AccessoryMainOption, 1))
                for (const EquipStatPair& stat : main->statPairList)
                    Add(stat.statType, int32_t(factor * float(stat.statValue)));
            AddOptions(item->Options);
        }
    }

    void AddRunes() {
        std::vector<RuneSets::Rune> worn;
        for (const RuneInfo* rune : Worn(character, character.state.listRuneInfo)) {
            Add(ItemHelper::GetRuneMainStatList(rune->Tid, rune->EnchantGrade));
            AddOptions(rune->Options);
            worn.push_back({rune->Gsn, rune->Tid});
        }
        // Sets can only be judged once all worn runes are known, so this follows the loop. Every
        // completed set adds all its bonuses.
        for (const auto& set : RuneSets(worn).completed)
            for (const Rune_SetOptionTable* bonus : set) Add(bonus->StatType, bonus->StatValue);
    }

    // A set counts its crests in all main slots. In a sub slot only sub-options count.
    void AddCrests() {
        // Crests counted for each set group. Three active crests of set 12 in main slots and a
        // fourth in a sub slot make 3, as the fourth leaves the loop before it is counted.
        std::map<uint32_t, uint32_t> sets;
        for (const CrestInfo* crest : Worn(character, character.state.listCrestInfo, true)) {
            AddOptions(ItemHelper::GetActiveCrestOptions(*crest));
            if (IsInSubSlot(character, *crest)) continue;
            if (const auto main = ItemHelper::GetCrestEquipOption(crest->Tid, crest->EnchantGrade))
                Add(main->statPairList);
            if (!ItemHelper::IsActiveCrestSetOption(*crest)) continue;
            // The option ActorStat_SetOpt carries the set's group as its value, not an amount. The
            // result is used without a check, relying on IsActiveCrestSetOption to have ruled out
            // crests without that option.
            const auto set = std::ranges::find(crest->Options, uint32_t(ActorStat_SetOpt),
                                               [](const auto& option) { return uint32_t(option->SubOpitonId); });
            ++sets[(*set)->SubOpitonValue];
        }
        for (const auto& [set, count] : sets) AddSteps(set, count);
    }

    const Character& character;
    AddedStats& stats;
};

// The temporary GearStats does its work while it is constructed and is dropped at once.
StatSource gear{[](const Character& character, AddedStats& stats) { GearStats(character, stats); }};

PowerSource gearPower{[](const Character& character, int64_t& total) {
    // Summed exactly and rounded down once at the end: 10.6 and 10.6 make 21, where rounding each
    // would make 20.
    platform::Exact power;
    const auto add = [&power](const auto& worn) {
        for (const auto* item : worn) power += ItemHelper::GetItemCombatPower(*item);
    };
    add(Worn(character, character.state.EquipmentInfos));
    add(Worn(character, character.state.listRuneInfo));
    // As in AddCrests, a crest in a sub slot is worth only its active sub-options.
    for (const CrestInfo* crest : Worn(character, character.state.listCrestInfo, true))
        power += IsInSubSlot(character, *crest) ? ItemHelper::GetCrestActivateSubOptionCombatPower(*crest)
                                                : ItemHelper::GetItemCombatPower(*crest);
    // Accessories can't go through add, because their power also depends on the rise of the slot,
    // which belongs to the character and not to the item. RiseOf is passed as it is, without the 1
    // that AddAccessories adds.
    for (const AccessoryInfo* item : Worn(character, character.state.listAccessoryInfo))
        power += ItemHelper::GetItemCombatPower(*item, RiseOf(character, item->Tid));
    total += power.Floor();
}};

}  // namespace

}  // namespace practice
