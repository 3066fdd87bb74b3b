#include "rules/items/StatSheet.h"

#include <algorithm>

void EquipmentStats::Add(const EquipmentStats& part) {
    weaponOptionLocale = part.weaponOptionLocale;
    weaponAttackKind = part.weaponAttackKind;
    weaponAttackMin += part.weaponAttackMin;
    weaponAttackMax += part.weaponAttackMax;
    for (const EquipStatPair& pair : part.statPairList) {
        const auto same = std::ranges::find_if(statPairList, [&](const EquipStatPair& other) {
            return other.statType == pair.statType && other.isMainOption == pair.isMainOption;
        });
        if (same != statPairList.end())
            same->statValue += pair.statValue;
        else
            statPairList.push_back(pair);
    }
}

namespace ItemHelper {

std::optional<EquipmentStats> ReturnCommonStats(const Common_StatOptionTable*, uint32_t) { return {}; }
std::optional<EquipmentStats> ReturnCommonStatsByCommonStatTableTidNPowerID(uint32_t, uint32_t) { return {}; }

std::optional<EquipmentStats> GetEquipmentEquipOption(uint32_t, uint32_t, uint32_t) { return {}; }
std::optional<EquipmentStats> GetEquipmentEquipOptionByTableItem(uint32_t, uint32_t) { return {}; }
std::vector<EquipmentStats> GetEquipmentStatsByEquipEnchantTableNEnchantGrade(const Item_EquipPowerTable*, uint32_t) {
    return {};
}

std::vector<EquipStatPair> GetRuneMainStatList(uint32_t, uint32_t) { return {}; }
std::vector<EquipStatPair> GetRuneMainOptionGroupDataList(uint32_t) { return {}; }

std::optional<EquipmentStats> GetCrestEquipOption(uint32_t, uint32_t) { return {}; }
void GetCrestStatsByGsn(std::vector<EquipStatPair>&, uint64_t, bool) {}
void GetCrestStatsByGsnNEnchantGradeCheck(std::vector<EquipStatPair>&, uint64_t, bool) {}
void GetCrestTotalStats(std::vector<EquipStatPair>&, eEquipSlotType, bool) {}
void GetCrestTotalStatsByEnchantGradeCheck(std::vector<EquipStatPair>&, eEquipSlotType, bool) {}
void GetCrestStatsBySlotTypeNSlotIndex(std::vector<EquipStatPair>&, eEquipSlotType, uint32_t) {}

float GetMainOptionRisePerValue(eEquipSlotType) { return 0; }

}  // namespace ItemHelper
