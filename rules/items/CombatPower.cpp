/*
 * Turns the stats of equipment, runes, crests and accessories into combat power. Each part of an
 * item becomes a stat with a value, GetCombatPower weighs it by the points table, and Power adds
 * up the results. The Of functions do this for records that the player owns, while the overload
 * with a tid works from the tables and the values it is given. Whatever is missing, be it the
 * record, its row or a stat's points, adds nothing instead of failing.
 */
#include "rules/items/CombatPower.h"

#include "client/model/guild/GuildStorage.h"
#include "client/model/items/Gear.h"
#include "client/model/items/InvenSlotData.h"
#include "client/model/items/ItemHelper.h"
#include "gamedata/lookups/Accessory.h"
#include "gamedata/lookups/Character.h"
#include "gamedata/lookups/Item.h"
#include "gamedata/lookups/Rune.h"
#include "gamedata/rows/CombatPowerPointTable.h"
#include "gamedata/rows/Item_AccessoryTable.h"
#include "gamedata/rows/Item_AttributeInfoTable.h"
#include "gamedata/rows/Item_EquipSetTable.h"
#include "gamedata/rows/Item_EquipTable.h"
#include "gamedata/rows/Item_InfoTable.h"
#include "gamedata/rows/Item_MagicEnchantGroupTable.h"
#include "gamedata/rows/Rune_InfoTable.h"
#include "gamedata/rows/Rune_SetOptionTable.h"
#include "protocol/enum_stat.h"
#include "rules/items/StatSheet.h"

using namespace GameCoreGroupLowData;
using enum projectvosk_enum::eActorStat;
using enum projectvosk_enum::eItemCategory;
using CombatPowerHelper::GetCombatPower;
using platform::Exact;
using projectvosk_enum::eAttributeType;

