/*
 * Works out the stats that equipment, runes, crests and accessory slots give, from table ids,
 * enchant grades and power. Equipment and crests go through ReturnCommonStats, which multiplies
 * one row of stat options by a factor; equipment then sums several such parts with
 * EquipmentStats::Add. The crest functions instead add to a list that the caller passes in, so
 * calls for several crests pile up in it. Merging comes in two kinds: EquipmentStats keeps main
 * and other options apart, while AddStat joins them by type alone.
 */
#include "rules/items/StatSheet.h"

#include <algorithm>

#include "client/model/items/AccessorySlots.h"
#include "client/model/items/Gear.h"
#include "client/model/presets/Presets.h"
#include "gamedata/lookups/Accessory.h"
#include "gamedata/lookups/Character.h"
#include "gamedata/lookups/Item.h"
#include "gamedata/lookups/Rune.h"
#include "gamedata/rows/Common_StatOptionTable.h"
#include "gamedata/rows/Item_AccessoryEnchantTable.h"
#include "gamedata/rows/Item_CrestEnchantTable.h"
#include "gamedata/rows/Item_CrestTable.h"
#include "gamedata/rows/Item_EquipPowerTable.h"
#include "gamedata/rows/Item_EquipTable.h"
#include "gamedata/rows/Rune_InfoTable.h"
#include "gamedata/rows/Rune_MainOptionGroupValueTable.h"
#include "protocol/enum_stat.h"

using namespace GameCoreGroupLowData;
using projectvosk_enum::eActorStat;

namespace {

// An option with this id stands for a set and not for a stat, so the sums below leave it out.
constexpr uint32_t kSetOption = uint32_t(eActorStat::ActorStat_SetOpt);

// Adds to the first entry that matches, so a list without duplicates stays that way. A joined
// entry keeps its place and its flag: when main options aren't kept apart, the flag is that of
// whichever came first.
void Grow(std::vector<EquipStatPair>& stats, const EquipStatPair& by, bool isMainOptionApart) {
    const auto same = std::ranges::find_if(stats, [&](const EquipStatPair& other) {
        return other.statType == by.statType && (!isMainOptionApart || other.isMainOption == by.isMainOption);
    });
    if (same == stats.end())
        stats.push_back(by);
    else
        same->statValue += by.statValue;
}

// A stat option and what it counts times.
struct Part {
    uint32_t option = 0, ratio = 0;
};

// What enchanting adds. Each segment of grades has an option of its own, which counts once for each grade in it; the
// first begins at grade 1, wherever its step says.
std::vector<Part> EnchantParts(const Item_EquipPowerTable& power, uint32_t grade) {
    constexpr size_t kMostSegments = 3;
    const auto& steps = power.AddEnchantOptApplyMinStep;
    const auto& options = power.AddEnchantOptOption;
    // The steps must rise, since the search goes back from the last one to the first that the
    // grade has reached. With steps 1, 11 and 21, grade 11 leaves reached at 2.
    size_t reached = steps.size();
    while (reached && grade < steps[reached - 1]) --reached;
    if (reached > kMostSegments) return {};
    // The whole grade counts for the first option here. Grade 5 takes it 5 times; grade 0 makes a
    // factor of 0, which ReturnCommonStats turns into no stats.
    if (reached < 2) return {{options.Get(0), grade}};
    std::vector<Part> parts;
    // Segments already passed count in full, from their step to the next: grade 25 with steps 1,
    // 11 and 21 gives 10 and 10.
    for (size_t i = 0; i + 1 < reached; ++i) parts.push_back({options.Get(i), steps[i + 1] - steps[i]});
    // The segment under way includes the grade at its own step, hence the 1: 25 + 1 - 21 = 5,
    // which makes 25 together with the two full ones.
    parts.push_back({options.Get(reached - 1), grade + 1 - steps[reached - 1]});
    return parts;
}

template <class Add>
void AddCrest(const NetData::CrestInfoData* crest, bool onlySubOption, bool onlyActive,
              std::vector<EquipStatPair>& stats, Add subOptions) {
    if (!crest || (onlyActive && !GetCrestInfoByTid(crest->Tid))) return;
    const auto main = ItemHelper::GetCrestEquipOption(crest->Tid, crest->EnchantGrade);
    // Without an enchant row for this id and grade the crest adds nothing, not even its sub
    // options.
    if (!main) return;
    if (!onlySubOption)
        for (const EquipStatPair& pair : main->statPairList) ItemHelper::AddStat(stats, pair);
    subOptions(*crest);
}

// The main flag matters only when the type is new to the list, as AddStat leaves the flag of an
// existing entry alone.
void AddSubOption(std::vector<EquipStatPair>& stats, const NetData::SubOptionData& option) {
    ItemHelper::AddStat(stats, {option.SubOpitonId, int32_t(option.SubOpitonValue), true});
}

}  // namespace

