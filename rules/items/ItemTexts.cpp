/*
 * Turns item, relic and slot data into the short localised texts of the item windows, and tells
 * when a list of items holds something valuable. Comparing two enchant grades first resolves each
 * grade to a set of stats and then pairs the two sets line by line, damage before the other stats.
 * Names of slots and grades come from locale keys computed from their numbers, so they depend on
 * the order of the enum values. Nothing is kept between calls: each function works from its
 * arguments and the game tables.
 */
#include "rules/items/ItemTexts.h"

#include <algorithm>

#include "client/model/items/InventoryItem.h"
#include "gamedata/lookups/HallOfGod.h"
#include "gamedata/lookups/Locale.h"
#include "gamedata/lookups/Skill.h"
#include "gamedata/rows/HallOfGod_RelicTable.h"
#include "gamedata/rows/Item_InfoTable.h"
#include "gamedata/rows/Skill_AbilityOptionTable.h"
#include "gamedata/rows/Skill_InfoTable.h"
#include "platform/text/Format.h"
#include "rules/items/StatSheet.h"
#include "rules/skills/Abilities.h"
#include "rules/texts/ColourTexts.h"
#include "rules/texts/StatTexts.h"

using namespace GameCoreGroupLowData;
using platform::Format;
using projectvosk_enum::eEquipSlotType;
using enum projectvosk_enum::eEquipSlotType;

