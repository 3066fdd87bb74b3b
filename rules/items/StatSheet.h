#pragma once
#include <array>
#include <cstdint>
#include <optional>
#include <string_view>
#include <vector>

#include "client/model/items/Gear.h"
#include "protocol/enum.h"

struct Common_StatOptionTable;
struct Item_EquipPowerTable;

struct EquipStatPair {
    uint32_t statType = 0;  // eActorStat
    int32_t statValue = 0;
    bool isMainOption = false;
    bool operator==(const EquipStatPair&) const = default;
};

// The stats that a thing gives. Nothing keeps them: they are the rows of stat options that the thing's table id,
// enchant grade and power lead to, each times a factor, added up.
struct EquipmentStats {
    std::string_view weaponOptionLocale;  // a text key
    uint8_t weaponAttackKind = 0;         // 1 close, 2 ranged, 3 magic
    uint32_t weaponAttackMin = 0, weaponAttackMax = 0;
    std::vector<EquipStatPair> statPairList;

    // Equal stats grow together, main options apart from others. What names the weapon is the last part's.
    void Add(const EquipmentStats& part);
};

namespace ItemHelper {

using projectvosk_enum::eEquipSlotType;

void AddStat(std::vector<EquipStatPair>& stats, const EquipStatPair& stat);  // to the one of its type, if there is one

std::optional<EquipmentStats> ReturnCommonStats(const Common_StatOptionTable* row, uint32_t ratio);
std::array<EquipStatPair, 10> StatColumnsOf(const Common_StatOptionTable& row);  // empty ones have no type
std::optional<EquipmentStats> ReturnCommonStatsByCommonStatTableTidNPowerID(uint32_t statOptionTid, uint32_t ratio);

// ---- equipment
std::optional<EquipmentStats> GetEquipmentEquipOption(uint32_t tid, uint32_t enchantGrade, uint32_t powerID);
std::optional<EquipmentStats> GetEquipmentEquipOptionByTableItem(uint32_t tid, uint32_t enchantGrade);  // least power
// What enchanting alone adds, part by part.
std::vector<EquipmentStats> GetEquipmentStatsByEquipEnchantTableNEnchantGrade(const Item_EquipPowerTable* power,
                                                                              uint32_t enchantGrade);

// ---- runes
std::vector<EquipStatPair> GetRuneMainStatList(uint32_t runeTid, uint32_t enchantGrade);
// One for each enchant grade, from 0 on; empty without a row.
std::vector<EquipStatPair> GetRuneMainOptionGroupDataList(uint32_t runeMainOptionTid);

// ---- crests
std::optional<EquipmentStats> GetCrestEquipOption(uint32_t tid, uint32_t enchantGrade);
// Those that the crest's enchant grade has woken, without the one that names its set.
RecordList<NetData::SubOptionData> GetActiveCrestOptions(const NetData::CrestInfoData& crest);
// These add to the list, a stat once. Active: only the options that the crest's enchant grade has woken.
void GetCrestStatsByGsn(std::vector<EquipStatPair>& stats, uint64_t gsn, bool onlySubOption);
void GetCrestStatsByGsnNEnchantGradeCheck(std::vector<EquipStatPair>& stats, uint64_t gsn, bool onlySubOption);
void GetCrestTotalStats(std::vector<EquipStatPair>& stats, eEquipSlotType slotType, bool onlySubOption);
void GetCrestTotalStatsByEnchantGradeCheck(std::vector<EquipStatPair>& stats, eEquipSlotType slotType,
                                           bool onlySubOption);
void GetCrestStatsBySlotTypeNSlotIndex(std::vector<EquipStatPair>& stats, eEquipSlotType slotType, uint32_t slotIndex);

// ---- accessories: by how much their slot raises the main option, 0.25 for a quarter
float GetMainOptionRisePerValue(eEquipSlotType slotType);

}  // namespace ItemHelper