// Locale and kind are replaced even when the part's are empty or 0, so the order of calls decides
// them.
void EquipmentStats::Add(const EquipmentStats& part) {
    weaponOptionLocale = part.weaponOptionLocale;
    weaponAttackKind = part.weaponAttackKind;
    weaponAttackMin += part.weaponAttackMin;
    weaponAttackMax += part.weaponAttackMax;
    for (const EquipStatPair& pair : part.statPairList) Grow(statPairList, pair, true);
}

namespace ItemHelper {

void AddStat(std::vector<EquipStatPair>& stats, const EquipStatPair& stat) { Grow(stats, stat, false); }

std::optional<EquipmentStats> ReturnCommonStats(const Common_StatOptionTable* row, uint32_t ratio) {
    // Factor 0 gives no result rather than stats of zero, so a sum that skips it also keeps the
    // weapon kind it had.
    if (!row || !ratio) return {};
    // The locale is a view and not a copy, so it's good only while the text behind it lives.
    EquipmentStats stats{.weaponOptionLocale = row->WeaponOptionLocale,
                         .weaponAttackKind = row->WeaponAttackKind,
                         .weaponAttackMin = ratio * row->WeaponAttackMin,
                         .weaponAttackMax = ratio * row->WeaponAttackMax,
                         .statPairList = {}};
    const auto columns = StatColumnsOf(*row);
    // A negative value survives the unsigned product: 2 times -3 wraps around and comes back as
    // -6. A column that has a type but the value 0 is kept.
    for (size_t i = 0; i < columns.size(); ++i)
        if (columns[i].statType)
            stats.statPairList.push_back(
                {columns[i].statType, int32_t(ratio * uint32_t(columns[i].statValue)), columns[i].isMainOption});
    return stats;
}
std::optional<EquipmentStats> ReturnCommonStatsByCommonStatTableTidNPowerID(uint32_t statOptionTid, uint32_t ratio) {
    return ReturnCommonStats(GetCommonStatOptionByTid(statOptionTid), ratio);
}

std::array<EquipStatPair, 10> StatColumnsOf(const Common_StatOptionTable& row) {
    using Row = Common_StatOptionTable;
    constexpr std::pair<uint32_t Row::*, int32_t Row::*> kColumns[] = {
        {&Row::StatType1, &Row::StatType1Value}, {&Row::StatType2, &Row::StatType2Value},
        {&Row::StatType3, &Row::StatType3Value}, {&Row::StatType4, &Row::StatType4Value},
        {&Row::StatType5, &Row::StatType5Value}, {&Row::StatType6, &Row::StatType6Value},
        {&Row::StatType7, &Row::StatType7Value}, {&Row::StatType8, &Row::StatType8Value},
        {&Row::StatType9, &Row::StatType9Value}, {&Row::StatType10, &Row::StatType10Value}};
    std::array<EquipStatPair, 10> columns;
    for (size_t i = 0; i < columns.size(); ++i)
        columns[i] = {row.*kColumns[i].first, row.*kColumns[i].second, i < row.MainOptionRange};
    // Main options are told by position, empty columns included: with MainOptionRange 1 and stats
    // 28 and 34 in the first two columns, only 28 is main.
    return columns;
}

std::optional<EquipmentStats> GetEquipmentEquipOption(uint32_t tid, uint32_t enchantGrade, uint32_t powerID) {
    const Item_EquipTable* item = GetItemEquipByTid(tid);
    const Item_EquipPowerTable* power = item ? GetItemEquipPowerByPowerGroup(item->PowerGroup, powerID) : nullptr;
    // No item or no band for this power gives no result; a band whose options have no rows still
    // gives a sheet, an empty one.
    if (!power) return {};
    const uint32_t least = power->PowerRange[0], most = power->PowerRange[1];
    EquipmentStats sum;
    const auto add = [&](Part part) {
        if (const auto stats = ReturnCommonStatsByCommonStatTableTidNPowerID(part.option, part.ratio)) sum.Add(*stats);
    };
    // Add takes the weapon's locale and kind from the last part that has a row, so enchanting,
    // added last, overrules power.
    add({power->MinPowerOpt, 1});
    // In a band from 10 to 19, power 15 adds this option 5 times. The comparison keeps the
    // unsigned difference from wrapping when the lookup gives a band for a power below it, such as
    // 9; the min holds a power above the band at its top.
    if (powerID > least) add({power->AddPowerOpt, std::min(most, powerID) - least});
    for (const Part& part : EnchantParts(*power, enchantGrade)) add(part);
    return sum;
}
std::optional<EquipmentStats> GetEquipmentEquipOptionByTableItem(uint32_t tid, uint32_t enchantGrade) {
    const Item_EquipTable* item = GetItemEquipByTid(tid);
    return item ? GetEquipmentEquipOption(tid, enchantGrade, GetItemEquipPowerMinPowerByPowerGroup(item->PowerGroup))
                : std::nullopt;
}
// Parts with a factor of 0 or without a row drop out, so a place in the list needn't be the number
// of its segment.
std::vector<EquipmentStats> GetEquipmentStatsByEquipEnchantTableNEnchantGrade(const Item_EquipPowerTable* power,
                                                                              uint32_t enchantGrade) {
    std::vector<EquipmentStats> list;
    if (power)
        for (const Part& part : EnchantParts(*power, enchantGrade))
            if (auto stats = ReturnCommonStatsByCommonStatTableTidNPowerID(part.option, part.ratio))
                list.push_back(std::move(*stats));
    return list;
}

// Equal stats from two option groups stay two entries, unlike in the crest lists.
std::vector<EquipStatPair> GetRuneMainStatList(uint32_t runeTid, uint32_t enchantGrade) {
    std::vector<EquipStatPair> stats;
    const Rune_InfoTable* rune = GetRuneInfoByTid(runeTid);
    if (!rune || enchantGrade > rune->MaxEnchant) return stats;
    for (const uint32_t option : rune->MainOptionGroup) {
        const auto byGrade = GetRuneMainOptionGroupDataList(option);
        // The size check covers both a missing row, which gives an empty list, and a MaxEnchant
        // beyond the 15 grades that have columns. A value of 0 makes no entry.
        if (enchantGrade < byGrade.size() && byGrade[enchantGrade].statValue) stats.push_back(byGrade[enchantGrade]);
    }
    return stats;
}
std::vector<EquipStatPair> GetRuneMainOptionGroupDataList(uint32_t runeMainOptionTid) {
    using Row = Rune_MainOptionGroupValueTable;
    const Row* row = GetRuneMainOptionGroupValueByTid(runeMainOptionTid);
    std::vector<EquipStatPair> byGrade;
    if (!row) return byGrade;
    // The place in the list is the enchant grade, so the base value has to come first and no
    // column may be left out.
    for (const auto value :
         {&Row::BaseValue, &Row::Enchant1Value, &Row::Enchant2Value, &Row::Enchant3Value, &Row::Enchant4Value,
          &Row::Enchant5Value, &Row::Enchant6Value, &Row::Enchant7Value, &Row::Enchant8Value, &Row::Enchant9Value,
          &Row::Enchant10Value, &Row::Enchant11Value, &Row::Enchant12Value, &Row::Enchant13Value, &Row::Enchant14Value,
          &Row::Enchant15Value})
        byGrade.push_back({row->StatType, row->*value, true});
    return byGrade;
}

std::optional<EquipmentStats> GetCrestEquipOption(uint32_t tid, uint32_t enchantGrade) {
    const Item_CrestEnchantTable* row = GetCrestEnchantInfoByCrestTidNEnchantGrade(tid, enchantGrade);
    return row ? ReturnCommonStatsByCommonStatTableTidNPowerID(row->EquipOption, 1) : std::nullopt;
}

RecordList<NetData::SubOptionData> GetActiveCrestOptions(const NetData::CrestInfoData& crest) {
    RecordList<NetData::SubOptionData> active;
    const Item_CrestTable* row = GetCrestInfoByTid(crest.Tid);
    if (!row) return active;
    size_t place = 0;  // empty options take none, set options do
    // The order of the checks matters: place moves on only for a filled option, and before the set
    // option is sorted out. With conditions 3, 6 and 9 and grade 6, the options 28, empty, set and
    // 34 meet 3, nothing, 6 and 9, so only 28 comes out. An option past the last condition is held
    // against the highest number there is.
    for (const auto& option : crest.Options)
        if (option->SubOpitonId && crest.EnchantGrade >= row->CrestSubOptActiveCondition.Get(place++, ~0u) &&
            option->SubOpitonId != kSetOption)
            active.push_back(option);
    return active;
}

void GetCrestStatsByGsn(std::vector<EquipStatPair>& stats, uint64_t gsn, bool onlySubOption) {
    AddCrest(NetData::GetCrestInfoData(gsn), onlySubOption, false, stats, [&](const auto& crest) {
        for (const auto& option : crest.Options)
            if (option->SubOpitonId && option->SubOpitonId != kSetOption) AddSubOption(stats, *option);
    });
}
void GetCrestStatsByGsnNEnchantGradeCheck(std::vector<EquipStatPair>& stats, uint64_t gsn, bool onlySubOption) {
    AddCrest(NetData::GetCrestInfoData(gsn), onlySubOption, true, stats, [&](const auto& crest) {
        for (const auto& option : GetActiveCrestOptions(crest)) AddSubOption(stats, *option);
    });
}
void GetCrestTotalStats(std::vector<EquipStatPair>& stats, eEquipSlotType slotType, bool onlySubOption) {
    for (const auto& worn : NetData::GetPresetInfosBySlotType(slotType))
        GetCrestStatsByGsn(stats, worn->Gsn, onlySubOption);
}
void GetCrestTotalStatsByEnchantGradeCheck(std::vector<EquipStatPair>& stats, eEquipSlotType slotType,
                                           bool onlySubOption) {
    // Takes the crests of one preset, the one at m_CrestPresetIndex, where GetCrestTotalStats asks
    // by slot type alone.
    for (const auto& worn : NetData::GetPresetInfosByPresetIndexNSlotType(NetData::m_CrestPresetIndex, slotType))
        GetCrestStatsByGsnNEnchantGradeCheck(stats, worn->Gsn, onlySubOption);
}
void GetCrestStatsBySlotTypeNSlotIndex(std::vector<EquipStatPair>& stats, eEquipSlotType slotType, uint32_t slotIndex) {
    const auto worn = NetData::GetPresetInfosBySlotType(slotType);
    if (const auto* entry = FindIn<&NetData::PresetData::SlotIndex>(worn, slotIndex))
        GetCrestStatsByGsn(stats, entry->Gsn, false);
}

// Slots of the type add up, each with its completion grade times the rate of its enchant grade, in
// millionths. Completion 1 and 3 at a rate of 50000 give 0.05 + 0.15 = 0.2; a slot without a row
// adds nothing.
float GetMainOptionRisePerValue(eEquipSlotType slotType) {
    float rise = 0;
    for (const auto& slot : NetData::GetAccessorySlotInfosBySlotType(slotType))
        if (const auto* row = GetAccessoryEnchantByEquipSlotTypeAndEnchantGrade(slotType, uint8_t(slot->EnchantGrade)))
            rise += float(slot->CompletionGrade * row->CompletionGradeEffectRate) / 1'000'000;
    return rise;
}

}  // namespace ItemHelper
