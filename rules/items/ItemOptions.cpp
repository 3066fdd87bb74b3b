/*
 * Builds the lines that tell an item's stats, with colour tags in the text. StatsOf brings the
 * categories to one form, so that GetMainSubOptionDataList can show a base value, a bonus and, if
 * asked, a comparison with another item. After the stats from the tables come the options stored
 * with the owned item, which AddSubOptions reads by serial. Magic options and weapon attributes
 * have functions of their own and don't pass through StatsOf.
 */
#include "rules/items/ItemOptions.h"

#include <algorithm>

#include "client/model/items/AccessorySlots.h"
#include "client/model/presets/Presets.h"
#include "gamedata/lookups/Accessory.h"
#include "gamedata/lookups/Character.h"
#include "gamedata/lookups/Item.h"
#include "gamedata/lookups/Locale.h"
#include "gamedata/rows/Item_AccessoryTable.h"
#include "gamedata/rows/Item_AttributeInfoTable.h"
#include "gamedata/rows/Item_CrestEnchantTable.h"
#include "gamedata/rows/Item_CrestTable.h"
#include "gamedata/rows/Item_EquipSetTable.h"
#include "gamedata/rows/Item_InfoTable.h"
#include "gamedata/rows/Item_MagicEnchantGroupTable.h"
#include "platform/text/Format.h"
#include "rules/items/GearRules.h"
#include "rules/items/StatSheet.h"
#include "rules/texts/StatTexts.h"

using namespace GameCoreGroupLowData;
using enum projectvosk_enum::eItemCategory;
using platform::Format;
using projectvosk_enum::eEquipSlotType;
using projectvosk_enum::eItemCategory;