namespace {

// Adds up what the parts of an item count for, in the order in which they are added: the rounding follows it.
class Power {
public:
    // Returns the sum itself, so that the parts can be chained in the order they are to be added.
    Power& Stat(gamedata::Number type, int64_t value) {
        sum += GetCombatPower(type, value);
        return *this;
    }
    Power& Stats(const std::vector<EquipStatPair>& stats) {
        for (const EquipStatPair& stat : stats) Stat(stat.statType, stat.statValue);
        return *this;
    }
    Power& Stats(const std::optional<EquipmentStats>& stats) { return stats ? Stats(stats->statPairList) : *this; }
    // A weapon's least and greatest damage count as two stats of their own, chosen by the kind of
    // attack. With any kind but 1, 2 or 3 only the listed stats count.
    Power& Gear(const std::optional<EquipmentStats>& stats) {
        if (!stats) return *this;
        if (stats->weaponAttackKind == 1)
            Damage(*stats, ActorStat_MeleeWeaponMinDamage, ActorStat_MeleeWeaponMaxDamage);
        else if (stats->weaponAttackKind == 2)
            Damage(*stats, ActorStat_RangedWeaponMinDamage, ActorStat_RangedWeaponMaxDamage);
        else if (stats->weaponAttackKind == 3)
            Damage(*stats, ActorStat_MagicWeaponMinDamage, ActorStat_MagicWeaponMaxDamage);
        return Stats(stats->statPairList);
    }
    // An option's id is the stat type itself. One that stands for a set is worth 0 here; the
    // crest's Of handles it by its value.
    template <class Option>
    Power& Options(const RecordList<Option>& options) {
        for (const auto& option : options) Stat(option->SubOpitonId, option->SubOpitonValue);
        return *this;
    }
    // The id names a table row, and the row's stat and value are what count. Options without a row
    // are skipped.
    Power& Magic(std::span<const MagicOption> options) {
        for (const MagicOption& option : options)
            if (const auto* row = GetItemMagicEnchantGroupByTid(option.id)) Stat(row->StatType, row->StatValue);
        return *this;
    }
    // Type 0 means no attribute, and the table isn't asked for it.
    Power& Attribute(gamedata::Number type, uint32_t grade) {
        const auto* row = type ? GetItemAttributeInfoByAttributeTypeNGrade(type, grade) : nullptr;
        return row ? Stat(row->StatType, row->StatValue) : *this;
    }
    Power& Set(uint32_t setGroup) {
        return Shares(GetItemEquipSetBySetGroup(setGroup), &Item_EquipSetTable::SetConditonCount);
    }
    Power& RuneSet(uint32_t setId) {
        return Shares(GetRuneSetOptionInfosBySetID(setId), &Rune_SetOptionTable::SetConditionCount);
    }
    // Gives the sum with its fraction; Whole rounds it down. Returning a Power as Exact therefore
    // keeps the fraction unless Whole is called.
    operator Exact() const { return sum; }
    Exact Whole() const { return sum.Floor(); }

private:
    void Damage(const EquipmentStats& stats, gamedata::Number least, gamedata::Number most) {
        Stat(least, stats.weaponAttackMin).Stat(most, stats.weaponAttackMax);
    }
    // Each piece of a set has its share in every step of the set, however many are worn.
    template <class Row>
    Power& Shares(Rows<Row> steps, uint8_t Row::*pieces) {
        // Steps of 100 points for 2 pieces and 300 for 4 give each piece 50 + 75 = 125. A step
        // that names no pieces is passed over, as it would divide by 0.
        for (const Row* step : steps)
            if (step->*pieces) sum += step->CombatPowerPoint / step->*pieces;
        return *this;
    }
    Exact sum;
};

// Takes a null record, so callers can hand over a lookup by serial unchecked; the power is then 0.
Power Of(const NetData::EquipmentData* item) {
    const Item_EquipTable* row = item ? GetItemEquipByTid(item->Tid) : nullptr;
    if (!row) return {};
    return Power()
        .Gear(ItemHelper::GetEquipmentEquipOption(item->Tid, item->EnchantGrade, item->PowerId))
        .Magic(NetData::GetMagicOptions(*item))
        .Attribute(eAttributeType(item->AttributeType), item->AttributeEnchantGrade)
        .Set(row->SetEquipInfo);
}

Power Of(const NetData::RuneInfoData* rune) {
    const Rune_InfoTable* row = rune ? GetRuneInfoByTid(rune->Tid) : nullptr;
    if (!row) return {};
    return Power()
        .Stats(ItemHelper::GetRuneMainStatList(rune->Tid, rune->EnchantGrade))
        .Options(rune->Options)
        .RuneSet(row->SetID);
}

Power Of(const NetData::CrestInfoData* crest) {
    // Without a row in the tables a crest counts for nothing, whatever options its record carries.
    if (!crest || !GetCrestInfoByTid(crest->Tid)) return {};
    Power power;
    power.Stats(ItemHelper::GetCrestEquipOption(crest->Tid, crest->EnchantGrade))
        .Options(ItemHelper::GetActiveCrestOptions(*crest));
    // Such an option carries a set group as its value, where the others carry an amount. It was
    // worth 0 as a stat above, so it isn't counted twice.
    for (const auto& option : crest->Options)
        if (option->SubOpitonId == uint32_t(ActorStat_SetOpt)) power.Set(option->SubOpitonValue);
    return power;
}

// The main option, raised by what the slot gives, and a list of the others.
Power Of(const NetData::AccessoryInfoData* item,
         RecordList<NetData::SubOptionData> NetData::AccessoryInfoData::*options, float rise) {
    // The caller picks which of the two option lists counts, by a pointer to the member. Without a
    // main option the result is 0, even if that list has entries.
    const Item_AccessoryTable* row = item ? GetAccessoryInfoByTid(item->Tid) : nullptr;
    auto main =
        row ? ItemHelper::ReturnCommonStatsByCommonStatTableTidNPowerID(row->AccessoryMainOption, 1) : std::nullopt;
    if (!main) return {};
    // The rise is a fraction on top of the whole, and the cast cuts off what is left over: 201
    // with a rise of 0.5 becomes 301. It has to happen before the stats are scored.
    for (EquipStatPair& stat : main->statPairList) stat.statValue = int32_t((rise + 1) * float(stat.statValue));
    return Power().Stats(main).Options(item->*options);
}

// Of the slot that it goes into.
float RiseOf(const NetData::AccessoryInfoData* item) {
    return item ? ItemHelper::GetMainOptionRisePerValue(ItemHelper::GetEquipSlotType(item->Tid)) : 0;
}

}  // namespace

// Points are given per reference value: with 50 points for every 10, a stat of 25 counts 25 * (50
// / 10) = 125. None and SetOpt are no amounts of a stat and count 0, as does a stat without a row.
Exact CombatPowerHelper::GetCombatPower(gamedata::Number statType, int64_t statValue) {
    const auto stat = projectvosk_enum::eActorStat(uint32_t(statType));
    if (stat == ActorStat_None || stat == ActorStat_SetOpt) return {};
    const CombatPowerPointTable* row = GetCombatPowerPointDataByStatTypeAndClassType(statType, 0);
    return row ? Exact(statValue) * (Exact(row->CombatPowerPoint) / row->StatReferenceValue) : Exact();
}
Exact CombatPowerHelper::GetMagicEnchantCombatPower(uint32_t tid, int32_t value) {
    const Item_MagicEnchantGroupTable* row = GetItemMagicEnchantGroupByTid(tid);
    // Counts only if the value is the very one in the table; any other gives 0.
    return row && row->StatValue == value ? GetCombatPower(row->StatType, value) : Exact();
}