namespace ItemHelper {

// The power stays the same on both sides, so the lines show the effect of the grade alone. A grade
// for which no stats are found is compared as an empty set rather than dropped.
std::vector<EquipEnchantOptionData> SetEquipmentStats(uint32_t itemTid, uint32_t enchantGrade, uint32_t powerID,
                                                      uint32_t nextEnchantGrade, bool isCurseScroll) {
    return CompareStats(GetEquipmentEquipOption(itemTid, enchantGrade, powerID).value_or(EquipmentStats()),
                        GetEquipmentEquipOption(itemTid, nextEnchantGrade, powerID).value_or(EquipmentStats()),
                        isCurseScroll);
}

// Pairs the stats by their place in the lists, not by type, so both sets must list them in the
// same order. The flag is only copied into each line; it doesn't change the values or their order.
std::vector<EquipEnchantOptionData> CompareStats(const EquipmentStats& now, const EquipmentStats& next,
                                                 bool isDecrease) {
    std::vector<EquipEnchantOptionData> lines;
    // Only the present stats decide whether there are damage lines; the next ones just supply the
    // second value.
    if (now.weaponAttackKind) {
        const auto damage = [&](const char* name, uint32_t before, uint32_t after) {
            lines.push_back({std::string(GetLocaleByTid(name)), Format("{0:N0}", before), Format("{0:N0}", after),
                             ReturnChangeStatValue(before, after, kPlainNumber), isDecrease});
        };
        damage("CommonUI_0926", now.weaponAttackMin, next.weaponAttackMin);
        damage("CommonUI_0927", now.weaponAttackMax, next.weaponAttackMax);
    }
    // A type of 0 means that there is no stat on this side, and a dash stands for it.
    const auto text = [](const EquipStatPair& stat) {
        return stat.statType ? GetStatPointTypeLocale(stat.statType, stat.statValue) : "-";
    };
    // The longer list sets the count, so a stat that only one side has still gets its line: with
    // two stats now and three next, the third reads "-" before and its value after.
    const size_t count = std::max(now.statPairList.size(), next.statPairList.size());
    for (size_t i = 0; i < count; ++i) {
        const auto at = [i](const EquipmentStats& stats) {
            return i < stats.statPairList.size() ? stats.statPairList[i] : EquipStatPair();
        };
        const EquipStatPair before = at(now), after = at(next);
        // The name comes from whichever side has the stat. A place that is empty on both sides
        // gives no line.
        const uint32_t type = before.statType ? before.statType : after.statType;
        if (type)
            lines.push_back({std::string(ConvertStatTypeToStatName(type)), text(before), text(after),
                             ReturnChangeStatValue(uint32_t(before.statValue), uint32_t(after.statValue), type),
                             isDecrease});
    }
    return lines;
}

// The zero is fixed text: grade 3 reads Grade_03.
std::string_view GetGradeName(uint32_t grade) { return GetLocaleByTid(Format("Grade_0{0}", grade)); }

// The key is 927 plus the slot's number, padded to four digits, so a slot numbered 1 would read
// CommonUI_0928. Slots outside the range give an empty name.
std::string_view GetEquipSlotNameByType(eEquipSlotType slotType) {
    if (slotType < EquipSlotType_Weapon || slotType > EquipSlotType_Epaulet) return {};
    return GetLocaleByTid(Format("CommonUI_{0:D4}", 927 + uint32_t(slotType)));
}
std::string_view GetAccessoryLocaleNameByType(eEquipSlotType slotType) {
    // One key for each slot from necklace to epaulet, in the order of the enum; the slot's
    // distance from the necklace is the index. A slot added between them needs its key at the same
    // place here.
    constexpr const char* kKeys[] = {"2016", "2017", "2018", "2041", "2019", "2042", "2043", "2044"};
    if (slotType < EquipSlotType_Necklace || slotType > EquipSlotType_Epaulet) return {};
    return GetLocaleByTid(kKeys[uint32_t(slotType) - uint32_t(EquipSlotType_Necklace)]);
}

// A relic either grants a skill, told by its name, or raises stats, told as a list with " / "
// between the entries. An unknown relic, a skill without a row and other relic types give an empty
// text.
std::string GetRelicEffectText(uint32_t relicTid) {
    enum { Stats = 1, Skill = 2 };
    const HallOfGod_RelicTable* relic = GetHallOfGodRelicInfoByTid(relicTid);
    if (!relic) return {};
    if (relic->RelicType == Skill) {
        const Skill_InfoTable* skill = GetSkillInfoByTid(relic->RelicSkill);
        return skill ? Format("{0} {1}", GetLocaleByTid("HallOfGod_UI_00016"), GetLocaleByTid(skill->SkillName))
                     : std::string();
    }
    std::string text;
    if (relic->RelicType != Stats) return text;
    using StringHelper::GetColorStringByColorHashCode;
    // The stats are reached through the skill too: its abilities lead to the option rows, and the
    // first fixed value of each row is shown.
    const auto options = SkillTableHelper::GetSkillAbilityValueBySkillInfoTID(relic->RelicSkill);
    for (const Skill_AbilityOptionTable* option : SkillTableHelper::GetAbilityOptionTableList(options)) {
        const int32_t value = option->FixValue.Get(0);
        if (!text.empty()) text += " / ";
        text +=
            GetColorStringByColorHashCode("d3d3d3", ConvertStatTypeToStatName(option->StatType)) + " " +
            GetColorStringByColorHashCode("e4c772", value > 0 ? "+" : "-") +
            GetColorStringByColorHashCode("e4c772", GetStatPointTypeLocale(option->StatType, std::abs(double(value))));
    }
    return text;
}

// The limit itself passes: grade 3 gives no warning, grade 4 does. Items without a table row are
// passed over, but the pointers must not be null.
bool CheckItemGradeWarning(const std::vector<std::shared_ptr<InventoryItem>>& items) {
    constexpr uint8_t kRare = 3;
    return std::ranges::any_of(items, [](const auto& item) {
        const Item_InfoTable* row = item->GetItemTableData();
        return row && row->ItemGrade > kRare;
    });
}
// Only an AttachmentItem can count. The cast comes first, so the grade of other kinds is never
// asked for.
bool CheckItemEnchantWarning(const std::vector<std::shared_ptr<InventoryItem>>& items) {
    return std::ranges::any_of(items, [](const auto& item) {
        return dynamic_cast<const AttachmentItem*>(item.get()) && item->GetEnchantGrade() > 0;
    });
}

}  // namespace ItemHelper