namespace ItemHelper {

namespace {

// It must be sorted out before a stat's name is looked up, because it isn't a stat type.
constexpr uint32_t kSetOption = 9999;  // in place of a stat: the value is a set
constexpr const char *kValue = " <color=#ffda5b>{0}{1}</color>", *kBonus = " <color=#8fc31f>(+{0})</color>",
                     *kSame = "<color=#00D619>-</color>";

std::string Stat(uint32_t type, int32_t value) {
    // Only the plus is added here; a negative value gets its sign from the number's own text.
    return std::string(ConvertStatTypeToStatName(type)) +
           Format(kValue, value > 0 ? "+" : "", GetStatPointTypeLocale(type, value));
}

// Without enchanting; equipment grows with it, the others are given for their grade.
std::optional<EquipmentStats> StatsOf(const InvenSlotData& item, uint32_t enchant) {
    switch (eItemCategory(item.GetItemCategory())) {
        case ItemCategory_Equip:
            // Without a power id the stats are those of the table's item and not of a particular
            // piece.
            return item.powerID ? GetEquipmentEquipOption(item.tid, enchant, item.powerID)
                                : GetEquipmentEquipOptionByTableItem(item.tid, enchant);
        case ItemCategory_Rune: {
            EquipmentStats stats;
            stats.statPairList = GetRuneMainStatList(item.tid, enchant);
            // Runes get the mark here because GetMainSubOptionDataList drops unmarked stats of
            // everything but equipment.
            for (EquipStatPair& stat : stats.statPairList) stat.isMainOption = true;
            return stats;
        }
        case ItemCategory_Crest: {
            const Item_CrestEnchantTable* row = GetCrestEnchantInfoByCrestTidNEnchantGrade(item.tid, enchant);
            // Crests and accessories use a fixed power id of 1. The crest's grade is already in
            // the choice of the row, while an accessory's row ignores the enchant grade.
            return row ? ReturnCommonStatsByCommonStatTableTidNPowerID(row->EquipOption, 1) : std::nullopt;
        }
        case ItemCategory_Accessory: {
            const Item_AccessoryTable* row = GetAccessoryInfoByTid(item.tid);
            return row ? ReturnCommonStatsByCommonStatTableTidNPowerID(row->AccessoryMainOption, 1) : std::nullopt;
        }
        default:
            return std::nullopt;
    }
}

// A stat may appear both as a main and as a further option, so the type alone could pair the wrong
// two. The answer points into the given stats and is valid only as long as they live.
const EquipStatPair* Find(const EquipmentStats& in, const EquipStatPair& stat) {
    const auto found = std::ranges::find_if(in.statPairList, [&](const EquipStatPair& other) {
        return other.statType == stat.statType && other.isMainOption == stat.isMainOption;
    });
    return found == in.statPairList.end() ? nullptr : &*found;
}

std::string Compare(const EquipStatPair& stat, const std::optional<EquipmentStats>& with) {
    if (!with) return {};
    const EquipStatPair* other = Find(*with, stat);
    // The other item lacks this stat, so there is no number to subtract and a fixed text takes its
    // place.
    if (!other) return Format("<color=#00D619>{0}</color>", GetLocaleByTid("CommonUI_1419"));
    return UILogic::GetCompareValueString(stat.statValue, other->statValue, stat.statType);
}

ItemInfoOptionData Weapon(const EquipmentStats& base, const EquipmentStats& now,
                          const std::optional<EquipmentStats>& with) {
    // The range is that of the weapon without enchanting, and the bonus tells the rise of the
    // maximum alone: 100 - 150 that became 120 - 180 reads 100 - 150 (+30).
    ItemInfoOptionData line{
        .optionText = std::string(GetLocaleByTid(base.weaponOptionLocale)) +
                      Format(" <color=#ffda5b>{0:N0} - {1:N0}</color>", base.weaponAttackMin, base.weaponAttackMax)};
    // The values are unsigned, so the test also keeps the difference from wrapping around.
    if (now.weaponAttackMax > base.weaponAttackMax)
        line.optionText += Format(kBonus, now.weaponAttackMax - base.weaponAttackMax);
    if (!with) return line;
    const auto compare = [](uint32_t a, uint32_t b) {
        return UILogic::GetCompareValueString(int32_t(a), int32_t(b), kPlainNumber);
    };
    // The comparison uses the enchanted values of both weapons, unlike the range in the text. If
    // both ends agree, one dash replaces a pair of them.
    const bool isSame = now.weaponAttackMin == with->weaponAttackMin && now.weaponAttackMax == with->weaponAttackMax;
    line.compareText = isSame ? kSame
                              : Format("{0} ~ {1}", compare(now.weaponAttackMin, with->weaponAttackMin),
                                       compare(now.weaponAttackMax, with->weaponAttackMax));
    return line;
}

std::string SetOption(const NetData::CrestInfoData& crest, uint32_t setGroup) {
    const auto rows = GetItemEquipSetBySetGroup(setGroup);
    if (rows.empty()) return {};
    // Reads as the worn count against the number that the first row of the set requires, such as
    // 1/2.
    return Format("{0} ({1}/{2})", GetLocaleByTid(rows[0]->SetStepName), GetCrestSetCnt(crest, setGroup),
                  rows[0]->SetConditonCount);
}

// What chance gave to the owned one.
void AddSubOptions(std::vector<ItemInfoOptionData>& lines, const InvenSlotData& item) {
    const auto plain = [&](const auto& options) {
        for (const auto& option : options)
            if (option->SubOpitonId && option->SubOpitonId != kSetOption)
                lines.push_back({Stat(option->SubOpitonId, int32_t(option->SubOpitonValue)), {}});
    };
    // The record found by the serial decides the kind, so an item shown only from the tables,
    // without a record, gets no such lines.
    if (const auto* rune = NetData::GetRuneInfo(item.gsn)) return plain(rune->Options);
    if (const auto* accessory = NetData::GetAccessoryInfo(item.gsn)) return plain(accessory->Options);
    const auto* crest = NetData::GetCrestInfoData(item.gsn);
    const Item_CrestTable* row = crest ? GetCrestInfoByTid(item.tid) : nullptr;
    if (!row) return;
    // Option and condition belong together by position. The shorter list sets the end, so neither
    // is read past its last entry.
    for (size_t at = 0; at < std::min(crest->Options.size(), row->CrestSubOptActiveCondition.size()); ++at) {
        const auto& option = *crest->Options[at];
        if (!option.SubOpitonId) continue;
        const uint32_t wakes = row->CrestSubOptActiveCondition[at];
        // An option that wakes at grade 6 is locked at 5 and active at 6.
        const bool isLocked = crest->EnchantGrade < wakes;
        std::string text =
            option.SubOpitonId == kSetOption ? SetOption(*crest, uint32_t(option.SubOpitonValue))
            : isLocked ? Format("{0} +{1}", ConvertStatTypeToStatName(uint32_t(option.SubOpitonId)),
                                GetStatPointTypeLocale(uint32_t(option.SubOpitonId), double(option.SubOpitonValue)))
                       : Stat(option.SubOpitonId, int32_t(option.SubOpitonValue));
        lines.push_back({std::move(text), {}, isLocked, wakes});
    }
}

}  // namespace

ItemOptions GetMainSubOptionDataList(const InvenSlotData& item, const InvenSlotData* comparedWith) {
    ItemOptions lines;
    const auto now = StatsOf(item, item.enchant);
    if (!now) return lines;
    const bool isEquipment = eItemCategory(item.GetItemCategory()) == ItemCategory_Equip;
    // Only equipment is worked out a second time at grade 0. For the others the base equals the
    // present stats, so no enchant bonus can arise.
    const auto base = isEquipment ? StatsOf(item, 0) : now;
    if (!base) return lines;
    const auto with = comparedWith ? StatsOf(*comparedWith, comparedWith->enchant) : std::nullopt;
    // The accessory's row can be used without a test because StatsOf gave stats only if it exists;
    // this must stay below the return for lacking stats.
    const float slotRise =
        eItemCategory(item.GetItemCategory()) == ItemCategory_Accessory
            ? GetMainOptionRisePerValue(eEquipSlotType(GetAccessoryInfoByTid(item.tid)->EquipSlotType))
            : 0;

    if (now->weaponAttackKind) lines.main.push_back(Weapon(*base, *now, with));
    for (const EquipStatPair& stat : now->statPairList) {
        // The further options of other categories come from the owned record at the end, so those
        // from the table are left out here.
        if (!stat.statType || (!isEquipment && !stat.isMainOption)) continue;
        const EquipStatPair* plain = Find(*base, stat);
        // A stat that the base lacks is shown with its present value and no bonus.
        const int32_t before = plain ? plain->statValue : stat.statValue;
        // Equipment that rose from 40 to 55 shows 40 and a bonus of 15. For an accessory the bonus
        // is a share of its value given by the slot: 0.25 of 50 is 12.5, cut to 12. Compare
        // doesn't count that share.
        const int32_t bonus = slotRise > 0 ? int32_t(slotRise * float(stat.statValue)) : stat.statValue - before;
        std::string text = Stat(stat.statType, before);
        if (bonus) text += Format(kBonus, GetStatPointTypeLocale(stat.statType, bonus));
        (stat.isMainOption ? lines.main : lines.sub).push_back({std::move(text), Compare(stat, with)});
    }
    AddSubOptions(lines.sub, item);
    return lines;
}

std::vector<ItemInfoOptionData> GetMagicOptionDataList(uint32_t tid, std::span<const MagicOption> options) {
    std::vector<ItemInfoOptionData> lines;
    const Item_InfoTable* item = GetItemInfoByTid(tid);
    if (!item || item->ItemCategory != ItemCategory_Equip) return lines;
    for (const MagicOption& option : options) {
        const auto* row = option.id ? GetItemMagicEnchantGroupByTid(option.id) : nullptr;
        // An empty place, an unknown id and a row without a stat are skipped, so there may be
        // fewer lines than options.
        if (row && row->StatType) lines.push_back({Stat(row->StatType, int32_t(option.value)), {}});
    }
    return lines;
}

std::string GetWeaponAttributeOptionString(uint32_t attributeType, uint32_t attributeGrade) {
    const auto* row = GetItemAttributeInfoByAttributeTypeNGrade(attributeType, attributeGrade);
    if (!row) return {};
    // Two lines in one string: the attribute's name and grade in its own colour, then the stat
    // below it uncoloured.
    return Format("<color=#{0}>[{1} {2}{3}]</color>\n{4} +{5}", row->AttributeColor, GetLocaleByTid(row->AttributeName),
                  attributeGrade, GetLocaleByTid("CommonUI_0028"), ConvertStatTypeToStatName(row->StatType),
                  row->StatValue);
}

}  // namespace ItemHelper