namespace ItemHelper {

// The category decides in which store the serial is looked up. Other categories, and serials that
// aren't found, give 0.
Exact GetItemCombatPower(eItemCategory category, uint64_t gsn) {
    switch (category) {
        case ItemCategory_Equip:
            return Of(NetData::GetEquipmentInfo(gsn)).Whole();
        case ItemCategory_Rune:
            return Of(NetData::GetRuneInfo(gsn)).Whole();
        case ItemCategory_Crest:
            return Of(NetData::GetCrestInfoData(gsn)).Whole();
        case ItemCategory_Accessory:
            // Only the accessory needs the check for null, as it is handed on by reference.
            if (const auto* item = NetData::GetAccessoryInfo(gsn)) return GetItemCombatPower(*item, RiseOf(item));
            return {};
        default:
            return {};
    }
}
Exact GetItemCombatPower(const NetData::EquipmentData& item) { return Of(&item).Whole(); }
Exact GetItemCombatPower(const NetData::RuneInfoData& rune) { return Of(&rune).Whole(); }
Exact GetItemCombatPower(const NetData::CrestInfoData& crest) { return Of(&crest).Whole(); }
// The rise comes from the caller here, so an accessory can be valued with another rise than that
// of its slot.
Exact GetItemCombatPower(const NetData::AccessoryInfoData& item, float rise) {
    return Of(&item, &NetData::AccessoryInfoData::Options, rise).Whole();
}

// For an item known by its tid and grade alone, with no record needed. Magic options and the
// attribute count for equipment only; runes, crests and accessories give their main stats, with no
// options and no rise by the slot. The result keeps its fraction.
Exact GetItemCombatPower(uint32_t itemTid, uint32_t enchantGrade, std::span<const MagicOption> magicOptions,
                         eAttributeType attributeType, uint32_t attributeEnchantGrade, uint32_t powerID) {
    const Item_InfoTable* item = GetItemInfoByTid(itemTid);
    // An unknown tid becomes category none and ends in the default with 0.
    switch (item ? item->ItemCategory : ItemCategory_None) {
        case ItemCategory_Equip: {
            const Item_EquipTable* row = GetItemEquipByTid(itemTid);
            if (!row) return {};
            // A powerID of 0 stands for none given, and the stats then come from the item's table
            // entry.
            return Power()
                .Gear(powerID ? GetEquipmentEquipOption(itemTid, enchantGrade, powerID)
                              : GetEquipmentEquipOptionByTableItem(itemTid, enchantGrade))
                .Magic(magicOptions)
                .Attribute(attributeType, attributeEnchantGrade)
                .Set(row->SetEquipInfo);
        }
        case ItemCategory_Rune: {
            const Rune_InfoTable* row = GetRuneInfoByTid(itemTid);
            return row ? Power().Stats(GetRuneMainStatList(itemTid, enchantGrade)).RuneSet(row->SetID) : Power();
        }
        case ItemCategory_Crest:
            return Power().Stats(GetCrestEquipOption(itemTid, enchantGrade));
        case ItemCategory_Accessory: {
            const Item_AccessoryTable* row = GetAccessoryInfoByTid(itemTid);
            return row ? Power().Stats(ReturnCommonStatsByCommonStatTableTidNPowerID(row->AccessoryMainOption, 1))
                       : Power();
        }
        default:
            return {};
    }
}

// Looks the serial up among the guild storage's records, not the player's. The tid only proves
// that it is equipment; the stats come from the record. Magic options, attribute and set are left
// out.
Exact GetGuildStorageItemCombatPower(uint32_t itemTid, uint64_t gsn) {
    const Item_InfoTable* row = GetItemInfoByTid(itemTid);
    const auto* item = NetData::GetGuildStorageEquipInfo(gsn);
    if (!row || !item || row->ItemCategory != ItemCategory_Equip) return {};
    return Power().Gear(GetEquipmentEquipOption(item->EquipmentId, item->EnchantGrade, item->PowerId));
}

// A rise of 0 leaves the main option at its table value, so the slot has no say. The other options
// are included, and the fraction is kept.
Exact GetAccessoryBaseStatCombatPower(uint64_t gsn) {
    return Of(NetData::GetAccessoryInfo(gsn), &NetData::AccessoryInfoData::Options, 0);
}
// The smelt options take the place of the usual ones, but the main option is still in the sum.
// Adding this to the accessory's full power would count it twice.
Exact GetItemAccessorySmeltCombatPower(uint64_t gsn) {
    const NetData::AccessoryInfoData* item = NetData::GetAccessoryInfo(gsn);
    return Of(item, &NetData::AccessoryInfoData::SmeltOptions, RiseOf(item));
}
Exact GetCrestActivateSubOptionCombatPower(uint64_t gsn) {
    const NetData::CrestInfoData* crest = NetData::GetCrestInfoData(gsn);
    return crest ? GetCrestActivateSubOptionCombatPower(*crest) : Exact();
}
// The active options alone, without main stats. Sets add nothing, since their options are worth 0
// as stats.
Exact GetCrestActivateSubOptionCombatPower(const NetData::CrestInfoData& crest) {
    return Power().Options(GetActiveCrestOptions(crest)).Whole();
}

}  // namespace ItemHelper
